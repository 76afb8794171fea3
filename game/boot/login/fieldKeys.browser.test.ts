/*
 * Drives the login and register dialogs with real key presses, to check that Tab goes round the
 * fields of the uppermost dialog and that Enter moves on and finally submits. Both tests share one
 * client and its local storage. The first registers an account and the second picks it from the
 * remembered ones, so their order matters.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { pageGame } from '../../../server/testing/page'
import { session } from '../../core/session/currentSession'
import { AccountLoginBox } from './accountLoginBox'
import { AccountRegisterBox } from './accountRegisterBox'
import { LoginScene } from './loginScene'
import { rememberedNames } from './rememberedAccounts'
import { find, startClient, tap } from './testing'

const game = pageGame('fieldKeys')
const press = (keys: string) => userEvent.keyboard(keys)
const typed = () => document.activeElement as HTMLInputElement

beforeAll(() => startClient(game), 60_000)
afterAll(() => localStorage.clear())

test('an account is made and used by keyboard alone', async () => {
  const login = await find(AccountLoginBox)
  // With nothing focused the first Tab lands on txt_1; after the name two more go round and end
  // there again.
  await press('{Tab}lin{Tab}{Tab}')
  expect([login.txt_1.focused, login.txt_1.text]).toEqual([true, 'lin'])
  tap(login.btn_register)
  const register = await find(AccountRegisterBox)
  const fields = [register.txt_uName, register.txt_uPass, register.txt_uPassConfirm]

  // The fields below it are out of reach, from both ends.
  typed().blur()
  // Nothing moves before it has opened, nor while touches are locked for a moment.
  const reach = (keys: string, focused: boolean[]) =>
    vi.waitFor(async () => {
      // Each retry presses the key anew. That does no harm while the dialog is covered, since the
      // press is then swallowed without moving the focus.
      await press(keys)
      expect(fields.map((field) => field.focused)).toEqual(focused)
    })
  await reach('{Tab}', [true, false, false])
  // From index 0 the target is -1, and -1 % 3 stays -1, which at() reads as the last field.
  await reach('{Shift>}{Tab}{/Shift}', [false, false, true])
  await reach('{Tab}', [true, false, false])
  await press('wu@example.com')

  // An input method takes Enter for itself, some browsers after it has ended.
  for (const own of [{ isComposing: true }, { keyCode: 229 }])
    typed().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, ...own }))
  // Had either Enter counted, the focus would be on the password by now.
  expect(register.txt_uName.focused).toBe(true)

  await press('{Enter}secret1{Enter}secret2{Enter}')
  expect(fields.map(({ text }) => text)).toEqual(['wu@example.com', 'secret1', 'secret2'])
  // What did not match is typed over.
  await press('secret1{Enter}')
  await find(LoginScene)
  expect(rememberedNames()).toEqual(['wu@example.com'])
})

test('after a remembered account its password is next', async () => {
  await session.reload(true)
  const login = await find(AccountLoginBox)
  login.txt_1.text = 'somebody else'
  tap(login.btn_more)
  // The list fills after the tap; the rejection makes waitFor look again until it has a first
  // entry.
  tap(await vi.waitFor(() => login.list.getChildAt(0) ?? Promise.reject()))
  await vi.waitFor(() => expect(login.txt_2.focused).toBe(true))
  expect([login.txt_1.text, login.grp_zh.visible]).toEqual(['wu@example.com', false])
  await press('secret1{Enter}')
  await find(LoginScene)
})
