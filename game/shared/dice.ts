import { gemId } from './growth/ids'
import { PropId } from './propIds'
import type { AwardRow } from './tables'

/** What a throw of the dice of fate can bring. */
export interface DiceAward extends AwardRow {
  /** 1: a grand prize, of which there are few. */
  big_awards?: 1
}

export interface DiceCell {
  id: number
  awards: DiceAward[]
}

/** The cell in the middle, where the great prizes lie. */
export const SPECIAL_CELL = 12

const prize = (propId: number, num: number): DiceAward => ({ propId, num })
const grand = (propId: number): DiceAward => ({ propId, num: 1, big_awards: 1 })

const SWORD = 80112
const MANUAL = 1510803
const CHOICE_OF_GEMS = 506

/** From the second on, as many as dice show: each is worth one or two throws. */
const usual = [
  prize(PropId.qianghuashi, 20),
  prize(PropId.ArmIntensify, 8),
  prize(PropId.treasure, 1),
  prize(PropId.bc, 50),
  prize(167, 3),
  prize(PropId.canjuan, 1),
  prize(PropId.tourItem, 2),
  prize(gemId('atk', 2), 2),
  prize(973, 1),
  prize(PropId.sc, 3_000_000),
]
const great = [
  grand(SWORD),
  grand(MANUAL),
  prize(PropId.treasure2, 1),
  prize(168, 3),
  prize(CHOICE_OF_GEMS, 1),
  prize(PropId.talent, 5),
]

/** By their numbers. */
export const diceCells: Record<number, DiceCell> = Object.fromEntries(
  [...usual.map((award) => [award]), great].map((awards, at) => [at + 2, { id: at + 2, awards }]),
)

/** So much luck makes the next throw a grand prize. */
export const DICE_LUCK = 60
/** Coins that a throw takes, each of which adds to the luck. */
export const DICE_COST = 1
