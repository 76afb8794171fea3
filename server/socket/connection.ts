import type { RawData, WebSocket } from 'ws'
import type { Fault } from '../faults'
import type { GameHost } from '../gameHost'
import { Params } from '../params'
import { failureReply, Refusal, Status } from '../refusal'
import { routes } from '../routes'
import type { Player } from '../world/player'
import { passTime } from '../world/player'
import { settle } from '../world/settle'
import { openCipher } from './cipher'
import { decodeFrame, encodeFrame, FrameError, frameText } from './frames'

type Message = Record<string, unknown>
type Reply = Record<string, unknown>

const CLOSE_BAD_FRAME = 1007
/** Requests a client makes before it has stored its starting state. */
const beforeStored = new Set(['g.enter', 'u.b', 'u.y', 'u.c'])

/** One socket: either a player's game session, or one to a cross server beside it. */
export class Connection {
  player: Player | undefined
  private deaf = false
  private pings = 0
  private arrived: (() => void) | undefined

  constructor(
    private readonly host: GameHost,
    private readonly socket: WebSocket,
  ) {
    socket.on('message', (data: RawData, binary: boolean) => this.receive(data as Buffer, binary))
    socket.on('pong', (mark: Buffer) => {
      if (mark.toString() === String(this.pings)) this.arrived?.()
    })
    socket.on('close', () => host.leave(this))
    // What a client sends wrongly ends its socket, and that is all.
    socket.on('error', () => socket.terminate())
  }

  send(type: string, data: object, envelope: object = {}): void {
    const d = { t: type, d: data, sc: this.host.clock.seconds, ...envelope }
    this.sendFrame(encodeFrame({ type: 4, r: 'mp', d }))
  }

  /** Tells the client what changed for it by others' doing. */
  sendChanges(): void {
    const c = this.player && this.host.viewOf(this.player).changes()
    if (c) this.send('mp', { c })
    if (c) this.confirmArrival()
  }

  /**
   * Another session took this one's place. The client closes the socket by itself; closed from here it would
   * take a network failure for the reason and come back.
   */
  dismiss(msg: string): void {
    this.send('push.dropUser', { msg })
    this.player = undefined
  }

  close(): void {
    this.socket.close()
  }

  drop(): void {
    this.socket.terminate()
  }

  ignoreAll(): void {
    this.deaf = true
  }

  private receive(data: Buffer, binary: boolean): void {
    if (this.deaf) return
    try {
      if (!binary) throw new FrameError('no binary message')
      const message = decodeFrame(data)
      const plain = openCipher(message, this.host.settings.socketKey)
      if (this.host.settings.encrypt && plain === message) throw new FrameError('not enciphered')
      this.handle(plain)
    } catch (error) {
      if (!(error instanceof FrameError)) throw error
      this.host.log.add({ kind: 'event', name: 'badFrame', params: { reason: error.message } })
      this.socket.close(CLOSE_BAD_FRAME, error.message)
    }
  }

  private handle(message: Message): void {
    const { route, reqId, ...params } = message
    if (typeof route !== 'string') throw new FrameError('no route')
    const entry = this.host.log.add({ kind: 'socket', name: route, params, uId: this.player?.i.uId })
    const fault = this.host.faults.take(route)
    if (fault && this.failBefore(fault)) return
    if (route === 'g.ht') {
      this.sendFrame(encodeFrame({ type: 4, r: 'onHbt', d: { t: '', d: {} } }))
      return
    }
    const reply = fault ? (faultyReply(fault) ?? this.reply(route, params)) : this.reply(route, params)
    entry.status = reply.s as number
    if (reqId === undefined) {
      if (reply.c) this.send('mp', { c: reply.c })
      return
    }
    const frame = (): Buffer => {
      const payload = { reqId, ...reply, ...(fault?.kind === 'reply' && fault.reply) }
      return encodeFrame({ type: 4, r: 'mp', d: { t: '', d: payload, sc: this.host.clock.seconds } })
    }
    if (fault?.kind === 'delay') setTimeout(() => this.answer(frame()), fault.ms ?? 1000)
    else if (fault?.kind === 'drop') this.breakOff(frame())
    else this.answer(frame())
  }

