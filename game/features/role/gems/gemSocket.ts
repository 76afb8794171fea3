/*
 * Draws one gem hole of an equipment position in one of three states: locked, open and empty, or
 * filled. The state is read afresh from the models on each call, so callers repeat the call after
 * a change. The view keeps nothing but what was last drawn on it.
 */
import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import type { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { EquipSlot } from '../../../models/role/equipSlot'
import {
  getGemHole,
  getGemHoleKey,
  isGemHoleOpen,
  redGemCompose,
  redGemInsert,
} from '../../../models/role/gems'
import type { MovieView } from '../../../ui/widgets/movieView'
import { showName } from '../equipCells'

/** A hole for a gem, drawn with "GemSocketSkin". */
export type GemSocket = Component & {
  img_bg: Image
  img_gem: Image
  img_lock: DisplayObject
  img_add: DisplayObject
  mv: MovieView
  g_name: DisplayObject
  lbl_name: Label
  redPoint: DisplayObject
  g_container: DisplayContainer
}

export function showSocket(view: GemSocket, position: number, hole: number): void {
  const row = getGemHole(position, hole)
  const isOpen = isGemHoleOpen(position, hole)
  // A locked hole counts as holding 0, whatever the slot says. The lines below can therefore test
  // the gem alone: the plus sign needs an open hole without a gem, and picture, name and movie
  // need a gem.
  const gem = isOpen ? EquipSlot.get(position).getGem(hole) : 0
  view.img_bg.source = `box_gem_${getGemHoleKey(row?.type ?? '')}_png`
  view.img_lock.visible = !isOpen
  view.img_add.visible = isOpen && !gem
  view.img_gem.visible = view.g_name.visible = view.mv.visible = !!gem
  view.redPoint.visible = redGemInsert(position, hole) || redGemCompose(position, hole)
  if (!gem) {
    // The movie of a gem drawn here earlier is disposed of. Its picture and name keep their old
    // content, but are hidden by the line above.
    view.mv.dispose()
    return
  }
  const item = getItemRow(gem)
  view.img_gem.source = getItemIcon(gem)
  showName(view.lbl_name, item?.name ?? '', item?.quality ?? 1)
  // A filled hole must have its table row, for it names the animation by attrType. The background
  // above gets by without one.
  view.mv.changeMv('gem_2_ske_json', row!.attrType, 0)
}
