import type { SoundRecipe } from '../recipes'
import { air, bell, drum, flute, pluck, voice } from './instruments'
import { Tape } from './tape'

/** What each sect's blows ring of, from 1 on; nobody's are a plain string. */
const VOICES: ((pitch: number, seconds: number) => Float32Array)[] = [
  (pitch, seconds) => pluck(pitch, seconds, 0.6),
  (pitch, seconds) => bell(pitch / 2, seconds * 1.6),
  (pitch, seconds) => flute(pitch, seconds),
  (pitch, seconds) => pluck(pitch * 2, seconds, 0.3),
  (pitch, seconds) => drum(pitch / 4, seconds, 0.5),
  (pitch, seconds) => bell(pitch * 2, seconds),
  (pitch, seconds) => pluck(pitch, seconds * 0.5, 0.15),
]
/** The five tones, up from a low one. */
const TONES = [294, 330, 370, 440, 494, 587, 659, 740, 880]

const tonesOf = ({ sect = 0 }: SoundRecipe) => {
  const ring = VOICES[sect]!
  return (step: number, seconds: number) => ring(TONES[step]!, seconds)
}

/** `mark` says which moment: a blow is drawn, flies and lands; great ones are shown first. */
const MOMENTS: Record<string, (recipe: SoundRecipe) => Tape> = {
  ready(recipe) {
    const tone = tonesOf(recipe)
    const tape = new Tape(1.5).put(air(240, 1900, 1), 0, 0.8)
    for (const [i, step] of [0, 2, 4].entries()) tape.put(tone(step, 0.9), 0.16 + i * 0.17, 0.4)
    return tape.hall(0.3)
  },
  show(recipe) {
    const tone = tonesOf(recipe)
    const tape = new Tape(2.4).put(drum(58, 1.1), 0).put(drum(58, 1.1), 0.26, 0.8)
    for (const [i, step] of [0, 3, 5, 8].entries()) tape.put(tone(step, 1.6), 0.3 + i * 0.07, 0.42)
    return tape.put(air(400, 3400, 0.7), 0.2, 0.5).hall(0.5)
  },
  shoot(recipe) {
    const tone = tonesOf(recipe)
    return new Tape(0.9)
      .put(air(700, 5200, 0.34), 0)
      .put(air(3600, 700, 0.4), 0.18, 0.7)
      .put(tone(5, 0.7), 0.04, 0.4)
      .hall(0.2)
  },
  hit(recipe) {
    const tone = tonesOf(recipe)
    return new Tape(0.8)
      .put(drum(96, 0.42, 0.9), 0)
      .put(air(2800, 420, 0.2), 0, 0.6)
      .put(tone(3, 0.7), 0.015, 0.5)
      .hall(0.25)
  },
  crash(recipe) {
    const tone = tonesOf(recipe)
    return new Tape(1.8)
      .put(drum(52, 1.2, 1), 0)
      .put(drum(74, 0.7, 0.9), 0.05, 0.8)
      .put(air(3200, 180, 0.9), 0, 0.9)
      .put(tone(0, 1.5), 0.02, 0.6)
      .hall(0.5)
  },
}

export const moments = Object.keys(MOMENTS)
export const blow = (recipe: SoundRecipe): Tape => MOMENTS[recipe.mark ?? 'hit']!(recipe)

/** A shout with a blow; `tone` is how high the throat is, `mark` what it says. */
export function shout({ tone = 150, mark = 'ha' }: SoundRecipe): Tape {
  const woman = tone > 200
  const said = mark === 'he' ? 'he' : 'ha'
  return new Tape(0.4).put(voice(tone, 0.34, said, woman ? 1.17 : 1), 0).put(air(1600, 3400, 0.2), 0, 0.12)
}
