export const COLOURS = {
  paper: '#efe3c8',
  paperDark: '#d9c7a0',
  ink: '#221c18',
  inkSoft: '#5b4e42',
  seal: '#a8321f',
  sealLight: '#cf5a3c',
  gold: '#b98a3a',
  goldLight: '#ecd08a',
  jade: '#4c7d62',
  night: '#1d2436',
} as const

/** Item qualities 0 to 10: grey, white, green, blue, two purples, two golds, two oranges, red. */
export const QUALITIES = [
  '#8d8b86',
  '#d8d2c4',
  '#5e9a5a',
  '#4b7fb4',
  '#8a5fb0',
  '#a2469c',
  '#c79a3b',
  '#e0b64e',
  '#cf7a2f',
  '#e2622c',
  '#c2321f',
]

/** A material: its lit and shaded side, the fine line on it, and what is written on it. */
export interface Tone {
  light: string
  dark: string
  line: string
  words: string
}

export const TONES = {
  red: { light: '#c84b30', dark: '#86210f', line: '#ecd08a', words: '#fff3d8' },
  jade: { light: '#639c7b', dark: '#2f5844', line: '#cfe3c9', words: '#f4fbe9' },
  paper: { light: '#f6ecd5', dark: '#d3bd8f', line: '#8a6a3a', words: '#2e241c' },
  gold: { light: '#ecc873', dark: '#a3702a', line: '#fff0c4', words: '#43280d' },
  ink: { light: '#4a4038', dark: '#1f1915', line: '#b98a3a', words: '#ecd08a' },
  night: { light: '#3c4a6e', dark: '#171d2e', line: '#9db4d8', words: '#e8eefc' },
  grey: { light: '#a39c8f', dark: '#6b655b', line: '#c9c2b3', words: '#f2eee4' },
} satisfies Record<string, Tone>

export type ToneName = keyof typeof TONES

export const toneOf = (name: string | undefined, otherwise: ToneName): Tone =>
  TONES[(name ?? otherwise) as ToneName]

/** '#rrggbb' with an opacity. */
export function faint(colour: string, opacity: number): string {
  const value = Number.parseInt(colour.slice(1, 7), 16)
  return `rgba(${value >> 16},${(value >> 8) & 255},${value & 255},${opacity})`
}

/** Between two colours; 0 is the first. */
export function blend(from: string, to: string, part: number): string {
  const a = Number.parseInt(from.slice(1), 16)
  const b = Number.parseInt(to.slice(1), 16)
  const channel = (shift: number) => {
    const low = (a >> shift) & 255
    return Math.round(low + (((b >> shift) & 255) - low) * part)
  }
  return `#${((1 << 24) | (channel(16) << 16) | (channel(8) << 8) | channel(0)).toString(16).slice(1)}`
}
