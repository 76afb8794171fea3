import { readFileSync } from 'node:fs'
import { parseArgs } from 'node:util'
import type { Page } from 'playwright'
import { type GamePage, openBrowser, openGame } from '../gamePage'
import { converter } from '../resources/texts'
import { allScreens } from '../shots/allScreens'
import { closeBoxes, command, goGrown } from '../shots/player'
import { serveSources } from '../site.mjs'
import { openersOf, openView } from '../smoke/features'
import type { Control, Front } from './controls'
import { call } from './inPage'
import { SLOW_MS, watchWork } from './work'
import type { Writing } from './writing'

/**
 * Taps each control of each view once: `npm run taps [part of an opener's name, or a view's whole name…]`, with `--high 1624`
 * on a high screen, with `--locate zh_hant` in the other language. A line for each says what the player noticed:
 *
 *     ✓ something    ∅ nothing    ░ nothing, and it is switched off    ? nothing, but the server was asked
 *     ✗ an error     ▒ it can't be reached, and what lies over it       ✎ a text that can't be read
 *
 * Those that kept the page busy for too long say so. `--after file` leaves out what the lines in that file name, and
 * `--pictures` keeps one of each view in `.cache/taps`, `--traces` what the page did in those slow taps. With `--screens` the
 * names are those of `npm run shots`, and what lies in front there is tried out.
 */

const { values, positionals } = parseArgs({
  options: {
    high: { type: 'string', default: '1334' },
    locate: { type: 'string', default: 'zh_cn' },
    level: { type: 'string', default: '90' },
    pages: { type: 'string', default: '3' },
    after: { type: 'string' },
    pictures: { type: 'boolean' },
    traces: { type: 'boolean' },
    screens: { type: 'boolean' },
  },
  allowPositionals: true,
})
/** For each opener; what it leads to has others. */
const MOST_TAPS = 400
const HOME = 'home'

const former = values.after ? readFileSync(values.after, 'utf8').split('\n') : []
const tried = new Set(former.flatMap((line) => /^[✓∅░?] (.* · .*): /.exec(line)?.[1] ?? []))
const told = new Set<string>()
/** The control that led to a view. */
const leaders = new Map<string, string>()

const site = await serveSources()

let players = 0

async function openPage(options = '', size = [750, Number(values.high)]): Promise<GamePage> {
  const url = `${site.url}?frameRate=10&locate=${values.locate}&${options}`
  // A browser measures one page at a time.
  const game = await openGame(await openBrowser(), url, size)
  game.page.setDefaultTimeout(200_000)
  game.page.on('popup', (other) => other.close())
  return game
}

const close = ({ page }: GamePage) => page.context().browser()!.close()

async function begin(): Promise<GamePage> {
  const game = await openPage()
  const { page } = game
  await goGrown(page, `tapper${++players}`, Number(values.level), {
    guild: '青山',
    add: { sc: 1e7, gc: 1e5 },
  })
  await command(page, { calendar: true })
  await page.waitForTimeout(2000)
  await closeBoxes(page)
  await call(page, 'finger', 'followRequests')
  await call(page, 'views', 'addWays')
  return game
}

function tell(mark: string, what: string, more = ''): void {
  const line = `${mark} ${what}: ${more}`
  if (told.has(mark + what)) return
  told.add(mark + what)
  if (mark !== '✓') process.exitCode = 1
  console.log(line)
}

const traditional = converter({})

async function readAll(page: Page): Promise<void> {
  for (const { where = '', text, fault } of await call<Writing[]>(page, 'writing', 'read')) {
    if (fault) tell('✎', where, `${fault}: ${text}`)
    else if (values.locate === 'zh_hant' && traditional('', text) !== text) tell('✎', text, 'simplified')
  }
}

const pictured = new Set<string>()

async function picture(page: Page, view: string): Promise<void> {
  if (!values.pictures || pictured.has(view)) return
  pictured.add(view)
  await page.screenshot({ path: `.cache/taps/${view || HOME}.png` })
}

const keyOf = (view: string, { name }: Control) => `${view} · ${name}`
const leadsAway = ({ name }: Control) => /close|back|return|exit|cancel|取消|关闭/i.test(name)

/** What leads away comes last. */
function next({ view, controls }: Front): Control | undefined {
  const left = controls.filter((control) => control.place && !tried.has(keyOf(view, control)))
  return left.find((control) => !leadsAway(control)) ?? left[0]
}

function markOf(did: string, { isEnabled, isSelected, name }: Control): string {
  // Whoever taps the tab that he is on expects nothing, and "已领取" or "未达成" on a grey button says why.
  if (isSelected || isNoticed(did) || / [已未]/.test(name)) return '✓'
  if (!isEnabled) return '░'
  return did ? '?' : '∅'
}

const isNoticed = (did: string) => !!did && !did.startsWith('asked')

