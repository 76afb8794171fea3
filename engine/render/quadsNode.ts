import {
  type Batch,
  type BatchableElement,
  type BatchableQuadElement,
  type Batcher,
  type BLEND_MODES,
  ExtensionType,
  type InstructionSet,
  Matrix,
  multiplyColors,
  type Renderer,
  type RenderPipe,
  Texture,
  ViewContainer,
} from 'pixi.js'
import { ADDS } from './light'
import { type Look, lookOf } from './node'
import type { NodeTexture } from './picture'

/** What a node can draw as one of its parts. */
export interface NodePart extends BatchableElement {
  readonly bounds: { minX: number; minY: number; maxX: number; maxY: number }
  readonly place: Matrix
  readonly alpha: number
  readonly adds: boolean
  roundPixels: 0 | 1
  settle(look: Look): void
}

/** What the renderer looks for on each part, and what it notes there. */
export abstract class BatchedPart {
  /** The rectangle before it is placed. */
  readonly bounds = { minX: 0, minY: 0, maxX: 0, maxY: 0 }
  /** Places it in the node. */
  readonly place = new Matrix()
  readonly batcherName = 'default'
  readonly topology = 'triangle-list'
  roundPixels: 0 | 1 = 0
  blendMode: BLEND_MODES = 'normal'
  color = 0
  _textureId = 0
  _attributeStart = 0
  _indexStart = 0
  _batcher: Batcher = null!
  _batch: Batch = null!
}

/** One picture of many in a node. What it shows is set by its owner; where that comes to on the screen is worked out here. */
export class Quad extends BatchedPart implements BatchableQuadElement, NodePart {
  texture: NodeTexture = Texture.EMPTY
  alpha = 1
  /** Multiplies the picture's colours, 0xbbggrr. */
  tint = 0xffffff
  adds = false

  readonly packAsQuad = true
  readonly attributeSize = 4
  readonly indexSize = 6
  readonly transform = new Matrix()

  /** A whole picture, its left top there. */
  show(texture: NodeTexture, x: number, y: number, scale = 1): void {
    this.texture = texture
    this.bounds.maxX = texture.width
    this.bounds.maxY = texture.height
    this.place.set(scale, 0, 0, scale, x, y)
  }

  settle(look: Look): void {
    const { place, transform } = this
    const alpha = this.alpha * look.groupAlpha
    if (alpha <= 0) {
      // Without a size it costs the graphics card nothing, and the batches can stay as they are.
      transform.a = transform.b = transform.c = transform.d = 0
      return
    }
    const { a, b, c, d, tx, ty } = look.groupTransform
    transform.a = place.a * a + place.b * c
    transform.b = place.a * b + place.b * d
    transform.c = place.c * a + place.d * c
    transform.d = place.c * b + place.d * d
    transform.tx = place.tx * a + place.ty * c + tx
    transform.ty = place.tx * b + place.ty * d + ty
    this.color = multiplyColors(this.tint, look.groupColor) + ((Math.min(alpha, 1) * 255) << 24)
  }
}

/**
 * All pictures of a movie, or all letters of a text, in one node: a fraction of what a node for each would cost. They are asked
 * for only when they are drawn, so that nothing is worked out for hidden movies.
 */
export class QuadsNode<P extends NodePart = Quad> extends ViewContainer {
  override readonly renderPipeId = 'quads'
  readonly batched = true
  owner: { writeMatrix(matrix: Matrix): void } | null = null
  moved = false
  quads: P[] = []
  /** Brings the quads up to date. */
  pose: () => void = () => {}

  constructor() {
    super({})
  }

  override updateLocalTransform(): void {
    if (!this.moved) return
    this.moved = false
    this.owner?.writeMatrix(this.localTransform)
  }

  /** Other quads, or the same in another order. */
  setQuads(quads: P[]): void {
    this.quads = quads
    const group = this.renderGroup ?? this.parentRenderGroup
    if (group) group.structureDidChange = true
  }

  /** The pose is no longer right. */
  poseChanged(): void {
    this.onViewUpdate()
  }

  protected override updateBounds(): void {
    this.pose()
    const { _bounds: bounds } = this
    bounds.clear()
    for (const { alpha, place, bounds: rect } of this.quads)
      if (alpha > 0) bounds.addFrame(rect.minX, rect.minY, rect.maxX, rect.maxY, place)
  }
}

export class QuadsPipe implements RenderPipe<QuadsNode<NodePart>> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'quads' } as const

  constructor(private readonly renderer: Renderer) {}

  addRenderable(node: QuadsNode<NodePart>, instructions: InstructionSet): void {
    const { batch } = this.renderer.renderPipes
    const look = lookOf(node)
    node.pose()
    for (const quad of node.quads) {
      quad.blendMode = look.groupBlendMode
      quad.roundPixels = (quad.adds ? ADDS : 0) as 1
      quad.settle(look)
      batch.addToBatch(quad, instructions)
    }
  }

  updateRenderable(node: QuadsNode<NodePart>): void {
    const { quads } = node
    const look = lookOf(node)
    for (let i = 0; i < quads.length; i++) {
      const quad = quads[i]
      quad.settle(look)
      quad._batcher.updateElement(quad)
    }
  }

  /** True when the batches must be built anew: a picture comes from a sheet that they do not hold. */
  validateRenderable(node: QuadsNode<NodePart>): boolean {
    if (node.globalDisplayStatus < 7) return false
    const { quads } = node
    node.pose()
    if (quads !== node.quads) return true
    for (let i = 0; i < quads.length; i++) {
      const quad = quads[i]
      if (!quad._batcher?.checkAndUpdateTexture(quad, quad.texture)) return true
    }
    return false
  }

  destroy(): void {}
}
