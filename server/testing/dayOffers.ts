import { achievement } from '../../game/shared/growth/rows/achievement'
import { checkAchievement } from '../../game/shared/growth/rows/checkAchievement'
import { escortOrders, questOfOrder } from '../../game/shared/growth/rows/escort'
import { formula } from '../../game/shared/growth/rows/formula'
import { gem } from '../../game/shared/growth/rows/gem'
import { item } from '../../game/shared/growth/rows/item'
import { pill } from '../../game/shared/growth/rows/pill'
import { sevendayTask, sevendayTaskBox } from '../../game/shared/growth/rows/sevendayTask'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { BATH_SALT, bathStart } from '../../game/shared/growth/rows/yaoyu'
import { pillsLeft } from '../../game/shared/growth/steps'
import { ItemType } from '../../game/shared/itemKinds'
import { PropId } from '../../game/shared/propIds'
import { dailyTrials } from '../../game/shared/trials'
import { owned } from '../world/holdings'
import type { Player } from '../world/player'

/** A request with all that it could be about, and how often each may be worth it. What is refused was not there. */
type Offer = [route: string, about: (player: Player) => object[], most?: number]

const once = () => [{}]
const bestGems = () => [{ cId: 0, pos: 0, grid: 0 }]
const ids = (rows: object, name: string) => () => Object.keys(rows).map((id) => ({ [name]: Number(id) }))
const MANY = 100
/** Ten draws of treasures, when there is enough for them. */
const SAVED = 500

/** What is there for the taking. */
export const offers: Offer[] = [
  // Of the night
  ['h.ab', once],
  ['h.ad', once],
  ['m.r', once],
  ['dy.b', once],
  // Tasks, deeds and letters
  ['tk.a', ({ dailyTask }) => dailyTask.map(({ cId }) => ({ tId: cId }))],
  ['tk.j', ({ weeklyTask }) => weeklyTask.map(({ cId }) => ({ tId: cId }))],
  ['tk.b', ids(achievement, 'tId')],
  ['ach.b', () => checkAchievement[1].detail.map(({ id }) => ({ id }))],
  ['ac.j', ids(sevendayTask, 'tId')],
  ['ac.v', ids(sevendayTaskBox, 'cId')],
  ['s.a', once],
  ['ml.d', once],
  // The sect, a cart, journeys and duels
  ['gp.ab', once],
  ['gp.v', once],
  ['r.k', () => ['groupFp_1', 'svFp_1', 'svFp_2', 'svFp_3'].map((type) => ({ type }))],
  ['m.j', ({ i }) => ordersAt(i.mainTask.id).slice(-1)],
  ['nfa.a', once, MANY],
  ['nfa.k', once, MANY],
  // Draws
  ['cdn.c', () => [1, 2, 3].map((qlty) => ({ qlty, times: 1 })), 3],
  ['bt.c', () => [{ isTen: 0, useGc: 0 }], MANY],
  ['bt.c', (player) => (owned(player, PropId.gc) > SAVED ? [{ isTen: 1, useGc: 1 }] : [])],
  ['e.j', () => [{ isTen: 0, useGc: 0 }], MANY],
]

/** What makes him stronger, beside what a newcomer knows already. */
export const steps: Offer[] = [
  ['b.c', ({ props }) => props.filter(({ cId }) => isUsable(cId)).map(({ cId }) => ({ cId, num: 1 })), MANY],
  // Treasures
  ['bt.f', once],
  ['bt.e', once],
  ['bt.h', ({ bootyList }) => bootyList.map(({ id }) => ({ id })), MANY],
  // Pills and baths
  ['b.f', () => made(pill), MANY],
  ['b.c', (player) => ids(pill, 'cId')().map(({ cId }) => ({ cId, num: pillsFor(player, cId!) }))],
  ['b.g', () => [{ cId: BATH_SALT, num: 1 }], MANY],
  ['gp.xk', ids(bathStart, 'type'), MANY],
  // Gems: the spare ones become better ones
  ['e.e', bestGems],
  ['b.f', () => made(gem), MANY],
  ['e.e', bestGems],
  // Meridians, ultimates, partners
  ['cdn.h', once],
  ['cdn.f', ({ i }) => Object.keys(i.cardTalents).map((pos) => ({ pos: { [pos]: 1 } })), 2],
  ['cdn.i', once],
  ['cdn.e', () => [{ id: 'atk' }, { id: 'def' }]],
  ['nfa.d', ({ partner }) => partner.map(({ cId }) => ({ cId })), MANY],
]

const isUsable = (id: number) => item[id]!.type === ItemType.consumables && !pill[id]

/** Only what a recipe names can be made. */
const made = (rows: object) =>
  ids(rows, 'cId')()
    .filter(({ cId }) => formula[cId!])
    .map((product) => ({ ...product, num: 1 }))

const pillsFor = (player: Player, id: number) =>
  Math.min(owned(player, id), pillsLeft(id, player, writtenRows))

const ordersAt = (quest: number) =>
  Object.values(escortOrders)
    .filter((order) => questOfOrder(order) <= quest)
    .map(({ id }) => ({ id }))

/** The greatest daily boss of each kind whom he may meet. */
export function bossesFor({ i }: Player): number[] {
  const open = Object.values(dailyTrials).filter(({ lv, lvLimit = i.lv }) => lv <= i.lv && i.lv <= lvLimit)
  return [...new Map(open.map(({ type, id }) => [type, id])).values()]
}
