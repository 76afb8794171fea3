/*
 * Holds the rewards and page texts of events in which players, guilds or servers are ranked. Short
 * lists of places become bands of ranks in placeRewards, and eventDesigns gathers these with the
 * packs of each event. The rank tables further down take only the detail of a design and add its
 * texts, so a changed reward in eventDesigns reaches them by itself. The chests at the end stand
 * apart from the ranks and depend on stamina alone.
 */
import { packsOfEvent } from '../../offers/rows/eventPacks'
import { parsePrizes } from '../../prizes'
import type { RankReward } from './activityRank'
import { byId } from './table'

/** What its page tells of an event, by its activity. */
export interface EventRankRow {
  id: string
  name: string
  desc: string
  /** Its rules, in the table of rules. */
  helpName: string
  /**
   * eventRank puts a single round here, number 1.
   */
  list: { round: number; detail: RankReward[] }[]
}

/** How a round of an event is laid out: its packs, and rewards that differ from tab to tab. */
export interface EventDesign {
  gift: { id: number; sort: number }[]
  /**
   * Places of players in each design but tomb, where they are places of guilds and carry awards2
   * for the members.
   */
  detail: RankReward[]
  /**
   * Filled by meeting and by tomb; palace leaves it out, as its detail already ranks players.
   */
  personalRank?: RankReward[]
  /**
   * Comes from meeting alone, so it is absent for tomb and palace.
   */
  svRank?: RankReward[]
}

/** The last places that are rewarded alike, with what they get, and what each member does where guilds are ranked. */
type Places = readonly (readonly [last: number, awards: string, ofMembers?: string])[]

/**
 * Each band begins one place after the end of the band before it, so the last places must rise.
 * With 3 followed by 10, the second of them covers ranks 4 to 10; the first band has nothing
 * before it and begins at 1. Ranks beyond the final band fall into none. Without a third string
 * the key awards2 is left out altogether.
 */
const placeRewards = (places: Places): RankReward[] =>
  places.map(([last, awards, ofMembers], at) => ({
    id: at + 1,
    rankMin: 1 + (places[at - 1]?.[0] ?? 0),
    rankMax: last,
    awards: parsePrizes(awards),
    ...(ofMembers && { awards2: parsePrizes(ofMembers) }),
  }))

/** The table of one event. */
const eventRank = (row: Omit<EventRankRow, 'list'>, detail: RankReward[]) =>
  byId([{ ...row, list: [{ round: 1, detail }] }])

/** Players and servers each have their own rewards. */
const meeting = (id: string, players: Places, servers: Places): EventDesign => {
  // One array serves as both detail and personalRank, so changing it in place through one would
  // change the other too.
  const personalRank = placeRewards(players)
  return { gift: packsOfEvent(id), detail: personalRank, personalRank, svRank: placeRewards(servers) }
}

/** Servers that meet are few, and everybody who has fought for one has his share. */
export const eventDesigns = {
  practice: meeting(
    'practice',
    [
      [1, '102~200|486~3|175~1000'],
      [2, '102~150|486~2|175~750'],
      [3, '102~120|486~2|175~600'],
      [10, '102~80|486~1|175~450'],
      [50, '102~50|175~300'],
      [100, '102~30|175~200'],
    ],
    [
      [1, '102~60|109~600'],
      [2, '102~40|109~450'],
      [3, '102~30|109~350'],
      [8, '102~20|109~250'],
    ],
  ),
  yumenPass: meeting(
    'yumenPass',
    [
      [1, '102~240|924~3|172~500'],
      [2, '102~180|924~2|172~375'],
      [3, '102~140|924~2|172~300'],
      [10, '102~90|924~1|172~225'],
      [50, '102~60|172~150'],
      [100, '102~40|172~100'],
    ],
    [
      [1, '102~70|175~600'],
      [2, '102~50|175~450'],
      [3, '102~40|175~350'],
      [8, '102~25|175~250'],
    ],
  ),
  crossArena: meeting(
    'crossArena',
    [
      [1, '102~800|106~500|172~1000'],
      [2, '102~600|106~400|172~800'],
      [3, '102~450|106~320|172~650'],
      [10, '102~300|106~240|172~500'],
      [50, '102~150|106~160|172~300'],
      [100, '102~80|106~100|172~200'],
    ],
    [
      [1, '102~200|109~1500'],
      [2, '102~150|109~1100'],
      [3, '102~120|109~900'],
      [8, '102~80|109~600'],
    ],
  ),
  /** Guilds too have places of their own: the best member and all others share what these bring. */
  tomb: {
    gift: packsOfEvent('tomb'),
    detail: placeRewards([
      [1, '102~150|126~3', '102~80|126~2'],
      [2, '102~120|126~2', '102~60|126~1'],
      [3, '102~90|126~2', '102~45|126~1'],
      [10, '102~60|126~1', '102~30|126~1'],
    ]),
    personalRank: placeRewards([
      [1, '102~200|967~3|126~3'],
      [2, '102~150|967~2|126~2'],
      [3, '102~120|967~2|126~2'],
      [10, '102~80|967~1|126~1'],
      [50, '102~50|126~1'],
      [100, '102~30|126~1'],
    ]),
  },
  crossTomb: meeting(
    'crossTomb',
    [
      [1, '102~240|967~3|126~4'],
      [2, '102~180|967~2|126~3'],
      [3, '102~140|967~2|126~2'],
      [10, '102~90|967~1|126~2'],
      [50, '102~60|126~1'],
      [100, '102~40|126~1'],
    ],
    [
      [1, '102~70|126~2'],
      [2, '102~50|126~1'],
      [3, '102~40|126~1'],
      [8, '102~25|126~1'],
    ],
  ),
  crossPalace: meeting(
    'crossPalace',
    [
      [1, '102~240|902~3|172~600'],
      [2, '102~180|902~2|172~450'],
      [3, '102~140|902~2|172~350'],
      [10, '102~90|902~1|172~250'],
      [50, '102~60|172~175'],
      [100, '102~40|172~100'],
    ],
    [
      [1, '102~70|175~600'],
      [2, '102~50|175~450'],
      [3, '102~40|175~350'],
      [8, '102~25|175~250'],
    ],
  ),
  palace: {
    gift: packsOfEvent('palace'),
    detail: placeRewards([
      [1, '102~120|902~2|175~600'],
      [2, '102~90|902~1|175~450'],
      [3, '102~70|902~1|175~350'],
      [10, '102~50|175~250'],
      [50, '102~30|175~150'],
      [100, '102~20|175~100'],
    ]),
  },
} satisfies Record<string, EventDesign>

