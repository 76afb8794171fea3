import type { BatchableMeshElement } from 'pixi.js'
import type { Look } from './node'
import type { NodeTexture } from './picture'
import { BatchedPart, type NodePart } from './quadsNode'

/** The corners of each picture's two triangles: the same for all, as long as the most that anybody drew. */
const corners: number[] = []

/** Pictures from one sheet that keep their places in the node: they reach the graphics card as one. */
export class FixedQuads extends BatchedPart implements BatchableMeshElement, NodePart {
  readonly alpha = 1
  readonly adds = false
  readonly positions: number[] = []
  readonly uvs: number[] = []
  readonly indices = corners

  readonly packAsQuad = false
  readonly attributeOffset = 0
  readonly indexOffset = 0
  attributeSize = 0
  indexSize = 0
  transform = this.place

  constructor(public texture: NodeTexture) {
    super()
  }

  /** Begins anew. Whoever calls it gives the node its quads again, or they would be drawn over others. */
  clear(texture: NodeTexture): void {
    this.texture = texture
    this.attributeSize = this.indexSize = 0
    const { bounds } = this
    bounds.minX = bounds.minY = bounds.maxX = bounds.maxY = 0
  }

  /** A whole picture, its left top there. */
  add({ width, height, uvs: from }: NodeTexture, x: number, y: number): void {
    const { bounds, positions: to, uvs } = this
    const right = x + width
    const bottom = y + height
    const first = this.attributeSize
    const at = first * 2
    to[at] = x
    to[at + 1] = y
    to[at + 2] = right
    to[at + 3] = y
    to[at + 4] = right
    to[at + 5] = bottom
    to[at + 6] = x
    to[at + 7] = bottom
    uvs[at] = from.x0
    uvs[at + 1] = from.y0
    uvs[at + 2] = from.x1
    uvs[at + 3] = from.y1
    uvs[at + 4] = from.x2
    uvs[at + 5] = from.y2
    uvs[at + 6] = from.x3
    uvs[at + 7] = from.y3
    this.attributeSize += 4
    this.indexSize += 6
    if (corners.length < this.indexSize)
      corners.push(first, first + 1, first + 2, first, first + 2, first + 3)
    if (x < bounds.minX) bounds.minX = x
    if (y < bounds.minY) bounds.minY = y
    if (right > bounds.maxX) bounds.maxX = right
    if (bottom > bounds.maxY) bounds.maxY = bottom
  }

  settle({ groupTransform, groupColorAlpha }: Look): void {
    this.transform = groupTransform
    this.color = groupColorAlpha
  }
}
