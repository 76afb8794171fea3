/*
 * Builds 10,000 binary frames up front and times readEnvelope on them against decoding the same
 * bytes as UTF-8 and parsing the JSON.
 */
import { readEnvelope } from '../../../framework/net/frames'
import { serverFrame } from '../../../framework/net/testing'
import type { Contest } from '../rows'

/** Pushes as a busy scene sends them: names, numbers, and a delta block. */
function message(n: number): string {
  const fighters = Array.from({ length: 8 }, (_, i) => ({
    id: n * 8 + i,
    name: `江湖少侠${i}`,
    hp: 100_000 - i * n,
    pos: [i * 37, n % 750],
    buffs: [n % 7, i],
    dead: false,
  }))
  const d = { s: 0, fighters, c: { 'User.getInfo': { i: { exp: n } } } }
  return JSON.stringify({ type: 4, r: 'mp', d: { t: '2001', d, sc: 1767139200 } })
}

export function setup(): Contest {
  const frames = Array.from({ length: 10_000 }, (_, n) => serverFrame(message(n)))
  const utf8 = new TextDecoder()
  return {
    ours() {
      for (const frame of frames) readEnvelope(frame)
    },
    reference() {
      // The JSON text starts after the first four bytes; subarray gives a view from there without
      // copying the frame.
      for (const frame of frames) JSON.parse(utf8.decode(frame.subarray(4)))
    },
  }
}
