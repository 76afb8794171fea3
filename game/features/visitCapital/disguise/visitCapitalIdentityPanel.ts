/*
 * Lets the player choose a name and draw a disguise, then sends him on to the cart. A draw is paid
 * and decided by the server first; only then does a tween run `wheel` over the list, `moveLight`
 * turn its position into a lit row, and `tellDrawn` name the result and redraw. Until that end
 * `lit` is 0 or more, which keeps a second draw from starting. Name and disguise live in the
 * shared visit data, so both are still there when the panel is opened again.
 */
import { Ease, removeTweens, tween } from '../../../../engine/time/tween'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { playSound } from '../../../core/audio/sounds'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { countStep } from '../../../shared/counts'
import { PalaceStage } from '../../../shared/events/palace'
import { RENAME_MAX } from '../../../shared/names'
import { PropId } from '../../../shared/propIds'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { randomName, readName } from '../../../ui/widgets/nameEntry'
import { VisitCapitalData } from '../visit/visitCapitalData'
import { jumpto, leaveVisit } from '../visit/ways'
import { VisitCapitalIdentityItem } from './visitCapitalIdentityItem'

/** Who brings the clothes. */
const HELPER = 28
const SPIN_MS = 2000
const sound = 'dice_pick_mp3'

/** A name and somebody's clothes, before the cart comes. */
export class VisitCapitalIdentityPanel extends UIComponent {
  declare cop_role: CommonRoleComp
  declare input: TextInput
  declare list_head: List
  declare lbl_price: Label
  declare btn_random: Button
  declare btn_ready: Button
  declare btn_draw: Button
  declare btn_back: Button

  private readonly palace = VisitCapitalData.Instance
  /**
   * In the order of the table's list; the draw counts its positions in this array.
   */
  private readonly ids = this.palace.baseData?.buff.map(({ buffId }) => buffId) ?? []
  /** What the light runs on; it moves while a draw is shown. */
  private readonly wheel = { at: 0 }
  /**
   * Position in `ids` of the lit row, or -1 while no draw is shown.
   */
  private lit = -1

  static show(): VisitCapitalIdentityPanel {
    return UI.getUIComponent(VisitCapitalIdentityPanel) ?? UI.openBox(new VisitCapitalIdentityPanel())
  }

  constructor() {
    super()
    this.skinName = 'VisitCapitalChooseIdentitySkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tap(this.btn_random, this.suggest, this)
    this.tap(
      this.btn_ready,
      singly(() => this.setOff()),
    )
    this.tap(
      this.btn_draw,
      singly(() => this.draw()),
    )
    this.tap(this.btn_back, () => void this.giveUp())
    this.cop_role.setRoleData({ icon: getConfig('npc_json', HELPER)?.icon })
    this.list_head.itemRenderer = VisitCapitalIdentityItem
    // A name already given is kept; only a first visit gets a suggestion.
    if (this.palace.actData.name) this.input.text = this.palace.actData.name
    else this.suggest()
    this.refresh()
  }

  override onExit(): void {
    // Closing in the midst of a draw must stop the light, or its callbacks would reach a panel
    // that is gone.
    removeTweens(this.wheel)
    super.onExit()
  }

  private get price(): number {
    const prices = getConfig('count_json', PropId.vBuff)
    // The cost depends on how many draws were made; without a matching step it is 0.
    return countStep(prices, this.palace.actData.buffTimes ?? 0)?.cost ?? 0
  }

  private refresh(): void {
    // Frees the next draw. The list data set below brings back the marks that `light` has put out.
    this.lit = -1
    this.lbl_price.text = `x${this.price}`
    setListData(this.list_head, this.palace.baseData?.buff ?? [])
  }

  private suggest(): void {
    this.input.text = randomName() ?? getUserField('uNa')
  }

  private async setOff(): Promise<void> {
    const typed = readName(this.input.text, RENAME_MAX)
    // Without a valid name or the server's consent the player stays on this panel.
    if (typed && (await this.palace.visits.ask('c', { name: typed.sent })))
      await jumpto(this.palace.idOf(PalaceStage.cart))
  }

  // The draw

  /** The first of those that help most. */
  private get strongest(): number {
    const worth = (id: number) => getConfig('visit_capital_buff_json', id)?.buff?.atk ?? 0
    // Without ids the maximum is -Infinity, which gives 0 below, just like a table where nothing
    // helps. Of 500, 1500 and 1500 the second is found.
    const most = Math.max(...this.ids.map(worth))
    return most > 0 ? this.ids.find((id) => worth(id) === most)! : 0
  }

  private async draw(): Promise<void> {
    const { palace, ids } = this
    // `singly` covers the time of the request, but the spin is not awaited; from then on `lit`
    // holds off another draw.
    if (this.lit >= 0 || !PropModel.hasEnoughGc(this.price, true)) return
    // Read before the request, after which `actData` tells the new disguise; the light needs the
    // old one to start from.
    const before = palace.actData.buff ?? 0
    if (before === this.strongest && (await screens.confirm({ text: 'visitCapital@tip16' })) !== 'yes') return
    // Refused, he is who he was.
    if (!isReply(await paidRequest(palace.visits.route('d'))) || !this.isEnter) return
    // The light starts at the former disguise, or at the first row if there was none.
    this.lit = this.wheel.at = Math.max(0, ids.indexOf(before))
    const rounds = Math.random() < 0.5 ? 2 : 3
    // Whole rounds are added so that the light ends on the drawn row: with 5 ids, from 1 to 3 in 2
    // rounds, it runs up to 13, and 13 % 5 is 3.
    const at = Math.max(0, ids.indexOf(palace.actData.buff ?? 0)) + rounds * ids.length
    tween(this.wheel, { onChange: () => this.moveLight() })
      .to({ at }, SPIN_MS, Ease.sineInOut)
      .call(() => this.tellDrawn())
  }

  private moveLight(): void {
    const at = Math.floor(this.wheel.at) % this.ids.length
    // The tween reports more often than the row changes; without this the sound would play at each
    // report.
    if (at === this.lit) return
    this.lit = at
    const rows = this.list_head.children.filter((row) => row instanceof VisitCapitalIdentityItem)
    // Rows are matched by `buffId`, so the order of the list's children does not matter.
    for (const row of rows) row.light(row.data.buffId === this.ids[at])
    playSound(sound)
  }

  private tellDrawn(): void {
    const row = getConfig('visit_capital_buff_json', this.palace.actData.buff ?? 0)
    screens.tellSuccess(tr('visitCapital@tip12', { name: tr(row?.name ?? '') }))
    this.refresh()
    playSound(sound)
  }

  private async giveUp(): Promise<void> {
    // Any answer but yes keeps both the visit and the panel.
    if ((await screens.confirm({ text: 'visitCapital@tip1' })) !== 'yes') return
    leaveVisit()
    UI.remove(this)
    UI.remove('VisitCapitalMainPanel')
  }
}
