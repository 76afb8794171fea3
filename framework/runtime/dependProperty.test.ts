/*
 * Checks with one record that a changed property calls a function and announces properties named
 * by path, until the returned watchers are undone.
 */
import { expect, it, vi } from 'vitest'
import { Binding } from '../../engine/ui/binding'
import { dependProperty } from './dependProperty'

it('announces what follows from a changed property', () => {
  const record = { lv: 1, i: { exp: 5 }, power: 0, more: { rank: 0 } }
  const [called, power, rank] = [vi.fn(), vi.fn(), vi.fn()]
  Binding.bindHandler(record, ['power'], power)
  Binding.bindHandler(record, ['more', 'rank'], rank)
  const watchers = dependProperty(record, { lv: ['power', called], i: { exp: 'more.rank' } })
  record.lv = 2
  record.i.exp = 6
  // Neither power nor rank is assigned, so their single calls come from the announcements alone.
  expect([called.mock.calls, power.mock.calls.length, rank.mock.calls.length]).toEqual([[[2]], 1, 1])
  for (const watcher of watchers) watcher.unwatch()
  record.lv = 3
  expect(called).toHaveBeenCalledTimes(1)
})
