/*
 * Exercises the runtime helpers: time texts, waiting with a limit, records and lists, colours,
 * pools, singletons and controllers. Time masks run from a table of inputs and expected texts. The
 * controller cases share one list, to which the decorated classes add an entry when a method runs
 * and which is emptied after each case.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { pendingTimers } from '../../engine/time/timers'
import { arrays } from './arrays'
import { ColorValue, HSLA, RGBA } from './colour'
import { controller, createTryDecorator, notice } from './controllers'
import { put } from './events'
import { functions } from './functions'
import { numbers } from './numbers'
import { objects } from './objects'
import { pool } from './pool'
import { clearSingleton, singleton } from './singleton'
import { time } from './time'

describe('time', () => {
  // Columns are seconds left, mask, decimals and expected text. 3725 s is 1 h 2 min 5 s; without
  // hours in the mask it reads 62 minutes, while 125 s under 's' alone shows just the 5 left over.
  const cases: [number, string, number, string][] = [
    [3725, 'hh:mm:ss', 0, '01:02:05'],
    [3725, 'mm:ss', 0, '62:05'],
    [90061, 'hh:mm', 0, '25:01'],
    [90061, 'dd:hh:mm', 0, '01:01:01'],
    [125, 's', 0, '5'],
    [65.25, 'mm:ss', 1, '01:05.3'],
    [59.7, 'mm:ss', 0, '01:00'],
    [3600, 'hhh时', 0, '1时'],
    [-3, 'mm:ss', 0, '00:00'],
  ]
  it.each(cases)('%d s left by "%s" with %d decimals reads %s', (left, mask, digits, text) => {
    expect(time.leftCountdown(left, mask, digits)).toBe(text)
  })

  it('formats dates by mask', () => {
    const date = new Date(2021, 0, 3, 13, 5, 9, 7)
    expect(time.format(date)).toBe('2021-01-03 13:05:09')
    // By ISO rules 3 January 2021 still belongs to week 53 and Sunday is day 7, which W and N
    // show; the quoted 'day' is copied as it stands.
    expect(time.format(date, "dddd d S mmm yy, h:M TT l L 'day' W N")).toBe(
      'Sunday 3 rd Jan 21, 1:5 PM 007 00 day 53 7',
    )
    expect(time.format(Date.UTC(2020, 1, 29, 0, 0, 1), 'isoUtcDateTime')).toBe('2020-02-29T00:00:01Z')
  })
})

it('waits for an answer only so long, and no longer than for the answer', async () => {
  expect(await functions.within(Promise.resolve(5), 9000)).toBe(5)
  // The answer came first, so the timer of the 9000 ms limit must be gone already.
  expect(pendingTimers()).toEqual([])
  // This promise never settles, so the limit ends the wait with undefined.
  expect(await functions.within(new Promise(() => {}), 1)).toBeUndefined()
})

describe('records and lists', () => {
  it('reads by path, own fields and getters, but nothing that all objects share', () => {
    class Named {
      /**
       * The getter sits on the prototype of Named and is no own field; it can be read because
       * Object.prototype has no such name.
       */
      get lv() {
        return 4
      }
    }
    const record = { i: { lv: null, 'a.b': 2 }, list: [{ id: 3 }], own: new Named() }
    const read = (path: string | number) => objects.getValue(record, path, 'none')
    // 'i.lv' holds null and so gives the default, as does 'constructor', which the record only
    // inherits.
    expect(['i.lv', 'list.0.id', 'own.lv', 'constructor', 'x.y', 5].map(read)).toEqual([
      'none',
      3,
      4,
      'none',
      'none',
      'none',
    ])
    expect(objects.getValue(record.i, 'a.b')).toBe(2)
  })

  it('compares and copies by content', () => {
    const record = { a: [1, { b: null }], c: undefined }
    const copy = objects.deepClone(record)
    expect([objects.isMatch(record, copy), copy.a === record.a]).toEqual([true, false])
    // Both have one field holding undefined, so only the names tell them apart.
    expect(objects.isMatch({ a: undefined }, { b: undefined })).toBe(false)
    expect(objects.isMatch([], {})).toBe(false)
  })

  it('reads queries with escapes, also broken ones', () => {
    // 'c' has no '=' and gets an empty text; '=x' has no name and is dropped, as is __proto__.
    expect(objects.query2obj('?a=%E5%89%91&b=50%&c&=x&__proto__=1')).toEqual({ a: '剑', b: '50%', c: '' })
  })

  it('searches, compares and changes lists', () => {
    const byNumber = (a: number, b: number) => a - b
    // 3 would go in at index 1, and -1 - 1 = -2 marks it as absent, since a found index is 0 or
    // more.
    expect([arrays.binarySearch([1, 5], 3, byNumber), arrays.binarySearch([1, 5], 5, byNumber)]).toEqual([
      -2, 1,
    ])
    // The result is the index 1, not the item 2.
    expect(arrays.findFirst([1, 2, 3], (n) => n > 1)).toBe(1)
    expect(arrays.delta([1, 2, 4], [2, 3], byNumber)).toEqual({ removed: [1, 4], added: [3] })
    expect(arrays.distinct([{ id: 1 }, { id: 1 }, { id: 2 }], (each) => each.id)).toHaveLength(2)
    expect([arrays.range(3), arrays.range(5, 2)]).toEqual([
      [0, 1, 2],
      [2, 3, 4],
    ])
    expect(numbers.countToArray(3, 0)).toEqual([3, 2, 1])
    const list = [1, 2, 3, 2]
    // The move gives [2, 3, 1, 2]; the removal then takes out both 2s.
    arrays.move(list, 0, 2)
    expect(arrays.remove(list, (n: number) => n === 2)).toBe(true)
    expect(list).toEqual([3, 1])
  })
})

