/*
 * Runs a dice game as a weekly activity: coins are taken, dice thrown, luck gathered and prizes
 * given. `throwDice` decides a single landing without touching the player, and the route carries
 * luck from throw to throw before storing it in the player's part of the activity.
 */
import { oneOf, type Random } from '../../game/shared/chance'
import { DICE_COST, DICE_LUCK, type DiceAward, diceCells, SPECIAL_CELL } from '../../game/shared/dice'
import { PropId } from '../../game/shared/propIds'
import { activityHas, partOf, runningRound } from '../world/activities'
import { happens } from '../world/calendar'
import { give, take } from '../world/holdings'
import { opens } from '../world/modules'
import type { Routes } from './route'

opens('dice1')
happens({
  id: 'dice',
  weeks: [3],
  days: [1],
  at: [0],
  hours: 168,
  fields: () => ({ list: { luckyValue: [{ value: DICE_LUCK }], detail: diceCells } }),
})
declare module '../world/activities' {
  interface Parts {
    dice: { rollTimes: number }
  }
}
// A new round starts without luck.
activityHas('dice', { start: { rollTimes: 0 } })

/** Where the dice stop, and which of the prizes there it is. */
interface Landing {
  id: number
  awd: DiceAward
}

const SPECIAL = 0.06
/**
 * A share of the special landings, not of all throws: 0.06 * 0.05 makes 0.003 without full luck.
 */
const GRAND = 0.05

const landing = (id: number, awards: readonly DiceAward[], random: Random): Landing => ({
  id,
  awd: oneOf(awards, random),
})

export function throwDice(isSure: boolean, random: Random = Math.random): Landing {
  const special = diceCells[SPECIAL_CELL]!.awards
  if (!isSure && random() >= SPECIAL) {
    // Ordinary cells run from 2 up to the one before `SPECIAL_CELL`, all equally likely.
    const id = 2 + Math.floor(random() * (SPECIAL_CELL - 2))
    return landing(id, diceCells[id]!.awards, random)
  }
  const isGrand = isSure || random() < GRAND
  return landing(
    SPECIAL_CELL,
    special.filter(({ big_awards: big }) => !!big === isGrand),
    random,
  )
}

export const diceRoutes = {
  'ac.dca': ({ world, player, params }) => {
    const num = params.among('num', 1, 10)
    // Must come before `take`, so that nobody pays for a round that is over.
    const round = runningRound(world, player, 'dice')
    take(player, PropId.tianyun1, num * DICE_COST)
    const part = partOf(player, round)
    let luck = part.rollTimes
    const randCell = Array.from({ length: num }, () => {
      // Luck is checked before it grows, so the throw that fills it is still an ordinary one and
      // the next is certain. A grand prize won by chance does not reset it.
      const isSure = luck >= DICE_LUCK
      luck = isSure ? 0 : luck + DICE_COST
      return throwDice(isSure)
    })
    part.rollTimes = luck
    return {
      randCell,
      awds: give(
        player,
        randCell.map(({ awd: { propId, num } }) => ({ propId, num })),
      ),
    }
  },
} satisfies Routes
