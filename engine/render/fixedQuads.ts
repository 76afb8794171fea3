import type { BatchableMeshElement } from 'pixi.js'
import type { Look } from './node'
import type { NodeTexture } from './picture'
import { BatchedPart, type NodePart } from './quadsNode'

/** Pictures from one sheet that keep their places in the node: they reach the graphics card as one. */
export class FixedQuads extends BatchedPart implements BatchableMeshElement, NodePart {
  readonly alpha = 1
  readonly adds = false
  readonly positions: number[] = []
  readonly uvs: number[] = []
  readonly indices: number[] = []

  readonly packAsQuad = false
  readonly attributeOffset = 0
  readonly indexOffset = 0
  attributeSize = 0
  indexSize = 0
  transform = this.place

  constructor(readonly texture: NodeTexture) {
    super()
  }

  /** A whole picture, its left top there. */
  add({ width, height, uvs }: NodeTexture, x: number, y: number): void {
    const { bounds, attributeSize: first } = this
    const [right, bottom] = [x + width, y + height]
    this.positions.push(x, y, right, y, right, bottom, x, bottom)
    this.uvs.push(uvs.x0, uvs.y0, uvs.x1, uvs.y1, uvs.x2, uvs.y2, uvs.x3, uvs.y3)
    this.indices.push(first, first + 1, first + 2, first, first + 2, first + 3)
    this.attributeSize += 4
    this.indexSize += 6
    bounds.minX = Math.min(bounds.minX, x)
    bounds.minY = Math.min(bounds.minY, y)
    bounds.maxX = Math.max(bounds.maxX, right)
    bounds.maxY = Math.max(bounds.maxY, bottom)
  }

  settle({ groupTransform, groupColorAlpha }: Look): void {
    this.transform = groupTransform
    this.color = groupColorAlpha
  }
}
