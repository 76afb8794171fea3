import { AlphaMask, ColorMatrixFilter, type Filter, StencilMask, ViewContainer } from 'pixi.js'
import { blurResolution, SoftBlur } from './blur'
import { noteChange } from './changes'
import { DrawingNode, endGroup, type GroupNode, type Node, newQuad, placeNode, type SpriteNode } from './node'

export type NodeFilter = Filter

export function newColourFilter(matrix: number[]): NodeFilter {
  const filter = new ColorMatrixFilter({ resolution: 'inherit', antialias: 'inherit' })
  filter.matrix = matrix as ColorMatrixFilter['matrix']
  return filter
}

export function setColourMatrix(filter: NodeFilter, matrix: number[]): void {
  ;(filter as ColorMatrixFilter).matrix = matrix as ColorMatrixFilter['matrix']
  noteChange()
}

export function newBlurFilter(x: number, y: number): NodeFilter {
  return new SoftBlur(x, y)
}

/** A rectangle that limits what a node and its children show. */
export class ClipEffect {
  private readonly quad: SpriteNode = newQuad()
  private readonly effect = new StencilMask({ mask: this.quad })
  private isOn = false

  constructor(private readonly node: Node) {
    node.allowChildren = true
    node.on('childAdded', this.follow, this)
    node.on('childRemoved', this.follow, this)
    this.follow()
  }

  setTo(x: number, y: number, width: number, height: number): void {
    placeNode(this.quad, Math.max(0, width), 0, 0, Math.max(0, height), x, y)
  }

  remove(): void {
    this.node.off('childAdded', this.follow, this)
    this.node.off('childRemoved', this.follow, this)
    this.turn(false)
    this.quad.destroy()
  }

  /** Around an empty list it would part the draw calls for nothing. */
  private follow(): void {
    const { node, quad } = this
    this.turn(node instanceof ViewContainer || node.children.some((child) => child !== quad))
  }

  private turn(on: boolean): void {
    if (on === this.isOn) return
    this.isOn = on
    const { node, quad, effect } = this
    if (on) {
      node.addChild(quad)
      node.addEffect(effect)
    } else {
      node.removeEffect(effect)
      node.removeChild(quad)
    }
  }
}

/**
 * Shows a node only where another one is drawn. Drawn shapes cut with hard edges, which costs little; pictures, and
 * groups that contain them, count by their opacity.
 */
export class MaskEffect {
  private readonly effect: StencilMask | AlphaMask

  constructor(
    private readonly node: Node,
    readonly mask: Node,
  ) {
    this.effect = mask instanceof DrawingNode ? new StencilMask({ mask }) : new AlphaMask({ mask })
    node.allowChildren = true
    ;(node as GroupNode)._maskOptions = { inverse: false, channel: 'alpha' }
    node.addEffect(this.effect)
  }

  remove(): void {
    this.node.removeEffect(this.effect)
    this.effect.reset()
    this.mask.includeInBuild = true
    this.mask.renderable = true
  }
}

/**
 * What comes and goes within the node no longer has the renderer go through everything else as well. It costs a draw call,
 * and is for few nodes with busy children.
 */
export function drawApart(node: Node, apart: boolean): void {
  if (apart) node.enableRenderGroup()
  else if (!node.isCachedAsTexture) endGroup(node)
}

/** Keeps what a node shows as one picture, which is drawn anew after changes inside. What is blurred needs few pixels. */
export function keepPicture(node: Node, keep: boolean, blurred: boolean): void {
  if (keep) node.cacheAsTexture(blurred ? { resolution: blurResolution } : true)
  else endGroup(node)
  // A single picture was sent to the graphics card with its old way to the screen.
  if (node instanceof ViewContainer) node.unload()
}
