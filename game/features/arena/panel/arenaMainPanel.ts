/*
 * Runs the main box of the arena in two modes, chosen by show before the box exists. The local
 * mode has the chests of the week and the ladder bar, the cross mode the list of servers and the
 * pages of its activity. Both share the duel button, the count of free duels and the badge for
 * unseen records, which are redrawn when arena info, tickets or red dots change. Starting a duel
 * locks the panel until an event unlocks it, and leaving goes through close, which may take the
 * player to the city.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { serverBadge } from '../../../core/net/serverBadge'
import { checkDayChange } from '../../../core/player/dayChange'
import { screens } from '../../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { addItemTapListener } from '../../../core/util/disposables'
import { CREAM } from '../../../core/view/colours'
import { disposeNull } from '../../../core/view/delays'
import { setTouchable } from '../../../core/view/layout'
import { setHtmlText } from '../../../core/view/richText'
import { parsePrizes } from '../../../shared/prizes'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { type Chest, ChestItem } from '../../../ui/rewards/chestItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { breathe } from '../../../ui/widgets/tweenEffects'
import type { WeeklyTaskProgress } from '../../../ui/widgets/weeklyTaskProgress'
import { openEventPage, showDetailOnce } from '../../../world/events/eventPages'
import { getServerListText } from '../../../world/events/serverListText'
import { jumpTo } from '../../../world/router/jumpTo'
import type { ArenaRankBar } from '../ladder/arenaRankBar'
import { ArenaPersonLogBox } from '../news/arenaPersonLogBox'
import { mostFreeDuels, ticketPrice } from '../prices'
import { ArenaChallenge } from '../search/arenaChallenge'
import { ArenaSearchView } from '../search/arenaSearchView'
import { type ArenaMode, getArenaInfo, getArenaMode, onArenaInfoChange, setArenaMode } from '../state'

/** So far one chest is from the next on the bar. */
const STEP = 10

/** The arena: duels with others who are about as strong, and chests for those that were won this week. */
export class ArenaMainPanel extends UIComponent {
  declare btn_qiecuo: Button & { img_tip?: Image }
  declare btn_close: Button
  declare lbl_count: Label
  declare grp_num: Group
  declare list: List
  declare btn_record: Button & { grp_tip: Group; lbl_num: Label }
  declare comp_rank: ArenaRankBar
  declare lbl_server: Label
  declare btn_server: Image
  declare grp_tips_server: Group
  declare lbl_server_des: Label
  declare btn_reward: Button
  declare btn_libao: Button
  declare pro: WeeklyTaskProgress & { lbl_huoyue: Label }
  /**
   * At most one runs at a time, since it writes to lbl_count; updateBattleTime replaces it and
   * onExit ends it.
   */
  private countdown: Countdown | null = null

  static show(mode: ArenaMode = 'local'): ArenaMainPanel {
    // The mode has to be set first: onReady, the requests and the cache keys read it.
    setArenaMode(mode)
    return UI.openBox(new ArenaMainPanel())
  }

