/*
 * Opens the island's map over the whole screen and leads from it to the tasks, the chest and the
 * reminders. `show` goes through the boss list before the panel is made, while `show1` skips the
 * map and opens a single boss. Once ready, the panel builds the map, puts it into `grp0`, shows
 * the servers taking part and starts the countdown to the round's end. It also stores the start of
 * the round as seen.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { isReply, singly, socketRequest } from '../../core/net/requests'
import { setGameSetValue } from '../../core/player/gameSet'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { timeSecFormat } from '../../core/time/timeTexts'
import { HeroLandBossList } from '../../models/bosses/heroLandBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { BossReminderBox } from '../../ui/bosses/bossReminderBox'
import { EventBossMap, showBossMap, spreadMap } from '../../ui/bosses/eventBossMap'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'
import { type ServerLine, serversOf, showServerLine } from '../../world/events/serverLine'
import { HeroLandBossInfoBox } from './heroLandBossInfoBox'
import { HeroLandBoxRewardPanel } from './heroLandBoxRewardPanel'
import { HeroLandTaskPanel } from './heroLandTaskPanel'

const ACTIVITY = 'heroLand'

/**
 * The map view declares the same event. Such declarations merge, and TypeScript demands the same
 * type in both places.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    heroLand_view_init: true
  }
}

/** An island to which guilds of several servers are invited: its map, over the whole screen. */
export class HeroLandMainPanel extends UIComponent implements ServerLine {
  declare commonBg: Scroller
  declare grp0: Group
  declare btn_left: Button
  declare btn_right: Button
  declare lbl_time: Label
  declare g_server: UIElement
  declare lbl_server: Label
  declare btn_server: UIElement
  declare grp_tips_server: UIElement
  declare lbl_server_des: Label

  static show(isAtOnce?: boolean, done?: () => void): void {
    const open = () => UIOpen.openBox(new HeroLandMainPanel(isAtOnce))
    showBossMap(HeroLandBossList.i, open, isAtOnce, done)
  }

  /** One boss alone, without the map. */
  static async show1(id: number): Promise<void> {
    const { i: list } = HeroLandBossList
    const boss = list.getModel(id)
    // An unknown id or a request that yields nothing opens no box, and the caller is not told.
    if (boss && (await list.req())) await HeroLandBossInfoBox.show(boss)
  }

  constructor(private readonly isAtOnce = false) {
    super()
    this.name = 'HeroLandMainPanel'
    this.skinName = 'FullHeroLandSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // `as const` keeps the event's name as a literal type, so that `spreadMap` can be given a
    // known event instead of any string.
    const bosses = {
      skin: 'HeroLandMapSkin',
      list: HeroLandBossList.i,
      box: (boss: TrialBoss) => new HeroLandBossInfoBox(boss),
      ready: 'heroLand_view_init',
    } as const
    const map = new EventBossMap(bosses, this.isAtOnce)
    spreadMap(this, map, bosses.ready)
    // Wrapped once and shared by the event and the button. Wrapped separately, each would have its
    // own guard and both could open the tasks at the same time.
    const openTasks = singly(() => this.openTasks())
    this.on('heroLand_item_getway', openTasks)
    this.tap('btn_xianshi', openTasks)
    this.tap('btn_reward', () => UIOpen.openBox(new HeroLandBoxRewardPanel()))
    this.tap('btn_revive', async () => {
      // The map may have been left while the answer was on its way; then no reminder opens.
      if ((await HeroLandBossList.i.getRevive()) && this.isEnter) BossReminderBox.show(ACTIVITY)
    })
    this.grp0.addChild(map)
    showServerLine(this, serversOf(ACTIVITY), this)
    this.showTime()
    // Written before the event goes out, so that whoever hears it can already read the new start.
    setGameSetValue('heroLand_start', ActivityManager.getActivity(ACTIVITY)?.start)
    put('update_heroLand_start')
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('', ['bg_heroLand_1_jpg'])
  }

  private showTime(): void {
    const end = ActivityManager.getActivity(ACTIVITY)?.end
    // A missing round, one without an end and one that is over are treated alike: the text says so
    // and the panel stays open. A round that ends while the map is open closes it instead, through
    // `complete`.
    if (!end || isOver(end)) {
      this.lbl_time.text = tr('main@actIsEnd')
      return
    }
    const trKey = (left: number) => tr('main@actEndTime', { val: timeSecFormat(left, 4) })
    const complete = () => UI.remove(this)
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime: end, trKey, complete }))
  }

  /** With what the guild has reached since the player looked last. */
  private async openTasks(): Promise<void> {
    lockTouchBriefly()
    // The tasks stand in the design of the round.
    await checkRes('hero_land_cross_json')
    const reply = await socketRequest('ac.gta', { type: ACTIVITY })
    // A failed request still opens the tasks, merely without news. The copy keeps the panel's news
    // apart from the reply's own list.
    if (this.isEnter) UIOpen.openBox(new HeroLandTaskPanel(isReply(reply) ? structuredClone(reply.l) : []))
  }
}
