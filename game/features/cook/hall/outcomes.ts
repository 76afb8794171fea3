import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { getQualityColor } from '../../../core/view/format'
import { getCookedList, getEatenList } from '../../../models/food'
import { FoodService } from '../../../models/foodService'
import { BanquetInviteState } from '../../../shared/food'
import { closed } from '../../../ui/growth/closed'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { CookedDish } from '../records/cookedDish'
import { EatenRecord } from '../records/eatenRecord'
import { BanquetSituationView } from './banquetSituationView'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Whoever has brought the dish to a table no longer waits for what comes of it. */
    banquet_left_to_hall: number
  }
}

/** Dishes whose results somebody shows or has shown: nobody else may. */
const taken = new Set<number>()
onSessionEnd(() => taken.clear())

/** For whoever brings a dish to a table and waits for what comes of it. */
export const takeOutcome = (dish: number): unknown => taken.add(dish)

/** It has not come, or is not waited for any longer. */
export function leaveToHall(dish: number): void {
  taken.delete(dish)
  put('banquet_left_to_hall', dish)
}

export function showEaten(record: EatenRecord): BanquetSituationView {
  taken.add(record.id)
  void FoodService.reqNotifyEatenFoodEnd(record.id)
  return BanquetSituationView.show(record)
}

const { REJECT, TIMEOUT } = BanquetInviteState

/** Shows what came of the player's banquets, one after the other, newest first. */
export class OutcomeQueue implements Disposable {
  private isRunning = false
  private isOutdated = false
  private isOver = false

  /** What is not shown by then waits for the next time. */
  dispose(): void {
    this.isOver = true
  }

  async run(): Promise<void> {
    this.isOutdated = true
    if (this.isRunning) return
    this.isRunning = true
    while (this.isOutdated && !this.isOver) {
      this.isOutdated = false
      await this.showAll()
    }
    this.isRunning = false
  }

  private async showAll(): Promise<void> {
    const eaten = EatenRecord.create((await getEatenList()).filter((dish) => dish.new))
    const failed = CookedDish.create(
      getCookedList().filter(({ status }) => status === REJECT || status === TIMEOUT),
    )
    for (const record of [...eaten, ...failed].sort((a, b) => b.time - a.time)) {
      if (this.isOver) break
      if (record instanceof CookedDish) await this.takeBack(record)
      else if (!taken.has(record.id)) await closed(showEaten(record))
    }
    EatenRecord.recyle(eaten)
    CookedDish.recyle(failed)
  }

  /** Nobody has come: dish and price are the player's again. */
  private async takeBack(record: CookedDish): Promise<void> {
    await closed(BanquetSituationView.show(record))
    const [refund] = (await FoodService.reqCancelBanquet(record.id))?.awds ?? []
    if (refund) tellSuccess('cook@canelConfirmSuc2', wordsOf(refund))
  }
}

/** How texts speak of what was paid or given back. */
export const wordsOf = ({ propId, num }: { propId: number; num: number }) => ({
  color2: getQualityColor(getItemRow(propId)?.quality ?? 1),
  name: PropModel.getName(propId),
  num,
})
