import { openBrowser, openGame } from '../gamePage'
import { closeBoxes, command, goGrown } from '../shots/player'
import { serveSources } from '../site.mjs'
import { openersOf, openView } from '../smoke/features'
import { call } from './inPage'
import type { Left } from './left'
import { more } from './more'

/**
 * Opens each view again and again: `npm run openings [times] [part of an opener's name]`. Some are closed while they still
 * come, and opened while they still go; in the end the connection is lost for a moment, and then for good: somebody of the
 * other sex comes after. Nothing may go wrong, and after the first times nothing may be left that was not there before.
 */

const [times = '20', part = ''] = process.argv.slice(2)
const FIRST = 4
const LEVEL = 90
/** So many stand open when the next player comes. */
const AT_ONCE = 8
const isConnected = () => (globalThis as any).ombrel.getSocket().connected

const site = await serveSources()
const browser = await openBrowser()
const { page, errors } = await openGame(browser, `${site.url}?frameRate=10`)
page.setDefaultTimeout(120_000)

const left = () => call<Left>(page, 'left', 'left')

async function loseConnection(): Promise<void> {
  await command(page, { dropSockets: true })
  await page.waitForFunction(() => !(globalThis as any).ombrel.getSocket().connected)
  await page.waitForFunction(isConnected)
}

async function repeat(name: string, times: number): Promise<void> {
  for (let time = 1; time <= times && !errors.length; time++) {
    const isHurried = time % 2 === 0
    const failure = await openView(page, name, isHurried ? 0 : undefined)
    if (failure) errors.push(failure)
    if (time === times) await loseConnection()
    await call(page, 'views', 'close')
  }
}

/** Some views come late, and what closes takes its time: on a busy machine several seconds. */
async function addedTo(before: Left, from: number): Promise<string[]> {
  let added: string[] = []
  for (let tries = 0; tries < 5; tries++) {
    await page.waitForTimeout(1000)
    await call(page, 'views', 'close')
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

async function tryOut(name: string): Promise<void> {
  await call(page, 'views', 'stayHere')
  await repeat(name, FIRST)
  await addedTo({}, Number.POSITIVE_INFINITY)
  const before = await left()
  await repeat(name, Number(times))
  tell(name, await addedTo(before, Number(times) / 2))
}

/** The connection is lost for good with all these open, and somebody of the other sex logs in. */
async function leaveOpen(names: string[]): Promise<Left> {
  for (const name of names) {
    const failure = await openView(page, name, 0)
    if (failure) errors.push(`${name}: ${failure}`)
  }
  await command(page, { dropSockets: true })
  await page.evaluate(() => (globalThis as any).reload(true))
  await page.waitForFunction(() =>
    (globalThis as any).ombrel.UI.instance._components.some(
      (view: object) => view.constructor.name === 'AccountLoginBox',
    ),
  )
  await page.waitForTimeout(3000)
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
const openers = (await openersOf(page)).filter((name) => new RegExp(part).test(name))
while (openers.length) {
  const some = openers.splice(0, AT_ONCE)
  for (const name of some) {
    await closeBoxes(page)
    await tryOut(name)
    const others = await call<string[]>(page, 'views', 'addOpeners', name)
    if (!others.length) continue
    await openView(page, name)
    for (const other of others) await tryOut(other)
  }
  const visits: Left[] = []
  for (let player = 0; player < 4; player++) visits.push(await leaveOpen(some))
  tell(`the next player after ${some.join(', ')}`, more(visits[1]!, visits[3]!, 2))
}
await Promise.all([browser.close(), site.close()])
