/*
 * Takes players' words for the area, the guild, all areas or one friend, and serves the histories
 * of these talks. A speaking route first settles whom the words are for, then has `heard` check
 * them and start the cooldown, and then hands the finished line on to be kept and pushed. The
 * cooldown is one field on the player, so it holds across all channels. Friends' talks and their
 * unread marks are kept per player, so reading or deleting changes one side.
 */
import { CHAT_COOLDOWN, ChatType, LONGEST_MESSAGE } from '../../game/shared/chat'
import { playerRow } from '../features/cards'
import {
  areaMates,
  hasUnread,
  keep,
  lineOf,
  markRead,
  say,
  sayInGuild,
  sayToFriend,
  worldChat,
} from '../features/chat'
import { guildOf } from '../features/guilds'
import { considerReply, overhear } from '../features/neighbours'
import { Refusal, Status } from '../refusal'
import { isRunning } from '../world/activities'
import { areaOf } from '../world/areas'
import { hasBadges } from '../world/badges'
import { opens } from '../world/modules'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Call, Routes } from './route'

opens('chat')
hasBadges((_world, player) => ({ friendChat: { state: hasUnread(player) ? 1 : 0 } }))

/** Cross-server events bring the players of several areas together. */
const bridges = new Set(['practice', 'yumenPass', 'heroLand'])

/**
 * A round counts when its id is in the set or contains "cross" in any case, as `bcCrossRank` does,
 * and it is running.
 */
function meetsOthers({ activities }: World, now: number): boolean {
  return activities.list.some(
    (round) => (bridges.has(round.id) || /cross/i.test(round.id)) && isRunning(round, now, true),
  )
}

/** The player's words, when they may be said. */
function heard({ player, params, clock }: Call): string {
  // The order matters: `nextChat` is set after the last check, so refused words cost no cooldown.
  // If the cooldown were 5, words at second 100 would set it to 104, and second 104 would be
  // accepted.
  const text = params.words('msg', LONGEST_MESSAGE)
  if (!text) throw new Refusal(Status.failed, '请输入内容')
  if (player.isMuted) throw new Refusal(Status.failed, '你已被禁言')
  if (clock.seconds < player.nextChat) throw new Refusal(Status.failed, '说话太快了，请稍后再试')
  // Both clocks cut their seconds.
  player.nextChat = clock.seconds + CHAT_COOLDOWN - 1
  return text
}

/**
 * Looks at the writer's friends and the receiver's blacklist, but not at the receiver's friends.
 * Writing to oneself is answered like an unknown id.
 */
function friendOf({ world, player, params }: Call): Player {
  const friend = world.players.get(params.int('fId'))
  if (!friend || friend === player) throw new Refusal(Status.failed, '查无此人')
  if (!player.friends.includes(friend.i.uId)) throw new Refusal(Status.failed, '对方还不是您的好友')
  if (friend.blacklist.includes(player.i.uId)) throw new Refusal(Status.failed, '对方不愿与你交谈')
  return friend
}

export const chatRoutes = {
  'c.a': ({ world, player, clock }) => ({ l: worldChat(world, player.i.sId, clock.seconds) }),
  /** Of the own area, and of all together, which nobody has told anything yet. */
  'c.j': ({ world, player, params }) => ({
    l: params.int('type') === 1 ? areaOf(world, player.i.sId).announced : [],
  }),
  'c.i': ({ world, player }) => ({ l: guildOf(world, player)?.said ?? [] }),
  'c.l': ({ world, player }) => ({ l: areaOf(world, player.i.sId).chat.cross }),
  'fl.a': ({ player }) => ({ l: player.fightLog }),

  'c.c': (call) => {
    const { world, player, clock } = call
    const history = worldChat(world, player.i.sId, clock.seconds)
    // `heard` runs while the arguments are evaluated, so a refusal leaves the history untouched
    // and nothing is pushed.
    const line = lineOf(world, player, ChatType.world, heard(call), clock.seconds)
    keep(history, line)
    say(call, areaMates(world, player.i.sId), line)
    overhear(call, player)
    return {}
  },

  'c.h': (call) => {
    const { world, player, clock } = call
    // Looked up before `heard`, so that a player without a guild is refused without starting the
    // cooldown.
    const guild = guildOf(world, player)
    if (!guild) throw new Refusal(Status.failed, '你还没有帮会')
    sayInGuild(call, guild, lineOf(world, player, ChatType.guild, heard(call), clock.seconds))
    return {}
  },

  'c.k': (call) => {
    // The channel has to be open before the words are checked. The line then goes into the cross
    // history of each area state, where `c.l` reads it, and out to all who are online.
    const { world, player, clock } = call
    if (!meetsOthers(world, clock.seconds)) throw new Refusal(Status.failed, '跨服频道尚未开启')
    const line = lineOf(world, player, ChatType.cross, heard(call), clock.seconds)
    for (const { chat } of world.areaStates.values()) keep(chat.cross, line)
    say(call, world.online, line)
    return {}
  },

  'c.d': (call) => {
    const { world, player, clock } = call
    // Must come before `heard`: a wrong or unwilling receiver should not use up the cooldown.
    const friend = friendOf(call)
    sayToFriend(call, player, friend, lineOf(world, player, undefined, heard(call), clock.seconds))
    considerReply(call, player, friend)
    return {}
  },

  /** Clients that have the talk already ask again to say that the last words were seen. */
  'c.e': ({ player, params }) => {
    const friend = params.int('fId')
    markRead(player, friend)
    return { l: player.talks[friend] ?? [] }
  },

  'c.f': ({ world, player }) => ({
    l: Object.entries(player.talks)
      .flatMap(([id, lines]) => {
        // Keys of `talks` are strings, hence the conversion. Talks with unknown players or without
        // a line are left out, and the newest come first.
        const other = world.players.get(Number(id))
        const time = lines.at(-1)?.time
        const unread = player.unread.includes(Number(id))
        return other && time ? [{ ...playerRow(world, other), time, unread }] : []
      })
      .sort((a, b) => b.time - a.time),
  }),

  'c.g': ({ player, params }) => {
    const friend = params.int('fId')
    // The mark is taken off along with the talk; otherwise the player would keep an unread mark
    // for a talk that is gone.
    markRead(player, friend)
    delete player.talks[friend]
    return {}
  },
} satisfies Routes
