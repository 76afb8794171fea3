/*
 * Supplies what a long run of chance requests needs: a start time, a prepared player, and tables
 * that pair routes with their parameters. `startOf` picks the moment, `openEverything` sets the
 * clock to it, and `settleIn` equips a player who must already be in `world.players`. A `Hand`
 * then binds that player to a world and a die, and each entry of `deeds` with a function draws its
 * parameters from it. `keptBlocks` stands beside this: it names requests whose answers lie under a
 * key, so that those can be compared with the server's state.
 */
import { fund } from '../../game/shared/offers/rows/funds'
import { soldPacks } from '../../game/shared/offers/rows/packs'
import { PropId } from '../../game/shared/propIds'
import { goods } from '../../game/shared/purchases'
import { dailyTrials, guildTrials } from '../../game/shared/trials'
import { weekOf, ZONE } from '../clock'
import { control } from '../control'
import { guildOf } from '../features/guilds'
import { packsOf } from '../features/packs'
import { goodsOf } from '../features/shops'
import type { GameServer } from '../gameServer'
import { activitiesOf } from '../world/activities'
import { playersOf, residentsOf } from '../world/areas'
import { mondayOf } from '../world/calendar'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Dice } from './life'

type Params = Record<string, unknown>

const HOUR = 3_600_000
const { voucher, vCticket, inviteUseItem, towerItem, dailyBossItem, tombTicket, escortCost } = PropId
/**
 * `settleIn` hands these out in bulk, so that many deeds can spend them before one runs short.
 */
const tickets = [voucher, vCticket, inviteUseItem, towerItem, dailyBossItem, tombTicket, escortCost]

/** Events come round in four weeks: a Monday morning in one of those to come, in milliseconds. */
export function startOf(seed: number): number {
  // Counts from the real clock, not the game's, so the result depends on the week of the run.
  // Seeds 0 to 3 give the next four weeks in turn and then repeat: seed 6 leaves 2, which is three
  // weeks ahead. The 1 keeps the start out of the current week.
  const week = weekOf(Date.now() / 1000, ZONE) + 1 + (seed % 4)
  // `mondayOf` is in seconds, hence the factor 1000 before ten hours are added in milliseconds.
  return mondayOf(week, ZONE) * 1000 + 10 * HOUR
}

/** All that the calendar brings, and neighbours who speak and come to guilds by themselves. */
export function openEverything(server: GameServer, now: number): void {
  // The clock moves before the calendar is switched on, so that the calendar begins at `now` and
  // not at the time before. `now` is in milliseconds, as `startOf` returns it.
  server.clock.set({ now })
  control(server, { calendar: true, talkative: true })
}

/** The player is old enough for everything, and has a guild and whatever opens doors. */
export function settleIn(server: GameServer, uId: number): void {
  const { world } = server
  // The return type keeps each entry a pair of id and number; without it TypeScript would infer
  // plain lists of numbers.
  const items = tickets.map((id): [number, number] => [id, 1e5])
  control(server, { player: { uId, grow: 70, guild: '同心', items, set: { gc: 1e6, vip: 8 } } })
  // Up to four residents of the player's own area join the same guild, so that requests about
  // members can name somebody besides him. A game started without residents leaves him alone
  // there, and nothing fails.
  for (const { i } of residentsOf(world, world.players.get(uId)!.i.sId).slice(0, 4))
    control(server, { player: { uId: i.uId, guild: '同心' } })
}

/** A player with whatever he may name in a request, by chance. */
export class Hand {
  /**
   * The helpers below are arrow functions held in fields because deeds take them out of the hand
   * by destructuring, as in `({ upTo, mate })`; ordinary methods would lose `this` there. They
   * share one die, so with a seeded one the same calls in the same order give the same requests,
   * and one more throw changes what follows.
   */
  constructor(
    readonly world: World,
    readonly player: Player,
    readonly dice: Dice,
  ) {}

  /** From 1 on. */
  upTo = (last: number): number => 1 + this.dice(last)
  /**
   * An empty list still throws a die, with one side, and gives undefined. With three entries the
   * die falls on 0, 1 or 2, which is the index itself.
   */
  oneOf = <T>(list: readonly T[]): T | undefined => list[this.dice(Math.max(1, list.length))]
  /**
   * Object keys are strings, so the drawn one is turned back into a number. A table without rows
   * gives NaN.
   */
  key = (rows: object): number => Number(this.oneOf(Object.keys(rows)))
  /**
   * Draws from the players of his area at the time of the call. He is not filtered out here, so
   * callers must not count on getting somebody else.
   */
  neighbour = (): number | undefined => this.oneOf(playersOf(this.world, this.player.i.sId))?.i.uId
  mate = (): number | undefined => {
    // The guild is looked up at each call, since earlier deeds may have changed who belongs to it.
    // Without a guild the list of members is empty and the result is NaN, not undefined.
    const guild = guildOf(this.world, this.player)
    return Number(this.oneOf(Object.keys(guild?.members ?? {})))
  }
  friend = (): number | undefined => this.oneOf(this.player.friends)
  pack = () => {
    // Rounds without packs are left out first, so that a drawn round has at least one pack to
    // name. The pack is then drawn from that same round, which keeps `type` and `gId` together. If
    // no round has packs, both are undefined and the second throw does not happen.
    const round = this.oneOf(activitiesOf(this.world, this.player).filter((each) => packsOf(each).length))
    return { type: round?.id, gId: round && this.oneOf(packsOf(round)) }
  }
  /**
   * Unlike `pack`, this draws from all activities of the player, also those that have no packs. It
   * is undefined when there are none.
   */
  round = (): string | undefined => this.oneOf(activitiesOf(this.world, this.player))?.id
}

