import { BatchableSprite, BigPool, RenderGroup } from 'pixi.js'
import type { Node } from './node'

/**
 * For measuring memory. The renderer keeps its groups, and its orders of former frames, to use them again; until then they hold
 * whatever they drew, and with it whole views that closed long ago. A running game leaves them alone: parts that changed their
 * group while hidden may still write into it.
 */
export function forgetLeftovers({ renderGroup: stage }: Node): void {
  BigPool.getPool(RenderGroup).clear()
  BigPool.getPool(BatchableSprite).clear()
  if (stage) shorten(stage)
}

function shorten({ instructionSet, renderGroupChildren }: RenderGroup): void {
  instructionSet.instructions.length = instructionSet.instructionSize
  renderGroupChildren.forEach(shorten)
}
