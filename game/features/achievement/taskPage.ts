/*
 * Builds the daily and the weekly task page from one abstract class, which differ only in the
 * `Period` object they hand to it. `onReady` sets up the row list and the chest list, listens for
 * changes and draws once; from then on `refresh` reads the whole list again and splits it at
 * `TASK_BOXES` into task rows and chests. A tap on a chest goes through `openBox` to the claim
 * request, and its awards are shown in a panel.
 */
import type { Group } from '../../../engine/ui/group'
import { ItemTapEvent } from '../../../engine/ui/lists'
import type { Scroller } from '../../../engine/ui/scroller'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { Component } from '../../../framework/ui/component'
import type { BitmapLabel, Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { checkDayChange } from '../../core/player/dayChange'
import { addDisposableListener } from '../../core/util/disposables'
import { DailyTaskModel, WeeklyTaskModel } from '../../models/tasks/periodTasks'
import { TASK_BOXES } from '../../shared/growth/kinds'
import { type Chest, ChestItem } from '../../ui/rewards/chestItem'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { AnimatedRowList } from '../../ui/tasks/animatedRowList'
import { type ClaimRoute, claim } from '../../ui/tasks/claims'
import { cusLayout } from '../../ui/tasks/cusLayout'
import { setListData } from '../../ui/widgets/listData'
import type { WeeklyTaskProgress } from '../../ui/widgets/weeklyTaskProgress'
import { type Task, TaskItemRenderer } from './taskItemRenderer'

/**
 * What sets one page apart from the other. `tasks` and `resetMarks` are functions, so the model is
 * asked at each call and not once when the module loads. `route` and `flag` hold the same values
 * that `TaskItemRenderer` uses when a row of that period is claimed.
 */
interface Period {
  tasks: () => Task[]
  resetMarks: () => void
  block: `${string}.${string}`
  title: string
  refreshes: string
  route: ClaimRoute
  flag: string
  fadesWhole?: boolean
}

const daily: Period = {
  tasks: () => DailyTaskModel.getList(),
  resetMarks: () => DailyTaskModel.resetEndSort(),
  block: 'DailyTask.getList',
  title: 'achievement@dailyTask',
  refreshes: 'achievement@dailyRefresh',
  route: 'tk.a',
  flag: 'dt_ani',
}

const weekly: Period = {
  tasks: () => WeeklyTaskModel.getList(),
  resetMarks: () => WeeklyTaskModel.resetEndSort(),
  block: 'WeeklyTask.getList',
  title: 'main@weekTaskTitle',
  refreshes: 'achievement@weeklyRefresh',
  route: 'tk.j',
  flag: 'wt_ani',
  fadesWhole: true,
}

const [boxCount, pitch] = [5, 200]

/**
 * `award` is looked at first, so a chest already taken stays open whatever its count. Otherwise
 * the points decide: with 40 needed, 39 gives `no` and 40 gives `have`.
 */
const chestOf = ({ cId: id, num, maxNum: need, award, awards }: Task): Chest => ({
  id,
  state: award ? 'open' : num < need ? 'no' : 'have',
  need,
  awards,
})

/** The tasks of a day or a week, and above them the chests that their points open. */
abstract class TaskPage extends Component {
  declare lbl_title: BitmapLabel
  declare lbl_time: Label
  declare scr: Scroller
  declare grp: Group
  declare pro: WeeklyTaskProgress & { lbl_huoyue: Label }
  declare list: List
  private rows: AnimatedRowList<Task> | null = null
  private shownChests = ''

  constructor(private readonly period: Period) {
    super()
    this.skinName = 'ZhouchangInterface'
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 })
  }

  override onReady(): void {
    const { resetMarks, block, title, refreshes, flag, fadesWhole } = this.period
    this.lbl_title.text = tr(title)
    this.lbl_time.text = tr(refreshes)
    this.grp.layout = Object.assign(new cusLayout(), { paddingBottom: 30 })
    this.rows = new AnimatedRowList<Task>({
      scroller: this.scr,
      group: this.grp,
      row: TaskItemRenderer,
      height: 197,
      x: 371,
      top: 105,
      from: -365,
      flag,
      fadesWhole,
    })
    // `resetMarks` is put among the disposables, so the marks that claimed rows set through
    // `setEndSort` are reset along with the disposal of the row list.
    this.disposeArr.push(this.rows, { dispose: resetMarks })
    this.list.itemRenderer = ChestItem
    this.disposeArr.push(addDisposableListener(this.list, ItemTapEvent.ITEM_TAP, this.openBox, this))
    this.disposeArr.push(cache.onChange(block, this.refresh, this))
    this.on('module_unlock', this.refresh, this)
    // The listeners above only react to later changes, so the first drawing has to be asked for.
    this.refresh()
  }

  private refresh(): void {
    const all = this.period.tasks()
    const boxes = all.filter(({ cId }) => cId > TASK_BOXES)
    const tasks = all.filter(({ cId }) => cId <= TASK_BOXES)
    this.rows?.update(tasks.toSorted((a, b) => a.sort - b.sort))
    // Six marks for five chests, at 0, 200, 400 and so on up to 1000 on the bar. Index 0 finds no
    // chest, since `boxes` holds only ids above `TASK_BOXES`, and so becomes the zero point; a
    // chest missing from the list also counts as 0.
    this.pro.valueList = Array.from({ length: boxCount + 1 }, (_, at) => {
      const box = boxes.find(({ cId }) => cId === TASK_BOXES + at)
      return { oriValue: pitch * at, realValue: box?.maxNum ?? 0 }
    })
    // The points are read from the first chest alone, which takes for granted that the chests of a
    // period share one count.
    const points = boxes[0]?.num ?? 0
    if (boxes.length) this.pro.setRealValue(points)
    else this.pro.value = 0
    this.pro.lbl_huoyue.text = String(points)
    const chests = boxes.map(chestOf)
    // A chest that opens just now goes on while enemies fall behind the page.
    const look = JSON.stringify(chests)
    // `chestOf` builds new objects at each refresh, so comparing them by identity would always
    // tell a difference; their text differs only when an id, a state, a need or an award does.
    if (look !== this.shownChests) setListData(this.list, chests)
    this.shownChests = look
  }

  private openBox({ item }: ItemTapEvent): void {
    const { id, state } = item as Chest
    // The day is checked first, whatever the state of the chest, and a change of day ends the tap
    // without a claim.
    if (checkDayChange() || state !== 'have') return
    void claim(this.period.route, id).then((awards) => CommonRewardPanel.show(awards))
  }
}

export class DailyTaskView extends TaskPage {
  constructor() {
    super(daily)
  }
}

export class WeeklyTaskView extends TaskPage {
  constructor() {
    super(weekly)
  }
}
