/*
 * Turns a recipe into an MP3. `makeSound` picks by `kind`: music goes to `playTune`, the rest to a
 * function in `EFFECTS` that lays instrument sounds on a `Tape` of fixed length. Volumes inside an
 * effect only weigh its layers against each other, since `mp3` scales the finished mix to the
 * recipe's volume. A tape never grows, so its length must leave room for the last layer and for
 * the echo of `hall`.
 */
import { random } from '../random'
import type { SoundRecipe } from '../recipes'
import { blow, shout } from './blows'
import { air, bell, drum, flute, pluck } from './instruments'
import { Tape } from './tape'
import { playTune, TUNES } from './tunes'

/** Short sounds are named for what happens in the game. Pitches are tones of the same five-tone scale as the tunes. */
const EFFECTS: Record<string, (recipe: SoundRecipe) => Tape> = {
  blow,
  voice: shout,
  click: () => new Tape(0.16).put(pluck(880, 0.15, 0.6), 0, 0.8).put(drum(520, 0.05, 0.1), 0, 0.5),
  back: () => new Tape(0.2).put(pluck(440, 0.19, 0.7), 0, 0.9).put(drum(300, 0.06, 0.1), 0, 0.4),
  tab: () => new Tape(0.2).put(air(2400, 5200, 0.12), 0, 0.35).put(pluck(659, 0.16, 0.7), 0.03, 0.7),
  levelUp: () => {
    // The list below starts with a semicolon because without one its bracket would be read as an
    // index into this tape.
    const tape = new Tape(2.4)
    ;[587, 659, 740, 880, 988, 1175].forEach((pitch, i) => {
      tape.put(pluck(pitch, 1.4, 0.5), i * 0.085, 0.7)
    })
    return tape.put(bell(1175, 1.8), 0.5, 0.35).hall(0.4)
  },
  win: () => {
    // The length follows from the layers: the last string starts at 0.44 + 3 * 0.14 = 0.86 and
    // ends at 2.66, and the bell runs from 1 to exactly 3 seconds.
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
  /** A blade drawn along stone until it rings free. */
  blade: () =>
    new Tape(1.6)
      .put(air(3000, 6800, 0.5), 0, 0.7)
      .put(bell(1760, 1.1), 0.3, 0.5)
      .put(bell(2640, 0.9), 0.32, 0.3)
      .hall(0.3),
  stone: () =>
    new Tape(1.2)
      .put(air(1000, 5200, 0.24), 0, 0.8)
      .put(drum(140, 0.3, 1), 0.2)
      .put(bell(1320, 0.8), 0.2, 0.4)
      .put(air(1900, 300, 0.5), 0.24, 0.7)
      .hall(0.25),
  /** Three blows on an anvil. */
  anvil: () => {
    const tape = new Tape(1.7)
    // The third blow starts at 0.74 and its longer bell ends at 1.44, which leaves about a quarter
    // of a second for the echo.
    for (const at of [0, 0.36, 0.74])
      tape
        .put(bell(1568, 0.7), at, 0.7)
        .put(bell(2350, 0.5), at, 0.35)
        .put(drum(180, 0.12, 0.9), at, 0.6)
    return tape.hall(0.25)
  },
  door: () =>
    new Tape(1)
      .put(air(280, 520, 0.4), 0, 0.8)
      .put(drum(150, 0.16, 0.4), 0.34, 0.7)
      .put(pluck(587, 0.6, 0.6), 0.42, 0.5)
      .put(pluck(880, 0.6, 0.6), 0.5, 0.5),
  /** Wood that burns: with "fed" it roars. */
  hearth: ({ mark }) => {
    const isFed = mark === 'fed'
    const tape = new Tape(4)
    // Each gust lasts 0.6 seconds but the next comes after 0.55, so they overlap while one fades
    // and the other swells. The last starts at 3.3 and ends at 3.9, just inside the tape.
    for (let at = 0; at < 3.4; at += 0.55) tape.put(air(260, isFed ? 900 : 420, 0.6), at, isFed ? 0.5 : 0.24)
    // A crackle takes three numbers from this generator in turn: pitch, moment, volume. Changing
    // their order or adding a draw changes all crackles after it.
    const chance = random(isFed ? 5 : 3)
    for (let i = 0; i < (isFed ? 46 : 24); i++)
      tape.put(drum(500 + chance() * 1600, 0.03, 0.9), chance() * 3.9, 0.2 + chance() * 0.6)
    return tape
  },
  pages: () => {
    const tape = new Tape(0.8)
    // Each page starts 260 Hz higher than the one before, from 1700 up to 2740, and the last is
    // over at 0.49, as the string sets in.
    for (let i = 0; i < 5; i++) tape.put(air(1700 + i * 260, 4600, 0.13), i * 0.09, 0.7)
    return tape.put(pluck(740, 0.4, 0.6), 0.44, 0.5)
  },
  item: () => new Tape(0.6).put(pluck(880, 0.5, 0.4), 0, 0.7).put(pluck(1175, 0.5, 0.4), 0.07, 0.8),
  unlock: () =>
    new Tape(1.3)
      .put(drum(420, 0.06, 0.8), 0, 0.6)
      .put(drum(310, 0.08, 0.8), 0.1, 0.8)
      .put(air(900, 4200, 0.4), 0.16, 0.5)
      .put(bell(1175, 1), 0.22, 0.4),
  gong: () =>
    new Tape(3.4)
      .put(bell(110, 3.3), 0)
      .put(bell(164, 2.8), 0, 0.5)
      .put(air(500, 1500, 1), 0, 0.3)
      .hall(0.4),
  call: () => new Tape(0.9).put(flute(587, 0.3), 0, 0.8).put(flute(880, 0.5), 0.2, 0.8).hall(0.35),
}

/**
 * Music has no entry in `EFFECTS` because `makeSound` handles it apart, so it is added by hand.
 */
export const soundKinds = [...Object.keys(EFFECTS), 'music']
export const tuneNames = Object.keys(TUNES)

/** An MP3; music is let louder than short sounds, which come in numbers. */
export async function makeSound(_name: string, recipe: SoundRecipe): Promise<Buffer> {
  // `tune` must be a key of `TUNES`; with another, `playTune` has nothing to take apart and the
  // promise is rejected.
  if (recipe.kind === 'music') return playTune(TUNES[recipe.tune!]!).mp3(recipe.volume ?? 0.5, 40)
  return EFFECTS[recipe.kind]!(recipe).mp3(recipe.volume ?? 0.4, 64)
}
