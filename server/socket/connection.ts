import type { RawData, WebSocket } from 'ws'
import type { Fault } from '../faults'
import type { GameHost } from '../gameHost'
import { messageInTraditional } from '../ownWords'
import { Params } from '../params'
import { failureReply, Refusal, Status } from '../refusal'
import { crossRoutes, routes } from '../routes'
import type { Call } from '../routes/route'
import { sessionRoutes } from '../routes/session'
import { toTraditional } from '../traditional'
import { once } from '../world/once'
import type { Player } from '../world/player'
import { plain } from '../world/tracked'
import { openCipher } from './cipher'
import { decodeFrame, encodeFrame, FrameError, frameText } from './frames'

type Message = Record<string, unknown>
type Reply = Record<string, unknown>

const CLOSE_BAD_FRAME = 1007
/** Milliseconds after which a connection that takes messages and confirms none is given up. */
const LONGEST_SILENCE = 60_000
/** Who has not entered has little to say. */
const MAX_OF_STRANGERS = 4096
/** Requests that a client makes while it may still be loading its starting state. */
const whileLoading = new Set(['g.enter', 'u.b', 'u.y'])

let opened = 0

/** One socket: either a player's game session, or one to a cross server beside it. */
export class Connection {
  /** Counts up with each that was opened. */
  readonly no = ++opened
  player: Player | undefined
  /** Leads to a cross server, beside the player's game session. */
  isCross = false
  /** The script that the player reads. */
  private isTraditional = false
  /** What is new after an entry comes with the first answer, not ahead of the word that the player is in. */
  private isListening = false
  /** The answer under way promises something that a crash must not undo. */
  private keepsFirst = false
  private deaf = false
  /** Since when nothing is known to have arrived, though something went out. */
  private silentSince: number | undefined

  constructor(
    private readonly host: GameHost,
    private readonly socket: WebSocket,
    /** Host and port by which the client reached the server. */
    private readonly address: string,
  ) {
    socket.on('message', (data: RawData, binary: boolean) => this.receive(data as Buffer, binary))
    socket.on('pong', (mark: Buffer) => {
      if (mark.length) this.markArrived(mark.toString())
    })
    socket.on('close', () => host.leave(this))
    // What a client sends wrongly ends its socket, and that is all.
    socket.on('error', () => socket.terminate())
  }

  send(type: string, data: object, envelope: object = {}): void {
    const frame = this.frameOf({ t: type, d: plain(data), sc: this.host.clock.seconds, ...envelope })
    this.host.say(() => this.sendFrame(frame))
  }

  /** The same, and asks the client's machine to confirm it. */
  sendSurely(type: string, data: object, envelope?: object): void {
    this.send(type, data, envelope)
    this.host.say(() => !this.deaf && this.socket.readyState === this.socket.OPEN && this.socket.ping())
  }

  /** Tells the client what changed for it by others' doing. */
  sendChanges(): void {
    const c = this.player && this.isListening && this.host.viewOf(this.player).changes()
    if (!c) return
    this.send('mp', { c })
    this.confirmArrival()
  }

  /**
   * Another session took this one's place. The client closes the socket by itself; closed from here it would
   * take a network failure for the reason and come back.
   */
  dismiss(msg: string): void {
    this.send('push.dropUser', { msg: this.isTraditional ? toTraditional(msg) : msg })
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
      if (!this.player && data.length > MAX_OF_STRANGERS) throw new FrameError('too long for a stranger')
      const message = decodeFrame(data)
      const plain = openCipher(message, this.host.settings.socketKey)
      if (this.host.settings.encrypt && plain === message) throw new FrameError('not enciphered')
      this.handle(plain)
    } catch (error) {
      if (error instanceof FrameError) {
        this.host.log.add({ kind: 'event', name: 'badFrame', params: { reason: error.message } })
        this.socket.close(CLOSE_BAD_FRAME, error.message)
        // A fault of the server's own costs this one answer.
      } else console.error(error)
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
    const answer = () => {
      this.keepsFirst = false
      const reply = (fault && faultyReply(fault)) ?? this.reply(route, params)
      entry.status = reply.s as number
      const send = (whole: Reply) =>
        this.answer(
          reqId,
          fault?.kind === 'reply' ? { ...whole, ...fault.reply } : whole,
          fault?.kind === 'drop',
        )
      if (!this.keepsFirst) return send(reply)
      this.host.keep().then(
        () => send(reply),
        (error) => send(failureReply(error, this.isTraditional)),
      )
    }
    // A slow server does late what it answers late, so that its messages stay in order.
    if (fault?.kind === 'delay') setTimeout(answer, fault.ms ?? 1000)
    else answer()
  }

