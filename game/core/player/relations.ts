import { now } from '../../../engine/time/clock'
import { cache } from '../../../framework/data/cache'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { CoreEvents } from '../const/events'
import { getBlock } from '../net/getBlock'
import { isReply, keepBlock, mergedRequest, socketRequest } from '../net/requests'
import { onSessionEnd } from '../session/onSessionEnd'
import { serverNow } from '../time/serverClock'

const blackKey = 'Friend.getBlackList'
const enemyKey = 'Enemy.getList'

interface BlackList {
  l: { uId: number }[]
  /** The ids alone, and when they were taken. */
  il: number[]
  v: number
}

let blackLoad: Promise<void> | null = null
let heldBlack: Disposable[] = []

/** False until the list has come; from then on the callback is called at once. */
export function isBlacklisted(id: number, callback?: () => void): boolean {
  const ids: number[] | undefined = cache.get(blackKey, 'il')
  if (!ids) {
    void loadBlacklist(callback)
    return false
  }
  callback?.()
  return ids.includes(id)
}

/** Resolves when the chat knows whose words to leave out, and also when it never will. */
export function prepareChat(): Promise<void> {
  if (!cache.get(blackKey, 'il')) return loadBlacklist()
  return blackLoad ?? Promise.resolve()
}

function loadBlacklist(callback?: () => void): Promise<void> {
  const empty = { l: cache.get(blackKey, 'l', []), il: [] }
  // Whoever asks meanwhile gets an answer without another request.
  cache.set(blackKey, empty)
  const rebuild = (list?: BlackList['l'] | null) => {
    const l = list ?? []
    keepBlock(blackKey, { l, il: l.map(({ uId }) => uId), v: now() } satisfies BlackList, 'f.c')
    put(CoreEvents.on_update_blacklist)
    callback?.()
  }
  heldBlack = dispose(heldBlack)
  cache.onChange(blackKey, () => rebuild(cache.get(blackKey, 'l')), null, heldBlack)
  // Whoever stores the server's answer himself has the list alone.
  cache.onCache(blackKey, (list: BlackList) => list.il || rebuild(list.l), null, heldBlack)
  blackLoad = socketRequest('f.c').then((reply) => {
    blackLoad = null
    if (isReply(reply)) rebuild(reply.l)
    // Nobody would count as blocked for the rest of the session.
    else if (cache.get(blackKey) === empty) cache.reset(blackKey)
  })
  return blackLoad
}

let enemyIds: number[] | null = null
let heldEnemies: Disposable[] = []
let enemyTimer: Disposable | null = null

/** One list for the whole session, which follows the server's. */
export function getEnemyIds(): readonly number[] {
  if (enemyIds) return enemyIds
  enemyIds = []
  cache.onCache(enemyKey, updateEnemies, null, heldEnemies)
  cache.onChange(enemyKey, updateEnemies, null, heldEnemies)
  void fetchEnemies()
  return enemyIds
}

/** Whoever asks for them at the same moment gets the same answer. */
export async function fetchEnemies(): Promise<void> {
  const reply = await mergedRequest('uem.c')
  if (isReply(reply)) keepBlock(enemyKey, reply, 'uem.c')
}

function updateEnemies(): void {
  const enemies = getBlock(enemyKey)?.l ?? []
  enemyIds!.splice(0, Infinity, ...enemies.map(({ uId }) => uId))
  put(CoreEvents.onUpDateEnemyIds)
  enemyTimer?.dispose()
  enemyTimer = null
  const time = serverNow()
  // An entry changes at its time.
  const next = Math.min(...enemies.map(({ tl }) => tl).filter((change) => change > time))
  if (next < Infinity) enemyTimer = setTimeout(fetchEnemies, null, (next - time + 1) * 1000)
}

onSessionEnd(() => {
  heldBlack = dispose(heldBlack)
  heldEnemies = dispose(heldEnemies)
  enemyTimer?.dispose()
  enemyTimer = blackLoad = enemyIds = null
  cache.reset(blackKey)
})
