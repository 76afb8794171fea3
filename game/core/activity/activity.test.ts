/*
 * Checks how the activity list in the cache becomes running rounds, messages to followers, timers
 * and fetched designs. Tests put a list under listKey with receive, let ActivityManager take it
 * over with initActMap, then patch the cache or move the faked time. Followers write to heard, and
 * requests end in the spy ask, which answers with whatever reply holds. Followers outlive a test
 * unless disposed, so each test disposes its own handles.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { pendingTimers } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { getLocaleType } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { NetError } from '../../../framework/net/netError'
import { getSocket } from '../../../framework/net/socket'
import { getLocalStorage } from '../../../framework/runtime/storage'
import type { ActivityRecord } from '../../shared/userRecord'
import { ActListVersion } from '../session/actListVersion'
import { changePlayer, setTable } from '../testing'
import { setServerTime } from '../time/serverClock'
import { checkRes, getKnightOrderConfig, getTombConfig } from './activityConfigs'
import { findActivity } from './activityList'
import { ActivityManager } from './activityManager'

// Vitest lifts these calls above the imports, so the real network modules are not loaded.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

const now = 1_800_000_000
const listKey = 'Activity.getList'
const ask = vi.spyOn(getSocket(), 'request')
const sent = () => ask.mock.calls.map(([call]) => call as { route: string; p: any })
/**
 * An Error makes the request fail, anything else is its answer. It is read at the time of the
 * request and not reset between tests, so a test sets it before it expects one.
 */
let reply: object | Error = {}
const heard: string[] = []
const note =
  (name: string) =>
  (...fields: string[]) =>
    void heard.push([name, ...fields].join(' '))

// Once for the whole file; what the tests leave behind is cleared in afterEach.
ActivityManager.initialize()

type TestRound = ActivityRecord & Record<string, unknown>

/**
 * By default a round in the middle of its run: begun 100 seconds ago, 100 seconds from its end and
 * 200 from its awardEnd.
 */
const round = (id: string, more: object = {}): TestRound => ({
  id,
  idx: 1,
  cId: 1,
  start: now - 100,
  end: now + 100,
  awardEnd: now + 200,
  ...more,
})

/** As the server sends it; every list has records of its own. */
function receive(l: TestRound[], v = 1, dl = {}): void {
  // Cloned so that patches to the cached list cannot reach records such as first and second, which
  // tests use again for later lists.
  cache.set(listKey, structuredClone({ l, v, dl }))
}

beforeEach(() => {
  vi.useFakeTimers()
  // The clock follows the faked Date, so advancing the timers by 50,000 ms also moves the server's
  // time on by 50 seconds.
  setClock(() => Date.now())
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  ask.mockReset().mockImplementation(async () => {
    if (reply instanceof Error) throw reply
    return reply as any
  })
  // Comes after the clock is replaced, so that now is set against the faked time.
  setServerTime(now)
  heard.length = 0
})

afterEach(() => {
  changePlayer()
  cache.reset()
  // Runs after the player and the cache are reset: a timeout still pending here would belong to a
  // finished test and could fire into the next.
  expect(pendingTimers().filter(({ kind }) => kind === 'timeout')).toEqual([])
})

test('of several rounds the one that runs counts', () => {
  // The first tomb round has an awardEnd equal to now and is already over. The second opens now
  // but starts in 50 seconds, so getActivity gives it and isInActivity does not. With an awardEnd
  // of 0, old is still given 50 seconds after its end.
  receive([
    round('tomb', { cId: 1, awardEnd: now }),
    round('tomb', { cId: 2, open: now, start: now + 50 }),
    round('old', { end: now - 50, awardEnd: 0 }),
    null as any,
    round(7 as any),
  ])
  ActivityManager.initActMap(true)
  const seen = (id: string) => [ActivityManager.getActivity(id)?.cId, ActivityManager.isInActivity(id)?.cId]
  expect([seen('tomb'), seen('old'), seen('none')]).toEqual([
    [2, undefined],
    [1, undefined],
    [undefined, undefined],
  ])
  // An id matches as number or text.
  expect([findActivity(7), findActivity('7')].map((record) => record?.id)).toEqual([7, 7])
  vi.advanceTimersByTime(50_000)
  expect(seen('tomb')).toEqual([2, 2])
  // Brings the time to now + 200, the awardEnd of the second round, and at that very second it is
  // gone.
  vi.advanceTimersByTime(150_000)
  expect(seen('tomb')).toEqual([undefined, undefined])
})

