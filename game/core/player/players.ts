import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getBlock } from '../net/getBlock'
import { screens } from '../session/screens'
import { getUserField } from './userField'

/** Figures of the tables have ids below those of players. */
export function isNpcId(id: number | string | null | undefined): boolean {
  return !id || Number(id) < 100_000
}

/** A player's id, or a record that carries one. */
export function isSelf(player: number | string | { uId?: number | string } | null | undefined): boolean {
  const id = typeof player === 'object' ? player?.uId : player
  return id != null && String(id) === String(getUserField('uId'))
}

/** The only title that says whether a man or a woman has it. Its pictures are kept by sect, and this one takes in women alone. */
const firstDisciple = { title: 100_004, womensSect: 3 }
const WOMAN = 2

/** Without a sect, the player's own. */
export function getTitleImage(title?: number, sect?: number, sex = sect ? 0 : getUserField('sex')): string {
  const id = title || 100_000
  if (id < 100_000) return `tip_title_chenghao_${id}_png`
  const isHers = id === firstDisciple.title && sex === WOMAN
  return `tip_title_chenghao_${id}_${isHers ? firstDisciple.womensSect : (sect ?? getUserField('group'))}_png`
}

export function getGuildRoleName(role?: number): string {
  return tr(`main@role${role || 0}`)
}

export function getSectName(sect?: number): string {
  return sect ? tr(getConfig('group_json', `${sect}.group`, '')) : tr('main@sanRen')
}

/** Sects take men, women or both. */
export function canChangeSex(): boolean {
  const sect = getUserField('group')
  return !sect || getConfig('group_json', `${sect}.sex`) === 3
}

export function getOwnGuildName(): string {
  return getUserField('guildId') > 0 ? (getBlock('guild_member.home')?.name ?? '') : tr('main@none')
}

export interface FriendTips {
  tipTrue?: string
  tipFalse?: string
}

export function isInFriendList(id: number | string, { tipTrue, tipFalse }: FriendTips = {}): boolean {
  const friends: { uId: number }[] = getBlock('Friend.getList')?.l ?? []
  const isFriend = friends.some(({ uId }) => uId === Number(id))
  const tip = isFriend ? tipTrue : tipFalse
  if (tip) screens.tooltip(tip)
  return isFriend
}

const sameFields = [
  'arm',
  'cShow',
  'group',
  'equipMaster',
  'fp',
  'kill',
  'lv',
  'pos',
  'sex',
  'token',
  'skin',
  'uId',
  'fashion',
  'cardEso',
] as const

/** The player as a fighter of a scene that the server has not told of. */
export function getOwnFighterData(): Record<string, any> {
  const user = getUserField()
  return {
    ...Object.fromEntries(sameFields.map((field) => [field, user[field]])),
    armSkin: { id: user.armSkin },
    guild: user.guildId,
    name: user.uNa,
    atk: 0,
    cId: 0,
    sltId: 0,
    target: 0,
    hp: 1,
    maxHp: 1,
    id: 100,
    type: 1,
    skill: [],
    cardSkill: { atk: 0, def: 0 },
  }
}
