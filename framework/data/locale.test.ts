/*
 * Tests how a shown text is found by its key, how the language of a run is chosen, and how tables
 * are expanded with translated fields. A test calls start for fresh modules, hands files to the
 * resource store with keep, so that nothing is really loaded, and then asks through tr,
 * getLocaleType or getConfig.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'

vi.mock('../../engine/host/capabilities', () => ({
  capabilities: { runtime: 'web', os: 'Other', language: 'zh-TW' },
  launchOption: () => undefined,
}))

/** Module state stands for one run of the game, so every test begins a new one. */
async function start(stored: Record<string, string> = {}) {
  vi.resetModules()
  const store = new Map(Object.entries(stored))
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
  })
  // Imported only after the reset, so that these are the very instances that locale and tables
  // work with; a static import at the top would give the tests different ones.
  const { resources } = await import('../../engine/resource/resourceManager')
  const { platformPort } = await import('../runtime/platformPort')
  return {
    ...(await import('./locale')),
    ...(await import('./tables')),
    resources,
    platformPort,
  }
}

function keep(resources: any, name: string, content: unknown) {
  resources.keep({ name, url: name, type: 'json', root: '' }, content)
}

// The first load of the modules takes its time on a busy machine.
beforeAll(() => start(), 60000)
beforeEach(() => {
  vi.unstubAllGlobals()
  vi.spyOn(console, 'log').mockReturnValue(undefined)
})

describe('texts', () => {
  it('resolve keys, fill placeholders once and fall back', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue(undefined)
    const { tr, getLocale, resources } = await start()
    expect(tr('main@day', 'a day')).toBe('main@day')

    keep(resources, 'locale_main_json', { module: 'main', day: '{n} 天 {x}', empty: '' })
    await getLocale().init('main')
    expect(resources.get('locale_main_json')).toBeUndefined()
    getLocale().add({ module: 'main', day: 'other', hour: '时' })

    // An inserted "{n}" is not filled again, and "{toString}" stays because only the params' own
    // names count. A key that starts with "@" has no module and is plain text. An empty text
    // counts as missing, so main@empty gives its key.
    const cases: [unknown, any, unknown][] = [
      [5, undefined, '5'],
      [{}, undefined, '[object]'],
      ['', undefined, ''],
      [null, undefined, null],
      ['{n}', undefined, '{n}'],
      ['@{n}', { n: 1 }, '@1'],
      ['{n} {toString}', { n: '{n}' }, '{n} {toString}'],
      ['main@day', { n: 3 }, '3 天 {x}'],
      ['main@hour', undefined, '时'],
      ['main@none', 'stand-in', 'stand-in'],
      ['main@empty', { n: 1 }, 'main@empty'],
    ]
    for (const [key, params, text] of cases) expect(tr(key, params)).toBe(text)
    expect(warn).not.toHaveBeenCalled()
    // One warning for each: the first key has a second "@", the second names a module that was
    // never added. A missing name in a known module, like main@none, stays silent.
    expect([tr('a@b@c', 'x'), tr('gone@day')]).toEqual(['x', 'gone@day'])
    expect(warn).toHaveBeenCalledTimes(2)
    warn.mockRestore()
  })
})

describe('the language', () => {
  it('is the stored choice, if there is such a language', async () => {
    expect((await start({ selectLocate: 'zh_hant' })).getLocaleType()).toBe('zh_hant')
    expect((await start({ selectLocate: '../../x' })).getLocaleType()).toBe('zh_cn')
  })

  it('else the platform answers, until the player chooses', async () => {
    const { getLocaleType, setLocale, platformPort } = await start()
    platformPort.getConstant = (name) => (name === 'getLocate' ? () => 'zh_hant' : undefined)
    expect(getLocaleType()).toBe('zh_hant')
    // This differs from the current language, so that one is forgotten and the next call reads the
    // storage, which is asked before the platform.
    setLocale('zh_cn')
    expect(getLocaleType()).toBe('zh_cn')
  })
})

it('a table is expanded at its first use, in the current language, and its file let go', async () => {
  const { getConfig, getLocale, resources } = await start()
  getLocale().add({ module: 'item', sword: '剑' })
  // This null must not be remembered, because the same name has to work once its file is there.
  expect(getConfig('item_json')).toBeNull()
  keep(resources, 'item_json', { m: { a: 'id', b: 'name' }, d: { 7: { a: 7, b: 'item@sword' } } })
  expect(getConfig('item_json', 7)).toEqual({ id: 7, name: '剑' })
  expect(getConfig('item_json', '7.name')).toBe('剑')
  expect(getConfig('item_json', 8, { id: 0 })).toEqual({ id: 0 })
  expect(resources.get('item_json')).toBeUndefined()
  expect(getConfig('item_json')).toBe(getConfig('item_json'))

  keep(resources, 'bad_json', { m: 'x', d: 'y', decode: '12345678' })
  expect(() => getConfig('bad_json')).toThrow()
  expect(resources.get('bad_json')).toBeDefined()
})
