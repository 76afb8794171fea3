/*
 * Shows the rewards of idle training while they grow, with the time spent and the income, and lets
 * the player claim them or go on to the quick claim. The rewards are fetched before the view opens
 * and again in each refresh, which runs every second and on events. Lists are filled only when
 * their contents differ from what they show. tick sets the clock and the claim button, and is
 * driven by both the countdown and refresh.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import type { RewardEntry } from '../../core/types/records'
import { fetchSettleRewards, getHangId, getHangTs, getMaxSettleTime } from '../../models/newWuxue/idle'
import { getTrainIncome } from '../../models/newWuxue/trainIncome'
import { FunKey } from '../../shared/funKey'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { addTapTip } from '../../ui/items/tapTips'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { IncomeRateBgItem } from '../../ui/views/incomeRate'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { claimSettleRewards } from './claims'
import { QuickSettleBox } from './quickSettleBox'
import { AudiencePropItem, type IncomePart, PropertyAdditionItem } from './settleItems'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The player sees what his training has brought. */
    settle_reward_ready: true
  }
}

/** Nothing is claimed in the first seconds. */
const shortest = 30
/**
 * Up to three cells the width is worked out, with the overlap taken off between neighbours: 3
 * cells give 3 * 152.8 - 2 * 15 = 428.4. From four on it stays at 574.
 */
const cell = { width: 152.8, overlap: 15, inSight: 3, widest: 574 }

/** What idle training has brought so far, growing before the player's eyes, and what a minute of it is worth. */
export class SettleRewardView extends UIComponent {
  /** Nothing opens when the server doesn't answer. */
  static async show(): Promise<void> {
    if (await fetchSettleRewards()) UIOpen.openBox(new SettleRewardView())
  }

  declare btn_end: BadgeButton
  declare btn_kuaisu: BadgeButton
  declare btn_help: Button
  declare grp_1: Group
  declare list_all: List
  declare lits_tip: List
  declare list_1: List
  declare scr_1: Scroller
  declare lbl_time: Label
  /**
   * True from a tick within the first seconds until the first tick after them, so that their end
   * is noticed just once.
   */
  private isBeginning = false
  /** What each list shows: rows that say the same are left alone. */
  private readonly contents = new Map<List, string>()

  constructor() {
    super()
    this.skinName = 'GuajiTestSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.list_all.itemRenderer = IncomeRateBgItem
    this.lits_tip.itemRenderer = PropertyAdditionItem
    this.list_1.itemRenderer = AudiencePropItem
    this.tap(this.btn_end, singly(this.claim))
    this.tap(this.btn_kuaisu, () => {
      UI.remove(this)
      void QuickSettleBox.show()
    })
    // Training stops counting after the longest time, so the countdown ends there and its last
    // step writes that it is full.
    const endTime = getHangTs() + getMaxSettleTime()
    this.disposeArr.push(new Countdown({ endTime, step: () => this.tick(), complete: () => this.tick() }))
    this.on('onSettle', this.refresh, this)
    const tip = addTapTip(this.btn_help, this.grp_1, true, 'down')
    if (tip) this.disposeArr.push(tip)
    this.btn_end.tip.funName = '领取挂机收益'
    this.btn_kuaisu.tip.funName = '掌门传授'
    this.disposeArr.push(FunUnlockManager.i.bindVisibleFun(FunKey.zhaoshi, () => this.refresh()))
    // The timer goes into disposeArr like the countdown and the binding, so that it ends with the
    // view.
    setInterval(this.refresh, this, 1000, this.disposeArr)
    put('settle_reward_ready')
  }

  override onExit(): void {
    this.contents.clear()
    releaseFeatureRes('', [], ['black_fight'])
  }

  private readonly claim = async (): Promise<void> => {
    await claimSettleRewards()
    // The view closes whether or not the claim succeeded, as claimSettleRewards doesn't tell which
    // it was.
    UI.remove(this)
  }

  private async refresh(): Promise<void> {
    const rewards = await fetchSettleRewards()
    // The view may have been closed while the request was under way; without an answer the old
    // rows stay.
    if (!this.isEnter || !rewards) return
    // Amounts between -1 and 1 are left out: 0.4 is dropped, 1.2 stays. The filter also makes a
    // new array, so the sort in showRewards doesn't reorder the fetched one.
    this.showRewards(rewards.filter(({ num }) => Math.abs(num) >= 1))
    const room = getHangId()
    this.fill(this.list_all, getTrainIncome(room))
    const part = (type: IncomePart['type']): IncomePart => ({ type, arr: getTrainIncome(room, type) })
    this.fill(this.lits_tip, [part('base'), part('lv')])
    this.tick()
  }

  private showRewards(rewards: RewardEntry[]): void {
    const { length } = rewards
    // After the filter an entry is at least 1 or at most -1, so the sign of the first one decides.
    // It is looked at before the sort, in the order of the answer.
    const hasAny = length > 0 && rewards[0]!.num > 0
    this.currentState = hasAny ? 'state_1' : 'state_2'
    if (!hasAny) return
    this.fill(
      this.list_1,
      rewards.sort((a, b) => a.propId - b.propId),
    )
    const { width, overlap, inSight, widest } = cell
    this.scr_1.width = length > inSight ? widest : width * length - overlap * (length - 1)
  }

  private fill(list: List, rows: readonly object[]): void {
    // The text is compared, not the array, as refresh builds new arrays each second. It also
    // notices a row that was changed in place.
    const text = JSON.stringify(rows)
    if (this.contents.get(list) === text) return
    this.contents.set(list, text)
    setListData(list, rows, { donotReset: true })
  }

  private tick(): void {
    if (!getUserField()) return
    // On by default, also when the time is full; just the first seconds turn it off again below.
    this.btn_end.enabled = true
    const [now, began] = [serverNow(), getHangTs()]
    if (began + getMaxSettleTime() <= now) {
      this.lbl_time.text = tr('settle@PracticeFull')
      return
    }
    // The server's clock can be behind the start. The time shown is then 0, but this doesn't count
    // as the beginning, and the button stays on.
    const seconds = Math.max(0, now - began)
    if (now >= began && seconds <= shortest) {
      this.isBeginning = true
      this.btn_end.enabled = false
    } else if (this.isBeginning) {
      // Cleared before the request, so the ticks that follow don't ask again.
      this.isBeginning = false
      void fetchSettleRewards(true)
    }
    this.lbl_time.text = clock(seconds)
  }
}

const two = (n: number) => String(Math.floor(n)).padStart(2, '0')
/**
 * 3725 seconds give 01:02:05: each part is rounded down by two. Hours don't wrap, so 90000 seconds
 * read 25:00:00.
 */
const clock = (seconds: number) => [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(two).join(':')
