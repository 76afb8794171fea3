/*
 * The base of the pages that list every tier of one activity. It refreshes on opening, whenever
 * the activity changes and when the countdown runs out, and each refresh writes the heading and
 * dates, restarts the clock and fills the list again. Subclasses supply the activity, the heading
 * and, where needed, their own choice of rows. They have to set the list's renderer before calling
 * onReady here, as the first refresh follows at once.
 */
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import { countToEnd } from '../../../core/time/countdown'
import { timeStamp } from '../../../core/time/timeTexts'
import type { TierActivity, TierRow } from '../../../shared/offers/rows/activity'
import { progressOf, sortTiers, tierState } from '../../../ui/offers/tiers'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'

/** All thresholds of one activity, and how long it still runs. */
export abstract class TierPage extends TabPage {
  declare list: List
  declare lbl_num: Label
  declare lbl_time: Label
  /**
   * Optional: a skin may do without it, and refreshView checks before writing.
   */
  declare lbl_date?: Label
  protected abstract readonly actName: TierActivity
  private clock: Disposable[] = []

  override onReady(): void {
    ActivityManager.onActivityModify(this.actName, null, this.refreshView, this, this.disposeArr)
    this.refreshView()
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
  }

  /** Which rows show at all. */
  protected lists(row: TierRow, value: number): boolean {
    // A row with unlock 30 appears once the value has reached 30.
    return Number(row.unlock) <= value
  }

  protected abstract heading(value: number): string

  protected refreshView(): void {
    const progress = progressOf(this.actName)
    // As long as there is no progress, labels, clock and list are left untouched.
    if (!progress) return
    const { record, value } = progress
    this.lbl_num.text = this.heading(value)
    if (this.lbl_date)
      this.lbl_date.text = [record.start, record.end].map((time) => timeStamp(time, 'ACT_TIME')).join(' - ')
    // Only one countdown may write to the label, so the old one ends before the next begins.
    dispose(this.clock)
    this.clock = countToEnd(this.lbl_time, record.end, () => this.refreshView())
    // filter makes a new array, so the sorting that follows cannot reorder the activity table
    // itself.
    const rows = (getActivityRoundDetail(this.actName) as TierRow[]).filter((row) => this.lists(row, value))
    const sorted = sortTiers(rows, ({ value1 }) => tierState(progress, value1))
    setListData(this.list, sorted, { donotReset: true })
  }
}
