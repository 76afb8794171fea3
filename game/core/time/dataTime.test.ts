/*
 * Checks how DataTime reads texts, finds the edges of units, adds amounts, measures differences
 * and writes itself out. Expected moments are local wall-clock texts, so the results depend on the
 * time zone set before the tests run. The tables hold only plain values; the moments are built
 * inside the tests, when the zone is already in place.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { DataTime } from './dataTime'

const zone = process.env.TZ
beforeAll(() => {
  process.env.TZ = 'Asia/Shanghai'
})
afterAll(() => {
  process.env.TZ = zone
})

const full = 'YYYY-MM-DD HH:mm:ss.SSS'
const show = (value: DataTime) => value.format(full)

describe('reading', () => {
  // Digits after the dot count milliseconds, so .5 gives 5 ms. A closing Z means UTC, so 10:20:30
  // becomes 18:20:30 in Shanghai.
  test.each([
    ['2021-3-4', '2021-03-04 00:00:00.000'],
    ['2021-03', '2021-03-01 00:00:00.000'],
    ['20210304', '2021-03-04 00:00:00.000'],
    ['2021-03-04 10:20:30.5', '2021-03-04 10:20:30.005'],
    ['2021-03-04T10:20:30Z', '2021-03-04 18:20:30.000'],
  ])('%s', (text, moment) => {
    expect(show(new DataTime(text))).toBe(moment)
  })

  // On the half-day clock 12:30 am is 00:30 and 12:30 pm stays 12:30. A text that ends before its
  // template leaves the day at 1.
  test.each([
    ['2021-03-04 10:20', 'YYYY-MM-DD HH:mm', '2021-03-04 10:20'],
    ['04/03/2021', 'DD/MM/YYYY', '2021-03-04 00:00'],
    ['2021-03-04 12:30 am', 'YYYY-MM-DD hh:mm a', '2021-03-04 00:30'],
    ['2021-03-04 12:30 pm', 'YYYY-MM-DD hh:mm a', '2021-03-04 12:30'],
    ['day 4, 2021 Mar', '[day] D, YYYY MMM', '2021-03-04 00:00'],
    ['2021-03', 'YYYY-MM-DD', '2021-03-01 00:00'],
  ])('%s as %s', (text, template, moment) => {
    expect(new DataTime(text, template).format('YYYY-MM-DD HH:mm')).toBe(moment)
  })

  test('nonsense and nothing stay invalid', () => {
    for (const value of [new DataTime('soon'), new DataTime(null)]) {
      expect([value.isValid(), value.add(1, 'day').endOf('month').isValid()]).toEqual([false, false])
      expect(value.format('MMM D')).toBe('Invalid Date')
      expect([value.diff(0), value.fromNow(), JSON.stringify(value)]).toEqual([NaN, '', '"Invalid Date"'])
    }
  })
})

// 1 March 2021 is a Monday, so its week starts on a Sunday in February. An unknown unit such as
// century changes nothing.
test.each([
  ['2024-02-15', 'endOf', 'month', '2024-02-29 23:59:59.999'],
  ['2021-03-01', 'startOf', 'week', '2021-02-28 00:00:00.000'],
  ['2021-12-31', 'endOf', 'weeks', '2022-01-01 23:59:59.999'],
  ['2021-03-04 10:20:30', 'endOf', 'h', '2021-03-04 10:59:59.999'],
  ['2021-03-04 10:20:30', 'startOf', 'y', '2021-01-01 00:00:00.000'],
  ['2021-03-04 10:20:30', 'startOf', 'century', '2021-03-04 10:20:30.000'],
] as const)('%s %s %s', (from, side, unit, moment) => {
  expect(show(new DataTime(from)[side](unit))).toBe(moment)
})

test.each([
  ['2021-01-31', 1, 'month', '2021-02-28'],
  ['2021-03-31', -1, 'M', '2021-02-28'],
  ['2024-02-29', 1, 'year', '2025-02-28'],
  ['2021-12-30', 3, 'Days', '2022-01-02'],
  ['2021-12-30', 2, 'w', '2022-01-13'],
  ['2021-12-30', 25, 'hours', '2021-12-31'],
])('%s and %i %s', (from, amount, unit, day) => {
  expect(new DataTime(from).add(amount, unit).format('YYYY-MM-DD')).toBe(day)
})

test('differences count real months and whole days', () => {
  const at = (text: string) => new DataTime(text)
  expect(at('2021-03-04 10:00:00').diff('2021-03-04 09:59:59.999', 's')).toBe(0)
  expect(at('2021-03-04 10:00:00').diff('2021-03-04 09:59:59.999', 's', true)).toBe(0.001)
  // One month before 28 February is 28 January; the 31st lies 3 of 31 days after that, so 1 − 3/31
  // is cut to 0.
  expect(at('2021-02-28').diff('2021-01-31', 'month')).toBe(0)
  expect(at('2021-03-15').diff('2021-02-01', 'month', true)).toBeCloseTo(1 + 14 / 31, 5)
  expect(at('2022-02-01').diff('2020-02-01', 'year')).toBe(2)
  // Berlin's clocks went forward on 28 March 2021, so that day has 23 hours and must still count
  // as one.
  process.env.TZ = 'Europe/Berlin'
  expect(at('2021-03-29').diff('2021-03-28', 'day', true)).toBe(1)
  process.env.TZ = 'Asia/Shanghai'
})

test('texts in both languages', () => {
  const sunday = new DataTime('2021-03-07 13:05:00')
  expect(sunday.format('[Today is] dddd, MMM D, hh a Z')).toBe('Today is Sunday, Mar 7, 01 pm +08:00')
  expect(new DataTime('2021-03-07').format('h A YY')).toBe('12 AM 21')
  const here = sunday.locale('cn')
  expect([here.format('MMM dd ddd dddd'), here.add(1, 'month').format('MMMM')]).toEqual([
    '3月 日 周日 星期日',
    '四月',
  ])
  // 45 minutes exceed the limit of 44 and become an hour, 26 hours exceed 21 and become a day, and
  // 800 days are about 2.2 years, rounded up to 3.
  const ahead = [30, -100, -45 * 60, -26 * 3600, 40 * 86_400, -800 * 86_400].map((seconds) =>
    here.add(seconds, 's').from(here),
  )
  expect(ahead).toEqual(['几秒内', '2 分钟前', '1 小时前', '1 天前', '1 个月内', '3 年前'])
  expect(here.to(here.add(3, 'hour'))).toBe('3 小时内')
  expect(here.from(here.add(3, 'hour'), true)).toBe('3 小时')
})
