/*
 * Serves two ladders of duels, one within a server and one between servers, with the same
 * handlers: `matches` and `tells` take the ladder and return the route. Finding a rival checks the
 * price and notes him in the player's standing, and the fight itself begins elsewhere; `skipDuel`
 * ends it. Beside the routes, the module registers badges, the calendar entry of the cross-server
 * round and the ranking boards when it is loaded.
 */
import { DuelKind } from '../../game/shared/arena'
import { weekAwards } from '../../game/shared/growth/rows/arena'
import { eventDesigns } from '../../game/shared/growth/rows/eventRanks'
import { parsePrizes } from '../../game/shared/prizes'
import { playerRow } from '../features/cards'
import { crossLadder } from '../features/crossLadder'
import { guildOf } from '../features/guilds'
import {
  arenaLadder,
  findRival,
  type Ladder,
  ladderOf,
  rankOf,
  remember,
  rivalsOf,
  scoreOf,
} from '../features/ladder'
import { checkPrice, skipDuel } from '../fight/arena'
import { Refusal, Status } from '../refusal'
import { areaOf } from '../world/areas'
import { hasBadges } from '../world/badges'
import { happens } from '../world/calendar'
import { give } from '../world/holdings'
import type { Player } from '../world/player'
import { hasBoard } from './ranks'
import type { Call, Routes } from './route'

// While duels are left the state is 1; with none left it is the time of the next one. The logs
// show how many entries are unseen.
hasBadges((_world, { arena, crossArena }) => ({
  newArena: { state: arena.num > 0 ? 1 : arena.nextTime },
  newArenaLog: { state: arena.unseen },
  crossArenaLog: { state: crossArena.unseen },
}))

/** From the first hour of Tuesday until 22 h on Saturday; what it brings can be claimed until Sunday is over. */
happens({
  id: 'crossArena',
  days: [2],
  at: [0],
  hours: 4 * 24 + 22,
  settle: 1 / 6,
  awards: 26,
  design: () => ({ cross_pvp_rank: eventDesigns.crossArena }),
})

const arenaBoard = ({ world, player }: Call) => ladderOf(world, player.i.sId)
/** The ranking says how often it is made anew. */
const RENEWED = 300
// Both names lead to the same board, that of the player's own server.
for (const type of ['arenaScore', 'arena'])
  hasBoard(type, arenaBoard, RENEWED, ({ world, player }) => scoreOf(world, player))

/** Somebody in particular, for who has an order for it; otherwise whoever suits him. */
function rivalFor({ world, player, params }: Call, type: DuelKind, ladder: Ladder): Player {
  // Only a challenge reads `tId`; for other kinds a `tId` that was sent has no effect.
  if (type !== DuelKind.challenge) {
    const rival = findRival(world, player, ladder)
    if (!rival) throw new Refusal(Status.failed, '暂无对手')
    return rival
  }
  const uId = params.int('tId')
  // The id is looked up among the rivals this ladder allows, so an unknown player or the player
  // himself is refused.
  const rival = rivalsOf(world, player, ladder).find(({ i }) => i.uId === uId)
  if (!rival) throw new Refusal(Status.failed, '对手不存在')
  return rival
}

/** Finds a rival. The duel is paid for when it begins. */
const matches = (ladder: Ladder) => (call: Call) => {
  const { world, player, params } = call
  if (!ladder.isOpen(world)) throw new Refusal(Status.failed, '活动已结束')
  const type = params.within('type', DuelKind.free, DuelKind.challenge) as DuelKind
  const standing = ladder.standing(world, player)
  // Comes before the search, so who cannot pay is refused without any rival being noted.
  checkPrice(standing, player, type)
  const rival = rivalFor(call, type, ladder)
  remember(standing, rival, type)
  const guildName = guildOf(world, rival)?.name
  const stand = { rank: rankOf(world, rival, ladder), score: scoreOf(world, rival, ladder), guildName }
  // Rank and points are those of this ladder, and they are laid over the rival's general row.
  return { tId: rival.i.uId, op: Object.assign(playerRow(world, rival), stand) }
}

/** What everybody talks about, or the player's own duels since the last one that he knows. */
const tells =
  (ladder: Ladder) =>
  ({ world, player, params }: Call) => {
    // Any `sv` but 0 asks for the news of the area; left out, it means the player's own log.
    if (params.int('sv', 0)) return { l: areaOf(world, player.i.sId)[ladder.news] }
    const since = params.int('time', 0)
    const standing = ladder.standing(world, player)
    // Reading the log marks all of it as seen, even if `since` leaves nothing to send.
    standing.unseen = 0
    return { l: standing.log.filter(({ time }) => time > since) }
  }

export const arenaRoutes = {
  'nar.a': ({ world, player, view }) => {
    const { arena } = player
    scoreOf(world, player)
    // Stored in the record because the followed view reads it from there; it is reckoned anew when
    // the player asks for this page, not at each update.
    arena.rank = rankOf(world, player)
    return view.follow('NewArena.getInfo', () => {
      const { num, nextTime, win, ids, rank, score } = player.arena
      // A list of the latest news alone, or an empty one while there is none.
      const firstLog = areaOf(world, player.i.sId).arenaNews.slice(-1)
      return { num, nextTime, win, ids, rank, score, firstLog }
    })
  },

  'nar.b': matches(arenaLadder),
  'nar.c': tells(arenaLadder),

  'nar.e': ({ player, params }) => {
    const { arena } = player
    const row = weekAwards[params.int('index')]
    // An index outside the table finds no row and is refused like a box not yet earned.
    if (!row || arena.win < row.winStreak) throw new Refusal(Status.failed, '尚未达成')
    if (arena.ids.includes(row.id)) throw new Refusal(Status.failed, '奖励已领取')
    // The row's id is noted with the reward, and the check above refuses it from then on.
    arena.ids.push(row.id)
    return { awards: give(player, parsePrizes(row.awards)) }
  },

  'nar.f': (call) => skipDuel(call, arenaLadder),

  'ac.caa': matches(crossLadder),
  'ac.cab': tells(crossLadder),
  'ac.cad': (call) => skipDuel(call, crossLadder),
} satisfies Routes
