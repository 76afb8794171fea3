/*
 * Lists the guild's tasks for the island with their progress, and first tells one by one what has
 * been reached. The rows come from the round's design, the progress from the running activity;
 * `tasksOf` joins the two by id. Each change of the activity builds the list anew. A row's button
 * leads to an advert or to a ranking of the members, depending on its kind and on the adverts
 * left.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List } from '../../../framework/ui/widgets/lists'
import { getHeroLandConfig } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { paidRequest } from '../../core/net/payments'
import type { RoundOf } from '../../core/net/replies'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { setTouchable } from '../../core/view/layout'
import { type AchievementRow, MemberTask } from '../../shared/goals'
import { type IslandGoals, islandLists } from '../../shared/heroLand'
import { RushTopRankView } from '../../ui/rankBar/rushTopRankView'
import { AdvertOffer } from '../../ui/shop/adverts'
import { GoalItem } from '../../ui/tasks/goalItem'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { HeroLandTaskGetBox, type ReachedTask } from './heroLandTaskGetBox'

interface Progress {
  id: number
  /** How many members have reached it, and whether the guild has what it brings. */
  person: number
  award: 0 | 1
}

/**
 * Each progress list goes by the field name given in `islandLists`. All may be missing, so readers
 * need a fallback.
 */
type Round = RoundOf<'heroLand'> &
  Partial<Record<(typeof islandLists)[number]['progress'], Progress[]>> & {
    achieveNum?: number
  }

type Task = AchievementRow & Partial<Progress> & { kind: MemberTask }

const ACTIVITY = 'heroLand'
/** From one piece of good news to the next. */
const PAUSE = 300

const event = () => ActivityManager.getActivity(ACTIVITY) as Round | undefined
const design = () => getHeroLandConfig() as Partial<IslandGoals> | null

const adverts = new AdvertOffer(() => [12060, 12061, 12062, 12063])

/** What the members of a guild do together for the island, and what they have reached since the player looked last. */
export class HeroLandTaskPanel extends UIComponent {
  declare list: List
  declare rect: UIElement
  declare btnClose: Button

  constructor(private readonly news: readonly ReachedTask[] = []) {
    super()
    this.name = 'HeroLandTaskPanel'
    this.skinName = 'PanelHeroLandRewardSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.list.itemRenderer = HeroLandTaskItem
    ActivityManager.onActivityModify(ACTIVITY, null, () => this.refresh(), null, this.disposeArr)
    this.refresh()
    void this.tellNews()
  }

  private refresh(): void {
    const tasks = tasksOf(event())
    // The first filling has no children yet and may reset the list; later ones ask it not to, as
    // they come while the player is reading.
    setListData(this.list, tasks, { donotReset: this.list.numChildren > 0 })
    if (tasks.some(canWatch)) adverts.tell()
  }

  /** One after the other; nobody misses the next by closing the panel. */
  private async tellNews(): Promise<void> {
    // News whose kind or id has no row in the design is dropped. If nothing is left, the method
    // ends before the ways out are locked.
    const known = this.news.flatMap(({ type, id, l }) => {
      const list = islandLists.find(({ kind }) => kind === type)
      const task = list && design()?.[list.rows]?.find((row) => row.id === id)
      return task ? [{ task, members: l }] : []
    })
    if (!known.length) return
    const ways = [this.rect, this.btnClose]
    // Both ways out stay locked from before the first box until the last one is closed, the pauses
    // included.
    for (const way of ways) setTouchable(way, false)
    for (const [at, { task, members }] of known.entries()) {
      // The first piece, at index 0, comes without a pause.
      if (at) await this.delayFun(() => {}, PAUSE)
      // Waits until the player has closed the box; without this all boxes would open on top of
      // each other.
      await new Promise<void>((closed) => {
        UIOpen.openBox(new HeroLandTaskGetBox(task, members)).exit(() => closed())
      })
    }
    for (const way of ways) setTouchable(way, true)
  }
}

/** What is still to be reached comes first. */
function tasksOf(event: Round | undefined): Task[] {
  if (!event) return []
  // Progress is laid over the design's row, and `kind` comes last, so neither can replace it. A
  // row without progress has no `award` and counts as still to be reached.
  const tasks = islandLists.flatMap(({ kind, rows, progress }) =>
    (design()?.[rows] ?? []).map(
      (row): Task => ({ ...row, ...event[progress]?.find(({ id }) => id === row.id), kind }),
    ),
  )
  // Two filters instead of a sort: within both halves the order of the design remains.
  return [...tasks.filter(({ award }) => !award), ...tasks.filter(({ award }) => award)]
}

/**
 * `value` is the limit of adverts here: with a value of 3, an `adNum` of 2 allows one more and 3
 * none. A missing `adNum` counts as 0.
 */
const canWatch = ({ kind, value }: Task): boolean => kind === MemberTask.ad && (event()?.adNum ?? 0) < value

class HeroLandTaskItem extends GoalItem {
  override onDataUpdate(task: Task | null): void {
    if (!task) return
    const { kind, value, nums = value, person = 0, award } = task
    this.showGoal(task)
    // Rows of the kind `task` share one number of the whole guild: an `achieveNum` of 120 shows on
    // each of them, whatever its goal. The other kinds count the members who got there.
    this.showProgress(kind === MemberTask.task ? (event()?.achieveNum ?? 0) : person, nums, !!award)
    const isAdvert = canWatch(task)
    this.btn_get.g_view.visible = isAdvert
    this.btn_get.label = isAdvert ? '' : 'main@look'
  }

  protected async act(): Promise<void> {
    // The guild is checked first, then whether an advert is left; any other row opens the ranking
    // for its kind. The reward for an advert is requested only if `watch` reports success.
    const task = this.data as Task | null
    if (!task) return
    lockTouchBriefly()
    // All of it is done for the guild, and told of its members.
    if (!getUserField('guildId')) screens.tooltip(tr('main@needGuild'))
    else if (!canWatch(task)) await RushTopRankView.show(ACTIVITY, 0, 'xiake', task.kind)
    else if (await adverts.watch()) await paidRequest('ac.ads', { type: ACTIVITY })
  }
}
