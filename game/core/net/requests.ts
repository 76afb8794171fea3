/**
 * Ways to ask the server, which differ in what becomes of failures. What it answers is known by the route's name.
 *
 * - `socketRequest`: nearly always. It waits for a lost connection, and shows what was refused.
 * - `paidRequest`: whatever costs something, or is won once; `lockedRequest`, if the player is to see first what it was for.
 * - `cachedRequest`: what is kept, and follows by itself from then on; `mergedRequest`, if several may ask at once.
 * - `sendIfConnected`: for exits and badges, on which nobody waits.
 * - `patientRequest`: as the first, but what was refused is the caller's business; `directRequest` does not even wait.
 * - `retryRequest`: while the game starts; `guideReq`, where a guide cannot go on without an answer.
 */

import { type CacheKey, cache, getRoute } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import type { NetError } from '../../../framework/net/netError'
import { getSocket } from '../../../framework/net/socket'
import { functions } from '../../../framework/runtime/functions'
import type { RequestOptions } from '../../../framework/runtime/hooks'
import { objects } from '../../../framework/runtime/objects'
import { session } from '../session/currentSession'
import { tellEnd } from '../session/lastWord'
import { isInSession, onSessionEnd, whileInSession } from '../session/onSessionEnd'
import { isOver } from '../time/gameDay'
import type { AnswerTo, Asked } from './replies'

type Params = Record<string, unknown>

/** A reply, or what became of the error: true when the session ended over it. Test it with `isReply`. */
export type Outcome<A> = AnswerTo<A> | boolean

/** What became of a payment without an answer: nothing was paid, or nobody knows. The player has heard of it. */
export type Unpaid = 'refused' | 'unknown'

export function isReply<T>(outcome: T | Unpaid | boolean | null | undefined): outcome is T {
  return typeof outcome === 'object' && outcome !== null
}

const retryMs = 1000
/** Attempts in a row, over all callers, that may find the socket closed. */
const patience = 3

let closedAttempts = 0

const merging = new Map<string, Promise<unknown>>()
/** Actions that wait for their answer. */
const underWay = new Set<object>()
/** What brought a block, and what of the answer it is: some bring several. */
type Source = [route: string, p?: Params, part?: (reply: any) => unknown]
/** Those of the blocks that the player has asked for, by their keys. */
const sources = new Map<string, Source>()

onSessionEnd(() => {
  closedAttempts = 0
  merging.clear()
  // Those of a player who has left never come to their end.
  underWay.clear()
  sources.clear()
})

/**
 * After its own restart a server no longer knows which blocks it has to tell changes of. The player has not asked, so he
 * does not hear of refusals.
 */
export function askCachedAgain(): void {
  for (const [key, source] of sources) {
    const [route, p, part = (reply) => reply] = source
    // Nobody else may wait for these: whoever does is told of refusals.
    merged(`again ${nameOf(route, p)}`, () => retryRequest(route, { p, retryCount: 3, retryTime: retryMs }))
      .then((reply) => keepBlock(key, part(reply), ...source))
      .catch(console.warn)
  }
}

/** Puts an answer, or a part of it, into the cache, to be asked for again in time of need. */
export function keepBlock(key: CacheKey, block: unknown, ...source: Source): void {
  sources.set(getRoute(key), source)
  // Merged callers all come with the same reply.
  if (cache.get(key) !== block) cache.set(key, block)
}

/**
 * The ordinary request. Errors are shown and never thrown; while the socket is down it waits and tries again. Once the
 * player has left, the caller never goes on.
 */
export async function socketRequest<A>(route: Asked<A>, p: Params = {}): Promise<Outcome<A>> {
  return outcomeOf(await ask<A>(route, p))
}

/** Of an answer that never came the player hears nothing here: whoever cannot do without it tells him. */
const SILENCE = Symbol('silence')

type Heard<A> = Outcome<A> | typeof SILENCE

async function ask<A>(route: Asked<A>, p?: Params): Promise<Heard<A>> {
  try {
    return await patientRequest<A>(route, p)
  } catch (error) {
    const isOver = errorHandler(error)
    return (error as NetError | undefined)?.status === netStatus.requestTimeout ? SILENCE : isOver
  }
}

const outcomeOf = <A>(heard: Heard<A>): Outcome<A> => (heard === SILENCE ? false : heard)

/** The same, but what comes of it is the caller's: refusals reach him, and nothing is shown. */
export async function patientRequest<A>(route: Asked<A>, p: Params = {}): Promise<AnswerTo<A>> {
  console.log('--socket--', route)
  if (isConnected()) {
    closedAttempts = 0
    return directRequest<A>(route, p)
  }
  // While the connection comes back by itself, telling the player is its own business.
  if (isInSession() && !session.current?.isComingBack && ++closedAttempts >= patience)
    session.showDisconnect(false)
  await pause(retryMs)
  return patientRequest<A>(route, p)
}

/** Asks once: refusals reach the caller, and nothing is shown. Nothing goes out for players who have left. */
export function directRequest<A>(
  route: Asked<A>,
  p: Params = {},
  ...options: [RequestOptions?]
): Promise<AnswerTo<A>> {
  return isInSession()
    ? whileInSession(getSocket().request<AnswerTo<A>>({ route, p }, ...options))
    : new Promise(() => {})
}

