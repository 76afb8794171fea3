import { getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { AnswerTo } from '../../core/net/replies'
import { keepBlock } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import type { HeadRecord } from '../../core/view/heads'
import { FightHeadType } from '../../shared/fight'
import type { GuildLevelRow } from '../../shared/guild/levels'
import { isManaging, LEADER, MEMBER, type Role } from '../../shared/guild/roles'
import { type GuildHome, guildHome, isHomeKnown, loadGuildHome } from './guildHome'

type Told = AnswerTo<'lg.f'>['l'][number]

/**
 * `online`: 1 for now, else since when he is away, 0 where nobody knows. `buildId` tells what he has given the guild today.
 */
export interface GuildMember
  extends HeadRecord,
    Pick<Told, 'uId' | 'name' | 'lv' | 'fp' | 'role' | 'online'> {
  buildId?: Told['buildId']
  sId?: Told['sId']
}

const membersKey = 'guild_member.getMembers'
/** Screens outside the guild keep the members here. */
const friendsKey = 'GuildMember.getList'

const membersIn = (key: string) => getCache<GuildMember[]>(key, 'l', [])

const byRank = (a: GuildMember, b: GuildMember) => a.role - b.role || b.fp - a.fp

/** The player's guild and its members. It keeps nothing itself: whoever asks hears how things stand now. */
export class JinLanModel {
  /** The guild's record; empty while nothing is known of it. */
  get p(): Partial<GuildHome> {
    return guildHome()
  }

  get info(): NonNullable<GuildHome['task']> {
    return this.p.task ?? { num: 0, id: 1, time: 0 }
  }

  get userList(): GuildMember[] {
    return membersIn(membersKey)
  }

  get c(): GuildLevelRow | null {
    return levelRow(this.p.lv)
  }

  get nextC(): GuildLevelRow | null {
    return levelRow((this.p.lv ?? 0) + 1) ?? this.c
  }

  get isMaxLv(): boolean {
    return !levelRow((this.p.lv ?? 0) + 1)
  }

  get maxMember(): number {
    return this.c?.member ?? 0
  }

  /** What opens the guild itself is asked at its entrances. */
  readonly isFuncOpen = true

  /** The record knows it before anything else is loaded. */
  get guildId(): number {
    return getUserField('guildId')
  }

  get isIn(): boolean {
    return this.guildId > 0
  }

  /** These ask for the guild where it is not known yet. Without one they say nothing. */
  getName = (): Promise<string> => this.say(({ name = '' }) => name)
  getAnnounce = (): Promise<string> => this.say(({ notice }) => notice || tr('main@declaration'))
  getPhone = (): Promise<string> => this.say(({ contactInfo }) => contactInfo || tr('main@none'))

  private async say(read: (home: Partial<GuildHome>) => string): Promise<string> {
    if (this.isIn && !isHomeKnown()) await loadGuildHome()
    return this.isIn && isHomeKnown() ? read(this.p) : ''
  }

  // Members

  /** The player's own looks are newer in his record. */
  setMemberList(list: GuildMember[]): void {
    const { uId, equipMaster, cShow, armSkin } = getUserField()
    const own = list.find((member) => member.uId === uId)
    if (own) Object.assign(own, { equipMaster, cShow, armSkin })
    keepBlock(membersKey, { l: list }, 'lg.f')
  }

  getUser(uId: number): Partial<GuildMember> {
    return this.userList.find((member) => member.uId === uId) ?? {}
  }

  /** The first who has this place. */
  getRole(role: Role): Partial<GuildMember> {
    return this.userList.find((member) => member.role === role) ?? {}
  }

  /** Both lists are copies, for halls to make fighters of: the highest places first, then the strongest. */
  get onlineList(): GuildMember[] {
    return this.listed((member) => member.online === 1)
  }

  get offlineList(): GuildMember[] {
    return this.listed((member) => member.online !== 1)
  }

  private listed(isMeant: (member: GuildMember) => boolean): GuildMember[] {
    const copies = this.userList.filter(isMeant).map((member) => ({ ...member, type: FightHeadType.Player }))
    return copies.sort(byRank)
  }

  /** How many have each place. */
  get memberInfo(): Record<number, number> {
    const counts: Record<number, number> = Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((role) => [role, 0]))
    for (const { role } of this.userList) counts[role] = (counts[role] ?? 0) + 1
    return counts
  }

  // Formations

  get zhenfaList(): number[] {
    return Object.values(this.p.tactics ?? {})
  }

  getZhenFaLv(id: number): number {
    return this.p.tactics?.[id] ?? 0
  }

  getZhenFaMaxLv(id: number): number {
    return getConfig('faction_zf_lv_json', id)?.length ?? 0
  }

  /** Those that the guild's level allows. */
  getZhenfaActList(): number[] {
    const rows = Object.values(getConfig('brother_contract_queue_json') ?? {})
    return rows.filter(({ contractLv }) => contractLv <= (this.p.lv ?? 0)).map(({ id }) => id)
  }

  // Places

  get myRole(): Role {
    return this.p.role || MEMBER
  }

  isManager(uId: number = getUserField('uId')): boolean {
    return isManaging(this.roleOf(uId))
  }

  isOwner(uId: number = getUserField('uId')): boolean {
    return this.roleOf(uId) === LEADER
  }

  /** Whether the player may give this member another place, or none. */
  canManage(uId: number): boolean {
    const [own, other] = [this.getUser(getUserField('uId')).role, this.getUser(uId).role]
    return own === LEADER && other !== undefined && other > own
  }

  private roleOf(uId: number): number {
    return uId === getUserField('uId') ? this.myRole : (this.getUser(uId).role ?? 0)
  }
}

const levelRow = (lv = 0) => getConfig('brother_contract_json', lv)

/** One of the player's own guild, as far as its members are known. */
export function isGuildMember(uId: number): boolean {
  return [membersKey, friendsKey].some((key) => membersIn(key).some((member) => member.uId === uId))
}
