import { Container, Graphics, type Matrix, NineSliceSprite, Sprite, Texture } from 'pixi.js'

/**
 * The renderer's side of the display tree. Placements are computed by the display objects and written here as finished
 * matrices; the nodes' own position, scale and rotation stay unused, so their step that would derive a matrix from
 * them is switched off.
 */
export type Node = Container

export class GroupNode extends Container {
  override updateLocalTransform(): void {}
}

export class SpriteNode extends Sprite {
  override updateLocalTransform(): void {}
}

export class NineSliceNode extends NineSliceSprite {
  override updateLocalTransform(): void {}
}

export class DrawingNode extends Graphics {
  override updateLocalTransform(): void {}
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
  const matrix = node.localTransform as Matrix
  matrix.a = a
  matrix.b = b
  matrix.c = c
  matrix.d = d
  matrix.tx = tx
  matrix.ty = ty
  nodeMoved(node)
}

/** Call after writing to a node's matrix. */
export function nodeMoved(node: Node): void {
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