export { socketRequest as serverRequest }

/** Whether a request would go out at once, and not wait for the connection. */
export const isConnected = (): boolean => getSocket().connected && !session.current?.isComingBack

/**
 * For exits and badges, on which nobody waits: nothing goes out while the connection is down, and neither a failure nor
 * that it takes its time is shown.
 */
export async function sendIfConnected<A>(route: Asked<A>, p: Params = {}): Promise<AnswerTo<A> | undefined> {
  if (!isConnected()) return undefined
  return directRequest<A>(route, p, { mask: false }).catch((error) => void console.warn(route, error))
}

/** Drops taps while what the first one began is under way: nothing is bought, used or paid twice. */
export function singly<A extends unknown[]>(act: (...args: A) => Promise<unknown>): (...args: A) => void {
  return (...args) => {
    if (underWay.has(act)) return
    underWay.add(act)
    const run = async () => act(...args)
    void run().finally(() => underWay.delete(act))
  }
}

/** The same deed however often it is asked for: the server does once what carries one number, and answers it the same. */
export function asOne(p: Params): Params {
  return { ...p, once: Math.floor(Math.random() * 1e15) }
}

/** For steps of a guide that must not go on without an answer: in the end the player has to begin anew. */
export async function guideReq<A>(route: Asked<A>, p: Params = {}): Promise<AnswerTo<A>> {
  console.log('--socket--这是一个guideReq')
  try {
    return await persist<A>(route, asOne(p), 2, 100)
  } catch (error) {
    beginAnew()
    throw error
  }
}

/** A guide that waits for an answer in vain cannot go on. */
export function beginAnew(): void {
  void tellEnd({ text: 'main@disconnect' }, () => session.reload())
}

interface RetryOptions {
  retryCount?: number
  /** Milliseconds between the attempts. */
  retryTime?: number
  p?: Params
}

/** Fails with the last error and shows nothing. */
export function retryRequest<A>(route: Asked<A>, options: RetryOptions = {}): Promise<AnswerTo<A>> {
  console.log('--socket--这是一个retryRequest')
  return persist<A>(route, options.p ?? {}, options.retryCount || 1, options.retryTime || 100)
}

async function persist<A>(route: Asked<A>, p: Params, retries: number, ms: number): Promise<AnswerTo<A>> {
  for (let left = retries; ; left--) {
    let failure: unknown
    try {
      const reply = await directRequest<A>(route, p)
      if (reply) return reply
    } catch (error) {
      failure = error
    }
    if (left <= 0) throw failure
    await pause(ms)
  }
}

/** Equal requests under way at the same time are one. */
export async function mergedRequest<A>(route: Asked<A>, p?: Params): Promise<Outcome<A>> {
  return outcomeOf(await askOnce<A>(route, p))
}

const askOnce = <A>(route: Asked<A>, p?: Params): Promise<Heard<A>> =>
  merged(nameOf(route, p), () => ask<A>(route, p))

const nameOf = (route: string, p?: Params) => (p ? `${route}_${objects.obj2query(p)}` : route)

/** Whoever asks while others wait for the same gets their answer. */
export function merged<T>(key: string, ask: () => Promise<T>): Promise<T> {
  // What nobody asks for is never answered, so the next player must not wait for it.
  if (!isInSession()) return ask()
  const known = merging.get(key) as Promise<T> | undefined
  if (known) return known
  const request = ask().finally(() => {
    if (merging.get(key) === request) merging.delete(key)
  })
  merging.set(key, request)
  return request
}

/** The cached block, or the server's answer, which then is the block. The test tells whether a block is too old. */
export async function cachedRequest<A>(
  route: Asked<A>,
  key: CacheKey,
  invalid?: ((block: AnswerTo<A>) => unknown) | null,
  p?: Params,
): Promise<AnswerTo<A>> {
  if (cache.has(key) && !invalid?.(cache.get(key))) return cache.get(key)
  return keep(key, await askOnce<A>(route, p), route, p)
}

/** The same for blocks that say themselves, in `ext`, how long they are good. */
export function expiringCachedRequest<A>(
  route: Asked<A>,
  key: CacheKey,
  p?: Params,
): Promise<AnswerTo<A> & { ext?: number }> {
  const endOf = (block: object) => (block as { ext?: number }).ext || Number.POSITIVE_INFINITY
  return cachedRequest<A>(route, key, (block) => isOver(endOf(block)), p)
}

/** Always asks. The third argument stands where `cachedRequest` has its test. */
export async function requestAndCache<A>(
  route: Asked<A>,
  key: CacheKey,
  _invalid?: unknown,
  p?: Params,
): Promise<AnswerTo<A>> {
  return keep(key, await ask<A>(route, p), route, p)
}

/** A block that did not come. The player knows why, unless there was no answer at all. */
export interface BlockLost {
  err: 400
  isUnanswered?: true
}

function keep<A>(key: CacheKey, heard: Heard<A>, route: string, p?: Params): AnswerTo<A> {
  if (heard === SILENCE) throw { err: 400, isUnanswered: true } satisfies BlockLost
  if (!isReply(heard)) throw { err: 400 } satisfies BlockLost
  keepBlock(key, heard, route, p)
  return heard
}

function pause(ms: number): Promise<void> {
  return whileInSession(functions.delay(ms))
}
