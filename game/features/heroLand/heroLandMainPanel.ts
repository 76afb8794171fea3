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
import { inSession } from '../../core/session/onSessionEnd'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { timeSecFormat } from '../../core/time/timeTexts'
import { getSafeArea } from '../../core/util/safeArea'
import { getStageWidthIn } from '../../core/view/layout'
import { HeroLandBossList } from '../../models/bosses/heroLandBossList'
import { BossReminderBox } from '../../ui/bosses/bossReminderBox'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'
import { bindScrollerArrows } from '../../ui/widgets/scrollerHelpers'
import { type ServerLine, serversOf, showServerLine } from '../../world/events/serverLine'
import { HeroLandBossInfoBox } from './heroLandBossInfoBox'
import { HeroLandBoxRewardPanel } from './heroLandBoxRewardPanel'
import { HeroLandMapView } from './heroLandMapView'
import type { ReachedTask } from './heroLandTaskGetBox'
import { HeroLandTaskPanel } from './heroLandTaskPanel'

const ACTIVITY = 'heroLand'
const ARROWS_AFTER = 200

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

  /** Whoever comes from a fight sees the map at once; `done` follows in any case. */
  static show(isAtOnce?: boolean, done?: () => void): void {
    const open = () => UIOpen.openBox(new HeroLandMainPanel(isAtOnce))
    if (isAtOnce) open()
    else void HeroLandBossList.i.req().then(inSession((isKnown: boolean) => void (isKnown && open())))
    done?.()
  }

  /** One boss alone, without the map. */
  static async show1(id: number): Promise<void> {
    const { i: list } = HeroLandBossList
    const boss = list.getModel(id)
    if (boss && (await list.req())) await HeroLandBossInfoBox.show(boss)
  }

  constructor(private readonly isAtOnce = false) {
    super()
    this.name = 'HeroLandMainPanel'
    this.skinName = 'FullHeroLandSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const map = new HeroLandMapView(this.isAtOnce)
    this.on('heroLand_view_init', () => void this.delayFun(() => this.showArrows(map), ARROWS_AFTER))
    const openTasks = singly(() => this.openTasks())
    this.on('heroLand_item_getway', openTasks)
    this.tap('btn_xianshi', openTasks)
    this.tap('btn_reward', () => UIOpen.openBox(new HeroLandBoxRewardPanel()))
    this.tap('btn_revive', async () => {
      if ((await HeroLandBossList.i.getRevive()) && this.isEnter) BossReminderBox.show(ACTIVITY)
    })
    // Low screens show more of it.
    this.commonBg.width = getStageWidthIn(this.commonBg)
    const { top, bottom } = getSafeArea()
    this.commonBg.verticalCenter = (top - bottom) / 2
    this.grp0.addChild(map)
    showServerLine(this, serversOf(ACTIVITY), this)
    this.showTime()
    setGameSetValue('heroLand_start', ActivityManager.getActivity(ACTIVITY)?.start)
    put('update_heroLand_start')
  }

  private showTime(): void {
    const end = ActivityManager.getActivity(ACTIVITY)?.end
    if (!end || isOver(end)) {
      this.lbl_time.text = tr('main@actIsEnd')
      return
    }
    const trKey = (left: number) => tr('main@actEndTime', { val: timeSecFormat(left, 4) })
    const complete = () => UI.remove(this)
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime: end, trKey, complete }))
  }

  private showArrows(map: HeroLandMapView): void {
    const { commonBg, btn_left, btn_right } = this
    this.disposeArr.push(bindScrollerArrows(commonBg, btn_left, btn_right, () => map.checkVisible(), 0))
  }

  /** With what the guild has reached since the player looked last. */
  private async openTasks(): Promise<void> {
    lockTouchBriefly()
    // The tasks stand in the design of the round.
    await checkRes('hero_land_cross_json')
    const reply = await socketRequest<{ l: ReachedTask[] }>('ac.gta', { type: ACTIVITY })
    if (this.isEnter) UIOpen.openBox(new HeroLandTaskPanel(isReply(reply) ? structuredClone(reply.l) : []))
  }
}
