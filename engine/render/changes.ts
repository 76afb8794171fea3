import type { RenderGroup } from 'pixi.js'

/**
 * What was drawn stands until something changes, so most frames of a quiet screen need no drawing. The renderer itself
 * notes all changes of the tree; those of pictures and filters are noted here.
 */
let changed = true

/** Work kept until just before drawing, so that it is done once for a whole frame. */
export const beforeDrawing = new Set<() => void>()

export function noteChange(): void {
  changed = true
}

/** Whether the stage looks different since the last call. */
export function takeChanges(stage: RenderGroup | null): boolean {
  const any = changed || !stage || changedInside(stage)
  changed = false
  return any
}

function changedInside(group: RenderGroup): boolean {
  if (group.structureDidChange || group.childrenRenderablesToUpdate.index > 0) return true
  for (const depth in group.childrenToUpdate) if (group.childrenToUpdate[depth].index > 0) return true
  return group.renderGroupChildren.some(changedInside)
}

const hasSize = ({ worldTransform: { a, b, c, d } }: RenderGroup): boolean => a * d !== b * c

/**
 * Nodes kept as pictures are drawn anew where something inside changed, or all of them, and those that had no size on the
 * screen the last time: filters leave these out.
 */
export function refreshPictures(group: RenderGroup, all = false): void {
  if (group.isCachedAsTexture && (all || changedInside(group) || !hasSize(group))) group.updateCacheTexture()
  for (const inner of group.renderGroupChildren) refreshPictures(inner, all)
}
