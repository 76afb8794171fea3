/*
 * Draws one tab of a fund: two pictures, a red mark for something to take, and a line that says
 * bought, ended or how long is left. The state is drawn again with new tab data, on
 * `fund_refresh_tab`, when the cached fund list changes and when the countdown completes. Another
 * event sets the content swinging, more widely the higher the tab's index.
 */
import { Ease, removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { Countdown } from '../../core/time/countdown'
import { timeSecFormat } from '../../core/time/timeTexts'
import { isFundEnded, type OwnFund } from '../../models/offers/fund'
import type { FundType } from '../../shared/offers/funds'
import { FundModel } from './fundModel'

interface FundTab {
  name: FundType
  up: string
  down: string
  info: OwnFund
  /** Its place among all funds that the player has, also those that are not listed. */
  index: number
}

const SWING = 1670

/** A kind of fund: how long it is for sale, or whether it has something to give. */
export class FundTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image
  declare content: Group
  declare lbl_time: Label
  declare red: Image
  /**
   * Holds one countdown at most, as `showState` disposes of the old one before it may start
   * another.
   */
  private clock: Disposable[] = []

  override onReady(): void {
    this.on('fund_refresh_tab', this.showState, this)
    this.on('fund_she_mv_start', this.sway, this)
    cache.onChange('Fund.getList', this.showState, this, this.disposeArr)
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
    removeTweens(this.content)
  }

  override onDataUpdate(tab: FundTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (!tab) return
    this.img_up.source = tab.up
    this.img_down.source = tab.down
    this.showState()
  }

  private showState(): void {
    // This comes before the state is chosen: a countdown left running would go on writing the time
    // left over the text for a bought or ended fund.
    this.clock = dispose(this.clock)
    const { name, info } = this.data as FundTab
    // One that the server no longer tells of stays as it was until the page has new tabs.
    const fund = FundModel.get(name) ?? info
    this.red.visible = FundModel.hasReward(name)
    if (fund.buy) this.lbl_time.text = tr('main@bought')
    else if (isFundEnded(fund)) this.lbl_time.text = tr('fund@actEnd')
    else {
      const trKey = (left: number) => tr('main@remainTime', { time: timeSecFormat(left, 1) })
      // When the time is up the state is worked out afresh instead of setting the closing text
      // here, so a purchase made meanwhile is seen too.
      const complete = () => this.showState()
      this.clock = [new Countdown({ component: this.lbl_time, endTime: fund.buyTime, trKey, complete })]
    }
  }

  private sway(): void {
    const { content } = this
    const { index } = this.data as FundTab
    // The event may come again while the content swings; without this a second set of loops would
    // pull at the same group.
    removeTweens(content)
    tween(content, { loop: true })
      .to({ horizontalCenter: 4 * index }, SWING, Ease.backInOut)
      .to({ horizontalCenter: 0 }, SWING, Ease.backInOut)
    const turn = () =>
      tween(content, { loop: true })
        .to({ rotation: 2 * index }, SWING, Ease.backInOut)
        .to({ rotation: 0 }, SWING, Ease.backInOut)
    // The turning starts 1670 after the sideways move, just when that reaches its far end, so the
    // two stay half a cycle of 3340 apart. Index 2 moves by 8 and turns by 4, while index 0 stands
    // still.
    tween(content).wait(SWING).call(turn)
  }
}
