import { getCache } from '../../../../framework/data/cache'
import { findActivity } from '../../../core/activity/activityList'
import { dayStart } from '../../../core/time/gameDay'
import { SevenDayTaskBoxAgainModel, SevenDayTaskBoxModel } from '../../../models/tasks/sevenDayBoxes'
import { SevenDayTaskAgainModel, SevenDayTaskModel } from '../../../models/tasks/sevenDayTasks'
import { finder } from '../finder'
import type { RedRow } from '../redRow'

/** The two events of seven days: for newcomers, and once more for everybody. */

const daySeconds = 86_400

interface Task {
  day: number
  group: number
  canGet: boolean
}

interface SevenDays {
  /** Of its badges: the group of all, the tabs of its days, those of its task groups, and its boxes. */
  name: '初入江湖' | '大侠之路'
  act: 'sevenDayTask' | 'sevenDayTaskAgain'
  feature: string
  block: `SevenDayTask${string}.getList`
  tasks(): Task[]
  taskGroups(): number[]
  boxBlock: `SevenDayBox${string}.getList`
  boxes(): { award: number; integration: number }[]
}

export const sevenDays: readonly SevenDays[] = [
  {
    name: '初入江湖',
    act: 'sevenDayTask',
    feature: 'sevendaytask',
    block: 'SevenDayTask.getList',
    boxBlock: 'SevenDayBox.getList',
    tasks: () => SevenDayTaskModel.getList(),
    taskGroups: () => SevenDayTaskModel.getTaskGroups(),
    boxes: () => SevenDayTaskBoxModel.getList(),
  },
  {
    name: '大侠之路',
    act: 'sevenDayTaskAgain',
    feature: 'dxzl',
    block: 'SevenDayTaskAgain.getList',
    boxBlock: 'SevenDayBoxAgain.getList',
    tasks: () => SevenDayTaskAgainModel.getList(),
    taskGroups: () => SevenDayTaskAgainModel.getTaskGroups(),
    boxes: () => SevenDayTaskBoxAgainModel.getList(),
  },
]

const rowOf = ({ act, feature }: SevenDays, block: SevenDays['block' | 'boxBlock']) =>
  ({
    feature,
    open: act,
    act,
    later: true,
    hears: [block, 'next_day_change', 'client_task_change'],
  }) as const

/** The first day of an event ends with the game's day in which it began. */
export function dayOfEvent(start: number): number {
  return Math.max(1, Math.ceil((dayStart() - start) / daySeconds) + 1)
}

export function SevenDayTaskDayRed(event: SevenDays, day: number): RedRow {
  const find = finder<Task>((task) => task.day === day && task.canGet)
  return {
    ...rowOf(event, event.block),
    test: () => dayOfEvent(findActivity(event.act)?.start ?? 0) >= day && find(event.tasks()),
  }
}

export function SevenDayTaskTypeRed(event: SevenDays, group: number): RedRow {
  const find = finder<Task>((task) => task.group === group && task.canGet)
  return { ...rowOf(event, event.block), test: () => find(event.tasks()) }
}

export const SevenDayTaskBoxRed = (event: SevenDays): RedRow => ({
  ...rowOf(event, event.boxBlock),
  test: () => {
    const points = getCache(event.boxBlock, 'boxActive', 0)
    return event.boxes().some(({ award, integration }) => !award && integration <= points)
  },
})
