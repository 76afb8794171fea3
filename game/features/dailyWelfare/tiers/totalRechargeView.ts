/*
 * Shows the tiers for the total paid in a round. List, countdown and refresh come from the base
 * page; the items add a button text and the amount still missing.
 */
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { RechargeRewardItem } from './rechargeRewardItem'
import { TierPage } from './tierPage'

const ACTIVITY = 'totalRecharge'

class TotalRechargeItem extends RechargeRewardItem {
  /**
   * Declared again as Button because its label is set below. With declare no field is created, so
   * the part already assigned is not overwritten.
   */
  declare btn_lingqu: Button
  declare lbl_tip: Label
  protected readonly actName = ACTIVITY
  protected override readonly route = 'ac.ad'

  protected override updateView(progress: number): void {
    const { value1, desc } = this.row
    // A threshold of zero costs nothing, so its button carries the text for a free reward.
    this.btn_lingqu.label = tr(Number(value1) ? 'main@btnReward' : 'main@btnFree')
    if (this.currentState === 'state1') this.lbl_tip.text = tr(desc, { num: Number(value1) - progress })
  }
}

/** All that is paid while the round runs. */
export class TotalRechargeView extends TierPage {
  protected readonly actName = ACTIVITY

  constructor() {
    super()
    this.skinName = 'ReachangeactivityLeijiSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = TotalRechargeItem
    // Fills the list at once, so the renderer is set before it.
    super.onReady()
  }

  protected heading = (num: number): string => tr('main@vipExp', { num })
}
