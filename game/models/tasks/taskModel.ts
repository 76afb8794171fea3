import { BaseModel } from '../../../framework/data/models/baseModel'
import { type ConfigId, ModelInfo } from '../../../framework/data/models/modelInfo'
import type { ConditionRow } from '../../shared/growth/conditions'
import type { AwardRow } from '../../shared/tables'
import type { EndSort } from '../endSort'
import { progressOf, targetOf } from '../quests/conditions'

interface TaskRow extends ConditionRow {
  id: number
  awards: AwardRow[]
}

interface TaskRecord {
  cId: number
  num: number
  /** 1: its reward was taken. */
  award: number
}

interface Marked {
  marks: EndSort
}

/** Places in the lists, in steps that no id reaches: what can be claimed stands before all of them. */
export const Place = { open: 1e7, locked: 2e7, claimed: 3e7 }

/** Something to do for a reward. Lists show what can be claimed first, and what was claimed while they are open last. */
export abstract class TaskModel<
  Row extends TaskRow = TaskRow,
  Record extends Partial<TaskRecord> = TaskRecord,
> extends BaseModel<Record | null, Row | null> {
  static setEndSort(this: Marked, key: number): void {
    this.marks.set(key)
  }

  static getEndSort(this: Marked, key: number): number | undefined {
    return this.marks.get(key)
  }

  static resetEndSort(this: Marked): void {
    this.marks.reset()
  }

  protected abstract readonly marks: EndSort
  /** Where it stands without a mark, if it cannot be claimed. */
  protected abstract readonly place: number

  get cId(): number {
    return this.c?.id ?? 0
  }

  get num(): number {
    return progressOf(this.c, this.count)
  }

  get maxNum(): number {
    return targetOf(this.c)
  }

  get isClaimed(): boolean {
    return !!this.p?.award
  }

  get canGet(): boolean {
    return !this.isClaimed && this.num >= this.maxNum
  }

  get sort(): number {
    return this.canGet ? this.cId : (this.marks.get(this.markKey) ?? this.place + this.cId)
  }

  /** As the game server counts it. */
  protected get count(): number {
    return this.p?.num ?? 0
  }

  protected get markKey(): number {
    return this.cId
  }
}

export function taskInfo(block: string, findRow: (id: ConfigId) => unknown): ModelInfo {
  return new ModelInfo(block, 'cId', 'cId as id', ['type', 'useType'], 'l', findRow)
}

/** Designs that come with an activity list their rows. */
export function rowIn<Row extends { id: ConfigId }>(
  rows: readonly Row[] | undefined,
  id: ConfigId,
): Row | undefined {
  return rows?.find((row) => String(row.id) === String(id))
}

/** The first of each group; one that comes to stand for its group takes the last place. */
export function leaders<T extends { listSort: number }>(
  tasks: readonly T[],
  groupOf: (task: T) => unknown,
): T[] {
  const shown = new Map<unknown, { task: T; place: number }>()
  for (const task of tasks) {
    const group = groupOf(task)
    const place = task.listSort
    if ((shown.get(group)?.place ?? Number.POSITIVE_INFINITY) <= place) continue
    shown.delete(group)
    shown.set(group, { task, place })
  }
  return Array.from(shown.values(), ({ task }) => task)
}
