/*
 * Runs the settings against a map in place of the device's storage, with a limit on its keys to
 * imitate a full device. `play` brings in a player's record and initialises the settings; ending
 * the session in between drops what the module holds in memory.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { localStorage } from '../../../engine/host/storage'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { session } from '../session/currentSession'
import { getGameSet, getGameSetValue, initGameSet, isGameSetDirty, setGameSetValue } from './gameSet'

let device: Map<string, string>
let room = 100

beforeEach(() => {
  device = new Map()
  room = 100
  vi.spyOn(localStorage, 'getItem').mockImplementation((key) => device.get(key) ?? null)
  vi.spyOn(localStorage, 'removeItem').mockImplementation((key) => void device.delete(key))
  vi.spyOn(localStorage, 'setItem').mockImplementation((key, value) => {
    // When full, a key that is already there can still be overwritten; only a new one is turned
    // down.
    if (device.size >= room && !device.has(key)) return false
    device.set(key, value)
    return true
  })
  put('dispose_game')
  getLocalStorage().clear()
})

function play(uId: number, gameData: unknown): void {
  cache.set('User.getInfo', { i: { uId, gameData } })
  initGameSet()
}

test('a new device begins with what the server kept', () => {
  play(1, { inviteFight: 2, old: 5 })
  expect(getGameSetValue('inviteFight', 1)).toBe(2)
  setGameSetValue('old', 0)
  // The 0 on the device hides the server's 5 and then counts as empty, so the default 7 comes
  // back.
  expect([getGameSetValue('old', 7), getGameSetValue('none', 7), isGameSetDirty()]).toEqual([7, 7, true])
  expect(JSON.parse(device.get('1gameSet')!)).toEqual({ inviteFight: 2, old: 0 })
})

test('the next player sees nothing of the one before', () => {
  play(1, [])
  setGameSetValue('guide_1', 1)
  put('dispose_game')
  play(2, [])
  expect([getGameSet(), isGameSetDirty()]).toEqual([{}, false])
  // The device already has settings for player 1, so the server's empty list does not overwrite
  // them.
  play(1, [])
  expect(getGameSetValue('guide_1')).toBe(1)
})

test('a full device gives up what can be fetched again, and no settings', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Three keys fill the room of 3. Of these only the last may go, and it is found through role 8
  // in the session's list.
  for (const key of ['celtis-accounts', '8gameSet', 'sr-1_8-daoshuaMap']) device.set(key, 'x')
  room = 3
  session.current = {
    getUrl: () => undefined,
    close() {},
    serverInfo: {
      ul: [{ uId: 8, sId: 1, uLv: 1, uName: '', t: 0 }],
      selectArea: { sId: 1, wsHost: '', wsPort: '' },
    },
  }
  play(1, { a: 1 })
  // The trial key takes the freed place, so `1gameSet` no longer fits; `a` is then answered from
  // memory.
  expect([...device.keys()]).toEqual(['celtis-accounts', '8gameSet', 'testLocal'])
  expect(getGameSetValue('a')).toBe(1)
})
