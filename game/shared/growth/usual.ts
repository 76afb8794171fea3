import { type Growth, growthOf } from './growth'
import { writtenRows } from './rows/tables'
import { typical } from './typical'

const known = new Map<string, Growth>()

/** Attributes and power of a typical fighter. `held`: the level that the holdings are those of. */
export function usual(lv: number, held = lv): Growth {
  const key = `${lv},${held}`
  let growth = known.get(key)
  if (!growth) known.set(key, (growth = growthOf(typical(lv, held), writtenRows)))
  return growth
}
