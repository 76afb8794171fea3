/*
 * Defines one set of tests for whichever seven-day event the caller describes. Before each test
 * the clock is put on the second day of a round in which nothing is done or claimed. The tests
 * play the server: `change` and the functions in `game.answers` write to the cache, and the panel
 * has to follow. `openPanel` opens it and gives the means to read its rows. The helpers are
 * returned, so that a caller can add tests of its own.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { pool } from '../../../../framework/runtime/pool'
import { ActivityManager } from '../../../core/activity/activityManager'
import { playAs, testClock } from '../../../core/testing'
import type { SevenDays } from '../../../models/tasks/sevenDays'
import type { SevenDayTaskRow } from '../../../shared/growth/rows/sevendayTask'
import { DAY } from '../../../shared/time'
import { boxNames, openBoxes, tapOn, testFeature } from '../../featureTest'
import { SevenDayRow } from './sevenDayRow'
import type { SevenDaysPanel } from './sevenDaysPanel'

/** Midnight of the player's zone. */
const START = 20_000 * DAY - 8 * 3600

/**
 * `claim` and `openBox` are the routes on which the requests are expected.
 */
interface Tried {
  event: SevenDays
  open: () => Promise<void>
  claim: string
  openBox: string
  rows: readonly SevenDayTaskRow[]
  /** The design of the round, if there is no table behind it. */
  design?: object
}

