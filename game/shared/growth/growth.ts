/**
 * What makes players stronger: its rows in `rows`, measured by `part`, its share in `growthOf`, what its steps cost in
 * `steps.ts`. Client and server reckon by the same functions; a route takes the price with `pay`
 * (`server/world/steps.ts`). The test command `player: { uId, grow: 30 }` shows it at a level. `Newcomer` plays the first
 * hour through the routes, `Regular` the days after it by the offers in `server/testing/dayOffers.ts`: their tests find
 * every number that drifts.
 */

import { type AttributeKey, type Attributes, applyPerBonus, powerOf, propertyKeys, withBonus } from '../power'
import { bookAttributes, membersOf, suitGrowth, suitLevel } from './book'
import { cardFactor, cardValue } from './cards'
import {
  equipMasterOf,
  equipMasterPer,
  equipTalentAdd,
  gemAttributes,
  pieceValue,
  strengthValue,
  wornPieces,
} from './equipment'
import type { GrowthRows } from './growthRows'
import type { Holdings, PieceRecord } from './holdings'
import { FashionType, WEAPON_ID } from './kinds'

/** The sources of somebody's attributes, as players see them listed, and the mastery that raises each. */
export const moduleGroups = {
  equip: ['equip', 'gem', 'fashion'],
  card: ['newCard'],
  arm: ['arm', 'armSkin', 'booty'],
  position: ['fate', 'pill', 'food'],
} as const

export type ModuleKey =
  (typeof moduleGroups)[keyof typeof moduleGroups][number] | ('level' | 'groupTeach' | 'title')

/** `fp` is what the module's own panel shows. */
export type GrowthModule = Attributes & { fp: number }

export interface Growth {
  total: Attributes
  fp: number
  modules: Record<ModuleKey, GrowthModule>
}

/** Adds up what comes piece by piece. Panels cut each piece to whole points, so theirs may be a little less. */
class Sum {
  readonly module: GrowthModule = { fp: 0 }

  add(attributes: Attributes, fp = powerOf(attributes)): this {
    for (const key of propertyKeys) {
      const value = attributes[key]
      if (value) this.module[key] = (this.module[key] ?? 0) + value
    }
    this.module.fp += fp
    return this
  }

  /** Shown as what it is by itself and what a mastery adds. */
  addRaised(own: Attributes, mastery?: object): this {
    const { total, base, bonus } = withBonus(own, mastery)
    return this.add(total, powerOf(base) + powerOf(bonus))
  }
}

function each(read: (key: AttributeKey) => number): Attributes {
  const attributes: Attributes = {}
  for (const key of propertyKeys) {
    const value = read(key)
    if (value) attributes[key] = value
  }
  return attributes
}

/** What somebody's holdings make of him. Client and game server both reckon by it. */
export function growthOf(h: Holdings, rows: GrowthRows): Growth {
  const { i } = h
  const worn = wornPieces(h)
  const weaponMastery = rows.row('shenbing_master', weaponMasterOf(i.arm, rows))
  const position = rows.row('group_position', i.pos || 1)
  const weapon = rows.row('shenbing', WEAPON_ID)?.quality[i.arm]
  const modules: Growth['modules'] = {
    level: new Sum().add(rows.row('level', i.lv) ?? {}).module,
    ...equipModules(h, worn, rows),
    newCard: cardModule(h, worn, rows),
    arm: new Sum().add(withBonus(weapon ?? {}, weaponMastery).total).module,
    armSkin: new Sum().add(withBonus(rows.row('shenbing_skin', i.armSkin) ?? {}, weaponMastery).total).module,
    booty: bookModule(h, weaponMastery, rows),
    fate: partnerModule(h, position, rows),
    pill: new Sum().add(withBonus(pillAttributes(h, rows), position).total).module,
    food: new Sum().add(withBonus({ hp: eatenHealth(h) }, position).total).module,
    groupTeach: bathModule(h, position, rows),
    title: honourModule(h, rows),
  }
  const total = new Sum()
  for (const { fp: _, ...attributes } of Object.values(modules)) total.add(attributes, 0)
  const { fp: _, ...attributes } = total.module
  return { total: attributes, fp: powerOf(attributes), modules }
}

/** The grade that the reached tier of the weapon's mastery begins with. */
export function weaponMasterOf(grade: number, rows: GrowthRows): number {
  let reached = 0
  for (const begin of rows.ids('shenbing_master'))
    if (Number(begin) <= grade) reached = Math.max(reached, +begin)
  return reached
}

