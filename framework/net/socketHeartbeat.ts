import { clearTimeout, setTimeout } from '../../engine/time/timers'
import type { Socket, SocketChainHook } from './socket'
import type { InnerMessage } from './socketProvider'

const pingMs = 5000
const pongMs = 5000
const resyncMs = 2000

/** Keeps a connection alive, and closes it when the server no longer answers. */
export class SocketHeartbeat implements SocketChainHook {
  readonly type = 'heartbeat'
  socket: Socket | null = null

  private ping = 0
  private pong = 0
  private resync = 0
  private announced = 0

  constructor(readonly autoHeartbeat = true) {}

  onConnect(): void {
    if (this.autoHeartbeat) this.heartbeat()
  }

  onMessage(message: InnerMessage): void {
    if (message.d!.psId! >= this.announced) clearTimeout(this.resync)
    if (message._type !== 'onHbt') return
    clearTimeout(this.pong)
    this.compare(message.currPosId)
    this.heartbeat()
  }

  onClose(): void {
    clearTimeout(this.ping)
    clearTimeout(this.pong)
  }

  heartbeat(): void {
    clearTimeout(this.ping)
    clearTimeout(this.pong)
    this.ping = setTimeout(
      () => {
        this.socket?.send('g.ht')
        this.pong = setTimeout(() => this.socket?.close(), null, pongMs)
      },
      null,
      pingMs,
    )
  }

  /** The server is ahead of what has arrived: when the missing messages don't follow soon, they are asked for. */
  private compare(serverPosition = 0): void {
    const position = this.socket?.sync?.getPsId()
    if (!position || !(serverPosition > position)) return
    this.announced = serverPosition
    clearTimeout(this.resync)
    this.resync = setTimeout(() => this.socket?.doSync(), null, resyncMs)
  }
}
