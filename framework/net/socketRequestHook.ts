import { guard } from '../../engine/events/failures'
import { callLater } from '../../engine/time/frame'
import { setInterval } from '../../engine/time/timers'
import { cache } from '../data/cache'
import { tr } from '../data/locale'
import { type NetworkEntry, type RequestOptions, type SocketEntry, tellNetworkHooks } from '../runtime/hooks'
import { netStatus } from './errorTexts'
import { FaultTolerantHook } from './faultTolerantHook'
import { isSuccess, NetError } from './netError'
import { readNumbers } from './readNumbers'
import type { RouteCall, Socket, SocketChainHook } from './socket'
import type { InnerMessage, Payload } from './socketProvider'

interface Pending extends SocketEntry {
  resolve(reply: Payload): void
  reject(error: unknown): void
  /** How many messages had come when it was sent. */
  heard: number
}

const tickMs = 1000
const ticksToLive = 5

/** Gives sent routes a number and their replies back to the caller. */
export class SocketRequestHook implements SocketChainHook {
  readonly type = 'request'

  private owner: Socket | null = null
  private paused = false
  /** Goes on counting over reconnects: an old reply must not find a new request. */
  private counter = 0
  private readonly pending = new Map<number, Pending>()
  /** Given up here, though the server may still do and answer them. */
  private readonly late = new Set<number>()
  private heard = 0
  /** The last request that was sent when one had met with silence; 0 while there is no such doubt. */
  private doubtedAt = 0

  constructor() {
    setInterval(this.tick, this, tickMs)
  }

  get socket(): Socket | null {
    return this.owner
  }

  set socket(socket: Socket | null) {
    this.owner = socket
    // A client that was brought up to date has nothing left to wait for.
    socket?.sync?.onSync(() => this.clear())
  }

  request(route: RouteCall, opts: RequestOptions = {}): Promise<Payload> {
    const reqId = ++this.counter
    route.p ??= {}
    route.p.reqId = reqId
    return new Promise((resolve, reject) => {
      const entry: Pending = { reqId, route, opts, time: ticksToLive, resolve, reject, heard: this.heard }
      this.pending.set(reqId, entry)
      tellNetworkHooks('onRequest', entry)
      this.owner!.send(route.route, route.p)
    })
  }

  onBeforeMessage(message: InnerMessage): false | undefined {
    this.heard++
    this.doubtedAt = 0
    const payload = message.d!
    if (!Object.hasOwn(payload, 'reqId')) return undefined
    if (message.sc) payload.__sc__ = message.sc
    this.response(payload)
    return false
  }

  response(reply: Payload): void {
    const reqId = reply.reqId!
    const entry = this.pending.get(reqId)
    if (!entry) {
      // The changes count up, so leaving them out would stay wrong for the session.
      if (this.late.delete(reqId)) guard(() => cache.update(reply.c))
      return
    }
    const { route, opts } = entry
    this.pending.delete(reqId)
    readNumbers(reply, 's')
    // A listener that fails is reported, and the caller still gets its answer.
    guard(() => cache.update(reply.c))
    if (opts?.cache) guard(() => cache.set(route.route, reply))
    if (isSuccess(reply.s)) {
      tellNetworkHooks('onResponse', entry, reply)
      entry.resolve(reply)
    } else {
      const error = new NetError(reply.s as number, reply.msg, reply.mp).setRoute(route.route)
      tellNetworkHooks('onError', entry, error)
      entry.reject(error)
    }
    tellNetworkHooks('onComplete', entry, reply)
    this.release(reqId)
  }

  /** True once nothing more has to wait for that request. */
  checkResponse(reqId: number): boolean {
    return !(reqId > this.counter) && !this.pending.has(reqId)
  }

  /** Whether the call went out here and still waits for its reply. */
  isPending(entry: NetworkEntry): boolean {
    return 'reqId' in entry && this.pending.get(entry.reqId) === entry
  }

  pause(): void {
    this.paused = true
  }

  resume(): void {
    this.paused = false
  }

  clear(): void {
    this.pending.clear()
    this.late.clear()
    this.counter = this.doubtedAt = 0
  }

  private tick(): void {
    if (this.paused) return
    for (const entry of [...this.pending.values()]) if (--entry.time <= 0) this.timeOut(entry)
  }

  private timeOut(entry: Pending): void {
    const { reqId, route } = entry
    this.pending.delete(reqId)
    this.late.add(reqId)
    const name = route.route
    tellNetworkHooks('onError', entry, new NetError(netStatus.timeout).setRoute(name))
    tellNetworkHooks('onComplete', entry)
    const text = tr('common@timeout', { route: name })
    entry.reject(
      new NetError(
        netStatus.requestTimeout,
        text === 'common@timeout' ? `socket timeout ${name}` : text,
      ).setRoute(name),
    )
    this.owner!.doSync()
    this.release(reqId)
    if (entry.heard === this.heard) this.doubt(reqId)
  }

  /** One answer may be lost. A second request that meets with silence tells of a connection that leads nowhere. */
  private doubt(reqId: number): void {
    if (!this.doubtedAt) this.doubtedAt = this.counter
    else if (reqId > this.doubtedAt) this.owner!.hook('onSilence')
  }

  private release(reqId: number): void {
    const waiting = this.owner?.getHookByType(FaultTolerantHook)
    if (waiting?.hasCache(reqId)) callLater(waiting.checkDep, waiting, reqId)
  }
}
