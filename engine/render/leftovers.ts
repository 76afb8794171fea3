import { BatchableSprite, BigPool, RenderGroup } from 'pixi.js'

/**
 * The renderer keeps its groups, and its orders of former frames, to use them again. Until then they hold whatever they
 * drew, and with it whole views that closed long ago.
 */
export function forgetLeftovers(stage?: RenderGroup | null): void {
  BigPool.getPool(RenderGroup).clear()
  BigPool.getPool(BatchableSprite).clear()
  if (stage) shorten(stage)
}

function shorten({ instructionSet, renderGroupChildren }: RenderGroup): void {
  instructionSet.instructions.length = instructionSet.instructionSize
  renderGroupChildren.forEach(shorten)
}
