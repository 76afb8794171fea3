/*
 * Checks copying to the clipboard and loading ahead against stubbed platform and resource calls.
 */
import { expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { platformPort } from '../../../framework/runtime/platformPort'
import { screens } from '../session/screens'
import { preloadRes } from './loading'
import { copyToClipboard } from './platform'

test('only a copy that worked is announced', () => {
  screens.tellSuccess = vi.fn()
  // The stub reads this variable when it is called, so one stub can first fail and then succeed.
  let result = 'fail'
  const copy = vi.fn((_text: string, done: (result: string) => void) => done(result))
  platformPort.getPlatComp = () => ({ copy })
  copyToClipboard(17)
  expect(screens.tellSuccess).not.toHaveBeenCalled()
  // Spelled exactly as `copyToClipboard` compares it.
  result = 'succes'
  copyToClipboard(17)
  expect([copy.mock.calls[0][0], vi.mocked(screens.tellSuccess).mock.calls]).toEqual([
    '17',
    [['common@copy']],
  ])
})

test('what cannot be loaded ahead is left out', async () => {
  vi.spyOn(resources, 'loadUrl').mockImplementation(async (url) => {
    if (url === 'gone') throw new Error('404')
  })
  // A resource already kept counts as loaded, so `loadUrl` is not asked for it.
  resources.keep({ name: 'there', url: '', type: 'json', root: '' }, {})
  expect(await preloadRes(['there', 'gone', 'http://a/b'])).toEqual(['there', 'http://a/b'])
  // A single name gives null instead of an empty list.
  expect(await preloadRes('gone')).toBeNull()
})
