import type { Bundles } from '../../core/openers/bundles'
import { dayStart } from '../../core/time/gameDay'
import { dayOfSeven } from '../../shared/sevenDays'
import { SevenDayTaskBoxAgainModel, SevenDayTaskBoxModel } from './sevenDayBoxes'
import { SevenDayTaskAgainModel, SevenDayTaskModel } from './sevenDayTasks'

export type SevenDayTask = SevenDayTaskModel | SevenDayTaskAgainModel
export type SevenDayBox = SevenDayTaskBoxModel | SevenDayTaskBoxAgainModel

/** An event of seven days: for newcomers, and once more for everybody. */
export interface SevenDays {
  /** Of its badges: the group of all, the tabs of its days, those of its task groups, and its boxes. */
  name: '初入江湖' | '大侠之路'
  act: 'sevenDayTask' | 'sevenDayTaskAgain'
  feature: keyof Bundles
  block: `SevenDayTask${string}.getList`
  tasks(): SevenDayTask[]
  taskGroups(): number[]
  boxBlock: `SevenDayBox${string}.getList`
  boxes(): SevenDayBox[]
  /** The thing in the last box by which the player wins somebody over: it tells who stands behind the event. */
  keepsake(): number | undefined
  load(): Promise<void>
  resetMarks(): void
}

export const newcomers: SevenDays = {
  name: '初入江湖',
  act: 'sevenDayTask',
  feature: 'sevendaytask',
  block: 'SevenDayTask.getList',
  boxBlock: 'SevenDayBox.getList',
  tasks: () => SevenDayTaskModel.getList(),
  taskGroups: () => SevenDayTaskModel.getTaskGroups(),
  boxes: () => SevenDayTaskBoxModel.getList(),
  keepsake: () =>
    SevenDayTaskBoxModel.getList()
      .at(-1)
      ?.awards.find((award) => 'isShow' in award && award.isShow)?.propId,
  load: () => SevenDayTaskModel.initData(),
  resetMarks: () => SevenDayTaskModel.resetEndSort(),
}

export const repeated: SevenDays = {
  name: '大侠之路',
  act: 'sevenDayTaskAgain',
  feature: 'dxzl',
  block: 'SevenDayTaskAgain.getList',
  boxBlock: 'SevenDayBoxAgain.getList',
  tasks: () => SevenDayTaskAgainModel.getList(),
  taskGroups: () => SevenDayTaskAgainModel.getTaskGroups(),
  boxes: () => SevenDayTaskBoxAgainModel.getList(),
  keepsake: () => SevenDayTaskBoxAgainModel.getList().find(({ isSp }) => isSp)?.awards[0]?.propId,
  load: () => SevenDayTaskAgainModel.initData(),
  resetMarks: () => SevenDayTaskAgainModel.resetEndSort(),
}

export const sevenDays: readonly SevenDays[] = [newcomers, repeated]

/** The first day of an event ends with the game's day in which it began. */
export const dayOfEvent = (start: number): number => dayOfSeven(start, dayStart())
