/*
 * Runs two guild activities in turn: one rewards the size of the guild, the other a name prefix
 * that its members take on. Handlers look up the running round and the caller's guild, and the
 * claims then go through one function that notes the goal with the player. What was taken is
 * therefore kept for each player, while the prefix and its note are shared by the guild for the
 * round.
 */
import { LEADER } from '../../../game/shared/guild/roles'
import { PREFIX_MAX, PREFIX_NOTE_MAX } from '../../../game/shared/names'
import { activity } from '../../../game/shared/offers/rows/activity'
import { awards } from '../../../game/shared/offers/rows/gifts'
import type { AwardRow } from '../../../game/shared/tables'
import { countTaken, PREFIX_ROUND, prefixIn, remind } from '../../features/guildPrefix'
import { guildOf } from '../../features/guilds'
import { checkClaim, Refusal, Status } from '../../refusal'
import { activityHas, partOf, type Round, runningRound } from '../../world/activities'
import { happens } from '../../world/calendar'
import { give } from '../../world/holdings'
import type { Player } from '../../world/player'
import { ownGuild } from '../guild/ownGuild'
import type { Call, Routes } from '../route'

const ASSEMBLY = 'leagueAssemble'

declare module '../../world/activities' {
  interface Parts {
    /** The goals whose reward was taken. */
    leagueAssemble: { awardNum: number[] }
  }
  // This is worked out by read below whenever the activity is looked at, not kept with the player.
  interface Seen {
    leagueAssemble: { members: number }
  }
}

// Each round lasts a whole week from Monday at 0:00, so assembly and prefix follow each other
// without overlap.
happens({ id: ASSEMBLY, weeks: [1, 3], days: [1], at: [0], hours: 7 * 24 })
happens({ id: PREFIX_ROUND, weeks: [2, 4], days: [1], at: [0], hours: 7 * 24 })
activityHas(ASSEMBLY, {
  start: { awardNum: [] },
  // A player without a guild sees 0 members instead of a refusal.
  read(world, player) {
    const guild = guildOf(world, player)
    return { members: guild ? Object.keys(guild.members).length : 0 }
  },
})

/** Each goal pays once in a round, whatever guild reached it. */
function claim(
  player: Player,
  round: Round<typeof ASSEMBLY | typeof PREFIX_ROUND>,
  goal: number,
  isReached: boolean,
  gifts: AwardRow[],
) {
  // This is the player's stored list itself, so the push below is what makes the claim last.
  const taken = partOf(player, round).awardNum
  // It must stand before the push, as a refused claim may not be noted as taken.
  checkClaim(taken.includes(goal), isReached)
  taken.push(goal)
  return give(player, gifts)
}

const find = <Row>(rows: readonly Row[], isMeant: (row: Row) => boolean): Row => {
  // An unknown goal counts as a bad parameter, unlike one that exists but is not reached.
  const row = rows.find(isMeant)
  if (!row) throw new Refusal(Status.badParams, '没有这个奖励')
  return row
}

/** The guild's own name as it is now. */
function ownPrefix(call: Call, lowest?: typeof LEADER) {
  // With LEADER given, other members are refused; without it, belonging to the guild is enough.
  const guild = ownGuild(call, lowest)
  return { guild, prefix: prefixIn(guild, runningRound(call.world, call.player, PREFIX_ROUND)) }
}

export const guildWelfareRoutes = {
  'ac.ao': (call) => {
    const { world, player, params } = call
    const round = runningRound(world, player, ASSEMBLY)
    const { members } = ownGuild(call)
    const id = params.int('id')
    const row = find(activity.leagueAssemble.list[0]!.detail, (each) => each.id === id)
    // Members are counted at the moment of the claim, so a goal reached earlier is lost again if
    // too many leave before it is claimed.
    return { awds: claim(player, round, id, Object.keys(members).length >= row.value, row.awards) }
  },

  'ac.ak': (call) => {
    const { world, player, params } = call
    const round = runningRound(world, player, PREFIX_ROUND)
    const guild = ownGuild(call)
    const goal = params.int('awardNum')
    // Goal 0 is the reward for the player's own renaming. It is noted in the same list as the
    // shared goals, so no row of the table may have the value 0.
    if (!goal) {
      const hasTaken = partOf(player, round).rename
      return { awards: claim(player, round, goal, hasTaken, awards.leagueRename!.awards) }
    }
    // Here the request names the row's value, not its id as for the assembly: awardNum 3 asks for
    // the reward for three members who carry the prefix.
    const row = find(activity.leagueRename.list[0]!.detail, ({ value }) => value === goal)
    return { awards: claim(player, round, goal, countTaken(guild, round) >= goal, row.awards) }
  },

  /** Whoever has no guild may look at the page too. */
  'ac.aj': (call) => {
    // ownPrefix would refuse somebody without a guild, so he is answered before it is called.
    if (!guildOf(call.world, call.player)) return {}
    const { pre, msg } = ownPrefix(call).prefix
    return { pre: encodeURIComponent(pre), msg: encodeURIComponent(msg) }
  },

  /** Once a round: members may already carry it. */
  'ac.am': (call) => {
    const { prefix } = ownPrefix(call, LEADER)
    const pre = call.params.words('pre', PREFIX_MAX, true)
    // The text is already decoded here. A percent sign left in it is thus part of the name itself
    // and is refused.
    if (!pre || /[<@%]/.test(pre)) throw new Refusal(Status.badName, '名字格式不正确')
    // The first accepted name stays for the round, and a refused one does not use up the attempt.
    if (prefix.pre) throw new Refusal(Status.failed, '本轮前缀已设定')
    prefix.pre = pre
    return {}
  },

  'ac.al': (call) => {
    // The note has no such limit: it may come before the name and be replaced at will.
    ownPrefix(call, LEADER).prefix.msg = call.params.words('msg', PREFIX_NOTE_MAX, true)
    return {}
  },

  'ac.an': (call) => {
    const { guild, prefix } = ownPrefix(call)
    if (prefix.pre) throw new Refusal(Status.failed, '本轮前缀已设定')
    remind(call, guild, call.player)
    return {}
  },
} satisfies Routes
