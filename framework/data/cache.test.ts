/*
 * Checks how the server's changes reach stored blocks and who hears of them. Most tests store a
 * block with `set`, send a change through `update` and then read the block, the notices or a bound
 * value. The block is changed in place, which is why bindings made before an update still hold
 * after it. The last test covers reading by path, defaults and `reset`.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { Binding } from '../../engine/ui/binding'
import { ServerCache } from './cache'

/**
 * A function, not a constant: updates change the block itself, so each case needs a new one, and
 * the expected value must be another copy.
 */
const bag = () => ({
  l: [
    { id: 1, num: 2, i: { lv: 3 } },
    { id: 'two', num: 5 },
  ],
  coins: 10,
  name: 'x',
  ids: [1, 2],
})

describe('changes to a stored block', () => {
  const cases: [string, object, (block: any) => void][] = [
    ['a number is added', { coins: 5 }, (block) => expect(block.coins).toBe(15)],
    ['a set number replaces', { '@s.coins': 5 }, (block) => expect(block.coins).toBe(5)],
    [
      'text, null and plain lists replace',
      { name: null, ids: [7] },
      (b) => expect([b.name, b.ids]).toEqual([null, [7]]),
    ],
    ['a record for a missing field is dropped', { other: { a: 1 } }, (block) => expect(block).toEqual(bag())],
    ['a record list merges by position', { l: [{ num: 1 }, { num: 1 }] }, (b) => expect(b.l[1].num).toBe(6)],
    [
      'an element is found by number',
      { l: { '@f_id_@1': { num: 1, i: { lv: 1 } } } },
      (b) => expect(b.l[0]).toEqual({ id: 1, num: 3, i: { lv: 4 } }),
    ],
    [
      'an element is found by text',
      { l: { '@f_id_@two': { '@s.num': 1 } } },
      (b) => expect(b.l[1].num).toBe(1),
    ],
    [
      'an element is found by index',
      { l: { '@f_1': { num: 1 } } },
      (block) => expect(block.l[1].num).toBe(6),
    ],
    [
      'a key cut into more pieces finds nothing',
      { l: { '@f_my_id_@1': { num: 1 } } },
      (b) => expect(b).toEqual(bag()),
    ],
    [
      'an element is removed',
      { l: { '@d_id_@1': 1 } },
      (block) => expect(block.l).toEqual([{ id: 'two', num: 5 }]),
    ],
    ['a field is removed', { '@d.name': 1 }, (block) => expect('name' in block).toBe(false)],
    ['a number never replaces a record', { l: 4 }, (block) => expect(block).toEqual(bag())],
    [
      'nor one that has no text',
      { l: { '@a': [JSON.parse('{"id":{"toString":1}}')], '@f_2': { id: 1 } } },
      (block) => expect(block.l).toHaveLength(3),
    ],
    [
      'what is of another kind than its field is dropped',
      { '@s.l': 4, '@s.ids': { a: 1 }, '@s.coins': 'many', name: 5, l: { '@a': [null, 7], '@s.0': 'x' } },
      (b) => expect(b).toEqual({ ...bag(), name: 'x' }),
    ],
    [
      'numbers and their texts take the kind of the field',
      { '@s.coins': '12', '@s.name': 5 },
      (b) => expect([b.coins, b.name]).toEqual([12, '5']),
    ],
    [
      'shared prototypes stay out of reach',
      JSON.parse('{"__proto__":{"@s.bad":1},"@s.__proto__":{"bad":1},"constructor":"x"}'),
      (b) => {
        // The change comes from JSON.parse because that makes "__proto__" a field of its own; in
        // an object literal it would set the prototype instead.
        expect(b).toEqual(bag())
        // A fresh object would show the field if the change had reached the prototype that all
        // objects share.
        expect(({} as any).bad).toBeUndefined()
      },
    ],
    [
      'a list keeps its shape',
      { ids: { '@s.9': 1, '@s.length': 0, '@x': {} }, l: { length: 9 } },
      (b) => expect(b).toEqual(bag()),
    ],
  ]
  it.each(cases)('%s', (_title, delta, check) => {
    vi.spyOn(console, 'error').mockReturnValue()
    const own = new ServerCache()
    own.set('Bag.getList', bag())
    own.update({ 'Bag.getList': delta })
    check(own.get('Bag.getList'))
  })

  it('keeps the record objects that join a list', () => {
    const own = new ServerCache()
    const [block, record] = [bag(), { id: 3, num: 1 }]
    own.set('Bag.getList', block)
    own.update({ 'Bag.getList': { l: { '@a': [record] } } })
    // `toBe` asks for the same object: neither the block nor the record that joins the list is
    // copied, so whoever holds either of them sees later changes.
    expect(own.get('Bag.getList')).toBe(block)
    expect(block.l[2]).toBe(record)
  })
})

