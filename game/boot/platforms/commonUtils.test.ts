/*
 * Checks how `CommonUtils.getServerUrl` picks an address from a plain text or from a table keyed
 * by platform name and version.
 */
import { expect, test, vi } from 'vitest'
import { CommonUtils } from './commonUtils'
import { setPlatformInfo } from './platformInfo'

// What draws needs a page.
vi.mock('../../../framework/ui/tooltip', () => ({ tooltip: () => {} }))
vi.mock('../../../engine/ui/binding', () => ({ dispatchPropertyChange: () => {} }))

// A table with neither the name nor `otherwise` gives an empty text, while a known name lacking
// the version gives undefined.
test.each([
  ['http://a', undefined, 'http://a'],
  [undefined, undefined, undefined],
  [{ other: 'http://a' }, undefined, ''],
  [{ other: 'http://a', otherwise: 'http://b' }, undefined, 'http://b'],
  [{ zorbit: { local: 'http://a', otherwise: 'http://b' } }, undefined, 'http://a'],
  [{ zorbit: { local: 'http://a', otherwise: 'http://b' } }, { version: 'beta' }, 'http://b'],
  [{ zorbit: { local: 'http://a' } }, { version: 'beta' }, undefined],
  [{ zorbit: 'http://a', peltra: 'http://b' }, { name: 'peltra' }, 'http://b'],
])('%o with %o is at %s', (table, override, url) => {
  // Overrides replace only the fields they give; the rest comes from here.
  setPlatformInfo({ name: 'zorbit', version: 'local' })
  expect(CommonUtils.getServerUrl(table as never, override)).toBe(url)
})
