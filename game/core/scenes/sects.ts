/*
 * Answers questions about sects from two sources: the first disciple's card comes from the server,
 * NPCs, maps and missions from config tables. Cards and found NPC rows are kept until the session
 * ends, because another player may enter in the same page. Cards are also dropped when
 * group_bro_change arrives, and each newly fetched one is announced with groupBrotherInfoRefresh.
 */
import { getConfig } from '../../../framework/data/tables'
import { on, put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import type { NpcRow } from '../../shared/world/rows'
import type { AnswerTo } from '../net/replies'
import { isReply, mergedRequest } from '../net/requests'
import { getUserField } from '../player/userField'
import { onSessionEnd } from '../session/onSessionEnd'

/** What somebody is in a sect. */
export enum NpcPosition {
  /**
   * The numbers are compared with the position of npc rows, so they have to agree with the table.
   */
  XiaoShiDi = 0,
  DaShiXiong = 101,
  ZhangMen = 102,
  DaDian = 10001,
  HouShan = 10002,
  ZhenBaoGe = 10003,
}

type Told = AnswerTo<'gp.j'>['l']

/** The first disciple of a sect. */
export interface BrotherCard {
  uId: number
  name: string
  uNa: string
  groupId: number
  /**
   * A card from fetchBrother carries either skin or pic, not both.
   */
  skin?: number[]
  pic?: number
  icon?: number | string
  like?: Told['like']
  isLiked?: Told['isLiked']
}

const brothers = new Map<number, BrotherCard>()
/**
 * By sect and position, as in '3_101'.
 */
const people = new Map<string, NpcRow>()
onSessionEnd(() => {
  brothers.clear()
  people.clear()
})

/** Ahead of everybody who asks for the card when it changes. */
const followBrothers = functions.once(() => on('group_bro_change', () => brothers.clear(), null, 9999))

/** Nothing for players without a sect. */
export function getGroupBrotherInfo(sect: number, force = false): Promise<BrotherCard> | null {
  if (!sect) return null
  followBrothers()
  const known = brothers.get(sect)
  // With force the kept card is passed over, but stays until the new reply replaces it. Calls made
  // before the first reply find nothing here and go to fetchBrother too.
  return known && !force ? Promise.resolve(known) : fetchBrother(sect)
}

async function fetchBrother(sect: number): Promise<BrotherCard> {
  const reply = await mergedRequest('gp.j', { gId: sect })
  // The caller's promise rejects with the answer itself, and no card is stored.
  if (!isReply(reply)) throw reply
  const { skin, pic, ...told }: Told & Pick<BrotherCard, 'skin' | 'pic'> = reply.l
  // An empty skin list counts as none; then pic serves as the icon too.
  const look = skin?.length ? { skin } : { pic, icon: pic }
  // The later fields win over those of the same name in the reply.
  const card: BrotherCard = { ...told, ...look, groupId: sect, uNa: told.name }
  brothers.set(sect, card)
  // Comes after the card is stored, so a listener that asks for it at once gets the new one.
  put('groupBrotherInfoRefresh', sect)
  return card
}

/**
 * The first NPC in the sect's list with this position wins. Failed searches are not remembered and
 * run again next time.
 */
export function getGroupNpc(sect: number, position: NpcPosition): NpcRow | null {
  const known = people.get(`${sect}_${position}`)
  if (known) return known
  for (const { npcId } of getConfig('group_json', sect)?.npc ?? []) {
    const row = getConfig('npc_json', npcId)
    if (row?.position !== position) continue
    people.set(`${sect}_${position}`, row)
    return row
  }
  return null
}

/** The missions of a sect's two levels; 0 without a sect. */
export function getGroupMissionId(sect: number, inner = true): number {
  const map = getConfig('map_json', getGroupMapId(sect) ?? 0)
  // The first entry is the outer level, the second the inner one. A gap anywhere along the way
  // from sect to map to region ends in 0.
  return getConfig('mission_region_json', map?.groupId ?? 0)?.missionId[inner ? 1 : 0]?.missionId ?? 0
}

export function getGroupMapId(sect: number): number | undefined {
  return getConfig('group_json', sect)?.map
}

/** How long the player waits for another sect. */
export async function loadGroupTimeInfo(): Promise<{ ts: number; cost: number }> {
  return getUserField('groupTime') ?? { ts: 0, cost: 0 }
}
