/*
 * Checks that a second preload fetches just the files of tables that nobody has read yet.
 */
import { expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { getConfig } from '../../../framework/data/tables'
import { loadPreload } from './gameFiles'

test('a table that was read is not loaded again: it has let its file go', async () => {
  const names = ['read_json', 'unread_json']
  const entries = names.map((name) => ({ name, url: name, type: 'json' }))
  resources.addConfig({ groups: [{ name: 'preload', keys: names.join() }], resources: entries }, '')
  const load = vi.spyOn(resources.downloads, 'get').mockResolvedValue('{"1":{}}' as never)
  await loadPreload()
  // This read opens the table, which takes its name out of the next preload; unread_json stays
  // closed.
  expect(getConfig('read_json', 1)).toEqual({})
  load.mockClear()
  // Dropped from memory, so that the second preload has to fetch it again.
  resources.destroy('unread_json')
  await loadPreload()
  expect(load.mock.calls.map(([url]) => url)).toEqual(['unread_json'])
  expect(getConfig('read_json', 1)).toEqual({})
})
