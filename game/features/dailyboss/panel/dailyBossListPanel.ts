/*
 * Lists the kinds of bosses under two tabs, both driven by the `tabs` table, which names the rows,
 * item class, skin, data source and refresh event of each. `onReady` sets up listeners and a
 * timer, `begin` picks a tab that is open, and `show` fills the list for it. From then on `ask`
 * fetches the bosses of the current tab and puts that tab's event, on which the daily rows redraw
 * themselves. The timer skips its turn while the map of the same tab has its session flag set.
 */
import { Event } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { onCache, onChange } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { setInterval } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { setSkin } from '../../../../framework/ui/setSkin'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { RadioButton } from '../../../../framework/ui/widgets/toggles'
import { isGuildBossOpen } from '../../../core/gates/funRules'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { DailyBossTab } from '../../../core/openers/viewTypes'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { getUserField } from '../../../core/player/userField'
import { getSessionValue } from '../../../core/session/sessionValues'
import { addDisposableListener } from '../../../core/util/disposables'
import { setShownInLayout } from '../../../core/view/layout'
import { DailyBossList } from '../../../models/bosses/dailyBossList'
import { GuildBossList } from '../../../models/bosses/guildBossList'
import { getUnclaimedGuildBossAwards } from '../../../models/bosses/guildKills'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { completeModOpenTask } from '../../../models/quests/plots'
import { FunKey } from '../../../shared/funKey'
import { askOnce } from '../../../ui/bosses/askOnce'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { BossReviveRemindPanel } from '../../../world/reminders/bossReviveRemindPanel'
import { jumpTo } from '../../../world/router/jumpTo'
import { GuildBossAwardListBox } from '../guild/guildBossAwardListBox'
import { DailyBossKindItem } from './dailyBossKindItem'
import { GuildBossKindItem } from './guildBossKindItem'

type Tab = keyof typeof DailyBossTab
type TabButton = RadioButton & { tip: RedPointView }

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    refresh_dailyboss_list: true
    refresh_guildboss_list: true
  }
}

const POLL = 2000
/** From one kind to the next. */
const ROW = 352

/** What each tab shows, and when its rows are looked at. */
const tabs = {
  [DailyBossTab.daily]: {
    // `begin` passes false while it looks for a tab, `choose` passes true when the player has
    // picked one.
    isOpen: (tip: boolean) => FunUnlockManager.i.isOpen(FunKey.dailyBoss, tip),
    rows: [1, 2, 3, 4],
    item: DailyBossKindItem,
    skin: 'DailyBossKindSkin',
    // In a function, so that the singleton is read when it is needed and not while this module
    // loads.
    list: () => DailyBossList.i,
    event: 'refresh_dailyboss_list',
    mapFlag: 'In_DailyBossMain',
  },
  [DailyBossTab.guild]: {
    isOpen: (tip: boolean) => isGuildBossOpen(tip),
    rows: [5],
    item: GuildBossKindItem,
    skin: 'GuildBossKindSkin',
    list: () => GuildBossList.i,
    event: 'refresh_guildboss_list',
    mapFlag: 'In_GuildBossMain',
  },
} as const

/** The kinds of daily bosses, and behind the second tab those of the guild. */
export class DailyBossListPanel extends Component {
  declare list: List
  declare scr_1: Scroller
  declare btn_revive: Button
  declare btn_guildbox: Group & { img_box: Image; lbl_num: Label; ani: MovieView }
  declare rbtn_1: TabButton
  declare rbtn_2: TabButton

  /**
   * The tab on show. `ask`, `poll` and `guildChanged` read it when they run, so `show` must set it
   * before it asks.
   */
  private tab: Tab
  /**
   * The table entry is taken before the first wait. If the player changes tabs meanwhile, the
   * event put at the end still belongs to the list that was asked.
   */
  private readonly ask = askOnce(async () => {
    const { list, event } = tabs[this.tab]
    // The second request goes out only if the first one succeeded, and the rows hear of it only if
    // both did.
    if ((await list().req()) && (await list().getRevive())) put(event)
  })

