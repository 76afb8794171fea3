import type { SoundRecipe } from '../recipes'
import { air, bell, drum, pluck } from './instruments'
import { Tape } from './tape'
import { playTune, TUNES } from './tunes'

/** Short sounds are named for what happens in the game. Pitches are tones of the same five-tone scale as the tunes. */
const EFFECTS: Record<string, () => Tape> = {
  click: () => new Tape(0.16).put(pluck(880, 0.15, 0.6), 0, 0.8).put(drum(520, 0.05, 0.1), 0, 0.5),
  back: () => new Tape(0.2).put(pluck(440, 0.19, 0.7), 0, 0.9).put(drum(300, 0.06, 0.1), 0, 0.4),
  tab: () => new Tape(0.2).put(air(2400, 5200, 0.12), 0, 0.35).put(pluck(659, 0.16, 0.7), 0.03, 0.7),
  levelUp: () => {
    const tape = new Tape(2.4)
    ;[587, 659, 740, 880, 988, 1175].forEach((pitch, i) => {
      tape.put(pluck(pitch, 1.4, 0.5), i * 0.085, 0.7)
    })
    return tape.put(bell(1175, 1.8), 0.5, 0.35).hall(0.4)
  },
  win: () => {
    const tape = new Tape(3).put(drum(70, 0.8), 0, 0.9).put(drum(70, 0.8), 0.22, 0.9)
    ;[440, 587, 659, 880].forEach((pitch, i) => {
      tape.put(pluck(pitch, 1.8, 0.45), 0.44 + i * 0.14, 0.7)
    })
    return tape.put(bell(587, 2), 1, 0.4).hall(0.45)
  },
  lose: () => {
    const tape = new Tape(2.6)
    ;[440, 392, 330, 220].forEach((pitch, i) => {
      tape.put(pluck(pitch, 1.6, 0.8), i * 0.3, 0.8)
    })
    return tape.put(drum(55, 1), 1.2, 0.6).hall(0.5)
  },
  coin: () => new Tape(0.7).put(bell(2093, 0.4), 0, 0.6).put(bell(2637, 0.5), 0.07, 0.7),
  drum: () => new Tape(0.9).put(drum(66, 0.8), 0).hall(0.3),
  bell: () => new Tape(2.6).put(bell(523, 2.5), 0),
  swing: () => new Tape(0.3).put(air(900, 4200, 0.26), 0),
  hit: () => new Tape(0.35).put(drum(110, 0.28, 0.8), 0).put(air(2600, 500, 0.16), 0, 0.5),
  scroll: () => new Tape(0.5).put(air(1200, 3600, 0.45), 0).put(pluck(587, 0.3, 0.8), 0.1, 0.2),
}

export const soundKinds = [...Object.keys(EFFECTS), 'music']
export const tuneNames = Object.keys(TUNES)

/** An MP3; music is let louder than short sounds, which come in numbers. */
export async function makeSound(_name: string, recipe: SoundRecipe): Promise<Buffer> {
  if (recipe.kind === 'music') return playTune(TUNES[recipe.tune!]!).mp3(recipe.volume ?? 0.5, 48)
  return EFFECTS[recipe.kind]!().mp3(recipe.volume ?? 0.4, 64)
}
