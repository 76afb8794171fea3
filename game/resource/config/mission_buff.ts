/*
 * Spells out the chapter buffs as compact tuples and turns them into rows keyed by id. The kind is
 * more than a label: `isRaging` in the chapter scenes looks it up by buff id to tell whether a
 * fighter rages, so changing the kind of 42 or 46 changes that answer.
 */
import { FightHeadBuffType as Kind } from '../../shared/fight'
import type { MissionBuffRow } from '../../shared/world/rows'

/** What lies on fighters in chapter maps, for the scene or by the server's word. */
const buffs: [id: number, type: Kind, desc: string, effect?: MissionBuffRow['effect']][] = [
  [1, Kind.property_down, '阵势已破，防御降低', { defper: -20 }],
  [3, Kind.property_down, '心神不定，防御降低', { defper: -20 }],
  [4, Kind.property_up, '月华剑气，攻击提升', { atkper: 30 }],
  [7, Kind.property_down, '罗帕乱心，防御降低', { defper: -20 }],
  [8, Kind.property_down, '旧情难忘，防御降低', { defper: -20 }],
  [11, Kind.property_down, '兵刃已断，防御降低', { defper: -15 }],
  [21, Kind.property_up, '木甲护体，防御提升', { defper: 20 }],
  [40, Kind.property_up, '士气高昂，攻击提升', { atkper: 20 }],
  [41, Kind.property_up, '双侍相助，攻击提升', { atkper: 10 }],
  [42, Kind.rage, '暴怒，攻击大增', { atkper: 50 }],
  [43, Kind.dodge, '身法如影，极难命中'],
  [44, Kind.yingZi, '日光照影，影随身动'],
  [45, Kind.property_down, '百发百中', { perHit: 1000 }],
  [46, Kind.rage, '狂性大发，攻击提升', { atkper: 30 }],
  [53, Kind.property_up, '毒障护体', { defper: 50 }],
  [54, Kind.property_up, '剑帘护身，百毒不侵'],
  [55, Kind.property_down, '毒雾侵体'],
]

/**
 * Buffs without numbers, such as 43, get an empty object, so readers can look into `effect`
 * without checking for it.
 */
const rows: MissionBuffRow[] = buffs.map(([id, type, desc, effect = {}]) => ({ id, type, desc, effect }))

export default Object.fromEntries(rows.map((row) => [row.id, row]))
