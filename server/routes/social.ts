/*
 * Serves friend lists, applications, the blacklist, player search, reports and player pages. The
 * three lists are followed by the client, so the routes that change them return an empty object
 * and leave the new rows to the view. Changes to friendships and applications go through the
 * functions of `relations`; this code decides beforehand whether they are allowed and throws a
 * Refusal if not.
 */
import { LONGEST_MESSAGE } from '../../game/shared/chat'
import { Answer, MOST_FRIENDS } from '../../game/shared/friends'
import { playerCard, playerRow, playerRows } from '../features/cards'
import { guildOf } from '../features/guilds'
import { considerFriend } from '../features/neighbours'
import { personCard } from '../features/people'
import {
  apply,
  areFriends,
  befriend,
  block,
  canHaveFriend,
  hasBlocked,
  part,
  withdraw,
} from '../features/relations'
import { isNamed } from '../ownWords'
import { Refusal, Status } from '../refusal'
import { areaHas, areaOf, playersOf } from '../world/areas'
import { hasBadges } from '../world/badges'
import { opens } from '../world/modules'
import type { Player } from '../world/player'
import type { Call, Routes } from './route'

/** Words that somebody found improper. */
interface Report {
  from: number
  tId: number
  msg: string
  type: number
  ts: number
}

declare module '../world/areas' {
  interface AreaState {
    /** For whoever runs the server. */
    reports: Report[]
  }
}
areaHas(() => ({ reports: [] }))
opens('friend')
// The badge's state is the number of applications still waiting, so it falls to 0 once all are
// answered.
hasBadges((_world, { applications }) => ({ friend: { state: applications.length } }))

const REPORTS = 100
const LONGEST_NAME = 8
const MOST_FOUND = 20

const full = () => new Refusal(Status.failed, '好友已达上限')
const unknown = () => new Refusal(Status.failed, '查无此人')

/** Another player, whom the request names. */
function otherIn({ world, player, params }: Call, field = 'fId'): Player {
  const other = world.players.get(params.int(field))
  if (!other || other === player || other.born !== 2) throw unknown()
  return other
}

/** Those of the players whom a list in the request names. */
const othersIn = ({ world, params }: Call): Player[] =>
  params.ints('fIds', MOST_FRIENDS).flatMap((uId) => world.players.get(uId) ?? [])

