/*
 * Lights marks for rewards that can be claimed from achievements, daily and weekly tasks, the two
 * quest lines and the system previews. The models hold the rules for what is finished, and the
 * tests here add what the player may see: hidden or locked entries are left out. Quest rows also
 * pull the state of their window and keep quiet while it is open, so they hear its tab event
 * besides the quest's own.
 */
import { cache } from '../../../../framework/data/cache'
import { pull } from '../../../../framework/runtime/events'
import { GroupTaskModel } from '../../../models/quests/groupTaskModel'
import { MainTaskModel } from '../../../models/quests/mainTaskModel'
import { SystemPreviewModel } from '../../../models/systemPreview'
import { AchievementModel } from '../../../models/tasks/achievementModel'
import { DailyTaskModel, WeeklyTaskModel } from '../../../models/tasks/periodTasks'
import type { TaskModel } from '../../../models/tasks/taskModel'
import { FunKey } from '../../../shared/funKey'
import { SERIES_DONE } from '../../../shared/growth/sectSeries'
import { finder } from '../finder'
import type { RedRow } from '../redRow'

/** Rewards of quests, tasks and achievements that wait to be claimed. */

const findAchievement = finder<AchievementModel>(({ c, canGet }) => c?.isShow === 1 && canGet)

export const AchievementRed: RedRow = {
  feature: 'achievement',
  open: 'achievement',
  hears: ['client_task_change', 'Achieve.getList'],
  later: true,
  // Before the list has arrived there is no mark, and the models are not asked for.
  test: () => cache.has('Achieve.getList') && findAchievement(AchievementModel.getList()),
}

/**
 * The list comes as a function, so models are fetched at each test and not when the module loads.
 * The block is the cached reply whose change calls for that test.
 */
const periodRow = (
  open: 'weekTask' | 'dailyTask',
  block: `${string}.${string}`,
  list: () => (TaskModel & { isOpen: boolean })[],
): RedRow => {
  // A finished task of a function that is still locked must not light the mark.
  const find = finder<TaskModel & { isOpen: boolean }>(({ isOpen, canGet }) => isOpen && canGet)
  return {
    feature: 'achievement',
    open,
    hears: ['client_task_change', block],
    later: true,
    test: () => find(list()),
  }
}

export const WeeklyTaskRed = periodRow('weekTask', 'WeeklyTask.getList', () => WeeklyTaskModel.getList(true))
export const DailyTaskRed = periodRow('dailyTask', 'DailyTask.getList', () => DailyTaskModel.getList(true))

/** The tracker at the edge shows by itself what it has unfolded. */
export const MainTaskFinishRed: RedRow = {
  fun: FunKey.task,
  hears: ['main_task_tab_change', 'main_task_change', 'client_task_change'],
  // The quest must be running and done. The window is asked last, so the pull happens just when
  // there is something to show.
  test: () => {
    const quest = MainTaskModel.getCurrent()
    return quest.isRunning && quest.isDone && !pull('isShowMainWin')
  },
}

export const GroupTaskFinishRed: RedRow = {
  fun: FunKey.groupTask,
  needs: 'group',
  hears: ['group_task_tab_change', 'group_task_change', 'client_task_change'],
  // Index 0, a quest not yet taken, counts as well as a finished one. A finished series is ruled
  // out first, so that isDone cannot light it. GroupTaskGetRed shows index 0 too, but without
  // regard to the window.
  test: () => {
    const quest = GroupTaskModel.getCurrent()
    if (!quest || quest.index === SERIES_DONE) return false
    return (quest.index === 0 || quest.isDone) && !pull('isShowGroupWin')
  },
}

/** The quest tracker reads it as soon as the quests have changed. */
export const SystemPreviewGetAwardRed = (id: number): RedRow => ({
  feature: 'systempreview',
  fun: FunKey.sysPreview,
  hears: ['system_preview_change', 'main_task_change'],
  early: true,
  // An id without a preview gives no mark. Otherwise it is lit from the unlocking until the award
  // is taken.
  test: () => {
    const preview = SystemPreviewModel.get(id)
    return !!preview && !preview.isLock && !preview.hasGetAward
  },
})
