/*
 * Exercises `ResourceManager` on text and json alone, so it needs no display. A fake `fetch`
 * answers from `files` and logs each address in `requests`; with `held` set, an answer waits until
 * the test calls its function in `release`. Tests mostly build a fresh manager through `withList`,
 * then judge sharing, order and keeping by which requests went out and what `get` still returns.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Processor, ResourceManager } from './resourceManager'
import { resourceName, siblingUrl } from './resourceNames'

let files: Record<string, string>
let requests: string[]
/**
 * One function for each held request, oldest first.
 */
let release: (() => void)[]
let held: boolean

beforeEach(() => {
  files = {}
  requests = []
  release = []
  held = false
  vi.stubGlobal('fetch', async (url: string) => {
    // Logged before the wait, so `requests` shows what has started, answered or not.
    requests.push(url)
    if (held) await new Promise<void>((resolve) => release.push(resolve))
    return url in files ? new Response(files[url]) : new Response('', { status: 404 })
  })
})
afterEach(() => vi.unstubAllGlobals())

function withList(
  names: string[],
  type = 'text',
  groups: { name: string; keys: string }[] = [],
): ResourceManager {
  const manager = new ResourceManager()
  for (const name of names) files[`res/${name}`] = `content of ${name}`
  manager.addConfig({ groups, resources: names.map((name) => ({ name, url: name, type })) }, 'res/')
  return manager
}

