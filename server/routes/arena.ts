import { DuelKind } from '../../game/shared/arena'
import { weekAwards } from '../../game/shared/growth/rows/arena'
import { parsePrizes } from '../../game/shared/prizes'
import { checkPrice, skipDuel } from '../fight/arena'
import { Refusal, Status } from '../refusal'
import { areaOf } from '../world/areas'
import { hasBadges } from '../world/badges'
import { playerRow } from '../world/cards'
import { guildOf } from '../world/guilds'
import { give } from '../world/holdings'
import { findRival, ladderOf, rankOf, remember, scoreOf } from '../world/ladder'
import type { Player } from '../world/player'
import { hasBoard } from './ranks'
import type { Call, Routes } from './route'

hasBadges((_world, { arena }) => ({
  newArena: { state: arena.num > 0 ? 1 : arena.nextTime },
  newArenaLog: { state: arena.unseen },
}))

const arenaBoard = ({ world, player }: Call) => ladderOf(world, player.i.sId)
hasBoard('arenaScore', arenaBoard)
hasBoard('arena', arenaBoard)

/** Somebody in particular, for who has an order for it; otherwise whoever suits him. */
function rivalFor({ world, player, params }: Call, type: DuelKind): Player {
  if (type !== DuelKind.challenge) {
    const rival = findRival(world, player)
    if (!rival) throw new Refusal(Status.failed, '暂无对手')
    return rival
  }
  const rival = world.players.get(params.int('tId'))
  if (!rival || rival === player || rival.i.sId !== player.i.sId)
    throw new Refusal(Status.failed, '对手不存在')
  return rival
}

export const arenaRoutes: Routes = {
  'nar.a': ({ world, player, view }) => {
    const { arena } = player
    scoreOf(world, player)
    arena.rank = rankOf(world, player)
    arena.firstLog = areaOf(world, player.i.sId).arenaNews.slice(-1)
    return view.follow('NewArena.getInfo', () => {
      const { num, nextTime, win, ids, rank, score, firstLog } = player.arena
      return { num, nextTime, win, ids, rank, score, firstLog }
    })
  },

  /** Finds a rival. The duel is paid for when it begins. */
  'nar.b': (call) => {
    const { world, player, params } = call
    const type = params.within('type', DuelKind.free, DuelKind.challenge) as DuelKind
    checkPrice(player, type)
    const rival = rivalFor(call, type)
    remember(player, rival, type)
    const guildName = guildOf(world, rival)?.name
    const stand = { rank: rankOf(world, rival), score: scoreOf(world, rival), guildName }
    return { tId: rival.i.uId, op: Object.assign(playerRow(world, rival), stand) }
  },

  /** What everybody talks about, or the player's own duels since the last one that he knows. */
  'nar.c': ({ world, player, params }) => {
    if (params.int('sv', 0)) return { l: areaOf(world, player.i.sId).arenaNews }
    const since = params.int('time', 0)
    player.arena.unseen = 0
    return { l: player.arena.log.filter(({ time }) => time > since) }
  },

  'nar.e': ({ player, params }) => {
    const { arena } = player
    const row = weekAwards[params.int('index')]
    if (!row || arena.win < row.winStreak) throw new Refusal(Status.failed, '尚未达成')
    if (arena.ids.includes(row.id)) throw new Refusal(Status.failed, '奖励已领取')
    arena.ids.push(row.id)
    return { awards: give(player, parsePrizes(row.awards)) }
  },

  'nar.f': skipDuel,
}
