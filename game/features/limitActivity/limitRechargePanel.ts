/*
 * Fills in the paying side of the shared limited-time panel and its rows. The total comes from the
 * round's vipExp, while the rows' states and the question of what is taken come from progressOf. A
 * tier is identified by its value1, both in the list of taken ones and in the claim.
 */
import { tr } from '../../../framework/data/locale'
import { checkRes } from '../../core/activity/activityConfigs'
import { statusHtml } from '../../core/view/format'
import type { TierRow } from '../../shared/offers/rows/activity'
import { progressOf, tierState } from '../../ui/offers/tiers'
import { UIOpen } from '../../ui/views/uiOpen'
import { LimitItem } from './limitItem'
import { LimitPanel } from './limitPanel'

const ACTIVITY = 'limitRecharge'

class LimitRechargeItem extends LimitItem<TierRow> {
  override onDataUpdate(row: TierRow | null): void {
    if (!row) return
    this.showAwards(row, row.awards[0]?.isSpecial === 1)
    const progress = progressOf(ACTIVITY)
    // Without progress the awards are still shown, but state, label and bar stay as they were.
    if (!progress) return
    this.currentState = tierState(progress, row.value1)
    this.btn_lingqu.label = tr('main@awd')
    this.showProgress(row, Number(row.value1), progress.value)
  }

  protected async ask({ value1 }: TierRow): Promise<['ac.ac', { awardExp: number }]> {
    return ['ac.ac', { awardExp: Number(value1) }]
  }
}

/**
 * Both sides become plain numbers or the strict includes would miss; without progress nothing
 * counts as taken.
 */
const isTaken = ({ value1 }: TierRow) => !!progressOf(ACTIVITY)?.taken.includes(Number(value1))

/** For what is paid on a few days. */
export class LimitRechargePanel extends LimitPanel<TierRow, typeof ACTIVITY> {
  static async show(): Promise<void> {
    await checkRes('activity_json')
    UIOpen.openBox(new LimitRechargePanel())
  }

  constructor() {
    super({
      id: ACTIVITY,
      type: 0,
      title: 'title_rechargeactivity_limit',
      progress: ({ vipExp }) => Number(vipExp) || 0,
      total: (_, value) => tr('main@hasGetVipExp', { num: statusHtml(`${value}`) }),
      // A tier stays off the list until the amount paid reaches its unlock.
      lists: ({ unlock }, value) => Number(unlock) <= value,
      isTaken,
      // Skips what is taken, so after a claim the next special tier is shown off, or none when all
      // are taken.
      prize: (rows) => rows.find((row) => !isTaken(row) && row.awards[0]?.isSpecial)?.awards[0]?.propId,
    })
  }

  override onReady(): void {
    // Set before the base call, since that call fills the list at once.
    this.list_reward.itemRenderer = LimitRechargeItem
    super.onReady()
  }
}