/**
 * A timer fires only after the promise callbacks already queued, so downloads that may start have
 * done so by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

test('lists come through the json processor, and later ones replace entries by name', async () => {
  const manager = new ResourceManager()
  files['a/default.res.json'] =
    '{"groups":[{"name":"g","keys":"x_txt"}],"resources":[{"name":"x_txt","url":"x.txt"}]}'
  files['b/list.json'] = '{"resources":[{"name":"x_txt","url":"other.txt"}]}'
  files['b/broken.json'] = '{'
  files['b/other.txt'] = 'other'
  await manager.loadConfig('a/default.res.json', 'a/')
  expect(manager.getEntry('x_txt')).toMatchObject({ type: 'text', root: 'a/' })
  await manager.loadConfig('b/list.json', 'b/')
  expect(await manager.load('x_txt')).toBe('other')
  // The second list has no groups, and a missing part leaves the earlier ones alone.
  expect(manager.groupKeys('g')).toEqual(['x_txt'])
  await expect(manager.loadConfig('b/broken.json', 'b/')).rejects.toThrow()
  await expect(manager.loadConfig('b/missing.json', 'b/')).rejects.toThrow()
})

test('loads of one name share a request and stay in memory until destroyed', async () => {
  const manager = withList(['a'])
  expect(manager.get('a')).toBeUndefined()
  // The second call finds the first still running and gets its promise; the later third load is
  // served from memory.
  expect(await Promise.all([manager.load('a'), manager.load('a')])).toEqual(['content of a', 'content of a'])
  await manager.load('a')
  expect(requests).toHaveLength(1)
  expect(manager.get('a')).toBe('content of a')
  // The second call is false because the entry is still listed but its content is gone.
  expect([manager.destroy('a'), manager.destroy('a'), manager.destroy('unknown')]).toEqual([
    true,
    false,
    false,
  ])
  expect(manager.get('a')).toBeUndefined()
  await manager.load('a')
  expect(requests).toHaveLength(2)
})

test('at most maxLoads files at once, and a wish that becomes urgent overtakes', async () => {
  held = true
  const manager = withList(['a', 'b', 'c', 'd', 'e'], 'text', [{ name: 'all', keys: 'a,b,c,d,e' }])
  manager.maxLoads = 2
  const group = manager.loadGroup('all')
  // The group asks for all five, but two slots let only a and b out.
  await settle()
  expect(requests).toEqual(['res/a', 'res/b'])
  // No second load begins: the waiting one is raised from priority 0 to 1 and so passes c and d.
  const urgent = manager.load('e')
  // Answers a, which frees a single slot.
  release.shift()!()
  await settle()
  expect(requests).toEqual(['res/a', 'res/b', 'res/e'])
  // Must come before the loop: c and d start only now and would otherwise be held with nobody to
  // release them.
  held = false
  for (const go of release) go()
  await Promise.all([group, urgent])
  expect(requests).toHaveLength(5)
})

test('a group tells its progress, and fails only after all others are there', async () => {
  const manager = withList(['a', 'b'], 'text', [{ name: 'g', keys: 'a,b' }])
  const steps: string[] = []
  await manager.loadGroup('g', (loaded, total, name) => steps.push(`${loaded}/${total} ${name}`))
  expect(steps).toEqual(['1/2 a', '2/2 b'])
  expect(manager.groupLoaded('g')).toBe(true)
  // No resource is called g, so the name is taken as the group's and both members go.
  expect(manager.destroy('g')).toBe(true)
  expect(manager.groupLoaded('g')).toBe(false)

  delete files['res/a']
  await expect(manager.loadGroup('g')).rejects.toMatchObject({ code: 1002, url: 'res/a' })
  // The group rejected, yet b was loaded anew and kept.
  expect(manager.get('b')).toBe('content of b')
  await expect(manager.loadGroup('none')).rejects.toThrow()
})

test('groups made in code hold what is known, and replace only when told', () => {
  const manager = withList(['a', 'b'])
  // The repeated key counts once and the unknown one is dropped; one known key is enough.
  expect(manager.defineGroup('g', ['a', 'a', 'unknown'])).toBe(true)
  expect(manager.groupKeys('g')).toEqual(['a'])
  expect(manager.defineGroup('g', ['b'])).toBe(false)
  expect(manager.defineGroup('g', ['b'], true)).toBe(true)
  expect(manager.groupKeys('g')).toEqual(['b'])
  expect(manager.defineGroup('h', ['unknown'])).toBe(false)
})

test('a packed type serves its subkeys, and takes its picture from the list or from beside its own file', async () => {
  const removed: string[] = []
  const manager = new ResourceManager()
  // With a single slot the picture can arrive only if the description's download has given its
  // slot back, though the pack itself is still loading.
  manager.maxLoads = 1
  const pack: Processor = {
    async load(host, entry) {
      // The kind "json" differs from the entry's own type. Without it the host would call this
      // same processor again, endlessly.
      const description = await host.load(entry, 'json')
      const image = host.find(description.file) ?? {
        name: siblingUrl(entry.url, description.file),
        url: siblingUrl(entry.url, description.file),
        type: 'text',
        root: entry.root,
      }
      // A failed picture must not stay listed under its address.
      const picture = await host.load(image).catch((error) => {
        host.forget(image)
        throw error
      })
      // `load` does not keep what it returns. Keeping it here makes the picture reachable by name
      // and lets `unload` work later.
      host.keep(image, picture)
      for (const key of description.keys) host.addSubkey(key, entry)
      return { image, picture }
    },
    get: (host, entry, _key, subkey) => `${subkey} of ${host.get(entry).picture}`,
    remove(host, entry) {
      removed.push(entry.name)
      // The pack's content is dropped only after `remove` returns, so its picture can still be
      // looked up here.
      host.unload(host.get(entry).image)
    },
  }
  manager.mapType('gather', pack)
  files['r/ui/one.json'] = '{"file":"one.txt","keys":["k1"]}'
  files['r/ui/one.txt?v=2'] = files['r/ui/one.txt'] = 'picture'
  manager.addConfig(
    { groups: [], resources: [{ name: 'one_json', url: 'ui/one.json', type: 'gather', subkeys: 'k1,k2' }] },
    'r/',
  )
  // The list alone makes k2 known; its content needs the pack in memory.
  expect([manager.knows('k2'), manager.get('k2')]).toEqual([true, undefined])
  // Loads the owner `one_json`, then asks the pack's `get` for the subkey.
  expect(await manager.load('k2')).toBe('k2 of picture')
  expect(manager.get('k1')).toBe('k1 of picture')
  expect(manager.get('ui/one.txt')).toBe('picture')
  // A subkey cannot be destroyed by itself, only with its owner.
  expect([manager.destroy('k1'), manager.destroy('one_json'), removed]).toEqual([false, true, ['one_json']])
  expect([manager.get('k1'), manager.get('ui/one.txt')]).toEqual([undefined, undefined])

  delete files['r/ui/one.txt']
  await expect(manager.load('k1')).rejects.toThrow()
  // The entry had survived the unloading above; it is `forget` after the failed load that removes
  // it.
  expect(manager.knows('ui/one.txt')).toBe(false)
})

test('addresses: versions are put in, data is read afresh, whole addresses need no root', async () => {
  const manager = withList([])
  manager.versionedUrl = (url) => `${url}?v=3`
  files['http://h/n.json?v=3'] = '[1]'
  manager.addConfig({ groups: [], resources: [{ name: 'n_json', url: 'http://h/n.json' }] }, 'root/')
  expect(await manager.load('n_json')).toEqual([1])
  // Neither call finds anything under this address: the first load was kept as `n_json`, and data
  // loaded by address is not kept. Hence three requests.
  await manager.loadUrl('http://h/n.json')
  await manager.loadUrl('http://h/n.json', 'text')
  expect(requests).toHaveLength(3)
  expect(manager.get('http://h/n.json')).toBeUndefined()
})

test('a lost connection is tried again', async () => {
  const manager = withList(['a'])
  let failures = 1
  // Holds the fake from `beforeEach`, which the next stub replaces and passes on to.
  const working = fetch
  vi.stubGlobal('fetch', (url: string) =>
    failures-- > 0 ? Promise.reject(new TypeError('lost')) : working(url),
  )
  expect(await manager.load('a')).toBe('content of a')
})

test('a connection on which nothing comes can be given up for a new one', async () => {
  const manager = withList(['a', 'b'])
  const working = fetch
  const hangs = new Set(['res/a'])
  // `delete` is true only once, so the first request for a hangs until its signal aborts, and the
  // repeated one is answered.
  vi.stubGlobal('fetch', (url: string, { signal }: { signal: AbortSignal }) =>
    hangs.delete(url)
      ? new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
      : working(url),
  )
  const loading = manager.load('a')
  await manager.load('b')
  manager.downloads.askAgain()
  expect(await loading).toBe('content of a')
  // The hanging try never reached the logging fake, so a appears once, after b.
  expect(requests).toEqual(['res/b', 'res/a'])
})

test('names of files', () => {
  expect([resourceName('a/b.c.png?x=1'), resourceName('c.png')]).toEqual(['b.c_png', 'c_png'])
  // Backslashes become slashes, and the query and fragment of the first file pass to its sibling;
  // a whole address is returned unchanged.
  expect([
    siblingUrl('a\\b/c.json?v=1#2', 'd.png'),
    siblingUrl('c.json', 'd.png'),
    siblingUrl('c.json', 'http://h/d.png'),
  ]).toEqual(['a/b/d.png?v=1#2', 'd.png', 'http://h/d.png'])
})
