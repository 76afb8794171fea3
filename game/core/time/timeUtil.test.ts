/*
 * Runs the game clock, the day boundary, weekly schedules and the Chinese time texts against a
 * clock set by hand. Results hang on two inputs: the server second given to `testClock` and the
 * device zone in `process.env.TZ`. Moments are written at +08:00, the servers' default offset, so
 * that one instant can be read from several device zones.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { on } from '../../../framework/runtime/events'
import { setOpsType } from '../session/accountFlags'
import { playAs, testClock, useTexts } from '../testing'
import { TimeUtil } from './timeUtil'

const zones = process.env.TZ
/**
 * The texts carry their own offset, so the result does not move with `process.env.TZ`.
 */
const at = (text: string) => Date.parse(text) / 1000

beforeAll(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  useTexts()
})
// The zone holds for the whole process and the schedule tests change it, so each test starts again
// from one that agrees with the servers' UTC+8.
beforeEach(() => {
  process.env.TZ = 'Asia/Shanghai'
})
afterAll(() => {
  process.env.TZ = zones
})

test('the clock goes on from what the server said, far beyond 2038', () => {
  const told = vi.fn()
  on('server_time_change', told)
  // Only the local time that passes after `set` counts: 5000 is merely where it starts, and 3200
  // ms later the server is 3.2 seconds on.
  testClock.ms = 5000
  testClock.set(5_000_000_000)
  testClock.ms += 3200
  expect([TimeUtil.getNow(), TimeUtil.getNow(false)]).toEqual([5_000_000_003, 5_000_000_003_200])
  expect([TimeUtil.isOver(5_000_000_003), TimeUtil.leftSeconds(5_000_000_013)]).toEqual([true, 10])
  expect(told).toHaveBeenCalledTimes(1)
})

test('a game day lasts until the server ends it', () => {
  const end = at('2026-03-05T05:00+08:00')
  playAs({ nextDayTime: end })
  // The second `end` itself still belongs to the old day. The start moves on by 86,400 only at
  // `end + 1`, where the clock stays for the checks below.
  const starts = [-1, 0, 1].map((seconds) => {
    testClock.set(end + seconds)
    return TimeUtil.dayStart() - end
  })
  expect(starts).toEqual([-86_400, -86_400, 0])
  expect([TimeUtil.isToday(end), TimeUtil.isToday(end + 86_400)]).toEqual([true, false])
  // With this type the day starts at the server's midnight instead of 05:00.
  setOpsType(1)
  expect(TimeUtil.dayStart()).toBe(at('2026-03-05T00:00+08:00'))
  setOpsType(0)
})

