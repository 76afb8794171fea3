import { random } from '../random'

export const RATE = 24000

const samples = (seconds: number) => new Float32Array(Math.ceil(seconds * RATE))

/**
 * A plucked string: a burst of noise runs round a loop as long as one swing and softens on every round. The loop holds
 * whole samples only; an all-pass delays by the rest, without which high strings are out of tune.
 */
export function pluck(pitch: number, seconds: number, softness = 0.5, seed = 1): Float32Array {
  const sound = samples(seconds)
  const chance = random(seed + Math.round(pitch))
  const length = Math.floor(RATE / pitch - 0.6)
  const rest = RATE / pitch - 0.5 - length
  const turn = (1 - rest) / (1 + rest)
  const loop = new Float32Array(length)
  let last = 0
  for (let i = 0; i < length; i++) {
    last += (chance() * 2 - 1 - last) * (1 - softness * 0.85)
    loop[i] = last
  }
  // What doesn't swing would stay in the loop as a thump at the end.
  const middle = loop.reduce((sum, value) => sum + value, 0) / length
  for (let i = 0; i < length; i++) loop[i]! -= middle
  const hold = 0.5 ** (1 / (pitch * (0.5 + 0.9 * (1 - softness * 0.3))))
  let before = 0
  let softBefore = 0
  let passed = 0
  for (let i = 0, at = 0; i < sound.length; i++) {
    const value = loop[at]!
    sound[i] = value
    const soft = ((value + before) / 2) * hold
    passed = turn * soft + softBefore - turn * passed
    loop[at] = passed
    before = value
    softBefore = soft
    at = at + 1 === length ? 0 : at + 1
  }
  return shape(sound, 0.002, 0.15)
}

/** A bamboo flute: few overtones, breath, a tremble that comes late. */
export function flute(pitch: number, seconds: number): Float32Array {
  const sound = samples(seconds)
  const chance = random(Math.round(pitch))
  let phase = 0
  let breath = 0
  for (let i = 0; i < sound.length; i++) {
    const time = i / RATE
    const tremble = Math.sin(time * 31) * 0.006 * Math.min(1, time / 0.7)
    phase += (pitch * (1 + tremble) * Math.PI * 2) / RATE
    breath += (chance() * 2 - 1 - breath) * 0.22
    sound[i] =
      Math.sin(phase) * 0.62 + Math.sin(phase * 2) * 0.13 + Math.sin(phase * 3) * 0.05 + breath * 0.07
  }
  return shape(sound, 0.09, 0.28)
}

/** A bronze bell: tones that don't fit each other, the high ones gone first. */
export function bell(pitch: number, seconds: number): Float32Array {
  const sound = samples(seconds)
  const tones: [ratio: number, share: number, fade: number][] = [
    [1, 0.5, 1],
    [2.01, 0.26, 1.7],
    [2.74, 0.18, 2.6],
    [4.16, 0.12, 4.2],
    [5.43, 0.07, 6.5],
  ]
  for (let i = 0; i < sound.length; i++) {
    const time = i / RATE
    let sum = 0
    for (const [ratio, share, fade] of tones)
      sum += Math.sin(time * pitch * ratio * Math.PI * 2) * share * Math.exp((-time * fade * 3) / seconds)
    sound[i] = sum
  }
  return shape(sound, 0.002, seconds * 0.3)
}

/** A skin drum: its tone falls while it fades. */
export function drum(pitch: number, seconds: number, snap = 0.25): Float32Array {
  const sound = samples(seconds)
  const chance = random(Math.round(pitch * 10))
  let phase = 0
  for (let i = 0; i < sound.length; i++) {
    const time = i / RATE
    phase += (pitch * (1 + Math.exp(-time * 26) * 0.9) * Math.PI * 2) / RATE
    sound[i] =
      Math.sin(phase) * Math.exp((-time * 5) / seconds) + (chance() * 2 - 1) * snap * Math.exp(-time * 70)
  }
  return shape(sound, 0.001, seconds * 0.2)
}

/** Air: noise around a pitch that slides, as of a sleeve, a page or a blade. */
export function air(from: number, to: number, seconds: number): Float32Array {
  const sound = samples(seconds)
  const chance = random(Math.round(from))
  let low = 0
  let band = 0
  for (let i = 0; i < sound.length; i++) {
    const part = i / sound.length
    const turn = 2 * Math.sin((Math.PI * (from + (to - from) * part)) / RATE)
    low += turn * band
    band += turn * (chance() * 2 - 1 - low - band * 0.55)
    sound[i] = band * Math.sin(part ** 0.6 * Math.PI)
  }
  return sound
}

/** What a mouth lets through of the "a" and the "e" of a shout: bands by pitch, width and share. */
const MOUTHS = {
  ha: [
    [820, 130, 1],
    [1250, 150, 0.6],
    [2700, 260, 0.22],
  ],
  he: [
    [520, 110, 1],
    [1850, 180, 0.5],
    [2650, 260, 0.24],
  ],
} as const
export type Shout = keyof typeof MOUTHS

/** Somebody strikes and lets out his breath: a buzzing throat and breath, shaped by the mouth. */
export function voice(pitch: number, seconds: number, shout: Shout, size = 1): Float32Array {
  const sound = samples(seconds)
  const chance = random(Math.round(pitch))
  const bands = MOUTHS[shout].map(([middle, width, share]) => {
    const turn = (Math.PI * 2 * middle * size) / RATE
    const hold = Math.exp((-Math.PI * width * size) / RATE)
    return {
      turn: 2 * hold * Math.cos(turn),
      hold: hold * hold,
      share: share * (1 - hold),
      last: 0,
      before: 0,
    }
  })
  let phase = 0
  let pushed = 0
  for (let i = 0; i < sound.length; i++) {
    const part = i / sound.length
    // The throat gives way after the blow.
    phase += (pitch * (1.18 - 0.5 * part * part)) / RATE
    phase -= Math.floor(phase)
    const throat = phase < 0.45 ? Math.sin((phase / 0.45) * Math.PI) - 0.28 : -0.28
    const push = throat * Math.min(1, part * 9) * (1 - part) + (chance() * 2 - 1) * 0.05 * (1 - part) ** 2
    // Lips let high tones out more easily than low ones.
    const source = push - pushed * 0.95
    pushed = push
    let sum = 0
    for (const band of bands) {
      const value = source + band.turn * band.last - band.hold * band.before
      band.before = band.last
      band.last = value
      sum += value * band.share
    }
    sound[i] = sum
  }
  return shape(sound, 0.012, seconds * 0.55)
}

/** Rises over `attack` and falls to silence over `release`, so that nothing clicks. */
function shape(sound: Float32Array, attack: number, release: number): Float32Array {
  const rise = attack * RATE
  const fall = release * RATE
  for (let i = 0; i < sound.length; i++) sound[i]! *= Math.min(1, i / rise, (sound.length - 1 - i) / fall)
  return sound
}
