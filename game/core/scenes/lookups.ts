/*
 * Answers questions about players, monsters, sects and missions from the configuration tables and,
 * for cards, from the server. Answers that cost a request, a calculation or a search are kept in
 * maps, which are emptied together when the session ends. Sects and missions are joined through
 * the world map: a sect names a map, the map names a region, and the region lists missions. Quest
 * ids that stand for the player's own sect go through realMission before they are compared.
 */
import { getConfig } from '../../../framework/data/tables'
import { on, put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { type Attributes, attributeKeys, powerOf } from '../../shared/power'
import type { SectRow } from '../../shared/tables'
import type { MapRow, MissionRow, MonsterRow, NpcRow, RegionRow } from '../../shared/world/rows'
import { isReply, mergedRequest, socketRequest } from '../net/requests'
import { getUserField } from '../player/userField'
import { onSessionEnd } from '../session/onSessionEnd'

/** What somebody is in a sect. */
export enum NpcPosition {
  XiaoShiDi = 0,
  DaShiXiong = 101,
  ZhangMen = 102,
  DaDian = 10001,
  HouShan = 10002,
  ZhenBaoGe = 10003,
}

/** A player as others see him. */
export type PlayerCard = Record<string, any>
/** The first disciple of a sect. */
export interface BrotherCard {
  uId: number
  name: string
  uNa: string
  groupId: number
  skin?: number[]
  pic?: number
  icon?: number
  like?: number
}

const cards = new Map<number, PlayerCard>()
const powers = new Map<number, number>()
const brothers = new Map<number, BrotherCard>()
const sectPeople = new Map<string, NpcRow>()

// Without this, the next session would be shown cards and powers remembered from the one before.
onSessionEnd(() => {
  for (const memo of [cards, powers, brothers, sectPeople]) memo.clear()
})

/**
 * getConfig without an id is how this file reads a whole table, so a missing id is answered with
 * null here. The callers' ?. chains then run on to their own defaults.
 */
const rowOf = <Row>(table: string, id: number | undefined) =>
  id === undefined ? null : getConfig<Row | null>(table, id)
const missionRow = (id: number) => rowOf<MissionRow>('mission_json', id)
const regionRow = (id?: number) => rowOf<RegionRow>('mission_region_json', id)
const sectRow = (sect: number) => rowOf<SectRow>('group_json', sect)
/** The first point of the world map that leads there. */
const mapOfRegion = (region?: number) =>
  Object.values(getConfig('map_json') ?? {}).find(({ groupId }) => groupId === region)?.id

export async function getFriendInfo(uId: number): Promise<PlayerCard> {
  const known = cards.get(uId)
  if (known) return known
  const reply = await socketRequest<PlayerCard>('f.b', { fId: uId })
  // A refusal is thrown as it came and nothing is stored, so the next call asks again.
  if (!isReply(reply)) throw reply
  cards.set(uId, reply)
  return reply
}

/** The stage counts only when the power is reckoned for the first time, or anew. */
export function getMonsterPower(id: number, stage = 0): number {
  // With ?? a stored power of 0 also counts as known. A different stage does not bring a new
  // calculation; that takes resetMonsterPower.
  return powers.get(id) ?? resetMonsterPower(id, stage)
}

export function resetMonsterPower(id: number, stage = 0): number {
  const power = powerOf(attributesOf(rowOf<MonsterRow>('monster_json', id), stage))
  powers.set(id, power)
  return power
}

function attributesOf(row: MonsterRow | null, stage: number): Attributes {
  // The values are copied into a new object, because the scaling below would otherwise change the
  // row of the table itself.
  const attributes: Attributes = {}
  for (const key of attributeKeys)
    if (row && key in row) attributes[key] = row[key as keyof MonsterRow] as number
  // The stage is an index into the row's list. Stage 0, or one the list lacks, leaves the plain
  // values.
  const ratios = stage > 0 && row?.stage?.[stage]
  if (ratios) {
    // Ratios are percentages: atk 100 with a ratio of 200 becomes 200. Rows with stages must have
    // atk, def and hp, or the product is NaN.
    attributes.atk = (attributes.atk! * ratios.stageAtkRatio) / 100
    attributes.def = (attributes.def! * ratios.stageDefRatio) / 100
    attributes.hp = (attributes.hp! * ratios.stageHpRatio) / 100
  }
  return attributes
}

/** Ahead of everybody who asks for the card when it changes. */
const followBrothers = functions.once(() => on('group_bro_change', () => brothers.clear(), null, 9999))

/** Nothing for players without a sect. */
export function getGroupBrotherInfo(sect: number, force = false): Promise<BrotherCard> | null {
  if (!sect) return null
  // The listener has to be in place before a card is stored, or a change of the first disciple
  // would leave the old card standing. once keeps repeated calls from adding more listeners.
  followBrothers()
  const known = brothers.get(sect)
  return known && !force ? Promise.resolve(known) : fetchBrother(sect)
}

async function fetchBrother(sect: number): Promise<BrotherCard> {
  const reply = await mergedRequest<{ l: BrotherCard }>('gp.j', { gId: sect })
  if (!isReply(reply)) throw reply
  const { skin, pic, ...told } = reply.l
  // A skin with entries replaces the picture; otherwise pic also serves as icon. An empty skin
  // with pic 11 gives pic 11 and icon 11.
  const look = skin?.length ? { skin } : { pic, icon: pic }
  const card: BrotherCard = { ...told, ...look, groupId: sect, uNa: told.name }
  // Stored before the event goes out, so that a listener asking for the card gets the new one.
  brothers.set(sect, card)
  put('groupBrotherInfoRefresh', sect)
  return card
}

export function getGroupNpc(sect: number, position: NpcPosition): NpcRow | null {
  const known = sectPeople.get(`${sect}_${position}`)
  if (known) return known
  for (const { npcId } of sectRow(sect)?.npc ?? []) {
    const row = rowOf<NpcRow>('npc_json', npcId)
    // The comparison is strict because 0 is a real position. A missing row gives undefined and is
    // passed over.
    if (row?.position !== position) continue
    sectPeople.set(`${sect}_${position}`, row)
    return row
  }
  // A miss is not remembered, so the next call searches again.
  return null
}

/** The missions of a sect's two levels; 0 without a sect. */
export function getGroupMissionId(sect: number, inner = true): number {
  const map = rowOf<MapRow>('map_json', sectRow(sect)?.map)
  // The second entry of the region's list is the inner level, the first the outer one. A gap
  // anywhere in the chain ends in 0.
  return regionRow(map?.groupId)?.missionId[inner ? 1 : 0]?.missionId ?? 0
}

export function getGroupMapId(sect: number): number | undefined {
  return sectRow(sect)?.map
}

/** The sect in whose home a mission lies. */
export function getMissionGroup(mission: number): number | undefined {
  const map = mapOfRegion(regionRow(missionRow(mission)?.groupId)?.missionGroup)
  return map && Object.values(getConfig('group_json') ?? {}).find((sect) => sect.map === map)?.id
}

/** Quests name the levels of the player's own sect so, whichever it is. */
const ownLevels: Record<number, boolean> = { 199999: true, 199998: false }

export function isOwnSectMission(mission: number | string): boolean {
  return Number(mission) in ownLevels
}

function realMission(mission: number | string): number {
  // Compared with undefined and not tested for truth, since false is a valid entry and means the
  // outer level.
  const inner = ownLevels[Number(mission)]
  return inner === undefined ? Number(mission) : getGroupMissionId(getUserField('group'), inner)
}

export function isSameMission(a?: number | string | null, b?: number | string | null): boolean {
  // Two missing ids do not count as the same mission.
  return !!a && !!b && realMission(a) === realMission(b)
}

export function isMissionOnMap(mission?: number | string | null, map?: number | string | null): boolean {
  if (!mission || !map) return false
  return mapOfRegion(missionRow(realMission(mission))?.groupId) === Number(map)
}

/** How long the player waits for another sect. */
export async function loadGroupTimeInfo(): Promise<{ ts: number; cost: number }> {
  return getUserField('groupTime') ?? { ts: 0, cost: 0 }
}
