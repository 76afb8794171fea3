import type { DisplayObject } from '../../../engine/display/displayObject'
import type { FightHeadBase } from './fightHeadBase'

type HeadClass<H extends FightHeadBase = FightHeadBase> = new () => H

/** Kinds of heads by their names; they put themselves here, so that their base needs none of them. */
export const headKinds: Record<string, HeadClass> = {}

export function create<H extends FightHeadBase>(Kind?: HeadClass<H>): H {
  return new (Kind ?? (headKinds.FightHead as HeadClass<H>))()
}

export function recycle(head: FightHeadBase): void {
  head.reset()
}

export function destroyDelay(_kind: string, _ms: number): void {}
export function destroy(_Kind: HeadClass): void {}
export function mergeDispose(_object: DisplayObject): void {}
