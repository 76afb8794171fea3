import type { Disposable } from '../../../../framework/runtime/disposable'
import type { List } from '../../../../framework/ui/widgets/lists'
import { addItemTapListener } from '../../../core/util/disposables'
import { getCookedList } from '../../../models/food'
import { BanquetInviteState, type CookedDish as Dish } from '../../../shared/food'
import { setListData } from '../../../ui/widgets/listData'
import { CookedDish } from '../records/cookedDish'
import { BanquetDishItem, type OfferedDish } from './banquetDishItem'

/** The player's free dishes, of which he takes one to a table. */
export class DishChoice {
  private dishes: Dish[] = []
  /** Records come anew, numbers stay. */
  private id = 0

  constructor(
    private readonly view: { list: List; disposeArr: Disposable[] },
    changed: () => unknown,
  ) {
    view.list.itemRenderer = BanquetDishItem
    const choose = ({ dish }: OfferedDish) => {
      this.id = dish.id
      changed()
    }
    view.disposeArr.push(addItemTapListener(view.list, ({ item }) => choose(item)))
  }

  get chosen(): Dish | undefined {
    return this.dishes.find(({ id }) => id === this.id)
  }

  get isEmpty(): boolean {
    return !this.dishes.length
  }

  /** Those of a kind, or with 0 all. One that is gone gives way to the best. */
  show(kind: number): void {
    this.dishes = freeDishes(kind)
    this.id = (this.chosen ?? this.dishes[0])?.id ?? 0
    const offered = this.dishes.map((dish): OfferedDish => ({ dish, isChosen: dish.id === this.id }))
    setListData(this.view.list, offered, { donotReset: true })
  }
}

/** The best come first. */
export function freeDishes(kind = 0): Dish[] {
  const isFree = ({ status, fId }: Dish) => status === BanquetInviteState.DEFAULT && (!kind || fId === kind)
  const records = CookedDish.create(getCookedList().filter(isFree))
  const sorted = records.toSorted((a, b) => b.quality - a.quality || b.hp - a.hp)
  const dishes = sorted.map(({ data }) => data)
  CookedDish.recyle(records)
  return dishes
}
