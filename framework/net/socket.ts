import type { Event } from '../../engine/events/event'
import { everyone, guard, together } from '../../engine/events/failures'
import { cache } from '../data/cache'
import { isDeveloper } from '../runtime/build'
import { hooks, invokeHook, type RequestOptions, type SocketHook } from '../runtime/hooks'
import { getOption } from '../runtime/options'
import { maskSecrets } from '../runtime/secrets'
import { FaultTolerantHook } from './faultTolerantHook'
import { httputil } from './httputil'
import { readNumbers } from './readNumbers'
import type { Reply } from './request'
import { SocketHeartbeat } from './socketHeartbeat'
import {
  type Decoded,
  DefaultSocketProvider,
  type InnerMessage,
  type Payload,
  type SocketProvider,
  SocketType,
} from './socketProvider'
import { SocketRequestHook } from './socketRequestHook'

type Params = Record<string, any>

/** A hook in one socket's own chain. */
export interface SocketChainHook extends SocketHook {
  readonly type: string
  readonly uniqueId?: string
  socket?: Socket | null
}

/** Brings a client that missed numbered messages up to date. */
export interface SyncObject {
  sync(): void
  /** The number of the last applied message, 0 for none. */
  getPsId(): number
  setPsId(psId: number): void
  onSync(callback: () => void): { dispose(): void }
}

export interface MessageHandler {
  /** A type, a pattern with "*" in one of its two pieces, or "*" for everything. */
  readonly msgType: string
  execute(payload: Payload, type: string): void
}

export interface RouteCall {
  route: string
  p: Params
}

interface HandlerGroup {
  type: string
  pattern: [string, string | undefined] | null
  handlers: MessageHandler[]
}

type Operation = keyof SocketHook

/** One named connection to a game server: its hooks, its requests and who hears its pushes. */
export class Socket {
  readonly queryMap: Params = {}
  sync: SyncObject | null = null
  provider: SocketProvider | null = null

  private chain: SocketChainHook[] = []
  private readonly groups: HandlerGroup[] = []
  private readonly everything: MessageHandler[] = []

  init(sync: SyncObject | null = null, provider: SocketProvider = new DefaultSocketProvider()): void {
    if (this.provider) return
    this.sync = sync
    this.provider = provider
    this.addHook(new SocketHeartbeat())
    this.addHook(new FaultTolerantHook())
    this.addHook(new SocketRequestHook())
    provider.on(SocketType.ERROR, (event: Event) => this.hook('onError', event))
    provider.on(SocketType.CLOSE, () => this.hook('onClose'))
    provider.on(SocketType.CONNECT, (event: Event) => this.hook('onConnect', event))
    provider.on(SocketType.MESSAGE, ({ body }: Decoded) => {
      const inner = isRecord(body.d) ? body.d : {}
      inner._type = body.r
      this.postMessage(inner)
    })
    provider.on(SocketType.SPECIAL, (message: InnerMessage) => this.postMessage(message))
  }

  get connected(): boolean {
    return !!this.provider?.connected
  }

