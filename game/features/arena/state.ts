import { cache } from '../../../framework/data/cache'
import type { Disposable } from '../../../framework/runtime/disposable'
import { ActivityManager } from '../../core/activity/activityManager'
import { getBlock } from '../../core/net/getBlock'
import { screens } from '../../core/session/screens'
import type { ArenaNews, ArenaRecord } from '../../shared/arena'

/** The ladder of the own server, or the one that several share for some days. */
export type ArenaMode = 'local' | 'cross'

/** Where the player stands. Who plays between servers is told of them, and of the round's times. */
interface ArenaInfo extends ArenaRecord {
  servers?: number[]
  start?: number
  end?: number
}

let mode: ArenaMode = 'local'

export const getArenaMode = (): ArenaMode => mode

/** Holds for every view of the arena until the next one is opened. */
export function setArenaMode(next: ArenaMode): void {
  mode = next
}

export function getArenaInfo(): ArenaInfo | undefined {
  return mode === 'local'
    ? getBlock('NewArena.getInfo')
    : (ActivityManager.getActivity('crossArena') as ArenaInfo | undefined)
}

export function onArenaInfoChange(callback: () => void, context?: unknown): Disposable {
  return cache.onChange(mode === 'local' ? 'NewArena.getInfo' : 'Activity.getList', callback, context)
}

/** Answers come late: who has left it is to see none of them. */
export const isInArena = (): boolean => screens.isOpen('ArenaPanel')

/** What everybody talks about there, once it was asked for. */
export const getArenaAreaCache = (): { l: ArenaNews[] } | undefined =>
  cache.get(mode === 'local' ? 'ArenaArea.getList' : 'CrossArenaArea.getList')