  /** Runs the route and adds what it changed; other players hear of it too. */
  private reply(route: string, params: Message): Reply {
    let reply: Reply
    try {
      reply = { s: 0, ...this.run(route, new Params(params)) }
    } catch (error) {
      reply = failureReply(error)
    }
    if (!this.player) return reply
    settle(this.player)
    if (!beforeStored.has(route)) this.host.viewOf(this.player).markStored()
    const c = route === 'g.enter' ? undefined : this.host.viewOf(this.player).changes()
    if (c) reply.c = c
    this.host.tellOthers(this)
    return reply
  }

  private run(route: string, params: Params): object | undefined {
    if (route === 'g.enter') return this.enter(params)
    if (route === 'ctr.enter') return this.enterCross(params)
    const { host, player } = this
    if (!player) throw new Refusal(Status.loginGone, '请先登录')
    const handler = Object.hasOwn(routes, route) ? routes[route] : undefined
    if (!handler) throw new Refusal(Status.unknownRoute, '未知的请求：{route}', { route })
    passTime(player, host.clock.seconds)
    const push = (uId: number, type: string, data: object) => host.push(uId, type, data)
    const { world, clock, settings } = host
    const view = host.viewOf(player)
    return handler({ world, clock, player, params, view, base: settings.base, push })
  }

  private enter(params: Params): object {
    const account = this.host.world.accounts.bySession(params.text('hash'))
    if (!account) throw new Refusal(Status.authorisationExpired, '登录授权已过期')
    const sId = params.int('sId')
    if (!this.host.world.areas.some((area) => area.sId === sId))
      throw new Refusal(Status.failed, '区服不存在')
    params.text('ver')
    this.player = this.host.world.enter(account, sId)
    passTime(this.player, this.host.clock.seconds)
    this.host.viewOf(this.player).resume()
    this.host.arrive(this)
    return { uId: this.player.i.uId, initRole: 2 }
  }

  private enterCross(params: Params): object {
    const player = this.host.crossTokens.get(params.text('token'))
    if (!player) throw new Refusal(Status.authorisationExpired, '跨服授权已过期')
    params.text('ver')
    this.player = player
    return { uId: player.i.uId }
  }

  /** Faults that strike instead of an answer. */
  private failBefore(fault: Fault): boolean {
    if (fault.kind === 'refuse') this.socket.terminate()
    else if (fault.kind === 'close') this.socket.close()
    else if (fault.kind === 'garbage') this.sendFrame(frameText('x'))
    else if (fault.kind === 'blackHole') this.deaf = true
    else return fault.kind === 'hang'
    return true
  }

  private answer(frame: Buffer): void {
    this.sendFrame(frame)
    this.confirmArrival()
  }

  /** The answer begins, and the connection is gone. */
  private breakOff(frame: Buffer): void {
    this.socket.send(frame.subarray(0, frame.length >> 1), { fin: false }, () => this.socket.terminate())
  }

  private sendFrame(frame: Buffer): void {
    if (!this.deaf && this.socket.readyState === this.socket.OPEN) this.socket.send(frame)
  }

  /** A ping comes back only after everything before it, so its answer says that the changes arrived. */
  private confirmArrival(): void {
    if (!this.player || this.socket.readyState !== this.socket.OPEN) return
    this.arrived = this.host.viewOf(this.player).checkpoint()
    if (this.arrived) this.socket.ping(String(++this.pings))
  }
}

function faultyReply(fault: Fault): Reply | undefined {
  if (fault.kind === 'empty') return { s: 0 }
  if (fault.kind !== 'status') return undefined
  return { s: fault.status ?? Status.failed, msg: fault.msg ?? '', ...(fault.mp && { mp: fault.mp }) }
}
