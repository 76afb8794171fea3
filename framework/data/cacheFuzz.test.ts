/*
 * Feeds random changes to the shared cache and checks that its blocks stay usable. The generator
 * builds nested values whose keys join the forms of the change language with field names, numbers
 * and names found on every object. Every change is applied twice, once to the stored list block
 * and once as a whole set of changes. Afterwards the lists, the models made from them and the
 * common object prototype must be intact.
 */
import fc from 'fast-check'
import { expect, it } from 'vitest'
import { type CacheDelta, cache } from './cache'
import { BaseModel } from './models/baseModel'
import { DataCenter } from './models/dataCenter'
import { ModelInfo } from './models/modelInfo'

class Prop extends BaseModel {
  static info = new ModelInfo('Bag.getList', 'cId', 'cId as id', ['type'], 'l', (id) => ({ id }))
}

const names = [
  'l',
  'cId',
  'num',
  'coins',
  'ids',
  'i',
  'lv',
  '0',
  '7',
  'length',
  '__proto__',
  'constructor',
  'toString',
  'x',
]
const forms = [
  '',
  '@',
  '@a',
  '@s',
  '@d',
  '@f',
  '@x',
  '@s.',
  '@a.',
  '@d.',
  '@f_',
  '@d_',
  '@f_cId_@',
  '@d_cId_@',
  '@f_cId_',
]
const key = fc
  .tuple(fc.constantFrom(...forms), fc.constantFrom('', '1', '2', '9', ...names))
  .map(([form, name]) => form + name)
const { value } = fc.letrec((tie) => ({
  value: fc.oneof(
    { maxDepth: 5 },
    fc.oneof(fc.integer(), fc.string(), fc.constantFrom(null, true, 0, '', -1, 1e308)),
    fc.array(tie('value'), { maxLength: 3 }),
    // Through JSON, as from the wire: that is how a field can be called "__proto__".
    fc
      .array(fc.tuple(key, tie('value')), { maxLength: 4 })
      .map((fields) =>
        JSON.parse(
          `{${fields.map(([name, field]) => `${JSON.stringify(name)}:${JSON.stringify(field ?? null)}`).join()}}`,
        ),
      ),
  ),
}))

it('no change from the wire breaks the cache, its lists or what all objects share', () => {
  const shared = Object.getOwnPropertyNames(Object.prototype).join()
  DataCenter.injectionModel(Prop)
  fc.assert(
    fc.property(fc.array(value, { minLength: 1, maxLength: 4 }), (deltas) => {
      const block = {
        l: [
          { cId: 1, num: 2 },
          { cId: 2, num: 0, i: { lv: 1 } },
        ],
        ids: [1, 2],
        coins: 5,
      }
      const untouched = { l: [{ cId: 1 }] }
      cache.set('Bag.getList', block)
      cache.set('Other.get', untouched)
      for (const delta of deltas) {
        cache.update({ 'Bag.getList': delta } as CacheDelta)
        // Here the random keys stand where cache keys belong. None of them names a stored block,
        // so `untouched` must stay as it is.
        cache.update(delta as CacheDelta)
      }
      expect(cache.get('Bag.getList')).toBe(block)
      expect(untouched).toEqual({ l: [{ cId: 1 }] })
      expect(Object.getPrototypeOf(block)).toBe(Object.prototype)
      // A list with holes, or one that a record took the place of by merging, would stop every screen that walks it.
      const lists = [block.l, block.ids].filter(Array.isArray)
      // Object.keys skips holes and counts extra fields: a list of length 3 with one hole has only
      // 2 keys.
      for (const list of lists) expect(Object.keys(list)).toHaveLength(list.length)
      // Throws if a change has tied the block into a circle.
      JSON.stringify(block)
      DataCenter.getList(Prop).map((model) => model.getValue('num'))
    }),
    { numRuns: 1000 },
  )
  expect(Object.getOwnPropertyNames(Object.prototype).join()).toBe(shared)
  DataCenter.reset()
  // This is the cache that all modules share, so the blocks must not stay behind.
  cache.reset()
})
