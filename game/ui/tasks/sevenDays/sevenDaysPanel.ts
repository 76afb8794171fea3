/*
 * Shows a seven-day event: tabs for days and groups, the task rows, and a points bar with its
 * boxes. A subclass passes the `kind`, which names the event and the classes to use. Changed
 * records reach `heard`, which goes to `follow` at once or through the limiter. `follow` rebuilds
 * the group tabs and the list if the claims differ, and otherwise updates rows and boxes in place.
 * `day` and `group` decide which tasks are listed, so they are set before `showRows` runs.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { ItemTapEvent } from '../../../../engine/ui/lists'
import type { Scroller } from '../../../../engine/ui/scroller'
import { audio } from '../../../../framework/audio/audio'
import { cache, getCache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { pool } from '../../../../framework/runtime/pool'
import type { Component } from '../../../../framework/ui/component'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { findActivity } from '../../../core/activity/activityList'
import { playNpcVoice } from '../../../core/audio/sounds'
import { Countdown } from '../../../core/time/countdown'
import { timeSecFormat } from '../../../core/time/timeTexts'
import { addItemTapListener } from '../../../core/util/disposables'
import { toChineseNumber } from '../../../core/view/wording'
import {
  dayOfEvent,
  type SevenDayBox,
  type SevenDays,
  type SevenDayTask,
} from '../../../models/tasks/sevenDays'
import { releaseFeatureRes } from '../../memory/resourceRelease'
import type { CommonRoleComp } from '../../people/commonRoleComp'
import { CommonRewardPanel } from '../../rewards/commonRewardPanel'
import { FullViewBehavior } from '../../views/fullViewBehavior'
import { ViewState } from '../../views/tabHost'
import { setListData } from '../../widgets/listData'
import { swing } from '../../widgets/tweenEffects'
import type { WeeklyTaskProgress } from '../../widgets/weeklyTaskProgress'
import { AnimatedRowList } from '../animatedRowList'
import { type ClaimRoute, claim } from '../claims'
import { cusLayout } from '../cusLayout'
import { type DayChest, type SevenDayPointBoxItem, SpecialChestItem } from './dayChests'
import { GroupTabItem } from './groupTabItem'
import { RefreshLimiter } from './refreshLimiter'
import type { SevenDayRow } from './sevenDayRow'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** A panel of seven days has closed, and its rows are gone. */
    seven_day_task_recycle: true
  }
}

/** What makes one event's panel of it. */
interface SevenDaysKind {
  event: SevenDays
  /**
   * For boxes only; how a task is claimed is up to the row class.
   */
  openBox: ClaimRoute
  /** The session value that is up while a task is claimed. */
  flag: string
  row: new () => SevenDayRow
  chest: new () => SevenDayPointBoxItem
  tip: string
  /** Several changes are one refresh, and whole new records are changes too. */
  isPatient?: boolean
}

/**
 * The skin holds seven of these, `comp_day_1` to `comp_day_7`, which `tabOf` finds by name.
 */
type DayTab = Component & { g_1: Group; lbl_day: Label; tip: RedPointView }

const DAYS = [1, 2, 3, 4, 5, 6, 7] as const
/** The box that shows what lies in it. */
const OPEN_BOX = 6
/** Whoever welcomes newcomers where nobody stands behind the event. */
const HOST = 220

/** Seven days of tasks, the points that they give, and the boxes for these. */
export abstract class SevenDaysPanel extends UIComponent {
  declare role_11: CommonRoleComp
  declare lbl_name0: Label
  declare img_tip: Image
  declare pro: WeeklyTaskProgress
  declare lbl_huoyue: Label
  declare list: List
  declare comp_special: List
  declare garget_time: Label
  declare tab_tasktype: TabBar
  declare scr: Scroller
  declare grp: Group
  private day = 1
  /**
   * Kept over a refresh as long as the chosen day still has this group.
   */
  private group = 0
  private start = 0
  private tabs: ViewState | null = null
  private swinging: Disposable | null = null
  private rows: AnimatedRowList<SevenDayTask> | null = null
  private readonly limiter = new RefreshLimiter(() => this.follow())
  /** What was claimed as it was shown last: the list begins anew when that changes. */
  private claimed = ''
  /**
   * The boxes as they were drawn last, as JSON, so that `showBoxes` can leave the lists alone when
   * nothing differs.
   */
  private shownChests = ''

