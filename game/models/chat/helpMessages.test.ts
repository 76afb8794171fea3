/*
 * Runs the timer of HelpMessages on a fake clock with the game's own table and checks that the
 * rows it picks have neither a title nor a placeholder.
 */
import { expect, test, vi } from 'vitest'
import { setTable } from '../../core/testing'
import systemInfo from '../../resource/config/system_info'
import { HelpMessages } from './helpMessages'
import type { SystemInfoRow } from './systemInfo'

test('advice is no letter, and has nothing to fill in', () => {
  vi.useFakeTimers()
  setTable('system_info', systemInfo)
  const said = new Set<number | undefined>()
  const help = new HelpMessages(({ mtype }) => said.add(mtype))
  help.restart()
  // That is 200 turns, enough chances for more than one row to come up.
  vi.advanceTimersByTime(200 * 600_000)
  help.stop()
  vi.useRealTimers()
  const rows = Object.values<SystemInfoRow>(systemInfo).filter(({ id }) => said.has(id))
  expect(rows.length).toBeGreaterThan(1)
  expect(rows.filter(({ title, desc }) => title || desc.includes('{'))).toEqual([])
})