describe('schedules', () => {
  // 20:30 at UTC+8 is 12:30 UTC, so 7:30 in New York (UTC-5 that Monday) and 1:30 on Tuesday in
  // Auckland (UTC+13), where the weekdays move along.
  test.each([
    ['Asia/Shanghai', '周一20:30', '周一至周三的20:30-22:00', '周一20:30-22:00', '20', false],
    ['UTC', '周一12:30', '周一至周三的12:30-14:00', '周一12:30-14:00', '12', false],
    ['America/New_York', '周一7:30', '周一至周三的7:30-9:00', '周一7:30-9:00', '07', false],
    ['Pacific/Auckland', '周二1:30', '周二至周四的1:30-3:00', '周二1:30-3:00', '01', false],
    ['Asia/Tokyo', '周一21:30', '周一至周三的21:30-23:00', '周一21:30-23:00', '21', false],
  ])('are read in %s', (zone, once, days, hours, hour, nextDay) => {
    process.env.TZ = zone
    testClock.set(at('2026-03-04T12:00+08:00'))
    expect(TimeUtil.getWeekRange(1, 20, 30)).toBe(once)
    expect(TimeUtil.getWeekRange(1, 20, 30, 3, 22, 0)).toBe(days)
    expect(TimeUtil.getWeekRange(1, 20, 30, 1, 22, 0)).toBe(hours)
    expect(TimeUtil.getTime(20, 0).hour).toBe(hour)
    expect(TimeUtil.getActivityTime(20, 0, 22, 0).nextDay).toBe(nextDay)
    const server = TimeUtil.getServerDate()
    expect([server.getHours(), TimeUtil.getLocaleDate(server.getTime()).getTime() / 1000]).toEqual([
      12,
      TimeUtil.getNow(),
    ])
  })

  test('stand in the week of the device, also where the server has begun the next', () => {
    process.env.TZ = 'America/New_York'
    // Sunday 02:00 at the server is Saturday the 7th, 13:00, in New York. Weeks begin on Sunday
    // here, so Monday is the 2nd there and the 9th in Shanghai.
    testClock.set(at('2026-03-08T02:00+08:00'))
    expect(TimeUtil.getTime(20, 0)).toEqual({ date: 2, day: 1, hour: '07', minute: '00' })
    process.env.TZ = 'Asia/Shanghai'
    expect(TimeUtil.getTime(20, 30)).toEqual({ date: 9, day: 1, hour: '20', minute: '30' })
  })

  test('name the days of a refresh, and the next day for a range over midnight', () => {
    testClock.set(at('2026-03-04T12:00+08:00'))
    // A run of five becomes a range, while gaps or a mere pair give a list.
    expect(
      [
        [1, 2, 3, 4, 5],
        [1, 3, 5],
        [6, 7],
      ].map((days) => TimeUtil.wbTime(days, 5)),
    ).toEqual(['周一到周五刷新', '周一、三、五刷新', '周六、日刷新'])
    expect(TimeUtil.getActivityTime(20, 0, 24, 0)).toMatchObject({ nextDay: true, endHour: '00' })
  })
})

test('durations and ages', () => {
  // Two units are shown by default and the rest is dropped: 3725 seconds are 1 h 2 min 5 s and
  // read 1时2分. In the last case 3599.7 goes up to 3600 and carries into the hour.
  const texts = [
    ...[0, 59, 3600, 3725, 86_400].map((seconds) => TimeUtil.timeSecFormat(seconds)),
    TimeUtil.timeSecFormat(3725, 1),
    TimeUtil.timeSecFormat(3725, 2, { changeCN: true }),
    TimeUtil.timeHourFormat(90_061),
    TimeUtil.lotteryTime(3725.5, 'mm:ss', 1),
    TimeUtil.lotteryTime(3599.7),
  ]
  expect(texts).toEqual([
    '0秒',
    '59秒',
    '1时0分',
    '1时2分',
    '1天0时',
    '1时',
    '1小时2分钟',
    '25时1分1秒',
    '02:05.5',
    '01:00:00',
  ])
  testClock.set(at('2026-03-04T12:00+08:00'))
  const ago = [59, 60, 3600, 86_400].map((seconds) => TimeUtil.getNow() - seconds)
  // `map` passes the bare functions, so they must work without `this` and bear an index as second
  // argument.
  expect(ago.map(TimeUtil.timestampFormat)).toEqual(['刚刚', '1分钟前', '1小时前', '1天前'])
  expect(ago.map(TimeUtil.recordTime)).toEqual(['0分钟59秒前', '1分钟0秒前', '1小时0分钟前', '1天0小时前'])
})

test('moments in all forms', () => {
  const moment = at('2026-03-04T05:06:07+08:00')
  const kinds = ['MOUTH', 'HOURS', 'ACT_TIME2', 'ALL_CN_DHMS', 'CN-HMS', 'LOG', 'DATE'] as const
  expect(kinds.map((kind) => TimeUtil.timeStamp(moment, kind))).toEqual([
    '2026-03',
    '2026-03-04 05时',
    '03月04日05时06分',
    '04天05时06分07秒',
    '2026年03月04日05:06',
    '2026/03/04 05:06',
    '20260304',
  ])
  testClock.set(moment)
  expect([TimeUtil.isToday2('20260304'), TimeUtil.nowDay()]).toEqual([true, '2026-03-04'])
})
