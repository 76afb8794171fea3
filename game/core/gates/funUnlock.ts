import { everyone, together } from '../../../engine/events/failures'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { singleton } from '../../../framework/runtime/singleton'
import type { FunKey } from '../../shared/funKey'
import type { OpenRow } from '../../shared/tables'
import { getConditionText } from '../player/conditions'
import { getUserField } from '../player/userField'
import { onSessionEnd } from '../session/onSessionEnd'
import { setShownInLayout } from '../view/layout'
import { getFunRow, isFunReached } from './funRules'
import { UnlockList } from './unlockList'

/** The box that tells of a new function stands above these rules. */
export const unlockPorts = {
  /** Shows it as soon as no other box is open; `done` comes when it has closed, and never once this is disposed. */
  showBox: (_key: FunKey, done: () => void): Disposable => {
    done()
    return { dispose() {} }
  },
}

type UIPart = Parameters<typeof setShownInLayout>[0]
interface Binding {
  key: FunKey
  tell(shown: boolean): unknown
}

/** Whoever hears the same event asks with the new answers. */
const beforeOthers = 1000

const announcedBy = { box: 1, guide: 2 }

/** Which functions of the game are open, which buttons therefore show, and the announcing of new ones, one by one. */
export class FunUnlockManager {
  static get i(): FunUnlockManager {
    return singleton(FunUnlockManager)
  }

  private byTask = new UnlockList([], () => true)
  private byLevel = new UnlockList([], () => true)
  private guiding = false
  private readonly answers = new Map<FunKey, boolean>()
  private readonly buttons = new Set<Binding>()
  private readonly callbacks = new Set<Binding>()
  private listeners: Disposable[] = []
  private box: Disposable | null = null

  constructor() {
    const forget = () => this.answers.clear()
    for (const event of ['user_lv_change', 'main_task_id_change', 'user_guild_change'])
      on(event, forget, null, beforeOthers)
  }

  // Questions

  /** `preTasks`: whether it will open that many quests later, whatever the level. */
  isOpen(key?: FunKey, showTip = false, tipText = '', preTasks = 0): boolean {
    const known = key === undefined || showTip || preTasks ? undefined : this.answers.get(key)
    if (known !== undefined) return known
    const answer = this.isOpenOnce(key, showTip, tipText, preTasks)
    if (key !== undefined && !preTasks) this.answers.set(key, answer)
    return answer
  }

  isOpenOnce(key?: FunKey, showTip = false, tipText = '', preTasks = 0): boolean {
    return isFunReached(key, { show: showTip, text: tipText }, preTasks)
  }

  /** What is missing, an empty text when nothing is; false for no function. */
  openCondition(key?: FunKey): string | false {
    const row = getFunRow(key)
    return row ? getConditionText(row) : false
  }

  /** The quest before the one that opens it has not been begun. */
  isPreNotOpen(key: FunKey): boolean {
    const { id, done, before } = questOf(key)
    return id < before || (id === before && done === 0)
  }

  /** The quest before the one that opens it has just been done, or lies behind. */
  isOpen2(key: FunKey): boolean {
    const { id, done, before } = questOf(key)
    return id > before || (id === before && done === 1)
  }

  canPreDone(key: FunKey, back = 1): boolean {
    const { id, done, before } = questOf(key)
    return id === before + 1 - back && done === 0
  }

  /** Its opening has been announced, now or long ago. */
  isOpen1(key: FunKey): boolean {
    return [this.byTask, this.byLevel].some((list) => list.has(key) && list.isAnnounced(key))
  }

  needHide(key: FunKey): boolean {
    return getFunRow(key)?.hide === 1
  }

  isGuiding(): boolean {
    return this.guiding
  }

  // Buttons

  bindVisible(key: FunKey, component: UIPart): Disposable {
    return this.bind(this.buttons, { key, tell: (shown) => setShownInLayout(component, shown) })
  }

