/*
 * Shows the rewards for a number of days with a payment. The page takes its list, countdown and
 * refresh from the base class and shows every row, whatever its unlock says. Each item draws its
 * day count from digit pictures and fills a bar with the days reached.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { setShownInLayout } from '../../../core/view/layout'
import { setGrey } from '../../../ui/widgets/greyed'
import { RechargeRewardItem } from './rechargeRewardItem'
import { TierPage } from './tierPage'

const ACTIVITY = 'rechargeDay'

class RechargeDayItem extends RechargeRewardItem {
  declare img_num_1: Image
  declare img_num_2: Image
  declare g_desc: DisplayObject
  declare pro_data: ProgressBar
  protected readonly actName = ACTIVITY
  protected override readonly route = 'ac.ae'

  protected override updateView(progress: number): void {
    const days = Number(this.row.value1)
    const digit = (value: number) => `tip_num_xiashiling_${value}_png`
    // Twelve days show picture 2 here and picture 1 for the tens; seven days show 7 alone, with
    // the tens hidden. This works for counts below 100, where the tens are a single digit.
    this.img_num_2.source = digit(days % 10)
    setShownInLayout(this.img_num_1, days >= 10)
    if (days >= 10) this.img_num_1.source = digit(Math.trunc(days / 10))
    setGrey(this.g_desc, this.currentState !== 'state3')
    // Set before the value, so the bar stands at its place at once and does not slide there from
    // the row the renderer showed before.
    this.pro_data.slideDuration = 0
    this.pro_data.maximum = days
    this.pro_data.value = progress
  }
}

/** Days on which something was paid. */
export class RechargeDayView extends TierPage {
  protected readonly actName = ACTIVITY

  constructor() {
    super()
    this.skinName = 'ReachangeactivityLeitianSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = RechargeDayItem
    super.onReady()
  }

  /**
   * Both of these are instance properties. They exist once the base constructor is through, and
   * the second hides the inherited lists method.
   */
  protected heading = (v: number): string => tr('main@leftDays', { v })
  protected override lists = (): boolean => true
}