  constructor(tab: Tab) {
    super()
    this.name = 'dailyBossListPanel'
    this.tab = tab
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 })
    setSkin(this, 'DailyBossListSkin')
  }

  override onReady(): void {
    this.rbtn_1.tip.funName = '日常历练'
    this.rbtn_2.tip.funName = '帮会历练'
    this.tap(this.btn_revive, () => BossReviveRemindPanel.show('dailyFb'))
    this.tap(this.btn_guildbox, () => UIOpen.openBox(new GuildBossAwardListBox()))
    this.on('get_comp_by_name', this.getComp, this)
    this.on('user_guild_change', this.guildChanged, this)
    // The chest shows what is unclaimed, which depends on the guild's kills in `gInfo` and the
    // player's claims in `uInfo`; news of either redraws it.
    for (const block of ['GuildBoss.gInfo', 'GuildBoss.uInfo'])
      for (const hear of [onCache, onChange]) hear(block, this.showBox, this, this.disposeArr)
    // Purchases come without a new list.
    for (const hear of [onCache, onChange])
      hear('DailyBoss.getInfo', () => put('refresh_dailyboss_list'), this, this.disposeArr)
    // One listener on the group serves both buttons: if the first is not selected, the guild tab
    // is meant. It goes into `disposeArr` so that it ends with the panel.
    this.disposeArr.push(
      addDisposableListener(this.rbtn_1.group!, Event.CHANGE, () =>
        this.choose(this.rbtn_1.selected ? DailyBossTab.daily : DailyBossTab.guild),
      ),
    )
    setInterval(this.poll, this, POLL, this.disposeArr)
    // Stands last, because `show` already sends requests, and their answers should find the
    // listeners above in place.
    this.begin()
  }

  override onExit(): void {
    // The first four are the movies that the daily rows play.
    const movies = ['dailyboss_1', 'dailyboss_2', 'dailyboss_3', 'scanboss_4', 'scanboss_1']
    releaseFeatureRes('dailyBoss', [], movies)
    super.onExit()
  }

  /** Who has lost his guild meanwhile, or never had the daily ones, finds the other tab. */
  private begin(): void {
    // `find` keeps this order, so the tab that was asked for wins if it is open. A player without
    // a guild who asks for the guild tab gets the daily one, provided that is open.
    const wanted = [this.tab, DailyBossTab.daily, DailyBossTab.guild]
    const open = wanted.find((tab) => tabs[tab].isOpen(false))
    if (open) this.show(open)
    else put('goto_module', 'world', true)
  }

  private choose(tab: Tab): void {
    // A closed tab shows the old one again instead of doing nothing, since the tapped button is
    // already selected and has to be set back.
    this.show(tabs[tab].isOpen(true) ? tab : this.tab)
  }

  private show(tab: Tab): void {
    const isDaily = tab === DailyBossTab.daily
    const { rows, item, skin } = tabs[tab]
    this.tab = tab
    ;(isDaily ? this.rbtn_1 : this.rbtn_2).selected = true
    setShownInLayout(this.btn_guildbox, !isDaily)
    // Skin and item class are set before the data, so that the rows of the new tab are not built
    // with those of the old one.
    this.list.itemRendererSkinName = skin
    this.list.itemRenderer = item
    // The table's arrays are read-only by type, so the list gets a copy of its own.
    setListData(this.list, [...rows], { resetScrollerHV: true })
    this.showBox()
    if (isDaily) {
      completeModOpenTask(FunKey.dailyBoss)
      if (isGuideStepPending(FunKey.dailyBoss)) showFunGuideOnce(FunKey.dailyBoss)
    }
    // How many bosses the guild may beat goes by its level.
    else void JinLanProxy.bossGetInfo(() => this.ask())
    // Runs for both tabs without waiting for the guild's data; the guild tab asks once more from
    // the callback above.
    this.ask()
  }

  /** The map behind the list asks by itself. */
  private poll(): void {
    if (!getSessionValue(tabs[this.tab].mapFlag)) this.ask()
  }

  /** The chest of the guild, with what waits there for the player. */
  private showBox(): void {
    const { img_box, lbl_num, ani } = this.btn_guildbox
    // With 3 unclaimed awards the box picture ends in `have`, the label reads 3 and the movie
    // shows. With none the picture ends in `no`, the label reads 0 and the movie is hidden.
    const { length } = getUnclaimedGuildBossAwards()
    img_box.source = `img_guildDailyboss_box_${length ? 'have' : 'no'}_png`
    lbl_num.text = String(length)
    ani.visible = length > 0
    ani.file = length ? 'box_guilddailyboss_box_ske_json' : ''
  }

  private guildChanged(): void {
    // On the daily tab the loss of the guild changes nothing here, so the player may stay.
    if (this.tab === DailyBossTab.guild && !getUserField('guildId')) void jumpTo('none')
  }

  /**
   * Finds a widget for a guide by name and returns the name itself if it is not one of ours. The
   * guild tab button and the list answer on both tabs, a single row only on the daily one.
   */
  private getComp(name: unknown): unknown {
    if (name === 'guide_dailyBossTab_guild_c') return this.rbtn_2
    if (name === 'guide_dailyBoss_list') return this.list
    const [, kind] = /^guide_dailyBoss_bossItem_(\d)$/.exec(String(name)) ?? []
    if (!kind || this.tab !== DailyBossTab.daily) return name
    const row = tabs.daily.rows.indexOf(Number(kind) as 1)
    // Brings the row into view before it is handed out. Kind 3 is at index 2, so the list scrolls
    // to 352 * 2 = 704.
    this.scr_1.viewport!.scrollV = ROW * row
    return this.list.getChildAt(row) ?? name
  }
}
