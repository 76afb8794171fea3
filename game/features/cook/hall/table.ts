import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { Fighter } from '../../../battle/fighter'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { formatBigNumber } from '../../../core/util/bigNumber'
// Skins make heads by their name.
import '../../../battle/heads/fightHead'
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import { getOwnFighterData } from '../../../core/player/players'
import { setPaperColor } from '../../../core/view/format'
import { FightHeadType } from '../../../shared/fight'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import type { FoodRecord } from '../records/foodRecord'

/** A table with two places: 1 is the player's own, 2 that of somebody else. */
interface TableView {
  img_dish_1: Image
  g_1: DisplayObject
  lbl_name_1: Label
  list_hp_1: List
  lbl_fp_1: Label
  img_dish_2: Image
  g_2: DisplayObject
  lbl_name_2: Label
  list_hp_2: List
  lbl_fp_2: Label
  cpn_goto: FightHeadBase
  cpn_invite: FightHeadBase
}

/** With the marks of empty seats, and of what can be done about them. */
export interface PairTable extends TableView {
  g_seat_1: DisplayObject
  g_seat_2: DisplayObject
  img_person_1: Image
  img_person_2: Image
  img_seat: Image
  img_invite: Image
  img_change: Image
}

/** Of what can be tapped at a table, in milliseconds. */
export const BREATH = 600

type Place = 1 | 2
interface Served {
  picture: string
  name: string
  quality: number
  power: string
  properties: PropertyRowData[]
}

export const served = (record: FoodRecord): Served => ({
  picture: record.bigIcon,
  name: record.name,
  quality: record.quality,
  power: formatBigNumber(record.power),
  properties: record.getPowerPropertys(),
})

/** What somebody will bring who has not said yet. */
const unknown = (): Served => ({
  picture: 'img_dish_unknow_png',
  name: tr('cook@waitSelect'),
  quality: 1,
  power: '?',
  properties: [{ key: 'hp', num: 0, specStr: '?' }],
})

/** Without a dish the place stays empty. */
export function serve(table: Partial<TableView>, place: Place, dish: Served | 'unknown' | null): void {
  const [picture, box] = [table[`img_dish_${place}`]!, table[`g_${place}`]!]
  picture.visible = box.visible = !!dish
  if (!dish) return
  const shown = dish === 'unknown' ? unknown() : dish
  picture.source = shown.picture
  const name = table[`lbl_name_${place}`]!
  name.text = shown.name
  setPaperColor(name, shown.quality)
  table[`lbl_fp_${place}`]!.text = shown.power
  const health = table[`list_hp_${place}`]!
  health.itemRenderer = PropertyRowItem
  setListData(health, shown.properties)
}

/** Nobody brings a weapon to the table. */
function atTable(card: object): Partial<Fighter> {
  const { token, arm, armSkin, com_arm, sId, ...person } = card as Record<string, unknown>
  return { id: Number(person.uId), type: FightHeadType.Player, ...person, hp: 100, maxHp: 100 }
}

/** Shows who sits there, or nobody. */
export function seat(head: FightHeadBase, card: object | null | undefined): void {
  // What is left of the guest before would mix with the next one.
  head.reset()
  head.visible = !!card
  if (card) head.setUserInfo(atTable(card))
}

export const ownCard = (): object => ({ ...getOwnFighterData(), isMe: true })
