import { mkdirSync, readdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import type { Browser, Page } from 'playwright'
import { type GamePage, openBrowser, openGame } from '../gamePage'
import { serveSources } from '../site.mjs'
import { artFiles, showArt } from './art'
import { freeCores } from './freeCores'
import { hiddenBy } from './inFront'
import type { Screen } from './screen'

/** Pages mostly wait for their game, but on a busy machine several at once only keep each other waiting. */
const atOnce = Math.max(1, Math.round(await freeCores()))
const FOLDER = '.cache/shots'

const files = readdirSync(new URL('screens', import.meta.url))
const features = await Promise.all(
  files.map((file): Promise<{ screens: Screen[] }> => import(`./screens/${file}`)),
)
const SCREENS = features.flatMap(({ screens }) => screens)

const options = { url: { type: 'string' }, high: { type: 'string' } } as const
const { values, positionals } = parseArgs({ options, allowPositionals: true })
/** "--high 1000" takes the pictures on screens of that height. */
const size: Screen['size'] = values.high ? [750, Number(values.high)] : undefined
const ending = values.high ? `-${values.high}` : ''
/** "art" is all that recipes draw, "art/fight" what one of their files does. */
const art = artFiles.filter((file) => positionals.includes('art') || positionals.includes(`art/${file}`))
const wanted = positionals.length ? SCREENS.filter(({ name }) => positionals.includes(name)) : SCREENS
const known = ['art', ...artFiles.map((file) => `art/${file}`), ...SCREENS.map(({ name }) => name)]
const unknown = positionals.filter((name) => !known.includes(name))
if (unknown.length) {
  console.error(`Nothing is named ${unknown.join(', ')}. There are: ${known.join(', ')}.`)
  process.exit(1)
}
if (art.length) await showArt(art)
if (!wanted.length) process.exit()

mkdirSync(FOLDER, { recursive: true })
const site = values.url ? undefined : await serveSources()
const url = values.url ?? site!.url

/** A page that waits for something in vain must not keep the others waiting. */
const PATIENCE_MS = 180_000

async function within<T>(work: Promise<T> | undefined): Promise<T | undefined> {
  let timer: NodeJS.Timeout | undefined
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(fail, PATIENCE_MS, new Error('no end after three minutes'))
  })
  return Promise.race([work, late]).finally(() => clearTimeout(timer))
}

/** On a busy machine news of the player's growth come late, and would lie over what is to be seen. */
const closeUninvited = (page: Page, shows: string) =>
  page.evaluate((shows) => {
    const { UI } = (globalThis as any).ombrel
    for (const view of [...UI.instance._components]) {
      const { name } = view.constructor
      if (name !== shows && /^(LevelUpPanel|TitleActivateView|FunUnlockPanel)$/.test(name)) UI.remove(view)
    }
  }, shows)

/** Brings a page back to where a new one begins, without loading all of the game again: undefined where that fails. */
async function anew(open: GamePage): Promise<GamePage | undefined> {
  const begins = open.page.evaluate(async () => {
    const { ombrel, reload } = globalThis as any
    const isLogin = (view: object) => view.constructor.name === 'AccountLoginBox'
    localStorage.clear()
    await reload(true)
    for (let tries = 0; tries < 200; tries++) {
      if (ombrel.UI.instance._components.some(isLogin)) return true
      await new Promise((next) => setTimeout(next, 100))
    }
    return false
  })
  if (await within(begins).catch(() => false)) return open
  await within(open.page.close()).catch(() => {})
}

async function shoot(browser: Browser, screen: Screen, kept?: GamePage): Promise<GamePage | undefined> {
  const { name, shows, options = '', steps } = screen
  const open = kept ?? (await openGame(browser, `${url}?frameRate=30&${options}`, size ?? screen.size))
  const { page, errors } = open
  // Steps wait for what a busy machine takes its time over.
  page.setDefaultTimeout(PATIENCE_MS / 2)
  if (await page.evaluate(() => window.__gameReady))
    await within(steps?.(page)).catch((error) => errors.push(`its steps failed: ${error.message}`))
  await closeUninvited(page, shows).catch(() => {})
  const before = await hiddenBy(page, shows).catch((error) => error.message)
  await page
    .screenshot({ path: `${FOLDER}/${name}${ending}.png` })
    .catch((error) => errors.push(`no picture: ${error.message}`))
  // What goes by itself may have gone while the picture was taken.
  const other = before ?? (await hiddenBy(page, shows).catch((error) => error.message))
  if (other) errors.push(`it shows ${other} where ${shows} should be`)
  console.log(`${errors.length ? '✗' : '✓'} ${FOLDER}/${name}${ending}.png`)
  for (const error of errors) console.error(`  ${error}`)
  if (errors.length) process.exitCode = 1
  if (!errors.length && !isSpecial(screen)) return anew(open)
  await within(page.close()).catch(() => {})
}

/** Whether a screen needs a page of its own. */
const isSpecial = ({ options, size, steps, isLast }: Screen) => !!options || !!size || !steps || !!isLast

/** Those of one feature come one after the other: what one does to the world would disturb the next. */
const queue = features
  .map(({ screens }) => screens.filter((screen) => wanted.includes(screen)))
  .filter(({ length }) => length)
  .sort((one, other) => other.length - one.length)

/** A browser draws all its pages in one process, where they wait for each other: each worker has its own. */
async function work(): Promise<void> {
  const browser = await openBrowser()
  let kept: GamePage | undefined
  for (let screens = queue.shift(); screens; screens = queue.shift())
    for (const screen of screens) {
      if (isSpecial(screen)) await shoot(browser, screen)
      else kept = await shoot(browser, screen, kept)
    }
  await within(browser.close()).catch(() => {})
}

await Promise.all(Array.from({ length: Math.min(atOnce, queue.length) }, work))
await within(site?.close()).finally(() => process.exit())
