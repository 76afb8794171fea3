import { mkdirSync } from 'node:fs'
import { cpus } from 'node:os'
import { setTimeout } from 'node:timers/promises'
import { parseArgs } from 'node:util'
import { allScreens } from './allScreens'
import { artFiles, showArt } from './art'
import { Photographer } from './photographer'
import { isOverloaded, roomForPages } from './roomForPages'
import type { Screen } from './screen'

const LOOK_AGAIN_MS = 20_000
const FOLDER = '.cache/shots'

const features = await allScreens()
const SCREENS = features.flat()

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

/** Pictures of one feature need the same events, and are taken in one world. */
const queue = features
  .map((screens) => screens.filter((screen) => wanted.includes(screen)))
  .filter(({ length }) => length)
  .sort((one, other) => other.length - one.length)

async function take(photographer: Photographer, screen: Screen): Promise<void> {
  const path = `${FOLDER}/${screen.name}${ending}.png`
  const shoot = () => photographer.shoot(screen, path).catch((error): string[] => [error.message])
  let errors = await shoot()
  if (errors.length) {
    // What a busy machine was too slow for goes well later; what is really wrong fails again.
    console.log(`… ${path}\n  ${errors.join('\n  ')}`)
    errors = await shoot()
  }
  console.log(`${errors.length ? '✗' : '✓'} ${path}`)
  for (const error of errors) console.error(`  ${error}`)
  if (errors.length) process.exitCode = 1
}

let atWork = 0

async function work(photographer: Photographer): Promise<void> {
  atWork++
  while (queue.length && (atWork === 1 || !isOverloaded()))
    for (const screen of queue.shift()!) await take(photographer, screen)
  atWork--
  await photographer.close()
}

const workers: Promise<void>[] = []

/** Pages mostly wait for their game, but on a busy machine several at once only keep each other waiting. */
async function hire(most: number): Promise<void> {
  // One after the other, since each compiles all sources.
  for (let left = Math.min(most, queue.length); left > 0; left--)
    workers.push(work(await Photographer.begin(values.url, size)))
}

/** What kept the machine busy at first may have ended since. */
async function hireMore(): Promise<void> {
  while (queue.length) {
    await setTimeout(LOOK_AGAIN_MS)
    if (atWork < cpus().length && (await roomForPages()) >= 1) await hire(1)
  }
}

await hire(Math.max(1, Math.round(await roomForPages())))
hireMore().catch(console.error)
// Those who come later are waited for as well.
for (const worker of workers) await worker
process.exit()
