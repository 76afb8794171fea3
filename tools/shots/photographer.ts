import type { Browser, Page } from 'playwright'
import { type GamePage, openBrowser, openGame } from '../gamePage'
import { serveSources } from '../site.mjs'
import { hiddenBy } from './inFront'
import type { Screen } from './screen'

declare const ombrel: any

/** A page that waits for something in vain must not keep the others waiting. */
const PATIENCE_MS = 180_000

async function within<T>(work: Promise<T> | undefined): Promise<T | undefined> {
  let timer: NodeJS.Timeout | undefined
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(fail, PATIENCE_MS, new Error('no end after three minutes'))
  })
  return Promise.race([work, late]).finally(() => clearTimeout(timer))
}

/** On a busy machine news of the player's growth come late, one after the other, and would lie over what is to be seen. */
const closeUninvited = (page: Page, shows: string) =>
  page.evaluate(async (shows) => {
    const { UI } = (globalThis as any).ombrel
    const isUninvited = ({ skinName, constructor: { name } }: any) =>
      ![name, skinName].includes(shows) &&
      /^(LevelUpPanel|TitleActivateView|FunUnlockPanel|KillBanner)$/.test(name)
    for (let free = 0, tries = 0; free < 5 && tries < 100; tries++) {
      const found = UI.instance._components.filter(isUninvited)
      free = found.length ? 0 : free + 1
      for (const view of found) UI.remove(view)
      await new Promise((done) => setTimeout(done, 50))
    }
  }, shows)

/** Clouds and signs of loading lie over what is still on its way. */
const awaitArrival = (page: Page, shows: string) =>
  page.waitForFunction(
    (shows) =>
      !(globalThis as any).ombrel?.UI.instance?._components.some(
        ({ visible, constructor: { name } }: any) => visible && name !== shows && /Loading/.test(name),
      ),
    shows,
  )

/** Brings a page back to where a new one begins, without loading all of the game again. */
const beginAnew = (page: Page) =>
  page.evaluate(async () => {
    const { ombrel, reload } = globalThis as any
    const isLogin = (view: object) => view.constructor.name === 'AccountLoginBox'
    localStorage.clear()
    // Some pictures hold a moment.
    const clock = '/engine/time/clock.ts'
    const { setClock } = await import(/* @vite-ignore */ clock)
    setClock(null)
    await reload(true)
    for (let tries = 0; tries < 200; tries++) {
      if (ombrel.UI.instance._components.some(isLogin)) return true
      await new Promise((next) => setTimeout(next, 100))
    }
    return false
  })

/** Whether a screen needs a page of its own. */
const isSpecial = ({ options, size, steps, isLast }: Screen) => !!options || !!size || !steps || !!isLast

/**
 * Takes one picture after the other, in a browser and a world of his own: pages of one browser wait for each other to be
 * drawn, and events that one picture needs would end those of another.
 */
export class Photographer {
  /** Where the next player can begin. */
  private kept: GamePage | undefined

  private constructor(
    private readonly url: string,
    private readonly browser: Browser,
    private readonly size: Screen['size'],
  ) {}

  static async begin(url?: string, size?: Screen['size']): Promise<Photographer> {
    const [site, browser] = await Promise.all([url ? { url } : serveSources(), openBrowser()])
    return new Photographer(site.url, browser, size)
  }

  /** What was wrong with it. */
  async shoot(screen: Screen, path: string): Promise<string[]> {
    const isAlone = isSpecial(screen)
    const { page, errors } = (!isAlone && this.kept) || (await this.open(screen))
    // Steps wait for what a busy machine takes its time over.
    page.setDefaultTimeout(PATIENCE_MS / 2)
    const { shows, steps } = screen
    if (await page.evaluate(() => window.__gameReady))
      await within(steps?.(page)).catch((error) => errors.push(`its steps failed: ${error.message}`))
    await awaitArrival(page, shows).catch(() => {})
    await closeUninvited(page, shows).catch(() => {})
    const before = await hiddenBy(page, shows).catch((error) => error.message)
    await page.screenshot({ path }).catch((error) => errors.push(`no picture: ${error.message}`))
    // What goes by itself may have gone while the picture was taken.
    const other = before ?? (await hiddenBy(page, shows).catch((error) => error.message))
    if (other) errors.push(`it shows ${other} where ${shows} should be`)
    // Some pictures answer in the server's place.
    await page.unrouteAll().catch(() => {})
    const goesOn = !isAlone && !errors.length && (await within(beginAnew(page)).catch(() => false))
    // What went wrong while its player left would be laid to the next one.
    const isClean = goesOn && !errors.length
    if (!isAlone) this.kept = isClean ? { page, errors } : undefined
    if (!isClean) await within(page.close()).catch(() => {})
    return errors
  }

  private open({ options = '', size }: Screen): Promise<GamePage> {
    return openGame(this.browser, `${this.url}?frameRate=30&${options}`, this.size ?? size)
  }

  async close(): Promise<void> {
    await within(this.browser.close()).catch(() => {})
  }
}
