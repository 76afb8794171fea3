import { random } from './random'

/** What a person's recipe may say of him or her, in any order: "woman old jade bun fan". */
export const LOOKS = {
  sex: ['man', 'woman'],
  age: ['young', 'grown', 'old'],
  robe: ['red', 'jade', 'paper', 'gold', 'ink', 'night', 'grey', 'plum', 'sky'],
  hair: ['knot', 'loose', 'bun', 'wild', 'bald'],
  hat: ['bare', 'straw', 'band', 'official', 'veil', 'crown', 'mask'],
  beard: ['shaven', 'moustache', 'beard'],
  holds: ['nothing', 'sword', 'saber', 'staff', 'fan', 'spear', 'flute', 'gourd'],
} as const

export type Trait = keyof typeof LOOKS
export type Look = Record<Trait, string>

/** Out of ten strangers, how many have the first of the choices. */
const USUAL: Record<Trait, number> = { sex: 6, age: 6, robe: 1, hair: 5, hat: 6, beard: 5, holds: 4 }

/** Traits that nothing is said about follow from the seed, so that one number is always the same person. */
export function readLook(words: string, seed: number): Look {
  const said = words.split(' ')
  const chance = random(seed)
  const look = {} as Look
  for (const [trait, choices] of Object.entries(LOOKS) as [Trait, readonly string[]][]) {
    const usual = chance() * 10 < USUAL[trait]
    const other = choices[1 + Math.floor(chance() * (choices.length - 1))]!
    look[trait] = said.find((word) => choices.includes(word)) ?? (usual ? choices[0]! : other)
  }
  if (look.sex === 'woman') {
    look.beard = 'shaven'
    if (look.hair === 'wild' || look.hair === 'bald') look.hair = 'bun'
  } else if (look.hair === 'bun') {
    look.hair = 'knot'
  }
  return look
}
