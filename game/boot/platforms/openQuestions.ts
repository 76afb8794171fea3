import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { singleton } from '../../../framework/runtime/singleton'
import { checkCondition } from '../../core/player/conditions'
import { getLoginResult } from '../../core/session/loginResult'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import type { OpenQuestionRow } from '../../shared/offers/surveys'
import { NoBoxRunner } from '../../ui/views/noBoxRunner'
import { UIOpen } from '../../ui/views/uiOpen'
import { getPlatConstant, getPlatform } from './registry'
import { StoreScoreNUVAHKBox } from './storeScoreBox'

type Kind = 'task' | 'lv'

const questionnaire = 1
const storeRating = 2
/** The one channel whose players come from the store. */
const storeChannel = 151

const table = () => getConfig<Record<string, OpenQuestionRow> | null>('open_question_json') ?? {}

/** Asks players for their opinion once they have come far enough. What they had reached before is not asked again. */
export class OpenQuestionManager {
  private arr: Disposable[] = []
  /** Ratings that wait for the last box to close; other questions may come to their end meanwhile. */
  private waiting: Disposable[] = []
  private _list: number[] = []
  private _listTask: number[] = []
  /** The next of each list; nothing after its last. */
  private _cur: number | undefined = 0
  private _curTask: number | undefined = 0

  /** The questionnaires that the player may fill in now. */
  getQuestionList(): OpenQuestionRow[] {
    const { name } = getPlatform()
    return Object.values(table()).filter(
      (row) => row.type === questionnaire && row.plat === name && checkCondition(row, false),
    )
  }

  /** For every player anew, when their first scene stands. */
  init(): void {
    this.reset()
    const rows = Object.values(table())
    const sorted = (field: 'lv' | 'taskId', from: OpenQuestionRow[]) =>
      from.sort((a, b) => a[field]! - b[field]!).map(({ id }) => id)
    this._listTask = sorted(
      'taskId',
      rows.filter(({ taskId }) => taskId),
    )
    this._list = sorted(
      'lv',
      rows.filter(({ taskId, lv }) => !taskId && lv),
    )
    this._curTask = this._listTask.find((id) => !this.isOpen(id))
    this._cur = this._list.find((id) => !this.isOpen(id))
    if (this._cur || this._curTask)
      this.arr.push(on('lvupPanel_remove', this.check, this), on('main_task_progress', this.check, this))
  }

  /** Nothing is left of a player's questions. */
  reset(): void {
    this.waiting = dispose(this.waiting)
    this.dispose()
  }

  dispose(): void {
    this.arr = dispose(this.arr)
  }

  check(): void {
    if (this.isOpen(this._curTask)) this.checkByType('task')
    else if (this.isOpen(this._cur)) this.checkByType('lv')
  }

  checkByType(kind: Kind): void {
    const row = table()[(kind === 'task' ? this._curTask : this._cur) ?? '']
    if (!row) return
    if (kind === 'task') this._curTask = after(this._listTask, row.id)
    else this._cur = after(this._list, row.id)
    if (row.type === storeRating) this.waiting.push(new NoBoxRunner(() => this.rate()).execute())
    else {
      this.oneGuideOver()
      put('question_tap')
    }
  }

  /** Several may be due at the same moment. */
  oneGuideOver(): void {
    const rows = table()
    if (rows[this._cur ?? ''] || rows[this._curTask ?? '']) this.check()
    else this.dispose()
  }

  isOpen(id: number | undefined): boolean {
    const row = table()[id ?? '']
    return !!row && checkCondition(row, false)
  }

  showUI(): void {
    if (getOption('plat') === 'android' && getOption('pf') === 'nuvahk') {
      if (Number(getLoginResult()?.channelId) === storeChannel) UIOpen.openBox(StoreScoreNUVAHKBox)
    } else getPlatConstant('showStoreScoreUI')?.()
  }

  private rate(): void {
    this.showUI()
    this.oneGuideOver()
  }
}

const after = (list: number[], id: number): number | undefined => list[list.indexOf(id) + 1]

onSessionEnd(() => singleton(OpenQuestionManager).reset())
