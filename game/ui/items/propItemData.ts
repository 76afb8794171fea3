import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { List } from '../../../framework/ui/widgets/lists'
import type { PropModel } from '../../core/items/propModel'
import type { RewardEntry } from '../../core/types/records'
import { EquipPropModel } from '../../models/role/equipPropModel'
import type { MovieView } from '../widgets/movieView'

/** Where a cell is shown. */
export enum PropItemSource {
  DEFAULT = 0,
  /** Treasures gleam in a way of their own. */
  ARM_TREASURE_VIEW = 1,
  BAG = 2,
  /** Nothing gleams. */
  ARM_TREASURE_REWARD_VIEW = 3,
  ARM_BOOK = 4,
  /** Only its best rewards gleam. */
  FIRST_RECHARGE_PANEL = 5,
  FASHION = 6,
}

export interface ItemOptions {
  nameVisible?: boolean
  numVisible?: boolean
  chooseVisible?: boolean
  levelVisible?: boolean
  /** A tap shows no details. */
  pbDetail?: boolean
}

/** An item as a cell shows it: something won, owned, sold or asked for. */
export interface PropItemData extends Partial<RewardEntry> {
  /** For records of the bag, which have no `propId`. */
  cId?: number
  number?: number
  /** In place of the item's own. */
  quality?: number
  /** Of tokens, the stars that are lit. */
  lv?: number
  source?: PropItemSource
  /** Of equipment: how good the piece is, in percent. */
  coe?: number
  /** The player has been told that it was changed into something else. */
  hasTrans?: boolean
  /** How far its appearance has come: not set, running, over. */
  showEffect?: boolean
  auto?: number
  double?: number
  isKillAwd?: unknown
  belong?: number
  special?: number
  isGet?: unknown
  opts?: ItemOptions
}

export type ItemRecord = PropItemData | PropModel | EquipPropModel

/** Parts that few items need. */
export interface Marks {
  /** The gleam of something precious. */
  mv_quality: MovieView
  img_head: Image
  img_relationship: Image
  img_piece: Image
  img_activity_limit: Image
  icon_menpai: Image
  lbl_box: Label
  img_double: DisplayObject
  tip_guishu: DisplayObject
  img_guishu: DisplayObject
  /** Three stars, in a list of its own or the cell's. */
  tip5: DisplayObject & { list?: List }
  list: List
  tips4: DisplayObject
  lbl_pro: Label
  img_tip_up: DisplayObject
  grp_jewel: DisplayObject
  img_get: DisplayObject
  img_new: DisplayObject
  choose: DisplayObject
  g_level: DisplayObject
  lbl_level: Label
}

export type MarkName = keyof Marks

/** What a cell may consist of. Its skin may leave out any part. */
export interface ItemParts extends Marks {
  quality: Image
  img: Image
  lbl_name: Label
  g_num: DisplayObject
  bg_num: DisplayObject
  lbl_num: Label
}

export type ItemView = Partial<ItemParts> & {
  /** Frame, picture and all; an `ItemGroup` makes marks that the cell does not have itself. */
  grp_main?: Group
  /** Names take darker colours on it. */
  isLightBg?: boolean
  /** Show and hide the gleam of something precious. */
  showMv?(): void
  hideMv?(): void
  /** Ends the flash of a new item. */
  newMv?: Disposable | null
}

/** Rewards that are equipment become pieces of it; everything else stays what it is. */
export function wrapEquipPropData<T extends ItemRecord>(record: T): T | EquipPropModel {
  if (!Object.hasOwn(record, 'coe')) return record
  const piece = { ...(record as PropItemData), cId: 0, eId: record.propId ?? 0 }
  return new EquipPropModel().init(piece)
}
