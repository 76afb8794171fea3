/*
 * Turns a kill into awards for one player and keeps the tallies that kills feed. worth() rolls the
 * spoils and sends them, with the experience, through raised(), which adds percentages first and
 * whole extras after. It reads the doubles in awardBuff but leaves them unspent: whoever hands the
 * awards over has to pass the same list to spendDoubles(). The daily spirit and countDeed() stand
 * apart from that path and change the player at once.
 */
import type { FightAward } from '../../game/shared/fight'
import { membersOf, starRow, suitLevel } from '../../game/shared/growth/book'
import { booty, bootyClassify } from '../../game/shared/growth/rows/booty'
import { equipKind, equipPositions } from '../../game/shared/growth/rows/equip'
import { shenbingSkin } from '../../game/shared/growth/rows/shenbingSkin'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { type Looter, spoils } from '../../game/shared/growth/spoils'
import { cardStep } from '../../game/shared/growth/steps'
import { cardBonus, crowdBonus, doubleBonus, doubledThings } from '../../game/shared/killWorth'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { findLevel } from '../../game/shared/world/chapters'
import { monsters } from '../../game/shared/world/monsters'
import { count, counts } from '../world/counters'
import { type Player, playerHas } from '../world/player'
import { plain } from '../world/tracked'
import { isBoss } from './fighters'
import type { Fighter, LevelScene } from './place'
import { isWanted } from './quests'
import { throneGift } from './throne'

counts('monster', 'boss')

/** Which treasures find more of a thing. */
const finders = new Map<number, string>([
  [PropId.bc, 'cardUp'],
  [PropId.ArmIntensify, 'killUp'],
  [PropId.qianghuashi, 'stoneUp'],
])

/** What the fallen one is worth to this player. Doubles are spent when he gets it. */
export function worth(scene: LevelScene, { player }: Fighter, fallen: Fighter): FightAward[] {
  // A victim whose cId finds no row is worth nothing, nor does a fighter without a player behind
  // him earn anything.
  const row = monsters[fallen.cId ?? 0]
  if (!row || !player) return []
  const drop = findLevel(scene.place.missionId ?? 0)?.drop
  const victim = { lv: row.lv, isBoss: isBoss(fallen), isWanted: isWanted(scene, player, fallen), drop }
  const awards = spoils(victim, looterOf(player), scene.random)
  return [{ propId: PropId.exp, num: row.exp }, ...awards]
    .map((award) => raised(scene, player, award))
    .filter(({ num }) => num > 0)
}

/**
 * A new object on each call, so that players never count down a common one.
 */
const slainADay = () => ({ i: { gasKill: 10 } })
playerHas(slainADay, { day: slainADay })

/** Of a slain player. Nothing for more of them than the day allows. */
export function spiritOfSlain({ i }: Player): AwardRow[] {
  if (!i.gasKill) return []
  // Used up before it is paid: ten slain bring 5 each, the eleventh an empty list.
  i.gasKill--
  return [{ propId: PropId.ArmIntensify, num: 5 }]
}

/**
 * The player as spoils() wants to know him. A card without a next step, or whose step costs
 * nothing, drops out of the list.
 */
function looterOf(player: Player): Looter {
  const { i, equipList } = plain(player)
  return {
    lv: i.lv,
    // Asked per tier: a position filled by a piece of another tier still counts as lacking.
    lacks(tier) {
      const had = new Set(
        equipList
          .map(({ eId }) => equipKind(eId))
          .flatMap((kind) => (kind.tier === tier ? kind.position : [])),
      )
      return equipPositions.filter((position) => !had.has(position))
    },
    cards: Object.entries(i.cards).flatMap(
      ([position, card]) => cardStep(card, Number(position), i.group, writtenRows)?.costs[0]?.propId ?? [],
    ),
  }
}

