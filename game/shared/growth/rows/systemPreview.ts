import type { SystemPreviewRow } from '../../tables'
import { quests } from '../../world/quests'
import { functions } from './functions'
import { Goto } from './goto'

/**
 * What the main quests open: its function, a few words, more of them, and the way there; without one that of the quest
 * which opens it. Their numbers stand in saved games: only ever add at the end.
 */
const previews: [key: number, desc: string, desc2: string, way?: string][] = [
  [
    24,
    '散落江湖的奇珍',
    '收集奇珍碎片，激活之后随你一同成长，为你增添属性。',
    `${Goto.arm},${Goto.treasures}`,
  ],
  [69, '石室中的寒铁剑', '剑冢深处的石室里，一柄寒铁剑等着能拔出它的人。'],
  [70, '骨剑之皮', '为神兵换上骨剑之皮，既有新颜，也添威力。'],
  [67, '查验兵刃成色', '试兵台的验兵使会查验你的神兵，成色越好，藏兵阁的门开得越早。'],
  [21, '千锤百炼的兵甲', '强化身上的装备，兵刃更利，护甲更坚。', `${Goto.role}`],
  [12, '六派的山门', '拜入六派之一，习得本门武学，与同门一起闯荡江湖。', `${Goto.group}`],
  [
    11,
    '藏书阁里的残卷',
    '到门派的藏书阁翻阅残卷，抽取武学，偶尔还能遇见绝学。',
    `${Goto.group},${Goto.library}`,
  ],
  [19, '闭关修炼', '你不在江湖的时候，修为也会慢慢积攒，回来便可领取。', `${Goto.group}`],
]

/** In ingots: the first ones pay less. */
const award = (id: number) => 10 * Math.min(id, 4)

const taskOf = ([key]: (typeof previews)[number]) => functions[key]!.taskId!

const rows = previews.map((preview, at): SystemPreviewRow => {
  const [key, desc, desc2, way] = preview
  const id = at + 1
  const taskId = taskOf(preview)
  return {
    id,
    order: previews.filter((other) => taskOf(other) < taskId).length + 1,
    icon: id,
    condition: 'taskId',
    value: taskId,
    title: functions[key]!.name!,
    desc,
    desc2,
    awards: [{ propId: 102, num: award(id) }],
    goto: way ?? quests[taskId - 2]!.goto!,
  }
})

export const systemPreview: Record<string, SystemPreviewRow> = Object.fromEntries(
  rows.map((row) => [row.id, row]),
)
