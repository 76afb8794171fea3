import { conditionValue } from '../../game/shared/growth/conditions'
import { firstGroupTasks, groupTask, groupTaskAwards } from '../../game/shared/growth/rows/groupTask'
import { groupTrainroom } from '../../game/shared/growth/rows/groupTrainroom'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { vip } from '../../game/shared/growth/rows/vip'
import {
  SERIES_DONE,
  SERIES_DRAW,
  SERIES_LENGTH,
  seriesAwards,
  seriesAwardsId,
  withVipBonus,
} from '../../game/shared/growth/sectSeries'
import { incomeOf } from '../../game/shared/growth/trainIncome'
import type { AwardRow } from '../../game/shared/tables'
import { quests } from '../../game/shared/world/quests'
import type { QuestRow } from '../../game/shared/world/rows'
import { count, counts } from '../world/counters'
import { type Player, playerHas } from '../world/player'

/** On the main road, and in the series that a sect gives every day. */
export type QuestKind = 'main' | 'group'

declare module '../world/player' {
  interface Player {
    /** Lines of the quests under way that have paid already. */
    paidLines: Record<QuestKind, number[]>
  }
}

counts('mainTask', 'groupTask')
playerHas(() => ({ paidLines: { main: [], group: [] }, i: { groupTask: seriesAfter(0) } }), {
  day: ({ i }) => ({ i: { groupTask: seriesAfter(i.groupTask.cId) } }),
})

/** The sect's master names the first of the next chain, whether anybody accepts it or not. */
function seriesAfter(cId: number) {
  return { index: 0, num: 0, cId: nextOffer(cId), pg: 0 }
}

/** Another master has other quests, and knows nothing of those that were done. */
export function beginSeries(player: Player): void {
  player.i.groupTask = seriesAfter(0)
  player.paidLines.group = []
}

function nextOffer(cId: number): number {
  const at = firstGroupTasks.findLastIndex((first) => first <= cId)
  return firstGroupTasks[(at + 1) % firstGroupTasks.length]!
}

const mainRows = new Map(quests.map((quest) => [quest.id, quest]))

/** What the player is at, if anything. */
export function questOf({ i }: Player, kind: QuestKind): QuestRow | undefined {
  if (kind === 'main') return mainRows.get(i.mainTask.id)
  const { index, cId } = i.groupTask
  return i.group && index && index !== SERIES_DONE && cId !== SERIES_DRAW ? groupTask[cId] : undefined
}

const needed = ({ value }: QuestRow) => Number(value) || 1

/** What the player has become counts by itself, everything else where it happens. */
export function isReached(player: Player, kind: QuestKind, row: QuestRow): boolean {
  const { mainTask, groupTask } = player.i
  const reached = conditionValue(row, player, writtenRows)
  return (reached < 0 ? (kind === 'main' ? mainTask.do : groupTask.num) : reached) >= needed(row)
}

/** One step further with the quest that the player is at. */
export function advance({ i }: Player, kind: QuestKind): void {
  if (kind === 'main') i.mainTask.do++
  else i.groupTask.num++
}

/** Leaves a quest that is done behind, and answers what it pays. */
export function complete(player: Player, kind: QuestKind, row: QuestRow): readonly AwardRow[] {
  player.paidLines[kind] = []
  const { i } = player
  if (kind === 'main') {
    Object.assign(i.mainTask, { id: row.nextId ?? row.id + 1, do: 0, pg: 0 })
    count(player, 'mainTask')
    return row.awards
  }
  const { index } = i.groupTask
  if (row.nextId) {
    Object.assign(i.groupTask, { cId: row.nextId, num: 0, pg: 0 })
    return []
  }
  const isOver = index >= SERIES_LENGTH
  const next = isOver ? { cId: SERIES_DRAW } : { index: index + 1, cId: nextOffer(row.id) }
  Object.assign(i.groupTask, next, { num: 0, pg: 0 })
  count(player, 'groupTask')
  return seriesPay(player, index)
}

function seriesPay({ i }: Player, index: number): AwardRow[] {
  const { train } = writtenRows.row('level', i.lv)!
  const minute = incomeOf(groupTrainroom[1], { train, hasMartialArts: false })
  const awards = seriesAwards(groupTaskAwards[seriesAwardsId(index)]!, minute)
  return withVipBonus(awards, vip[i.vip]?.groupTask).map(({ propId, num }) => ({ propId, num }))
}

/** Remembers how far the player has listened; what a line gives, it gives once. */
export function hearLine({ i, paidLines }: Player, kind: QuestKind, row: QuestRow, pid: number): AwardRow[] {
  const line = row.plot?.find((line) => line.pid === pid)
  if (!line) return []
  const record = kind === 'main' ? i.mainTask : i.groupTask
  record.pg = pid
  const isPaid = paidLines[kind].includes(pid)
  if (line.awards?.length && !isPaid) paidLines[kind].push(pid)
  return isPaid ? [] : (line.awards ?? [])
}
