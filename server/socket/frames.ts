import { parseJson } from '../params'

/** A frame the protocol does not allow. The connection it came on is closed; the server goes on. */
export class FrameError extends Error {}

const DATA = 4
const MAX_BODY = 0xffffff

/**
 * Server to client: type, three length bytes, body. The client reads the text one UTF-16 unit at a time,
 * so characters beyond the basic plane travel as two surrogates of three bytes each, never as four bytes.
 */
export function encodeFrame(envelope: unknown): Buffer {
  return frameText(JSON.stringify(envelope))
}

export function frameText(text: string): Buffer {
  const body = /[\ud800-\udfff]/.test(text) ? encodeUnits(text) : Buffer.from(text, 'utf8')
  if (body.length > MAX_BODY) throw new FrameError('message too long')
  const frame = Buffer.allocUnsafe(4 + body.length)
  frame.writeUInt32BE(body.length, 0)
  frame[0] = DATA
  body.copy(frame, 4)
  return frame
}

/** Client to server: type 4, three length bytes that count the closing zero byte too, body, zero. */
export function decodeFrame(frame: Buffer): Record<string, unknown> {
  if (frame.length < 5 || frame[0] !== DATA) throw new FrameError('no data frame')
  const length = frame.readUIntBE(1, 3)
  if (length !== frame.length - 4) throw new FrameError(`length ${length}, got ${frame.length - 4}`)
  if (frame[frame.length - 1] !== 0) throw new FrameError('no closing zero')
  let body: unknown
  try {
    body = parseJson(decodeUnits(frame.subarray(4, -1)))
  } catch (error) {
    throw error instanceof FrameError ? error : new FrameError('body is no JSON')
  }
  if (typeof body !== 'object' || body === null || Array.isArray(body)) throw new FrameError('no record')
  return body as Record<string, unknown>
}

function encodeUnits(text: string): Buffer {
  const bytes = Buffer.allocUnsafe(text.length * 3)
  let at = 0
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i)
    if (unit < 0x80) bytes[at++] = unit
    else if (unit < 0x800) {
      bytes[at++] = 0xc0 | (unit >> 6)
      bytes[at++] = 0x80 | (unit & 0x3f)
    } else {
      bytes[at++] = 0xe0 | (unit >> 12)
      bytes[at++] = 0x80 | ((unit >> 6) & 0x3f)
      bytes[at++] = 0x80 | (unit & 0x3f)
    }
  }
  return bytes.subarray(0, at)
}

function decodeUnits(bytes: Buffer): string {
  // Much quicker than to join single characters, and a long message keeps everybody waiting.
  const units = Buffer.allocUnsafe(2 * bytes.length)
  let end = 0
  for (let i = 0; i < bytes.length; ) {
    const lead = bytes[i]!
    const more = lead < 0x80 ? 0 : lead < 0xe0 ? 1 : 2
    if ((lead >= 0x80 && lead < 0xc0) || lead >= 0xf0) throw new FrameError('text is not coded unit by unit')
    let unit = more === 0 ? lead : more === 1 ? lead & 0x1f : lead & 0x0f
    for (let k = 1; k <= more; k++) {
      const next = bytes[i + k]
      if (next === undefined || (next & 0xc0) !== 0x80) throw new FrameError('broken character')
      unit = (unit << 6) | (next & 0x3f)
    }
    end = units.writeUInt16LE(unit, end)
    i += more + 1
  }
  return units.toString('utf16le', 0, end)
}
