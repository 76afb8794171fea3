/*
 * Lists the dishes that wait to be eaten and sums up the health and power that eaten ones have
 * given. The two halves have different sources: eaten dishes are asked of the server and kept in
 * `eaten`, waiting ones are read from the cached cooked list. `refresh` brings both onto the
 * screen, and runs at the opening, after a dish reports that it was eaten, and when the cooked
 * list changes.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropertySet } from '../../../core/attributes/propertySet'
import { getItemRow } from '../../../core/items/itemTables'
import type { AnswerTo } from '../../../core/net/replies'
import { isReply, mergedRequest } from '../../../core/net/requests'
import { getPositionRow } from '../../../core/player/sectPosition'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { callLaterTwice } from '../../../core/view/delays'
import { qualityHtml } from '../../../core/view/format'
import { parseLabelHtml } from '../../../core/view/richText'
import { getCookedList, setFoodBagRed } from '../../../models/food'
import { BanquetInviteState } from '../../../shared/food'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { type PowerParts, showPower, tapTip } from '../../../ui/widgets/powerTip'
import { DishItem } from './dishItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    refresh_food_bag: true
  }
}

/** All dishes of a kind that the player has eaten, and the health they have given for good. */
type EatenDish = Extract<AnswerTo<'food.e'>['l'][number], { num: number }>

/**
 * `id` is what an eaten dish names as its `fId`, and `food` leads to the item with name and
 * quality.
 */
interface DishRow {
  id: number
  /** Its item. */
  food: number
}

/** Dishes: what they have brought, and those that wait to be eaten. */
export class DishBagView extends TabPage implements PowerParts {
  declare btn_fp: DisplayObject & { lbl_zhanli: Label }
  declare list_dish: List
  declare grp_no: DisplayObject
  declare lbl_name: Label
  declare lbl_num: Label
  declare lbl_hp: Label
  declare g_tip: DisplayObject
  declare lbl_per_atk: Label
  declare lbl_per_def: Label
  declare lbl_per_hp: Label
  declare lbl_zhanli_per: Label
  declare list_shuxing: List
  /**
   * Null until the first answer has come; a refresh that isn't forced reuses it.
   */
  private eaten: EatenDish[] | null = null

  constructor() {
    super()
    this.skinName = 'FullBagDishSkin'
  }

  override onReady(): void {
    setFoodBagRed(false)
    this.list_dish.itemRenderer = DishItem
    this.g_tip.visible = false
    // Forced, because both callers mean that something may have been eaten since the last answer.
    const refresh = () => this.refresh(true)
    this.on('refresh_food_bag', refresh)
    // What was eaten may be known although its answer was lost.
    cache.onChange('Food.getCookedList', refresh, null, this.disposeArr)
    // The tap that has opened the page is still under way.
    this.disposeArr.push(
      callLaterTwice(() => this.disposeArr.push(tapTip(this, this.btn_fp, this.g_tip, { onStage: true }))),
    )
    void this.refresh()
  }

  private async refresh(isOutdated = false): Promise<void> {
    if (isOutdated || !this.eaten) {
      const reply = await mergedRequest('food.e', { all: 1 })
      // A failed answer leaves everything as it was. The page may also have been left during the
      // wait, and then its labels must not be touched.
      if (!isReply(reply) || !this.isEnter) return
      this.eaten = reply.l as EatenDish[]
    }
    this.showEaten(this.eaten)
    const waiting = getCookedList().filter(({ status }) => status === BanquetInviteState.DEFAULT)
    setListData(this.list_dish, waiting)
    this.grp_no.visible = !waiting.length
  }

  private showEaten(eaten: readonly EatenDish[]): void {
    const position = getPositionRow()
    // The power is worked out from the summed health in one go, not added up from the rounded
    // powers of single dishes.
    const { total, bonus } = powerOfHealth(eaten.reduce((sum, { hp }) => sum + hp, 0))
    showPower(this, { total, bonus }, position)
    const tips = [{ title: tr('bag@foodFp'), value: formatBigNumber(total) }]
    const lines: [name: string, num: string, hp: string][] = []
    const unknown: typeof lines = []
    // Walks the whole table, not just the eaten dishes, so that each kind gets a line; those not
    // eaten yet become question marks and are put below.
    for (const { id, food } of Object.values(
      getConfig<Record<string, DishRow>>('cook_private_banquet_json'),
    )) {
      const dish = getItemRow(food)
      const { num, hp } = eaten.find(({ fId }) => fId === id) ?? { num: 0, hp: 0 }
      // The division waits until the end to keep whole numbers: with 4 percent and 1000 health
      // this is 104000, shown as 1040.
      const shown = ((position.hpPer ?? 0) + 100) * hp
      if (num > 0 && dish)
        lines.push([
          qualityHtml(dish.name, dish.quality, true),
          tr('bag@num', { 0: num }),
          tr('bag@hp', { 0: Math.floor(shown / 100) }),
        ])
      else unknown.push([qualityHtml('?', 1, true), tr('bag@foodNone'), ''])
      tips.push({
        title: tr('bag@fp', { 0: dish?.name ?? '' }),
        value: formatBigNumber(powerOfHealth(hp).total),
      })
    }
    // Each label is one column of the same table, so line n has to mean the same dish in all
    // three. That is why unknown dishes carry an empty health text instead of leaving it out.
    for (const [at, label] of [this.lbl_name, this.lbl_num, this.lbl_hp].entries()) {
      label.text = [...lines, ...unknown].map((line) => line[at]).join('\n')
      parseLabelHtml(label)
    }
    setListData(this.list_shuxing, tips)
  }
}

/** A position in the sect raises what dishes give. */
function powerOfHealth(hp: number): { total: number; bonus: number } {
  // Both numbers are read before the set is given back, since it must not be used after that.
  const set = PropertySet.create()
  set.setProperty({ hp }, 1, false, getPositionRow())
  const power = { total: Math.floor(set.power), bonus: set.getMasterPropertyPower() }
  PropertySet.recyle(set)
  return power
}
