/*
 * Checks the list of accounts remembered on a device: its order and length, the removal of
 * passwords from the settings, and its tolerance of broken entries. The tests share the real local
 * storage, which is emptied before each one.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { credentialStore } from '../platforms/credentialStore'
import { lastAccount, rememberAccount, rememberedNames, securePasswords } from './rememberedAccounts'

const storage = getLocalStorage()
const stored = () => JSON.parse(storage.getString('loginAccountList', '[]'))

beforeEach(() => {
  storage.clear()
  vi.restoreAllMocks()
})

describe('accounts used on a device', () => {
  test('stand once, the last one first, ten of them', async () => {
    // After twelve accounts the list reads a11 down to a2. Using a5 again moves it to the front
    // instead of adding it twice, so ten remain.
    for (let i = 0; i < 12; i++) rememberAccount({ uName: `a${i}`, uPass: 'secret' })
    rememberAccount({ uName: 'a5', uPass: 'secret' })
    expect(rememberedNames()).toEqual(['a5', 'a11', 'a10', 'a9', 'a8', 'a7', 'a6', 'a4', 'a3', 'a2'])
    expect(await lastAccount()).toEqual({ uName: 'a5', uPass: '' })
    expect(storage.getString('loginAccountList')).not.toContain('secret')
  })

  test('lose the passwords that older versions left in the open', async () => {
    const keep = vi.spyOn(credentialStore, 'store').mockResolvedValue()
    storage.setString('loginAccountList', '[{"uName":"a","uPass":"1"},{"uName":"b"}]')
    storage.setString('guestName', 'c')
    storage.setString('guestPass', '2')
    await securePasswords()
    // `b` had no password, so nothing is stored for it, yet its name stays in the list.
    expect(keep.mock.calls).toEqual([
      ['a', '1'],
      ['c', '2'],
    ])
    expect([stored(), storage.getString('guestPass')]).toEqual([[{ uName: 'a' }, { uName: 'b' }], ''])
  })

  // Broken JSON, an object in place of a list, and entries without a string as name.
  test.each(['{', '{"a":1}', '[null,3,{"uName":5}]'])('cannot block the login: %s', (text) => {
    storage.setString('loginAccountList', text)
    expect(rememberedNames()).toEqual([])
  })
})
