import type { Page } from 'playwright'
import { type Badge, leave, look, type Seen } from './badges'

const MOST_TAPS = 250
/** So often a day a badge may lead to something, and a button be of use. */
const MOST_VISITS = 2
const MOST_OFFERS = 20
/** Steps back or pauses in a row after which nothing is left. */
const MOST_IDLE = 6
/** Says that something is missing for what was tapped. */
const LACK = 'BagGetWayBox'

export interface Day {
  /** What he did, in order. */
  done: string[]
  /** What led to nothing. */
  vain: string[]
  errors: string[]
}

/** He tries them once more each day. */
const knownVain = new Set<string>()

/** Taps, and waits until the screen has answered. */
async function follow(page: Page, badge: Badge, before: Seen): Promise<Seen> {
  for (const [x, y] of badge.places) {
    await page.mouse.click(x, y)
    for (let wait = 0; wait < 6; wait++) {
      await page.waitForTimeout(250)
      const after = await look(page)
      if (after.state === before.state) continue
      // A button just tapped is deaf for a moment, and what was won flies in.
      await page.waitForTimeout(400)
      return look(page)
    }
  }
  return before
}

/**
 * Follows every badge until none is left that leads to something. `picture` is asked for where something stays lit,
 * `note` hears of each tap.
 */
export async function followBadges(
  page: Page,
  errors: string[],
  picture: (view: string) => Promise<unknown>,
  note: (step: string) => void,
): Promise<Day> {
  const tries = new Map<string, { fruitful: number; vain: number }>()
  const triesOf = ({ key }: Badge) => {
    if (!tries.has(key)) tries.set(key, { fruitful: 0, vain: 0 })
    return tries.get(key)!
  }
  const isWorthIt = (badge: Badge, most: number) => {
    const { fruitful, vain } = triesOf(badge)
    return !badge.isHere && fruitful < most && vain < (knownVain.has(badge.key) ? 1 : 2)
  }
  const day: Day = { done: [], vain: [], errors: [] }
  const vain = new Set<string>()
  let seen = await look(page)
  let idle = 0
  for (let taps = 0; taps < MOST_TAPS; taps++) {
    const lit = seen.badges.filter(({ isHere }) => isHere)
    // A tab that says there is something means what its page offers, and so does what a badge has opened.
    const offer =
      lit.length || seen.isBox ? seen.offers.find((each) => isWorthIt(each, MOST_OFFERS)) : undefined
    const badge = offer ?? seen.badges.find((each) => isWorthIt(each, MOST_VISITS))
    if (!badge) {
      note(`← ${seen.front}`)
      if (lit.length) await picture(seen.front || 'home')
      for (const { key } of lit) vain.add(`${key}*`)
      // Where everything loads, or somebody speaks, no badge can be tapped for a while.
      if (++idle > MOST_IDLE) break
      if (seen.front) await leave(page)
      else await page.waitForTimeout(1000)
      seen = await look(page)
      continue
    }
    idle = 0
    const after = await follow(page, badge, seen)
    const isFruitful = after !== seen && after.front !== LACK
    triesOf(badge)[isFruitful ? 'fruitful' : 'vain']++
    if (!isFruitful) vain.add(badge.key)
    else if (badge !== offer) day.done.push(badge.name)
    else day.done.push(`${day.done.at(-1)?.split('›')[0]}›${badge.name}`)
    note(`${isFruitful ? ' ' : '✗'} ${badge.key}`)
    seen = after
    day.errors.push(...errors.splice(0).map((error) => `${badge.key}: ${error}`))
  }
  for (const key of vain) knownVain.add(key)
  return { ...day, vain: [...vain] }
}
