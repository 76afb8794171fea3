/*
 * Shows, likes, honours and challenges a sect's first disciple, who is either a player or a
 * built-in person, and registers three ranking boards as the module loads. The card, like and bout
 * routes ask brotherOf who holds the title now, and idOf and cardOf bridge the two shapes by
 * testing for an `i` field. A like is kept twice, as an id with the player and as a count in his
 * area. A bout runs from duel through noteVictory to placeOf, whose result goes into the reply.
 */
import type { FightRecord } from '../../../game/shared/fight'
import { PropId } from '../../../game/shared/propIds'
import { allSects } from '../../../game/shared/world/sects'
import { CHALLENGE_LEVEL, noteVictory, placeOf, quickest } from '../../features/brotherBouts'
import { playerCard, playerRow } from '../../features/cards'
import { byScore, ranked } from '../../features/competitions'
import { brotherOf, ownSect } from '../../features/sects'
import { duel } from '../../fight/duel'
import { personFighter, playerFighter } from '../../fight/fighters'
import { badParam, Refusal, Status } from '../../refusal'
import { areaOf, playersOf } from '../../world/areas'
import { give } from '../../world/holdings'
import { playerHas } from '../../world/player'
import type { World } from '../../world/world'
import { hasBoard } from '../ranks'
import type { Call, Routes } from '../route'

declare module '../../world/player' {
  interface Player {
    /** First disciples whom the player has liked; each holder of the title once. */
    likedBrothers: number[]
  }
}
// Likes stay with the player, while worship starts empty again with the day.
playerHas(() => ({ likedBrothers: [] }), { day: () => ({ i: { worship: [] } }) })

const THANKS = [{ propId: PropId.respect, num: 5 }]
const RESPECTS = [{ propId: PropId.respect, num: 10 }]
const WORSHIP_LEVEL = 18

export const brotherRoutes = {
  /** A sect's first disciple. Its dialogues begin with this card, so there always is one. */
  'gp.j': ({ world, player, params }) => {
    const sect = params.within('gId', 1, allSects.length)
    const brother = brotherOf(world, player.i.sId, sect)
    const uId = idOf(brother)
    // An area may have no entry for a sect yet, which reads as no likes.
    const like = areaOf(world, player.i.sId).brothers[sect]?.likes ?? 0
    return { l: { ...cardOf(world, brother), uId, like, isLiked: player.likedBrothers.includes(uId) } }
  },

  'gp.n': ({ world, player, params }) => {
    const sect = ownSect(player)
    const uId = idOf(brotherOf(world, player.i.sId, sect))
    // The client names whom it was shown. If the title has passed on since, the like is refused
    // instead of going to a stranger.
    if (params.int('tId') !== uId) throw new Refusal(Status.failed, '大师兄已易主')
    if (player.likedBrothers.includes(uId)) throw new Refusal(Status.failed, '已经膜拜过了')
    // The id is remembered, not the sect, so a new holder can be liked as well, but a former one
    // who returns cannot be liked twice.
    player.likedBrothers.push(uId)
    const { brothers } = areaOf(world, player.i.sId)
    brothers[sect] ??= { uId: 0, likes: 0 }
    brothers[sect].likes++
    return { awards: give(player, THANKS) }
  },

  /** Respects to the first disciple of the own sect, or to the three strongest of the area: to each once a day. */
  'r.k': ({ player, params }) => {
    const { i } = player
    const type = params.text('type')
    const isOwn = type === 'groupFp_1'
    // With four accepted types and no repeats, worship holds at most four entries a day.
    if (!isOwn && !/^svFp_[123]$/.test(type)) throw badParam('type')
    // The level matters for the own sect only; the three of the area can be honoured below it.
    if (isOwn && ownSect(player) && i.lv < WORSHIP_LEVEL) throw new Refusal(Status.levelLack, '人物等级不足')
    if (i.worship.includes(type)) throw new Refusal(Status.failed, '今日已膜拜过了')
    i.worship.push(type)
    return { awds: give(player, RESPECTS) }
  },

  /** A bout with him, for the honour and a place among the quickest. */
  'gp.m': (call) => {
    const { world, player, clock } = call
    const brother = brotherOf(world, player.i.sId, ownSect(player))
    if (player.i.lv < CHALLENGE_LEVEL) throw new Refusal(Status.levelLack, '人物等级不足')
    if (brother === player) throw new Refusal(Status.failed, '不能挑战自己')
    const rival = 'i' in brother ? playerFighter(world, brother) : personFighter(brother)
    const record = duel(playerFighter(world, player), rival, Math.random)
    const { isWin } = record.fightResult
    const timeConsume = secondsOf(record)
    // Must come before placeOf below, so that the reply's rank counts this bout. A lost one leaves
    // the records alone.
    if (isWin) noteVictory(player, timeConsume, clock.seconds)
    return { ...record, isWin, rank: placeOf(world, player), timeConsume }
  },
} satisfies Routes

type Brother = ReturnType<typeof brotherOf>

const idOf = (brother: Brother): number => ('i' in brother ? brother.i.uId : brother.id)

function cardOf(world: World, brother: Brother) {
  if (!('i' in brother)) {
    const { name, sex, group, icon } = brother
    return { name, sex, group, pic: icon }
  }
  const { i, attrs, moduleAttrs } = playerCard(brother)
  // Order matters: where names collide, `i` wins over the row and attrs win over `i`.
  return { ...playerRow(world, brother), ...i, ...attrs, equips: i.equip, moduleAttrs }
}

/**
 * The last log time, in milliseconds, rounded up: 6200 gives 7. A missing or empty log gives 1, so
 * no bout counts as zero seconds.
 */
const secondsOf = ({ fightResult: { logsTime = [] } }: FightRecord): number =>
  Math.max(1, Math.ceil((logsTime.at(-1) ?? 0) / 1000))

hasBoard('groupPro', ({ world, player, params }) =>
  quickest(world, player.i.sId, params.int('group', player.i.group)),
)
hasBoard('groupFp', ({ world, player, params }) => {
  // Players of other sects stay in the input with a score of 0.
  const sect = params.int('gId')
  return ranked(playersOf(world, player.i.sId), ({ i }) => (i.group === sect ? i.fp : 0))
})

/** Seconds: clients look at it again and again while sects are at war. */
const WAR_FRESH = 2

/** What players have taken from the attackers of the last war, each where he did most. */
function warriors({ world, player }: Call) {
  const { attackers } = areaOf(world, player.i.sId).war
  const deeds = Object.entries(attackers).flatMap(([team, { damage }]) =>
    Object.entries(damage).map(([uId, score]) => ({ uId: Number(uId), score, team: Number(team) })),
  )
  // Sorted upwards because a Map keeps the last value set for a key: of a player's 5 against one
  // team and 9 against another, the 9 remains.
  const best = new Map(deeds.sort((a, b) => a.score - b.score).map((deed) => [deed.uId, deed]))
  return [...best.values()].sort(byScore)
}
hasBoard('groupWar', warriors, WAR_FRESH)
