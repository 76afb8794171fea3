import type { Rect } from '../display/geometry'
import { MovieNode, type MovieQuad } from '../render/movieNode'
import type { Node } from '../render/node'
import { UIElement } from '../ui/uiElement'

/** What a movie draws: many pictures as one object. */
export class MovieSprites extends UIElement {
  constructor(pose: () => void) {
    super()
    this.sprites.pose = pose
  }

  protected override createNode(): Node {
    return new MovieNode()
  }

  private get sprites(): MovieNode {
    return this.node as MovieNode
  }

  get quads(): readonly MovieQuad[] {
    return this.sprites.quads
  }

  set quads(quads: MovieQuad[]) {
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
