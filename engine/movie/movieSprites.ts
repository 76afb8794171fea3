import type { Rect } from '../display/geometry'
import type { Node } from '../render/node'
import { type Quad, QuadsNode } from '../render/quadsNode'
import { UIElement } from '../ui/uiElement'

/** What a movie draws: many pictures as one object. */
export class MovieSprites extends UIElement {
  constructor(pose: () => void) {
    super()
    this.sprites.pose = pose
  }

  protected override createNode(): Node {
    return new QuadsNode()
  }

  private get sprites(): QuadsNode {
    return this.node as QuadsNode
  }

  get quads(): readonly Quad[] {
    return this.sprites.quads
  }

  set quads(quads: Quad[]) {
    this.sprites.setQuads(quads)
  }

  /** The movie went on: it is asked for its pose before it is drawn the next time. */
  moved(): void {
    this.sprites.poseChanged()
  }

  protected override contentBounds(out: Rect): Rect {
    const { minX, minY, maxX, maxY } = this.sprites.bounds
    return maxX > minX ? out.setTo(minX, minY, maxX - minX, maxY - minY) : out.setTo(0, 0, 0, 0)
  }
}
