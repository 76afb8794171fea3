/*
 * Times twenty runs of chooseFighters on one crowded scene of 200 players, six monsters and a boss
 * against twenty plain sorts of the players by fp.
 */
import { chooseFighters, type RosterInput } from '../../../game/battle/roster/chooseFighters'
import { FightType, FightHeadType as Kind } from '../../../game/shared/fight'
import type { Contest } from '../rows'

const me = 1

export function setup(): Contest {
  // Remainders spread the cases: hp is 0 for every ninth player, and every 25th, eight in all,
  // targets me.
  const ps = Array.from({ length: 200 }, (_, i) => ({
    id: i + 1000,
    uId: i + 1000,
    type: Kind.Player,
    hp: i % 9,
    guild: i % 7,
    fp: (i * 7919) % 1000,
    kill: i % 120,
    target: i % 25 ? 2 : me,
  }))
  const monsters = Array.from({ length: 6 }, (_, i) => ({ id: i + 2, type: Kind.Monster, cId: 5, hp: 9 }))
  const scene: RosterInput = {
    type: FightType.worldboss,
    ps,
    isCross: false,
    fightsPlayers: true,
    slots: 15,
    perched: 0,
    ms: [...monsters, { id: 20, type: Kind.Boss, cId: 137, hp: 9, target: 1003 }],
    own: { id: me, uId: me, target: 2, guild: 3, name: '', role: null },
    free: 3,
    splitsGuild: true,
    hunted: 0,
    picked: {},
    showsCarts: true,
    lastCart: 0,
    redKill: 99,
    now: 0,
    questFighters: [],
    isTopBoss: ({ type }) => type === Kind.Boss,
  }
  return {
    ours: () => {
      for (let i = 0; i < 20; i++) chooseFighters(scene)
    },
    reference: () => {
      // Sorts a copy, so ps keeps its order for chooseFighters and for the next pass.
      for (let i = 0; i < 20; i++) [...ps].sort((one, other) => other.fp - one.fp)
    },
  }
}
