/*
 * Lets the player into a cross server through ctr.enter, again after each comeback, and tells when
 * the player has left. The base class drives the connection and calls back into sendEnter,
 * onEntered and onRefused. A departure goes through leave(), whose promise waits in onLeft until a
 * close with abort set, or a missing connection, resolves it.
 */
import { getLocaleType } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import type { Reply } from '../../../framework/net/request'
import { put } from '../../../framework/runtime/events'
import { screens } from '../../core/session/ports'
import { clientVersion } from './clientVersion'
import { ReconnectingHook } from './reconnectingHook'

/** Joins the player to a cross server. */
export class CrossSocketHook extends ReconnectingHook {
  readonly type = 'crossSession'
  protected readonly closedEvent = 'cross_socket_closed'
  token = ''
  private onLeft: (() => void) | null = null

  constructor(protected readonly onLost: () => unknown) {
    super()
  }

  /** Settles once the connection is closed. */
  leave(): Promise<void> {
    return new Promise((resolve) => {
      // Read before close(), after which it could no longer tell whether a close is still to come.
      const wasConnected = this.socket!.connected
      this.onLeft = resolve
      this.close()
      // A connection that is not there has no close to wait for.
      if (!wasConnected) this.left()
    })
  }

  override close(): void {
    // Whoever still waits for the entry is released with an empty rejection.
    this.settle((entry) => entry.reject(undefined))
    super.close()
  }

  override onError(): void {
    this.settle((entry) => entry.reject(undefined))
  }

  override onClose(): void {
    if (this.abort) this.left()
    super.onClose()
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

  private left(): void {
    // Forgotten after the call, so a later close resolves nothing twice.
    this.onLeft?.()
    this.onLeft = null
  }
}
