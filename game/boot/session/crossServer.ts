import { errorHandler } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import { NetError } from '../../../framework/net/netError'
import type { Reply } from '../../../framework/net/request'
import { getSocket, type Socket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { screens } from '../../core/session/ports'
import { CrossHeartbeatHook } from './crossHeartbeatHook'
import { CrossSocketHook } from './crossSocketHook'
import { type CrossTarget, crossAddress } from './crossTarget'
import { sessionPorts } from './ports'

/** One connection to a cross server; targets on the same server share it. */
interface CrossSession {
  socket: Socket
  hook: CrossSocketHook
}

const sessions = new Map<string, CrossSession>()
const retryMs = 1000
const triesBeforePrompt = 3

let failures = 0
let prompting = false
/** Raised when all sessions end. */
let era = 0

export async function enterCrossServer(target: CrossTarget): Promise<void> {
  const address = crossAddress(target)
  if (!address) throw new NetError(netStatus.illegalUrl)
  const { url, token } = address
  const { hook, socket } = sessions.get(url) ?? openSession(url)
  hook.token = token
  await (hook.hasEntered ? hook.reenter() : hook.enter(url))
  if (!socket.hasMessage('*')) sessionPorts.registerPushes(socket)
}

export async function leaveCrossServer(target: CrossTarget): Promise<void> {
  const session = sessions.get(urlOf(target))
  if (session) await session.hook.leave()
  else console.warn('没有可离开的跨服连接', target)
}

export function getCrossSocket(target: CrossTarget): Socket {
  return getSocket(urlOf(target))
}

export function isCrossConnected(target: CrossTarget): boolean {
  return !!sessions.get(urlOf(target))?.socket.connected
}

/**
 * A request that waits for a lost connection. After the third try in a row the player is told, and the request stays
 * open: whoever asked is no longer on the screen.
 */
export async function crossRequest<T = any>(
  target: CrossTarget,
  route: string,
  p: Record<string, unknown> = {},
): Promise<(T & Reply) | undefined> {
  if (isCrossConnected(target)) {
    failures = 0
    try {
      return await getCrossSocket(target).request<T>({ route, p })
    } catch (error) {
      errorHandler(error)
      return undefined
    }
  }
  if (++failures >= triesBeforePrompt) {
    crossOfflinePrompt()
    return new Promise(() => {})
  }
  const waitingIn = era
  await functions.delay(retryMs)
  // What one player asked for must not be sent for the next.
  return waitingIn === era ? crossRequest<T>(target, route, p) : undefined
}

export async function crossOfflinePrompt(): Promise<void> {
  if (prompting) return
  prompting = true
  // Going on behind the question would cover it with the lock view.
  for (const { hook, socket } of sessions.values()) if (!socket.connected) hook.close()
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
  for (const { hook } of sessions.values()) hook.setAutoConnect(on)
}

export function closeCrossSockets(): void {
  for (const { hook } of sessions.values()) hook.close()
}

/** The named sockets outlive their sessions, so the hook goes too: the next session brings its own. */
export function disposeCrossSockets(): void {
  for (const { hook, socket } of sessions.values()) {
    hook.close()
    socket.removeHook(hook.type)
  }
  sessions.clear()
  era++
  failures = 0
  prompting = false
}

function openSession(url: string): CrossSession {
  const socket = getSocket(url)
  const hook = new CrossSocketHook(crossOfflinePrompt)
  socket.replaceHook(new CrossHeartbeatHook())
  socket.addHook(hook)
  const session = { socket, hook }
  sessions.set(url, session)
  return session
}

function urlOf(target: CrossTarget): string {
  return crossAddress(target)?.url ?? ''
}
