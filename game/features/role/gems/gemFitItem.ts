/*
 * Draws one gem of a list of gems that could go into a hole. Whoever fills the list passes the
 * gem, the gem now in that hole and a callback; the row works out name, properties and power
 * itself, and hands the tap on its button back through the callback. Properties and the power
 * figure include the gem masteries, while the arrow compares plain table power.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { calcDataPower, PropertySet } from '../../../core/attributes/propertySet'
import { getItemRow } from '../../../core/items/itemTables'
import { setPaperColor } from '../../../core/view/format'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { setListData } from '../../../ui/widgets/listData'
import { byPower, raisedGem } from './gemPower'

interface FittingGem {
  cId: number
  num: number
  /** The gem in the hole, 0 for none. */
  held: number
  /**
   * Called on a tap of the button; the row sends no request of its own.
   */
  choose: () => void
}

/** A gem that could be set. */
export class GemFitItem extends Item {
  declare zb: PropItemComp
  declare lbl_name: Label
  declare list_shuxing: List
  declare lbl_pingfen: Label
  declare img_arrow: DisplayObject
  declare btn_wear: Button

  override onReady(): void {
    // The data is read at the moment of the tap, so a row that has been given another gem since
    // onReady calls that gem's callback.
    this.tap(this.btn_wear, () => this.data.choose())
  }

  override onDataUpdate(gem: FittingGem | null): void {
    if (!gem) return
    const { cId, num, held } = gem
    const item = getItemRow(cId)
    const raised = raisedGem(cId)
    this.zb.setProp({ propId: cId, num, opts: { nameVisible: false } })
    this.lbl_name.text = item?.name ?? ''
    setPaperColor(this.lbl_name, item?.quality ?? 1)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, new PropertySet(raised).getPropertys())
    this.lbl_pingfen.text = String(calcDataPower(raised))
    // byPower subtracts the first gem's power from the second's, so a negative result means this
    // gem is the stronger. With 120 here and 100 in the hole it gives 100 - 120 = -20, and the
    // arrow shows. An empty hole shows no arrow.
    this.img_arrow.visible = !!held && byPower(gem, { cId: held }) < 0
    this.btn_wear.label = held ? 'main@gemChange' : 'main@gemWear'
  }
}
