import { between } from '../../game/shared/chance'
import { countStep, counts as prices } from '../../game/shared/counts'
import {
  FIRST_DISGUISE,
  GUARDS_TO_BEAT,
  type PalaceKind,
  PalaceStage,
  type PalaceVisit,
  SWEEP_FROM,
  SWEEP_PRICE,
  stageId,
  stageOf,
  VISIT_TIME,
} from '../../game/shared/events/palace'
import {
  bandOf,
  boxAwards,
  captainAwards,
  disguises,
  guardAwards,
} from '../../game/shared/growth/rows/palace'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow, WonRow } from '../../game/shared/tables'
import { expOf } from '../../game/shared/trials'
import { Refusal, Status } from '../refusal'
import type { Game } from '../routes/route'
import { runningRound } from '../world/activities'
import { Agenda } from '../world/agenda'
import { count, counts } from '../world/counters'
import { give, owned, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    palace: PalaceVisit
    crossPalace: PalaceVisit
  }
}
declare module '../world/agenda' {
  interface Due {
    visitOver: { uId: number; kind: PalaceKind; expire: number }
  }
}

const run = {
  expire: 0,
  progress: 0,
  name: '',
  buff: FIRST_DISGUISE,
  buffTimes: 0,
  boxKey: 0,
  gemNums: 0,
  killMs: 0,
  killBoss: 0,
  exp: 0,
  lv: 0,
}
playerHas(() => ({ palace: { ...run, accomplish: 0 }, crossPalace: { ...run, accomplish: 0 } }))
counts('palaceExp', 'crossPalaceExp')

const TICKETS = 1

/** The visit that runs; refused when there is none. */
export function visitOf(player: Player, kind: PalaceKind, now: number): PalaceVisit {
  const visit = player[kind]
  if (visit.expire <= now) throw new Refusal(Status.failed, '本次夜探已结束')
  return visit
}

export function startVisit({ world, clock }: Game, player: Player, kind: PalaceKind): void {
  const now = clock.seconds
  runningRound(world, player, kind)
  const visit = player[kind]
  if (visit.expire > now) throw new Refusal(Status.failed, '夜探已经开始')
  take(player, PropId.vCticket, TICKETS)
  const expire = now + VISIT_TIME
  Object.assign(visit, run, { expire, lv: bandOf(player.i.mlv) })
  world.agenda.at(expire, 'visitOver', { uId: player.i.uId, kind, expire })
}

/** Another one than he has. */
export function drawDisguise(player: Player, kind: PalaceKind, now: number): void {
  const visit = visitOf(player, kind, now)
  take(player, PropId.gc, countStep(prices[PropId.vBuff], visit.buffTimes)!.cost)
  const others = Object.values(disguises).filter(({ id }) => id !== visit.buff)
  visit.buff = others[between(0, others.length - 1)]!.id
  visit.buffTimes++
}

/** What a visitor wins counts for his place among all who were there. */
export function earn(player: Player, kind: PalaceKind, awards: AwardRow[]): AwardRow[] {
  const exp = expOf({ awards })
  player[kind].exp += exp
  count(player, `${kind}Exp`, exp)
  return awards
}

/** All that a visit to people of this strength brings. */
export function visitAwards(lv: number): AwardRow[] {
  const ofGuards = guardAwards(lv).map(({ propId, num }) => ({ propId, num: num * GUARDS_TO_BEAT }))
  const total = new Map<number, number>()
  for (const { propId, num } of [...ofGuards, ...captainAwards(lv), ...boxAwards(lv)])
    total.set(propId, (total.get(propId) ?? 0) + num)
  return [...total].map(([propId, num]) => ({ propId, num }))
}

/** For who has made enough of them. */
export function sweepVisit({ world, clock }: Game, player: Player, kind: PalaceKind): WonRow[] {
  runningRound(world, player, kind)
  const { accomplish, expire } = player[kind]
  if (accomplish < SWEEP_FROM) throw new Refusal(Status.failed, '夜探次数不足')
  if (expire > clock.seconds) throw new Refusal(Status.failed, '夜探已经开始')
  if (owned(player, PropId.vCticket) < TICKETS) throw new Refusal(Status.itemLack, '物品数量不足')
  take(player, PropId.gc, SWEEP_PRICE)
  take(player, PropId.vCticket, TICKETS)
  return give(player, earn(player, kind, visitAwards(bandOf(player.i.mlv))))
}

/** The gate has let him in with his key, and the box has taken it. */
const hasOpenedBox = (kind: PalaceKind, { progress, boxKey }: PalaceVisit): boolean =>
  stageOf(kind, progress) === PalaceStage.treasure && !boxKey

/** Players of the same strength meet in a stage, those of one area or of all that share it. */
export const palaceKey = (sceneId: string, { i }: Player, kind: PalaceKind, lv: number): string =>
  [kind === 'palace' && i.sId, sceneId, lv].filter(Boolean).join(' ')

/** Where a visitor belongs from now on. Never back. */
export function goOn(player: Player, kind: PalaceKind, stage: PalaceStage): void {
  const visit = player[kind]
  if (visit.expire) visit.progress = Math.max(visit.progress, stageId(kind, stage))
}

/** However it ends, and however often that is said: in a stage he hears what came of it. */
export function endVisit({ fights }: Pick<Game, 'fights'>, player: Player, kind: PalaceKind): void {
  const visit = player[kind]
  const { expire, progress, gemNums, exp, lv } = visit
  if (!expire) return
  const isWin = hasOpenedBox(kind, visit)
  const stages = isWin ? PalaceStage.treasure : Math.max(0, stageOf(kind, progress) - 1)
  // A key left over opens nothing after its time.
  Object.assign(visit, { expire: 0, progress: 0, boxKey: 0 })
  const { uId } = player.i
  const sceneId = fights.where(uId)
  if (!sceneId.startsWith(`${kind}_`)) return
  const scene = fights.find(palaceKey(sceneId, player, kind, lv))
  const fighter = scene?.get(uId)
  if (fighter) scene?.over(fighter, { stages, gemNums: gemNums ? 1 : 0, exp, expire, isWin })
}

Agenda.on('visitOver', ({ uId, kind, expire }, game) => {
  const player = game.world.players.get(uId)
  // He may be on the next one by now.
  if (player?.[kind].expire === expire) endVisit(game, player, kind)
})
