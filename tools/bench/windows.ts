import type { Page } from 'playwright'
import { openBrowser, openGame } from '../gamePage'
import { goGrown } from '../shots/player'
import { serveTestBuild } from '../site.mjs'
import { openAndClose, openersOf } from '../smoke/features'

/** So many of the slowest are told. */
const SLOWEST = 5
const MORE_ROUNDS = 3
/** As much slower as a middling phone is. */
const SLOWER = 4
/** So long nothing may be missing any more before the picture counts as whole. */
const QUIET = 700
/** Longer nobody waits, and what has not come by then won't. */
const LONGEST = 10_000
/** What an opener that has ended still brings stands within half a second. */
const LATEST = 2000
/** Clouds close over the screen before it shows, whatever has come already. */
const BEHIND_CLOUDS = 'openTreasure'

/** Milliseconds from the tap to the whole picture of the slowest views that the home opens, for whoever has looked into them before. */
export async function windowsOpen(): Promise<[name: string, ms: number][]> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url)
    await goGrown(page, 'linchong', 42)
    const session = await page.context().newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
    const times = new Map<string, number>()
    const slowest = () => [...times].sort(([, one], [, other]) => other - one).slice(0, SLOWEST)
    for (const name of await openersOf(page)) {
      if (name === BEHIND_CLOUDS) continue
      await visit(page, name)
      times.set(name, await visit(page, name))
    }
    // What else the machine does only ever adds.
    for (let round = 0; round < MORE_ROUNDS; round++)
      for (const [name, time] of slowest()) times.set(name, Math.min(time, await visit(page, name)))
    return slowest()
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

async function visit(page: Page, name: string): Promise<number> {
  let time = 0
  await page.evaluate(watch, { name, quiet: QUIET, longest: LONGEST, latest: LATEST })
  await openAndClose(page, name, async () => {
    await page.waitForFunction(() => (globalThis as any).__waited !== undefined)
    time = await page.evaluate(() => (globalThis as any).__waited)
  })
  // What closes takes its time, too.
  await page.waitForTimeout(QUIET)
  return time
}

interface Watch {
  name: string
  quiet: number
  longest: number
  latest: number
}

/** Runs in the page: notes when what the opener opens next lacks nothing any more. */
function watch({ name, quiet, longest, latest }: Watch) {
  const whole = globalThis as any
  const { OpenModule } = whole
  const { UI } = whole.ombrel
  const before = new Set(UI.instance._components)
  /** A picture that is shown by its name, and has not come yet. */
  const lacks = (part: any): boolean => {
    if (!part.visible || part.alpha === 0) return false
    if (typeof part.source === 'string' && part.source && !part.texture?.bitmap) return true
    return !!part.children?.some(lacks)
  }
  const opened = () => UI.instance._components.filter((view: any) => !before.has(view) && view.stage)
  /** Since when each lacks nothing. What only shows that something loads is gone by the end, and doesn't count. */
  const complete = new Map<unknown, number>()
  const wholeSince = (time: number): number => {
    const times = opened().map((view: any) => {
      if (!view.numChildren || lacks(view)) complete.delete(view)
      else if (!complete.has(view)) complete.set(view, time)
      return complete.get(view) ?? Infinity
    })
    return times.length ? Math.max(...times) : Infinity
  }
  let endedAt = Infinity
  const begin = () => {
    const tapped = performance.now()
    let openAt = tapped
    // When the frame is drawn and not before.
    const afterFrame = (act: () => void) => requestAnimationFrame(() => setTimeout(act))
    const look = () => {
      const time = performance.now()
      const since = wholeSince(time)
      const isOpen = opened().length > 0
      if (isOpen) openAt = time
      if (time - since > quiet) whole.__waited = since - tapped
      // Some only have a word for the player.
      else if (time - Math.max(openAt, endedAt) > latest) whole.__waited = 0
      else if (time - tapped > longest) whole.__waited = isOpen ? longest : 0
      else afterFrame(look)
    }
    afterFrame(look)
  }
  whole.__waited = undefined
  const open = OpenModule[name]
  OpenModule[name] = async (...args: unknown[]) => {
    OpenModule[name] = open
    begin()
    try {
      return await open.apply(OpenModule, args)
    } finally {
      endedAt = performance.now()
    }
  }
}
