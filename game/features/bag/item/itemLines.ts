/*
 * Fills the two pairs of caption and value that tell an item's kind and its grade. `kindOf` and
 * `gradeOf` read these from the item's row, and `setLines` writes them; it is exported for callers
 * that bring their own words. An item whose kind isn't known gets four empty labels.
 */
import type { Label } from '../../../../engine/text/label'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { PropModel } from '../../../core/items/propModel'
import { setQualityColor } from '../../../core/view/format'
import { getGradeName, getQualityGradeName } from '../../../core/view/wording'
import { ItemType } from '../../../shared/itemKinds'
import type { ItemRow } from '../../../shared/tables'

interface LinesView {
  lbl_type1: Label
  lbl_info1: Label
  lbl_type2: Label
  lbl_info2: Label
}

/**
 * Kinds that depend on the type alone. Currency, equipment and equipment pieces are settled
 * earlier, in `kindOf`.
 */
const kinds: Record<number, string | undefined> = {
  [ItemType.card]: 'main@module2',
  [ItemType.qizhen]: 'main@module17',
  [ItemType.token]: 'main@module6',
  [ItemType.consumables]: 'main@xiaoHaoPin',
  [ItemType.displayItem]: 'main@xiaoHaoPin',
  [ItemType.autoUseLoveItem]: 'main@xiaoHaoPin',
  [ItemType.liwu]: 'main@xiaoHaoPin',
  [ItemType.material]: 'main@caiLiao',
  [ItemType.armSkin]: 'main@shenbingSkin',
  [ItemType.hecheng]: 'main@hecheng',
}

/** Whatever is counted rather than carried. */
const counted: [kind: string, ids: number[]][] = [
  ['main@huobi', [101, 102, 103, 106, 109, 112, 115, 126, 127, 130, 133, 172, 186, 999]],
  ['main@jingyan', [105, 118, 120, 121, 122, 134, 922]],
  ['main@xiaoHaoPin', [108, 111, 119, 923]],
  ['main@huoyuedu', [116, 117, 129, 137]],
  ['main@shaluzhi', [107]],
]

function kindOf({ id, type, position }: ItemRow): string | undefined {
  // All counted things share one type, so the id must tell them apart: 105 is found in the second
  // group and gives 'main@jingyan'. An id in no group gives undefined.
  if (type === ItemType.currency) return counted.find(([, ids]) => ids.includes(id))?.[0]
  if (type === ItemType.equipPiece) return PropModel.getEquipPiecePart(id)
  // One text holds the names of all places parted by '|', and the position is the index: 2 picks
  // the third name, a missing position the first.
  if (type === ItemType.equip) return tr('main@equipPos').split('|')[position ?? 0]
  return kinds[type]
}

/** Says of what kind an item is, and how good. */
export function showItemLines(view: LinesView, row: ItemRow): void {
  // The answer may be a text key, as in `kinds`, or a word already taken from a text; both go
  // through `tr` below.
  const kind = kindOf(row)
  if (kind) setLines(view, tr(kind), gradeOf(row), row, row.type === ItemType.token)
  else for (const name of ['lbl_type1', 'lbl_info1', 'lbl_type2', 'lbl_info2'] as const) view[name].text = ''
}

/**
 * `kind` and `grade` are written as they come, so they must be ready to read. `ofToken` changes
 * nothing but the second caption.
 */
export function setLines(
  view: LinesView,
  kind: string,
  grade: string,
  { quality }: ItemRow,
  ofToken = false,
): void {
  view.lbl_type1.text = tr('main@propType')
  view.lbl_info1.text = kind
  view.lbl_type2.text = tr(ofToken ? 'main@lingPaiQuality' : 'main@propQuality')
  view.lbl_info2.text = grade
  setQualityColor(view.lbl_info2, quality, true)
}

/**
 * Equipment has its own names for grades. Tokens take their quality from `token_json` first and
 * from the item's row if nothing is there; the rest use the row's.
 */
function gradeOf({ id, type, quality }: ItemRow): string {
  if (type === ItemType.equip) return getQualityGradeName(quality)
  if (type !== ItemType.token) return getGradeName(quality)
  return getGradeName(getConfig('token_json', id)?.quality ?? quality)
}
