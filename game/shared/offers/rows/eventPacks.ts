/*
 * Turns a short table of events into the packs sold beside them. Each row of `sellers` is expanded
 * into five packs, which are flattened into one list, and an event's own packs are found again by
 * the `recharge_type` stamped on them.
 */
import type { AwardRow } from '../../tables'
import { COMPETITION_GOOD } from './competitionPacks'
import type { PackRow } from './packs'

/** The pages on which an event shows its packs. */
enum Tab {
  money = 1,
  ingots = 2,
}

interface EventPack extends PackRow {
  tab: Tab
  /** As which event's it is bought. */
  recharge_type: string
  icon?: number
}

/** Each event sells what its fights take, and something that they are about. */
const sellers: [event: string, ticket: number, thing: AwardRow][] = [
  ['practice', 486, { propId: 175, num: 300 }],
  ['yumenPass', 924, { propId: 172, num: 150 }],
  ['crossArena', 925, { propId: 106, num: 60 }],
  ['tomb', 967, { propId: 126, num: 1 }],
  ['crossTomb', 967, { propId: 126, num: 1 }],
  ['palace', 902, { propId: 175, num: 200 }],
  ['crossPalace', 902, { propId: 172, num: 200 }],
]

const FIRST = 101
/**
 * Ids follow from a row's place: the fourth, at 3, starts at 101 + 3 * 10 = 131. Moving a row
 * therefore changes its packs' ids, and an eleventh pack would collide with the next row's first.
 */
const EACH = 10

function packs(event: string, ticket: number, thing: AwardRow, first: number): EventPack[] {
  const tickets = (num: number): AwardRow => ({ propId: ticket, num })
  const pack = (
    at: number,
    type: EventPack['type'],
    tab: Tab,
    totalLimit: number,
    awards: AwardRow[],
    more: Partial<EventPack> = {},
  ): EventPack => {
    // Only a default: `more` is spread last, so the pack for money replaces it with one purchase
    // below 100 `vipExp` and three from there on.
    const limit_content = [{ vipExp: 0, totalLimit }]
    return {
      id: first + at,
      desc: '活动礼包',
      type,
      price: 0,
      limit_content,
      awards,
      tab,
      recharge_type: event,
      ...more,
    }
  }
  const much = { ...thing, num: 3 * thing.num }
  return [
    pack(0, '3', Tab.money, 1, [tickets(1)], { icon: 3 }),
    pack(1, '1', Tab.money, 1, [{ propId: 102, num: 120 }, tickets(5), much], {
      recharge_id: COMPETITION_GOOD,
      discount: 4,
      limit_content: [
        { vipExp: 0, totalLimit: 1 },
        { vipExp: 100, totalLimit: 3 },
      ],
    }),
    pack(2, '2', Tab.ingots, 1, [tickets(1), thing]),
    pack(3, '2', Tab.ingots, 3, [tickets(2), thing], { price: 80, discount: 7 }),
    pack(4, '2', Tab.ingots, 2, [tickets(5), much], { price: 180, discount: 6 }),
  ]
}

/** Sold while events run. */
export const eventPacks: readonly EventPack[] = sellers.flatMap(([event, ticket, thing], at) =>
  packs(event, ticket, thing, FIRST + at * EACH),
)

/**
 * `sort` counts from 0 within the event because the filter runs first; an unknown event gives an
 * empty list.
 */
export const packsOfEvent = (event: string): { id: number; sort: number }[] =>
  eventPacks.filter(({ recharge_type }) => recharge_type === event).map(({ id }, sort) => ({ id, sort }))
