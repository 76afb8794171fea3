import { Event } from '../../engine/events/event'
import { reportFault } from '../../engine/events/failures'
import { EngineWebSocket } from '../../engine/net/engineWebSocket'
import type { CacheDelta } from '../data/cache'
import { Boardcast, type Callback, pull, put } from '../runtime/events'
import { is } from '../runtime/is'
import { encodeFrame, FrameError, readEnvelope } from './frames'
import { trace } from './trace'

export const SocketType = {
  CONNECT: 'CONNECT',
  CLOSE: 'CLOSE',
  ERROR: 'ERROR',
  MESSAGE: 'MESSAGE',
  /** An inner message ready for dispatch; for transports that make their own. */
  SPECIAL: 'SPECIAL',
} as const

export type SocketEvent = keyof typeof SocketType

/** What the framework reads of a message's content; the rest belongs to the operation. */
export interface Payload {
  reqId?: number
  s?: number
  msg?: string
  mp?: Record<string, unknown>
  c?: CacheDelta
  /** The request whose reply has to be handled first. */
  depId?: number
  /** The place in a numbered sequence. */
  psId?: number
  [field: string]: any
}

export interface InnerMessage {
  t?: string
  d?: Payload
  /** The envelope's kind; "onHbt" answers a heartbeat. */
  _type?: string
  sc?: number
  err?: number
  currPosId?: number
}

export interface Envelope {
  type?: number
  r?: string
  d?: InnerMessage
}

export interface Decoded {
  body: Envelope
  type?: number
}

export interface SocketProvider {
  readonly connected: boolean
  on(event: SocketEvent, callback: Callback, context?: unknown): void
  connect(url: string): void
  reconnect(): void
  close(): void
  send(record: Record<string, unknown>): void
}

/** Carries records over one binary connection after the other, in the game server's wire form. */
export class DefaultSocketProvider implements SocketProvider {
  needReconnect = false
  /** Frames to be sent again once the server says that the player is back in. */
  readonly packetMap = new Map<number, Uint8Array>()

  private readonly events = new Boardcast()
  private socket: EngineWebSocket | null = null
  private url = ''
  private complained = false

  get connected(): boolean {
    return !!this.socket?.connected
  }

  on(event: SocketEvent, callback: Callback, context: unknown = null): void {
    this.events.on(event, callback, context)
  }

  connect(url: string): void {
    this.cutOff()
    const socket = new EngineWebSocket()
    this.socket = socket
    this.url = url
    this.needReconnect = false
    socket.addEventListener(Event.CONNECT, this.onConnect, this)
    socket.addEventListener(Event.CLOSE, this.onClose, this)
    socket.addEventListener(Event.IO_ERROR, this.onError, this)
    socket.addEventListener(Event.DATA, this.onData, this)
    socket.open(url)
  }

  reconnect(): void {
    if (!this.needReconnect || !this.socket) return
    this.needReconnect = false
    this.socket.open(this.url)
  }

  close(): void {
    if (!this.socket) return
    this.needReconnect = true
    this.socket.close()
  }

  send(record: Record<string, unknown>): void {
    const text = JSON.stringify(record)
    trace('SOCKET:SEND:', record)
    const frame = encodeFrame(text)
    const { reqId, route } = record
    if (reqId && isOne(pull<unknown>('need_check_socket_req', route)))
      this.packetMap.set(reqId as number, frame)
    if (this.connected) this.socket!.write(frame)
  }

  static decode(bytes: Uint8Array): Decoded {
    const body: Envelope = readEnvelope(bytes)
    return { body, type: body.type }
  }

  /** An earlier connection must not speak for the new one. */
  private cutOff(): void {
    const { socket } = this
    if (!socket) return
    const wasOpen = socket.connected
    socket.removeEventListener(Event.CONNECT, this.onConnect, this)
    socket.removeEventListener(Event.CLOSE, this.onClose, this)
    socket.removeEventListener(Event.IO_ERROR, this.onError, this)
    socket.removeEventListener(Event.DATA, this.onData, this)
    this.socket = null
    socket.close()
    if (wasOpen) this.events.put(SocketType.CLOSE)
  }

  private onConnect(): void {
    this.events.put(SocketType.CONNECT)
  }

  private onClose(): void {
    this.needReconnect = true
    this.events.put(SocketType.CLOSE)
  }

  private onError(event: Event): void {
    this.events.put(SocketType.ERROR, event)
  }

  private onData(event: Event): void {
    const decoded = this.read(event.data)
    if (!decoded) return
    const message = decoded.body.d
    trace('SOCKET:MSG:', message)
    const reqId = message?.d?.reqId
    if (reqId) this.packetMap.delete(reqId)
    if (message?.t === 'onAdd' || message?.t === 'ctr.onAdd') this.sendKept()
    this.events.put(SocketType.MESSAGE, decoded)
  }

  private read(bytes: Uint8Array): Decoded | undefined {
    try {
      return DefaultSocketProvider.decode(bytes)
    } catch (error) {
      if (!(error instanceof FrameError)) throw error
      if (is.android()) {
        put('android_decode_error', error.text)
        return { body: { type: 4, r: 'mp', d: {} }, type: 4 }
      }
      // One line tells what is wrong with a server; a thousand would hide it.
      if (!this.complained) reportFault(error)
      this.complained = true
      return undefined
    }
  }

  private sendKept(): void {
    const kept = [...this.packetMap].sort(([a], [b]) => a - b)
    for (const [, frame] of kept) if (this.connected) this.socket!.write(frame)
  }
}

function isOne(answer: unknown): boolean {
  return answer === 1 || answer === '1' || answer === true
}
