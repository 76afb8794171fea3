import { getConfig } from '../../../framework/data/tables'
import type { QuestRow } from '../../shared/world/rows'
import type { QuestKind } from './claimQuest'
import { getQuest } from './plots'

const rowsOf = (kind: QuestKind) =>
  getConfig<Record<string, QuestRow> | null>(kind === 'main' ? 'main_task_json' : 'group_task_json') ?? {}

/** A stretch of quests is paid at its end: on the main road by its last quest, in the sect by the day's series. */
const isPaid = (kind: QuestKind, { awards, nextId }: QuestRow) =>
  kind === 'main' ? awards.length > 0 : !nextId

type Step = (row: QuestRow) => QuestRow | undefined

function walk(kind: QuestKind, step: Step): QuestRow[] {
  const rows: QuestRow[] = []
  for (let row: QuestRow | undefined = getQuest(kind)?.c; row && !isPaid(kind, row); ) {
    row = step(row)
    if (row) rows.push(row)
  }
  return rows
}

/** The quests after the current one up to where this stretch is paid. */
export function getNextTaskChain(kind: QuestKind): QuestRow[] {
  const rows = rowsOf(kind)
  return walk(kind, ({ nextId }) => rows[nextId ?? 0])
}

/** From the one before the current quest backwards, with the paid one that the stretch began behind. */
export function getPrevTaskChain(kind: QuestKind): QuestRow[] {
  const before = new Map(Object.values(rowsOf(kind)).map((row) => [row.nextId, row]))
  return walk(kind, ({ id }) => before.get(id))
}
