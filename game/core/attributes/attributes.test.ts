/*
 * Pins down the arithmetic of attributes: how power is weighed and rounded, how a set sums records
 * and bonuses, which rows it shows and how values are written. The expected numbers come from the
 * shared weights, such as 4 for each `atk` and 0.25 for each `hp`.
 */
import { expect, test } from 'vitest'
import { propertyKeys } from '../../shared/power'
import { calcListPower, calcPower } from './power'
import { formatPropertyValue } from './propertyRows'
import { calcDataPower, PropertySet } from './propertySet'

test('power weighs all attributes and is cut only at the end', () => {
  const ones = Object.fromEntries(propertyKeys.map((key) => [key, 1]))
  expect([new PropertySet(ones).navitePower, calcDataPower(ones), calcDataPower(null)]).toEqual([
    164.25, 164, 0,
  ])
  const weak = new PropertySet({ hp: 3 })
  expect([weak.power, weak.navitePower, calcPower({ getValue: () => null })]).toEqual([0, 0.75, 0])
  // A `val` of 0 gives way to `num`, so `atk` counts 2, while `def` takes its `val` of 1 and not
  // 9; `toString` is no attribute and adds nothing.
  const rows = [
    { key: 'atk', val: 0, num: 2 },
    { key: 'def', val: 1, num: 9 },
    { key: 'toString', num: 5 },
  ]
  expect(calcListPower([...rows, { hp: 2, tAtk: 1, speed: 7 }], false)).toBe(8 + 5 + 0.5 + 50)
})

test('bonuses raise the sum, and their own share as well', () => {
  const set = new PropertySet()
  const parts = () =>
    [set, set.getBaseProperty(), set.getMasterProperty()].map((part) => part?.getValue('atk'))
  set.setProperty({ atk: 100 })
  expect(parts()).toEqual([100, undefined, undefined])
  // The total grows by (100 + 20) * 1.1 = 132. The first 100 came without a bonus, so the base set
  // holds just the second.
  set.setProperty({ atk: 100 }, 1, false, { atk: 20, atkPer: 10 })
  expect(parts()).toEqual([232, 100, 34])
  // An empty bonus still counts as one, but a record of zeros changes none of the three sums.
  set.setProperty({ atk: 0 }, 1, false, {})
  expect([parts(), set.getBasePropertyPower(), set.getMasterPropertyPower()]).toEqual([
    [232, 100, 34],
    400,
    136,
  ])
})

test('exact sums have none of the errors of binary fractions', () => {
  const sum = (exact: boolean) => {
    const set = new PropertySet()
    set.setProperty({ atk: 100 }, 1.15, exact)
    set.setPropertyWPer({ atkper: 100 }, 1.15, exact)
    return [set.getValue('atk'), set.getValue('atkper')]
  }
  // In binary 100 * 1.15 falls just short of 115. `setProperty` cuts that to 114, whereas
  // `setPropertyWPer` cuts only exact products and keeps the fraction.
  expect([sum(false), sum(true)]).toEqual([
    [114, 114.99999999999999],
    [115, 115],
  ])
})

test('models are asked for what they do not hold themselves', () => {
  // `def` is the model's own field and is read directly; its `getValue` would have given null.
  const model = { def: 3, getValue: (key: string) => (key === 'atk' ? 5 : null) }
  expect(new PropertySet(model).getPropertys()).toEqual([
    { key: 'atk', num: 5 },
    { key: 'def', num: 3 },
  ])
})

test('rows are those with a value, or exactly the listed ones, in one order for all', () => {
  const set = new PropertySet({ hp: 5, id: 9, atk: 0 })
  set.setPropertyWPer({ hpper: 20 })
  expect(set.getPropertys()).toEqual([{ key: 'hp', num: 5 }])
  expect(set.getPropertys(0xff, ['atk'])).toEqual([{ key: 'atk', num: 0, opts: { textColor: 0xff } }])
  expect(set.getPropertysWPer().map(({ key }) => key)).toEqual(['hp', 'hpper'])
  // The empty list is filled in the record's order, hp before atk, while the rows keep the common
  // order. `id` is no attribute and is left out.
  const wanted: string[] = []
  expect([set.getNeedProperties(wanted), wanted]).toEqual([
    [
      { key: 'atk', num: undefined },
      { key: 'hp', num: 5 },
    ],
    ['hp', 'atk'],
  ])
})

test('a set comes back from the pool empty, and only once', () => {
  const set = new PropertySet({ atk: 1 })
  set.setProperty({ atk: 1 }, 1, false, { atk: 1 })
  PropertySet.recyle(set)
  PropertySet.recyle(set)
  // Recycling also returned the base and bonus sets, with `set` last and so first out. Had the
  // second call pushed it again, it would come out twice and the four would not differ.
  const taken = [0, 1, 2, 3].map(() => PropertySet.create())
  expect([new Set(taken).size, taken[0], set.getNeedProperties(), set.getBaseProperty()]).toEqual([
    4,
    set,
    [],
    null,
  ])
  expect(taken.every((each) => each.power === 0)).toBe(true)
})

// Percent attributes hold tenths, so 55 is 5.50%. `critHurt` adds 1000 first, making 500 into
// 150%, unless raw or shown as hundredths of a percent.
test.each<[string, Parameters<typeof formatPropertyValue>]>([
  ['5%', [50, false, 'perCrit']],
  ['5.50%', [55, false, 'perCrit']],
  ['150%', [500, false, 'critHurt']],
  ['100%', [0, false, 'critHurt']],
  ['50%', [500, false, 'critHurt', true]],
  ['1234', [1234, false, 'atk']],
  ['12.34%', [1234, true, 'critHurt']],
])('%s is shown for %j', (shown, args) => {
  expect(formatPropertyValue(...args)).toBe(shown)
})
