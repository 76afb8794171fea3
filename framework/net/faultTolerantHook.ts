import { everyone } from '../../engine/events/failures'
import { clearTimeout, setTimeout } from '../../engine/time/timers'
import type { Socket, SocketChainHook } from './socket'
import type { InnerMessage } from './socketProvider'

const resyncMs = 2000

/** Holds messages back that came before their turn: before a reply they build on, or before others of a sequence. */
export class FaultTolerantHook implements SocketChainHook {
  readonly type = 'fault'

  private owner: Socket | null = null
  private dependent: InnerMessage[] = []
  private sequence: InnerMessage[] = []
  private resync = 0

  get socket(): Socket | null {
    return this.owner
  }

  set socket(socket: Socket | null) {
    this.owner = socket
    socket?.sync?.onSync(() => {
      if (this.sequence.length && this.psId) this.syncMessage(socket)
    })
  }

  /** The number of the last applied message of the sequence. */
  get psId(): number {
    return this.owner?.sync?.getPsId() ?? 0
  }

  /** Whether any message waits for that request's reply. */
  hasCache(reqId: number): boolean {
    return this.dependent.some((message) => message.d!.depId === reqId)
  }

  onBeforeMessage(message: InnerMessage): false | undefined {
    const payload = message.d!
    if (Object.hasOwn(payload, 'depId') && this.owner?.isAnswered(payload.depId!) === false) {
      this.dependent.push(message)
      return false
    }
    return Object.hasOwn(payload, 'psId') ? this.inTurn(message, payload.psId!) : undefined
  }

  onAfterMessage(message: InnerMessage): void {
    const psId = message.d?.psId
    if (psId === undefined || !this.owner?.sync) return
    this.owner.sync.setPsId(psId)
    this.syncMessage(this.owner)
  }

  onClose(): void {
    this.sequence = []
    clearTimeout(this.resync)
  }

  /** Posts again what waited for this reply, in the order of arrival. */
  checkDep(reqId: number): void {
    const released = this.dependent.filter((message) => message.d!.depId === reqId)
    this.dependent = this.dependent.filter((message) => !released.includes(message))
    everyone(released, (message) => this.owner?.postMessage(message))
  }

  sync(): void {
    this.owner?.doSync()
  }

  /** Goes on with the held message whose turn it is; posting it comes back here for the next one. */
  syncMessage(socket: Socket): void {
    const position = this.psId
    this.sequence = this.sequence.filter((message) => message.d!.psId! > position)
    const next = this.sequence.find((message) => message.d!.psId === position + 1)
    if (!next) return
    this.sequence = this.sequence.filter((message) => message !== next)
    clearTimeout(this.resync)
    socket.postMessage(next)
  }

  private inTurn(message: InnerMessage, psId: number): false | undefined {
    const position = this.psId
    if (position && psId <= position) return false
    if (position && psId === position + 1) return undefined
    this.sequence.push(message)
    if (position) {
      clearTimeout(this.resync)
      this.resync = setTimeout(this.sync, this, resyncMs)
    }
    return false
  }
}