/** By the same sum that the bar over the scene shows. */
function raised(scene: LevelScene, player: Player, award: AwardRow): FightAward {
  const { propId, num } = award
  const isDouble = player.awardBuff[doubleOf(propId)]! > 0
  const treasure = finders.get(propId)
  // Percentages are added, not multiplied: 40 for the crowd and 20 for suits make 16 out of 10,
  // not 16.8.
  let percent = 100
  if (isDouble) percent += doubleBonus
  if (propId === PropId.exp) {
    // The fallen count as well.
    const others = scene.all().filter((one) => one.player && one.player !== player).length
    // The limit holds for the crowd alone; what suits give comes on top of it.
    percent += Math.min(crowdBonus.most, crowdBonus.each * others) + suitsPercent(player)
    if (player.i.tq1.time > scene.now) percent += cardBonus
  }
  // Finds are whole extras that no percentage raises.
  let more = treasure ? foundBy(player, treasure) : 0
  const skin = shenbingSkin[player.i.armSkin]
  // Fractions are summed before they are rounded, so two halves make a certain one, and 2.3 gives
  // 3 in three cases out of ten.
  let parts = throneGift(scene, player, award)
  if (skin?.salary === propId) parts += num * skin.salaryValue!
  // Half a thing more is one more every other time.
  if (parts) more += Math.floor(parts + scene.random())
  // The mark is set only on doubled awards, and spendDoubles() goes by it.
  return { propId, num: Math.round((num * percent) / 100) + more, ...(isDouble && { double: 1 }) }
}

const doubleOf = (propId: number): string => doubledThings.find((thing) => thing.propId === propId)?.key ?? ''

/**
 * One use for each marked award, however large its number.
 */
export function spendDoubles({ awardBuff }: Player, awards: readonly FightAward[]): void {
  for (const { propId, double } of awards) if (double) awardBuff[doubleOf(propId)]!--
}

/** Treasures that find something more with every monster. */
function foundBy({ bootyList }: Player, kind: string): number {
  const finds = bootyList.map(({ id, lv }) =>
    booty[id]?.salary === kind ? starRow(booty[id], lv) : undefined,
  )
  return finds.reduce((sum, star) => sum + Number(star?.value ?? 0), 0)
}

/**
 * Only complete suits count, with every member above level 0: three out of four give nothing.
 */
function suitsPercent({ bootyList }: Player): number {
  let percent = 0
  for (const suit of Object.values(bootyClassify)) {
    if (suit.salary !== 'expPerUp') continue
    const ids = membersOf(suit)
    const members = bootyList.filter(({ id, lv }) => lv > 0 && ids.includes(id))
    if (members.length < ids.length) continue
    const level = suitLevel(
      suit,
      members.map(({ id, lv }) => ({ lv, maxLv: booty[id]!.lv.length })),
    )
    // The table holds hundredths of a percent: 250 adds 2.5. A level without a row adds 0.
    percent += (suit.lv.find(({ lv }) => lv === level)?.value ?? 0) / 100
  }
  return percent
}

/** Treasures and achievements count what players kill: bosses and monsters by their level, monsters also by their place. */
export function countDeed({ place }: LevelScene, player: Player, fallen: Fighter): void {
  count(player, isBoss(fallen) ? 'boss' : 'monster')
  // Bands of 30 levels: 1 to 30 is band 1, 31 begins band 2. An unknown victim gets band 0 and is
  // counted no further.
  const band = Math.ceil((monsters[fallen.cId ?? 0]?.lv ?? 0) / 30)
  if (!band) return
  if (isBoss(fallen)) {
    // Bosses are filed under the top level of their band, monsters under its number: level 45
    // gives worldBoss|60 or monsterLv2.
    count(player, `worldBoss|${30 * band}`)
    return
  }
  count(player, `monsterLv${band}`)
  const drop = findLevel(place.missionId ?? 0)?.drop
  if (drop && drop < 4) count(player, `missionLittleBoss${drop}`)
}
