import type { Page } from 'playwright'
import { openBrowser, openGame } from '../gamePage'
import { goHome } from '../shots/login'
import { closeBoxes, command } from '../shots/player'
import { serveSources } from '../site.mjs'
import { type Badge, countRequests, litRules, look, type Seen } from './badges'

/**
 * One player lives a month by the server's clock: `npm run month [days] [first day]`. Each morning he follows every badge
 * until none is left that leads to something, and then sleeps. Printed is what he did, and which badges led to nothing;
 * those with a star have a picture in `.cache/month`.
 */

const [days = 28, first = 1] = process.argv.slice(2).map(Number)
const HOUR = 3_600_000
/** Eight in the morning of a Monday. */
const begin = Date.UTC(2027, 1, 8, 0)
/** The level that he has come to on that day. */
const levelOn = (day: number) => Math.round(16 + 11 * Math.sqrt(day))
const MOST_TAPS = 400
const FOLDER = '.cache/month'

const site = await serveSources()
const browser = await openBrowser()
const { page, errors } = await openGame(browser, `${site.url}?frameRate=10`)
page.setDefaultTimeout(90_000)
await goHome(page, 'wusong')
await countRequests(page)
await command(page, { calendar: true })

const keyOf = ({ view, name }: Badge) => `${view} ${name}`

/** Taps, and waits until the screen has answered. */
async function follow(page: Page, badge: Badge, before: Seen): Promise<Seen> {
  for (const [x, y] of badge.places) {
    await page.mouse.click(x, y)
    for (let wait = 0; wait < 6; wait++) {
      await page.waitForTimeout(250)
      const after = await look(page)
      if (after.state !== before.state) return after
    }
  }
  return before
}

function leave(page: Page): Promise<void> {
  return page.evaluate(async () => {
    const { UI, put } = (globalThis as any).ombrel
    const views = UI.instance._components.filter((view: any) => [2, 4].includes(view.componentType))
    if (views.length) UI.remove(views.at(-1))
    if (views.length < 2) put('goto_module', 'world')
    await new Promise((done) => setTimeout(done, 500))
  })
}

/** What he followed, in order, and what led to nothing. */
async function followAll(page: Page, day: number): Promise<{ done: string[]; vain: string[] }> {
  const tries = new Map<string, { fruitful: number; vain: number }>()
  const triesOf = (badge: Badge) => {
    const key = keyOf(badge)
    if (!tries.has(key)) tries.set(key, { fruitful: 0, vain: 0 })
    return tries.get(key)!
  }
  const isWorthIt = (badge: Badge) => {
    const { fruitful, vain } = triesOf(badge)
    return !badge.isHere && fruitful < 4 && vain < 2
  }
  const done: string[] = []
  const vain = new Set<string>()
  let seen = await look(page)
  for (let taps = 0; taps < MOST_TAPS; taps++) {
    const lit = seen.badges.filter(({ isHere }) => isHere)
    // A tab that says there is something means what its page offers.
    const badge = seen.badges.find(isWorthIt) ?? (lit.length ? seen.offers.find(isWorthIt) : undefined)
    if (!badge) {
      if (lit.length) await page.screenshot({ path: `${FOLDER}/${day}-${seen.front || 'home'}.png` })
      for (const each of lit) vain.add(`${keyOf(each)}*`)
      if (!seen.front) break
      await leave(page)
      seen = await look(page)
      continue
    }
    const after = await follow(page, badge, seen)
    const isFruitful = after !== seen
    triesOf(badge)[isFruitful ? 'fruitful' : 'vain']++
    if (isFruitful) done.push(keyOf(badge))
    else vain.add(keyOf(badge))
    seen = after
    for (const error of errors.splice(0)) {
      process.exitCode = 1
      console.error(`  ✗ ${keyOf(badge)}: ${error}`)
    }
  }
  return { done, vain: [...vain] }
}

for (let day = first; day < first + days; day++) {
  await command(page, { clock: { now: begin + (day - 1) * 24 * HOUR }, player: { grow: levelOn(day) } })
  await page.waitForTimeout(3000)
  await closeBoxes(page)
  const { done, vain } = await followAll(page, day)
  const left = await litRules(page)
  console.log(`第${day}天 · ${levelOn(day)} 级 · ${done.length} 件事: ${[...new Set(done)].join(' · ')}`)
  if (vain.length) console.log(`  徒劳: ${vain.join(' · ')}`)
  if (left.length) console.log(`  未灭: ${left.join(' · ')}`)
}
await Promise.all([browser.close(), site.close()])
