/*
 * Moves the wait view's clock by hand, so that a wait lasts exactly as long as the test says.
 * Showing the view starts a wait and hiding it ends and counts it. Each test gets a new view,
 * whose count starts at zero.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { put } from '../../../framework/runtime/events'
import { session } from '../../core/session/currentSession'
import { RequestWaitView } from './requestWaitView'

let time = 0
let view: RequestWaitView
const showDisconnect = vi.fn()

beforeEach(() => {
  setClock(() => time)
  session.showDisconnect = showDisconnect
  showDisconnect.mockClear()
  view = new RequestWaitView()
})
afterEach(() => setClock(null))

function wait(ms: number, times = 1): void {
  for (let i = 0; i < times; i++) {
    view.visible = true
    time += ms
    view.visible = false
  }
}

test('twenty long waits end the session, however long each was', () => {
  // Waits of 2999 ms add nothing, so nineteen long ones stand at 57,000 and only the twentieth
  // reaches 60,000.
  wait(2999, 50)
  wait(10_000, 19)
  expect(showDisconnect).not.toHaveBeenCalled()
  wait(3000)
  expect(showDisconnect.mock.calls).toEqual([[false]])
})

test.each(['cross_offline', 'activate_change', 'game_resume', 'dispose_game'])(
  'after "%s" the count begins anew',
  (event) => {
    wait(3000, 19)
    put(event)
    wait(3000, 19)
    expect(showDisconnect).not.toHaveBeenCalled()
  },
)
