import { bell, drum, flute, pluck } from './instruments'
import { Tape } from './tape'

/**
 * Tunes in numbers, as they are written down in China: 1 2 3 5 6 are the five tones, "+" an octave up, "-" down, "."
 * a rest; after ":" the beats, one when left out. "|" only helps to read.
 */
interface Tune {
  /** Pitch of 1, and seconds of one beat. */
  key: number
  beat: number
  voices: { by: 'zither' | 'lute' | 'flute' | 'bass' | 'bell'; volume: number; notes: string }[]
  /** One sign for half a beat: X loud, x soft. Repeats. */
  drums?: string
}

const STEPS: Record<string, number> = { 1: 0, 2: 2, 3: 4, 5: 7, 6: 9 }

export const TUNES: Record<string, Tune> = {
  /** Before the gate: a zither alone, then the flute answers. */
  land: {
    key: 293.66,
    beat: 0.92,
    voices: [
      {
        by: 'zither',
        volume: 0.8,
        notes:
          '3:2 5 6 1+:2 6:2 | 5 6 3 5 2:4 | 3:2 5 6 1+ 2+ 1+:2 | 6 5 3 5 6:4 | 1+:2 6 5 3:2 5:2 | 6 5 3 2 1:4 | 2 3 5:2 3 2 1:2 | 6- 1 2 3 1:4',
      },
      {
        by: 'bass',
        volume: 0.62,
        notes:
          '1-:4 6--:4 | 2-:4 5--:4 | 1-:4 6--:4 | 3-:4 6--:4 | 1-:4 5--:4 | 6--:4 1-:4 | 2-:4 5--:4 | 6--:4 1-:4',
      },
      {
        by: 'flute',
        volume: 0.14,
        notes: '.:32 | 3+:3 2+ 1+:2 6:2 | 5:3 6 5:4 | 6:2 1+ 6 5:2 3:2 | 2:2 3:2 1:4',
      },
    ],
  },
  /** A courtyard in the mountains: bells far away, a zither and a breath of flute. */
  courtyard: {
    key: 261.63,
    beat: 0.84,
    voices: [
      {
        by: 'zither',
        volume: 0.66,
        notes:
          '5:2 6 1+ 2+:4 | 1+:2 6 5 3:4 | 5:2 3 2 1:2 2:2 | 3:2 5:2 6:4 | 2+:2 1+ 6 5:2 6:2 | 3:2 2 3 5:4 | 6:2 5 3 2:2 3:2 | 1:8',
      },
      {
        by: 'bass',
        volume: 0.54,
        notes: '1-:8 | 6--:8 | 1-:4 5--:4 | 3-:4 6--:4 | 2-:4 5--:4 | 6--:4 5--:4 | 2-:4 5--:4 | 1-:8',
      },
      { by: 'bell', volume: 0.2, notes: '1:16 | 5-:16 | 6-:16 | 1:16' },
      { by: 'flute', volume: 0.1, notes: '.:32 | 2+:4 1+:4 | 6:6 5:2 | 3:4 5:4 | 1+:8' },
    ],
  },
  /** Streets by day: a lute, lightly. */
  city: {
    key: 329.63,
    beat: 0.52,
    voices: [
      {
        by: 'lute',
        volume: 0.7,
        notes:
          '5 3 5 6 1+:2 6 5 | 3 5 6 5 3:2 2:2 | 1 2 3 5 6 5 3 2 | 3:2 2 1 2:4 | 5 3 5 6 1+ 2+ 1+:2 | 6 1+ 6 5 3:2 5:2 | 6 5 3 2 1 2 3 5 | 2 3 2 6- 1:4',
      },
      {
        by: 'bass',
        volume: 0.5,
        notes:
          '1-:2 5-:2 1-:2 5-:2 | 6--:2 3-:2 2-:2 5-:2 | 1-:2 5-:2 6--:2 3-:2 | 3-:2 5-:2 2-:4 | 1-:2 5-:2 1-:2 5-:2 | 6--:2 3-:2 1-:2 5-:2 | 6--:2 3-:2 1-:2 5-:2 | 2-:2 5--:2 1-:4',
      },
      { by: 'flute', volume: 0.12, notes: '.:32 | 1+:4 6:2 5:2 | 3:6 5:2 | 6:4 5:4 | 2:4 1:4' },
    ],
    drums: 'x.....x.x.....xx',
  },
  /** At home in spring: a zither with time on its hands, a flute from across the pond. */
  home: {
    key: 277.18,
    beat: 0.7,
    voices: [
      {
        by: 'zither',
        volume: 0.7,
        notes:
          '1 3 5 6 1+:2 5:2 | 6 5 3 5 2:4 | 3 5 6 1+ 2+:2 1+:2 | 6 1+ 5 3 5:4 | 1+ 6 5 6 3:2 5:2 | 2 3 5 3 2 1 6-:2 | 5- 6- 1 2 3 5 3 2 | 1:8',
      },
      {
        by: 'bass',
        volume: 0.5,
        notes: '1-:8 | 6--:4 2-:4 | 1-:8 | 5--:8 | 6--:8 | 2-:4 6--:4 | 5--:8 | 1-:8',
      },
      { by: 'flute', volume: 0.12, notes: '.:16 | 3+:6 2+:2 | 1+:4 5:4 | 6:6 5:2 | 3:8 | 5:4 6:4 | 1+:8' },
    ],
  },
  /** On the road: a flute walks ahead, a lute keeps step. */
  road: {
    key: 293.66,
    beat: 0.62,
    voices: [
      {
        by: 'flute',
        volume: 0.2,
        notes:
          '.:16 | 5:3 6 1+:2 2+:2 | 3+:3 2+ 1+:4 | 6:2 1+ 6 5:2 3:2 | 5:6 .:2 | 3:2 5:2 6:2 1+:2 | 2+:2 1+ 6 5:4 | 3:2 5 3 2:2 1:2 | 1:6 .:2',
      },
      {
        by: 'lute',
        volume: 0.46,
        notes:
          '1 5 3 5 1+ 5 3 5 | 6- 3 1 3 6 3 1 3 | 1 5 3 5 1+ 5 3 5 | 6- 3 1 3 5- 2 5 2 | 2 6 5 6 2 6 5 6 | 5- 2 5 2 6- 3 6 3 | 1 5 3 5 6- 3 1 3 | 2 6 5 2 5- 2 5 2 | 1 5 3 5 1+ 3 5 3 | 1:8',
      },
      {
        by: 'bass',
        volume: 0.56,
        notes:
          '1-:8 | 6--:8 | 1-:8 | 6--:4 5--:4 | 2-:8 | 5--:4 6--:4 | 1-:4 6--:4 | 2-:4 5--:4 | 1-:8 | 1-:8',
      },
    ],
    drums: 'x.......x.....x.',
  },
  /** Two masters face each other: a zither over a slow drum, ever faster answers. */
  duel: {
    key: 246.94,
    beat: 0.44,
    voices: [
      {
        by: 'zither',
        volume: 0.72,
        notes:
          '6-:2 . 6- 1 2 3:2 | 2 1 6-:2 5- 6-:3 | 6-:2 . 6- 1 2 3 5 | 6 5 3:2 2 3:3 | 6 6 5 6 3 3 2 3 | 1 1 6- 1 2:4 | 3 5 6 5 3 2 1 2 | 6-:6 .:2',
      },
      {
        by: 'bass',
        volume: 0.66,
        notes: '6--:8 | 5--:4 6--:4 | 6--:8 | 3-:4 6--:4 | 6--:4 3-:4 | 1-:4 2-:4 | 3-:4 5--:4 | 6--:8',
      },
      { by: 'flute', volume: 0.13, notes: '.:32 | 6:6 5:2 | 3:4 2:4 | 5:2 6:2 1+:4 | 6:8' },
    ],
    drums: 'X...x...X...x.xx',
  },
  /** A strong enemy: drums, low strings, the flute high above. */
  boss: {
    key: 261.63,
    beat: 0.4,
    voices: [
      {
        by: 'lute',
        volume: 0.62,
        notes:
          '6- 6- 1 6- 2 6- 3 2 | 6- 6- 1 6- 5- 6- 1 2 | 6- 6- 3 6- 2 6- 1 2 | 3 2 1 2 6-:4 | 6- 6- 1 6- 2 6- 3 5 | 6 5 3 5 2 3 1 2 | 6- 6- 3 6- 2 6- 1 2 | 1 6- 5- 6- 6-:4',
      },
      {
        by: 'bass',
        volume: 0.72,
        notes:
          '6--:4 6--:4 | 6--:4 5--:4 | 6--:4 2-:4 | 3-:4 6--:4 | 6--:4 1-:4 | 6--:4 2-:4 | 6--:4 5--:4 | 5--:4 6--:4',
      },
      { by: 'flute', volume: 0.13, notes: '.:16 | 6:6 5:2 | 3:8 | 6:4 1+:4 | 2+:4 1+:4 | 6:6 5:2 | 6:8' },
      { by: 'bell', volume: 0.12, notes: '6-:32 | 6-:32' },
    ],
    drums: 'X..x..x.X.x.x.xxX..x..x.X.X.xxxx',
  },
}

