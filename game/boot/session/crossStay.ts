import { getLocaleType } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import type { Reply } from '../../../framework/net/request'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { isInSession } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { clientVersion } from './clientVersion'
import { CrossHeartbeatHook } from './crossHeartbeatHook'
import { ReconnectingHook } from './reconnectingHook'

/** A server that has fallen silent does not even confirm that its connection is closed. */
const farewellMs = 1000

/**
 * One stay on a cross server, with its connection, its heartbeat and its end. Whatever comes after the end, another stay
 * on the same server included, is none of its business.
 */
export class CrossStay extends ReconnectingHook {
  readonly type = 'crossStay'
  protected readonly closedEvent = 'cross_socket_closed'
  private readonly heartbeat = new CrossHeartbeatHook()
  private isOver = false
  private finish!: () => void
  readonly ended = new Promise<void>((resolve) => {
    this.finish = resolve
  })

  constructor(
    url: string,
    /** Lets the player in, also when the connection has to come back. */
    public token: string,
    protected readonly onLost: () => unknown,
  ) {
    super()
    const socket = getSocket(url)
    // The one before may still be on its way out.
    socket.getHookByType(CrossStay)?.end()
    socket.replaceHook(this.heartbeat)
    socket.addHook(this)
  }

  /** Settles once the connection is closed, however often it is asked for. */
  leave(): Promise<void> {
    if (this.socket!.connected) {
      this.close()
      void functions.delay(farewellMs).then(() => this.end())
    } else this.end()
    return this.ended
  }

  end(): void {
    if (this.isOver) return
    this.isOver = true
    if (this.isComingBack) screens.hideLock()
    this.close()
    this.heartbeat.onClose()
    for (const { type } of [this.heartbeat, this]) this.socket!.removeHook(type)
    this.finish()
  }

  override close(): void {
    this.settle((entry) => entry.reject(undefined))
    super.close()
  }

  override onError(): void {
    this.settle((entry) => entry.reject(undefined))
  }

  override onClose(): void {
    // Of a session that is over nothing comes back, be it only because a dialog still tells why.
    if (this.abort || !isInSession()) this.end()
    else super.onClose()
  }

  protected sendEnter(): Promise<Reply> {
    const p = { token: this.token, ver: clientVersion('1.1.5'), locate: getLocaleType() }
    return this.socket!.request({ route: 'ctr.enter', p })
  }

  protected onEntered(_reply: Reply, again: boolean): void {
    put('cross_socket_connected')
    if (again) screens.hideLock()
  }

  protected onRefused(error: unknown): void {
    errorHandler(error)
    this.settle((entry) => entry.reject(undefined))
  }
}
