import { cache } from '../../../../framework/data/cache'
import type { List } from '../../../../framework/ui/widgets/lists'
import { MijiModel, manualRow } from '../../../models/newWuxue/mijiModel'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { MijiGradeItem } from './mijiGradeItem'
import { stateOf } from './mijiItem'

/** Secret manuals by their grade. */
export class MijiView extends LivePage {
  declare list_miji: List
  /** The manuals that are listed, with their states. */
  private listed = ''

  constructor() {
    super()
    this.skinName = 'FullMijiSkin'
  }

  override onReady(): void {
    this.list_miji.itemRenderer = MijiGradeItem
    cache.onChange('cardEsoterica.getList', this.refill, this, this.disposeArr)
    cache.onChange('Bag.getList', this.refreshLater, this, this.disposeArr)
    this.refill()
  }

  private refill(): void {
    this.listed = ''
    this.refreshLater()
  }

  /** A fight fills the bag all the time, seldom with manuals. */
  protected override refresh(): void {
    const grades = MijiModel.getClassifyList()
      .map(({ grade, info }) => ({ grade, info: info.filter(isOffered) }))
      .filter(({ info }) => info.length)
    const listed = grades.flatMap(({ info }) => info.map((id) => `${id}:${stateOf(id)}`)).join()
    if (listed === this.listed) return
    this.listed = listed
    setListData(this.list_miji, grades)
  }
}

/** Some are shown to their owners only, and those for events mostly not at all. */
function isOffered(id: number): boolean {
  const row = manualRow(id)
  if (!row || row.show === 3) return false
  return row.show === 2 ? stateOf(id) > 0 : !row.limitScene
}
