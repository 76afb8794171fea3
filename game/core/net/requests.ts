import { type CacheKey, cache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import type { Reply } from '../../../framework/net/request'
import { getSocket } from '../../../framework/net/socket'
import { functions } from '../../../framework/runtime/functions'
import { objects } from '../../../framework/runtime/objects'
import { singleton } from '../../../framework/runtime/singleton'
import { getUserField } from '../player/userField'
import { UserInfoService } from '../player/userInfoService'
import { onSessionEnd, sessions } from '../session/onSessionEnd'
import { screens, session } from '../session/ports'
import { isOver } from '../time/gameDay'
import { serverNow } from '../time/serverClock'

type Params = Record<string, unknown>

/** A reply, or what became of the error: true when the session ended over it. Test it with `isReply`. */
export type Outcome<T = any> = (T & Reply) | boolean

export function isReply<T>(outcome: T | boolean | null | undefined): outcome is T {
  return typeof outcome === 'object' && outcome !== null
}

const retryMs = 1000
/** Attempts in a row, over all callers, that may find the socket closed. */
const patience = 3

let closedAttempts = 0
let prompted = false

/** What callers wait for; nothing of it may reach into the next player's session. */
const waiting = new Set<() => void>()
const merging = new Map<string, Promise<Outcome>>()

onSessionEnd(() => {
  merging.clear()
  for (const end of [...waiting]) end()
})

/** The ordinary request. Errors are shown and never thrown; while the socket is down it waits and tries again. */
export async function socketRequest<T = any>(route: string, p: Params = {}): Promise<Outcome<T>> {
  console.log('--socket--', route)
  const socket = getSocket()
  if (socket.connected) {
    closedAttempts = 0
    const begun = sessions.ended
    // What is still on its way when a player leaves must reach neither the next one's data nor their screen.
    return untilSessionEnd(
      socket.request<T>({ route, p }).catch((error) => begun === sessions.ended && errorHandler(error)),
    )
  }
  if (++closedAttempts >= patience) {
    if (!prompted) session.showDisconnect(false)
    prompted = true
    // The player's answer loads the page anew.
    return new Promise(() => {})
  }
  return (await pause(retryMs)) && socketRequest<T>(route, p)
}

export { socketRequest as serverRequest }

/** For steps of a guide that must not go on without an answer: in the end the player has to begin anew. */
export async function guideReq<T = any>(route: string, p: Params = {}): Promise<T & Reply> {
  console.log('--socket--这是一个guideReq')
  const begun = sessions.ended
  try {
    return await persist<T>(route, p, 2, 100)
  } catch (error) {
    if (begun === sessions.ended) void beginAnew()
    throw error
  }
}

async function beginAnew(): Promise<void> {
  const answer = screens.confirm({ text: 'main@disconnect', yes: 'common@ok', no: '', showClose: false })
  session.current?.close()
  await answer
  await session.reload()
}

export interface RetryOptions {
  retryCount?: number
  /** Milliseconds between the attempts. */
  retryTime?: number
  p?: Params
}

/** Fails with the last error and shows nothing. */
export function retryRequest<T = any>(route: string, options: RetryOptions = {}): Promise<T & Reply> {
  console.log('--socket--这是一个retryRequest')
  return persist<T>(route, options.p ?? {}, options.retryCount || 1, options.retryTime || 100)
}

async function persist<T>(route: string, p: Params, retries: number, ms: number): Promise<T & Reply> {
  for (let left = retries; ; left--) {
    let failure: unknown
    try {
      const reply = await getSocket().request<T>({ route, p })
      if (reply) return reply
    } catch (error) {
      failure = error
    }
    if (left <= 0 || !(await pause(ms))) throw failure
  }
}

/** Equal requests under way at the same time are one. */
export function mergedRequest<T = any>(route: string, p?: Params): Promise<Outcome<T>> {
  const key = p ? `${route}_${objects.obj2query(p)}` : route
  const known = merging.get(key)
  if (known) return known
  const request = untilSessionEnd(socketRequest<T>(route, p)).finally(() => {
    if (merging.get(key) === request) merging.delete(key)
  })
  merging.set(key, request)
  return request
}

/** The cached block, or the server's answer, which then is the block. The test tells whether a block is too old. */
export async function cachedRequest<T = any>(
  route: string,
  key: CacheKey,
  invalid?: ((block: T) => unknown) | null,
  p?: Params,
): Promise<T> {
  if (cache.has(key) && !invalid?.(cache.get(key))) return cache.get(key)
  return keep(key, await mergedRequest<T>(route, p))
}

/** The same for blocks that say themselves, in `ext`, how long they are good. */
export function expiringCachedRequest<T = any>(route: string, key: CacheKey, p?: Params): Promise<T> {
  return cachedRequest<T & { ext?: number }>(route, key, ({ ext }) => ext && isOver(ext), p)
}

/** Always asks. The third argument stands where `cachedRequest` has its test. */
export async function requestAndCache<T = any>(
  route: string,
  key: CacheKey,
  _invalid?: unknown,
  p?: Params,
): Promise<T> {
  return keep(key, await socketRequest<T>(route, p))
}

function keep<T>(key: CacheKey, outcome: Outcome<T>): T {
  if (!isReply(outcome)) throw { err: 400 }
  // Merged callers all come with the same reply.
  if (cache.get(key) !== outcome) cache.set(key, outcome)
  return outcome as T
}

/** True when the player's day ended since the last sync; then nothing of the old day may be claimed any more. */
export function checkDayChange(callback?: () => unknown): boolean {
  if (!(serverNow() > getUserField('nextDayTime'))) return false
  void screens
    .confirm({ text: 'main@dataChange', no: '' })
    .then(() => singleton(UserInfoService).doSync(callback))
  return true
}

/** False when the session ended before the time was over. */
function pause(ms: number): Promise<boolean> {
  return untilSessionEnd(functions.delay(ms).then(() => true))
}

function untilSessionEnd<T>(result: Promise<T>): Promise<T | false> {
  return new Promise((resolve) => {
    const settle = (value: T | false) => {
      waiting.delete(end)
      resolve(value)
    }
    const end = () => settle(false)
    waiting.add(end)
    void result.then(settle)
  })
}
