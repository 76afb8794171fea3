/*
 * Checks where launch options come from on web, native and mini-game hosts, and also runtime
 * detection and version comparison. Each load empties the module cache, stubs the globals and only
 * then imports, so that a case starts without remembered answers. The mocked host is one object
 * shared by the cases; its runtime goes back to web before each, and stubbed globals are removed
 * after each.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'

/**
 * vi.mock is lifted above the imports, so the object its factory uses must be created just as
 * early.
 */
const host = vi.hoisted(() => ({ runtime: 'web', os: 'Other', language: '' }))
vi.mock('../../engine/host/capabilities', () => ({
  capabilities: host,
  launchOption: vi.fn((key) => `shell ${key}`),
}))

/** Runtime tests keep their first answer, so every case loads them anew. */
async function load(userAgent = '', globals: Record<string, unknown> = {}) {
  vi.resetModules()
  // Stubbed before the import, so that code that runs while the modules load already sees these
  // globals.
  for (const [name, value] of Object.entries({ navigator: { userAgent }, ...globals }))
    vi.stubGlobal(name, value)
  return { ...(await import('./options')), ...(await import('./is')), ...(await import('./miniGame')) }
}

// The first load of the modules takes its time on a busy machine.
beforeAll(() => load(), 60000)
beforeEach(() => {
  host.runtime = 'web'
})
afterEach(() => vi.unstubAllGlobals())

describe('a launch option', () => {
  it('comes from the program, the page, then the address, which may change', async () => {
    const location = { search: '?pf=x&gv=&frameRate=60', hostname: 'localhost' }
    const { getOption, setOption } = await load('', {
      location,
      ombrel_option_key: 'mine',
      mine: { plat: 'ios' },
    })
    // 'plat' comes from the record that ombrel_option_key names; 'gv' is present but empty and
    // reads like the absent 'none'.
    expect(['pf', 'gv', 'none', 'plat'].map(getOption)).toEqual(['x', '', '', 'ios'])
    setOption('pf', '')
    expect(getOption('pf')).toBe('')
    // An empty text still counts as an override; only leaving out the value lets the address show
    // through again.
    setOption('pf')
    location.search = '?pf=y'
    expect(getOption('pf')).toBe('y')
  })

  it('from the address never opens what is for developers, or a path', async () => {
    vi.stubEnv('DEV', false)
    const location = {
      search: '?gsUrl=https://x.example&sec=0&resVer=../../x&locate=zh_hant&clientVer=1.2&shareid=7',
      hostname: 'play.example',
    }
    const { getOption } = await load('', { location })
    // 'gsUrl' and 'sec' are not in the option table, and the slashes in the value of 'resVer' fail
    // its pattern.
    expect(['gsUrl', 'sec', 'resVer', 'locate', 'clientVer', 'shareid'].map(getOption)).toEqual([
      '',
      '',
      '',
      'zh_hant',
      '1.2',
      '7',
    ])
    // The shared afterEach removes only stubbed globals, so the environment is put back here.
    vi.unstubAllEnvs()
  })

  it('comes from the shell once, or from a mini-game’s launch', async () => {
    host.runtime = 'native'
    expect((await load()).getOption('pf')).toBe('shell pf')
    const launch = { query: { pf: 'a' }, referrerInfo: { extraData: { gv: 'b' } } }
    const wx = { getLaunchOptionsSync: () => launch, getSystemInfoSync: () => ({ SDKVersion: '2.9.1' }) }
    const mini = await load('MiniGame', { wx })
    expect(['pf', 'gv', 'x'].map(mini.getOption)).toEqual(['a', 'b', undefined])
    // 2.9.1 is below 2.10.0 because parts compare as numbers: 9 is less than 10.
    expect([mini.wx.isVersion('2.10.0'), mini.wx.isVersion('2.9')]).toEqual([false, true])
    expect([
      mini.wx.isSameQuery({ pf: 'a' }),
      mini.wx.isSameQuery({ pf: 5 }),
      mini.wx.isSameQuery({ pf: '5' }),
    ]).toEqual([true, false, true])
  })
})

it('runtime tests keep their first answer', async () => {
  const { is } = await load('MiniGame', { qq: {} })
  expect([is.qqxyx(), is.xyx(), is.wx(), is.web()]).toEqual([true, true, false, true])
  // The global goes after both questions were asked, so unchanged answers show that they were
  // remembered.
  vi.stubGlobal('qq', undefined)
  expect([is.qqxyx(), is.wx()]).toEqual([true, false])
})

it('an Android phone counts as a tablet too', async () => {
  const { is } = await load('Linux; Android 9; Mobile')
  expect([is.mobile(), is.tablet(), is.desktop()]).toEqual([true, true, false])
})

it('versions compare part by part', async () => {
  const { is } = await load()
  // The last column is the expected order; null stands for versions that cannot be compared, such
  // as one with the part 'a'.
  const cases: [string, string, object, number | null][] = [
    ['1.2', '1.2.0', {}, -1],
    ['1.2', '1.2.0', { zeroExtend: true }, 0],
    ['1.10', '1.9', {}, 1],
    ['1.10', '1.9', { lexicographical: true }, -1],
    ['1.a', '1', {}, null],
  ]
  for (const [a, b, options, order] of cases) expect(is.version(a, b, options)).toBe(order)
})
