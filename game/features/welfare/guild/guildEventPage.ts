/*
 * Carries what the guild activities' pages have in common: the countdown, the seen mark and the
 * sorted task list. A subclass supplies the activity, the skin and the setting, words the time
 * left, and turns the record and the configured goals into tasks. Refresh first makes sure that
 * the guild's data is known, then show builds the list from the current record.
 */
import type { EventName } from '../../../../framework/runtime/events'
import { put } from '../../../../framework/runtime/events'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityConf } from '../../../core/activity/activityTables'
import type { RoundOf } from '../../../core/net/replies'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { Countdown } from '../../../core/time/countdown'
import type { RewardEntry } from '../../../core/types/records'
import { isHomeKnown } from '../../../models/guild/guildHome'
import { JinLanProxy } from '../../../models/guild/jinLanProxy'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { type GuildTask, sortTasks } from './guildTasks'
import { LeagueTaskItem } from './leagueTaskItem'

export interface GoalRow {
  id: number
  value: number | string
  desc: string
  tasktype?: number
  awards: RewardEntry[]
}

type GuildEventId = 'leagueAssemble' | 'leagueRename'

interface GuildEvent<Id> {
  activity: Id
  skin: string
  /** Remembers the last round whose page was seen, and tells its badge. */
  seen: [setting: string, event: EventName]
}

/** What a guild does together for some days, and the rewards for it. */
export abstract class GuildEventPage<Id extends GuildEventId> extends LivePage {
  declare lbl_time: Label
  declare list_1: List
  /**
   * True while the members are being fetched; further refreshes are dropped meanwhile, as show
   * reads the newest record at the end anyway.
   */
  private isLoading = false

  constructor(private readonly event: GuildEvent<Id>) {
    super()
    this.skinName = event.skin
  }

  override onReady(): void {
    const { activity, seen } = this.event
    this.list_1.itemRenderer = LeagueTaskItem
    const { record } = this
    // Without a running round there is no end to count to, so neither listeners nor a countdown
    // are set up.
    if (!record) {
      console.error('activity is not find!')
      return
    }
    ActivityManager.onActivityModify(activity, null, this.refreshLater, this, this.disposeArr)
    this.on('user_guild_change', this.refreshLater, this)
    const trKey = (left: number) => this.timeText(left)
    const complete = () => this.refreshLater()
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime: record.end, trKey, complete }))
    const [setting, event] = seen
    // Compares the start of the round, so a new round counts as unseen although an older one was
    // seen. The setting is written before the event, so that whoever handles it can read the new
    // value.
    if (getGameSetValue(setting) !== record.start) {
      setGameSetValue(setting, record.start)
      put(event)
    }
    this.refresh()
  }

  override onExit(): void {
    releaseFeatureRes(this.event.activity)
  }

  protected get record(): RoundOf<Id> | undefined {
    return ActivityManager.getActivity(this.event.activity)
  }

  protected abstract timeText(left: number): string
  /**
   * Gets an empty goal list when the configuration is missing.
   */
  protected abstract tasks(record: RoundOf<Id>, goals: readonly GoalRow[]): GuildTask[]

  /** What the rows and the player's place need is known first. */
  protected refresh(): void {
    if (this.isLoading) return
    // A player without a guild has no members to wait for.
    if (!getUserField('guildId') || isHomeKnown()) {
      this.show()
      return
    }
    this.isLoading = true
    // Uses finally so that a failed request still unlocks refresh and shows the tasks.
    void JinLanProxy.getMembers().finally(() => {
      this.isLoading = false
      // The player may have left the page while the members were on their way.
      if (this.isEnter) this.show()
    })
  }

  protected show(): void {
    const { record } = this
    if (!record) return
    const goals = getActivityConf(this.event.activity)?.list[0]?.detail as GoalRow[] | undefined
    if (!goals) console.error('read activity_json error!')
    setListData(this.list_1, sortTasks(this.tasks(record, goals ?? [])), { donotReset: true })
  }
}
