/*
 * Runs four folding quest windows: main, group, system preview and collection. Changes in the data
 * are heard on the bus and in the cache, gathered into one refresh, and written into the view by
 * the fill functions. Taps claim what is done, fold a window or lead to the goal. Wishes to open
 * or fold a window that come before the view exists are kept at module level until onReady takes
 * them over.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { callLater } from '../../../engine/time/frame'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { tooltip } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import type { Label } from '../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { getSafeArea } from '../../core/util/safeArea'
import { disposeNull } from '../../core/view/delays'
import { GroupTaskModel } from '../../models/quests/groupTaskModel'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { FunKey } from '../../shared/funKey'
import { TaskType } from '../../shared/world/taskType'
import { gGotoAllEnd, startGGoto, startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import type { MovieView } from '../../ui/widgets/movieView'
import { claimReward } from './claimReward'
import { FirstQuestsFinger } from './firstQuestsFinger'
import { goToMaster } from './goToMaster'
import { reportTap } from './questReports'
import { fillBook, fillMain, fillPreview, fillSect } from './questSections'
import { goToQuest } from './questWay'
import { QuestWindow, type WindowKind } from './questWindow'
import { getTaskDesc } from './taskDesc'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    show_task_win: true
    isShowMainWin: true
    isShowGroupWin: true
  }
}

/** What others wanted open or folded before the windows were there. */
const asked = new Map<string, boolean>()
// Registered when the module loads, so it hears wishes before there is a view. Kinds other than
// 'group' are kept as 'main', and the last wish for a kind wins. Once the view exists, its own
// listener acts instead.
on('show_task_win', (kind, open) => {
  if (!UI.hasUIComponent(TaskView)) asked.set(kind === 'group' ? 'group' : 'main', open)
})
// Otherwise a wish from one session would open or fold the windows of the next.
onSessionEnd(() => asked.clear())

const mainTap = { name: 'guide_main_task' }
const bookTap = { name: 'guide_task_info_booty' }

/** The quests at the left edge: where they stand, what they pay, and the way to them. */
export class TaskView extends FullScreenComponent {
  static readonly getTaskDesc = getTaskDesc

  declare grp_group: Group
  declare grp_groupDetail: Group
  declare grp_groupDetail2: Group
  declare btn_group: Group
  declare ani_taskOverGroup: MovieView
  declare lbl_noGroupTask: Label
  declare lbl_groupTitle: Label
  declare lbl_groupDetail: Label
  declare img_finish2: Image

  declare grp_mainTask: Group
  declare grp_mainDetail: Group
  declare btn_main: Group
  declare ani_taskOverMain: MovieView
  declare lbl_mainTitle: Label
  declare lbl_mainDetail: Label
  declare img_finish: Image

  declare grp_preview: Group
  declare grp_previewDetail: Group
  declare btn_preview: Group
  declare img_preview: Image
  declare ani_preview: MovieView
  declare lbl_systemPreviewDetail: Label
  declare lbl_tip: Label
  declare lbl_systemName: Label

  declare grp_booty: Group
  declare grp_bootyDetail: Group
  declare btn_booty: Group
  declare img_qizhen: Image
  declare ani_taskOverBooty: MovieView
  declare lbl_bootyTitle: Label
  declare lbl_bootyDetail: Label
  declare img_bootyFinished: Image

  private windows!: Record<WindowKind, QuestWindow>
  private finger!: FirstQuestsFinger
  /**
   * Null while no quest is waiting; countSeconds starts and stops it.
   */
  private clock: Disposable | null = null
  private isChanged = false
  /**
   * What callers of onVisible last asked for. It is kept apart from isAllowed, so that hiding the
   * view for a while does not lose it.
   */
  private isWanted = true
  private isAllowed = true
  /** The task of the collection that is shown. */
  private bookTask: number | undefined

  constructor() {
    super()
    this.touchEnabled = false
    this.name = 'TaskView'
    this.skinName = 'CommonZhuxianSkin'
  }

  override onResize(): void {
    super.onResize()
    this.horizontalCenter = 0
    // What lies below it is smaller on low screens, and so is the room that is left above.
    this.bottom = getSafeArea().bottom + 170 * this.scaleX
    // Undoes the scale: a stage 1000 wide at scale 0.5 needs a width of 2000 to be filled.
    this.width = display.stageW / this.scaleX
  }

