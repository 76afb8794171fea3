/*
 * Pins the wire form of frames from both sides: exact bytes for what is sent, tolerant reading for
 * what arrives, and refusal of cut or oversized frames.
 */
import { expect, test } from 'vitest'
import { decodeFrame, encodeFrame, FrameError } from './frames'
import { serverFrame } from './testing'

const bytes = (hex: string) => Uint8Array.from(Buffer.from(hex.replaceAll(' ', ''), 'hex'))

test.each([
  ['{}', '04 000003 7b7d 00'],
  ['{"route":"u.b"}', '04 000010 7b22726f757465223a22752e62227d 00'],
  ['é', '04 000003 c3a9 00'],
  ['中', '04 000004 e4b8ad 00'],
  ['😀', '04 000007 eda0bdedb880 00'],
])('sends %s unit by unit with a closing zero', (text, frame) => {
  expect(encodeFrame(text)).toEqual(bytes(frame))
})

test.each([
  ['any type byte', 'ff 000002 7b7d', '{}'],
  ['bytes behind the end', '04 000002 7b7d 2020', '{}'],
  ['surrogates', '04 000006 eda0bdedb880', '😀'],
  ['a character of four bytes', '04 000004 f09f9880', '😀'],
  ['no body', '04 000000', ''],
])('reads a frame with %s', (_, frame, text) => {
  expect(decodeFrame(bytes(frame))).toBe(text)
})

test('a long text with every kind of character survives', () => {
  const text = '江湖 é 😀 \ufffd \ud800 a'.repeat(5000)
  expect(decodeFrame(serverFrame(text))).toBe(text)
})

test('a frame that was cut off is not taken for a shorter message', () => {
  expect(() => decodeFrame(bytes('04 000005 7b7d'))).toThrow(FrameError)
})

test('what does not fit into a frame is refused instead of sent broken', () => {
  // The closing zero counts too: 0xffffff letters need a length of 0x1000000, one more than three
  // bytes hold.
  expect(() => encodeFrame('a'.repeat(0xffffff))).toThrow(RangeError)
})
