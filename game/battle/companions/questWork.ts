/*
 * Lets a head show work for two seconds and then reports the quest. The timer, a touch and `stop`
 * all end it through the one function made by `getEnd`, which also clears the timer and the
 * listener. One work runs at a time, since `begin` ends the former one first.
 */
import { TouchEvent } from '../../../engine/display/touch'
import { display } from '../../../framework/runtime/display'
import { setTimeout } from '../../../framework/runtime/timers'
import { setDoingTask } from '../../models/quests/doingTask'
import { reportQuest } from '../../models/quests/reportQuest'
import type { TaskType } from '../../shared/world/taskType'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { QuestHere } from './questHere'

export type Work = 'pickItem' | 'treat'

const workMs = 2000

/** Picks something up or heals somebody, which takes a while; a touch anywhere ends it before. */
export class QuestWork {
  private end: (() => void) | null = null

  begin(head: FightHeadBase, work: Work, find: () => QuestHere | null, type: TaskType): void {
    this.stop()
    const id = find()?.model.questId
    if (work === 'pickItem') head.pickItem(true)
    else head.addHeal()
    const stop = this.getEnd(head, work)
    this.end = stop
    setDoingTask(true)
    const timer = setTimeout(
      () => {
        stop()
        // Asks again, because the quest may have changed in the meantime. Only the same type and
        // the same id are reported.
        const quest = find()
        if (quest?.row.type !== type || quest.model.questId !== id) return
        if (quest.row.tipText) tellSuccess(quest.row.tipText)
        void reportQuest(quest.kind, quest.model.questId)
      },
      null,
      workMs,
    )
    // Listens in the capture phase, before the touch reaches what lies under it. Removing needs
    // the same function and the same arguments.
    display.stage.addEventListener(TouchEvent.BEGIN, stop, null, true)
    this.release = () => {
      timer.dispose()
      display.stage.removeEventListener(TouchEvent.BEGIN, stop, null, true)
    }
  }

  private release = (): void => {}

  getEnd(head: FightHeadBase, work: Work): () => void {
    const { id } = head
    return () => {
      setDoingTask(false)
      this.release()
      // Makes a second call harmless for whatever has been released already.
      this.release = () => {}
      this.end = null
      // It may show somebody else by now.
      if (head.id !== id) return
      if (work === 'pickItem') head.pickItem(false)
      else head.removeHeal()
    }
  }

  stop(): void {
    this.end?.()
  }
}
