import { mkdirSync, readdirSync } from 'node:fs'
import { availableParallelism, loadavg } from 'node:os'
import { parseArgs } from 'node:util'
import { openBrowser, openGame } from '../gamePage'
import { serveSources } from '../site.mjs'
import { artFiles, showArt } from './art'
import { hiddenBy } from './inFront'
import type { Screen } from './screen'

/** Software drawing takes most of a core for each page. On a busy machine several at once only keep each other waiting. */
const atOnce = Math.min(4, Math.max(1, Math.floor(availableParallelism() - loadavg()[0]!)))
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
const browser = await openBrowser()

/** A page that waits for something in vain must not keep the others waiting. */
const PATIENCE_MS = 180_000

async function within<T>(work: Promise<T> | undefined): Promise<T | undefined> {
  let timer: NodeJS.Timeout | undefined
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(fail, PATIENCE_MS, new Error('no end after three minutes'))
  })
  return Promise.race([work, late]).finally(() => clearTimeout(timer))
}

async function shoot({ name, shows, options = '', steps, ...screen }: Screen): Promise<void> {
  // Software drawing takes all it can get; a picture needs few frames before it.
  const { page, errors } = await openGame(browser, `${url}?frameRate=10&${options}`, size ?? screen.size)
  // Steps wait for what a busy machine takes its time over.
  page.setDefaultTimeout(PATIENCE_MS / 2)
  if (await page.evaluate(() => window.__gameReady))
    await within(steps?.(page)).catch((error) => errors.push(`its steps failed: ${error.message}`))
  const before = await hiddenBy(page, shows).catch((error) => error.message)
  await page
    .screenshot({ path: `${FOLDER}/${name}${ending}.png` })
    .catch((error) => errors.push(`no picture: ${error.message}`))
  // What goes by itself may have gone while the picture was taken.
  const other = before ?? (await hiddenBy(page, shows).catch((error) => error.message))
  if (other) errors.push(`it shows ${other} where ${shows} should be`)
  await within(page.close()).catch(() => {})
  console.log(`${errors.length ? '✗' : '✓'} ${FOLDER}/${name}${ending}.png`)
  for (const error of errors) console.error(`  ${error}`)
  if (errors.length) process.exitCode = 1
}

const queue = [...wanted]
// The first one has all sources compiled; more at once would only wait for them too.
await shoot(queue.shift()!)
const work = async () => {
  for (let next = queue.shift(); next; next = queue.shift()) await shoot(next)
}
await Promise.all(Array.from({ length: atOnce }, work))
await within(Promise.all([browser.close(), site?.close()])).finally(() => process.exit())
