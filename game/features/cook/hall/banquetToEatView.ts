/*
 * Lists the tables at which other players wait, and keeps the list fresh while the page is open. A
 * change of kind, the banquet_list_change event and the opening all lead to refresh, which asks
 * the service, filters, sorts and fills the list. Besides this, an OutcomeQueue is run whenever
 * the dishes in the cache change, so that the player hears of his own banquets. The floor behind
 * the list is redrawn as it scrolls.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Event } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache } from '../../../../framework/data/cache'
import { setInterval } from '../../../../framework/runtime/timers'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { List } from '../../../../framework/ui/widgets/lists'
import { isSelf } from '../../../core/player/players'
import { addDisposableListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { FoodService } from '../../../models/foodService'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { BanquetInvite } from '../records/banquetInvite'
import { BanquetToEatItem } from './banquetToEatItem'
import { HallGround } from './hallGround'
import { KindChooser } from './kindChooser'
import { OutcomeQueue } from './outcomes'

const POLL_MS = 8000

/** The public hall: tables at which players wait for guests. Here they also hear what came of their own banquets. */
export class BanquetToEatView extends TabPage {
  declare gp_bg_v: Group
  declare img_bg: Image
  declare scr_v: Scroller
  declare list_v: List
  declare btn_choose: Button
  declare g_list: DisplayObject
  declare list_sort: List
  declare rc_touch: DisplayObject

  private kinds!: KindChooser
  private ground!: HallGround
  /**
   * Kept so that the records can be given back when the next ones take their place.
   */
  private tables: BanquetInvite[] = []
  /** Rises with every redraw: the newest one counts. */
  private asked = 0

  constructor() {
    super()
    this.skinName = 'FullBanquetToEatSkin'
  }

  override onReady(): void {
    this.list_v.itemRenderer = BanquetToEatItem
    this.kinds = new KindChooser(this, () => this.refresh())
    this.ground = new HallGround(this.gp_bg_v, this.img_bg)
    this.disposeArr.push(addDisposableListener(this.scr_v, Event.CHANGE, this.moveGround, this))
    this.on('banquet_list_change', () => this.refresh())
    // The answer is not used here; the list is redrawn when banquet_list_change is heard.
    setInterval(() => FoodService.reqGlobalBanquetList(false), null, POLL_MS, this.disposeArr)
    this.followOutcomes()
    this.moveGround()
    void this.refresh()
  }

  private followOutcomes(): void {
    const outcomes = new OutcomeQueue()
    const run = () => void outcomes.run()
    // Either list may bring news of a banquet, by a change or by being cached anew, so all four
    // cases run the same queue.
    for (const block of ['Food.getFoodList', 'Food.getCookedList']) {
      cache.onChange(block, run, null, this.disposeArr)
      cache.onCache(block, run, null, this.disposeArr)
    }
    this.on('banquet_left_to_hall', run)
    // One run is also put off until shortly after opening, for outcomes that were there before
    // anybody listened.
    this.disposeArr.push(outcomes, callLaterTwice(run))
  }

  private moveGround(): void {
    this.ground.show(this.list_v.scrollV, this.height)
  }

  private async refresh(): Promise<void> {
    const asked = ++this.asked
    const banquets = await FoodService.reqGlobalBanquetList()
    // An answer is dropped if a later redraw has begun, or if the page was left while it was on
    // its way.
    if (asked !== this.asked || !this.isEnter) return
    const { kind } = this.kinds
    // The old records go back only now, after the wait, since the rows were still showing them
    // until the answer came.
    BanquetInvite.recyle(this.tables)
    // The player's own tables are left out, and without a chosen kind all others stay. Those with
    // the lowest sort come first.
    this.tables = BanquetInvite.create(
      banquets.filter(({ uId, fId }) => !isSelf(uId) && (!kind || fId === kind.id)),
    ).sort((a, b) => a.sort - b.sort)
    setListData(this.list_v, this.tables)
  }
}