  connect(url: string): void {
    const scheme = httputil.getSecurity() ? 'wss://' : 'ws://'
    this.provider?.connect(/wss?:\/\//i.test(url) ? url.replace(/wss?:\/\//gi, scheme) : scheme + url)
  }

  reconnect(): void {
    this.provider?.reconnect()
  }

  close(): void {
    this.provider?.close()
  }

  /** A field that travels with everything this socket sends. */
  setQuery(name: string, value?: unknown): void {
    if (value == null) delete this.queryMap[name]
    else this.queryMap[name] = value
  }

  request<T = any>(
    route: string | { route: string; p?: Params },
    options: RequestOptions = {},
  ): Promise<T & Reply> {
    const call = typeof route === 'string' ? { route } : route
    const p = { ...(call as Partial<RouteCall>).p, ...this.queryMap }
    return this.getHookByType(SocketRequestHook)!.request({ ...call, p }, options) as Promise<T & Reply>
  }

  send(route: string, p: Params = {}): void {
    if (!route) return
    p.route = route
    Object.assign(p, this.queryMap)
    this.hook('onSend', route, p)
    this.provider?.send(p)
  }

  addHook(hook: SocketChainHook): void {
    if (hook.uniqueId && this.hasHookByUniqueId(hook.uniqueId)) return
    hook.socket = this
    this.chain = [...this.chain, hook]
  }

  replaceHook(hook: SocketChainHook): void {
    const at = this.chain.findIndex((each) => each.type === hook.type)
    if (at >= 0) this.chain = this.chain.toSpliced(at, 1)
    hook.socket = this
    this.chain = [...this.chain, hook]
  }

  removeHook(type: string): void {
    this.chain = this.chain.filter((hook) => hook.type !== type)
  }

  getHookByType<T extends SocketChainHook>(type: new (...args: any[]) => T): T | null {
    return (this.chain.find((hook) => hook.constructor === type) as T) ?? null
  }

  hasHookByUniqueId(id: string): boolean {
    return this.chain.some((hook) => hook.uniqueId === id)
  }

  /** Every hook of the chain is asked; false when one of them said exactly that. */
  callHook(name: Operation, ...args: unknown[]): false | undefined {
    let vetoed = false
    everyone(this.chain, (hook) => {
      const operation = hook[name] as ((...args: unknown[]) => unknown) | undefined
      if (operation?.apply(hook, args) === false) vetoed = true
    })
    return vetoed ? false : undefined
  }

  hook(name: Operation, ...args: unknown[]): void {
    together(
      () => invokeHook<SocketHook, Operation>(hooks.socket, name, ...(args as never)),
      () => this.callHook(name, ...args),
    )
  }

  /** True once nothing has to wait for that request any more. */
  isAnswered(reqId: number): boolean {
    return this.getHookByType(SocketRequestHook)?.checkResponse(reqId) ?? true
  }

  regMessage(handler: MessageHandler | (new () => MessageHandler)): void {
    const instance = typeof handler === 'function' ? new handler() : handler
    const { msgType } = instance
    if (msgType === '*') {
      this.everything.push(instance)
      return
    }
    const group = this.groups.find(({ type }) => type === msgType)
    if (group) group.handlers.push(instance)
    else
      this.groups.push({
        type: msgType,
        pattern: msgType.includes('*') ? pieces(msgType) : null,
        handlers: [instance],
      })
  }

  hasMessage(msgType: string): boolean {
    return msgType === '*' ? !!this.everything.length : this.groups.some(({ type }) => type === msgType)
  }

  /** A listener that fails costs nobody else the message, and never what the message changes. */
  postMessage(message: InnerMessage): void {
    if (isDeveloper() && getOption('gameVersion') === 'beta') console.log(maskSecrets(message))
    // Nothing behind this line has to ask whether there is any content.
    const payload: Payload = isRecord(message.d) ? message.d : {}
    message.d = payload
    readNumbers(payload, 'reqId', 'depId', 'psId')
    readNumbers(message, 'currPosId')
    if (this.isHeldBack(message)) return
    const type = isRecord(message.t) ? '' : String(message.t ?? '')
    together(
      () => isRecord(payload.c) && cache.update(payload.c),
      () => this.hook('onMessage', message),
      () => everyone(this.handlersOf(type), (handler) => handler.execute(payload, type)),
      () => this.hook('onAfterMessage', message),
    )
  }

  /** Some hook keeps the message, or has dealt with it. One that fails has no say. */
  private isHeldBack(message: InnerMessage): boolean {
    let held = false
    const ask = (hook: SocketHook) =>
      guard(() => {
        if (hook.onBeforeMessage?.(message) === false) held = true
      })
    for (const hook of hooks.socket.walk()) ask(hook)
    if (!held) this.chain.forEach(ask)
    return held
  }

  doSync(): void {
    this.sync?.sync()
  }

  /** Those of the type first, then those of everything. */
  private handlersOf(type: string): MessageHandler[] {
    if (!type) return [...this.everything]
    const [first, second] = pieces(type)
    return this.groups
      .filter(
        ({ type: own, pattern }) =>
          own === type ||
          (pattern &&
            ((pattern[0] === '*' && pattern[1] === second) || (pattern[1] === '*' && pattern[0] === first))),
      )
      .flatMap(({ handlers }) => handlers)
      .concat(this.everything)
  }
}

function isRecord(value: unknown): value is Record<string, any> {
  return typeof value === 'object' && value !== null
}

function pieces(type: string): [string, string | undefined] {
  const [first, second] = type.split('.')
  return [first, second]
}

const sockets = new Map<string, Socket>()
const setups = new Map<string, { sync: SyncObject | null; provider?: SocketProvider }>()
let offer: (socket: Socket) => void

/** The first socket anybody asked for, which is the main one. */
export const socketPromise = new Promise<Socket>((resolve) => {
  offer = resolve
})

/** What the first `getSocket` of that name begins with. */
export function initSocket(name: string, sync: SyncObject | null, provider?: SocketProvider): void {
  setups.set(name, { sync, provider })
}

export function getSocket(name = 'normal'): Socket {
  let socket = sockets.get(name)
  if (!socket) {
    socket = new Socket()
    sockets.set(name, socket)
    const setup = setups.get(name)
    socket.init(setup?.sync, setup?.provider)
  }
  offer(socket)
  return socket
}

/** Class decorator: an instance of the handler hears the pushes of these sockets, the main one when none is named. */
export function message(...on: Socket[]): (type: new () => MessageHandler) => void {
  return (type) => {
    for (const socket of on.length ? on : [getSocket()]) socket.regMessage(type)
  }
}
