/*
 * Makes one escort order for each chapter with an odd g, with time and cost spread evenly from the
 * first to the last. The functions at the end lead from an order's mapid back to its quest and its
 * level.
 */
import type { EscortOrder } from '../../escort'
import { PropId } from '../../propIds'
import { bossesOf, chapters } from '../../world/chapters'
import { monsters } from '../../world/monsters'
import { firstQuestOf } from '../../world/quests'
import { BATH_SALT } from './yaoyu'

const loads = ['药材', '绸缎', '兵器', '珠宝'] as const
/** Of the cart with each of them. */
const cart = 30_100
const colours = [2, 3, 4, 6, 8]
const [shortest, longest] = [20, 60]
const [cheapest, dearest] = [40, 120]

const ways = chapters.filter(({ g }) => g % 2)
/**
 * The first order gets from and the last gets to; with a single way this would be 0 / 0, so there
 * must be at least two.
 */
const between = (from: number, to: number, at: number) =>
  Math.round(from + ((to - from) * at) / (ways.length - 1))

/**
 * Keys are positions among the ways, so a chapter put in between renumbers the orders after it.
 */
export const escortOrders: Record<number, EscortOrder> = Object.fromEntries(
  ways.map(({ g, levels: [outer] }, at): [number, EscortOrder] => {
    const load = at % loads.length
    const minutes = between(shortest, longest, at)
    // Coins grow with the square of the position: 2000, 8000, 18000.
    const awards = [
      { propId: PropId.exp, num: monsters[bossesOf(outer!)[0]!]!.exp },
      { propId: PropId.sc, num: 2000 * (at + 1) * (at + 1) },
      { propId: BATH_SALT, num: between(4, 20, at) },
    ]
    // at stays below ways.length, so the index of the colour stays below 5.
    const order = {
      id: at + 1,
      mapid: g,
      type: load + 1,
      quality: colours[Math.floor((at * colours.length) / ways.length)]!,
      name: `${loads[load]}镖`,
      icon: cart + load + 1,
      cost: between(cheapest, dearest, at),
      time: 60 * minutes,
      awards,
      gcCost: minutes,
    }
    return [order.id, order]
  }),
)

/** The quest that leads to the map where it goes. */
export const questOfOrder = ({ mapid }: EscortOrder): number => firstQuestOf(mapid)

/** Where it can be met: before the door of its map. */
export const levelOfOrder = ({ mapid }: EscortOrder): number =>
  chapters.find(({ g }) => g === mapid)!.levels[0]!.id
