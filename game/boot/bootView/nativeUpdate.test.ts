import { beforeEach, expect, test, vi } from 'vitest'

const shell = {
  calls: [] as [string, any][],
  callbacks: new Map<string, (text: string) => void>(),
  call: (name: string, text: string) => shell.calls.push([name, JSON.parse(text)]),
  addCallback: (name: string, fn: (text: string) => void) => shell.callbacks.set(name, fn),
}

beforeEach(() => {
  vi.resetModules()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.stubGlobal('document', { querySelector: () => null })
  vi.stubGlobal('location', { protocol: 'https:', host: 'game.test', pathname: '/play/index.html' })
  vi.stubGlobal('nativeShell', shell)
  shell.calls.length = 0
  shell.callbacks.clear()
})

async function update(options: Record<string, string>) {
  const { setOption } = await import('../../../framework/runtime/options')
  for (const [name, value] of Object.entries(options)) setOption(name, value)
  const module = await import('./nativeUpdate')
  await Promise.all([module.startNativeUpdate(), module.startNativeUpdate()])
  return module
}

test('the shell is told once which files the game uses, and tells how far it is', async () => {
  const options = { gv: '', plat: '', locate: 'zh_hant', resVer: '7', zh_hantVer: '8', clientVer: '9' }
  const { isUpdateDone, mustAwaitUpdate, nativeUpdateProgress } = await update({ ...options, testForce: '1' })
  expect(shell.calls).toEqual([
    [
      'nativeUpdateRes',
      {
        root: 'https://game.test/play/',
        resFile: [
          { type: '', param: { file: 'default.res.7.json', dir: 'resource/' } },
          { type: 'zh_hant', param: { file: 'default.res.8.json', dir: 'resource/locate/zh_hant/' } },
        ],
        sizeFile: 'https://game.test/play/res.crc32.9.json',
        retryTime: 0,
        forceUpdate: true,
      },
    ],
  ])
  expect(mustAwaitUpdate()).toBe(true)
  const tell = shell.callbacks.get('nativeUpdateResProgress')!
  const told = { totalSize: 9, doneSize: 3, totalFileNum: 10, doneFileNum: 7, failFileNum: 2 }
  tell(JSON.stringify(told))
  expect(() => tell('nonsense')).toThrow()
  expect([nativeUpdateProgress(), isUpdateDone(told)]).toEqual([told, false])
  expect(isUpdateDone({ ...told, failFileNum: 3 })).toBe(true)
})

test('on the web nobody waits for files that no shell fetches', async () => {
  vi.stubGlobal('nativeShell', undefined)
  const { platformPort } = await import('../../../framework/runtime/platformPort')
  const doPlugin = vi.fn()
  platformPort.getConstant = (name) => (name === 'doPlugin' ? doPlugin : undefined)
  const { mustAwaitUpdate } = await update({ gv: '', plat: '', testForce: '1' })
  expect([mustAwaitUpdate(), doPlugin.mock.calls.length]).toEqual([false, 1])
})

test.each([{ gv: 'beta' }, { plat: 'android' }])('nothing is asked with %j', async (options) => {
  const { mustAwaitUpdate } = await update({ gv: '', plat: '', testForce: '1', ...options })
  expect([shell.calls, shell.callbacks.size, mustAwaitUpdate()]).toEqual([[], 0, false])
})
