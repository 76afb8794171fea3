import type { HurtRanks } from '../../../battle/fighter'
import { HurtRankKind } from '../../../battle/results/hurtRanks'
import { setSessionValue } from '../../../core/session/sessionValues'
import { CrossPanel, visit } from '../../../scenes/cross/crossPanel'
import type { FightSnapshot } from '../../../shared/fight'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { GUILD_FLOOR } from '../panel/floors'
import { dbd, gbd } from './bossDelegates'

type Done = () => void
type Ranks = Pick<FightSnapshot, 'rankList' | 'rankPsList'>

/** Many players fight one boss, and each other for him. Whoever leaves finds the map again from which he came. */
abstract class TrialFightPanel extends CrossPanel {
  /** The value that remembers the map, and which one it is. */
  protected abstract readonly memory: string
  protected abstract readonly floor: number
  protected abstract readonly module: string
  protected abstract readonly ranksBy: HurtRankKind | undefined

  /** Between the boss's health and the heads, which stand higher here. */
  protected override ranksAt = 126

  private ranksOf({ rankList, rankPsList }: Ranks) {
    return this.ranksBy === HurtRankKind.guild ? rankList : rankPsList
  }

  override onReady(): void {
    attachModule(this, this.module)
    super.onReady()
    setSessionValue(this.memory, this.floor)
    this.placeLevels()
    if (this.ranksBy) this.showRanks(this.ranksOf(this._data), this.ranksBy)
    this.fightInfoChange()
  }

  override fightInfoChange(push?: Ranks | null): void {
    const { lbl_num1: monsters, lbl_num2: players } = this.cop_top ?? {}
    if (monsters) monsters.text = String(this.monsterList.length)
    if (players) players.text = String(this.players)
    if (push && this.ranksBy) this.hearRanks(this.ranksOf(push))
  }

  override getRankList(): HurtRanks | null {
    return this.ranksBy && this._rankList ? { ...this._rankList, type: this.ranksBy } : null
  }

  override onBack(clicked = false, noRecord = false, jump = true): boolean {
    if (!jump) setSessionValue(this.memory, 0)
    return super.onBack(clicked, noRecord, jump)
  }
}

/** Of the last kind of daily bosses everybody sees who has hurt them most. */
const RANKED = 4

export class DailyBossFightPanel extends TrialFightPanel {
  static enter = (cId: number, target?: number, btype?: number, done?: Done) =>
    visit(DailyBossFightPanel, dbd, { cId, target, btype }, done)

  protected readonly memory = 'dailyBossFight'
  protected readonly module = 'dailyBoss'

  protected get floor(): number {
    return dbd.c?.type ?? 0
  }

  protected get ranksBy() {
    return this.floor === RANKED ? HurtRankKind.person : undefined
  }
}

export class GuildBossFightPanel extends TrialFightPanel {
  static enter = (cId: number, target?: number, btype?: number, done?: Done) =>
    visit(GuildBossFightPanel, gbd, { cId, target, btype }, done)

  protected readonly memory = 'guildDailyFight'
  protected readonly module = 'guildDaily'
  protected readonly floor = GUILD_FLOOR
  protected readonly ranksBy = HurtRankKind.guild
}
