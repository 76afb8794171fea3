/*
 * Measures the pitch of a plucked string from its samples, and walks the frame headers of an
 * encoded file. The first test calls `pluck` alone; the second goes through `makeSound`, so mixing
 * and encoding are covered together.
 */
import { expect, test } from 'vitest'
import { pluck, RATE } from './instruments'
import { makeSound } from './sounds'

/** The pitch at which a sound repeats, looked for within a semitone of the one expected. */
function pitchOf(sound: Float32Array, expected: number): number {
  const from = Math.floor(RATE * 0.1)
  const swings = 8
  let best = 0
  let pitch = 0
  for (let cents = -100; cents <= 100; cents += 2) {
    const tried = expected * 2 ** (cents / 1200)
    // Across eight swings a mistuning moves the best match eight times as far as across one, which
    // lets steps of 2 cents be told apart.
    const lag = (RATE / tried) * swings
    const whole = Math.floor(lag)
    let likeness = 0
    for (let i = from; i < from + 3000; i++) {
      const late = sound[i + whole]! * (1 - lag + whole) + sound[i + whole + 1]! * (lag - whole)
      likeness += sound[i]! * late
    }
    if (likeness > best) [best, pitch] = [likeness, tried]
  }
  return pitch
}

test.each([73, 294, 587, 1175])('a string tuned to %i Hz sounds in tune', (pitch) => {
  const cents = 1200 * Math.log2(pitchOf(pluck(pitch, 1), pitch) / pitch)
  expect(Math.abs(cents)).toBeLessThan(8)
})

test('a sound is a real MP3: frame upon frame from the first byte to the last', async () => {
  const file = await makeSound('win.mp3', { kind: 'win' })
  const kilobits = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160]
  let frames = 0
  let at = 0
  for (; at + 4 <= file.length; frames++) {
    const head = file.readUInt32BE(at)
    expect(head >>> 17, `frame ${frames}`).toBe(0b111111111111001)
    const padding = (head >>> 9) & 1
    // At 64 kilobits a frame is 72 * 64000 / 24000 = 192 bytes, one more when padded. A wrong
    // length would land beside the next header and fail there.
    at += Math.floor((72 * kilobits[(head >>> 12) & 15]! * 1000) / RATE) + padding
  }
  expect(at).toBe(file.length)
  expect((frames * 576) / RATE).toBeCloseTo(3, 0)
})
