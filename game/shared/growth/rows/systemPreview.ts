import type { SystemPreviewRow } from '../../tables'
import { functions } from './functions'
import { Goto } from './goto'

/** What the main quests open: its function, a few words, more of them, and where to look for it. */
const previews: [key: number, desc: string, desc2: string, goto: number][] = [
  [24, '散落江湖的奇珍', '收集奇珍残片，激活之后随你一同成长，为你增添属性。', Goto.treasures],
  [69, '石室中的铁剑', '剑冢深处的石室里，一柄铁剑等着能拔出它的人。', Goto.world],
  [70, '骨剑之皮', '为神兵换上骨剑之皮，既有新颜，也添威力。', Goto.world],
  [67, '查验兵刃成色', '试兵台的验兵使会查验你的神兵，成色越好，藏兵阁的门开得越早。', Goto.world],
]

const rows = previews.map(([key, desc, desc2, goto], at): SystemPreviewRow => {
  const id = at + 1
  const { name, taskId } = functions[key]!
  return {
    id,
    order: id,
    icon: id,
    condition: 'taskId',
    value: taskId!,
    title: name!,
    desc,
    desc2,
    awards: [{ propId: 102, num: 10 * id }],
    goto: String(goto),
  }
})

export const systemPreview: Record<string, SystemPreviewRow> = Object.fromEntries(
  rows.map((row) => [row.id, row]),
)
