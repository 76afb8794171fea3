import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { openBrowser, openGame } from '../gamePage'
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