  constructor(protected readonly kind: SevenDaysKind) {
    super()
    this.skinName = 'FullSevenDayMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { event, flag, row, chest, tip, isPatient } = this.kind
    const round = findActivity(event.act)
    this.start = round?.start ?? 0
    const end = round?.end ?? 0
    const trKey = (left: number) => tr('main@actOver', { 0: timeSecFormat(left) })
    this.img_tip.source = tip
    this.list.itemRenderer = chest
    this.comp_special.itemRenderer = SpecialChestItem
    this.tab_tasktype.itemRenderer = GroupTabItem
    this.grp.layout = Object.assign(new cusLayout(), { paddingBottom: 30 })
    this.rows = new AnimatedRowList<SevenDayTask>({
      scroller: this.scr,
      group: this.grp,
      row,
      height: 180,
      x: 376,
      top: 90,
      from: -376,
      flag,
    })
    this.disposeArr.push(
      this.rows,
      this.limiter,
      new Countdown({ component: this.garget_time, endTime: end, trKey, complete: () => UI.remove(this) }),
      addItemTapListener(this.list, this.openBox, this),
      addItemTapListener(this.comp_special, this.openBox, this),
    )
    // Tasks and boxes lie in two blocks, and a change in either can alter what is shown.
    for (const block of [event.block, event.boxBlock]) {
      this.disposeArr.push(cache.onChange(block, this.heard, this))
      if (isPatient) this.disposeArr.push(cache.onCache(block, this.heard, this))
    }
    // A new day opens another tab, so everything is drawn again, unless the round has gone: then
    // `isOver` has already closed the panel.
    this.on('next_day_change', () => void (this.isOver() || this.refresh()))
    // Levels and the like grow without the server counting them.
    this.on('client_task_change', this.showRows, this)
    for (const day of DAYS) {
      const tab = this.tabOf(day)
      this.tap(tab, () => this.select(day))
      tab.lbl_day.text = tr('main@dayIndex', { 0: toChineseNumber(day) })
      tab.tip.funName = `${event.name}|${day}`
    }
    // Before `select`, which sets the points on the bar: its maximum and stops have to be there by
    // then.
    this.layOutBar()
    this.showHost()
    // When the seven days are over but the round still runs, the last day is chosen: day 8 becomes
    // 7.
    this.select(Math.min(dayOfEvent(this.start), DAYS.length))
  }

  override onExit(): void {
    const { event, row, tip } = this.kind
    this.tabs?.dispose()
    this.tabs = null
    this.swinging?.dispose()
    this.swinging = null
    event.resetMarks()
    // Its rows go back to their pool.
    this.rows?.dispose()
    // Only after the rows are disposed of: items that came back later would stay in the pool.
    pool(row).clear()
    put('seven_day_task_recycle')
    audio.stopEffect()
    releaseFeatureRes('', ['bg_sevenday_1_png', tip])
  }

  // What changes

  /** After a night's sleep the round may be gone before the clock here has come to its end. */
  private isOver(): boolean {
    // Closes the panel itself, so a caller has to stop when this returns true.
    if (findActivity(this.kind.event.act)) return false
    UI.remove(this)
    return true
  }

  private heard(): void {
    if (this.isOver()) return
    if (this.kind.isPatient) this.limiter.trigger()
    else this.follow()
  }

  /** Each enemy that falls behind the panel counts somewhere: only what was claimed begins the list anew. */
  private follow(): void {
    if (this.claims() !== this.claimed) {
      this.refresh()
      return
    }
    // What is drawn now covers a refresh that is still waiting, so that one is dropped and the
    // five seconds begin again.
    this.limiter.refreshed()
    this.showRows()
    this.showBoxes()
  }

  /**
   * Progress is left out on purpose: a task that goes from 3 to 4 gives the same string, a claimed
   * one does not.
   */
  private claims(): string {
    return JSON.stringify(this.kind.event.tasks().map(({ cId, isClaimed }) => [cId, isClaimed]))
  }

  protected refresh(): void {
    this.limiter.refreshed()
    // Stored on each refresh; otherwise `follow` would find a difference every time and rebuild
    // the list at each change.
    this.claimed = this.claims()
    const today = dayOfEvent(this.start)
    for (const day of DAYS) {
      const tab = this.tabOf(day)
      // On day 2 with day 1 chosen, 1 is `down`, 2 is `up` and 3 to 7 are `disabled`. Only an `up`
      // tab takes touches, so neither the chosen day nor a later one can be tapped.
      tab.currentState = day > today ? 'disabled' : day === this.day ? 'down' : 'up'
      tab.touchEnabled = tab.touchChildren = tab.currentState === 'up'
    }
    this.showGroups()
    this.showBoxes()
  }

  private tabOf(day: number): DayTab {
    return this[`comp_day_${day}` as keyof this] as unknown as DayTab
  }

  // Days and groups

