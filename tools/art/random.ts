import { createNoise2D } from 'simplex-noise'

/** Pictures must come out the same on every machine, so chance is always seeded. */
export function random(seed: number): () => number {
  let state = (seed * 2654435761 + 12345) >>> 0
  return () => {
    state = (state * 1664525 + 1013904223) >>> 0
    return state / 2 ** 32
  }
}

export type Noise = (x: number, y: number) => number

/** Smooth, -1 to 1, a swell about every two steps. */
export const noise = (seed: number): Noise => {
  const field = createNoise2D(random(seed))
  return (x, y) => field(x * 0.7, y * 0.7)
}

/** Noise upon finer noise, roughly -1 to 1. */
export function layered(field: Noise, x: number, y: number, octaves = 4): number {
  let sum = 0
  let frequency = 1
  let share = 0.5
  for (let i = 0; i < octaves; i++) {
    sum += field(x * frequency, y * frequency) * share
    frequency *= 2.03
    share *= 0.5
  }
  return sum
}

/** A number for a name, so that two recipes of one kind don't share their flaws. */
export function seedOf(name: string): number {
  let hash = 7
  for (const letter of name) hash = (hash * 31 + letter.codePointAt(0)!) % 99991
  return hash
}
