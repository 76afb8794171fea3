/*
 * Checks what becomes of a login reply: the area selected first, the socket address, the tabs, and
 * the order and clearing of the account's roles. The builders below number areas by position, so
 * expected ids can be read off the states passed in. The server clock is set before each test
 * because idle time is measured against it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { localStorage } from '../../../engine/host/storage'
import { setOption } from '../../../framework/runtime/options'
import { setServerTime } from '../../core/time/serverClock'
import type { OwnRole } from '../../shared/loginCentre'
import { ServerList, TabType } from './serverList'

beforeEach(() => setServerTime(1_000_000))

const areas = (...states: number[]) => states.map((t, at) => ({ sId: at + 1, name: `${at + 1}`, t }))
const role = (sId: number, uId = sId * 10, t = 0): OwnRole => ({ sId, uId, uLv: 1, uName: '', t })
const ids = (list: { sId: number }[]) => list.map(({ sId }) => sId)

// In the first row the only 1 stands third. In the second no 1 exists and the last 2 stands
// fourth. In the third nothing is found, and -1 is raised to index 0. In the last, role 9 has no
// area and is passed over, so 2 wins.
test.each([
  ['the first normal area', [3, 2, 1, 2], [], 3],
  ['else the last hot one', [3, 2, 3, 2], [], 4],
  ['else the first', [3, 3], [], 1],
  ['but first of all the role played last', [1, 1, 1], [9, 2, 1], 2],
])('a player begins on %s', (_, states, roles, sId) => {
  expect(new ServerList({ al: areas(...states), ul: roles.map((id) => role(id)) }).sId).toBe(sId)
})

test('without areas one is still to come', () => {
  const list = new ServerList({ ul: [role(1)] })
  expect(list).toMatchObject({ selectArea: { sId: 1, t: 9 }, ul: [], socketUrl: 'ws:///' })
})

test('hosts come from the centre, its host map, and the port or path', () => {
  const reply = () => ({ al: [{ ...areas(1)[0], h: 'a', p: '81' }], wsHost: { a: 'game.example:80' } })
  expect(new ServerList(reply()).socketUrl).toBe('ws://game.example:80/81')
  setOption('localServer', 1)
  // A local server is reached by port: ":80" is cut from the mapped host and "81" follows a colon
  // instead of a slash.
  expect(new ServerList(reply()).socketUrl).toBe('ws://game.example:81')
  setOption('localServer')
})

test('areas lie in tabs of ten ids, and none is left out where ids are missing', () => {
  // Id 57 falls into range floor(56 / 10) = 5, which is 51 to 60; the empty ranges between 20 and
  // 51 get no tab.
  const list = new ServerList({ al: [...areas(...Array(11).fill(1)), { sId: 57, name: '', t: 1 }] })
  const ranges = list.tabs.filter(({ type }) => type === TabType.range)
  expect(ranges.map(({ min, max }) => [min, max])).toEqual([
    [51, 60],
    [11, 20],
    [1, 10],
  ])
  expect(ranges.map((tab) => ids(list.getAreaList(tab)))).toEqual([
    [57],
    [11],
    [10, 9, 8, 7, 6, 5, 4, 3, 2, 1],
  ])
  expect(ids(list.getAreaList({ label: '', type: TabType.recommended }))).toEqual([
    57, 11, 10, 9, 8, 7, 6, 5, 4, 3,
  ])
})

test('the role just played leads, also where its area has gone', () => {
  const list = new ServerList({ al: areas(1, 1, 1), ul: [role(1), role(2), role(9)] })
  // The roles go from 1, 2, 9 to 2, 1, 9, and then to 3, 2, 1, 9 with a new one in front; 9 is
  // filtered out for want of an area.
  list.changeUL({ sId: 2, uId: 20, lv: 50, uNa: '林' })
  list.changeUL({ sId: 3, uId: 30, lv: 1, uNa: '新' })
  expect(ids(list.getAreaList({ label: '', type: TabType.own }))).toEqual([3, 2, 1])
  expect(list.getUserByServer(2)).toMatchObject({ uLv: 50, uName: '林' })
  expect(list.getUserByServer(9)).toBeUndefined()
})

test('only roles idle for more than two days lose what they can fetch again', () => {
  const removed = vi.spyOn(localStorage, 'removeItem').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const old = 1_000_000 - 172_800
  // Role 10 is idle for exactly the limit and stays, 11 is one second over, 12 is cleared although
  // its area is gone, and 13 is spared as the one playing.
  const ul = [role(1, 10, old), role(1, 11, old - 1), role(9, 12, 0), role(1, 13, 0)]
  new ServerList({ al: areas(1), ul }).cleanLocalStorage(13)
  expect(removed.mock.calls).toEqual([['sr-1_11-daoshuaMap'], ['sr-1_12-daoshuaMap']])
})
