import { type Browser, chromium, type Page } from 'playwright'
import { leaveScreenUndrawn } from '../engine/display/undrawn'
import { launchOptions } from './chromium.mjs'

export const openBrowser = () => chromium.launch(launchOptions())

export interface GamePage {
  page: Page
  /** What went wrong in the page until now: uncaught errors, logged errors and failed loads. */
  errors: string[]
}

/** The screen is drawn only while somebody takes a picture of it. */
async function drawForPicturesOnly(page: Page): Promise<void> {
  await page.addInitScript(leaveScreenUndrawn)
  const takePicture = page.screenshot.bind(page)
  page.screenshot = async (options) => {
    const switchTo = (on: boolean) =>
      page.evaluate((on) => void Object.assign(globalThis, { __draws: on, __isDrawn: false }), on)
    // A screen on which nothing moves is not drawn again by itself: all views step aside and back.
    for (const by of [1, -1]) {
      await switchTo(true)
      await page.evaluate((by) => {
        for (const view of (globalThis as any).ombrel?.UI.instance?._components ?? []) view.x += by
      }, by)
      await page.waitForFunction(() => (globalThis as any).__isDrawn)
    }
    const picture = await takePicture(options)
    await switchTo(false)
    return picture
  }
}

/** Opens the game and waits until it says itself that players can begin. */
export async function openGame(
  browser: Browser,
  url: string,
  size = [750, 1334],
  isDrawn = false,
): Promise<GamePage> {
  const page = await browser.newPage({ viewport: { width: size[0], height: size[1] } })
  // On a busy machine hundreds of sources take their time.
  page.setDefaultNavigationTimeout(180_000)
  // Functions sent to the page come compiled with calls of this helper.
  await page.addInitScript('globalThis.__name = (fn) => fn')
  if (!isDrawn) await drawForPicturesOnly(page)
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message))
  page.on('console', (line) => {
    if (line.type() === 'error') errors.push(`${line.text()} (${line.location().url})`)
  })
  await page.goto(url)
  // On a busy machine the client takes a slow start for a lost network, and asks. The next try finds more sources ready.
  const isReady = () =>
    page.waitForFunction(() => window.__gameReady, undefined, { timeout: 60_000 }).then(Boolean, () => false)
  let tries = 4
  while (!(await isReady()) && --tries) await page.reload()
  if (!tries) errors.push('The game did not get ready within minutes.')
  return { page, errors }
}
