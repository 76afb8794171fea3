import { EventDispatcher } from '../events/eventDispatcher'

/**
 * Binary socket. Events CONNECT, CLOSE, IO_ERROR, and DATA with a Uint8Array as `data` for each message. `open` works
 * again on the same object: the former connection is cut off with all its events.
 */
export declare class EngineWebSocket extends EventDispatcher {
  readonly connected: boolean
  open(url: string): void
  close(): void
  write(bytes: Uint8Array): void
}