it('what is bound to a field follows it when it goes and comes back', () => {
  const own = new ServerCache()
  const seen: unknown[] = []
  own.set('User.getInfo', { i: { guild: 7 } })
  // Bound to the stored block itself and not to its cache key, so it relies on the block being
  // changed in place.
  const watcher = Binding.bindHandler(own.get('User.getInfo'), ['i', 'guild'], (guild) => seen.push(guild))
  for (const change of [
    { '@d.guild': 1 },
    { '@s.guild': 8 },
    { '@s.guild': 9 },
    { '@d.guild': 1, '@s.guild': 9 },
  ])
    own.update({ 'User.getInfo': { i: change } })
  // Four updates, three calls. The last one removes the field and sets it to 9 again within one
  // update; bindings hear of it only when the merge is done, and by then the value is what it was.
  expect(seen).toEqual([null, 8, 9])
  expect(own.get('User.getInfo')).toEqual({ i: { guild: 9 } })
  watcher.unwatch()
})

describe('notices', () => {
  let heard: unknown[]
  let cache: ServerCache
  beforeEach(() => {
    heard = []
    cache = new ServerCache()
    for (const key of ['User.getInfo', 'Other.get']) {
      // Reads `lv` at the moment of the notice, which tells whether the change had been applied by
      // then.
      const log = (step: string) => (delta: unknown) => heard.push([step, key, delta, cache.get(key, 'lv')])
      cache.onAllBeforeChange(key, log('all'))
      cache.onBeforeChange(key, log('before'))
      cache.onChange(key, log('after'))
    }
    // Only `User.getInfo` is stored. Storing goes out on the bus of `onCache`, so `heard` is still
    // empty when a test begins.
    cache.set('User.getInfo', { lv: 1 })
  })
  afterEach(() => {
    // The list of muted keys is global and would silence the tests that follow.
    delete (globalThis as any).ignoreChange
  })

  it('tell before and after the change, and only the first for a key that is not stored', () => {
    cache.update({ 'User.getInfo': { lv: 1 }, 'Other.get': { lv: 1 } })
    expect(heard).toEqual([
      ['all', 'User.getInfo', { lv: 1 }, 1],
      ['before', 'User.getInfo', { lv: 1 }, 1],
      ['after', 'User.getInfo', { lv: 1 }, 2],
      ['all', 'Other.get', { lv: 1 }, undefined],
    ])
    // A change for an unknown key is announced but does not create a block.
    expect(cache.has('Other.get')).toBe(false)
  })

  it('are left out for muted keys', () => {
    const log = vi.spyOn(console, 'log').mockReturnValue(undefined)
    ;(globalThis as any).ignoreChange = ['User.getInfo']
    cache.update({ 'User.getInfo': { lv: 1 } })
    expect(cache.get('User.getInfo', 'lv')).toBe(2)
    expect(heard).toHaveLength(0)
    // One line in place of each notice left out: all, before and after. The change itself is
    // applied all the same.
    expect(log).toHaveBeenCalledTimes(3)
    log.mockRestore()
  })

  it('apply every key even if a listener fails, and report the failure then', () => {
    cache.onBeforeChange('User.getInfo', () => {
      throw new Error('listener')
    })
    cache.set('Other.get', { lv: 5 })
    // The failing listener belongs to the first key. Its merge still runs (1 + 1 = 2), and so does
    // the second key's (5 + 1 = 6); only then is the error thrown.
    expect(() => cache.update({ 'User.getInfo': { lv: 1 }, 'Other.get': { lv: 1 } })).toThrow('listener')
    expect([cache.get('User.getInfo', 'lv'), cache.get('Other.get', 'lv')]).toEqual([2, 6])
  })
})

it.each([1, 2])('shows what stands at a place of a list, which has %i records at first', (count) => {
  const own = new ServerCache()
  own.set('Rank.getList', {
    l: [
      { id: 1, name: 'Lin' },
      { id: 2, name: 'Mo' },
    ].slice(0, count),
  })
  const label = { text: '' }
  Binding.bindProperty({ data: own.get('Rank.getList') }, ['data', 'l', '0', 'name'], label, 'text')
  const texts = [{ '@d_id_@1': 1 }, { '@a': [{ id: 3, name: 'Yu' }] }, { '@d_id_@2': 1 }].map((l) => {
    own.update({ 'Rank.getList': { l } })
    return label.text
  })
  // The binding follows position 0, not a record. With one record, removing it leaves null until
  // Yu joins, and the last removal finds no id 2. With two, Mo moves up to position 0 and stays
  // there until removed, which brings Yu forward.
  expect(texts).toEqual(count === 1 ? [null, 'Yu', 'Yu'] : ['Mo', 'Mo', 'Yu'])
})

it('reads by path with defaults, and forgets all but the server list', () => {
  const own = new ServerCache()
  const stored: unknown[] = []
  own.onCache('User.getInfo', (block) => stored.push(block))
  own.set('User.getInfo', { i: { lv: null }, zero: 0 })
  own.set({ route: 'Server.getList' }, [1])
  own.set('game_user_id', 7)
  // The third piece of the key is ignored, so this reads the same block. Null counts as missing
  // and gives the default, while the 0 below is a value and stays.
  expect(own.get('User.getInfo.more', 'i.lv', 0)).toBe(0)
  expect(own.get('User.getInfo', 'x.lv', 4)).toBe(4)
  expect(own.get('User.getInfo', 'zero', 4)).toBe(0)
  own.reset()
  // The one call comes from `set`; `reset` tells nobody.
  expect(stored).toHaveLength(1)
  expect([own.has('User.getInfo'), own.has('game_user_id'), own.get('Server.getList')]).toEqual([
    false,
    false,
    [1],
  ])
})
