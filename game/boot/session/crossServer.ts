import { errorHandler } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import { NetError } from '../../../framework/net/netError'
import { getSocket, type Socket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import type { AnswerTo, Asked } from '../../core/net/replies'
import { isInSession, whileInSession } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { CrossStay } from './crossStay'
import { type CrossTarget, crossAddress } from './crossTarget'
import { sessionPorts } from './sessionPorts'

/** By address: places on the same server share one stay. */
const stays = new Map<string, CrossStay>()
/** The lists of servers change while a player is somewhere, who then still has to find the way out. */
const entered = new Map<string, string>()

const retryMs = 1000
const triesBeforePrompt = 3

let failures = 0
let prompting = false

export async function enterCrossServer(target: CrossTarget): Promise<void> {
  const address = crossAddress(target)
  if (!address) throw new NetError(netStatus.illegalUrl)
  const { url, token } = address
  const known = stays.get(url)
  const stay = known?.isAlive ? known : beginStay(url, token)
  stay.token = token
  entered.set(keyOf(target), url)
  await whileInSession(stay.enter(url))
  const socket = getSocket(url)
  if (!socket.hasMessage('*')) sessionPorts.registerPushes(socket)
}

export async function leaveCrossServer(target: CrossTarget): Promise<void> {
  const stay = stays.get(urlOf(target))
  entered.delete(keyOf(target))
  if (stay) await whileInSession(stay.leave())
  else console.warn('没有可离开的跨服连接', target)
}

export function getCrossSocket(target: CrossTarget): Socket {
  return getSocket(urlOf(target))
}

export function isCrossConnected(target: CrossTarget): boolean {
  return stays.has(urlOf(target)) && getCrossSocket(target).connected
}

/** The player had been there, and the connection did not come back. */
export function isCrossServerLost(target: CrossTarget): boolean {
  return stays.get(urlOf(target))?.isAlive === false
}

/** What fails is shown, and answers nothing. */
export function crossRequest<A>(
  target: CrossTarget,
  route: Asked<A>,
  p: Record<string, unknown> = {},
): Promise<AnswerTo<A> | undefined> {
  return patientCrossRequest<A>(target, route, p).catch((error) => void errorHandler(error))
}

/**
 * A request that waits for a lost connection. After the third try in a row the player is told, and the request stays
 * open: whoever asked is no longer on the screen.
 */
export async function patientCrossRequest<A>(
  target: CrossTarget,
  route: Asked<A>,
  p: Record<string, unknown> = {},
): Promise<AnswerTo<A>> {
  if (isCrossConnected(target)) {
    failures = 0
    return whileInSession(getCrossSocket(target).request<AnswerTo<A>>({ route, p }))
  }
  if (++failures >= triesBeforePrompt) {
    void crossOfflinePrompt()
    return new Promise(() => {})
  }
  await whileInSession(functions.delay(retryMs))
  return patientCrossRequest<A>(target, route, p)
}

export async function crossOfflinePrompt(): Promise<void> {
  if (prompting || !isInSession()) return
  prompting = true
  // Going on behind the question would cover it with the lock view.
  for (const [url, stay] of stays) if (!getSocket(url).connected) stay.end()
  screens.hideLock()
  put('cross_offline')
  sessionPorts.leaveBattle()
  await screens.confirm({
    title: 'common@tip',
    text: 'common@reconnect',
    yes: 'common@ok',
    no: '',
    showClose: false,
  })
  failures = 0
  prompting = false
}

export function setCrossAutoConnect(on: boolean): void {
  for (const stay of stays.values()) stay.setAutoConnect(on)
}

export function closeCrossSockets(): void {
  for (const stay of stays.values()) void stay.leave()
}

export function disposeCrossSockets(): void {
  for (const stay of stays.values()) stay.end()
  stays.clear()
  entered.clear()
  failures = 0
  prompting = false
}

function beginStay(url: string, token: string): CrossStay {
  const stay = new CrossStay(url, token, crossOfflinePrompt)
  stays.set(url, stay)
  return stay
}

function keyOf({ type, cId }: CrossTarget): string {
  return `${type}_${cId}`
}

function urlOf(target: CrossTarget): string {
  return entered.get(keyOf(target)) ?? crossAddress(target)?.url ?? ''
}