function equipModules({ i, fashions }: Holdings, worn: Map<string, PieceRecord>, rows: GrowthRows) {
  const tier = equipMasterOf(i)
  const mastery = rows.row('equip_master', tier)
  const masteries = [rows.row('gem_master', 0), mastery]
  const [equip, gem, fashion] = [new Sum(), new Sum(), new Sum()]
  for (const [position, slot] of Object.entries(i.equip)) {
    gem.add(gemAttributes(slot, rows, masteries))
    const piece = worn.get(position)
    if (!piece) continue
    const percents = (key: AttributeKey) => equipMasterPer(key, tier, rows)
    equip.add(each((key) => pieceValue(key, piece, rows, { entries: true, masterPer: percents(key) })))
    const step = slot.lv ? rows.row('equip_lv', position)?.[slot.lv - 1] : undefined
    if (step) equip.add(each((key) => strengthValue(pieceValue(key, piece, rows), step.per, percents(key))))
  }
  for (const { cId } of fashions) {
    const row = rows.row('fashion', cId)
    if (row && (row.type !== FashionType.CLOTHES || i.fashion[2] === cId)) fashion.addRaised(row, mastery)
  }
  return { equip: equip.module, gem: gem.module, fashion: fashion.module }
}

function cardModule({ i }: Holdings, worn: Map<string, PieceRecord>, rows: GrowthRows): GrowthModule {
  const sum = new Sum()
  const factor = (key: AttributeKey) => cardFactor(key, i.cardAc, rows)
  for (const [position, { lv }] of Object.entries(i.cards)) {
    const row = lv ? rows.row('skill', position)?.[lv - 1] : undefined
    const talent = rows.row('skill_talent', position)
    const entries = equipTalentAdd(Number(position), worn.values(), rows)
    const points = (i.cardTalents[position]?.val ?? 0) + entries
    sum.add(each((key) => cardValue(key, row, talent, points, factor(key))))
  }
  return sum.module
}

function bookModule({ bootyList }: Holdings, mastery: object | undefined, rows: GrowthRows): GrowthModule {
  const sum = new Sum()
  for (const entry of bootyList)
    if (entry.lv) sum.addRaised(bookAttributes(entry, rows.row('booty', entry.id)), mastery)
  for (const id of rows.ids('booty_classify')) {
    const suit = rows.row('booty_classify', id)!
    const ids = membersOf(suit)
    const members = bootyList.filter((entry) => ids.includes(entry.id))
    if (!suit.lv.length || members.length < ids.length) continue
    const stars = members.map(({ id, lv }) => ({ lv, maxLv: rows.row('booty', id)?.lv.length ?? 0 }))
    const level = suitLevel(suit, stars)
    if (!level) continue
    if (suit.salary === 'attrUp') sum.addRaised(suitGrowth(suit, level, members, mastery, rows), mastery)
    sum.addRaised(suit.lv.find(({ lv }) => lv === level) ?? {}, mastery)
  }
  return sum.module
}

function partnerModule({ partner }: Holdings, position: object | undefined, rows: GrowthRows): GrowthModule {
  const sum = new Sum()
  for (const { cId, af, lv } of partner) {
    const row = af > 0 ? rows.row('npc_partner_lv', cId)?.lv[lv - 1] : undefined
    if (row) sum.add(applyPerBonus(row, [position]))
  }
  return sum.module
}

function pillAttributes({ takePill }: Pick<Holdings, 'takePill'>, rows: GrowthRows): Attributes {
  const sum: Attributes = {}
  for (const { cId, num } of takePill)
    for (const { type, value } of rows.row('pill', cId)?.attr ?? [])
      sum[type] = (sum[type] ?? 0) + value * num
  return sum
}

function eatenHealth({ eaten = [] }: Holdings): number {
  return eaten.reduce((sum, { hp }) => sum + hp, 0)
}

function bathModule({ i }: Holdings, position: object | undefined, rows: GrowthRows): GrowthModule {
  const sum = new Sum()
  for (const id of Object.values(i.teachDict)) sum.add(withBonus(rows.row('yaoyu', id) ?? {}, position).total)
  return sum.module
}

function honourModule({ titleList, showList }: Holdings, rows: GrowthRows): GrowthModule {
  const sum = new Sum()
  for (const { cId, get } of titleList) if (get) sum.add(rows.row('title_new', cId) ?? {})
  for (const { cId } of showList) sum.add(rows.row('headicon', cId) ?? {})
  return sum.module
}
