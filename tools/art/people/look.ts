import { expressions, type Mood } from '../../../game/shared/expressions'
import { blend } from '../palette'
import { random } from '../random'

/** Lines of a face are softer than ink. */
export const LINE = '#4a2418'

/** What a person's recipe may say, in any order: "woman old jade bun fan". Whatever it leaves out, chance decides. */
export const LOOKS = {
  sex: ['man', 'woman'],
  age: ['young', 'grown', 'old'],
  skin: ['fair', 'tan', 'pale'],
  robe: ['red', 'jade', 'paper', 'gold', 'ink', 'night', 'grey', 'plum', 'sky', 'rose', 'earth'],
  dress: ['plain', 'scarf', 'fur', 'monk', 'armour'],
  hair: ['knot', 'loose', 'bun', 'twin', 'wild', 'bald'],
  tone: ['black', 'brown', 'white', 'ashen', 'auburn'],
  hat: ['bare', 'straw', 'band', 'official', 'veil', 'crown', 'mask', 'hood'],
  beard: ['shaven', 'moustache', 'goatee', 'beard', 'long'],
  mood: Object.keys(expressions) as Mood[],
  mark: ['unmarked', 'scar', 'jewel'],
  holds: ['nothing', 'sword', 'saber', 'staff', 'fan', 'spear', 'flute', 'gourd'],
  stand: [
    'usual',
    'ready',
    'folded',
    'offer',
    'grace',
    'bell',
    'gate',
    'blade',
    'fists',
    'knees',
    'squat',
    'lute',
    'think',
    'tea',
    'planted',
    'yoke',
    'leap',
    'secret',
    'shield',
  ],
  build: ['tall', 'child', 'wooden'],
  as: [
    'anybody',
    'guide',
    'heroine',
    'hero',
    'rain',
    'music',
    'abbot',
    'tramp',
    'tyrant',
    'stone',
    'dew',
    'frost',
    'cloud',
    'sweeper',
    'boxer',
    'breeze',
    'nun',
    'petal',
    'stick',
    'peak',
    'gale',
    'hostess',
    'dart',
    'rescuer',
  ],
} as const satisfies Record<string, readonly string[]>

export type Trait = keyof typeof LOOKS
type Words = { [T in Trait]: (typeof LOOKS)[T][number] }

/** Cloth, its trim, and the thread on that. */
const ROBES: Record<Words['robe'], [robe: string, trim: string, thread: string]> = {
  red: ['#a83a28', '#f1e3c6', '#b98a3a'],
  jade: ['#6f9f86', '#f4ead2', '#8a6a3a'],
  paper: ['#ece6d8', '#35567d', '#e9d9a8'],
  gold: ['#cf9f4a', '#7a2418', '#f0d795'],
  ink: ['#453d3a', '#8a2c1c', '#c9974a'],
  night: ['#3a4a74', '#d9c7a0', '#8a6a3a'],
  grey: ['#8f9a94', '#3a3230', '#c9b48c'],
  plum: ['#6a4472', '#e6d3b0', '#c9974a'],
  sky: ['#a9c4cf', '#f6ecd8', '#6f93a6'],
  rose: ['#d9a48a', '#f6ecd8', '#b5603c'],
  earth: ['#7d5a3a', '#3a2a20', '#c9974a'],
}
const SKINS = {
  fair: ['#fbe6cd', '#e9b993', '#c98762'],
  tan: ['#efc8a0', '#cf9467', '#9c5c3a'],
  pale: ['#f8ebdc', '#dfc3ac', '#a98c7c'],
  old: ['#f4d8b6', '#d8a67c', '#a86c48'],
  wooden: ['#d9a063', '#a0683a', '#5a3219'],
} as const
const HAIR = {
  black: ['#1f1a1c', '#5a5258'],
  brown: ['#36241c', '#7a5a46'],
  white: ['#d9d5cb', '#ffffff'],
  ashen: ['#8f8a84', '#c9c4bb'],
  auburn: ['#5a1d18', '#a24a34'],
} as const
const ACCENTS = ['#a8321f', '#3a4a74', '#3f6f66', '#6a2a22', '#5a3a66', '#2b2625']
const FLOWERS = ['#c8432f', '#d9694c', '#8fb8c9', '#a05ab0', '#e0b050', '#5f93b0']

/** Somebody, down to the colours. */
export interface Look extends Omit<Words, 'skin' | 'robe'> {
  woman: boolean
  big: boolean
  skin: readonly [light: string, shade: string, deep: string]
  hairColour: string
  hairLight: string
  robe: string
  trim: string
  thread: string
  /** Of bands, masks, scarves, hoods. */
  accent: string
  flower: string
  /** The hair's crown: silver or gold. */
  silver: boolean
  iris: string
  /** The parts of the face, by the numbers that players choose them with. */
  jaw: number
  eye: number
  eyebrow: number
  nose: number
  mouth: number
}

