/*
 * Builds a whole set of holdings for an imagined player out of a level, so that growthOf can turn
 * it into attributes. Tier, card level and clothes are worked out first because several parts of
 * the result share them; small helpers fill in the rest. What is owned follows from `held`, while
 * `lv` goes only into the record as the player's own level. Nothing is random or kept between
 * calls, which is what lets usual cache the outcome by its two levels.
 */
import type { CardRecord, SlotRecord } from '../userRecord'
import { SKILL_MAX } from './cards'
import type { BookRecord, FashionRecord, Holdings, PartnerRecord, PieceRecord } from './holdings'
import { equipId, gemId, partnerIds } from './ids'
import { FashionGrade, FashionType } from './kinds'
import { BOOTY_STARS, booty } from './rows/booty'
import { equipPositions, equipTierAt } from './rows/equip'
import { propertyEntries } from './rows/equipEntry'
import { STRENGTH_MAX } from './rows/equipLv'
import { type FashionRow, fashion, isMadeFor } from './rows/fashion'
import { gemPosition } from './rows/gem'
import { groupPosition } from './rows/groupPosition'
import { level } from './rows/level'
import { PARTNER_LEVELS } from './rows/partner'
import { pill } from './rows/pill'
import { weaponGrades } from './rows/shenbing'
import { skillMaster, skillPositions } from './rows/skill'
import { count } from './rows/table'
import { BATH_LEVELS, bathStart } from './rows/yaoyu'
import { collectionTitles } from './titles'

/**
 * Rounds down before bounding, so whole bounds give whole results, and levels too low for a
 * formula end at its least value instead of below zero.
 */
const clamp = (value: number, least: number, most: number) =>
  Math.max(least, Math.min(most, Math.floor(value)))

/**
 * What somebody of a level usually owns who plays with sense: the measure for other fighters, for goals and for
 * tests. `held` is the level that the holdings are those of. Monsters have them of three levels before, so that
 * whoever has just got something new feels it.
 */
export function typical(lv: number, held = lv, sex = 1): Holdings {
  const tier = equipTierAt(Math.max(1, held))
  // The first cards come with the market.
  const skillLv = held < 5 ? 1 : clamp(1.2 * held, 1, SKILL_MAX)
  // The count is also the key into skillMaster for showList, so the rows' cardLv has to rise with
  // their numbers.
  const cardAc = count(10).filter((at) => skillMaster[at]!.cardLv <= skillLv).length
  // The first talent level comes at 30: (30 - 24) / 6 = 1.
  const talents = clamp((held - 24) / 6, 0, SKILL_MAX)
  const clothes = held < 25 ? [] : wardrobe(sex)
  return {
    i: {
      lv,
      pos: held < 16 ? 0 : positionAt(held),
      arm: clamp((held - 7) / 3, 0, weaponGrades.length - 1),
      armSkin: held < 35 ? 0 : 80111,
      fashion: held < 25 ? [0, 0, 0] : clothes.map(({ cId }) => cId),
      teachDict: {
        1: bathStart[1] + clamp(held - 35, 0, BATH_LEVELS),
        2: bathStart[2] + clamp(held - 35, 0, BATH_LEVELS),
      },
      cards: perPosition(skillPositions, (pos): CardRecord => ({ pos, group: 0, num: 0, lv: skillLv })),
      cardTalents: perPosition(skillPositions, (pos) => ({ pos, val: talents })),
      cardAc,
      equip: perPosition(equipPositions, (pos) => slot(pos, held, tier)),
      equipMaster: tier,
    },
    equipList: held < 4 ? [] : equipPositions.map((pos) => piece(pos, held, tier)),
    fashions: clothes,
    bootyList: entries(held),
    partner: partners(held),
    takePill: pills(held),
    titleList: collectionTitles([13, 40].filter((from) => held >= from).length),
    showList: cardAc > 1 ? [{ cId: skillMaster[cardAc]!.awards }] : [],
  }
}

function perPosition<T>(positions: number[], make: (position: number) => T): Record<string, T> {
  return Object.fromEntries(positions.map((position) => [position, make(position)]))
}

function positionAt(held: number): number {
  // Rows without a level are not counted; the 1 added stands for the position held before any row
  // is reached.
  return Object.values(groupPosition).filter(({ lv }) => lv && lv <= held).length + 1
}

/** Better finds become usual as the years go by. */
function piece(position: number, held: number, tier: number): PieceRecord {
  const grade = held < 10 ? 2 : held < 30 ? 3 : held < 80 ? 4 : 5
  // Grade 4 takes the first entry of the tier and grade 5 the first two; lower grades get none.
  const entries = propertyEntries(tier)
    .slice(0, Math.max(0, grade - 3))
    .map(({ id }) => id)
  return { cId: position, eId: equipId(tier, position, grade), coe: 100, entries }
}

function slot(position: number, held: number, tier: number): SlotRecord {
  // Stays 0 until level 32, where (32 - 15) / 17 = 1, and reaches 7 at 134. At 0 every hole stays
  // empty, whatever the tier.
  const quality = clamp((held - 15) / 17, 0, 7)
  const gems = gemPosition[position]!.map(({ lv, type }, hole) => [
    `gem${hole + 1}`,
    quality && lv <= tier ? gemId(type, quality) : 0,
  ])
  const worn = held < 4 ? 0 : position
  return { cId: worn, lv: held < 7 ? 0 : clamp(held / 2, 0, STRENGTH_MAX), ...Object.fromEntries(gems) }
}

/** In the order in which they are worn. */
function wardrobe(sex: number): FashionRecord[] {
  const fits = (row: FashionRow) => isMadeFor(row, sex) && row.grade === FashionGrade.D
  // A type without a fitting row adds nothing, because flatMap flattens the empty array away.
  const own = [FashionType.HAIR, FashionType.FACE, FashionType.CLOTHES].flatMap(
    (type) => Object.values(fashion).find((row) => row.type === type && fits(row)) ?? [],
  )
  return own.map(({ id, count: durability }) => ({ cId: id, durability }))
}

function entries(held: number): BookRecord[] {
  const star = clamp(held / 25, 1, BOOTY_STARS)
  // The first book comes at level 15, the fourteenth at 80.
  return Object.values(booty)
    .slice(0, clamp((held - 10) / 5, 0, 14))
    .map(({ id, skillTypeValue = 0 }) => ({
      id,
      lv: star,
      num: 0,
      skip: 0,
      todayNum: 0,
      special: 10 * skillTypeValue,
    }))
}

function partners(held: number): PartnerRecord[] {
  const lv = clamp((held - 29) / 3, 0, PARTNER_LEVELS)
  // A partner level of 0 makes the slice empty. At 32 both formulas give 1, so one partner of
  // level 1 with af 10; the second follows at 47.
  return partnerIds.slice(0, lv && clamp((held - 17) / 15, 0, 6)).map((cId) => ({ cId, af: 10 * lv, lv }))
}

function pills(held: number) {
  if (held < 15) return []
  // The level table needs a row for `held` from here on; lower levels have already returned.
  const limits = level[held]!
  // Seven tenths of each limit, rounded down: 10 gives 7, while 1 gives 0 and is filtered out.
  return Object.values(pill)
    .map(({ id, quality }) => ({ cId: id, num: Math.floor(0.7 * limits[`pillLimit${quality}`]!) }))
    .filter(({ num }) => num > 0)
}
