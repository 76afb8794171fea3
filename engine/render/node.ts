import {
  Container,
  Graphics,
  type InstructionSet,
  Matrix,
  NineSliceSprite,
  type Renderer,
  type RenderGroup,
  type RenderLayer,
  Sprite,
  Texture,
  type ViewContainer,
} from 'pixi.js'
import { noteChange } from './changes'

/** The renderer's side of the display tree. */
export type Node = Container
export type NodeMatrix = Matrix

interface Owner {
  writeMatrix(matrix: NodeMatrix): void
}

/**
 * The nodes' own position, scale and rotation stay unused: the object that a node belongs to writes its matrix, when it
 * is drawn after a change. A node without one keeps the matrix that `placeNode` gives it.
 */
export class GroupNode extends Container {
  owner: Owner | null = null
  moved = false
  override updateLocalTransform(): void {
    if (this.moved) settle(this)
  }
}

export class SpriteNode extends Sprite {
  owner: Owner | null = null
  moved = false
  override updateLocalTransform(): void {
    if (this.moved) settle(this)
  }
  override collectRenderablesSimple(to: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    super.collectRenderablesSimple(to, renderer, layer)
    drawWithOwnLook(this)
  }
}

export class NineSliceNode extends NineSliceSprite {
  owner: Owner | null = null
  moved = false
  override updateLocalTransform(): void {
    if (this.moved) settle(this)
  }
  override collectRenderablesSimple(to: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    super.collectRenderablesSimple(to, renderer, layer)
    drawWithOwnLook(this)
  }
}

export class DrawingNode extends Graphics {
  owner: Owner | null = null
  moved = false
  override updateLocalTransform(): void {
    if (this.moved) settle(this)
  }
}

export type Look = Pick<
  Container,
  'groupAlpha' | 'groupColor' | 'groupColorAlpha' | 'groupBlendMode' | 'groupTransform'
>

const PLAIN: Look = {
  groupAlpha: 1,
  groupColor: 0xffffff,
  groupColorAlpha: 0xffffffff,
  groupBlendMode: 'normal',
  groupTransform: Matrix.IDENTITY,
}

/**
 * How something is drawn. What is kept as one picture goes into that plainly: shown on the screen, the picture has the look of
 * the surroundings, and would keep one that was fading in just then.
 */
export const lookOf = (node: Container): Look => (node.renderGroup?.isCachedAsTexture ? PLAIN : node)

function drawWithOwnLook(node: ViewContainer): void {
  const look = lookOf(node)
  // Whatever was sent is let go of when it begins or ends to be kept, and has the node's own look by itself.
  if (look !== node) for (const screen in node._gpuData) node._gpuData[screen].renderable = look
}

type OwnNode = GroupNode | SpriteNode | NineSliceNode | DrawingNode

function settle(node: OwnNode): void {
  node.moved = false
  node.owner?.writeMatrix(node.localTransform)
}

export function ownNode(node: Node, owner: Owner): Node {
  ;(node as OwnNode).owner = owner
  return node
}

export function placeNode(
  node: Node,
  a: number,
  b: number,
  c: number,
  d: number,
  tx: number,
  ty: number,
): void {
  node.localTransform.set(a, b, c, d, tx, ty)
  nodeMoved(node)
}

/**
 * Where no other group takes them, those within would go on telling this one of their changes, though it is somebody else's
 * by then or gone.
 */
export function endGroup(node: Node): void {
  if (!node.parentRenderGroup) node.renderGroup?.removeChildren(node.children)
  node.disableRenderGroup()
}

/** The node has to be placed anew before it is drawn. */
export function nodeMoved(node: Node): void {
  ;(node as OwnNode).moved = true
  noteNode(node)
}

/** Farther steps would leave their rounding behind, and none that is no number could ever be taken back. */
const longestStep = 1e6

/**
 * It only stands elsewhere in its parent, as most that moves does. With nothing else new it is drawn there at once: crowds
 * would spend more time on being noted, looked for in the tree and worked out anew.
 */
export function nodeShifted(node: Node, x: number, y: number): void {
  ;(node as OwnNode).moved = true
  const { parent, parentRenderGroup: group } = node
  const isKnown = !node.didChange && parent && group && !group.structureDidChange && !isKept(group)
  if (!isKnown || !(Math.abs(x) < longestStep && Math.abs(y) < longestStep)) {
    noteNode(node)
    return
  }
  if (parent.renderGroup) carry(node, group, x, y)
  else {
    const { a, b, c, d } = parent.relativeGroupTransform
    carry(node, group, a * x + c * y, b * x + d * y)
  }
  noteChange()
}

function carry(node: Node, group: RenderGroup, x: number, y: number): void {
  const place = node.relativeGroupTransform
  place.tx += x
  place.ty += y
  // What lies in a group of its own counts from there.
  if (node.renderGroup) return
  if (node.allowChildren) {
    const { children } = node
    // Those with news are worked out anew from here.
    for (let i = 0; i < children.length; i++) if (!children[i].didChange) carry(children[i], group, x, y)
  }
  const picture = node as SpriteNode
  if (picture.renderPipeId && !picture.didViewUpdate) group.updateRenderable(picture)
}

/** Drawn as one picture, which has to learn of changes inside. */
function isKept(group: RenderGroup): boolean {
  for (let each = group; each; each = each.renderGroupParent) if (each.isCachedAsTexture) return true
  return false
}

function noteNode(node: Node): void {
  if (node.didChange) return
  node.didChange = true
  node.parentRenderGroup?.onChildUpdate(node)
}

/** Same order as the display tree; masks and clips of the parent stand behind its children. */
export function insertNode(parent: Node, child: Node, index: number): void {
  parent.addChildAt(child, index)
}

export function removeNode(parent: Node, child: Node): void {
  if (child.parent === parent) parent.removeChild(child)
}

export function moveNode(parent: Node, from: number, to: number): void {
  const { children } = parent
  const child = children[from]
  if (from < to) children.copyWithin(from, from + 1, to + 1)
  else children.copyWithin(to + 1, to, from)
  children[to] = child
  const group = parent.renderGroup ?? parent.parentRenderGroup
  if (group) group.structureDidChange = true
}

/** A white rectangle, for clips and plain fills. */
export function newQuad(): SpriteNode {
  return new SpriteNode(Texture.WHITE)
}
