import { tr } from '../../../framework/data/locale'
import { controller } from '../../../framework/runtime/controllers'
import { on, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import type { GuildPlace } from '../../core/openers/placeOpeners'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { getSessionValue } from '../../core/session/sessionValues'
import { JinLanModel } from '../../models/guild/jinLanModel'
import { isGuildAtWar, JinLanProxy } from '../../models/guild/jinLanProxy'
import { GuideTalkView } from '../../ui/guideTalk/guideTalkView'
import { withLoading } from '../../ui/loading/withLoading'
import { UIOpen } from '../../ui/views/uiOpen'
import { JinLanMainPanel } from './hall/mainPanel'
import { greet, JinLanCreatedPanel, JinLanJoinedPanel } from './join/greetings'
import { JinLanJoinView } from './join/joinView'
import { JinlanOriginalPanel } from './join/originalPanel'
import { JinLanSettingsView } from './join/settingsView'
import { hearNews, leave, welcome } from './pushes'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    selectMenuguild: true
  }
}

/** News reach only those who are connected, and are told once; the record follows in any case. */
function followRecord(): void {
  if (!singleton(JinLanModel).isIn) {
    if (JinLanMainPanel.in) leave()
  } else if (getSessionValue('in_taoyuan')) welcome()
}

/** Of several ways in only the last one counts. */
let entries = 0

/** What the player has to see to its end. */
const staying = ['GuildBossFight', 'ConfirmSkin']

/** There is one hall: whoever stands there already only looks up. */
function enterHall(): void {
  if (!JinLanMainPanel.in) void JinLanMainPanel.show1()
  else {
    screens.clearBoxes()
    if (getSessionValue('gOpenBossList_tiaozhan') > 0) JinLanMainPanel.show2()
  }
}

/** The ways through the guild's screens. Skins, openers and the screens themselves reach them by events: "guild.open". */
@controller('guild', true)
export class JinLanController {
  private readonly listGuilds = singly(() =>
    JinLanProxy.getList(({ l }) => {
      UIOpen.openBox(new JinLanJoinView(), l)
    }),
  )

  constructor() {
    // The menu stands at the guild already, and only hands on where the player wants to go.
    on('selectMenuguild', (place: unknown[]) =>
      OpenModule.openNewJinLan(place.length > 1 ? place : (place[0] as GuildPlace)),
    )
    on('user_guild_change', followRecord)
  }

  /** With a place in it the player is led right into the hall. */
  async open(place?: unknown): Promise<void> {
    const mine = ++entries
    const guild = singleton(JinLanModel)
    // Nobody goes elsewhere meanwhile, to be called into the hall from there.
    const isKnown = guild.isIn && (await withLoading(JinLanProxy.getMembers()))
    if (mine !== entries) return
    if (!guild.isIn) {
      setGameSetValue('last_guild', 0)
      JinlanOriginalPanel.show()
    } else if (!isKnown) return
    else if (place !== undefined || getGameSetValue('last_guild') === guild.guildId || guild.isOwner())
      enterHall()
    else greet(new JinLanJoinedPanel(), enterHall)
  }

  /** Out of the hall, to wherever the player belongs now. */
  back(): void {
    if (!JinLanMainPanel.in) return
    UI.clearBox((box: { name: string }) => !staying.includes(box.name))
    UI.remove('JinlanPanel')
    void this.open()
  }

  join(): void {
    this.listGuilds()
  }

  create(): void {
    JinLanSettingsView.show()
  }

  modify(): void {
    JinLanSettingsView.show(singleton(JinLanModel).getUser(getUserField('uId')).role)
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
