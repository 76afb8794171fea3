import { EntryRefusal, FightType } from '../../../game/shared/fight'
import { PropId } from '../../../game/shared/propIds'
import { passTrials, practiceTrials, type Trial } from '../../../game/shared/trials'
import { Refusal } from '../../refusal'
import type { Call } from '../../routes/route'
import { findRunning } from '../../world/activities'
import { areaOf, meetingAreas } from '../../world/areas'
import { join } from '../chapters/common'
import { type BossKill, type Place, places } from '../place'
import { checkLevel, coolings, trialOf, trialPlace, trialShares } from './common'
import { ranked } from './ranked'

const RETURN = 600

/** Trials in which the players of several servers meet while a round runs. */
export const eventTrials = {
  practice: {
    rows: practiceTrials,
    type: FightType.bloodBattle,
    ticket: PropId.bBticket,
    script: coolings,
    /** Whom the list names as the last winner. */
    winner: ({ owner }: BossKill) => owner?.guildName ?? '',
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
  },
}

export type EventTrial = keyof typeof eventTrials

for (const name of Object.keys(eventTrials) as EventTrial[])
  places[`cross ${name}`] = (call, cId) => eventPlace(call, name, cId)

/** Servers that meet are known by the first of them, which also keeps what they share. */
export const groupOf = (sId: number): number => meetingAreas(sId)[0]!

export function eventPlace(
  { world, player }: Pick<Call, 'world' | 'player'>,
  name: EventTrial,
  cId: number,
): Place {
  const { rows, type, ticket, script, winner } = eventTrials[name]
  const row: Trial = trialOf(rows, cId)
  const group = groupOf(player.i.sId)
  const sceneId = `${name}_${cId}_${group}`
  return {
    ...trialPlace(row),
    key: sceneId,
    sceneId,
    cross: true,
    group,
    areas: meetingAreas(group),
    type,
    reborns: 0,
    revive: RETURN,
    inspire: 2,
    reminds: { type: name },
    admits(player) {
      if (!findRunning(world, name)) throw new Refusal(EntryRefusal.notYet, '活动未开启')
      checkLevel(player, row)
    },
    shares(kill) {
      if (kill.owner) areaOf(world, group).lastKillers[`${name}_${cId}`] = winner(kill)
      return trialShares(kill, row, () => ({ propId: ticket, num: 1 }))
    },
    script,
  }
}
