import type { Deed } from '../../../game/shared/deeds'
import { isCrossId } from '../../../game/shared/entrances'
import { EntryRefusal, FightType } from '../../../game/shared/fight'
import { PropId } from '../../../game/shared/propIds'
import { expOf, passTrials, practiceTrials, type Trial } from '../../../game/shared/trials'
import { Refusal } from '../../refusal'
import type { Call } from '../../routes/route'
import { findRunning, type Round } from '../../world/activities'
import { areaOf, meetingAreas } from '../../world/areas'
import { count } from '../../world/counters'
import type { Player } from '../../world/player'
import type { World } from '../../world/world'
import { join } from '../chapters/common'
import { type BossKill, type Place, places, type SceneScript, type Share } from '../place'
import { checkLevel, coolings, trialOf, trialPlace, trialShares } from './common'
import { ranked } from './ranked'

const RETURN = 600

interface EventTrials {
  rows: Record<number, Trial>
  type: FightType
  /** What each paid win takes. */
  ticket: number
  script: SceneScript
  /** Whom the list names as the last winner. */
  winner(kill: BossKill): string
  /** By which the players are ranked. */
  score: Deed
}

/** Trials in which the players of several servers meet while a round runs. */
export const eventTrials = {
  practice: {
    rows: practiceTrials,
    type: FightType.bloodBattle,
    ticket: PropId.bBticket,
    script: coolings,
    winner: ({ owner }: BossKill) => owner?.guildName ?? '',
    score: 'practiceExp',
  },
  yumenPass: {
    rows: passTrials,
    type: FightType.crossToken,
    ticket: PropId.cBticket,
    script: join(
      coolings,
      ranked('rankPsList', ({ id }) => id, true),
    ),
    winner: ({ owner }: BossKill) => owner?.name ?? '',
    score: 'yumenPassExp',
  },
} as const satisfies Record<string, EventTrials>

export type EventTrial = keyof typeof eventTrials

for (const name of Object.keys(eventTrials) as EventTrial[])
  places[`cross ${name}`] = (call, cId) => eventPlace(call, name, cId)

/** Servers that meet are known by the first of them, which also keeps what they share. */
export const groupOf = (sId: number): number => meetingAreas(sId)[0]!

/** A place of an event that is for one area, or under another name for all that meet. */
export function groundOf(event: string, cId: number, sId: number) {
  const sceneId = `${event}_${cId}`
  if (!isCrossId(event)) return { sceneId, sId }
  const group = groupOf(sId)
  return { sceneId: `${sceneId}_${group}`, cross: true, group, areas: meetingAreas(sId) } as const
}

export function eventPlace(
  { world, player }: Pick<Call, 'world' | 'player'>,
  name: EventTrial,
  cId: number,
): Place {
  const { rows, type, ticket, script, winner, score } = eventTrials[name]
  const row: Trial = trialOf(rows, cId)
  const place = meetingPlace(world, player, name, row)
  return {
    ...place,
    type,
    shares(kill) {
      if (kill.owner) nameWinner(world, place, winner(kill))
      const won: Share['won'] = (player) => count(player, score, expOf(row))
      return trialShares(kill, row, () => ({ propId: ticket, num: 1 })).map((share) => ({ ...share, won }))
    },
    script,
  }
}

/** Where the players of several servers meet for a boss while the event of that name runs. */
export function meetingPlace(world: World, player: Player, name: string, row: Trial) {
  const group = groupOf(player.i.sId)
  const sceneId = `${name}_${row.id}_${group}`
  return {
    ...trialPlace(row),
    key: sceneId,
    sceneId,
    cross: true,
    group,
    areas: meetingAreas(group),
    reborns: 0,
    revive: RETURN,
    inspire: 2,
    reminds: { type: name },
    admits(player: Player) {
      const round = findRunning(world, name)
      if (!round) throw new Refusal(EntryRefusal.notYet, '活动未开启')
      // Some have rounds about one map of them.
      const { mapType = row.type } = round as Round<EventTrial>
      if (mapType !== row.type) throw new Refusal(EntryRefusal.notYet, '首领不在此处')
      checkLevel(player, row)
    },
  } satisfies Partial<Place>
}

/** The list of the event says so until somebody else wins. */
export function nameWinner(
  world: World,
  { group, reminds, cId }: ReturnType<typeof meetingPlace>,
  name: string,
): void {
  areaOf(world, group).lastKillers[`${reminds.type}_${cId}`] = name
}
