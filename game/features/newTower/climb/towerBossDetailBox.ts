/*
 * Fills a box from one tower row: floor name, description and rewards come from the row, while the
 * keeper's name, portrait and three attributes come from the monster table. Tapping `rect` or the
 * go button removes the box; only the go button sets `ok` first. `startClimb` waits until the box
 * has closed and then reads that flag, so nothing here starts a fight or sends a request.
 */
import type { UIElement } from '../../../../engine/ui/uiElement'
import { getConfig } from '../../../../framework/data/tables'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { floorName } from '../../../core/view/floorName'
import type { TowerFloor } from '../../../shared/world/tower'
import { mark } from '../../../ui/items/marks'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { PaperPropItem } from '../../../ui/items/propItem'
import type { HeadItemComp } from '../../../ui/people/headItem'
import { setListData } from '../../../ui/widgets/listData'

/** A reward that not everybody gets says so. */
class TowerAwardItem extends PaperPropItem {
  override onDataUpdate(record: { pro?: number } | null): void {
    super.onDataUpdate(record)
    // A null record leaves the mark as it is. Passing false for a record without `pro` matters as
    // much as passing true, since one item may be given several records in turn.
    if (record) mark(this, 'tips4', !!record.pro)
  }
}

/**
 * One object serves all three attribute rows, so changing it for one row would change the others.
 */
const ink = { textColor: 0x5b4632 }

/** Who keeps a floor, how strong he is, and what his defeat brings. */
export class TowerBossDetailBox extends UIComponent {
  declare rect: UIElement
  declare lbl_level: Label
  declare lbl_name: Label
  declare lbl_des: Label
  declare boss: HeadItemComp
  declare list_shuxing: List
  declare list_1: List
  declare btn_go: Button

  /** The player wants to fight. */
  ok = false

  constructor(private readonly row: TowerFloor) {
    super()
    this.skinName = 'DayantaBossDetailSkin'
  }

  override onReady(): void {
    const { id, bossId, desc, awards } = this.row
    // The `!` checks nothing at run time: a row whose bossId is not in the table breaks at
    // `boss.name` below.
    const boss = getConfig('monster_json', bossId)!
    this.lbl_level.text = floorName(id)
    this.lbl_name.text = boss.name
    this.lbl_des.text = desc
    // The name has a label of its own, so the portrait gets a copy with an empty one; the spread
    // keeps the table's row unchanged.
    this.boss.setHeadData({ ...boss, name: '' })
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(
      this.list_shuxing,
      (['atk', 'def', 'hp'] as const).map((key) => ({ key, num: boss[key], opts: ink })),
    )
    this.list_1.itemRenderer = TowerAwardItem
    setListData(this.list_1, awards)
    this.tap(this.rect, () => UI.remove(this))
    this.tap(this.btn_go, () => {
      // Set before the removal, because whoever waits for the box to close reads it next.
      this.ok = true
      UI.remove(this)
    })
  }
}
