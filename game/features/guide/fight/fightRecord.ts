/*
 * Builds a whole fight on the client: the fighters at the start, those who join in two waves, and
 * the blows of fourteen rounds with the life left after each. Life is counted down while the
 * rounds are built, so blows must be created in the order in which they are seen. Newcomers are
 * not in the record's lists though its rounds name them, so they have to join before their first
 * blow is played.
 */
import type { Fighter } from '../../../battle/fighter'
import { getOwnFighterData } from '../../../core/player/players'
import {
  type FighterId,
  FightHeadType,
  type FightLog,
  FightLogKind,
  type FightSnapshot,
} from '../../../shared/fight'

export const bossId = 1
const ownId = 10
/** The six masters, by their fighters' numbers. */
const masters = [2, 3, 4, 5, 6, 7]
const traitor = 8
const bossLife = 14_185_056
const masterLife = 4_728_352

function fighter(id: number, cId: number, group: number, hp: number): Fighter {
  return {
    id,
    cId,
    group,
    hp,
    maxHp: hp,
    type: FightHeadType.Monster,
    uId: 0,
    lv: 100,
    skin: [],
    sex: 0,
    kill: 0,
    arm: 0,
    target: 0,
    pos: 8,
  }
}

const friend = (id: number, cId: number, group: number): Fighter =>
  Object.assign(fighter(id, cId, group, masterLife), { forceFriend: true })

/** Who joins the fight later on. */
export const newcomers = (wave: number): Fighter[] =>
  wave === 1
    ? [
        friend(3, 30005, 2),
        friend(4, 30006, 3),
        friend(5, 30007, 4),
        friend(6, 30008, 5),
        friend(7, 30009, 6),
      ]
    : [fighter(traitor, 30003, 1, masterLife)]

/** One man against the masters of six sects, as the player will see it: nobody asks the server. */
export function fightRecord(): { fightResult: FightSnapshot } {
  const boss = Object.assign(fighter(bossId, 30001, 0, bossLife), { target: 1, pos: 0 })
  // Without a user of his own the player stands among the others.
  const own = Object.assign(getOwnFighterData() as Fighter, { id: ownId, uId: 0, hp: 10_000, maxHp: 10_000 })
  return { fightResult: { ps: [own, friend(2, 30002, 1)], ms: [boss], logs: rounds() } }
}

function rounds(): FightLog[][] {
  const left = new Map<FighterId, number>([
    [bossId, bossLife],
    ...[...masters, traitor].map((id) => [id, masterLife] as const),
  ])
  const hit = (tId: number, ht: number, fId?: number, ct?: 1): FightLog => {
    // The log carries the life that remains: a second blow of 70,925 on master 2 leaves 4,728,352
    // - 141,850 = 4,586,502.
    const hp = left.get(tId)! - ht
    left.set(tId, hp)
    return { t: FightLogKind.attack, fId: fId ?? bossId, tId, ht, rht: 0, hp, ct }
  }
  // One blow of the boss at each of the six masters. The traitor is not among them and keeps his
  // full life.
  const stunt = (ht: number): FightLog => ({
    t: FightLogKind.stunt,
    fId: bossId,
    logs: masters.map((id) => hit(id, ht)),
  })
  const [first = 2] = masters
  return [
    ...Array.from({ length: 5 }, () => [hit(bossId, 47_284, first), hit(first, 70_925, bossId)]),
    ...masters.map((id) => [hit(bossId, 236_418, id, 1)]),
    [stunt(472_835)],
    [hit(first, 1_654_923, traitor, 1)],
    [stunt(1_891_341)],
  ]
}