/** What clients keep once they have asked for it: the request, and the key under which it lies. */
export type KeptBlock = [route: string, key: string, params?: Params]

/**
 * A block is told apart by its key, not by its route: `shop.md` stands here twice, and its `type`
 * decides whether the answer belongs to the normal or the pvp list. The parameters must therefore
 * go with the route whenever a block is asked for again.
 */
export const keptBlocks: KeptBlock[] = [
  ['u.q', 'RedDot.getInfo'],
  ['tk.m', 'Achieve.getList'],
  ['ach.a', 'CheckArm.getList'],
  ['ml.a', 'Mail.getList'],
  ['f.a', 'Friend.getList'],
  ['f.c', 'Friend.getBlackList'],
  ['f.d', 'Friend.getApply'],
  ['uem.c', 'Enemy.getList'],
  ['lg.e', 'guild_member.home'],
  ['lg.f', 'GuildMember.getList'],
  ['lg.r', 'guild_member.applyList'],
  ['lg.g', 'guild_member.getBuildList'],
  ['lg.fd', 'GuildBoss.getInfo'],
  ['nar.a', 'NewArena.getInfo'],
  ['dy.a', 'Tower.getInfo'],
  ['m.i', 'Scene.condition'],
  ['food.e', 'Food.getFoodList'],
  ['food.g', 'Food.getPersonalInviteList', { type: 1 }],
  ['shop.md', 'normalShop.getList', { type: 'normal' }],
  ['shop.md', 'pvpShop.getList', { type: 'pvp' }],
  ['pay.a', 'Pay.getList', { type: 1 }],
  ['fd.a', 'Fund.getList'],
  ['kg.a', 'greatKnight.getInfo'],
  ['cm.f', 'Common.getSurveyList'],
  ['bt.d', 'Booty.getDrawInfo'],
  ['e.i', 'Equip.getDrawInfo'],
  ['cdn.d', 'Card.getDrawInfo'],
  ['ac.tb', 'Tomb.getInfo', { isCross: 0 }],
  ['ac.tbet', 'TombFind.getInfo', { isCross: 0 }],
  ['ac.pa', 'Palace.getInfo'],
  ['ac.cpa', 'CrossPalace.getInfo'],
  ['ac.xb', 'Practice.getInfo'],
  ['ac.yc', 'YumenPass.getInfo'],
]

