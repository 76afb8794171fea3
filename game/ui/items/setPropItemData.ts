/*
 * Paints an item into a view made of optional, named parts, or gives that view the look of an
 * empty cell. The entry function settles which id to show, fetches its table row, wipes what the
 * previous item left and then passes view and row through one step each for frame, picture, name,
 * number, level and marks. Cells are used again, so the order matters: wiping comes before the
 * first mark. The light of a new item is held in the view's newMv until the next item or a reset
 * disposes of it.
 */
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { getItemIconRes } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { getTitleImage } from '../../core/player/players'
import { formatBigNumber } from '../../core/util/bigNumber'
import { show } from '../../core/util/display'
import { disposeNull } from '../../core/view/delays'
import { setNightColor, setPaperColor } from '../../core/view/format'
import { getRoleImage } from '../../core/view/heads'
import { getOriginProp, saveOriginProp, setImageSource } from '../../core/view/layout'
import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import type { ItemRow } from '../../shared/tables'
import { setListData } from '../widgets/listData'
import { MovieView } from '../widgets/movieView'
import { hideMarks, mark } from './marks'
import { costumeOf, isPrecious } from './precious'
import type { ItemOptions, ItemRecord, ItemView, Marks, PropItemData } from './propItemData'

/** Items of events. */
const eventItem = 20
/** Gifts of fate and other things that stand for a person. */
const personEffects = new Set<number>([ItemEffectType.giftPack, ItemEffectType.partner, 27, 48])
/**
 * Those of personEffects that get a relationship picture besides the head, unless the item's type
 * is autoUseLoveItem.
 */
const companionEffects = new Set<number>([ItemEffectType.partner, 27])
const stars = [1, 2, 3]
const titleScale = 0.46
const paper = 0xf6ecd6

/** The look of a cell without an item. */
export function resetPropItemMc(view: ItemView, centre = true): void {
  // Also the way out of setPropItemData when there is no row to show. The frame stays visible,
  // with the picture for quality 1.
  view.hideMv?.()
  clear(view)
  for (const part of [view.lbl_name, view.g_num, view.bg_num, view.lbl_num]) show(part, false)
  if (view.img) {
    view.img.visible = true
    view.img.filters = null
    setImageSource(view.img, 'icon_add_green_png', centre)
  }
  showFrame(view, 1)
}

/**
 * Makes any view with parts of these names show an item. With `centre` its picture stands in the middle of its group,
 * and the shade behind the number follows the text.
 */
export function setPropItemData(view: ItemView, record: ItemRecord, centre = true): void {
  const data = record as PropItemData
  // Read before showPropId overwrites propId below. With propId 101 and showPropId 205 the cell
  // looks like 205, while the checks for precious things and limits are still asked about 101.
  const ownId = data.propId || data.cId || 0
  // Taps open what the cell shows.
  if (data.showPropId) data.propId = data.showPropId
  const id = data.showPropId || data.toId || ownId
  // An id of 0 or -1 means an empty cell and is not reported. Other ids without a row are logged,
  // and then look the same.
  const row = id && id !== -1 ? getItemRow(id) : null
  if (!row) {
    if (id && id !== -1) console.error(`${id}道具缺失`)
    resetPropItemMc(view, centre)
    return
  }
  // Has to precede the mark for "choose", which hideMarks would otherwise hide again.
  clear(view)
  // A quality of 0 in the data counts as not given, so the row decides.
  const quality = data.quality || row.quality
  const { nameVisible = true, numVisible = true, chooseVisible, levelVisible }: ItemOptions = data.opts ?? {}
  if (chooseVisible) mark(view, 'choose', true)
  showFrame(view, quality)
  showPicture(view, row, centre)
  showName(view, row, quality, nameVisible)
  showNumber(view, data, numVisible, centre)
  // Here 0 does count as given: the row's level is used only when the data has none.
  if (levelVisible) showLevel(view, data.lv ?? row.lv ?? 0)
  // Before the mark of a new item, whose light may end with the gleam.
  if (isPrecious(data, ownId, row.type, quality)) view.showMv?.()
  else view.hideMv?.()
  showMarks(view, data, row, ownId)
}

/** Whatever the cell showed before that not every item has. What comes after this need only show what it has. */
function clear(view: ItemView): void {
  hideMarks(view)
  if (view.newMv) view.newMv = disposeNull(view.newMv)
}

function showFrame({ quality: frame }: ItemView, quality: number): void {
  if (!frame) return
  frame.visible = true
  // Quality 0 borrows the frame of quality 1.
  frame.source = `box_bg_${quality || 1}_png`
}

function showPicture(view: ItemView, row: ItemRow, centre: boolean): void {
  const { img } = view
  // Such items show a head in place of the item picture, which is hidden.
  const isPerson = row.type === ItemType.autoUseLoveItem || personEffects.has(row.effectType)
  show(img, !isPerson)
  if (isPerson) {
    showPerson(view, row)
    return
  }
  if (!img) return
  img.filters = null
  const isTitle = row.type === ItemType.title
  shrink(img, isTitle)
  setImageSource(img, isTitle ? getTitleImage(row.id) : getItemIconRes(row.icon), centre)
  if (ArmBookModel.getPropType(row.id) === ArmBookPropType.CHIP)
    showSign(view, 'img_piece', 'img_arm_preciousness_piece_png')
}