/**
 * Only the players' places go into this table; those of the servers stay in
 * eventDesigns.practice.svRank. The other tables whose designs come from meeting are split in the
 * same way.
 */
export const practiceRank = eventRank(
  {
    id: 'practice',
    name: '血战极意门',
    desc: '讨伐首领所得的经验计入排行。活动结束后，按个人与区服的名次发放奖励。',
    helpName: '血战极意门',
  },
  eventDesigns.practice.detail,
)

export const yumenPassRank = eventRank(
  {
    id: 'yumenPass',
    name: '喋血玉门关',
    desc: '讨伐守关首领所得的经验计入排行。活动结束后，按个人与区服的名次发放奖励。',
    helpName: '喋血玉门关',
  },
  eventDesigns.yumenPass.detail,
)

export const crossArenaRank = eventRank(
  {
    id: 'crossArena',
    name: '华山之巅',
    desc: '与各区高手论剑，积分高者居前。活动结束后，按个人与区服的名次发放奖励。',
    helpName: '华山之巅',
  },
  eventDesigns.crossArena.detail,
)

/**
 * The list here is that of the guilds, with awards2 for their members. The players' own places are
 * found in eventDesigns.tomb.personalRank.
 */
export const tombRank = eventRank(
  {
    id: 'tomb',
    name: '古墓禁地',
    desc: '从古墓中带出的宝物计入排行。活动结束后，按个人与帮会的名次发放奖励。',
    helpName: '古墓禁地',
  },
  eventDesigns.tomb.detail,
)

/**
 * Unlike tomb, this event ranks servers instead of guilds, so its detail lists players and has no
 * awards2.
 */
export const crossTombRank = eventRank(
  {
    id: 'crossTomb',
    name: '跨服古墓禁地',
    desc: '从古墓中带出的宝物计入排行。活动结束后，按个人与区服的名次发放奖励。',
    helpName: '跨服古墓禁地',
  },
  eventDesigns.crossTomb.detail,
)

/**
 * The one event here with a single ranking: its detail is all there is to hand out by place.
 */
export const palaceRank = eventRank(
  {
    id: 'palace',
    name: '夜探皇城',
    desc: '夜探皇城所得的经验计入排行。活动结束后，按名次发放奖励。',
    helpName: '夜探皇城',
  },
  eventDesigns.palace.detail,
)

/**
 * helpName differs from name on purpose of lookup: it is the same key as in palaceRank, so both
 * events show one set of rules.
 */
export const crossPalaceRank = eventRank(
  {
    id: 'crossPalace',
    name: '跨服夜探皇城',
    desc: '夜探皇城所得的经验计入排行。活动结束后，按个人与区服的名次发放奖励。',
    helpName: '夜探皇城',
  },
  eventDesigns.crossPalace.detail,
)

export interface EventChest {
  id: number
  /**
   * Stays a string such as 486~1, while the rewards for places go through parsePrizes.
   */
  awards: string
  /** Stamina spent in the round. */
  cost: number
}

/**
 * Chests are numbered by their order, so one put in between shifts the ids after it. For practice,
 * 60 belongs to chest 1, 150 to chest 2 and 300 to chest 3.
 */
const chests = (...rows: [cost: number, awards: string][]): Record<number, EventChest> =>
  byId(rows.map(([cost, awards], at) => ({ id: at + 1, awards, cost })))

/** What a day of fights opens; the arena's rounds last for several. */
export const practiceChests = chests([60, '486~1'], [150, '486~2'], [300, '486~3'])
export const yumenPassChests = chests([60, '924~1'], [150, '924~2'], [300, '924~3'])
/**
 * The last step asks for 600, twice the 300 of the other events.
 */
export const crossArenaChests = chests([100, '925~1'], [300, '925~2'], [600, '925~3'])
export const palaceChests = chests([60, '902~1'], [150, '902~1'], [300, '902~2'])
