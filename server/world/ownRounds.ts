import { activityLevel } from '../../game/shared/entrances'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { type Round, setOwnRounds } from './activities'
import { ENDLESS } from './calendar'
import type { Player } from './player'
import { hearOfPlayers } from './presence'

interface OwnRound {
  id: string
  /** Whose entrance it shares. */
  entrance?: string
  /** Whether this player still has it before him. */
  isDue?(player: Player): boolean
}

const kinds: OwnRound[] = []

/**
 * Says of which activities every player has a round of his own, from his first day or the game's first with them on; called
 * once, beside the feature's routes. It lasts until the feature gives it an end.
 */
export function eachHas(...rounds: OwnRound[]): void {
  kinds.push(...rounds)
}

export const ownRound = <Id extends string>({ ownRounds }: Player, id: Id): Round<Id> | undefined =>
  ownRounds.list.find((round): round is Round<Id> => round.id === id)

export function beginOwnRounds(player: Player, now: number): void {
  const missing = kinds.filter(({ id, isDue }) => !ownRound(player, id) && isDue?.(player) !== false)
  if (!missing.length) return
  const rounds = missing.map(({ id, entrance = id }): ActivityRecord => {
    const times = { start: now, end: ENDLESS, awardEnd: ENDLESS }
    return { id, idx: now, cId: 1, ...times, lv: activityLevel(entrance) }
  })
  setOwnRounds(player, [...player.ownRounds.list, ...rounds])
}

export function endOwnRound(player: Player, id: string, end: number): void {
  const ending = { end, awardEnd: end }
  setOwnRounds(
    player,
    player.ownRounds.list.map((round) => (round.id === id ? { ...round, ...ending } : round)),
  )
}

// Where the calendar stands still, tests say what there is.
hearOfPlayers(({ world, clock }, player, isHere) => {
  if (isHere && world.followsCalendar) beginOwnRounds(player, clock.seconds)
})
