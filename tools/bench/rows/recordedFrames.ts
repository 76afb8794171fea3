/*
 * Records what the game's stage shows and plays it back with bare PixiJS. picturesNow flattens the
 * node tree into a list of textures with world matrices, and replayOf shows such lists one after
 * another with a fixed set of sprites. A frame has to be recorded after it has run, when the world
 * transforms are up to date.
 */
import { type Container, type Matrix, Sprite, type Texture } from 'pixi.js'
import { QuadsNode } from '../../../engine/render/quadsNode'
import { display } from '../../../framework/runtime/display'
import { bareScene } from './pictures'

interface Picture {
  texture: Texture
  matrix: Matrix
  alpha: number
}

/** What the stage shows at this moment, without anything around it. */
export const picturesNow = (): Picture[] => picturesOf(display.stage.root.node as Container)

/**
 * A node comes before its children, so the list keeps the order of drawing, and the sprites of the
 * replay overlap in the same way. An invisible node leaves out all that is below it.
 */
function picturesOf(node: Container, into: Picture[] = []): Picture[] {
  if (!node.visible) return into
  const { texture } = node as unknown as Partial<Sprite>
  // The matrix is cloned because the node goes on using its own, and later frames would change
  // those already recorded.
  if (texture?.orig) into.push({ texture, matrix: node.worldTransform.clone(), alpha: node.alpha })
  if (node instanceof QuadsNode)
    for (const { texture, place, alpha } of node.quads)
      if (alpha > 0) into.push({ texture, matrix: node.worldTransform.clone().append(place), alpha })
  for (const child of node.children) picturesOf(child as Container, into)
  return into
}

/** Bare PixiJS that shows the same frames. */
export async function replayOf(frames: Picture[][]): Promise<{ run(): void; dispose(): void }> {
  const bare = await bareScene()
  // There are as many sprites as the fullest frame needs. In a frame with fewer pictures the rest
  // are hidden: with 50 sprites and 30 pictures, those from 30 on.
  const most = Math.max(...frames.map(({ length }) => length))
  const sprites = Array.from({ length: most }, () => bare.root.addChild(new Sprite()))
  return {
    run() {
      for (const pictures of frames) {
        sprites.forEach((sprite, at) => {
          const picture = pictures[at]
          sprite.visible = !!picture
          if (!picture) return
          sprite.texture = picture.texture
          sprite.setFromMatrix(picture.matrix)
          sprite.alpha = picture.alpha
        })
        bare.draw()
      }
    },
    dispose: bare.dispose,
  }
}
