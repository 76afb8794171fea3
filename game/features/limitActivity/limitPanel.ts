/*
 * Runs the panel for a limited-time round, with the differences between paying and spending
 * supplied as a kind object. Opening sets up the prize display and the listeners and then
 * refreshes; later refreshes come from activity changes, from user_vipExp_change and from the end
 * of the countdown. A refresh reads the current record, orders the rows and updates the total and
 * the prize, or removes the panel when the round is gone.
 */
import type { Image } from '../../../engine/ui/image'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../core/activity/activityManager'
import { getActivityConf, getActivityRoundDetail } from '../../core/activity/activityTables'
import type { RoundOf } from '../../core/net/replies'
import { setGameSetValue } from '../../core/player/gameSet'
import { countToEnd } from '../../core/time/countdown'
import { parseLabelHtml } from '../../core/view/richText'
import type { ActivityRecord } from '../../shared/userRecord'
import type { ArmView } from '../../ui/items/armView'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { PrizeShow } from '../../ui/offers/prizeShow'
import type { FigureView } from '../../ui/people/avatarFigure'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { setListData } from '../../ui/widgets/listData'

type LimitId = 'limitRecharge' | 'limitCost'

/** What differs between paying and spending. */
interface LimitKind<Row, Id extends LimitId> {
  /**
   * Serves as the key for the activity record, the config tables and the stored start value.
   */
  id: Id
  /** Its pictures, where the round names no other. */
  type: number
  /**
   * First part of the title picture's name; the variant and the ending are added on opening.
   */
  title: string
  total(row: RoundRow, value: number): string
  progress(record: RoundOf<Id>): number
  /**
   * Decides whether a row is listed at the present value; a kind without it lists every row.
   */
  lists?(row: Row, value: number): boolean
  isTaken(row: Row, record: RoundOf<Id>): boolean
  /** What is shown off. */
  prize(rows: readonly Row[], record: RoundOf<Id>): number | undefined
}

interface RoundRow {
  type?: number
  /** What is counted, in words. */
  cost?: string
}

/** Rewards for what is paid or spent on a few days, the best of them shown off. */
export abstract class LimitPanel<Row, Id extends LimitId> extends UIComponent {
  declare img_title: Image
  declare lbl_time: Label
  declare lbl_num: Label
  declare lbl_tip: Label
  declare list_reward: List
  declare cop_role: FigureView
  declare comp_arm: ArmView
  declare img_tarvel: Image
  /**
   * The running countdown, replaced on each refresh and ended on exit.
   */
  private clock: Disposable[] = []
  private prize: PrizeShow | null = null
  private images: string[] = []

  constructor(private readonly kind: LimitKind<Row, Id>) {
    super()
    this.skinName = 'LimitRechargeSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { id, type, title } = this.kind
    // Has to exist before the first refresh, which would otherwise skip showing the prize without
    // a word.
    this.prize = new PrizeShow({ role: this.cop_role, arm: this.comp_arm, picture: this.img_tarvel })
    ActivityManager.onActivityModify(id, null, this.refreshView, this, this.disposeArr)
    this.on('user_vipExp_change', this.refreshView, this)
    this.refreshView()
    const record = ActivityManager.isInActivity(id)
    // The refresh above has then already removed the panel, so no pictures are chosen and no start
    // is stored.
    if (!record) return
    // The round's own type wins, even when it is 0. For paying, the default 0 gives
    // title_rechargeactivity_limit_0_png.
    const variant = this.round(record).type ?? type
    this.images = [`${title}_${variant}_png`, 'bg_limit_activity_jpg']
    this.img_title.source = this.images[0]!
    setGameSetValue(`${id}_start`, record.start)
    // Sent after the start has been stored, so listeners can read the new value.
    put(`update_${id as LimitId}_start`)
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
    this.prize?.dispose()
    this.prize = null
    releaseFeatureRes('', this.images)
  }

  /**
   * Finds the config entry whose round equals the record's cId. Without one the result is an empty
   * object, so callers can read type and cost and get undefined.
   */
  protected round({ id, cId }: ActivityRecord): RoundRow {
    return (getActivityConf(id)?.list.find(({ round }) => round === cId) ?? {}) as RoundRow
  }

  protected refreshView(): void {
    const { kind } = this
    const record = ActivityManager.isInActivity(kind.id)
    if (!record) {
      UI.remove(this)
      return
    }
    // The old countdown ends first; otherwise every refresh would leave one more running, each
    // calling for a refresh at its end.
    dispose(this.clock)
    this.clock = countToEnd(this.lbl_time, record.end, () => this.refreshView())
    const value = kind.progress(record)
    const all = getActivityRoundDetail(kind.id) as Row[]
    const rows = all.filter((row) => kind.lists?.(row, value) ?? true)
    const isTaken = (row: Row) => kind.isTaken(row, record)
    // Both parts keep the table's order: with row 1 taken, rows 1, 2, 3, 4 become 2, 3, 4, 1.
    setListData(this.list_reward, [...rows.filter((row) => !isTaken(row)), ...rows.filter(isTaken)], {
      donotReset: true,
    })
    this.lbl_num.text = kind.total(this.round(record), value)
    parseLabelHtml(this.lbl_num)
    // Gets the listed rows only, so a prize from a row that is still held back is not shown.
    this.prize?.show(kind.prize(rows, record))
  }
}
