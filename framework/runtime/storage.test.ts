/*
 * Tests the settings storage against a stubbed device made of a Map, with a switch that makes
 * writes throw. Both are renewed before each case, and each case builds its own SettingsStorage,
 * so its memory starts empty.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { SettingsStorage } from './storage'

let device: Map<string, string>
let full: boolean
beforeEach(() => {
  device = new Map()
  full = false
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => device.get(key) ?? null,
    setItem(key: string, value: string) {
      if (full) throw new Error('full')
      device.set(key, value)
    },
    removeItem: (key: string) => device.delete(key),
    clear: () => device.clear(),
  })
})

it('keeps players apart and reads by type', () => {
  const settings = new SettingsStorage()
  settings.setPrefix('p')
  settings.setInt('n', 5)
  settings.setInt('odd', Number.NaN)
  settings.setString('text', '12.5 px')
  settings.setString('flag', 'TRUE')
  expect([...device]).toEqual([
    ['p-n', '5'],
    ['p-odd', '0'],
    ['p-text', '12.5 px'],
    ['p-flag', 'TRUE'],
  ])
  // Parsing stops where the number ends, so '12.5 px' gives 12 or 12.5; 'TRUE' holds no number and
  // yields the default 3.
  expect([settings.getInt('text'), settings.getFloat('text'), settings.getInt('flag', 3)]).toEqual([
    12, 12.5, 3,
  ])
  // Only the exact text 'true' reads as true; the default serves absent keys alone.
  expect([settings.getBool('flag', true), settings.getBool('none', true)]).toEqual([false, true])
  settings.setPrefix('q')
  expect(settings.getInt('n', 7)).toBe(7)
  settings.removeItem('n')
  // The removal ran under the prefix q and touched 'q-n' only.
  expect(device.has('p-n')).toBe(true)
})

it('writes a transaction at its end', () => {
  const settings = new SettingsStorage()
  settings.setString('a', 'old')
  settings.begin()
  expect(settings.setString('a', 'new')).toBe(true)
  expect(settings.getString('a')).toBe('old')
  settings.commit()
  expect(settings.getString('a')).toBe('new')
})

it('remembers for this run what the device refuses', () => {
  const settings = new SettingsStorage()
  full = true
  expect(settings.setBool('on', true)).toBe(false)
  expect(settings.getBool('on')).toBe(true)
})