/** The young, and women who are not old, have softer faces, painted in cast/fair.ts. */
export const isFair = ({ woman, age }: Look): boolean => (woman ? age !== 'old' : age === 'young')

/** Out of ten strangers, how many have the first of the choices. */
const USUAL: Record<Trait, number> = {
  sex: 6,
  age: 6,
  skin: 7,
  robe: 1,
  dress: 9,
  hair: 5,
  tone: 8,
  hat: 9,
  beard: 5,
  mood: 3,
  mark: 9,
  holds: 4,
  stand: 10,
  build: 10,
  as: 10,
}

/** One number is always the same person. */
export function readLook(said: string, seed: number): Look {
  const given = said.split(' ')
  const chance = random(seed)
  const words = {} as Record<Trait, string>
  const says = (trait: Trait) => LOOKS[trait].some((word) => given.includes(word))
  for (const [trait, choices] of Object.entries(LOOKS) as [Trait, readonly string[]][]) {
    // These are only ever said, so that everybody else stays who he is.
    if (trait === 'stand' || trait === 'build' || trait === 'as') {
      words[trait] = given.find((word) => choices.includes(word)) ?? choices[0]!
      continue
    }
    const usual = chance() * 10 < USUAL[trait]
    const other = choices[1 + Math.floor(chance() * (choices.length - 1))]
    words[trait] = given.find((word) => choices.includes(word)) ?? (usual ? choices[0] : other)
  }
  const woman = words.sex === 'woman'
  const old = words.age === 'old'
  if (woman) {
    words.beard = 'shaven'
    if (words.hair === 'wild' || words.hair === 'bald' || words.hair === 'knot') words.hair = 'bun'
    if (!says('dress')) words.dress = 'plain'
    if (!says('hat') && words.hat !== 'mask') words.hat = 'bare'
  } else if (words.hair === 'bun' || words.hair === 'twin') words.hair = 'knot'
  if (old && !says('tone')) words.tone = chance() < 0.6 ? 'white' : 'ashen'
  if (old && words.beard === 'beard') words.beard = 'long'
  const isChild = words.build === 'child'
  if (isChild) words.beard = 'shaven'
  // Nobody sleeps or screams unless he has a reason.
  if (!says('mood') && ['dozing', 'startled'].includes(words.mood)) words.mood = 'calm'
  if (words.hair === 'bald' && !says('hat')) words.hat = 'bare'
  if (words.age === 'young' && !says('tone') && ['white', 'ashen'].includes(words.tone)) words.tone = 'black'
  // A magistrate's cap wants combed hair.
  if (words.hair === 'wild' && words.hat === 'official') {
    if (says('hair')) words.hat = 'band'
    else words.hair = 'knot'
  }
  if (!says('dress') && words.hair === 'bald' && ['gold', 'red', 'paper'].includes(words.robe))
    words.dress = 'monk'
  if (!says('dress') && words.hair !== 'bald' && words.dress === 'monk') words.dress = 'plain'
  const traits = words as unknown as Words
  const [robe, trim, thread] = ROBES[traits.robe]
  const [hairColour, hairLight] = HAIR[traits.tone]
  const pick = <T>(list: readonly T[]) => list[Math.floor(chance() * list.length)]
  const big =
    !woman && (traits.hair === 'bald' || traits.hair === 'wild' || traits.dress === 'fur' || chance() < 0.15)
  return {
    ...traits,
    woman,
    big,
    skin: SKINS[traits.build === 'wooden' ? 'wooden' : old && traits.skin === 'fair' ? 'old' : traits.skin],
    hairColour,
    hairLight,
    robe: blend(robe, chance() < 0.5 ? '#ffffff' : '#2a1a14', chance() * 0.12),
    trim,
    thread,
    accent: pick(ACCENTS),
    flower: pick(FLOWERS),
    silver: chance() < 0.5,
    iris: traits.mood === 'fierce' ? '#b5651d' : '#7a4a2c',
    ...features(traits, big, seed),
    // Round cheeks, and everything is new.
    ...(isChild && { jaw: 3, eyebrow: 4, nose: 3, eye: traits.mood === 'merry' ? 6 : 3 }),
  }
}

/** A face whose parts agree: broad ones for the strong, hollow ones for the old. */
function features({ sex, age, mood }: Words, big: boolean, seed: number) {
  const chance = random(seed * 7 + 1)
  const pick = <T>(list: readonly T[]) => list[Math.floor(chance() * list.length)]
  const [eye, eyebrow, mouth] = pick(expressions[mood])
  return {
    eye,
    eyebrow,
    mouth,
    jaw: pick(
      sex === 'woman' ? [1, 5, 4, 1, 2, 3] : big ? [2, 3, 2] : age === 'old' ? [1, 4, 4, 2] : [1, 5, 3, 4, 2],
    ),
    nose: pick(sex === 'woman' ? [1, 3, 3, 5, 6] : big ? [2, 4, 5] : [1, 4, 5, 6, 2]),
  }
}
