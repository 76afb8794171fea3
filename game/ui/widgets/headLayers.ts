/*
 * Copies what stands around one ground point in each non-empty layer into a texture of its own,
 * stacks these as bitmaps in the order of `layers`, and draws the stack into one last texture.
 * Layers may have different origins, so the point goes from the ground's coordinates through
 * global ones into each layer's.
 */
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Rect } from '../../../engine/display/geometry'
import { RenderTexture } from '../../../engine/display/texture'
import { Bitmap } from '../../../engine/ui/image'

/** From the lowest to the highest. */
const layers = [
  'layer_afterHeads',
  'layer_contanerAfterHead',
  'grp_1',
  'layer_head',
  'layer_preHeads',
  'layer_containerAfterLabel',
  'layer_label',
  'grp_hpContainer',
] as const

export type FightScene = { grp_1: DisplayContainer } & {
  readonly [Layer in (typeof layers)[number]]?: DisplayContainer | null
}

/** One picture of the fighters around a point of the scene's ground. Whoever asked for it disposes of it. */
export function snapshotHeadLayers(
  scene: FightScene,
  point: { x: number; y: number },
  width: number,
  height: number,
  offsetX = width / 2,
  offsetY = height / 2,
): RenderTexture {
  const pile = new DisplayContainer()
  const pictures: RenderTexture[] = []
  const ground = scene.grp_1 as DisplayObject
  for (const name of layers) {
    const layer = scene[name]
    if (!layer?.numChildren) continue
    const global = ground.toGlobal(point.x, point.y)
    // With x 300, a width of 200 and the default offset of 100, the cut begins at 200 and the
    // point lands in the middle.
    const { x, y } = layer === ground ? point : layer.toLocal(global.x, global.y)
    const picture = new RenderTexture()
    pictures.push(picture)
    if (picture.draw(layer, new Rect(x - offsetX, y - offsetY, width, height)))
      pile.addChild(new Bitmap(picture))
  }
  const whole = new RenderTexture()
  whole.draw(pile, new Rect(0, 0, width, height))
  // Only now, since the bitmaps in the pile still draw from these; pictures whose draw failed are
  // in the array too.
  for (const picture of pictures) picture.dispose()
  return whole
}
