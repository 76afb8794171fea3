/*
 * Plays generated tones through the real audio output and listens for `COMPLETE` and `position`.
 * The same checks in `plays` run first with the output suspended and then after a click has woken
 * it, since channels have to keep time in both states.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { Event } from '../events/event'
import { audioOutput } from './audioOutput'
import { Sound, type SoundChannel } from './sound'

/** A quiet tone of so many milliseconds, as a wave file. */
function tone(ms: number): ArrayBuffer {
  const rate = 8000
  const count = (rate * ms) / 1000
  // A header of 44 bytes, then two for each sample: 100 ms make 800 samples, 1600 bytes.
  const view = new DataView(new ArrayBuffer(44 + count * 2))
  const write = (at: number, text: string) =>
    new Uint8Array(view.buffer).set(new TextEncoder().encode(text), at)
  write(0, 'RIFF')
  view.setUint32(4, 36 + count * 2, true)
  write(8, 'WAVEfmt ')
  // Format block: 16 bytes long, uncompressed, one channel, 16 bits a sample.
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true)
  view.setUint16(22, 1, true)
  view.setUint32(24, rate, true)
  view.setUint32(28, rate * 2, true)
  view.setUint16(32, 2, true)
  view.setUint16(34, 16, true)
  write(36, 'data')
  view.setUint32(40, count * 2, true)
  for (let i = 0; i < count; i++) view.setInt16(44 + i * 2, Math.sin(i / 3) * 1000, true)
  return view.buffer as ArrayBuffer
}

const end = (channel: SoundChannel) =>
  new Promise((resolve) => channel.addEventListener(Event.COMPLETE, resolve))

async function plays(): Promise<void> {
  const sound = new Sound(tone(100))
  const once = sound.play(0, 1)
  const thrice = sound.play(0, 3)
  const endless = sound.play()
  endless.volume = 0
  const heard: string[] = []
  const start = performance.now()
  for (const [name, channel] of Object.entries({ once, thrice, endless }))
    channel.addEventListener(Event.COMPLETE, () => heard.push(name))
  await Promise.all([end(once), end(thrice)])
  // Three rounds of 100 ms take about 300; the limit leaves some room.
  expect(performance.now() - start).toBeGreaterThan(280)
  expect(sound.length).toBeCloseTo(100, 0)
  // At the end of a round it stands at the beginning for a moment.
  await expect.poll(() => endless.position).toBeGreaterThan(0)
  sound.dispose()
  // Longer than one round, so an endless channel still running would have moved on.
  await new Promise((resolve) => setTimeout(resolve, 150))
  expect([heard, endless.position]).toEqual([['once', 'thrice'], 0])
}

test('counted plays end, endless ones go on silently, before the first tap as after it', async () => {
  const output = audioOutput()!
  await output.suspend()
  await plays()
  // The click's `pointerup` is what makes the output resume.
  await userEvent.click(document.body)
  await expect.poll(() => output.state).toBe('running')
  await plays()
})

test('what is no sound ends at once and breaks nothing', async () => {
  // Eight zero bytes hold no wave header. Should `COMPLETE` not come, the time limit fails the
  // test.
  await end(new Sound(new ArrayBuffer(8)).play(0, 1))
}, 2000)
