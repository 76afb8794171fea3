import { textOf } from '../data/textOf'

/**
 * The game server's wire form: one message, one frame. A type byte, three length bytes (most significant first), then
 * JSON text whose UTF-16 units are coded one by one, so that a character beyond the basic plane travels as two
 * surrogates of three bytes each. What we send also carries a closing zero byte that counts into its length.
 */
const dataType = 4
const headerSize = 4
const maxLength = 0xffffff

const surrogate = /[\ud800-\udfff]/
const utf8 = new TextEncoder()
const fromUtf8 = new TextDecoder('utf-8', { ignoreBOM: true })

/** A received message that holds no readable envelope. `text` is what it seemed to say. */
export class FrameError extends Error {
  constructor(
    message: string,
    readonly text: string,
  ) {
    super(message)
  }
}

export function encodeFrame(text: string): Uint8Array {
  const body = surrogate.test(text) ? encodeUnits(text) : utf8.encode(text)
  const length = body.length + 1
  if (length > maxLength) throw new RangeError(`A message of ${body.length} bytes does not fit into a frame`)
  const frame = new Uint8Array(headerSize + length)
  frame[0] = dataType
  frame[1] = length >> 16
  frame[2] = length >> 8
  frame[3] = length
  frame.set(body, headerSize)
  return frame
}

/** The text of a received frame. Bytes behind its end are not ours. */
export function decodeFrame(bytes: Uint8Array): string {
  const length = (bytes[1] << 16) | (bytes[2] << 8) | bytes[3]
  const body = bytes.subarray(headerSize, headerSize + length)
  const text = decodeText(body)
  if (bytes.length < headerSize + length) throw new FrameError('The frame is cut off', text)
  return text
}

/** The record that a received frame carries. */
export function readEnvelope(bytes: Uint8Array): Record<string, any> {
  const text = decodeFrame(bytes)
  let envelope: unknown
  try {
    envelope = JSON.parse(text)
  } catch {
    throw new FrameError('The message is no JSON', text)
  }
  if (typeof envelope !== 'object' || envelope === null || Array.isArray(envelope))
    throw new FrameError('The message is no record', text)
  return envelope
}

function decodeText(body: Uint8Array): string {
  // Without surrogates both codings are the same, and the host's reader is many times faster. It marks what it cannot
  // read with U+FFFD.
  const text = fromUtf8.decode(body)
  return text.includes('\ufffd') ? decodeUnits(body) : text
}

function encodeUnits(text: string): Uint8Array {
  const bytes = new Uint8Array(text.length * 3)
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

function decodeUnits(bytes: Uint8Array): string {
  const units = new Uint16Array(bytes.length)
  let count = 0
  for (let i = 0; i < bytes.length; ) {
    const lead = bytes[i++]
    if (lead < 0x80) units[count++] = lead
    else if (lead < 0xe0) units[count++] = ((lead & 0x3f) << 6) | (bytes[i++] & 0x3f)
    else if (lead < 0xf0)
      units[count++] = ((lead & 0x0f) << 12) | ((bytes[i++] & 0x3f) << 6) | (bytes[i++] & 0x3f)
    else {
      // Nobody should send whole characters of four bytes, but what they mean is clear.
      const point =
        (((lead & 0x07) << 18) |
          ((bytes[i++] & 0x3f) << 12) |
          ((bytes[i++] & 0x3f) << 6) |
          (bytes[i++] & 0x3f)) -
        0x10000
      units[count++] = 0xd800 | ((point >> 10) & 0x3ff)
      units[count++] = 0xdc00 | (point & 0x3ff)
    }
  }
  return textOf(units.subarray(0, count))
}
