/*
 * Checks which addresses are asked for and how failures come through, with the loading of resource
 * lists replaced by a spy. Scripts and the page's base address are tried in the real page.
 * Options, the CDN base and the theme adapter are shared, so what one test sets can reach the
 * next.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { resources } from '../../engine/resource/resourceManager'
import { runFrame } from '../../engine/time/frame'
import { setOption } from '../runtime/options'
import { loadJS, registerThemeAdapter, res, scriptHosts } from './resConfig'

const loadConfig = vi.spyOn(resources, 'loadConfig').mockResolvedValue()

beforeEach(() => {
  // Forgets the calls but keeps the resolved answer.
  loadConfig.mockClear()
})
afterEach(() => {
  // A version or CDN base left behind would change the addresses later tests expect.
  for (const name of ['resVer', 'zh_hantVer', 'clientVer']) setOption(name)
  delete (globalThis as any).zb_game_cdn
})

it('resource lists carry their version, and only a version', async () => {
  ;(globalThis as any).zb_game_cdn = 'https://cdn.example/game'
  setOption('resVer', '1.2-a')
  // Does not have the form of a version, so the list is asked for under its plain name.
  setOption('zh_hantVer', '../../secret')
  await res.loadRes()
  await res.loadLocateRes('zh-HANT')
  const root = 'https://cdn.example/game/resource/'
  expect(loadConfig.mock.calls).toEqual([
    [`${root}default.res.1.2-a.json`, root],
    [`${root}locate/zh_hant/default.res.json`, `${root}locate/zh_hant/`],
  ])
})

it('a version that is gone gives way to the current one, a lost network does not', async () => {
  setOption('resVer', 'gone')
  // Fails only once; the second request, without the version, succeeds.
  loadConfig.mockRejectedValueOnce(new Error('404'))
  await res.loadRes()
  expect(loadConfig.mock.lastCall![0]).toBe('resource/default.res.json')
  // Both the versioned and the plain request fail, and the error reaches the caller.
  loadConfig.mockRejectedValueOnce(new Error('lost')).mockRejectedValueOnce(new Error('lost'))
  await expect(res.loadRes()).rejects.toThrow('lost')
})

it('addresses lie beside the page, unless it names a base', () => {
  resources.addEntry({ name: 'a_png', url: 'assets/a.png', type: 'image', root: 'resource/' })
  // The query goes first, as it may hold a slash: "/a/page.html?x=1/2" must give "/a/".
  const folder = location.href.replace(/[?#].*/, '').replace(/[^/]*$/, '')
  expect(res.getRootUrl()).toBe(folder)
  expect(res.getRemoteRes('a_png')).toBe(`${folder}resource/assets/a.png`)
  expect([res.getUrl('a_png'), res.getUrl('https://x.example/b')]).toEqual([
    'resource/assets/a.png',
    'https://x.example/b',
  ])
  const base = document.createElement('base')
  // Has no slash at the end, yet "dir" is expected to stay as a folder.
  base.href = 'https://play.example/dir'
  document.head.prepend(base)
  expect(res.getRemoteRes('a_png')).toBe('https://play.example/dir/resource/assets/a.png')
  // Left in place, it would shift every relative address of the page.
  base.remove()
})

it('an alias loads another resource in the place of the named one', async () => {
  resources.keep({ name: 'b_json', url: 'b.json', type: 'json', root: '' }, { b: 1 })
  res.setResAlias({ old_json: 'b_json' })
  expect(await resources.load('old_json')).toEqual({ b: 1 })
  expect(await resources.load('b_json')).toEqual({ b: 1 })
})

it('a theme is ready once its skins are, and fails with its file', async () => {
  // Has to come before an adapter is registered.
  await expect(res.loadTheme()).rejects.toThrow('adapter')
  const ready = vi.fn()
  registerThemeAdapter({
    // Answers at once, so any wait that remains is that of `loadTheme` itself.
    getTheme: (source, onSuccess, onError) => (source === 'bad' ? onError(new Error('gone')) : onSuccess({})),
  })
  await expect(res.loadTheme('bad')).rejects.toThrow('gone')
  const loading = res.loadTheme('good').then(ready)
  await Promise.resolve()
  expect(ready).not.toHaveBeenCalled()
  // The adapter has long succeeded; only this frame lets the promise resolve.
  runFrame(false)
  await loading
})

it('scripts run only from trusted places', async () => {
  // An object URL belongs to the page's own origin and needs no entry in `scriptHosts`.
  const script = URL.createObjectURL(new Blob(['globalThis.ranScript = true'], { type: 'text/javascript' }))
  await loadJS(script)
  expect((globalThis as any).ranScript).toBe(true)
  scriptHosts.add('cdn.example')
  await expect(loadJS('https://other.example/a.js')).rejects.toThrow('not allowed')
  // The host is listed, but plain http is still refused.
  await expect(loadJS('http://cdn.example/a.js')).rejects.toThrow('not allowed')
})

it('the version shown stops at the first comma', () => {
  const label = { text: 'x' }
  // Without a version the old text is emptied, not kept.
  res.updateVersion(label)
  expect(label.text).toBe('')
  setOption('clientVer', '1.4,20')
  res.updateVersion(label)
  expect(label.text).toBe('V.1.4')
})
