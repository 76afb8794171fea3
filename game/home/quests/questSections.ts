/*
 * Fills the four sections of the quest view: main quest, sect quest, system preview and
 * collection. Each function reads its model anew, takes its group in or out of the layout, and
 * then sets texts, pictures and lights. Nothing is kept here between calls, so each may run again
 * after any change.
 */
import { tr } from '../../../framework/data/locale'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { openerPorts } from '../../core/openers/openerPorts'
import { getCompleteTaskId } from '../../core/player/completedTask'
import { isRed } from '../../core/scenes/redTips'
import { CREAM, GREEN } from '../../core/view/colours'
import { setShownInLayout } from '../../core/view/layout'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { BootyGuideTasks } from '../../models/arm/bootyGuideTasks'
import { GroupTaskModel } from '../../models/quests/groupTaskModel'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { SystemPreviewModel } from '../../models/systemPreview'
import { FunKey } from '../../shared/funKey'
import { SERIES_DRAW } from '../../shared/growth/sectSeries'
import { TaskType } from '../../shared/world/taskType'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { missingPower } from './questWay'
import { getTaskDesc } from './taskDesc'
import type { TaskView } from './taskView'

const isOpen = (key: FunKey) => FunUnlockManager.i.isOpen(key)

export function fillMain(view: TaskView): void {
  const { c: row, awards, do: progress, isDone } = MainTaskModel.i
  // A row without an order counts as the end of the road: the section goes, and its title says
  // that all is complete.
  const isShown = isOpen(FunKey.task) && !!row?.order
  setShownInLayout(view.grp_mainTask, isShown)
  view.countSeconds(isShown && row.type === TaskType.TimeCountDown11 && !isDone)
  view.lbl_mainTitle.text = row?.order ? `${row.order}.${row.name}` : tr('main@mainTaskComplete')
  // A quest of power 5000 shows a player of 500 the power he needs in place of its description.
  // Once he has it, or the quest is done, this is falsy and the description returns.
  const power = isShown && !isDone && missingPower(row)
  const need = power && tr('main@questPower', { num: power })
  view.lbl_mainDetail.text = need || (isShown ? getTaskDesc(row, progress) : '')
  view.img_finish.visible = view.ani_taskOverMain.visible = isShown && isDone && awards.length > 0
}

/** The chain in the middle of the day's series lights up: from here on it pays more. */
const brightIndex = 6

export function fillSect(view: TaskView): void {
  const quest = GroupTaskModel.getCurrent()
  const row = quest?.isRunning ? quest.c : undefined
  setShownInLayout(view.grp_group, !!row)
  view.ani_taskOverGroup.visible = false
  // The light was put out above, before this return, so none stays lit for a hidden group.
  if (!quest || !row) return
  const { index, num, isDone, awards } = quest
  view.lbl_groupTitle.text = row.id === SERIES_DRAW ? row.name : `${index}.${row.name}`
  view.lbl_groupDetail.text = getTaskDesc(row, num)
  view.img_finish2.visible = isDone && awards.length > 0
  // At index 6 the light burns even for an unfinished quest. Only img_finish2 says that something
  // can be claimed.
  view.ani_taskOverGroup.visible = view.img_finish2.visible || index === brightIndex
}

const colours = { locked: CREAM, open: GREEN }

/** The next function that the main road opens. */
export function fillPreview(view: TaskView): void {
  const previews = SystemPreviewModel.getList()
  // Rewards are claimed in the list of all of them.
  const hasList = !!openerPorts.findBundle('systempreview')
  // Once all are unlocked, unclaimed rewards keep the section only where the list exists to claim
  // them in.
  const isWorthwhile = previews.some((each) => each.isLock || (hasList && !each.hasGetAward))
  const isShown = isOpen(FunKey.sysPreview) && isWorthwhile
  setShownInLayout(view.grp_preview, isShown)
  view.ani_preview.visible = isRed('功能预览')
  if (!isShown) return
  const next = previews.find(({ isLock }) => isLock)
  // With nothing locked the last entry stands in. There is one, since isShown needs at least one
  // preview that counts.
  const { icon, title, value } = (next ?? previews.at(-1)!).c
  const condition = { 0: getCompleteTaskId(Number(value))?.order }
  view.lbl_systemPreviewDetail.text = next
    ? tr('main@systemPreviewCondition', condition)
    : tr('main@unlocked')
  view.lbl_systemPreviewDetail.textColor = next ? colours.locked : colours.open
  view.lbl_tip.visible = !!next
  view.img_preview.source = `icon_small_syspreview_${icon}_png`
  view.lbl_systemName.text = title
}

/** What can be claimed or done here for the collection. Answers the task. */
export function fillBook(view: TaskView): number | undefined {
  const module = ModuleBehavior.getCurModule()
  // A finished task goes before the one that belongs to the open module.
  const id = isOpen(FunKey.tujian)
    ? (BootyGuideTasks.getFinishTaskId() ?? BootyGuideTasks.getTaskByModule(module))
    : undefined
  const row = id === undefined ? undefined : BootyGuideTasks.getConf(id)
  const treasure = row && ArmBookModel.get(row.booty)
  setShownInLayout(view.grp_booty, !!treasure)
  view.ani_taskOverBooty.visible = false
  if (!treasure) return undefined
  const { step, progress } = treasure
  view.lbl_bootyTitle.text = tr(row.desc, { num: step })
  view.lbl_bootyDetail.text = tr('main@taskPro', { pro: `${progress}/${step}` })
  view.img_qizhen.source = treasure.icon
  view.img_bootyFinished.visible = view.ani_taskOverBooty.visible = treasure.canGet()
  // An id is returned only while the section is shown, so the caller can act on what the player
  // sees.
  return id
}
