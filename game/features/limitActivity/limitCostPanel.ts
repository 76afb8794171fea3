/*
 * Fills in the spending side of the shared limited-time panel and its rows. The panel hands its
 * base class functions that read the round's record, while a row looks the record up again
 * whenever it gets data. A claim runs through the inherited tap handling, which calls ask here for
 * the route and the row's id.
 */
import { tr } from '../../../framework/data/locale'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import type { RoundOf } from '../../core/net/replies'
import { statusHtml } from '../../core/view/format'
import type { ShownAward } from '../../shared/offers/rows/activity'
import { AdvertOffer } from '../../ui/shop/adverts'
import { UIOpen } from '../../ui/views/uiOpen'
import { setEnabled } from '../../ui/widgets/greyed'
import { LimitItem } from './limitItem'
import { LimitPanel } from './limitPanel'

const ACTIVITY = 'limitCost'

/** Kinds of rows: one for an advert, one for nothing, all others for what was spent. */
const [ADVERT, FREE] = [1, 2]

interface CostRow {
  id: number
  type: number
  unlock: number
  /** Empty for most. */
  isSpecial: string
  desc: string
  awards: ShownAward[]
}

type CostRound = RoundOf<typeof ACTIVITY>

const spent = (record?: CostRound) => Number(record?.num) || 0
/**
 * The ids are turned into numbers first, since includes would not match '2' with 2.
 */
const isTaken = ({ id }: CostRow, record?: CostRound) => !!record?.awards?.map(Number).includes(id)

class LimitCostItem extends LimitItem<CostRow> {
  /** The publisher does not count these. */
  private readonly advert = new AdvertOffer(() => undefined)

  override onDataUpdate(row: CostRow | null): void {
    if (!row) return
    this.showAwards(row, !!row.isSpecial)
    const record = ActivityManager.isInActivity(ACTIVITY)
    const isForAdvert = row.type === ADVERT
    const isClaimed = isTaken(row, record)
    const isReached = spent(record) >= row.unlock
    // An advert row is in state2 whatever was spent or claimed. For others, with 70 spent, an
    // unlock of 60 gives state2 until it is claimed and state3 afterwards, while an unlock of 100
    // gives state1.
    this.currentState = isForAdvert || (isReached && !isClaimed) ? 'state2' : isReached ? 'state3' : 'state1'
    this.btn_lingqu.labelDisplay.visible = !isForAdvert
    this.btn_lingqu.g_view.visible = isForAdvert
    this.btn_lingqu.label = tr(row.type === FREE ? 'main@free' : 'main@awd')
    // A claimed advert row keeps state2, so the disabled button is what sets it apart.
    setEnabled(this.btn_lingqu, !isClaimed)
    // A goal of 0 makes the base class show a full bar with the word for free.
    this.showProgress(row, row.type === FREE ? 0 : row.unlock, spent(record))
  }

  protected async ask({ id, type }: CostRow): Promise<['ac.aw', { index: number }] | undefined> {
    // An advert that was not watched through yields undefined, and then no request is sent.
    if (type === ADVERT && !(await this.advert.watch())) return undefined
    return ['ac.aw', { index: id }]
  }
}

/** For what is spent on a few days. */
export class LimitCostPanel extends LimitPanel<CostRow, typeof ACTIVITY> {
  static async show(): Promise<void> {
    await checkRes('activity_json')
    UIOpen.openBox(new LimitCostPanel())
  }

  constructor() {
    super({
      id: ACTIVITY,
      type: 1,
      title: 'title_costactivity_limit',
      progress: spent,
      total: ({ cost = '' }, value) =>
        tr('limitActivity@costNum', { 0: tr(cost), 1: statusHtml(`${value}`) }),
      isTaken,
      // The first special row is shown off even after it has been claimed.
      prize: (rows) => rows.find(({ isSpecial }) => !!isSpecial)?.awards[0]?.propId,
    })
  }

  override onReady(): void {
    // Must come before the base call, which already fills the list.
    this.list_reward.itemRenderer = LimitCostItem
    super.onReady()
    // The base call may have found no round and removed the panel, so the record is checked again.
    const record = ActivityManager.isInActivity(ACTIVITY)
    if (record) this.lbl_tip.text = tr('limitActivity@costTip', { 0: tr(this.round(record).cost ?? '') })
  }
}
