/*
 * Fills the record page of the invitation box with past banquets. The delegate picks the meals
 * that were shared and hands them to the list. Each row turns its meal into two diners, the player
 * and the other one, and passes these on to an inner list that draws them. Rows work on a pooled
 * record that is held just while the row is being filled.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import { getUserField } from '../../../core/player/userField'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { setForeignText } from '../../../core/view/richText'
import { getEatenList } from '../../../models/food'
import type { EatenDish } from '../../../shared/food'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { followPossessions } from '../../../ui/views/followPossessions'
import { setListData } from '../../../ui/widgets/listData'
import { EatenRecord } from '../records/eatenRecord'
import type { InviteBanquetPanel } from './inviteBanquetPanel'

/** The banquets that the player has been to, as host or guest. */
export class BanquetRecordDelegate {
  constructor(private readonly panel: InviteBanquetPanel) {
    panel.list_record.itemRenderer = BanquetRecordItem
    // Changes of the list matter only while the record page is showing.
    followPossessions(panel, () => panel.isRecord && this.refresh(), ['Food.getFoodList'])
  }

  async refresh(): Promise<void> {
    const { panel } = this
    // Meals without a `tId` were not shared with anybody and are left out.
    const banquets = (await getEatenList()).filter(({ tId }) => tId)
    // The page may have been left while the list was on its way.
    if (!panel.isEnter || !panel.isRecord) return
    setListData(panel.list_record, banquets)
    panel.grp_no.visible = !banquets.length
  }
}

/**
 * One side of a banquet, with all that its row needs, so that the row does not depend on the
 * pooled record.
 */
interface Diner {
  name: string
  isHost: boolean
  dish: string
  power: number
  properties: PropertyRowData[]
}

class BanquetRecordItem extends Item {
  declare list: List
  declare lbl_name: Label
  declare lbl_fp0: Label

  override onDataUpdate(eaten: EatenDish | null): void {
    if (!eaten) return
    const record = EatenRecord.create(eaten)
    const { power, tPower, bigIcon: dish } = record
    // The type tells the player's part, and the other diner has the opposite one. With type 1 the
    // player is marked as host and `tName` as guest; with type 0 it is the other way round.
    const isHost = eaten.type === 1
    // The player comes first, whether he was host or guest. Both sides show the same dish but have
    // their own power and properties.
    const diners: Diner[] = [
      { name: getUserField('uNa'), isHost, dish, power, properties: record.getPowerPropertys() },
      {
        name: eaten.tName ?? '',
        isHost: !isHost,
        dish,
        power: tPower,
        properties: record.getTPowerPropertys(),
      },
    ]
    this.lbl_name.text = tr('cook@recordBanquetDesc', { name: record.name })
    // The sum is taken from the plain numbers and formatted afterwards.
    this.lbl_fp0.text = formatBigNumber(power + tPower)
    this.list.itemRenderer = BanquetRecordPersonItem
    setListData(this.list, diners)
    // The record may go back now, as the diners already hold what was read from it.
    EatenRecord.recyle(record)
  }
}

class BanquetRecordPersonItem extends Item {
  declare lbl_uNa: Label
  declare lbl_fp: Label
  declare list_shuxing: List
  declare img_type: Image
  declare img_dish: Image

  override onDataUpdate(diner: Diner | null): void {
    if (!diner) return
    // Used for both diners, though the first name is the player's own.
    setForeignText(this.lbl_uNa, diner.name)
    this.lbl_fp.text = formatBigNumber(diner.power)
    this.img_type.source = diner.isHost ? 'tip_dish_invite_png' : 'tip_dish_goto_png'
    this.img_dish.source = diner.dish
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, diner.properties)
  }
}