test('a list that is none holds no activities', () => {
  // The object with a numbered key is not taken for a list, and the array keeps neither null nor
  // 7.
  for (const l of [5, 'tomb', { 1: round('tomb') }, [null, 7]]) {
    cache.set(listKey, { l })
    expect(findActivity()).toEqual([])
  }
})

test('views hear of the activities and fields that they follow', () => {
  const [first, second] = [round('firstRecharge'), round('sign')]
  const handles = [
    ActivityManager.onActivityModify('firstRecharge', null, note('recharge')),
    ActivityManager.onActivityModify(['sign', 'gone'], ['state'], note('state')),
    ActivityManager.onActivityModify('sign', ['end'], note('end')),
  ]
  receive([first, second, round('gone')])
  ActivityManager.initActMap(true)
  // With true, each record is told to its followers although nothing has changed. The state
  // follower hears twice, once for sign and once for gone.
  expect(heard.splice(0)).toEqual(['recharge', 'state', 'end', 'state'])

  // The patch finds the record by its id and sets one field, so only the follower of state hears
  // of it, at once and without initActMap.
  cache.update({ [listKey]: { l: { '@f_id_@sign': { '@s.state': 3 } } } })
  expect([heard.splice(0), (ActivityManager.getActivity('sign') as TestRound)?.state]).toEqual([['state'], 3])

  // The same three ids return. The later end of firstRecharge is not told, even to its follower
  // that names no fields.
  receive([{ ...first, end: now + 900 }, { ...second, state: 3 }, round('gone')])
  ActivityManager.initActMap()
  expect(heard).toEqual([])
  receive([
    { ...first, state: 1 },
    { ...second, state: 3, end: now + 900 },
  ])
  ActivityManager.initActMap()
  // Now gone is missing from the list. Its follower hears of that, and the followers of sign hear
  // too, state included, though it is 3 as before.
  expect(heard.splice(0)).toEqual(['recharge', 'state', 'end', 'state'])

  for (const handle of handles) handle.dispose()
  ActivityManager.initActMap(true)
  expect(heard).toEqual([])
})

test('a new version brings a new list, and a failed one is asked for again', async () => {
  receive([round('sign')])
  ActivityManager.initActMap(true)
  const handle = ActivityManager.onActivityModify('tomb', null, note('tomb'))
  const announce = async () => {
    cache.update({ [listKey]: { '@s.v': 2 } })
    // Arrives while the new list is still being fetched, since the answer needs a turn of the
    // promise queue.
    cache.update({ [listKey]: { l: { '@f_id_@sign': { '@s.state': 1 } } } })
    // The version counts as 2 at once, before any list has come.
    expect(ActListVersion.acv).toBe(2)
    await vi.advanceTimersByTimeAsync(0)
  }
  reply = new NetError(30)
  await announce()
  // The failure sets the version back to 1 and keeps the old list. That is why announcing 2 a
  // second time leads to a second request.
  expect([sent().length, ActListVersion.acv, ActivityManager.getActivity('sign')?.id]).toEqual([1, 1, 'sign'])
  reply = { l: [round('tomb')], v: 2 }
  await announce()
  expect([sent().length, ActListVersion.acv, heard]).toEqual([2, 2, ['tomb']])
  handle.dispose()
})

test('what changes together with the version is told with the new list, however late that comes', async () => {
  receive([round('gifts', { l: [] })])
  ActivityManager.initActMap(true)
  const handle = ActivityManager.onActivityModify('gifts', ['l'], () => {
    // An array of one number prints as that number, so l of [1] among two activities gives "1 of
    // 2".
    heard.push(`${(ActivityManager.getActivity('gifts') as TestRound)?.l} of ${findActivity().length}`)
  })
  const grown = [round('gifts', { l: [1] }), round('tomb')]
  const grow = async () => {
    // Version and field come in one patch. Telling the field at once would show the follower new
    // gifts in an old list, so it has to stay silent until the list is there.
    cache.update({ [listKey]: { '@s.v': 2, l: { '@f_id_@gifts': { '@s.l': [1] } } } })
    await vi.advanceTimersByTimeAsync(0)
  }
  reply = new NetError(30)
  await grow()
  expect(heard).toEqual([])
  reply = { l: grown, v: 2 }
  cache.update({ [listKey]: { '@s.v': 2 } })
  await vi.advanceTimersByTimeAsync(0)
  // Told once, although the field changed with the first patch and the list came only after a
  // failed request and a second announcement.
  expect(heard.splice(0)).toEqual(['1 of 2'])
  receive(grown, 2)
  ActivityManager.initActMap()
  // The same content again is no change.
  expect(heard).toEqual([])
  handle.dispose()
})

