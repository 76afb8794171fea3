import { tr } from '../../../framework/data/locale'
import { getCompleteTaskId } from '../../core/player/completedTask'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { SystemPreviewModel } from '../../models/systemPreview'

/** Great pictures that are shown, to be freed with the list. */
export const systemPreviewImgs: string[] = []

export function bigPicture(name: string): string {
  if (!systemPreviewImgs.includes(name)) systemPreviewImgs.push(name)
  return name
}

/** What is open already, and the next to come. */
export function visiblePreviews(): SystemPreviewModel[] {
  const all = SystemPreviewModel.getList()
  const locked = all.findIndex(({ isLock }) => isLock)
  return locked < 0 ? all : all.slice(0, locked + 1)
}

/** How far the player is on the way to it; nothing is said once the main road has ended. */
export function conditionText(key: 'info1' | 'info3', { c }: SystemPreviewModel): string {
  const now = MainTaskModel.getCurrent()
  if (c.condition !== 'taskId' || !now.c) return ''
  const opening = getCompleteTaskId(Math.trunc(Number(c.value)))
  // Orders such as "2-4" tell which quest it is, not how many are left.
  const all = opening?.id ?? 0
  const done = Math.min(now.id - 1, all)
  return key === 'info1'
    ? tr('systemPreview@info1', { 1: opening?.order, 2: tr(opening?.name ?? ''), 3: done, 4: all })
    : tr('systemPreview@info3', { 1: opening?.order, 2: done, 3: all })
}