it('colours clamp, parse and convert', () => {
  const rgba = ({ rgba: { r, g, b, a } }: ColorValue) => [r, g, b, a]
  // Channels are held within 0 to 255 and lose their fraction: 300 gives 255, -5 gives 0 and 12.7
  // gives 12.
  expect(rgba(new ColorValue(new RGBA(300, -5, 12.7, 255)))).toEqual([255, 0, 12, 255])
  expect(rgba(ColorValue.fromHex('#12345678'))).toEqual([18, 52, 86, 120])
  expect(rgba(ColorValue.fromHex('#1234'))).toEqual([255, 0, 0, 255])
  // Full saturation at lightness 0.25 puts green at 0.5 * 255 = 127.5, rounded to 128.
  expect(rgba(ColorValue.fromHSLA(new HSLA(120, 1, 0.25, 1)))).toEqual([0, 128, 0, 255])
  // The highest contrast ratio there is: (1 + 0.05) / (0 + 0.05) = 21.
  expect(ColorValue.fromHex('#ffffff').getContrast(ColorValue.fromHex('#000000'))).toBeCloseTo(21)
})

describe('shared objects', () => {
  class Thing {
    /**
     * Field initialisers give each object mocks of its own, so calls are counted per object.
     */
    init = vi.fn()
    dispose = vi.fn()
  }
  it('a pool hands the same object out again', () => {
    const things = pool(Thing)
    const [first, second] = [things.get(1), things.get()]
    things.recycle(first)
    // Free objects are held in a set, so recycling twice still hands the object out once, and the
    // last get has to make a third.
    things.recycle(first)
    expect(things.get(2)).toBe(first)
    expect(first.init.mock.calls).toEqual([[1], [2]])
    expect(things.get()).not.toBe(second)
    expect(things.used()).toHaveLength(3)
  })

  it('a singleton is one for each class and suffix', () => {
    class Other extends Thing {}
    const thing = singleton(Thing)
    expect(singleton(Thing)).toBe(thing)
    // A size of 3 proves that suffix and subclass each lead to an instance of their own.
    expect(new Set([thing, singleton(Thing, 'x'), singleton(Other)]).size).toBe(3)
    clearSingleton()
    expect(thing.dispose).toHaveBeenCalled()
    expect(singleton(Thing)).not.toBe(thing)
  })
})

describe('controllers', () => {
  const calls: unknown[][] = []
  const failed = vi.fn()
  // Emptied in place, because the classes below write to this same array.
  afterEach(() => calls.splice(0))

  // With true, methods answer under their own names; the mail controller goes without it, and
  // there only the method marked by notice answers.
  @controller('guild', true)
  class Guild {
    private name = 'own'
    back(...args: unknown[]) {
      calls.push([this.name, ...args])
    }
    _hidden() {
      calls.push(['hidden'])
    }
  }

  @controller('mail')
  class Mail {
    @notice('open')
    show(id: number) {
      calls.push([id])
    }
    close() {
      calls.push(['close'])
    }
    @createTryDecorator(failed)
    async load(fails: boolean) {
      if (fails) throw new Error('load')
      return this instanceof Mail
    }
  }

  it('answer events of their name, each with its own choice of methods', () => {
    expect(Guild).toBeTypeOf('function')
    for (const event of [
      'guild.back',
      'guild._hidden',
      'guild.constructor',
      'mail.open',
      'mail.close',
      'gone.back',
      'guild',
    ])
      put(event, 1)
    // Underscore names, the constructor, the unmarked close, an unknown controller and an event
    // without a method are passed over without an error.
    expect(calls).toEqual([['own', 1], [1]])
  })

  it('a guarded method hands its failure over and stays bound', async () => {
    // Taken off its instance, load would lose its receiver unless bound; it returns whether this
    // is a Mail, so true proves the binding.
    const { load } = new Mail()
    expect([await load(false), await load(true)]).toEqual([true, undefined])
    expect(failed).toHaveBeenCalledTimes(1)
  })
})
