/*
 * Offers three places for a member: the first button hands over the whole guild, the second makes
 * a deputy, the third an elder. onReady keeps the member for the later steps; handOver and appoint
 * check the model, ask for confirmation and send the request through JinLanProxy. The box closes
 * from the callback of that request, so it stays open after a "no".
 */
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { singly } from '../../../core/net/requests'
import { getGuildRoleName } from '../../../core/player/players'
import { screens } from '../../../core/session/screens'
import { escapeMarkup, setForeignText } from '../../../core/view/richText'
import { type GuildMember, JinLanModel } from '../../../models/guild/jinLanModel'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { DEPUTY, ELDER } from '../../../shared/guild/roles'

/** Gives a member one of the places that one player each has, or the whole guild. */
export class JinLanAppointBox extends UIComponent {
  declare lbl_name: Label
  declare lbl_myPostion: Label
  declare comp_position_1: Button
  declare comp_position_2: Button
  declare comp_position_3: Button

  private member!: GuildMember

  constructor() {
    super()
    this.skinName = 'PanelGuildAppointSkin'
  }

  override onReady(member: GuildMember): void {
    this.member = member
    setForeignText(this.lbl_name, member.name)
    this.lbl_myPostion.text = getGuildRoleName(member.role)
    // The order must match that of places below, since the two are joined by index: a shift would
    // make the button for a deputy hand over the guild.
    const acts = [() => this.handOver(), () => this.appoint(DEPUTY), () => this.appoint(ELDER)]
    const places = [this.comp_position_1, this.comp_position_2, this.comp_position_3]
    for (const [at, place] of places.entries()) this.tap(place, singly(acts[at]!))
  }

  private async handOver(): Promise<void> {
    if (!singleton(JinLanModel).isOwner()) return
    if ((await screens.confirm({ text: 'jinlan@transferDes' })) !== 'yes') return
    await JinLanProxy.changeOwner({ tId: this.member.uId }, () => UI.remove(this))
  }

  private async appoint(role: 2 | 3): Promise<void> {
    const { uId, name } = this.member
    const guild = singleton(JinLanModel)
    // Compared with the role in the model, as this.member dates from the opening of the box.
    // Whoever has the place already causes no question.
    if (guild.getUser(uId).role === role) return
    // An empty name means that the place is free. Otherwise the question names both, the present
    // holder as name1 and the new one as name2.
    const holder = guild.getRole(role).name
    const names = holder
      ? { name1: escapeMarkup(holder), name2: escapeMarkup(name) }
      : { name: escapeMarkup(name) }
    const question = holder ? 'jinlan@confirm7' : 'jinlan@confirm5'
    const text = tr(question, { ...names, role: getGuildRoleName(role) })
    if ((await screens.confirm({ text })) === 'yes')
      await JinLanProxy.changeRole({ tId: uId, role }, () => UI.remove(this))
  }
}
