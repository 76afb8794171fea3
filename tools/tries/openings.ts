import { openBrowser, openGame } from '../gamePage'
import { waitForView } from '../shots/inGame'
import { closeBoxes, command, goGrown } from '../shots/player'
import { serveSources } from '../site.mjs'
import { args, isMissing, openersOf, openView } from '../smoke/features'
import { call } from './inPage'
import type { Left } from './left'
import { more } from './more'

declare const ombrel: any

/**
 * Opens each view again and again: `npm run openings [times] [part of an opener's name] [players]`. Some are closed while they
 * still come, and opened while they still go; in the end the connection is lost for a moment. Then many stand open when it is
 * lost, for a moment and for good, and somebody of the other sex comes after, so many players one after the other. Nothing may
 * go wrong, and after the first times nothing may be left that was not there before.
 */

const [times = '20', part = '', lastPlayer = '4'] = process.argv.slice(2)
const FIRST = 4
const LEVEL = 90
/** So many stand open when the next player comes. */
const AT_ONCE = 24
/** What may stay in memory, once and after each opening: the compiler and the browser keep some for themselves. */
const [MOST_KB, MOST_KB_EACH] = [500, 30]
/** Some faults need a moment that only every tenth opening meets; one or two more come with time: news, guides. */
const LEAST = 3
const isConnected = () => ombrel.getSocket().connected

const site = await serveSources()
const browser = await openBrowser()
const { page, errors } = await openGame(browser, `${site.url}?frameRate=30`)
page.setDefaultTimeout(120_000)

const meter = await page.context().newCDPSession(page)

/** The most of each thing that the view tried now has found: fights in the scene below come and go. */
let most: Left = {}

async function left(): Promise<Left> {
  const now = await call<Left>(page, 'left', 'left')
  for (const [name, count] of Object.entries(now)) most[name] = Math.max(count, most[name] ?? 0)
  return now
}

async function collect(): Promise<void> {
  await call(page, 'views', 'forgetWaits')
  await call(page, 'left', 'forgetDrawn')
  await page.requestGC()
}

/** In KB. */
async function memory(): Promise<number> {
  await collect()
  return (await meter.send('Runtime.getHeapUsage')).usedSize / 1000
}

async function loseConnection(): Promise<void> {
  await command(page, { dropSockets: true })
  await page.waitForFunction(() => !ombrel.getSocket().connected)
  await page.waitForFunction(isConnected)
}

/** Some views come late, and what closes takes its time: on a busy machine several seconds. */
async function addedTo(before: Left, from: number): Promise<string[]> {
  let added: string[] = []
  for (let tries = 0; tries < 5; tries++) {
    await page.waitForTimeout(1000)
    await call(page, 'views', 'close')
    await collect()
    added = more(before, await left(), from)
    if (!added.length) break
  }
  return added
}

function tell(name: string, added: string[]): void {
  const faults = new Set([...errors.splice(0), ...added])
  if (faults.size) process.exitCode = 1
  console.log(`${faults.size ? '✗' : '✓'} ${name}`)
  for (const fault of faults) console.log(`  ${fault}`)
}

const repeat = (name: string, times: number) => call(page, 'views', 'repeat', name, args[name] ?? [], times)

async function addedBy(name: string): Promise<string[]> {
  await left()
  const before = { ...most }
  const usedBefore = await memory()
  await repeat(name, Number(times))
  await loseConnection()
  const added = await addedTo(before, Math.max(LEAST, Number(times) / 10))
  const used = Math.round((await memory()) - usedBefore)
  return used > MOST_KB + MOST_KB_EACH * Number(times) ? [...added, `${used} KB more`] : added
}

/** What only the first visits to its pages bring does not come again. */
async function tryOut(name: string): Promise<void> {
  most = {}
  try {
    await call(page, 'views', 'stayHere')
    await repeat(name, FIRST)
    await addedTo({}, Number.POSITIVE_INFINITY)
    const added = await addedBy(name)
    tell(name, added.length && !errors.length ? await addedBy(name) : added)
  } catch (error) {
    if (!isMissing(String(error))) tell(name, [String(error)])
  }
}

/** The others of the feature open over the first, which brings their texts and pictures. */
async function tryFeature(first: string): Promise<string[]> {
  await closeBoxes(page)
  await tryOut(first)
  const others = await call<string[]>(page, 'views', 'addOpeners', first)
  if (others.length) await openView(page, first)
  for (const name of others) await tryOut(name)
  return [first, ...others]
}

/** The connection is lost for good with all these open, and somebody of the other sex logs in. */
async function leaveOpen(names: string[]): Promise<Left> {
  for (const name of names) {
    await call(page, 'views', 'forgetWaits')
    const failure = await openView(page, name, 0)
    if (failure) errors.push(`${name}: ${failure}`)
  }
  await loseConnection()
  await command(page, { dropSockets: true })
  await page.evaluate(() => (globalThis as any).reload(true))
  // What is held from here stays in the page's memory.
  await (await waitForView(page, 'AccountLoginBox')).dispose()
  await page.waitForTimeout(3000)
  await collect()
  const nobody = await left()
  await begin()
  return nobody
}

let players = 0

/** Accounts get heroes and heroines by turns. */
async function begin(): Promise<void> {
  await goGrown(page, `opener${++players}`, LEVEL, { guild: '听雨楼' })
  await command(page, { calendar: true })
  await page.waitForTimeout(2000)
  await closeBoxes(page)
}

await begin()
await call(page, 'left', 'follow')
const ways = [...(await openersOf(page)), ...(await call<string[]>(page, 'views', 'addWays'))]
const openers = ways.filter((name) => new RegExp(part, 'i').test(name))
if (!openers.length) {
  console.error(`No opener has "${part}" in its name. There are: ${ways.join(', ')}.`)
  process.exit(1)
}
while (openers.length) {
  const tried: string[] = []
  for (const name of openers.splice(0, AT_ONCE)) tried.push(...(await tryFeature(name)))
  const visits: Left[] = []
  for (let player = 0; player < Number(lastPlayer); player++) visits.push(await leaveOpen(tried))
  const added = more(visits[1] ?? visits[0]!, visits.at(-1)!, Math.max(2, visits.length / 10))
  tell(`${visits.length} players, each after ${tried.join(', ')}`, added)
}
await Promise.all([browser.close(), site.close()])