/** Titles are banners, twice as wide as a cell. */
function shrink(img: Image, isTitle: boolean): void {
  // The scale is saved when a picture first shows a title, so that later items can get it back.
  // From 0.8 a title goes to 0.8 * 0.46 = 0.368, and the next ordinary item returns to 0.8.
  // Pictures that never showed a title are left alone.
  const own: number | undefined = getOriginProp(img, 'scaleX')
  if (!isTitle && own === undefined) return
  if (own === undefined) saveOriginProp(img, 'scaleX')
  img.scaleX = img.scaleY = (own ?? img.scaleX) * (isTitle ? titleScale : 1)
}

function showPerson(view: ItemView, row: ItemRow): void {
  if (row.type !== ItemType.autoUseLoveItem && companionEffects.has(row.effectType))
    showSign(view, 'img_relationship', `icon_relationship_${row.quality}_png`)
  // The part before the first "|" is the key of the person: "12|3" looks up "12.icon". If nothing
  // is found, the error is logged and no head appears.
  const [person = ''] = String(row.value ?? '').split('|')
  const icon = getConfig<number | null>('npc_json', `${person}.icon`)
  if (icon == null) console.error(`${row.id}: ${person} is nobody`)
  else showSign(view, 'img_head', getRoleImage(icon, 'head')!)
}

type Sign = 'img_piece' | 'img_relationship' | 'img_head' | 'img_activity_limit' | 'icon_menpai'

function showSign(view: ItemView, name: Sign, source: string): void {
  // Views without this part give no sign, and the picture is then skipped.
  const sign = mark(view, name, true)
  if (sign) sign.source = source
}

function showName({ lbl_name: label, isLightBg }: ItemView, row: ItemRow, quality: number, visible: boolean) {
  show(label, visible)
  if (!label || !visible) return
  label.text = row.name
  if (!isLightBg) {
    setNightColor(label, quality)
    return
  }
  setPaperColor(label, quality)
  // A dark outline would swallow dark letters.
  label.strokeColor = paper
}

function showNumber(view: ItemView, data: PropItemData, isWanted: boolean, centre: boolean): void {
  const { g_num: group, bg_num: shade, lbl_num: label } = view
  if (!label) return
  // The first amount that is not null or undefined wins, so a toNum of 0 hides the number even
  // when num is 5.
  const amount = (isWanted && (data.toNum ?? data.num ?? data.number)) || 0
  for (const part of [group, shade, label]) show(part, amount)
  if (!amount) return
  // Rounds without the sign, so that -3.7 is cut to 3 and shown with a minus; rounding it directly
  // would give -4.
  const text = formatBigNumber(Math.floor(Math.abs(amount)))
  label.text = amount < 0 ? `-${text}` : text
  if (!shade) return
  // Measured only now, because the width depends on the text just set. A text 40 wide makes the
  // shade 101 wide; centred in a label of 100, the shade starts at 30 - 20 = 10.
  const { textWidth } = label
  shade.width = textWidth + 61
  if (centre) shade.x = (label.width - textWidth) / 2 - 20
}

function showLevel(view: ItemView, level: number): void {
  mark(view, 'g_level', true)
  const label = mark(view, 'lbl_level', true)
  if (label) label.text = tr('main@lv3') + level
}

function showMarks(view: ItemView, data: PropItemData, row: ItemRow, ownId: number): void {
  if (data.isKillAwd || data.belong === 1 || data.special === 1) {
    mark(view, 'tip_guishu', true)
    mark(view, 'img_guishu', true)
  }
  if (data.double === 1) mark(view, 'img_double', true)
  if (data.isGet) mark(view, 'img_get', true)
  const limit = limitOf(row, ownId)
  if (limit) showSign(view, 'img_activity_limit', limit)
  const box = row.effectType === ItemEffectType.optional && mark(view, 'lbl_box', true)
  if (box) box.text = row.lv ? String(row.lv) : ''
  // The picture number is the id without its last three digits: 12034 gives 12.
  if (row.type === ItemType.card)
    showSign(view, 'icon_menpai', `icon_menpai_fight_${Math.floor(row.id / 1000)}_png`)
  // A token without a level in the data has no strip, whereas level 0 shows one with all stars
  // unlit.
  const strip = row.type === ItemType.token && data.lv !== undefined && mark(view, 'tip5', true)
  if (strip) showStars(strip, view, data.lv!)
  const newMark = data.isNew ? mark(view, 'img_new', true) : undefined
  if (newMark) view.newMv = flash(view, newMark)
}

function limitOf(row: ItemRow, ownId: number): string | null {
  // Where costumeOf finds something, its own limitScene decides; for other items the type does.
  // The activity picture takes precedence, so a costume limited in both ways does not show the one
  // for time.
  const costume = costumeOf(ownId)?.c
  if (costume ? costume.limitScene : row.type === eventItem) return 'icon_type_activity_limit_png'
  return costume?.time ? 'icon_type_time_limit_png' : null
}

/**
 * A list of the view itself goes before the strip's own. Level 2 lights the first two of the three
 * stars.
 */
function showStars({ list: own }: Marks['tip5'], { list = own }: ItemView, level: number): void {
  const lit = stars.map((star) => ({ isLit: star <= level }))
  if (list) setListData(list, lit)
}

/** Light right below the mark of a new item. In a fast list only cells with a main group can hold it. */
function flash(view: ItemView, sign: DisplayObject): Disposable | null {
  const { parent } = sign
  if (!parent || !(view.grp_main || view instanceof DisplayContainer)) return null
  const light = Object.assign(new MovieView(), { x: 76, y: 60, touchEnabled: false })
  light.file = 'icon_flash_ske_json'
  // Taking the sign's own index pushes the sign one step up, which leaves the light beneath it.
  parent.addChildAt(light, parent.getChildIndex(sign))
  return { dispose: () => display.removeFromParent(light) }
}
