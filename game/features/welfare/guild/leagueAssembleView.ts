/*
 * Fills the shared guild page for the event that counts a guild's members. Each configured goal
 * becomes a task with the same member count measured against its own number, and goals already in
 * the taken list count as claimed.
 */
import { tr } from '../../../../framework/data/locale'
import { time } from '../../../../framework/runtime/time'
import type { RoundOf } from '../../../core/net/replies'
import { getUserField } from '../../../core/player/userField'
import { DAY } from '../../../shared/time'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { type GoalRow, GuildEventPage } from './guildEventPage'
import { type GuildTask, progressOf } from './guildTasks'

const HOST = 22

/** The more stand together, the more each of them gets. */
export class LeagueAssembleView extends GuildEventPage<'leagueAssemble'> {
  declare role_11: CommonRoleComp

  constructor() {
    super({
      activity: 'leagueAssemble',
      skin: 'FullGuildUpSkin',
      seen: ['assembleopentime', 'league_assemble_red_change'],
    })
  }

  override onReady(): void {
    super.onReady()
    this.role_11.setRoleData({ icon: HOST })
  }

  protected timeText(left: number): string {
    // From one day on the text shows days, hours and minutes; below that, seconds take the place
    // of the days.
    return time.leftCountdown(left, left >= DAY ? `dd${tr('main@day')}hh:mm` : 'hh:mm:ss')
  }

  protected tasks(
    { members: all, awardNum: taken = [] }: RoundOf<'leagueAssemble'>,
    goals: readonly GoalRow[],
  ): GuildTask[] {
    // Undefined tells progressOf that there is no guild, so the value is 0 and no goal is reached.
    // With 12 members, a goal of 10 shows as 10 and reached, and one of 20 shows as 12 and open.
    const members = getUserField('guildId') ? all : undefined
    return goals.map(({ id, value, desc, tasktype, awards }) => ({
      id,
      name: desc,
      max: Number(value),
      tasktype,
      awards,
      ...progressOf(members, Number(value), taken.includes(id)),
      funName: `帮会集结|${value}`,
      claim: ['ac.ao', { id }],
    }))
  }
}
