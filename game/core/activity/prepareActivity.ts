import { cache } from '../../../framework/data/cache'
import type { RoundOf } from '../net/replies'
import { checkRes } from './activityConfigs'
import { ActivityManager } from './activityManager'

interface Preparation {
  table: string
  /** Where the tasks and the boxes of the record go. */
  tasks?: string
  boxes?: string
}

/** Activities whose tables their buttons and badges already need. */
const preparations = new Map<string, Preparation>([
  [
    'sevenDayTask',
    { table: 'sevenday_task_json', tasks: 'SevenDayTask.getList', boxes: 'SevenDayBox.getList' },
  ],
  [
    'sevenDayTaskAgain',
    { table: 'activity_json', tasks: 'SevenDayTaskAgain.getList', boxes: 'SevenDayBoxAgain.getList' },
  ],
  ['freeBuy', { table: 'free_buy_json' }],
])

export async function prepareActivity(id: string): Promise<void> {
  const preparation = preparations.get(id)
  if (!preparation) return
  const { table, tasks, boxes } = preparation
  try {
    await checkRes(table)
  } catch (error) {
    // Its view asks for the table again, and then the player hears of it.
    console.error(error)
    return
  }
  // The list may have changed, or ended with its player.
  const record = ActivityManager.firstRound(id) as RoundOf<'sevenDayTask'> | undefined
  if (!record) return
  const { l, bl, boxActive } = record
  if (tasks) cache.set(tasks, { l })
  if (boxes) cache.set(boxes, { l: bl, boxActive })
}
