/*
 * Lets the watchdog run out twice under fake timers: without texts it asks through askRetry and
 * reloads, with them it calls showDisconnect.
 */
import { expect, test, vi } from 'vitest'
import { getLocale } from '../../../framework/data/locale'
import { platformPort } from '../../../framework/runtime/platformPort'
import { session } from '../../core/session/currentSession'
import { openBootWatchdog } from './bootWatchdog'

/**
 * Hoisted, because vi.mock is moved above the imports and needs it there.
 */
const { askRetry } = vi.hoisted(() => ({ askRetry: vi.fn(async () => {}) }))
vi.mock('../entry/askRetry', () => ({ askRetry }))

test('a start that hangs for want of its texts is told in words', async () => {
  const [reload, tell] = [vi.fn(), vi.fn()]
  vi.spyOn(platformPort, 'getPlatComp').mockReturnValue({ reload })
  session.showDisconnect = tell
  vi.useFakeTimers()
  openBootWatchdog()
  await vi.advanceTimersByTimeAsync(30_000)
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce())
  expect([askRetry.mock.calls.length, tell.mock.calls.length]).toEqual([1, 0])
  getLocale().add({ module: 'common', disconnect: '连接已断开' })
  openBootWatchdog()
  await vi.advanceTimersByTimeAsync(30_000)
  // The counts run over both rounds, so askRetry staying at 1 means the second did not ask.
  expect([askRetry.mock.calls.length, tell.mock.calls.length]).toEqual([1, 1])
})