  constructor() {
    super()
    this.skinName = 'HuashanMainSkin'
    this.setName('ArenaPanel')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const isCross = getArenaMode() === 'cross'
    this.currentState = isCross ? 'state_cross' : 'state_local'
    this.tap(this.btn_qiecuo, this.challenge, this)
    this.tap(this.btn_close, this.close, this)
    this.tap(
      this.btn_record,
      singly(() => ArenaPersonLogBox.show()),
    )
    this.disposeArr.push(
      onArenaInfoChange(() => {
        // The chests and the ladder bar are set up only in local mode, so a cross arena skips
        // them.
        if (!isCross) this.updateAwards()
        this.updateBattleTime()
      }),
      PropModel.watchNum(ticketPrice().propId, this.updateBattleTime, this),
      cache.onChange('RedDot.getInfo', this.updateRecords, this),
    )
    this.updateRecords()
    if (isCross) this.showMeeting()
    else this.showWeek()
    // The picture is optional on the button, so the effect is started only where the skin has one.
    if (this.btn_qiecuo.img_tip) this.disposeArr.push(breathe(this.btn_qiecuo.img_tip))
    // Undoes the lock that challenge puts on the panel before the search.
    this.on('unlock_arena_fight', () => setTouchable(this, true))
    this.updateBattleTime()
  }

  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
    // The mark of a fight holds for one stay; close reads it before this exit clears it.
    setSessionValue('arenaFight', 0)
    for (const feature of ['arena', 'arenaBottom']) releaseFeatureRes(feature)
    super.onExit()
  }

  private showWeek(): void {
    this.list.itemRenderer = ChestItem
    this.disposeArr.push(addItemTapListener(this.list, ({ item }) => this.claim(item as Chest)))
    // Called here for the first fill; later ones come from the listener on the arena info.
    this.updateAwards()
  }

  /** What there is only between servers, while they meet. */
  private showMeeting(): void {
    const { grp_tips_server: tip } = this
    const servers = getArenaInfo()?.servers ?? []
    const { str, isAll } = getServerListText(servers)
    this.lbl_server.text = str
    // When all servers take part there is no need for the button that unfolds the longer list.
    this.btn_server.visible = !isAll
    this.lbl_server_des.text = getServerListText(servers, 2).str
    this.tap(this.btn_server, () => {
      tip.visible = !tip.visible
    })
    this.tap(this.btn_reward, () => void openEventPage('detail', 'crossArena'))
    this.tap(this.btn_libao, () => void openEventPage('gift', 'crossArena'))
    // The activity can be changed by the server or simply run out, so both its data and its two
    // end times are watched.
    ActivityManager.onActivityModify('crossArena', null, this.closeIfOver, this, this.disposeArr)
    ActivityManager.onActivityTimer(
      'crossArena',
      ['end', 'awardEnd'],
      this.closeIfOver,
      this,
      this.disposeArr,
    )
    // ArenaChallenge is passed because it carries the flag isOpenDetail.
    this.disposeArr.push(...showDetailOnce(ArenaChallenge, 'crossArena'))
  }

  /** Nobody is left alone where nothing goes on any more. */
  private closeIfOver(): void {
    const round = ActivityManager.getActivity('crossArena')
    // The time for awards counts if there is one, otherwise the end of the round. A missing round
    // counts as over.
    if (round && !isOver(round.awardEnd || round.end)) return
    tooltipTR('main@actIsEnd')
    void this.close()
  }

  /** How many visitors the player has not heard of. */
  private updateRecords(): void {
    const name = getArenaMode() === 'cross' ? 'crossArenaLog' : 'newArenaLog'
    // The badge has a name of its own for each mode.
    const unseen = serverBadge(`${name}.state`)
    this.btn_record.grp_tip.visible = unseen > 0
    if (unseen > 0) this.btn_record.lbl_num.text = String(unseen)
  }

  /**
   * A free duel goes straight to the search. Without one the player needs a ticket and has to
   * agree to use it.
   */
  private async challenge(): Promise<void> {
    const { propId } = ticketPrice()
    if (!getArenaInfo()?.num) {
      if (!PropModel.hasEnough(propId, 1)) {
        screens.tooltip(tr('arena@tip7'))
        return
      }
      // The panel may have been closed while the question was open, so isEnter is asked after the
      // answer.
      if ((await screens.confirm({ text: 'arena@tip8' })) !== 'yes' || !this.isEnter) return
    }
    // Locked before the wait, so that a second tap cannot start another search. The lock is not
    // lifted here but by the event unlock_arena_fight.
    setTouchable(this, false)
    await ArenaSearchView.show()
  }

  /** How many duels are free, or when the next one is. */
  private updateBattleTime(): void {
    const { num = 0, nextTime = 0 } = getArenaInfo() ?? {}
    // Ended first in each case; otherwise an old countdown would write over the text set below.
    this.countdown = disposeNull(this.countdown)
    this.lbl_count.textColor = CREAM
    // Tickets matter only when no free duel is left, so the group stays hidden until then.
    this.grp_num.visible = !num && PropModel.hasEnough(ticketPrice().propId, 1)
    if (num > 0) {
      setHtmlText(this.lbl_count, tr('arena@canBattle', { num, max: mostFreeDuels() }))
      return
    }
    this.countdown = new Countdown({
      component: this.lbl_count,
      endTime: nextTime + 1,
      format: 'hh:mm:ss',
      trKey: 'arena@countdown',
      // At the end the arena info is read again, which shows either a free duel or a new
      // countdown.
      complete: () => this.updateBattleTime(),
    })
  }

  private updateAwards(): void {
    const { win = 0, ids = [] } = getArenaInfo() ?? {}
    const rows = Object.values(getConfig('pvp_week_award_json') ?? {})
    const chests = rows.map(({ id, winStreak, awards }): Chest => {
      // A chest already in ids stays open whatever the count. With 12 victories, an untaken chest
      // for 10 is to be had, and one for 20 is not.
      const state = ids.includes(id) ? 'open' : win >= winStreak ? 'have' : 'no'
      return { id, state, need: winStreak, awards: parsePrizes(awards) }
    })
    setListData(this.list, chests)
    // The chests stand at equal distances although their needs differ: needs of 3, 8 and 20 are
    // placed at 10, 20 and 30. The added pair of zeros gives the bar its start.
    const steps = rows.map(({ winStreak }, at) => ({ realValue: winStreak, oriValue: STEP * (at + 1) }))
    this.pro.valueList = [{ realValue: 0, oriValue: 0 }, ...steps]
    this.pro.setRealValue(win)
    this.pro.lbl_huoyue.text = String(win)
    // New arena info can bring a new score, so the bar builds the player's row again.
    this.comp_rank.onTypeReady()
  }

  private readonly claim = singly(async ({ id, state }: Chest) => {
    // Only a chest that is earned and not yet taken is asked for, and nothing is sent if
    // checkDayChange returns true.
    if (state !== 'have' || checkDayChange()) return
    const reply = await paidRequest('nar.e', { index: id })
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  })

  /** Whoever has fought stands nowhere, and goes back to the city. */
  private async close(): Promise<void> {
    const remove = () => UI.remove(this)
    // Only a cross arena without a fight is left by just removing the panel. In all other cases
    // the jump to the city is given remove to call.
    if (getArenaMode() === 'cross' && getSessionValue('arenaFight') !== 1) {
      remove()
      return
    }
    // If the jump is refused, the panel would stay, so it is removed here unless it has gone
    // already.
    if ((await jumpTo('city', remove)) === 'refused' && this.isEnter) remove()
  }
}
