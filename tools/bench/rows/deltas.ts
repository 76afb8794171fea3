/*
 * Applies 10,000 prepared deltas to a cached list of 2,000 records with ten listeners on its key,
 * against 100 deep copies of the block.
 */
import { ServerCache } from '../../../framework/data/cache'
import type { Contest } from '../rows'

const key = 'Bag.getList'
const size = 2000
const changes = 10000

const record = (id: number) => ({
  cId: id,
  num: 10,
  lv: 1,
  time: 1700000000 + id,
  lock: false,
  attr: { atk: id, def: 5 },
})

export function setup(): Contest {
  const cache = new ServerCache()
  const block = { l: Array.from({ length: size }, (_, id) => record(id)), total: 0 }
  cache.set(key, block)
  let heard = 0
  for (let i = 0; i < 10; i++) cache.onChange(key, () => heard++)
  // As they come off the wire: counts that go up and down, fields that are set, records that leave and return.
  const deltas = Array.from({ length: changes }, (_, i) => {
    const id = (i * 7) % size
    if (i % 10 === 8) return { l: { [`@d_cId_@${id}`]: 1 } }
    // Brings back the record that the delta before it removed: i = 8 deletes 8 * 7 = 56, and i = 9
    // adds 56 again, so each pair leaves the list at its old size.
    if (i % 10 === 9) return { l: { '@a': [record(((i - 1) * 7) % size)] } }
    return { total: 1, l: { [`@f_cId_@${id}`]: i % 2 ? { num: 1 } : { '@s.lv': i, attr: { atk: 1 } } } }
  })
  return {
    ours: () => {
      for (const delta of deltas) cache.update({ [key]: delta })
    },
    reference: () => {
      for (let i = 0; i < changes; i += 100) structuredClone(block)
    },
  }
}
