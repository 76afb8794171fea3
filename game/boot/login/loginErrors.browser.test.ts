/*
 * Checks how reportLoginError asks for another try: by the plain askRetry while the texts are
 * missing, by the platform's dialog once they are there. Both states are walked through in one
 * test, in this order, because the texts stay once added.
 */
import { expect, test, vi } from 'vitest'
import { ResourceError } from '../../../engine/resource/resourceError'
import { getLocale } from '../../../framework/data/locale'
import { LoginStatEvent } from '../../core/report/statEvents'
import { screens } from '../../core/session/screens'
import { askRetry } from '../entry/askRetry'
import { reportLoginError } from './loginErrors'
import { login } from './state'

vi.mock('../entry/askRetry', { spy: true })
// Answers at once, as nobody is there to tap.
vi.mocked(askRetry).mockResolvedValue(undefined)

test('a file that did not come is told in words, whichever it was', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const ask = vi.fn(async () => 'yes' as const)
  screens.platformConfirm = ask
  // The error carries the file's name, yet the text expected below is the general one for the
  // network.
  const lost = new ResourceError(1002, 'locate/common.json')
  // Without the language's texts the game's dialog has none.
  await reportLoginError(lost)
  expect([vi.mocked(askRetry).mock.calls.length, ask.mock.calls.length]).toEqual([1, 0])
  getLocale().add({ module: 'common', retry: '重试', netError: '网络连接错误' })
  // Also while a new player's hero is made.
  login.errType = LoginStatEvent.initRoleFail
  await reportLoginError(lost)
  expect(ask).toHaveBeenCalledWith({ text: '网络连接错误', yes: '重试', no: '', showClose: false })
})
