import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { setTimeout } from '../../../framework/runtime/timers'
import { getSessionValue } from '../../core/session/sessionValues'
import type { FightHeadBase } from './fightHeadBase'

type HeadClass<H extends FightHeadBase = FightHeadBase> = new () => H

/** Kinds of heads by their names; they put themselves here, so that their base needs none of them. */
export const headKinds: Record<string, HeadClass> = {}

const waiting: FightHeadBase[] = []
/** Until when heads of a kind are still kept, in milliseconds from the last call. */
const delays = new Map<string, number>()
let timer: ReturnType<typeof setTimeout> | null = null

export function create<H extends FightHeadBase>(Kind: HeadClass<H> = headKinds.FightHead as HeadClass<H>): H {
  // Heads that keep their parts show whether the layers change how anything looks.
  const Wanted = Number(getOption('testMerge')) === 1 ? (headKinds.FightHead as HeadClass<H>) : Kind
  const at = waiting.findIndex((head) => head instanceof Wanted)
  return at < 0 ? new Wanted() : (waiting.splice(at, 1)[0] as H)
}

export function recycle(head: FightHeadBase): void {
  if (waiting.includes(head)) return
  head.reset()
  // Whoever waited for the end of its fighter may have given it back already.
  if (head.isPoolable && keepsHeads() && !waiting.includes(head)) waiting.push(head)
}

function keepsHeads(): boolean {
  return platformPort.getPlatformInfo().name === 'zorbit' || !!getSessionValue('MergeImage')
}

export function destroy(Kind: HeadClass): void {
  waiting.splice(0, waiting.length, ...waiting.filter((head) => !(head instanceof Kind)))
}

export function destroyDelay(kind: string, ms: number): void {
  timer?.dispose()
  timer = null
  if (ms > 0) delays.set(kind, ms)
  else delays.delete(kind)
  if (ms === 0 && headKinds[kind]) destroy(headKinds[kind])
  const [next] = [...delays].sort(([, a], [, b]) => a - b)
  if (next) timer = setTimeout(destroyDelay, null, next[1], null, next[0], 0)
}

type Merged = DisplayObject & { mergeDispose?: (() => void) | null }

export function mergeDispose(object: Merged): void {
  const { mergeDispose: end } = object
  if (end) {
    object.mergeDispose = null
    end()
  }
  if (object instanceof DisplayContainer) for (const child of [...object.children]) mergeDispose(child)
}
