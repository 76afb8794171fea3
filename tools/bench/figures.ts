import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { Response } from 'playwright'
import { openBrowser, openGame } from '../gamePage'
import { enterHome } from '../shots/login'
import { serveTestBuild } from '../site.mjs'

export interface Figure {
  name: string
  title: string
  limit: number
  unit: 'KB' | 'ms'
  measure: () => Promise<number>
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
      const moment = performance.getEntriesByName(name, 'mark')[0]?.startTime
      if (moment === undefined) return undefined
      const loads = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      const names = loads
        .filter((load) => load.responseEnd <= moment)
        .map((load) => new URL(load.name).pathname)
      return [...new Set(names)].filter((path) => path.endsWith('.js'))
    }, mark)
    if (!scripts) throw new Error(`the game never sets the performance mark "${mark}"`)
    const sizes = scripts.map(async (path) => gzipSync(await readFile(join(site.outDir, path))).length)
    return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0) / 1024
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

/** What a new player's page has loaded when he stands before the map, compressed where that makes it smaller. */
async function loadedUntilHome(counts: (path: string) => boolean = () => true): Promise<number> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url)
    const sizes = new Map<string, Promise<number>>()
    page.on('response', (response) => {
      const { pathname } = new URL(response.url())
      if (counts(pathname)) sizes.set(pathname, sizeOf(response))
    })
    // The first visit has filled the cache.
    const network = await page.context().newCDPSession(page)
    await network.send('Network.setCacheDisabled', { cacheDisabled: true })
    await page.reload()
    await page.waitForFunction(() => window.__gameReady)
    await enterHome(page)
    return (await Promise.all(sizes.values())).reduce((sum, size) => sum + size, 0) / 1024
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

/** The browser keeps no copy of pictures; they are compressed as they are. */
async function sizeOf(response: Response): Promise<number> {
  const body = await response.body().catch(() => null)
  if (body?.length) return Math.min(body.length, gzipSync(body).length)
  return (await response.request().sizes()).responseBodySize
}
