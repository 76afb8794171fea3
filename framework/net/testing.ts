/*
 * Plays a socket inside the test process: bytes the client writes are kept and can be read back as
 * JSON records, while the test acts as the other side by accepting, refusing or sending frames.
 * The incoming helpers build on one another, from reply through push and envelope to receive,
 * which dispatches the data event. Each instance joins a static list, so a test can reach a socket
 * that it did not create itself.
 */
import { Event, IOErrorEvent } from '../../engine/events/event'
import { EventDispatcher } from '../../engine/events/eventDispatcher'
import { encodeFrame } from './frames'
import type { InnerMessage, Payload } from './socketProvider'

/** Stands in for the engine's socket where tests play the server themselves. */
export class FakeEngineSocket extends EventDispatcher {
  static all: FakeEngineSocket[] = []
  static get latest(): FakeEngineSocket {
    return FakeEngineSocket.all.at(-1)!
  }

  connected = false
  readonly urls: string[] = []
  readonly written: Uint8Array[] = []

  constructor() {
    super()
    FakeEngineSocket.all.push(this)
  }

  /** The records sent so far. */
  get sent(): Record<string, any>[] {
    // Four header bytes and one closing byte surround the JSON and are cut off before parsing.
    return this.written.map((frame) => JSON.parse(new TextDecoder().decode(frame.subarray(4, -1))))
  }

  open(url: string): void {
    this.urls.push(url)
  }

  close(): void {
    if (!this.connected) return
    this.connected = false
    this.dispatch(Event.CLOSE)
  }

  write(bytes: Uint8Array): void {
    this.written.push(bytes)
  }

  accept(): void {
    this.connected = true
    this.dispatch(Event.CONNECT)
  }

  refuse(): void {
    // CLOSE is dispatched directly, since close() returns early while nothing is connected.
    this.dispatchEvent(new IOErrorEvent(Event.IO_ERROR))
    this.dispatch(Event.CLOSE)
  }

  receive(bytes: Uint8Array): void {
    this.dispatch(Event.DATA, false, bytes)
  }

  envelope(envelope: unknown): void {
    this.receive(serverFrame(JSON.stringify(envelope)))
  }

  push(t: string, d: Payload = {}, inner: InnerMessage = {}): void {
    this.envelope({ type: 4, r: 'mp', d: { t, d, ...inner } })
  }

  /** Answers the latest request of that route. */
  reply(route: string, fields: Payload = {}): void {
    const request = this.sent.findLast((record) => record.route === route)
    if (!request) throw new Error(`Nobody asked for ${route}`)
    this.push('', { reqId: request.reqId, s: 0, ...fields })
  }
}

/** As the server frames it: the length counts the text alone, and no zero follows. */
export function serverFrame(text: string): Uint8Array {
  const frame = encodeFrame(text).slice(0, -1)
  const length = frame.length - 4
  // For 300 bytes of text the three length bytes, high one first, are 0, 1 and 44.
  frame.set([length >> 16, (length >> 8) & 0xff, length & 0xff], 1)
  return frame
}