const PLAYERS = {
  zither: (pitch: number, length: number) => pluck(pitch, Math.min(5, length * 1.6 + 1.6), 0.72),
  lute: (pitch: number, length: number) => pluck(pitch, Math.min(2, length + 0.8), 0.45),
  bass: (pitch: number, length: number) => pluck(pitch, Math.min(5, length + 1.4), 0.9),
  flute: (pitch: number, length: number) => flute(pitch, length * 1.04),
  bell: (pitch: number) => bell(pitch, 5),
}

function read(notes: string): { pitch: number | null; beats: number }[] {
  return notes
    .split(/[\s|]+/)
    .filter(Boolean)
    .map((note) => {
      const [tone = '', beats = '1'] = note.split(':')
      if (tone === '.') return { pitch: null, beats: Number(beats) }
      const octave = [...tone].reduce((sum, sign) => sum + (sign === '+' ? 12 : sign === '-' ? -12 : 0), 0)
      return { pitch: STEPS[tone[0]!]! + octave, beats: Number(beats) }
    })
}

/** MP3 puts a moment of silence at both ends, so a tune rings out before it begins again instead of breaking off. */
const REST = 2.4

export function playTune({ key, beat, voices, drums }: Tune): Tape {
  const parts = voices.map((voice) => ({ ...voice, line: read(voice.notes) }))
  const beats = Math.max(...parts.map(({ line }) => line.reduce((sum, note) => sum + note.beats, 0)))
  const tape = new Tape(beats * beat + REST)
  for (const { by, volume, line } of parts) {
    let at = 0
    for (const { pitch, beats } of line) {
      if (pitch !== null) tape.put(PLAYERS[by](key * 2 ** (pitch / 12), beats * beat), at * beat, volume)
      at += beats
    }
  }
  if (drums) {
    const loud = drum(62, 0.7, 0.2)
    const soft = drum(96, 0.34, 0.14)
    for (let half = 0; half < beats * 2; half++) {
      const sign = drums[half % drums.length]
      if (sign === 'X') tape.put(loud, (half * beat) / 2, 0.85)
      if (sign === 'x') tape.put(soft, (half * beat) / 2, 0.3)
    }
  }
  return tape.hall(0.5)
}
