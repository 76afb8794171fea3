import { writeFileSync } from 'node:fs'
import type { Page } from 'playwright'
import { item } from '../../game/shared/growth/rows/item'
import { usual } from '../../game/shared/growth/usual'
import { chapters } from '../../game/shared/world/chapters'
import { firstQuestOf } from '../../game/shared/world/quests'
import { control } from '../../server/control'
import { ACCOUNT, playIn } from '../../server/testing/growth'
import { Regular } from '../../server/testing/regular'
import { openBrowser, openGame } from '../gamePage'
import { logIn, logInAgain } from '../shots/login'
import { closeBoxes, tapPart } from '../shots/player'
import { buildGame } from '../site.mjs'
import { litRules, openEyes } from './builtPage'
import { Errands } from './errands'
import { serveOwnGame } from './ownGame'

declare const ombrel: any

/**
 * One player lives a month by the server's clock, in the built game: `npm run month [days] [first day]`. Each morning he
 * has his hour for quests and fights, by requests alone; then he logs in, follows every badge until none is left that
 * leads to something, and sleeps. Printed is what he did, what was new to him, and which badges led to nothing. Pictures
 * of where they led lie in `.cache/month`, where each day's taps stand too.
 *
 * Nothing is given to him. The days before his first one he has lived by requests alone.
 */

const [days = 28, first = 1] = process.argv.slice(2).map(Number)
const HOUR = 3_600_000
/** Ten past nine in the morning of a Monday: what begins at ten is under way when he comes to look. */
const begin = Date.UTC(2027, 1, 8, 1, 10)
const FOLDER = '.cache/month'
const outDir = `${FOLDER}/game-${first}`

await buildGame(outDir, true)
const game = await serveOwnGame(outDir)
const { clock } = game.server
const address = `${game.url}?frameRate=10&skipGuide=1`
control(game.server, { clock: { now: begin, speed: 0 }, calendar: true })
const life = await playIn(game)
const { player } = life
const regular = new Regular(life)

async function wakeUp(day: number): Promise<void> {
  clock.set({ now: begin + (day - 1) * 24 * HOUR, speed: 0 })
  await life.comeBack()
}

/** The maps that are open to him, and whatever he has of a kind. */
function possessions(): string[] {
  const { i, props, bootyList } = player
  const maps = chapters.filter(({ g }) => firstQuestOf(g) <= i.mainTask.id).map(({ name }) => name)
  const things = [...props.map(({ cId }) => cId), ...bootyList.map(({ id }) => id)]
  return [...maps, ...things.map((id) => item[id]!.name)]
}

const waitForViews = (page: Page, there: string, gone = '') =>
  page.waitForFunction(
    ([there, gone]) => {
      const views: object[] = ombrel.UI.instance._components
      const names = views.map((view) => view.constructor.name)
      return names.includes(there!) && !names.includes(gone!)
    },
    [there, gone],
  )

async function enter(page: Page, isFirst: boolean): Promise<void> {
  clock.set({ speed: 1 })
  if (isFirst) await logIn(page, ACCOUNT)
  else {
    await page.goto(address)
    await logInAgain(page)
  }
  await waitForViews(page, 'LoginScene')
  await tapPart(page, 'enterGame')
  await waitForViews(page, 'MenuView', 'LoginScene')
  await page.waitForTimeout(3000)
  await openEyes(page)
}

for (let day = 1; day < first; day++) {
  await wakeUp(day)
  await regular.live()
}

const browser = await openBrowser()
const { page, errors } = await openGame(browser, address)
page.setDefaultTimeout(90_000)
const known = new Set<string>()
for (let day = first; day < first + days; day++) {
  await wakeUp(day)
  await regular.goOut()
  await enter(page, day === first)
  await closeBoxes(page)
  const steps: string[] = []
  const errands = new Errands(page, {
    picture: (view) => page.screenshot({ path: `${FOLDER}/${day}-${view.replaceAll('/', ' ')}.png` }),
    note(step) {
      const failures = errors.splice(0)
      steps.push(step, ...failures.map((failure) => `  ✗✗ ${failure}`))
      writeFileSync(`${FOLDER}/${day}.txt`, steps.join('\n'))
      for (const failure of failures) console.error(`  ✗ ${step}: ${failure}`)
      if (failures.length) process.exitCode = 1
    },
  })
  await errands.run()
  const { done, vain } = errands
  const lit = await litRules(page)
  const { lv, fp } = player.i
  const things = [...new Set(done)]
  const news = [...things, ...possessions()].filter((thing) => !known.has(thing))
  for (const thing of news) known.add(thing)
  console.log(
    `第${day}天 · ${lv} 级 · 战力 ${fp} (同级 ${usual(lv).fp}) · ${done.length} 件事: ${things.join(' · ')}`,
  )
  console.log(`  新: ${news.join(' · ') || '无'}`)
  if (vain.size) console.log(`  徒劳: ${[...vain].join(' · ')}`)
  if (lit.length) console.log(`  未灭: ${lit.join(' · ')}`)
}
await browser.close()
await game.close()
process.exit()
