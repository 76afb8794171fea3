import type { Page } from 'playwright'
import { bossesOf, chapters, type Level } from '../../game/shared/world/chapters'
import { openBrowser, openGame } from '../gamePage'
import { goHome } from '../shots/login'
import { closeBoxes, command } from '../shots/player'
import { moments, play } from '../shots/screens/chapters'
import { serveSources } from '../site.mjs'
import { call } from './inPage'
import type { Left } from './left'
import { more } from './more'

declare const ombrel: any

/**
 * One player walks through all maps: `npm run walk [first chapter]`. In each level he meets what is special about it and
 * loses the connection in the middle. Nothing may go wrong, and nothing of all that may be left in the end.
 */

const first = Number(process.argv[2] ?? 2)
const patience = 40_000

/** Until the level stands there, or stands there again. */
function arrive(page: Page, id: number): Promise<unknown> {
  const stands = (wanted: number) => {
    const { UI } = ombrel
    const panel = UI.getUIComponent('FightPanel')
    return panel?._level === wanted && !panel._isCut && panel.monsterList.length > 0
  }
  return page.waitForFunction(stands, id, { timeout: patience, polling: 500 })
}

async function enter(page: Page, { id }: Level): Promise<void> {
  await page.evaluate(async (key) => {
    const source = '/game/world/router/jumpTo.ts'
    const { jumpTo } = await import(/* @vite-ignore */ source)
    jumpTo(key)
  }, `main_${id}`)
}

/** Past the boss outside, who opens nearly every door by his fall. */
async function goIn(page: Page, outer: Level): Promise<void> {
  await command(page, { fight: { who: bossesOf(outer)[0], set: { hp: 0 } } })
  await page.waitForTimeout(500)
  await page.evaluate(() => ombrel.put('fight_switch_scene'))
}

async function stay(page: Page, id: number): Promise<void> {
  await arrive(page, id)
  await play(page, moments[id] ?? [])
  await command(page, { dropSockets: true })
  await page.waitForTimeout(1000)
  await arrive(page, id)
}

const site = await serveSources()
const browser = await openBrowser()
const { page, errors } = await openGame(browser, `${site.url}?frameRate=10`)
await goHome(page, `walker${first}`)
await command(page, { player: { grow: 210, set: { mainTask: { id: 60, do: 0 } } } })
await closeBoxes(page)
await page.evaluate(
  async (groups) => {
    const source = '/game/world/firstView/firstViewMarks.ts'
    const { setShown } = await import(/* @vite-ignore */ source)
    groups.forEach(setShown)
  },
  chapters.map(({ g }) => g),
)

const walked = chapters.filter((chapter) => chapter.g >= first)
/** After the first map: what a fight needs for itself is there from then on. */
let before: Left | undefined
let now: Left = {}
for (const { g, name, levels } of walked) {
  const [outer, inner] = levels
  try {
    await enter(page, outer!)
    await stay(page, outer!.id)
    if (inner) {
      await goIn(page, outer!)
      await stay(page, inner.id)
    }
  } catch (error) {
    errors.push(String(error))
  }
  await call(page, 'left', 'forgetDrawn')
  now = await call<Left>(page, 'left', 'left')
  before ??= now
  console.log([`${errors.length ? '✗' : '✓'} ${g} ${name}`, ...more(before, now)].join(', '))
  for (const error of errors.splice(0)) {
    process.exitCode = 1
    console.error(`  ${error}`)
  }
}
/** Each map is different, but what all of them leave is too much. */
const left = more(before ?? {}, now, Math.max(4, walked.length - 1))
if (left.length) {
  process.exitCode = 1
  console.error(`✗ Left by these maps: ${left.join(', ')}`)
}
await Promise.all([browser.close(), site.close()])
