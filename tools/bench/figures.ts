/*
 * Lists the figures that have to keep a limit and measures the download sizes among them. For
 * those, a test build is served to a browser, the paths that the page loads are collected, and the
 * compressed sizes of these files are added up in KB. The other figures import their module only
 * when they are measured, so that picking one does not load the rest. Site and browser are closed
 * even if a measurement throws.
 */
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import { openBrowser, openGame } from '../gamePage'
import { enterHome } from '../shots/login'
import { serveTestBuild } from '../site.mjs'
import type { Times } from './page'

/**
 * What `measure` brings decides how the limit is read: a plain number or a named part is compared
 * in `unit`, a pair of times by its ratio, ours / reference.
 */
export interface Figure {
  name: string
  title: string
  limit: number
  /** "×" for those that bring a reference. */
  unit: 'KB' | 'ms' | '×'
  /** Several parts of one figure come with their names; each has to keep the limit. */
  measure: () => Promise<number | Times | [part: string, size: number][]>
}

export const FIGURES: Figure[] = [
  {
    name: 'boot-size',
    title: 'scripts until the boot picture, compressed',
    limit: 250,
    unit: 'KB',
    measure: () => scriptsUntil('boot picture'),
  },
  {
    name: 'login-size',
    title: 'scripts until the login scene, compressed',
    limit: 450,
    unit: 'KB',
    measure: () => scriptsUntil('login scene'),
  },
  {
    name: 'home-size',
    title: 'scripts until the home screen, compressed',
    limit: 700,
    unit: 'KB',
    // Only scripts are added up, but files of other kinds still put off the moment at which
    // loading counts as over.
    measure: () => loadedUntilHome((path) => path.endsWith('.js')),
  },
  {
    name: 'home-load',
    title: 'everything until the home screen, compressed',
    limit: 4096,
    unit: 'KB',
    measure: () => loadedUntilHome(),
  },
  {
    name: 'market',
    title: 'the market from the tap to its first goods, opened again',
    limit: 300,
    unit: 'ms',
    measure: async () => (await import('./market')).marketOpens(),
  },
  {
    name: 'windows',
    title: 'a window of the menu from the tap to its whole picture, opened again on a phone',
    limit: 300,
    unit: 'ms',
    measure: async () => (await import('./windows')).windowsOpen(),
  },
  {
    name: 'enter-map',
    title: 'from the tap that enters the game to the map, against its pictures alone',
    limit: 2,
    unit: '×',
    // At a limit of 2 the game may take twice as long as the bare pictures: 1,200 ms against 600
    // ms still passes.
    measure: async () => (await import('./enterMap')).enterMap(),
  },
  {
    name: 'fights',
    title: 'a second of fights of 100 players in 20 places, on the server',
    limit: 20,
    unit: 'ms',
    measure: async () => (await import('./fights')).secondOfFights(),
  },
  {
    name: 'players',
    title: 'the wait of 200 players of one server, in 99 of 100 cases',
    limit: 50,
    unit: 'ms',
    measure: async () => (await import('./players')).longestWait(),
  },
]

/** The compressed size in KB of all scripts that the built page has loaded when it sets this performance mark. */
async function scriptsUntil(mark: string): Promise<number> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url, undefined, true)
    const scripts = await page.evaluate((name) => {
      // Undefined if there is no such mark. It is handed out of the page as it is, and the error
      // is thrown out here; otherwise a missing mark would look like a size of nothing.
      const moment = performance.getEntriesByName(name, 'mark')[0]?.startTime
      if (moment === undefined) return undefined
      const loads = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      // Both times are on the page's own clock. A script that is still on its way at the mark does
      // not count.
      const names = loads
        .filter((load) => load.responseEnd <= moment)
        .map((load) => new URL(load.name).pathname)
      // Without its query the same file may turn up twice; the set counts it once.
      return [...new Set(names)].filter((path) => path.endsWith('.js'))
    }, mark)
    if (!scripts) throw new Error(`the game never sets the performance mark "${mark}"`)
    // Compressed here, each file by itself, from what the build wrote to disk. So the size does
    // not depend on how the site sends its files.
    const sizes = scripts.map(async (path) => gzipSync(await readFile(join(site.outDir, path))).length)
    return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0) / 1024
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

/** What a new player's page has loaded when he stands before the map with all its bars, compressed where that makes it smaller. */
async function loadedUntilHome(counts: (path: string) => boolean = () => true): Promise<number> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url)
    const files = new Set<string>()
    let last = 0
    // Listens only after the first visit, so that just the files of the reload below are
    // collected.
    page.on('response', (response) => {
      const { pathname } = new URL(response.url())
      if (!isFile(pathname)) return
      last = performance.now()
      if (counts(pathname)) files.add(pathname)
    })
    // The first visit has filled the cache.
    const network = await page.context().newCDPSession(page)
    await network.send('Network.setCacheDisabled', { cacheDisabled: true })
    await page.reload()
    await page.waitForFunction(() => window.__gameReady)
    await enterHome(page)
    // The listener moves `last` on while this sleeps. It looks every 300 ms and goes on once no
    // file has come for 3 seconds.
    while (performance.now() - last < SETTLED_MS) await setTimeout(SETTLED_MS / 10)
    const sizes = await Promise.all([...files].map((path) => sizeOf(new URL(path, site.url))))
    return sizes.reduce((sum, size) => sum + size, 0) / 1024
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

/**
 * Can stand below its use, since it is read only when a measurement runs, after the whole module
 * has been evaluated.
 */
const SETTLED_MS = 3000
/**
 * The page itself or a path with an extension: "/" and "/a/b.js" are files, "/a/b" is not.
 */
const isFile = (path: string) => path === '/' || /\.\w+$/.test(path)

/** The page does not tell: of pictures that it already knows it says that they weigh nothing. */
async function sizeOf(url: URL): Promise<number> {
  // fetch has already undone any compression of the transfer, so this is the plain content. If
  // gzip would turn 100 bytes into 110, the 100 count.
  const body = Buffer.from(await (await fetch(url)).arrayBuffer())
  return Math.min(body.length, gzipSync(body).length)
}
