/*
 * Answers a client's messages with steps from a script that comes in the connection's query. The
 * name of each decoded message picks a list of steps, and the count kept per name picks among
 * several lists. The steps then send frames or end the connection, at once or after a delay.
 */
import type { RawData, WebSocket } from 'ws'
import type { RequestLog } from '../requestLog'
import type { Script, Step } from '../testing/script'
import { decodeFrame, encodeFrame, frameText } from './frames'

/** Plays a script without any game behind it, so that a test decides every byte its client sees. */
export function playScript(socket: WebSocket, query: URLSearchParams, log: RequestLog): void {
  let script: Script
  try {
    script = JSON.parse(query.get('script') ?? '{}') as Script
  } catch {
    socket.close(1008, 'script is no JSON')
    return
  }
  const counts = new Map<string, number>()
  const play = (name: string, reqId?: unknown): void => {
    // A route without an entry falls back to '*', but 'open' does not, or the fallback would play
    // before any request.
    const lists = script[name] ?? (name === 'open' ? [] : script['*']) ?? []
    const count = counts.get(name) ?? 0
    counts.set(name, count + 1)
    // With two lists, the first three calls play lists 0, 1 and 1: the last one repeats. A flat
    // list plays every time.
    const steps = Array.isArray(lists[0]) ? (lists as Step[][])[Math.min(count, lists.length - 1)]! : lists
    for (const step of steps as Step[]) {
      // Delays all count from the call, not from the step before: 100 and 300 fire at 100 and 300
      // ms.
      if (step.after === undefined) perform(socket, step, reqId)
      else setTimeout(() => perform(socket, step, reqId), step.after)
    }
  }
  socket.on('error', () => socket.terminate())
  socket.on('message', (data: RawData) => {
    const frame = data as Buffer
    try {
      const { route, reqId, ...params } = decodeFrame(frame)
      log.add({
        kind: 'socket',
        name: String(route),
        params: { ...params, reqId, bytes: frame.toString('hex') },
      })
      play(String(route), reqId)
    } catch (error) {
      log.add({
        kind: 'event',
        name: 'badFrame',
        params: { reason: String(error), bytes: frame.toString('hex') },
      })
    }
  })
  play('open')
}

function perform(socket: WebSocket, step: Step, reqId: unknown): void {
  // One step may do several things, in this order, so closing follows its sends. The script's own
  // s replaces the 0.
  if (step.reply) socket.send(encodeFrame(envelope({ t: '', d: { reqId, s: 0, ...step.reply } })))
  if (step.push) socket.send(encodeFrame(envelope({ d: {}, ...step.push })))
  if (step.envelope !== undefined) socket.send(encodeFrame(step.envelope))
  if (step.text !== undefined) socket.send(frameText(step.text))
  if (step.bytes !== undefined) socket.send(Buffer.from(step.bytes, 'hex'))
  if (step.close) socket.close()
  if (step.drop) socket.terminate()
}

function envelope(d: object): object {
  return { type: 4, r: 'mp', d }
}
