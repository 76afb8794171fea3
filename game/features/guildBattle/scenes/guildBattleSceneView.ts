import { ActivityManager } from '../../../core/activity/activityManager'
import { isOver } from '../../../core/time/gameDay'
import { EventFightPanel } from '../../../scenes/event/eventFightPanel'
import { DECIDED } from '../../../shared/events/guildBattle'
import { GuildBattleData } from '../plan/guildBattleData'
import { GuildBattleMainPanel } from '../plan/guildBattleMainPanel'

/** What all maps of a battle between guilds have in common. */
export abstract class GuildBattleSceneView extends EventFightPanel {
  protected readonly question = 'guildBattle@tip6'
  protected readonly battle = GuildBattleData.Instance
  /** That of the battle in which it was opened. */
  protected readonly activity = this.battle.actType

  private get round() {
    return ActivityManager.getActivity(this.activity)
  }

  protected endsAt(): number {
    return this.round?.end ?? 0
  }

  protected timeIsUp(): void {
    this.leaveIfDone()
  }

  override onReady(): void {
    ActivityManager.onActivityModify(this.activity, ['status'], this.leaveIfDone, this, this.disposeArr)
    this.on('get_my_hp', () => this.my?.hp ?? 0)
    super.onReady()
  }

  private leaveIfDone(): void {
    const { round } = this
    if (!round || round.status === DECIDED || isOver(round.end)) this.onBack(false)
  }

  /** Here it attacks players too. */
  override modeChange(): Promise<void> {
    return super.modeChange('main@fightMode3_1')
  }

  /** Back to the plan, unless he goes somewhere else. */
  override leaveBattle(jump = true): void {
    super.leaveBattle(jump)
    if (jump) GuildBattleMainPanel.show()
  }
}