/** What players do who have everything under way, feature by feature. Much of it is refused, as in any game. */
export const deeds: [route: string, params?: (hand: Hand) => Params][] = [
  // The guild, its bosses and what it builds
  ['lg.nd'],
  ['lg.m'],
  ['lg.a', ({ dice }) => ({ name: `同心${dice(1e4)}`, icon: 1, open: 1 })],
  ['lg.n', ({ dice }) => ({ notice: `今日${dice(9)}时`, open: dice(2) })],
  ['lg.o', ({ upTo, neighbour }) => ({ ac: upTo(4), tId: neighbour() })],
  ['lg.u', ({ upTo, mate }) => ({ role: 1 + upTo(2), tId: mate() })],
  ['lg.s', ({ mate }) => ({ tId: mate() })],
  ['lg.h', ({ upTo }) => ({ id: upTo(3) })],
  ['lg.md', ({ upTo }) => ({ cId: upTo(3) })],
  ['lg.mc', ({ upTo }) => ({ cId: upTo(3) })],
  ['lg.ff', ({ upTo }) => ({ cId: upTo(5) })],
  ['lg.fa', ({ upTo }) => ({ cId: upTo(5) })],
  // Others, and what is said among them
  ['c.c', () => ({ msg: '有人吗' })],
  ['c.h', () => ({ msg: '各位好' })],
  ['c.d', ({ friend }) => ({ msg: '在吗', fId: friend() })],
  ['c.e', ({ friend }) => ({ fId: friend() })],
  ['f.e', ({ neighbour }) => ({ fId: neighbour() })],
  ['f.f', ({ upTo, neighbour }) => ({ ac: upTo(4), faId: neighbour() })],
  ['f.g', ({ friend }) => ({ fIds: [friend()] })],
  ['f.h', ({ neighbour }) => ({ fId: neighbour() })],
  ['f.i', ({ player }) => ({ fIds: player.blacklist })],
  ['ml.d'],
  ['ml.e', ({ player }) => ({ ids: player.mails.map(({ mId }) => mId) })],
  // Partners, their kitchen and its tables
  ['nfa.k', ({ dice }) => ({ quick: dice(2) })],
  ['nfa.j', ({ player, oneOf, upTo }) => ({ cId: oneOf(player.partner)?.cId, type: upTo(2) })],
  ['nfa.d', ({ player, oneOf }) => ({ cId: oneOf(player.partner)?.cId })],
  ['nfa.m', ({ player, oneOf }) => ({ cId: oneOf(player.partner)?.cId })],
  ['nfa.a', ({ dice }) => ({ quick: dice(2) })],
  ['food.a'],
  ['food.c', ({ player, oneOf }) => ({ id: oneOf(player.cooks)?.id })],
  ['food.d', ({ player, oneOf }) => ({ id: oneOf(player.cookeds)?.id })],
  ['food.h', ({ player, oneOf }) => ({ id: oneOf(player.cookeds)?.id, cost: 1 })],
  ['food.j', ({ player, oneOf }) => ({ id: oneOf(player.cookeds)?.id })],
  // The market, and what is paid for
  ['shop.mf', () => ({ type: 'normal' })],
  ['shop.mh', () => ({ type: 'normal' })],
  ['shop.me', ({ player, oneOf }) => ({ type: 'normal', id: oneOf(goodsOf(player, 'normal'))?.id, num: 1 })],
  ['shop.mg', () => ({ gc: 10 })],
  ['pay.b', ({ oneOf }) => ({ id: oneOf(goods)?.id })],
  [
    'fd.b',
    ({ oneOf }) => {
      // The row is drawn once and used for both values, so that the id belongs to the fund that is
      // named. Two separate draws could mix two funds. The table must have at least one row, while
      // a row with empty `detail` only leaves the id undefined.
      const row = oneOf(Object.values(fund))!
      return { fund: row.activityName, id: oneOf(row.detail)?.uniqId }
    },
  ],
  ['bt.c', ({ dice }) => ({ isTen: dice(2), useGc: 1 })],
  ['e.j', ({ dice }) => ({ isTen: dice(2), useGc: 1 })],
  ['cdn.c', ({ upTo }) => ({ qlty: upTo(3), times: 1 })],
  // Places to fight in
  ['dy.d', ({ player }) => ({ cId: player.tower.f + 1 })],
  ['dy.b'],
  ['nar.b', () => ({ type: 1 })],
  ['nar.f'],
  ['nar.e', ({ dice }) => ({ index: dice(5) })],
  ['m.a', ({ upTo }) => ({ cId: 200 + upTo(5) })],
  ['m.b', ({ upTo }) => ({ cId: 200 + upTo(5) })],
  ['m.a', ({ key }) => ({ name: 'dailyFb', cId: key(dailyTrials) })],
  ['m.a', ({ key }) => ({ name: 'guildFb', cId: key(guildTrials) })],
  ['md.b', ({ upTo }) => ({ type: upTo(3), cost: 2 })],
  ['m.j', ({ upTo }) => ({ id: upTo(4) })],
  ['m.o', () => ({ useGc: 1 })],
  ['m.r'],
  // Events and competitions
  ['ac.l', ({ round }) => ({ type: round() })],
  ['ac.cl', ({ round }) => ({ type: round() })],
  ['ac.k', ({ round }) => ({ type: round() })],
  ['ac.ck', ({ round }) => ({ type: round() })],
  ['ac.n', ({ pack }) => pack()],
  ['ac.by', ({ round, upTo }) => ({ type: round(), id: upTo(6), num: 1 })],
  ['ac.ads', ({ round }) => ({ type: round() })],
  ['ac.caa', () => ({ type: 1 })],
  ['ac.cad'],
  ['ac.tbfd', () => ({ isCross: 0 })],
  ['ac.tbby', () => ({ isCross: 0, num: 1 })],
  ['ac.pb'],
  ['ac.pd'],
  ['ac.pe'],
  ['ac.pf'],
  ['ac.xc', ({ upTo }) => ({ num: upTo(3) })],
  // What a day brings
  ['s.a'],
  ['s.c'],
  ['kg.b', ({ upTo }) => ({ lv: 10 * upTo(9) })],
  ['ac.q', ({ oneOf }) => ({ gId: oneOf(soldPacks.dailyGift)?.id })],
  ['ac.fb', ({ upTo }) => ({ gId: upTo(5) })],
  ['ac.ag'],
  ['ac.ao', ({ upTo }) => ({ id: upTo(5) })],
  ['tk.a', ({ player, oneOf }) => ({ tId: oneOf(player.dailyTask)?.cId })],
  ['tk.b', ({ upTo }) => ({ tId: upTo(99) })],
  ['h.ab'],
  ['h.ad'],
  ['u.w', ({ player }) => ({ num: player.i.phyInfo.payPhy + 1 })],
  ['r.k', ({ upTo }) => ({ type: `svFp_${upTo(3)}` })],
]
