/*
 * Models the tasks of the two seven-day events, which differ in block, config source and marks.
 * The base filters the list from `DataCenter` by day and group, and picks for each named group the
 * step to show. `initData` asks for the table behind the config, which is read with optional
 * access and so yields no row while it is absent. Both classes are injected at the end for the
 * static lookups.
 */
import { DataCenter } from '../../../framework/data/models/dataCenter'
import type { ModelClass } from '../../../framework/data/models/modelInfo'
import {
  checkRes,
  getSevenDayTaskAgainConfig,
  getSevenDayTaskConfig,
} from '../../core/activity/activityConfigs'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { SevenDayTaskRow } from '../../shared/growth/rows/sevendayTask'
import { EndSort } from '../endSort'
import { EquipSlot } from '../role/equipSlot'
import { Place, rowIn, TaskModel, taskInfo } from './taskModel'

/** Seven days, each with groups of tasks: for newcomers, and once more for everybody. */
abstract class SevenDayTaskBase extends TaskModel<SevenDayTaskRow> {
  static getById<T extends SevenDayTaskBase>(this: ModelClass<T>, id: number): T | null {
    return DataCenter.get(this, 'id', id)
  }

  /** Of one day, or all. */
  static getList<T extends SevenDayTaskBase>(this: ModelClass<T>, day?: number): T[] {
    // Day 0 counts as no day and gives the tasks of all days.
    return DataCenter.getList(this).filter((task) => !day || task.day === day)
  }

  static getListByGroup<T extends SevenDayTaskBase>(this: ModelClass<T>, group: number): T[] {
    return DataCenter.getList(this).filter((task) => task.group === group)
  }

  /** The groups with a name, as they first come. */
  static getTaskGroups<T extends SevenDayTaskBase>(this: ModelClass<T>, day?: number): number[] {
    const named = DataCenter.getList(this).filter((task) => (!day || task.day === day) && task.activity_name)
    // A set keeps the order of first insertion: groups 3, 1, 3 become 3, 1.
    return [...new Set(named.map(({ group }) => group))]
  }

  /** Of each group the task that the player is at. */
  static getShowList<T extends SevenDayTaskBase>(this: ModelClass<T>, day: number): T[] {
    const tasks = DataCenter.getList(this).filter((task) => task.day === day)
    // One named task is enough to bring in its group; the steps are then taken from all tasks of
    // the day, named or not.
    const groups = new Set(tasks.filter((task) => task.activity_name).map(({ group }) => group))
    return [...groups].map((group) => {
      const steps = tasks.filter((task) => task.group === group)
      // With steps claimed, claimed, open this gives the third, and with all claimed the last. The
      // list is never empty, since each group number was read from one of these same tasks, so the
      // assertion holds.
      return steps.find(({ isClaimed }) => !isClaimed) ?? steps.at(-1)!
    })
  }

  get day(): number {
    return this.c?.day ?? 0
  }

  get group(): number {
    return this.c?.group ?? 0
  }

  get value1(): string {
    return this.c?.value1 ?? ''
  }

  get award(): number {
    return this.p?.award ?? 0
  }

  get activity_name(): string {
    return this.getValue('activity_name', '')
  }

  /** All positions have to wear something of the wanted level. */
  override get maxNum(): number {
    // The goal is the number of positions here, not the figure that the base class would give.
    return this.value1 === 'equipUseingLv' ? EquipSlot.MaxPos : super.maxNum
  }

  protected get place(): number {
    // Claimed tasks use `Place.locked`, while the marks of both classes start from
    // `Place.claimed`.
    return this.isClaimed ? Place.locked : Place.open
  }
}

export class SevenDayTaskModel extends SevenDayTaskBase {
  static readonly info = taskInfo('SevenDayTask.getList', (id) => getSevenDayTaskConfig()?.[id])
  static readonly marks = new EndSort(Place.claimed)

  static initData(): Promise<void> {
    // Has to be done before the rows can be relied on: `info` looks them up in this config by id.
    return checkRes('sevenday_task_json')
  }

  protected get marks(): EndSort {
    return SevenDayTaskModel.marks
  }
}

export class SevenDayTaskAgainModel extends SevenDayTaskBase {
  static readonly info = taskInfo('SevenDayTaskAgain.getList', (id) =>
    rowIn(getSevenDayTaskAgainConfig()?.taskConfig, id),
  )
  static readonly marks = new EndSort(Place.claimed)

  static initData(): Promise<void> {
    // The tasks of this event are part of the activity table, under `taskConfig`, and not in a
    // table of their own.
    return checkRes('activity_json')
  }

  /** Days of this event, not of the whole game. */
  override get num(): number {
    return this.value1 === 'login' ? this.count : super.num
  }

  protected get marks(): EndSort {
    return SevenDayTaskAgainModel.marks
  }
}

DataCenter.injectionModel(SevenDayTaskModel)
DataCenter.injectionModel(SevenDayTaskAgainModel)
registerGlobal('SevenDayTaskModel', SevenDayTaskModel)
