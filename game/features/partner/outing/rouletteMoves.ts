import { Ease, type EaseFunction } from '../../../../engine/time/ease'

/** How a card lies in the deck: `x` from its middle; the light it stands in, 1 for all of it. */
interface CardLook {
  x: number
  scale: number
  alpha: number
  light: number
}

export interface CardMove {
  to: Partial<CardLook>
  ms: number
  ease?: EaseFunction
}

const frame = 1000 / 60
const grey = 135 / 255

/** One card follows the other after so many milliseconds. */
export const pitch = 7 * frame
export const deckSize = 23
/** Where in the deck the chosen one lies. */
export const chosenAt = 20

export const start: CardLook = { x: 505, scale: 0.8, alpha: 0.5, light: grey }

const comes: CardMove = { to: { x: 100, scale: 1.3, alpha: 1, light: 1 }, ms: 35 * frame, ease: Ease.cubicIn }
const passes: CardMove = { to: { x: -100, light: grey }, ms: 10 * frame }
const goes: CardMove = { to: { x: -505, scale: 0.8, alpha: 0.5 }, ms: 35 * frame, ease: Ease.cubicOut }

const rest = (x: number, scale: number, alpha: number, ms: number, ease: EaseFunction): CardMove => ({
  to: { x, scale, alpha },
  ms,
  ease,
})

/** Those that stop beside the chosen one. */
const staying: Record<number, CardMove[]> = {
  18: [comes, passes, rest(-270, 0.9, 0.7, 250, Ease.cubicOut)],
  19: [comes, passes, rest(-160, 1, 0.9, 10 * frame, Ease.cubicOut)],
  [chosenAt]: [comes, { to: { x: 0 }, ms: 5 * frame }],
  21: [rest(160, 1, 0.9, 25 * frame, Ease.cubicIn)],
  22: [rest(270, 0.9, 0.7, 20 * frame, Ease.cubicIn)],
}

export const stays = (at: number): boolean => at in staying
export const movesOf = (at: number): CardMove[] => staying[at] ?? [comes, passes, goes]

/** The others in any order, again and again, with the chosen one in her place; none where nobody else is. */
export function deckFor(
  chosen: number,
  people: readonly number[],
  shuffle: (list: number[]) => number[],
): number[] {
  const others = people.filter((id) => id !== chosen)
  if (!others.length) return []
  const deck = Array.from({ length: Math.ceil((deckSize - 1) / others.length) }, () => others).flat()
  const cards = shuffle(deck.slice(0, deckSize - 1))
  cards.splice(chosenAt, 0, chosen)
  return cards
}
