import { cache } from '../../../../framework/data/cache'
import { Component } from '../../../../framework/ui/component'
import type { List } from '../../../../framework/ui/widgets/lists'
import { MijiModel, manualRow } from '../../../models/mijiModel'
import { setListData } from '../../../ui/widgets/listData'
import { MijiGradeItem } from './mijiGradeItem'
import { stateOf } from './mijiItem'

/** Secret manuals by their grade. */
export class MijiView extends Component {
  declare list_miji: List
  private isFilled = false

  constructor() {
    super()
    this.skinName = 'FullMijiSkin'
  }

  override onReady(): void {
    this.list_miji.itemRenderer = MijiGradeItem
    for (const block of ['cardEsoterica.getList', 'Bag.getList'] as const)
      cache.onChange(block, () => this.isFilled && this.fill(), this, this.disposeArr)
  }

  /** Nothing is drawn for players who never come here. */
  show(): void {
    if (this.isFilled) return
    this.isFilled = true
    this.runOnSkinLoad(() => this.fill())
  }

  private fill(): void {
    const grades = MijiModel.getClassifyList().map(({ grade, info }) => {
      return { grade, info: info.filter(isOffered) }
    })
    setListData(
      this.list_miji,
      grades.filter(({ info }) => info.length),
    )
  }
}

/** Some are shown to their owners only, and those for events mostly not at all. */
function isOffered(id: number): boolean {
  const row = manualRow(id)
  if (!row || row.show === 3) return false
  return row.show === 2 ? stateOf(id) > 0 : !row.limitScene
}