  override onReady(): void {
    // The windows come first, because refreshTask ends in onVisible, which runs the light of each,
    // and the finger's callback asks the main one whether it is open.
    this.windows = {
      main: new QuestWindow('main', this.grp_mainDetail, this.ani_taskOverMain),
      group: new QuestWindow('group', this.grp_groupDetail, this.ani_taskOverGroup),
      systemPreview: new QuestWindow('systemPreview', this.grp_previewDetail, this.ani_preview),
      bootyTask: new QuestWindow('bootyTask', this.grp_bootyDetail, this.ani_taskOverBooty),
    }
    const { main, group } = this.windows
    // A function rather than a fixed target, since the main window may fold or open while the
    // finger is in use.
    this.finger = new FirstQuestsFinger(this, () => (main.isOpen ? this.grp_mainTask : this.btn_main))
    this.hear()
    this.bindTaps()
    this.refreshTask()
    for (const key of [FunKey.task, FunKey.groupTask, FunKey.sysPreview])
      this.disposeArr.push(FunUnlockManager.i.bindVisibleFun(key, () => this.refreshTask()))
    for (const [kind, window] of Object.entries(this.windows)) {
      // A wish beats what the window would restore. False is a wish too, to stay folded, so the
      // test is for undefined and not for falsy.
      const wanted = asked.get(kind)
      if (wanted === undefined) window.restore()
      else window.show(wanted)
      this.disposeArr.push(window)
    }
    // Used up: a later view must not follow these wishes again.
    asked.clear()
    this.on('show_task_win', (kind: WindowKind, open: boolean) => this.showWin(kind, open))
    // The returned value is the answer to whoever asks over the bus.
    this.on('isShowMainWin', () => main.isOpen)
    this.on('isShowGroupWin', () => group.isOpen)
  }

  override onExit(): void {
    // The finger is missing if the view is left before onReady has made it. The clock must stop
    // here, or it would go on filling a view that is gone.
    this.finger?.dispose()
    this.countSeconds(false)
    super.onExit()
  }

  private hear(): void {
    for (const event of [
      ...(['client_task_change', 'game_inited', 'group_task_change', 'main_task_change'] as const),
      ...(['user_group_change', 'system_preview_change', 'cur_module_change'] as const),
    ])
      this.on(event, this.commitRefreshTask, this)
    for (const block of ['Booty.getList', 'Achieve.getList']) {
      cache.onChange(block, this.commitRefreshTask, this, this.disposeArr)
      cache.onCache(block, this.commitRefreshTask, this, this.disposeArr)
    }
    this.on('module_unlock', (key: FunKey) => {
      if (key === FunKey.task || key === FunKey.groupTask) this.commitRefreshTask()
    })
    // These events change no quest data, so only the finger is checked and nothing is filled
    // again.
    for (const event of ['is_guiding', 'gGotoStart', 'gGotoEnd', 'doing_task_change'] as const)
      this.on(event, () => this.finger.check())
    this.on('HIDE_TASK_COMP', () => this.allow(false))
    this.on('SHOW_TASK_COMP', () => this.allow(true))
    this.on('get_comp_by_name', this.getComp, this)
  }

  // What shows

  /** Several news of a frame are one. */
  commitRefreshTask(): void {
    if (this.isChanged) return
    this.isChanged = true
    callLater(() => {
      // Lowered before the refresh, so that news caused by the refresh itself can ask for another
      // one. The player may have left the view since the call was planned, hence the check of
      // isEnter.
      this.isChanged = false
      if (this.isEnter) this.refreshTask()
    })
  }

  refreshTask(): void {
    fillSect(this)
    fillMain(this)
    fillPreview(this)
    // The task is kept for the tap on the collection's detail, which passes it on when the guide
    // is opened.
    this.bookTask = fillBook(this)
    this.onVisible()
    this.finger.check()
  }

  /** Quests that are about waiting tell how long that still is. */
  countSeconds(isWaiting: boolean): void {
    // A clock that already runs is kept, so calling this again with true adds no second timer.
    if (isWaiting) this.clock ??= setInterval(() => fillMain(this), null, 1000)
    else this.clock = disposeNull(this.clock)
  }

