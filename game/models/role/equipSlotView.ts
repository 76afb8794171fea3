/*
 * Paints one equipment slot into a cell, for `EquipSlot.refreshView`. An empty position and a worn
 * piece take separate branches, and the strengthening level is filled in after either. Many parts
 * of the cell are optional, so those a layout lacks are skipped. Cells may be filled again with
 * another slot, so each branch also switches off what the other shows.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIconRes } from '../../core/items/itemIcons'
import { show } from '../../core/util/display'
import { setImageSource } from '../../core/view/layout'
import type { EquipSlot } from './equipSlot'

export interface Part {
  visible: boolean
}

interface MoviePart extends Part {
  file: string
  scaleX: number
  scaleY: number
  pause(): void
  resume(): void
}

/** Slots of equipment and cards of martial arts fill the same cell, and each hides what is the other's. */
export interface EquipSlotView {
  quality: Image
  img: Image
  g_level: Part
  lbl_level?: Label
  g_num?: Part
  grp_condition?: Part
  lbl_condition?: Label
  redPoint?: Part
  img_tip_up?: Part
  mv_quality?: MoviePart
  g_wuxue?: Part
  g_strengthen_level?: Part
  lbl_strengthen_level?: Label
  lbl_shuxing?: Label
}

/** From this quality on a piece glows. */
const ORANGE = 8

export function fillEquipSlot(view: EquipSlotView, slot: EquipSlot): void {
  show(view.g_num, false)
  if (slot.isEmpty()) fillEmpty(view, slot)
  else fillPiece(view, slot)
  show(view.g_wuxue, false)
  const lv = slot.p?.lv ?? 0
  show(view.g_strengthen_level, lv > 0)
  if (view.lbl_strengthen_level) view.lbl_strengthen_level.text = `+${lv}`
  // `per` is in hundredths of a percent, so 1250 reads 12.5%; a position never strengthened reads
  // 0%.
  if (view.lbl_shuxing) view.lbl_shuxing.text = `${(slot.strengthC?.per ?? 0) / 100}%`
}

function fillEmpty(view: EquipSlotView, slot: EquipSlot): void {
  view.quality.source = 'box_bg_1_png'
  show(view.grp_condition, slot.isOther)
  if (slot.isOther && view.lbl_condition) view.lbl_condition.text = tr('main@noEquip')
  setImageSource(view.img, slot.isOther ? '' : 'icon_add_green_png', true)
  view.g_level.visible = false
  // An empty position signals a wearable piece with the red point, a filled one signals a better
  // piece with the arrow. `redDress` is false for somebody else's slot.
  show(view.redPoint, slot.redDress)
  show(view.img_tip_up, false)
  glow(view, false)
}

function fillPiece(view: EquipSlotView, slot: EquipSlot): void {
  const piece = slot.propModel
  // The slot can name a piece that has not arrived; the parts below then stay as they were.
  if (!piece?.p) return
  show(view.grp_condition, false)
  view.quality.source = `box_bg_${piece.quality}_png`
  setImageSource(view.img, getItemIconRes(piece.itemC?.icon ?? ''), true)
  if (view.lbl_level) view.lbl_level.text = `Lv${piece.lv}`
  show(view.redPoint, false)
  show(view.img_tip_up, slot.redDress)
  glow(view, piece.quality >= ORANGE)
  // A cell with `lbl_shuxing` shows the strengthening share, so the piece's level is hidden there.
  view.g_level.visible = !view.lbl_shuxing
}

/**
 * The movie takes the scale of the quality frame to fit it, and is paused when hidden so that it
 * does not play on unseen.
 */
function glow({ mv_quality: movie, quality }: EquipSlotView, on: boolean): void {
  if (!movie) return
  if (on) {
    movie.file = 'icon_2_ske_json'
    movie.scaleX = quality.scaleX
    movie.scaleY = quality.scaleY
    movie.resume()
  } else movie.pause()
  movie.visible = on
}
