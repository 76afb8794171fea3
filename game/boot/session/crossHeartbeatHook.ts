/*
 * Keeps a socket under watch with one ping and one pong timer. A ping goes out 30 seconds after
 * connecting or after the last "onHbt" message; if none arrives within 5 more seconds, the socket
 * is closed.
 */
import { clearTimeout, setTimeout } from '../../../engine/time/timers'
import type { Socket, SocketChainHook } from '../../../framework/net/socket'
import type { InnerMessage } from '../../../framework/net/socketProvider'

const pingMs = 30_000
const pongMs = 5000

/** The slow heartbeat of cross servers. */
export class CrossHeartbeatHook implements SocketChainHook {
  readonly type = 'heartbeat'
  socket: Socket | null = null
  private ping = 0
  private pong = 0

  /**
   * When false, the first ping waits for an "onHbt" message.
   */
  constructor(private readonly automatic = true) {}

  onConnect(): void {
    if (this.automatic) this.heartbeat()
  }

  onMessage(message: InnerMessage): void {
    if (message._type === 'onHbt') this.heartbeat()
  }

  onClose(): void {
    clearTimeout(this.ping)
    clearTimeout(this.pong)
  }

  private heartbeat(): void {
    // Clears both timers first, so an answer also cancels the pending close.
    this.onClose()
    this.ping = setTimeout(this.beat, this, pingMs)
  }

  private beat(): void {
    this.socket!.send('g.ht')
    this.pong = setTimeout(() => this.socket!.close(), null, pongMs)
  }
}
