import { openBrowser, openGame } from '../gamePage'
import { goGrown } from '../shots/player'
import { serveSources } from '../site.mjs'
import { openAndClose, openersOf } from '../smoke/features'
import { left } from './left'

/**
 * Opens each view that the home leads to again and again: `npm run openings [times] [part of a name]`. Nothing may go
 * wrong, and after the first times nothing may be left that was not there before.
 */

const [times = '20', part = ''] = process.argv.slice(2)
const FIRST = 3

const site = await serveSources()
const browser = await openBrowser()
const { page, errors } = await openGame(browser, `${site.url}?frameRate=10`)
await goGrown(page, 'opener', 60)

for (const name of (await openersOf(page)).filter((each) => each.includes(part))) {
  const open = async (times: number) => {
    for (let time = 0; time < times; time++) {
      const failure = await openAndClose(page, name)
      if (failure) errors.push(failure)
      if (errors.length) break
    }
    return left(page)
  }
  const before = await open(FIRST)
  const after = await open(Number(times))
  const more = after.map((count, at) => count - before[at]!)
  // What comes with time and news is less than one for every other opening.
  if (more.some((count) => count > Number(times) / 2)) errors.push(`${more.join(', ')} more left`)
  console.log(`${errors.length ? '✗' : '✓'} ${name}: ${after.join(', ')}`)
  for (const error of new Set(errors.splice(0))) {
    process.exitCode = 1
    console.error(`  ${error}`)
  }
}
await Promise.all([browser.close(), site.close()])