export const socialRoutes = {
  'f.a': ({ world, player, view }) =>
    view.follow('Friend.getList', () => ({ l: playerRows(world, player.friends) })),

  'f.c': ({ world, player, view }) =>
    view.follow('Friend.getBlackList', () => ({ l: playerRows(world, player.blacklist) })),

  /** An application has no number of its own: it is its player's. */
  'f.d': ({ world, player, view }) =>
    view.follow('Friend.getApply', () => ({
      l: playerRows(world, player.applications).map((row) => ({ ...row, faId: row.uId })),
    })),

  'f.e': (call) => {
    const { player } = call
    const other = otherIn(call)
    if (areFriends(player, other)) throw new Refusal(Status.failed, '对方已成为好友，请勿重复申请')
    if (hasBlocked(player, other)) throw new Refusal(Status.failed, '对方在你黑名单里')
    if (hasBlocked(other, player)) throw new Refusal(Status.failed, '对方拒绝了你的好友申请')
    if (!canHaveFriend(player)) throw full()
    // If the other has already asked, applying makes the two friends at once, so the other needs
    // room now. Otherwise that room is only checked when the application is accepted.
    if (player.applications.includes(other.i.uId) && !canHaveFriend(other))
      throw new Refusal(Status.failed, '对方好友已达上限')
    apply(player, other)
    considerFriend(call, player, other)
    return {}
  },

  'f.f': ({ world, player, params }) => {
    const answer = params.within('ac', Answer.accept, Answer.refuseAll)
    const isForAll = answer === Answer.acceptAll || answer === Answer.refuseAll
    // An answer for all takes every waiting application and ignores `faId`. A single id goes
    // through the same filter below, so one that is no longer waiting leaves an empty list and is
    // refused.
    const asked = isForAll ? player.applications : [params.int('faId')]
    const applicants = asked
      .filter((uId) => player.applications.includes(uId))
      .flatMap((uId) => world.players.get(uId) ?? [])
    if (!applicants.length) throw new Refusal(Status.failed, '该申请已失效')
    if (answer === Answer.refuse || answer === Answer.refuseAll) {
      for (const applicant of applicants) withdraw(player, applicant)
      return {}
    }
    // Both checks precede any change, so a refusal leaves every application in place. The second
    // refuses only when none of the applicants has room; one with room is enough to go on.
    if (!canHaveFriend(player)) throw full()
    if (!applicants.some(canHaveFriend)) throw new Refusal(Status.failed, '对方好友已达上限')
    // Those for whom there is no room on either side go on waiting.
    for (const applicant of applicants)
      if (canHaveFriend(player) && canHaveFriend(applicant)) befriend(player, applicant)
    return {}
  },

  'f.g': (call) => {
    for (const friend of othersIn(call)) part(call.player, friend)
    return {}
  },

  'f.h': (call) => {
    const { player } = call
    const other = otherIn(call)
    // Blocking somebody again passes even with a full blacklist, as that needs no new place.
    if (!hasBlocked(player, other) && player.blacklist.length >= MOST_FRIENDS)
      throw new Refusal(Status.failed, '黑名单已达上限')
    block(player, other)
    return {}
  },

  'f.i': (call) => {
    const { player } = call
    const freed = othersIn(call).map(({ i }) => i.uId)
    player.blacklist = player.blacklist.filter((uId) => !freed.includes(uId))
    return {}
  },

  /** Whose name holds the word; the nearest come first. `req`: the player has asked them already. */
  'f.k': ({ world, player, params }) => {
    const name = params.words('name', LONGEST_NAME)
    if (!name) throw new Refusal(Status.failed, '不能为空!')
    // The filter makes a new array, so sorting in place does not disturb the one it came from.
    // Every match holds the word, so the shorter name is the closer one: for a word of two
    // characters, a name of two precedes a name of three.
    const found = playersOf(world, player.i.sId)
      .filter((other) => other !== player && isNamed(other.i.uNa, name))
      .sort((a, b) => a.i.uNa.length - b.i.uNa.length)
    return {
      l: found.slice(0, MOST_FOUND).map((other) => ({
        ...playerRow(world, other),
        req: other.applications.includes(player.i.uId) ? 1 : 0,
      })),
    }
  },

  /** The line itself may be gone here while somebody still reads it. */
  'cm.c': (call) => {
    const { world, player, params } = call
    const tId = otherIn(call, 'tId').i.uId
    const msg = params.words('msg', LONGEST_MESSAGE)
    const report: Report = { from: player.i.uId, tId, msg, type: params.int('type'), ts: params.int('ts') }
    const area = areaOf(world, player.i.sId)
    // Keeps the newest hundred: with 100 held, one more pushes out the oldest. The list is
    // replaced by a new array, not changed in place.
    area.reports = [...area.reports, report].slice(-REPORTS)
    return {}
  },

  /** The page of a player: the viewer's own half and, for somebody else, the other's. */
  'f.b': ({ world, player, params }) => {
    const id = params.int('fId', player.i.uId)
    const card = (one: Player) => playerCard(one, guildOf(world, one)?.name)
    if (id === player.i.uId) return { u: card(player) }
    const other = world.players.get(id)
    // Unlike the other routes, this one does not use `otherIn`: an id without a player in the
    // world may still have a card from `personCard`. Only when both give nothing is the request
    // refused.
    const f = other ? card(other) : personCard(id)
    if (!f) throw unknown()
    return { u: card(player), f }
  },
} satisfies Routes