  /** Runs the route and adds what it changed; other players hear of it too. */
  private reply(route: string, fields: Message): Reply {
    const params = new Params(fields)
    if (params.has('locate')) this.isTraditional = params.isTraditional
    let reply: Reply
    try {
      reply = { s: 0, ...plain(this.run(route, params)) }
      for (const field in reply) reply[field] = plain(reply[field])
    } catch (error) {
      reply = failureReply(error, this.isTraditional)
    }
    const { host, player } = this
    // Changes travel on one connection only: on several, an older value could overtake a newer one.
    if (player && host.isPresent(this) && route !== 'g.enter') {
      this.isListening = true
      const view = host.viewOf(player)
      if (!whileLoading.has(route)) view.markPlaying()
      // Beside an answer that waits, later changes would overtake them: they go out at once.
      const c = !this.keepsFirst && view.changes()
      if (c) reply.c = c
    }
    host.tellOthers()
    return reply
  }

  private run(route: string, params: Params): object | undefined {
    if (route === 'g.enter') return this.enter(params)
    if (route === 'ctr.enter') return this.enterCross(params)
    const { host, player, address } = this
    if (!player) throw new Refusal(Status.loginGone, '请先登录')
    const known = this.isCross ? crossRoutes : routes
    const handler = Object.hasOwn(known, route) ? known[route] : undefined
    if (!handler) throw new Refusal(Status.unknownRoute, '未知的请求：{route}', { route })
    host.passTime(player)
    const { world, clock, fights, settings } = host
    const call: Call = {
      world,
      clock,
      fights,
      player,
      params,
      address,
      base: settings.base,
      view: host.viewOf(player),
      push: (uId, type, data) => host.push(uId, type, data),
      beginStay: () => host.stays.begin(player.i.uId, this),
      crossToken: () => host.crossToken(player),
      keepFirst: () => {
        this.keepsFirst = true
      },
    }
    const act = () => handler(call)
    const isPayment = params.has('once') && !Object.hasOwn(sessionRoutes, route)
    return host.act(() => (isPayment ? once(player, route, params.int('once'), act) : act()))
  }

  private enter(params: Params): object {
    const account = this.host.world.accounts.bySession(params.text('hash'))
    if (!account) throw new Refusal(Status.authorisationExpired, '登录授权已过期')
    const sId = params.int('sId')
    if (!this.host.world.areas.some((area) => area.sId === sId))
      throw new Refusal(Status.failed, '区服不存在')
    params.text('ver')
    this.host.leave(this)
    this.player = undefined
    const player = this.host.world.enter(account, sId, this.host.settings.newRole)
    if (this.host.hasNewer(player, this)) throw new Refusal(Status.loginGone, '您的账号在别处登录')
    this.player = player
    this.isCross = this.isListening = false
    this.host.passTime(player)
    this.host.viewOf(player).resume()
    this.host.arrive(this)
    return { uId: player.i.uId, initRole: player.born }
  }

  private enterCross(params: Params): object {
    const player = this.host.crossTokens.get(params.text('token'))
    if (!player) throw new Refusal(Status.authorisationExpired, '跨服授权已过期')
    params.text('ver')
    this.host.leave(this)
    this.player = player
    this.isCross = true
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

  private answer(reqId: unknown, reply: Reply, isBroken: boolean): void {
    if (reqId === undefined) {
      if (reply.c) this.send('mp', { c: reply.c })
    } else {
      const frame = this.frameOf({ t: '', d: { reqId, ...reply }, sc: this.host.clock.seconds })
      if (isBroken) this.breakOff(frame)
      else this.sendFrame(frame)
    }
    this.confirmArrival()
  }

  /** The answer begins, and the connection is gone. */
  private breakOff(frame: Buffer): void {
    this.deaf = true
    this.socket.send(frame.subarray(0, frame.length >> 1), { fin: false }, () => this.socket.terminate())
  }

  private frameOf(d: object): Buffer {
    const message = JSON.stringify({ type: 4, r: 'mp', d })
    return frameText(this.isTraditional ? messageInTraditional(message) : message)
  }

  private sendFrame(frame: Buffer): void {
    if (!this.deaf && this.socket.readyState === this.socket.OPEN) this.socket.send(frame)
  }

  /** A ping comes back only after everything before it, so its answer says that the changes arrived. */
  private confirmArrival(): void {
    if (!this.player || this.deaf || this.socket.readyState !== this.socket.OPEN) return
    const message = this.host.viewOf(this.player).awaited
    if (message === undefined) return
    this.silentSince ??= Date.now()
    if (Date.now() - this.silentSince > LONGEST_SILENCE) this.socket.terminate()
    else this.socket.ping(`${this.player.i.uId} ${message}`)
  }

  private markArrived(mark: string): void {
    this.silentSince = undefined
    const [uId, message] = mark.split(' ').map(Number)
    // Somebody else may have entered on the same connection since.
    if (this.player?.i.uId === uId) this.host.viewOf(this.player).markArrived(message!)
  }
}

function faultyReply(fault: Fault): Reply | undefined {
  if (fault.kind === 'empty') return { s: 0 }
  if (fault.kind !== 'status') return undefined
  return { s: fault.status ?? Status.failed, msg: fault.msg ?? '', ...(fault.mp && { mp: fault.mp }) }
}