  private select(day: number): void {
    // Set first, because `refresh` reads it for the look of the tabs and for the tasks.
    this.day = day
    this.refresh()
    // The swing of the day chosen before ends here, so only one tab swings.
    this.swinging?.dispose()
    this.swinging = swing(this.tabOf(day).g_1, 7, -7, 2000)
  }

  private tasksOfDay(): SevenDayTask[] {
    return this.kind.event.tasks().filter(({ day }) => day === this.day)
  }

  private showGroups(): void {
    const groups = new Map<number, string>()
    // The first named task of a group gives the tab its label; a group without any name gets no
    // tab.
    for (const { group, activity_name } of this.tasksOfDay())
      if (activity_name && !groups.has(group)) groups.set(group, activity_name)
    const array = Array.from(groups, ([name, label]) => {
      const redName = `${this.kind.event.name}组|${name}`
      return { name, label: tr(label), redName }
    })
    // Another day may lack the group chosen before: then its first one is taken, or 0 if it has
    // none.
    if (!groups.has(this.group)) this.group = array[0]?.name ?? 0
    // The old state lets go of the tab bar before a new one takes it over.
    this.tabs?.dispose()
    this.tabs = new ViewState({
      tab: this.tab_tasktype,
      array,
      defaultSelectName: this.group,
      // `refresh` draws the rows by this way alone, so it also has to run for the default group.
      // The old items are cleared first, so that tasks of another group are not matched against
      // them.
      onSelect: (name) => {
        this.group = Number(name)
        this.rows?.clear()
        this.kind.event.resetMarks()
        this.showRows()
      },
    })
  }

  private showRows(): void {
    const tasks = this.tasksOfDay().filter(({ group }) => group === this.group)
    // The list takes its rows in the order of `sort`; `toSorted` makes a copy for that.
    this.rows?.update(tasks.toSorted((a, b) => a.sort - b.sort))
  }

  // Boxes

  private layOutBar(): void {
    const needs = this.kind.event.boxes().map(({ integration }) => integration)
    // Takes the last box as the dearest, so the boxes must come in rising order. Without boxes the
    // maximum is 1, not 0.
    const most = needs.at(-1) ?? 1
    this.pro.maximum = most
    // The stops stand at equal distances, whatever the boxes cost: needs of 10, 30, 60 and 100 are
    // placed at 25, 50, 75 and 100.
    const stops = needs.map((realValue, at) => ({ realValue, oriValue: ((at + 1) * most) / needs.length }))
    this.pro.valueList = [{ realValue: 0, oriValue: 0 }, ...stops]
  }

  private showBoxes(): void {
    const points = getCache(this.kind.event.boxBlock, 'boxActive', 0)
    this.pro.setRealValue(points)
    this.lbl_huoyue.text = String(points)
    const chests = this.kind.event.boxes().map((box) => chestOf(box, points))
    const look = JSON.stringify(chests)
    // Points and progress change often; equal boxes are not bound again.
    if (look === this.shownChests) return
    this.shownChests = look
    // The last box goes to the list of its own, the others stay in the row.
    setListData(this.list, chests.slice(0, -1))
    setListData(this.comp_special, chests.slice(-1))
  }

  private openBox({ item }: ItemTapEvent): void {
    const { id, state } = item as DayChest
    // A box that is still closed to the player or already opened sends no request.
    if (state !== 'have') return
    // This route takes its id as `cId`, not under the default name `tId`.
    void claim(this.kind.openBox, id, 'cId').then((awards) => {
      // It would wait for the next refresh, and ask to be opened again.
      if (this.isEnter) this.showBoxes()
      // Shown even if the panel was closed while the reply was on its way.
      CommonRewardPanel.show(awards)
    })
  }

  // Who stands behind it

  private showHost(): void {
    // The value of the event's keepsake item is read as the id of an NPC: "301" gives 301, while
    // an empty text or 0 falls back to `HOST`.
    const value = String(getConfig('item_json', this.kind.event.keepsake() ?? 0)?.value ?? '')
    const host = getConfig('npc_json', Number.parseInt(value, 10) || HOST)
    if (!host) return
    this.role_11.setRoleData(host)
    if (host.icon) playNpcVoice(Number(host.icon))
    this.lbl_name0.text = tr(host.name)
  }
}

function chestOf({ cId: id, integration: need, award, awards }: SevenDayBox, points: number): DayChest {
  // `award` is asked first, so an opened box stays `open` whatever the points are. For a need of
  // 40, 39 points give `no` and 40 give `have`.
  const state = award ? 'open' : points < need ? 'no' : 'have'
  return { id, state, need, awards, item: id === OPEN_BOX ? awards[0] : undefined }
}
