import { cache } from '../../../framework/data/cache'
import { fieldEvents } from '../../core/player/fieldEvents'
import { currencyField } from '../../shared/currencies'
import type { RedRow } from './redRow'

const user = 'User.getInfo'
const missed = new Set<string>()

/** What badges have read without hearing of its changes, since the last call. */
export function missedNews(): string[] {
  const found = [...missed]
  missed.clear()
  return found
}

/** Runs a badge's test, and notes which blocks and fields of the player's record it reads unheard. */
export function noteReads<T>(row: RedRow, test: () => T): T {
  const blocks = (cache as unknown as { store: Map<string, any> }).store
  const hears = new Set<string>(row.hears)
  if (row.act) hears.add('Activity.getList')
  const counts = (typeof row.counts === 'function' ? row.counts() : row.counts) ?? []
  const fields = new Set([...besides, row.needs, ...counts.map((id) => currencyField(id)?.split('.')[0])])
  const read = (field: string) => {
    if (!isHeard(field, hears) && !fields.has(field)) missed.add(field)
  }
  blocks.get = (key) => {
    const block = Map.prototype.get.call(blocks, key)
    if (key === user) return block && { ...block, i: watched(block.i, read) }
    if (block && !hears.has(key)) missed.add(key)
    return block
  }
  try {
    return test()
  } finally {
    Reflect.deleteProperty(blocks, 'get')
  }
}

const watched = (record: object, read: (field: string) => void) =>
  new Proxy(record, {
    get(target, field) {
      if (typeof field === 'string') read(field)
      return Reflect.get(target, field)
    },
  })

/** Read on the way to something else: a text that shows power for ultimates, and when to look again. */
const besides = ['cardSkVal', 'nextDayTime']

/** What effects of the player's tell in the end, also by the functions that open. */
const told: Record<string, string[]> = {
  lv: ['user_lv_change', 'client_task_change', 'module_unlock'],
  fp: ['user_fp_change', 'client_task_change'],
}

/** Fields without an event of their own never change while the player is there. */
function isHeard(field: string, hears: Set<string>): boolean {
  const rows = fieldEvents.filter(([path]) => path.split('.')[0] === field)
  const events = told[field] ?? rows.flatMap(([, ...steps]) => steps)
  return !rows.length || events.some((event) => hears.has(event as string))
}
