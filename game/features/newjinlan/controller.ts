import { tr } from '../../../framework/data/locale'
import { controller } from '../../../framework/runtime/controllers'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { tellMissing } from '../../core/openers/bundles'
import { JinLanModel } from '../../models/guild/jinLanModel'
import { isGuildAtWar, JinLanProxy } from '../../models/guild/jinLanProxy'
import { GuideTalkView } from '../../ui/guideTalk/guideTalkView'
import { UIOpen } from '../../ui/views/uiOpen'
import { greet, JinLanCreatedPanel } from './join/greetings'
import { hearNews } from './pushes'

/** The ways through the guild's screens. Skins, openers and the screens themselves reach them by events: "guild.open". */
@controller('guild', true)
export class JinLanController {
  open(): void {
    tellMissing()
  }

  /** The player stands in a guild of his own. */
  created(): void {
    greet(new JinLanCreatedPanel(), () => put('guild.open'))
  }

  quit(): void {
    void JinLanProxy.quit()
  }

  dissolution(): void {
    if (!isGuildAtWar()) void JinLanProxy.dissolution()
  }

  /** The leader greets who has just come. */
  ownerWelcome(): void {
    const guild = singleton(JinLanModel)
    if (!guild.isIn || guild.isOwner()) return
    const { uSkin = [], group, position } = guild.p
    const leader = { t: -2, skin: uSkin, sex: uSkin[0], group, position, name: tr('jinlan@owner') }
    const view = new GuideTalkView()
    UIOpen.openBox(
      view.setCallback(() => UI.remove(view)),
      ['jinlan@tip6'],
      [leader],
    )
  }

  guildMessage(type: string, news: object): void {
    hearNews(type, news)
  }
}
