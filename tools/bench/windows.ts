import type { Page } from 'playwright'
import { openBrowser, openGame } from '../gamePage'
import { goGrown } from '../shots/player'
import { serveTestBuild } from '../site.mjs'

const VISITS = 3
/** As much slower as a middling phone is. */
const SLOWER = 4
/** So long nothing may be missing any more before the picture counts as whole. */
const QUIET = 700

/** The bar that holds the button, and the button. */
const windows: [title: string, bar: string, button: string][] = [
  ['角色', 'MenuView', 'btn_role'],
  ['武学', 'MenuView', 'btn_skill'],
  ['神兵', 'MenuView', 'btn_arm'],
  ['背包', 'buttonComp', 'btn_bag'],
  ['集市', 'buttonComp', 'btn_shop'],
]

/** Milliseconds from the tap to the whole picture of each window of the menu, for whoever has looked into it before. */
export async function windowsOpen(): Promise<[title: string, ms: number][]> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url)
    await goGrown(page, 'linchong', 42)
    const session = await page.context().newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
    const times: [string, number][] = []
    for (const [title, bar, button] of windows) {
      await visit(page, bar, button)
      const visits: number[] = []
      for (let i = 0; i < VISITS; i++) visits.push(await visit(page, bar, button))
      // What else the machine does only ever adds.
      times.push([title, Math.min(...visits)])
    }
    return times
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

async function visit(page: Page, bar: string, button: string): Promise<number> {
  const place = await page.evaluate(watch, { bar, button, quiet: QUIET })
  await page.mouse.click(place.x, place.y)
  const waited = await page.waitForFunction(() => (globalThis as any).__waited as number | undefined)
  const time = (await waited.jsonValue())!
  await page.evaluate(() => {
    const { UI, put } = (globalThis as any).ombrel
    UI.clearBox()
    put('goto_module', 'world', true)
  })
  await page.waitForTimeout(1500)
  return time
}

/** Runs in the page: notes when the window that the next tap opens lacks nothing any more, and says where to tap. */
function watch({ bar, button, quiet }: { bar: string; button: string; quiet: number }) {
  const whole = globalThis as any
  const { UI } = whole.ombrel
  const before = new Set(UI.instance._components)
  /** A picture that is shown by its name, and has not come yet. */
  const lacks = (part: any): boolean => {
    if (!part.visible || part.alpha === 0) return false
    if (typeof part.source === 'string' && part.source && !part.texture?.bitmap) return true
    return !!part.children?.some(lacks)
  }
  const opened = () => UI.instance._components.filter((view: any) => !before.has(view) && view.stage)
  const isWhole = () => {
    const views = opened()
    return views.length > 0 && views.every((view: any) => view.numChildren > 0 && !lacks(view))
  }
  whole.__waited = undefined
  const begin = () => {
    const tapped = performance.now()
    let since = 0
    // When the frame is drawn and not before.
    const afterFrame = (act: () => void) => requestAnimationFrame(() => setTimeout(act))
    const look = () => {
      const time = performance.now()
      if (!isWhole()) since = 0
      else since ||= time
      if (since && time - since > quiet) whole.__waited = since - tapped
      else afterFrame(look)
    }
    afterFrame(look)
  }
  // Ahead of the game, which opens some windows at once.
  window.addEventListener('pointerup', begin, { once: true, capture: true })
  const target = UI.getUIComponent(bar)[button]
  return target.toGlobal(target.width / 2, target.height / 2)
}
