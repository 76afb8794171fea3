/*
 * Runs the client's entry in a real page against a test server whose login list can be made to
 * hang. The ten-second watchdog runs on faked timers, which the tests advance themselves, while
 * requests are answered in real time and have to be polled for. The login is replaced by a spy, so
 * its calls tell how many starts got that far. The tests share one stage and the options set
 * before the first of them.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { TouchEvent } from '../../../engine/display/touch'
import { Label } from '../../../engine/text/label'
import { setOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { ConfirmDialog } from '../../../framework/ui/confirm'
import { UI } from '../../../framework/ui/ui'
import { pageGame } from '../../../server/testing/page'
import { closeBootWatchdog } from '../bootView/bootWatchdog'
import { deployment } from '../config/deployment'
import { LoginFlow } from '../login'
import { getPlatformInfo } from '../platforms/platformInfo'
import { SessionManager } from '../session/sessionManager'
import { Main } from './main'

// The module keeps its exports, but LoginFlow only resolves and counts its calls.
vi.mock('../login', { spy: true })
vi.mocked(LoginFlow).mockResolvedValue(undefined)

const game = pageGame('start')
let stage: Stage

/** The words under the boot picture. */
const step = () => {
  const layer = stage.getChildAt(0) as { children?: readonly unknown[] }
  return layer.children?.find((child) => child instanceof Label)?.text
}
const question = () => UI.getUIComponent<ConfirmDialog>(ConfirmDialog)

/** In real time: the game's own stands still unless the test moves it. */
const realTimeout = setTimeout
async function until(condition: () => unknown): Promise<void> {
  while (!condition()) await new Promise((resolve) => realTimeout(resolve, 20))
}

beforeAll(async () => {
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }))
  deployment.loginServers.main = game.url
  // An old link, whose edition and version are gone.
  setOption('pf', 'nowhere')
  setOption('resVer', '0.0.1')
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  stage = await newTestStage()
})
afterAll(() => vi.useRealTimers())

test('a start that hangs asks the player, and only the newest one goes on', async () => {
  await game.control({ faults: [{ on: 'loginList', kind: 'hang', times: 1 }] })
  stage.root.addChild(new Main())
  await until(() => step() === '获取登陆地址')
  const first = SessionManager.inst

  // Exactly the watchdog's time, so the first run is given up while its request still hangs.
  vi.advanceTimersByTime(10_000)
  await until(question)
  expect(LoginFlow).not.toHaveBeenCalled()
  question()!.yesBtn!.dispatch(TouchEvent.TAP)

  await until(() => vi.mocked(LoginFlow).mock.calls.length)
  expect(SessionManager.inst).not.toBe(first)
  expect([step(), question()]).toEqual(['初始化SDK', undefined])
  // The login, which is none here, would end it.
  closeBootWatchdog()
  // The first one's answer comes too late to start a second login.
  vi.advanceTimersByTime(60_000)
  expect(LoginFlow).toHaveBeenCalledTimes(1)
})

test('links to what no longer exists lead to the current game', () => {
  // The unknown edition "nowhere", set before the tests, falls back to this one.
  expect(getPlatformInfo().name).toBe('zorbit')
})

test('one that hangs again begins with a fresh page', async () => {
  const reload = vi.fn()
  vi.spyOn(platformPort, 'getPlatComp').mockReturnValue({ reload })
  await game.control({ faults: [{ on: 'loginList', kind: 'hang', times: 2 }] })
  stage.root.addChild(new Main())
  // Two hanging answers for two runs: the first "yes" starts another run in the same page, the
  // second makes the count of questions 2 and reloads, provided the page can be reached.
  for (const times of [0, 1]) {
    const before = SessionManager.inst
    // A new session manager shows that the run has begun and its watchdog is set; time advanced
    // earlier would miss it.
    await until(() => SessionManager.inst !== before)
    vi.advanceTimersByTime(10_000)
    await until(question)
    expect(reload).not.toHaveBeenCalled()
    question()!.yesBtn!.dispatch(TouchEvent.TAP)
    if (times) await until(() => reload.mock.calls.length)
  }
})
