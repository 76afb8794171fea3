import { type Browser, chromium, type Page } from 'playwright'
import { launchOptions } from './chromium.mjs'

export const openBrowser = () => chromium.launch(launchOptions())

export interface GamePage {
  page: Page
  /** What went wrong in the page until now: uncaught errors, logged errors and failed loads. */
  errors: string[]
}

/**
 * Software drawing takes more than a core for each page. What goes to the screen is left out until somebody takes a
 * picture of it; what the game draws for itself, into textures, is not.
 */
async function drawForPicturesOnly(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const gl = WebGL2RenderingContext.prototype as any
    const screens = new WeakMap<object, boolean>()
    const { bindFramebuffer } = gl
    gl.bindFramebuffer = function (target: number, buffer: object | null) {
      if (target !== this.READ_FRAMEBUFFER) screens.set(this, !buffer)
      bindFramebuffer.call(this, target, buffer)
    }
    const whole = globalThis as any
    for (const name of [
      'drawElements',
      'drawArrays',
      'drawElementsInstanced',
      'drawArraysInstanced',
      'clear',
    ]) {
      const draw = gl[name]
      gl[name] = function (...args: unknown[]) {
        const isForScreen = screens.get(this) !== false
        if (isForScreen && !whole.__draws) return
        if (isForScreen) whole.__isDrawn = true
        draw.apply(this, args)
      }
    }
  })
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
