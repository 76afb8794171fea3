/*
 * Checks that a stored choice outranks the region when `isCantonese` decides, with a map in place
 * of the device's storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { isCantonese, setCantonese, setLocateInfo } from './cantonese'

const stored = new Map<string, string>()
vi.mock('../../../framework/data/locale', async (original) => ({
  ...(await original<object>()),
  // The region only counts for this locale, so it is fixed here.
  getLocaleType: () => 'zh_hant',
}))

beforeEach(() => {
  stored.clear()
  const storage = { getItem: (key: string) => stored.get(key) ?? null, setItem: stored.set.bind(stored) }
  vi.stubGlobal('localStorage', storage)
})

test('the region decides until the player does, on this device', () => {
  expect(isCantonese()).toBe(false)
  setLocateInfo({ locate: 1 })
  expect(isCantonese()).toBe(true)
  // Off is stored as '2', a non-empty text, so it still counts as a choice.
  setCantonese(false)
  expect([isCantonese(), [...stored]]).toEqual([false, [['selectCantonese', '2']]])
  setLocateInfo({})
  setCantonese(true)
  expect(isCantonese()).toBe(true)
})