test('records are never added or deleted one by one', () => {
  const complain = vi.spyOn(console, 'error').mockImplementation(() => {})
  receive([round('sign')])
  ActivityManager.initActMap(true)
  // Each key draws one complaint, in this order: the deletion, the addition, and y, which is no
  // known instruction and gets the row of question marks.
  cache.update({ [listKey]: { l: { '@d_id_@sign': 1, '@a': [round('x')], y: 1 } } })
  expect(complain.mock.calls.map(([text]) => text)).toEqual([
    '服务端说不会单独删除活动',
    '服务端说不会单独添加活动',
    '?'.repeat(25),
  ])
})

test('times are told once, shortly after they are reached', () => {
  receive([round('a', { start: now - 2, end: now + 10 }), round('b', { start: now - 4, awardEnd: now + 10 })])
  ActivityManager.initActMap(true)
  const handles = [
    ActivityManager.onActivityTimer('a', ['start', 'end'], note('a')),
    ActivityManager.onActivityTimer(['b'], ['start', 'awardEnd'], note('b')),
    ActivityManager.onActivityTimer('a', ['awardEnd'], note('late')),
  ]
  vi.advanceTimersByTime(100)
  // The start of a, 2 seconds past, is still told; that of b, 4 seconds past, is not.
  expect(heard.splice(0)).toEqual(['a start'])
  // Stops at 9,999 ms, just short of the times at now + 10. The next step reaches 10,200 ms, which
  // leaves room for the short delay after a time is reached.
  vi.advanceTimersByTime(9_899)
  expect(heard).toEqual([])
  vi.advanceTimersByTime(201)
  expect(heard.splice(0)).toEqual(['a end', 'b awardEnd'])

  // The server moves an end, and the device sleeps through another.
  cache.update({ [listKey]: { l: { '@f_id_@a': { '@s.end': now + 20 } } } })
  vi.advanceTimersByTime(10_000)
  expect(heard.splice(0)).toEqual(['a end'])
  // Jumps over the awardEnd of a at now + 200. It is told 4,800 seconds late, while times already
  // told stay silent.
  setServerTime(now + 5000)
  vi.advanceTimersByTime(0)
  expect(heard.splice(0)).toEqual(['late awardEnd'])
  for (const handle of handles) handle.dispose()
})

test('each round of an activity tells of its own times', () => {
  receive([round('a', { awardEnd: now + 5 }), round('a', { start: now + 20, end: now + 30 })])
  ActivityManager.initActMap(true)
  const handle = ActivityManager.onActivityTimer('a', ['start', 'awardEnd'], note('a'))
  // At 5.2 seconds the first round's awardEnd has passed; 15 more lead to 20.2, just past the
  // second round's start at 20.
  vi.advanceTimersByTime(5_200)
  vi.advanceTimersByTime(15_000)
  expect(heard).toEqual(['a awardEnd', 'a start'])
  handle.dispose()
})

/**
 * The entry for idx 2 stands first and has no salt, so a round with idx 1 gets the right salt only
 * if it is matched by idx and not by place.
 */
const dl = (table: string, id: string, salt: string) => ({
  [table]: { [id]: [{ idx: 2 }, { idx: 1, salt }] },
})

