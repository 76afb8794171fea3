import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { functions } from '../../../../framework/runtime/functions'
import { singleton } from '../../../../framework/runtime/singleton'
import { getBlock } from '../../../core/net/getBlock'
import { isGuildBossFightTime, refreshGuildBossInfo } from '../../../core/scenes/bosses'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { GUILD_BOSS_FIGHTS, type GuildBossRow } from '../../../shared/guild/bosses'
import type { MonsterRow } from '../../../shared/world/rows'

export const bossInfoKey = 'GuildBoss.getInfo'

interface BossState {
  /** Above 0 once he was opened today. */
  isOpen: number
  hp: number
  mhp: number
  /** Whose turn it is. */
  pg: number
}

/** Until the first answer nobody has been opened. */
const unknown: BossState = { isOpen: 0, hp: 1, mhp: 1, pg: 1 }

const info = () => getBlock(bossInfoKey)

/** One of the guild's bosses. It keeps nothing but its row: whoever asks hears how things stand now. */
export class JinLanBossModel {
  constructor(readonly row: GuildBossRow) {}

  get monster(): MonsterRow {
    return getConfig('monster_json', this.row.bossId) as MonsterRow
  }

  get name(): string {
    return tr(this.monster.name)
  }

  get state(): BossState {
    return info()?.i[this.row.id] ?? unknown
  }

  get isGuildLv(): boolean {
    return this.row.lv <= (singleton(JinLanModel).p.lv ?? 0)
  }

  /** Nobody can fight him yet. */
  get isUnlock(): boolean {
    return this.state.isOpen <= 0
  }

  get isDead(): boolean {
    return this.state.hp <= 0
  }

  get isCur(): boolean {
    return this.row.id === this.state.pg
  }

  /** In thousandths; whoever lives has at least one. */
  get hpPercent(): number {
    const { hp, mhp } = this.state
    if (this.isDead) return 0
    return Math.max(1, Math.floor((hp / mhp) * 1000))
  }
}

export class JinLanBossList {
  static readonly i = new JinLanBossList()

  readonly getList = functions.once(() =>
    Object.values(getConfig('brother_contract_boss_json') ?? {}).map((row) => new JinLanBossModel(row)),
  )

  /** Fights that the player has left today. */
  get numInfo(): { has: number; max: number } {
    return { has: Math.max(0, GUILD_BOSS_FIGHTS - (info()?.fnum ?? 0)), max: GUILD_BOSS_FIGHTS }
  }

  canFight = isGuildBossFightTime

  /** Others may be fighting somebody now. */
  get needRefresh(): boolean {
    return Object.values(info()?.i ?? {}).some(({ isOpen }) => isOpen > 0)
  }

  refresh = refreshGuildBossInfo

  /** A member has opened the boss whose turn it is; the server's own list comes later. */
  openCurrent(): void {
    const current = this.getList().find(({ isCur }) => isCur)
    const all = info()
    if (!current || !all?.i[current.row.id]) return
    all.i[current.row.id]!.isOpen = 1
    cache.set(bossInfoKey, all)
  }
}