/** The same for newcomers and for everybody. */
export function testSevenDays({ event, open, claim, openBox, rows, design }: Tried) {
  const tables = ['sevenday_task', 'sevenday_task_box', 'activity', 'item', 'npc', 'open_level', 'goto']
  const game = testFeature(null, [], tables)
  const record = ({ id: cId }: { id: number }) => ({ cId, num: 0, award: 0 })
  // The panel opens on day 2 and on that day's first group, so these are the tasks it should list.
  // The table must have three of them there.
  const [first, second, third] = rows
    .filter(({ day, group }) => day === 2 && group === rows.find((row) => row.day === 2)!.group)
    .map(({ id }) => id) as [number, number, number]

  // The server's clock and the game's time move together in steps of 50 ms, so that timers
  // measured by either one agree.
  async function pass(ms: number): Promise<void> {
    for (let at = 0; at < ms; at += 50) {
      testClock.ms += 50
      await game.pass(50)
    }
  }

  beforeEach(async () => {
    // One hour into the second day.
    testClock.set(START + DAY + 3600)
    playAs({
      uId: 1,
      lv: 1,
      mlv: 1,
      fp: 0,
      zone: 8,
      nextDayTime: START + 2 * DAY,
      cards: {},
      moduleOff: '',
    } as never)
    const l = rows.map(record)
    const bl = [1, 2, 3, 4, 5, 6, 7].map((cId) => ({ cId, award: 0 }))
    // The round lasts eight days, one longer than there are days with tasks.
    cache.set('Activity.getList', {
      v: 1,
      l: [{ id: event.act, idx: 1, cId: 1, start: START, end: START + 8 * DAY, l, bl, boxActive: 0 }],
      dl: design && { activity: { [event.act]: [{ idx: 1, salt: 'one' }] } },
    })
    game.answers['ac.u'] = () => ({ conf: design })
    ActivityManager.initActMap()
    await game.pass(100)
    // Forgets the requests made while starting: the tests compare the whole list of what was sent.
    game.told.length = 0
  })

  async function openPanel() {
    await open()
    // Time for the panel to open and for its rows to come in.
    await pass(400)
    const panel = openBoxes().at(-1) as SevenDaysPanel
    // Sorted by `y`, since the order of the children need not be the order on the screen.
    const shown = () =>
      panel.grp.children
        .filter((child): child is SevenDayRow => child instanceof SevenDayRow)
        .toSorted((a, b) => a.y - b.y)
    return { panel, shown, ids: () => shown().map(({ cId }) => cId) }
  }
  // Sets one field of the entry in `l` that has this `cId`, and leaves the others as they are.
  const change = (cId: number, field: string, value: number) =>
    cache.update({ [event.block]: { l: { [`@f_cId_@${cId}`]: { [`@s.${field}`]: value } } } })

  test('the day that it is stands open, later ones are closed', async () => {
    const { panel, ids } = await openPanel()
    const states = [1, 2, 3, 7].map((day) => (panel as any)[`comp_day_${day}`].currentState)
    // Day 2 is chosen, day 1 can be tapped, and what lies ahead is closed.
    expect(states).toEqual(['up', 'down', 'disabled', 'disabled'])
    expect(ids()).toEqual([first, second, third])
    tapOn((panel as any).comp_day_1)
    await pass(200)
    expect(ids()[0]).toBe(rows[0]!.id)
  })

  test('progress leaves the rows where they are; a claim is paid once, and puts its task behind the others', async () => {
    const { shown, ids } = await openPanel()
    const before = shown()
    change(third, 'num', 1)
    await pass(100)
    expect(shown()).toEqual(before)
    change(first, 'num', 1e6)
    // Longer than the five seconds and the 100 ms on top that the limiter may wait, for an event
    // that is patient.
    await pass(5200)
    // The records change before the reply is returned, so the panel hears of the claim before the
    // awards arrive.
    game.answers[claim] = () => {
      change(first, 'award', 1)
      cache.update({ [event.boxBlock]: { '@s.boxActive': 40 } })
      return { awds: [{ propId: 175, num: 5 }] }
    }
    const { btn_get } = shown().find(({ cId }) => cId === first)!
    expect(btn_get.visible).toBe(true)
    tapOn(btn_get)
    // This tap comes while the first claim is under way; just one request may be sent.
    tapOn(btn_get)
    await pass(500)
    expect(game.told).toEqual([`${claim} {"tId":${first}}`])
    expect(ids()).toEqual([second, third, first])
  })

  test('a box opens when its points are there, the sixth shows what lies in it', async () => {
    const { panel } = await openPanel()
    const box = (at: number) => panel.list.getElementAt(at) as any
    // Index 5 is the sixth box, which is in the state `item` even without points.
    expect([box(0).currentState, box(5).currentState]).toEqual(['no', 'item'])
    cache.update({ [event.boxBlock]: { '@s.boxActive': 40 } })
    await pass(5200)
    expect(box(0).currentState).toBe('have')
    game.answers[openBox] = () => {
      cache.update({ [event.boxBlock]: { l: { '@f_cId_@1': { '@s.award': 1 } } } })
      return { awds: [{ propId: 102, num: 20 }] }
    }
    const { x, y } = box(0).toGlobal(30, 50)
    game.finger.tap(x, y)
    await pass(300)
    expect(game.told).toEqual([`${openBox} {"cId":1}`])
    expect(boxNames()).toContain('CommonRewardPanel')
    // 40 points are enough for the first box but not for the sixth, so nothing shines there yet.
    expect([box(0).currentState, box(5).img_ready.visible]).toEqual(['open', false])
    cache.update({ [event.boxBlock]: { '@s.boxActive': 1000 } })
    await pass(5200)
    expect(box(5).img_ready.visible).toBe(true)
  })

  test('it closes in the night in which its round leaves the list, and keeps no rows', async () => {
    const { shown } = await openPanel()
    // The pool is found by the row's class, which has to be taken from a row while there still is
    // one.
    const rows = pool(shown()[0]!.constructor as new () => SevenDayRow)
    cache.set('Activity.getList', { v: 2, l: [] })
    ActivityManager.initActMap()
    put('next_day_change')
    // No time passes after the event: the panel has to close, and empty the pool, within `put`
    // itself.
    expect([boxNames(), rows._total]).toEqual([[], []])
  })

  test('it closes with the event, and opens no more', async () => {
    await openPanel()
    // From the second day this leads past the end of the round; the 1100 ms after it give the
    // countdown time to notice.
    testClock.ms += 8 * DAY * 1000
    await pass(1100)
    expect(boxNames()).toEqual([])
    cache.set('Activity.getList', { v: 2, l: [] })
    await open()
    expect(boxNames()).toEqual([])
  })

  return { game, openPanel, change, pass, first }
}
