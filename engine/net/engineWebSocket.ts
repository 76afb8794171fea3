import { Event, IOErrorEvent } from '../events/event'
import { EventDispatcher } from '../events/eventDispatcher'

/** Replaceable: what opens connections. Looked up at each use, so that a page or a test may bring its own. */
export const webSockets = {
  create: (url: string): WebSocket => new WebSocket(url),
}

/**
 * Binary socket. Events CONNECT, CLOSE, IO_ERROR, and DATA with a Uint8Array as `data` for each message. `open` works
 * again on the same object: the former connection is cut off with all its events.
 */
export class EngineWebSocket extends EventDispatcher {
  private connection: WebSocket | null = null

  get connected(): boolean {
    return this.connection?.readyState === 1
  }

  open(url: string): void {
    this.cutOff()
    let connection: WebSocket
    try {
      connection = webSockets.create(url)
    } catch {
      // A malformed address fails like one that does not answer: later, so that the caller has its listeners ready.
      queueMicrotask(() => this.dispatchEvent(new IOErrorEvent(Event.IO_ERROR)))
      return
    }
    this.connection = connection
    connection.binaryType = 'arraybuffer'
    connection.onopen = () => this.dispatch(Event.CONNECT)
    connection.onmessage = ({ data }) => this.dispatch(Event.DATA, false, bytesOf(data))
    connection.onerror = () => this.dispatchEvent(new IOErrorEvent(Event.IO_ERROR))
    connection.onclose = () => {
      this.connection = null
      this.dispatch(Event.CLOSE)
    }
  }

  close(): void {
    this.connection?.close()
  }

  /** Dropped while there is no connection. */
  write(bytes: Uint8Array): void {
    if (this.connected) this.connection!.send(bytes as Uint8Array<ArrayBuffer>)
  }

  private cutOff(): void {
    const { connection } = this
    if (!connection) return
    this.connection = null
    connection.onopen = connection.onmessage = connection.onclose = null
    // A socket closed while it connects still reports an error, which some hosts throw when nobody listens.
    connection.onerror = () => {}
    connection.close()
  }
}

function bytesOf(data: unknown): Uint8Array {
  return typeof data === 'string' ? new TextEncoder().encode(data) : new Uint8Array(data as ArrayBuffer)
}