  /** Calls back now and at every announcement. */
  bindVisibleFun(key: FunKey, callback: (shown: boolean) => unknown): Disposable {
    return this.bind(this.callbacks, { key, tell: callback })
  }

  private bind(bindings: Set<Binding>, binding: Binding): Disposable {
    bindings.add(binding)
    binding.tell(this.isShown(binding.key))
    return { dispose: () => bindings.delete(binding) }
  }

  /** Callbacks look at the buttons, so all of those come first. */
  checkVisible(): void {
    const tell = (binding: Binding) => binding.tell(this.isShown(binding.key))
    together(
      () => everyone(this.buttons, tell),
      () => everyone(this.callbacks, tell),
    )
  }

  private isShown(key: FunKey): boolean {
    return this.isOpen(key) || !this.needHide(key)
  }

  // Announcements

  /** At the start of a player's game: what is open by now is no news. */
  init(): void {
    this.end()
    const rows = Object.values(getConfig('open_level_json') ?? {})
    const isOpen = (key: FunKey) => this.isOpen(key)
    this.byTask = new UnlockList(keysBy('taskId', rows), isOpen)
    this.byLevel = new UnlockList(
      keysBy(
        'lv',
        rows.filter(({ taskId }) => !taskId),
      ),
      isOpen,
    )
    on('one_guide_over', this.oneGuideOver, this, this.listeners)
    if (!this.isPending) return
    on('lvupPanel_remove', this.check, this, this.listeners)
    on('main_task_progress', this.check, this, this.listeners)
  }

  /** Nothing of one player's announcements may hold up those of the next. */
  end(): void {
    this.listeners = dispose(this.listeners)
    this.box?.dispose()
    this.box = null
    this.guiding = false
    this.answers.clear()
  }

  /** Begins the next announcement when one is due. */
  check(): void {
    if (this.guiding) return
    if (this.isDue(this.byTask)) this.checkByType('task')
    else if (this.isDue(this.byLevel)) this.checkByType('lv')
  }

  checkByType(type: 'lv' | 'task'): void {
    const list = type === 'task' ? this.byTask : this.byLevel
    const key = list.pending
    if (key === undefined) return
    console.log('功能解锁', key)
    this.checkVisible()
    put('module_unlock', key)
    this.guiding = true
    list.advance()
    const kind = getFunRow(key)?.guideId
    if (kind === announcedBy.box) this.showBox(key)
    // Other guides tell themselves when they are over.
    else if (kind !== announcedBy.guide || String(getOption('skipGuide')) === '1') this.oneGuideOver()
  }

  private showBox(key: FunKey): void {
    let closed = false
    const box = unlockPorts.showBox(key, () => {
      closed = true
      this.box = null
      this.oneGuideOver()
      put('module_unlock_done', key)
    })
    if (!closed) this.box = box
  }

  oneGuideOver(): void {
    console.log('一个引导结束了')
    this.guiding = false
    if (this.isPending) this.check()
    else this.listeners = dispose(this.listeners)
    put('module_open_end')
  }

  private isDue({ pending }: UnlockList): boolean {
    return pending !== undefined && this.isOpen(pending)
  }

  private get isPending(): boolean {
    return this.byTask.pending !== undefined || this.byLevel.pending !== undefined
  }
}

/** Those of the rows that have the field, in its order; of one quest's those first that a lower level is enough for. */
function keysBy(field: 'taskId' | 'lv', rows: OpenRow[]): FunKey[] {
  return rows
    .filter((row) => row[field])
    .toSorted((a, b) => a[field]! - b[field]! || (a.lv ?? 0) - (b.lv ?? 0) || Number(a.id) - Number(b.id))
    .map(({ id }) => Number(id))
}

/** Where the main quest stands, and the quest before the one that opens the function. */
function questOf(key: FunKey): { id: number; done: number; before: number } {
  const { id = 0, do: done = 0 } = getUserField('mainTask') ?? {}
  return { id, done, before: (getFunRow(key)?.taskId ?? 0) - 1 }
}

onSessionEnd(() => FunUnlockManager.i.end())
