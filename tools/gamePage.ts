import { type Browser, chromium, type Page } from 'playwright'
import { launchOptions } from './chromium.mjs'

export const openBrowser = () => chromium.launch(launchOptions())

export interface GamePage {
  page: Page
  /** What went wrong in the page until now: uncaught errors, logged errors and failed loads. */
  errors: string[]
}

/** Opens the game and waits until it says itself that players can begin. */
export async function openGame(browser: Browser, url: string, size = [750, 1334]): Promise<GamePage> {
  const page = await browser.newPage({ viewport: { width: size[0], height: size[1] } })
  // Functions sent to the page come compiled with calls of this helper.
  await page.addInitScript('globalThis.__name = (fn) => fn')
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message))
  page.on('console', (line) => {
    if (line.type() === 'error') errors.push(`${line.text()} (${line.location().url})`)
  })
  await page.goto(url)
  await page
    .waitForFunction(() => window.__gameReady, undefined, { timeout: 30_000 })
    .catch(() => {
      errors.push('The game did not get ready within 30 seconds.')
    })
  return { page, errors }
}