test('the design of a running round is fetched once and kept on the device', async () => {
  const table = {
    limitCost: { list: [{ round: 1, detail: [] }] },
    mend: { list: [{ round: 1, detail: [] }] },
  }
  setTable('activity', table)
  receive([round('limitCost'), round('mend')], 1, dl('activity', 'limitCost', 's1'))
  ActivityManager.initActMap(true)
  reply = { conf: { recharge: [9], activity: [{ type: 1, cost: 5 }] } }
  // Two calls at once share one request. Nothing is asked for mend, because dl names no design for
  // it.
  await Promise.all([checkRes('activity_json'), checkRes('activity_json')])
  const first = () => getConfig('activity_json', 'limitCost.list.0')
  // recharge becomes detail, and type and cost come from the first entry of activity; the missing
  // costType is filled with 0.
  expect(first()).toEqual({ round: 1, detail: [9], type: 1, cost: 5, costType: 0 })
  expect(sent()).toEqual([
    { route: 'ac.u', p: { name: 'limitCost', idx: 1, salt: 's1', locate: getLocaleType() } },
  ])

  // Another player begins with the client's own design.
  changePlayer()
  expect(first()).toEqual({ round: 1, detail: [] })

  // Another start of the game finds the next design on the device, unless it is for another language.
  const keep = (id: string, ver: string, conf: unknown) => ({ [id]: { ver, conf } })
  // A stored version is the salt followed by the language. The copy of mend fits s2 and is used
  // without a request; that of limitCost is for zh_hant and has to be fetched.
  const stored = { ...keep('mend', 's2zh_cn', ['kept']), ...keep('limitCost', 's2zh_hant', {}) }
  getLocalStorage().setString('daoshuaMap', JSON.stringify(stored))
  const both = { ...dl('activity', 'mend', 's2').activity, ...dl('activity', 'limitCost', 's2').activity }
  receive([round('limitCost'), round('mend')], 1, { activity: both })
  ActivityManager.initActMap(true)
  reply = new NetError(30)
  await checkRes('activity_json')
  // The fetch for limitCost failed, so the client's own empty detail remains, while mend has its
  // stored design.
  expect([getConfig('activity_json', 'mend.list.0.detail'), first().detail]).toEqual([['kept'], []])
  reply = { conf: { recharge: [10] } }
  await checkRes('activity_json')
  // Three requests in all: the first design, the failed one and its repetition. mend caused none.
  expect([first(), sent().length]).toEqual([{ round: 1, detail: [10], type: 0, cost: 0, costType: 0 }, 3])
})

test('some designs stand beside their tables, and rank activities have parts of their own', async () => {
  setTable('knight_order', { own: 1 })
  setTable('tomb_area', {})
  const rank = { activityName: 'powerRank', detail: [1], achievement: [1] }
  setTable('activity_rank', { rush: { list: [rank] } })
  const designs = { ...dl('tomb_area', 'tomb', 's'), ...dl('activity_rank', 'rush', 's') }
  receive([round('tomb'), round('rush')], 1, designs)
  ActivityManager.initActMap(true)
  reply = { conf: { detail: [2], achievement: [], limitTask: [3], dailyTask: [4], gift: [5] } }
  await Promise.all([checkRes('tomb_area_json'), checkRes('activity_rank_json')])
  // The fetched detail reaches getTombConfig, while the knight order, for which dl names no
  // design, gives its own table.
  expect([getTombConfig().detail, getKnightOrderConfig()]).toEqual([[2], { own: 1 }])
  // The table's achievement is replaced by five lists, of which limitTask and dailyTask are filled
  // from the reply and the others are empty.
  expect(getConfig('activity_rank_json', 'rush.list.0')).toEqual({
    activityName: 'powerRank',
    detail: [2],
    gift: [5],
    achievement: {
      limitBuy: [],
      limitRecharge: [],
      limitTask: [3],
      multiLimitTask: [],
      dailyTask: [4],
    },
  })
})

test('the tasks of the first days are there when their table is', async () => {
  setTable('sevenday_task', {})
  receive([round('sevenDayTask', { l: [1], bl: [2], boxActive: 3 })])
  ActivityManager.initActMap(true)
  // The two cache entries are written only after a turn of the promise queue. They split one
  // record: l goes to the tasks, bl becomes the l of the boxes and takes boxActive along.
  await vi.advanceTimersByTimeAsync(0)
  expect([cache.get('SevenDayTask.getList'), cache.get('SevenDayBox.getList')]).toEqual([
    { l: [1] },
    { l: [2], boxActive: 3 },
  ])
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // No table was set under this name, so the promise rejects with a message that names the
  // resource.
  await expect(checkRes('lost_json')).rejects.toThrow('资源 lost_json 加载失败，请重试')
})
