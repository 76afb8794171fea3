/**
 * Who belongs to a sect: `group`, `pos` and `hangId` of players and residents are written here alone. What members do
 * there stands in `server/routes/sect`, their homes in `server/fight/sects.ts`.
 */

import { groupPosition } from '../../game/shared/growth/rows/groupPosition'
import { groupTrainroom } from '../../game/shared/growth/rows/groupTrainroom'
import { titleNew } from '../../game/shared/growth/rows/honours'
import type { WonRow } from '../../game/shared/tables'
import { DAY } from '../../game/shared/time'
import type { NpcRow } from '../../game/shared/world/rows'
import { SectPosition, sectPerson } from '../../game/shared/world/sects'
import { Refusal, Status } from '../refusal'
import type { Game } from '../routes/route'
import { areaHas, areaOf, playersOf } from '../world/areas'
import { give } from '../world/holdings'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { forgetVictories } from './brotherBouts'
import { bankIdle } from './idle'
import { beginSeries } from './quests'

interface Brother {
  /** The player who holds the title; nobody while one of the sect's own does. */
  uId: number
  likes: number
}

declare module '../world/areas' {
  interface AreaState {
    /** First disciples, by sect. */
    brothers: Record<string, Brother>
  }
}
areaHas(() => ({ brothers: {} }))

/** Diamonds for each hour that somebody does not want to wait for his next sect. */
const HOUR_COST = 20
/** Titles that come with a position. */
const OF_POSITIONS = 1

/** Takes the player in as the youngest, with what that brings. */
export function joinSect({ clock }: Game, player: Player, sect: number): WonRow[] {
  Object.assign(player.i, { preGroup: 0, hangTs: clock.seconds })
  enrol(player, sect, 1)
  return give(player, groupPosition[1]!.awards)
}

/** Whoever joins the next sect begins anew there. */
export function leaveSect(game: Game, player: Player): void {
  const { i } = player
  const { uId, sId, group } = i
  if (areaOf(game.world, sId).brothers[group]?.uId === uId) nameBrother(game, sId, group)
  expel(player)
  i.groupTime = { ts: game.clock.seconds + DAY, cost: HOUR_COST }
  beginSeries(player)
  forgetVictories(player)
  const isOfPosition = (id: number) => titleNew[id]?.groupId === OF_POSITIONS
  player.titleList = player.titleList.filter(({ cId }) => !isOfPosition(cId))
  if (isOfPosition(i.title)) i.title = 0
}

/** A member at this position, who trains in the best room that it opens. */
export function enrol(player: Player, group: number, pos = Math.max(1, player.i.pos)): void {
  bankIdle(player)
  const { i } = player
  const rooms = Object.values(groupTrainroom).filter(({ groupPosition }) => groupPosition <= pos)
  Object.assign(i, { group, pos, hangId: rooms.at(-1)!.id, hangTs: i.hangTs || i.nowTime })
}

export function expel(player: Player): void {
  bankIdle(player)
  Object.assign(player.i, { group: 0, pos: 0, hangId: 0, hangTs: 0 })
}

/** The sect of a member; nobody else has anything to do there. */
export function ownSect({ i }: Player): number {
  if (!i.group) throw new Refusal(Status.failed, '请先加入一个门派')
  return i.group
}

/** A sect's first disciple: a player, or somebody of the sect's own while no player holds the title. */
export function brotherOf(world: World, sId: number, sect: number): Player | NpcRow {
  const holder = world.players.get(areaOf(world, sId).brothers[sect]?.uId ?? 0)
  return holder ?? sectPerson(sect, SectPosition.brother)
}

type Hear = (game: Game, sId: number, sect: number) => void
const listeners: Hear[] = []

/** Whoever shows first disciples hears of a new one; called once, where the feature's file is loaded. */
export function hearOfBrothers(hear: Hear): void {
  listeners.push(hear)
}

/** The title goes to this player, without one back to the sect's own. */
export function nameBrother(game: Game, sId: number, sect: number, uId = 0): void {
  const { brothers } = areaOf(game.world, sId)
  if ((brothers[sect]?.uId ?? 0) === uId) return
  brothers[sect] = { uId, likes: 0 }
  for (const hear of listeners) hear(game, sId, sect)
  for (const { i } of playersOf(game.world, sId)) game.push(i.uId, 'push.groupPro', { group: sect })
}
