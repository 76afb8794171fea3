/*
 * Answers who is who in a fight: which head or record belongs to an id, and who counts as friend.
 * Heads come from monsterList, playerList and my; records come from _data.ps, _data.ms and, for
 * the player himself, _meInfo. The id lookups build a map on the panel at the first call and reuse
 * it, so a changed list is noticed only after the matching cache field has been emptied. Camp
 * checks treat a missing guild as no guild at all.
 */
import { tr } from '../../../framework/data/locale'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { type FighterId, FightType, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

// Heads

const byId = (heads: readonly FightHeadBase[]) => new Map(heads.map((head) => [head.id, head]))

export function getFighter(panel: FightPanel, id: FighterId, sceneId: string | null): FightHeadBase | null {
  if (sceneId !== null && sceneId !== undefined && sceneId !== panel._delegate.sceneId())
    return id as unknown as FightHeadBase
  // Players are added after monsters, so if both lists held the same id, the player's head would
  // be the one found.
  panel._getFightCache ??= byId([...panel.monsterList, ...panel.playerList])
  // The own head is a fallback for _myId when the map has no entry. A miss gives null here, but
  // undefined in getPlayer and getMonster.
  return panel._getFightCache.get(id) ?? ((id === panel._myId && panel.my) || null)
}

export function getPlayer(panel: FightPanel, id: FighterId): FightHeadBase | undefined {
  panel._getPlayerCache ??= byId(panel.playerList)
  return panel._getPlayerCache.get(id)
}

export function getMonster(panel: FightPanel, id: FighterId): FightHeadBase | undefined {
  panel._getMonsterCache ??= byId(panel.monsterList)
  return panel._getMonsterCache.get(id)
}

export function getPlayerByUID(panel: FightPanel, uId: number): FightHeadBase | null {
  // The own head is asked first, so he is found even if playerList does not hold him.
  if (panel.my?.uId === uId) return panel.my
  panel._playerHeadByUID ??= new Map(panel.playerList.map((head) => [head.uId, head]))
  return panel._playerHeadByUID.get(uId) ?? null
}

/**
 * A kind in neither list, such as PickCrossThread or Biaoche, is neither npc nor monster, so
 * getFighterByCId passes over it.
 */
const kinds: Record<'npc' | 'monster', readonly Kind[]> = {
  npc: [Kind.CommonNpc, Kind.ROLE_PATROL_NPC, Kind.Monster_Npc],
  monster: [
    Kind.Monster,
    Kind.Boss,
    Kind.ZhenfaMonster,
    Kind.GroupDefMonster_Npc,
    Kind.SpecialMonster,
    Kind.Top_Monster,
  ],
}

export const isOfKind = ({ userType }: FightHeadBase, kind: 'npc' | 'monster'): boolean =>
  kinds[kind].includes(userType as Kind)

export function getFighterByCId(
  { my, monsterList }: FightPanel,
  cId: number,
  kind: 'npc' | 'monster' | 'player',
): FightHeadBase | null | undefined {
  // For the player cId is ignored. For the other kinds the first match in monsterList wins when
  // several share a cId.
  if (kind === 'player') return my
  return monsterList.find((head) => head.cId === cId && isOfKind(head, kind))
}

// Records

export function getFighterInfo(panel: FightPanel, id: FighterId): Fighter | undefined {
  // The own record is taken from _meInfo alone. While that is empty the answer is undefined, even
  // if the snapshot has an entry under this id.
  if (id === panel._myId) return panel._meInfo ?? undefined
  const { ps, ms } = panel._data
  panel._getFighterInfoCache ??= new Map([...ps, ...ms].map((role) => [role.id, role]))
  return panel._getFighterInfoCache.get(id)
}

/** Those whom quests put here have names for ids. */
export function isUser({ _myId, _data }: FightPanel, id: FighterId): boolean {
  if (id === _myId) return true
  // With a monster 2 in ms, id 2 is no user and id 9 is one, even if ps does not list it. Zero,
  // negative numbers and strings are not users.
  return typeof id === 'number' && id > 0 && !_data.ms.some((role) => role.id === id)
}

// Friend and foe

export function isMyServer(role?: Partial<Fighter> | null): boolean {
  // A role without sId gives false here, whereas isFromHere below takes it for a local one.
  return !!role?.sId && role.sId === getUserField('sId')
}

/** Guilds of other servers may have the same number. */
const isFromHere = ({ sId }: Partial<Fighter>) => !sId || sId === getUserField('sId')

export function isMyCamp(panel: FightPanel, id: FighterId): boolean {
  if (!id) return false
  if (id === panel._myId) return true
  // Without a guild this is 0 or less, and then nobody but the player himself is of his camp.
  const guild = panel.myGuildId()
  const role = guild > 0 && panel._data.ps.find((one) => one.id === id)
  return !!role && role.guild === guild && isFromHere(role)
}

export function isSameGuild(panel: FightPanel, head: FightHeadBase | null, id: FighterId): boolean {
  return !!head?.guild && head.guild === panel.getFighterInfo(id)?.guild
}

/** The boss's owner is one of the player's own guild. */
export function ownerIsMate({ _ownerInfo: owner }: FightPanel): boolean {
  return !!owner?.guild && owner.guild === getUserField('guildId') && isFromHere(owner)
}

export function myGuildId({ _fightType, _meInfo }: FightPanel): number {
  // In a guild boss fight the guild comes from the player's record in the fight, elsewhere from
  // his user data. Either may be missing, which gives 0.
  return (_fightType === FightType.guildBoss ? _meInfo?.guild : getUserField('guildId')) ?? 0
}

export function guildMember(panel: FightPanel): number {
  const guild = panel.myGuildId()
  if (guild <= 0) return 0
  const mates = panel._data.ps.filter(
    (role) => (role.hp ?? 0) > 0 && role.guild === guild && isFromHere(role),
  )
  // The 1 is the player himself. With two living mates in ps and a third at 0 hp the result is 3.
  return 1 + mates.length
}

export const campTip = (): void => screens.tooltip(tr('main@fightDeny'))
export const serverTip = (): void => screens.tooltip(tr('main@fightDeny8'))
