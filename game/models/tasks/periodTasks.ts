/*
 * Gives daily and weekly tasks one common base; the two classes differ in their server block,
 * their config table and their own `EndSort`. The static lookups take the class from `this`, so
 * they are called on a concrete class, which the loop at the end has made known to `DataCenter`.
 * Sorting combines claimability, the place and the marks, which are kept for a whole task group.
 */
import { DataCenter } from '../../../framework/data/models/dataCenter'
import type { ModelClass } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { registerGlobal } from '../../core/util/registerGlobal'
import { TASK_BOXES } from '../../shared/growth/kinds'
import type { PeriodTaskRow } from '../../shared/growth/rows/periodTask'
import type { AwardRow } from '../../shared/tables'
import { EndSort } from '../endSort'
import { leaders, Place, TaskModel, taskInfo } from './taskModel'

const FIRST_MARK = 4e7

abstract class PeriodTaskModel extends TaskModel<PeriodTaskRow> {
  static getById<T extends PeriodTaskModel>(this: ModelClass<T>, id: number): T | null {
    return DataCenter.get(this, 'id', id)
  }

  /** The step of each task that the player is at, or with `all` every one. */
  static getList<T extends PeriodTaskModel>(this: ModelClass<T>, all = false): T[] {
    const tasks = DataCenter.getList(this)
    // A new array, so that a caller may reorder it without changing the one it was taken from.
    if (all) return [...tasks]
    // Boxes all carry the same group number, so each is its own key; by that number they would
    // count as steps of a single task.
    return leaders(tasks, (task) => (task.taskGroup === TASK_BOXES ? task : task.taskGroup))
  }

  get taskGroup(): number {
    return this.c?.taskId ?? 0
  }

  get award(): number {
    return this.p?.award ?? 0
  }

  get awards(): AwardRow[] {
    // Copies each award, so that a field set by a caller doesn't end up in the config row.
    return (this.c?.awards ?? []).map((award) => ({ ...award }))
  }

  get point(): number {
    return this.c?.point ?? 0
  }

  get openId(): number {
    return this.c?.openId ?? 0
  }

  get isOpen(): boolean {
    return !this.openId || FunUnlockManager.i.isOpen(this.openId)
  }

  get listSort(): number {
    // Comes before the marks, so a claimable step keeps its bare id even if its group is marked.
    // Otherwise a marked group gets `Place.open` minus the id, which is less than the `Place.open`
    // plus id of an unmarked open task.
    if (this.canGet) return this.cId
    // The last step stands for a task that has just been claimed.
    return this.marks.get(this.taskGroup) ? Place.open - this.cId : this.place + this.cId
  }

  protected get place(): number {
    // Asked first: a task whose function is closed counts as locked even if it was claimed.
    if (!this.isOpen) return Place.locked
    return this.isClaimed ? Place.claimed : Place.open
  }

  protected override get markKey(): number {
    // Steps of a task share this key, so a mark set for one also holds for the step that follows.
    return this.taskGroup
  }
}

export class DailyTaskModel extends PeriodTaskModel {
  static readonly info = taskInfo('DailyTask.getList', (id) => getConfig('daily_task_json', id))
  static readonly marks = new EndSort(FIRST_MARK)

  protected get marks(): EndSort {
    return DailyTaskModel.marks
  }
}

export class WeeklyTaskModel extends PeriodTaskModel {
  static readonly info = taskInfo('WeeklyTask.getList', (id) => getConfig('weekly_task_json', id))
  static readonly marks = new EndSort(FIRST_MARK)

  protected get marks(): EndSort {
    return WeeklyTaskModel.marks
  }
}

for (const [name, model] of Object.entries({ DailyTaskModel, WeeklyTaskModel })) {
  DataCenter.injectionModel(model)
  registerGlobal(name, model)
}