  /**
   * Without an argument the last wish stands and only the result is worked out again. After
   * onVisible(false), allow(true) therefore leaves the view hidden: both flags must be true.
   */
  onVisible(wanted = this.isWanted): void {
    this.isWanted = wanted
    this.visible = wanted && this.isAllowed
    for (const window of Object.values(this.windows)) window.runLight()
  }

  private allow(allowed: boolean): void {
    this.isAllowed = allowed
    this.onVisible()
  }

  showWin(kind: WindowKind, open: boolean, animate = false): void {
    this.windows[kind]?.show(open, animate)
  }

  /** Guides ask for the quests, whether their window is open or not. */
  private getComp(name: string | DisplayObject): string | DisplayObject {
    const { main, group, bootyTask } = this.windows
    if (name === bookTap.name) return bootyTask.isOpen ? this.grp_bootyDetail : this.btn_booty
    if (name === 'guide_task_info_main') return main.isOpen ? this.grp_mainTask : this.btn_main
    if (name === 'guide_task_info_group') return group.isOpen ? this.grp_group : this.btn_group
    // An unknown name goes back unchanged. The name left after this check is the one that opens
    // the window first, so that the detail returned is there to be pointed at.
    if (name !== mainTap.name) return name
    main.show(true, true)
    return this.grp_mainDetail
  }

  // What taps do

  private bindTaps(): void {
    const { main, group, systemPreview, bootyTask } = this.windows
    this.tap(this.grp_mainDetail, this.followMain, this)
    this.tap(this.grp_groupDetail, this.followSect, this)
    this.tap(this.btn_main, () => {
      // Put before the toggle, while isOpen still tells the state the player tapped on: a tap that
      // opens the window sends nothing.
      if (main.isOpen) put('btn_click', mainTap)
      this.claimOr('main', () => main.toggle())
    })
    this.tap(this.btn_group, () => this.claimOr('group', () => group.toggle()))
    this.tap(this.btn_preview, () => systemPreview.toggle())
    this.tap(this.btn_booty, () => {
      bootyTask.toggle()
      put('btn_click', bookTap)
    })
    this.tap(this.grp_previewDetail, () => {
      gGotoAllEnd()
      void OpenModule.openSysPreview()
    })
    this.tap(this.grp_bootyDetail, () => {
      put('btn_click', bookTap)
      gGotoAllEnd()
      void OpenModule.openArm('guide', this.bookTask)
    })
  }

  /** What is done is paid, wherever the finger falls. */
  private claimOr(kind: 'main' | 'group', act: () => void): void {
    const quest = kind === 'main' ? MainTaskModel.i : GroupTaskModel.getCurrent()
    // A finished quest is claimed instead of the window being folded or opened. The claim is not
    // waited for, so the refresh below may still show the state before the reply.
    if (quest?.isRunning && quest.isDone) this.getTaskAward(quest.questId, kind)
    else act()
    this.refreshTask()
  }

  getTaskAward(id: number, kind: 'main' | 'group'): void {
    void claimReward(kind, id)
  }

  private followMain(): void {
    // Despite its new name, done is the progress number that getTaskDesc takes; "do" is a reserved
    // word and cannot name a variable.
    const { c: row, id, do: done, isDone } = MainTaskModel.i
    put('btn_click', mainTap)
    if (!row) return
    reportTap(row, isDone)
    if (isDone) this.getTaskAward(id, 'main')
    else if (row.goto) {
      goToQuest(row)
      // Such a quest is only waited for, so besides leading the way the tap tells the time that
      // remains.
      if (row.type === TaskType.TimeCountDown11) tooltip(getTaskDesc(row, done))
    }
  }

  private followSect(): void {
    // The order matters: index 0 leads to the master before anything else is asked, a finished
    // quest is claimed, and only an open one is followed. With no quest at all nothing happens.
    const quest = GroupTaskModel.getCurrent()
    if (quest?.index === 0) goToMaster()
    else if (quest?.isRunning && quest.isDone) this.getTaskAward(quest.cId, 'group')
    else if (quest?.c?.goto) startGGoto(quest.c.goto)
  }

  /** Shows the player where his quest stands. */
  taskGGoto(kind: string): void {
    // Both keys are names that getComp answers, with the window's group when it is open and its
    // button when folded.
    startGGotoByKey(kind === 'main' ? 'guide_task_info_main' : 'guide_task_info_group')
  }
}
