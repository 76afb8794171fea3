/*
 * Plays random sequences of handler-like writes on tracked data and on a plain twin, and expects
 * both to agree after each step: through a reader's copy, through JSON kept until a watcher hears
 * of a write, and in the data behind the proxy. The same deeds show that a failed action under
 * `wholly` is taken back. Fixed examples then cover maps, what wakes a reader, searches in lists
 * and `__proto__`.
 */
import fc from 'fast-check'
import { expect, test } from 'vitest'
import { plain, readFor, TrackedMap, TrackedSet, tracked, watchedBy, wholly } from './tracked'

interface Item {
  cId: number
  num: number
  tags?: string[]
}

/**
 * Makes new data on each call: `tracked` writes through to the object it is given, so hero and
 * model must not share one.
 */
const start = () => ({
  name: '林',
  lv: 3,
  bag: [
    { cId: 1, num: 1 },
    { cId: 2, num: 2, tags: ['a'] },
  ] as Item[],
  worn: { hat: 0 } as Record<string, number>,
})
type Hero = ReturnType<typeof start>

/** Whatever handlers do with plain data. */
const deeds: ((hero: Hero, n: number) => unknown)[] = [
  (hero, n) => (hero.lv += n),
  (hero, n) => hero.bag.push({ cId: n, num: n }),
  (hero, n) => hero.bag.splice(n % 3, 1 + (n % 2)),
  (hero) => hero.bag.sort((a, b) => b.num - a.num),
  (hero, n) => (hero.bag = hero.bag.filter((item) => item.cId !== n)),
  (hero) => hero.bag.reverse(),
  (hero, n) => hero.bag[0] && (hero.bag[0].num = n),
  (hero, n) => hero.bag.at(-1)?.tags?.push(String(n)),
  (hero, n) => (hero.worn[`slot${n}`] = n),
  (hero) => delete hero.worn.hat,
  (hero, n) => Object.assign(hero, { name: String(n), worn: { hat: n } }),
  (hero) => (hero.bag.length = 0),
]
const program = fc.array(fc.tuple(fc.constantFrom(...deeds), fc.integer({ min: 0, max: 5 })), {
  maxLength: 12,
})

test('data in the world behaves as plain data does, and a reader hears of every change', () => {
  fc.assert(
    fc.property(program, (steps) => {
      const [hero, model] = [tracked(start()), start()]
      let written = true
      let seen: Hero | undefined
      const reader = { written: () => (written = true) }
      let text: string | undefined
      const watcher = { written: () => (text = undefined) }
      for (const [deed, n] of steps) {
        deed(hero, n)
        deed(model, n)
        // Reads again only when told, so a write that went unheard would leave `seen` out of date
        // and fail below.
        if (written) {
          written = false
          seen = readFor(reader, () => hero)
        }
        text ??= JSON.stringify(watchedBy(watcher, hero))
        expect(JSON.parse(text)).toEqual(model)
        expect(seen).toEqual(model)
        expect(plain(hero)).toEqual(model)
        // A proxy cannot be cloned, so this fails if a deed such as the filter left one inside the
        // data.
        expect(structuredClone(plain(hero))).toEqual(model)
      }
    }),
  )
})

test('an action that fails leaves everything as it was', () => {
  fc.assert(
    fc.property(program, program, (before, steps) => {
      const hero = tracked(start())
      for (const [deed, n] of before) deed(hero, n)
      const former = JSON.stringify(hero)
      const act = () => {
        for (const [deed, n] of steps) deed(hero, n)
        throw new Error('refused')
      }
      expect(() => wholly(act)).toThrow('refused')
      // Compared as data, not text: a field that was deleted and put back may now stand behind the
      // others.
      expect(JSON.parse(JSON.stringify(hero))).toEqual(JSON.parse(former))
    }),
  )
})

test('who comes into the world by a failed action is not there', () => {
  const heroes = new TrackedMap<number, Hero>().set(1, start())
  const act = () => {
    heroes.set(2, start())
    heroes.get(2)!.lv = 9
    heroes.delete(1)
    throw new Error('refused')
  }
  expect(() => wholly(act)).toThrow('refused')
  expect([...heroes.keys()]).toEqual([1])
})

test('a reader hears of what it read, once, and of nothing else', () => {
  const [hero, online] = [tracked(start()), new TrackedSet<number>()]
  const heard: string[] = []
  const reader = { written: () => heard.push('written') }
  const read = () => readFor(reader, () => [hero.lv, hero.bag[1], online.has(7)] as const)
  expect(read()).toEqual([3, { cId: 2, num: 2, tags: ['a'] }, false])
  hero.name = '王'
  hero.worn.hat = 1
  online.add(8)
  expect(heard).toEqual([])
  hero.bag[1]!.tags!.push('b')
  // The first push dropped the reader from these tags, so this one finds nobody to tell.
  hero.bag[1]!.tags!.push('c')
  expect(heard).toEqual(['written'])
  read()
  online.add(7)
  expect(heard).toEqual(['written', 'written'])
})

test('a thing put into a list is found there', () => {
  const { bag } = tracked(start())
  const item = { cId: 9, num: 1 }
  bag.push(item)
  // The list holds `item` itself, and the proxy `bag[2]` is unwrapped before the search. The last
  // object only looks like the first entry, hence -1.
  expect([bag.indexOf(item), bag.includes(bag[2]!), bag.indexOf({ cId: 1, num: 1 })]).toEqual([2, true, -1])
})

test('a field that a request names leads to no prototype, which all data would share', () => {
  const parts = tracked<Record<string, object>>({ arena: { num: 1 } })
  const name = '__proto__'
  expect(parts[name]).toBeUndefined()
  // `JSON.parse` makes `__proto__` an ordinary own field, which `Object.assign` then tries to set;
  // the proxy refuses and that throws.
  expect(() => Object.assign(parts, JSON.parse('{"__proto__":{"num":9}}'))).toThrow()
  expect([plain({ num: 2 }), plain(parts)]).toEqual([{ num: 2 }, { arena: { num: 1 } }])
})