async function tapIt({ page, errors }: GamePage, front: Front, control: Control): Promise<string> {
  const key = keyOf(front.view, control)
  tried.add(key)
  const longestWork = await watchWork(page, values.traces)
  const tap = ({ place, patience }: Control) => call<string>(page, 'finger', 'tap', ...place!, patience)
  let did = await tap(control)
  // One row may be chosen already, or be the player himself.
  const other = front.controls.findLast((each) => each.name === control.name && each.place)
  if (other && other !== control && !isNoticed(did)) did = await tap(other)
  const busy = await longestWork(`.cache/taps/${key.replace(/[\s/]+/g, ' ')}.json`)
  for (const [, name] of did.matchAll(/\+(\w+)/g)) leaders.set(name!, key)
  for (const error of new Set(errors.splice(0))) tell('✗', key, error)
  tell(markOf(did, control), key, busy > SLOW_MS ? `${did} (busy for ${busy} ms)` : did)
  return did
}

/** Follows whatever a view leads to, until only the scene is left; its own controls too, where it is what is tried out. */
async function explore(game: GamePage, open = async () => {}, isScene = false): Promise<void> {
  const { page } = game
  await open()
  const covered = new Map<string, { under?: string; looks: number }>()
  let returns = 3
  let chances = 5
  for (let taps = 0; taps < MOST_TAPS; taps++) {
    const front = await call<Front>(page, 'finger', 'look')
    await readAll(page)
    await picture(page, front.view)
    let isNew = false
    for (const control of front.controls.filter(({ place }) => !place)) {
      const key = keyOf(front.view, control)
      const looks = (covered.get(key)?.looks ?? 0) + 1
      covered.set(key, { under: control.under, looks })
      isNew ||= looks === 1
    }
    if (isNew) {
      // What comes or goes covers others for a moment.
      await page.waitForTimeout(1000)
      continue
    }
    const control = front.view || isScene ? next(front) : undefined
    if (control) {
      const did = await tapIt(game, front, control)
      // Each tip that covers a view is tapped away.
      if (control.name === 'beside' && isNoticed(did) && chances-- > 0)
        tried.delete(keyOf(front.view, control))
      if (!did.includes(`-${front.view}`) || !next(front) || !returns--) continue
      // It closed what was not yet tried out.
      const { view } = await call<Front>(page, 'finger', 'look')
      if (view) tried.delete(leaders.get(front.view) ?? '')
      else await open()
    } else if (front.view) await call(page, 'finger', 'leave')
    else break
  }
  // What lies under a tip is tapped once that is gone.
  for (const [key, { under, looks }] of covered) if (looks > 1 && !tried.has(key)) tell('▒', key, under)
}

async function tryOut(name: string, work: () => Promise<void>): Promise<boolean> {
  console.log(`— ${name} (${Math.round(performance.now() / 1000)} s)`)
  const failure = await work().catch(String)
  if (failure) tell('✗', name, failure.slice(0, 300))
  return !failure
}

/** Openers, and views of a feature after its opener. */
type Queue = [opener: string, view?: string][]

async function tryOpeners(queue: Queue, game: GamePage): Promise<void> {
  const tryView = async (...names: string[]) => {
    // Some open over others only.
    const open = async () => {
      for (const name of names) {
        const failure = name === HOME ? '' : await openView(game.page, name)
        if (failure) throw new Error(failure)
      }
    }
    if (await tryOut(names.at(-1)!, () => explore(game, open, names[0] === HOME))) return
    await close(game)
    game = await begin()
    await call(game.page, 'views', 'addOpeners', names[0])
  }
  for (let next = queue.shift(); next; next = queue.shift()) {
    const [name, wanted] = next
    if (!wanted) await tryView(name)
    if (name === HOME) continue
    // A control rarely leads to these in one visit, or only on some days.
    const views = await call<string[]>(game.page, 'views', 'addOpeners', name)
    for (const view of wanted ? [wanted] : views) await tryView(name, view)
  }
}

async function tryAllOpeners(): Promise<void> {
  const first = await begin()
  const ways = await call<string[]>(first.page, 'views', 'addWays')
  const openers = new Set([...(await openersOf(first.page)), ...ways, HOME])
  const queue: Queue = []
  for (const part of positionals.length ? positionals : ['']) {
    const like = (name: string) => name.toLowerCase().includes(part.toLowerCase())
    const found = openers.has(part) ? [part] : [...openers].filter(like)
    queue.push(...found.map((name): Queue[0] => [name]))
    const opener = found.length
      ? undefined
      : await call<string | undefined>(first.page, 'views', 'openerOf', part)
    if (opener) queue.push([opener, part])
    else if (!found.length) tell('✗', part, 'There is no such view.')
  }
  const more = Math.min(queue.length, Number(values.pages)) - 1
  // On a busy machine one page may do it all.
  const help = () => tryOut('another page', async () => tryOpeners(queue, await begin()))
  await Promise.all([tryOpeners(queue, first), ...Array.from({ length: more }, help)])
}

/** Where pictures are taken: in fights, before the login, in the middle of a guide. */
async function tryScreens(): Promise<void> {
  const screens = (await allScreens()).flat()
  const wanted = positionals.flatMap((name) => screens.find((screen) => screen.name === name) ?? [])
  for (const { name, options, size, steps } of wanted) {
    const game = await openPage(options, size)
    const work = async () => {
      await steps?.(game.page)
      await call(game.page, 'finger', 'followRequests')
      const { view } = await call<Front>(game.page, 'finger', 'look')
      await explore(game, undefined, !view)
    }
    await tryOut(name, work)
    await close(game)
  }
}

await (values.screens ? tryScreens() : tryAllOpeners())
await site.close()
// The browsers end with it.
process.exit()
