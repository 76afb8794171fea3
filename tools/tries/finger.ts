import { Image } from '../../engine/ui/image'
import { getSocket } from '../../framework/net/socket'
import { display } from '../../framework/runtime/display'
import { UI } from '../../framework/ui/ui'
import type { UIComponent } from '../../framework/ui/uiComponent'
import {
  childrenOf,
  type Front,
  findControls,
  inFront,
  isOver,
  isSeen,
  nameOf,
  type Part,
  textOf,
  views,
} from './controls'

/** Runs in the game's page: a person's finger, and what he notices of what it does. */

export interface Answer {
  /** Empty when the player noticed nothing. */
  did: string
  /** The longest time that the page had for nothing else, in milliseconds. */
  busy: number
  /** How long the trial itself worked. */
  own: number
}

const isWords = (view: object) => nameOf(view) === 'TooltipStack'
const isMask = (view: object) => /Loading|Wait/.test(nameOf(view))
const isWaiting = () =>
  pending.size > 0 || UI.instance._components.some((view) => isMask(view) && view.visible)
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

type Sight = Map<Part, string>

/** Parts that change by themselves. */
const restless = new WeakSet<object>()

/** Running times say something new each second, whatever is tapped. */
const withoutTimes = (text: string) => text.replace(/\d+(:\d+)+|\d+[天时分秒]/g, '')

function looksOf(part: Part): string {
  const { x, y, scrollRect, text, source, textColor, filters } = part
  const place = [x, y, scrollRect?.x, scrollRect?.y].map((value) => Math.round(value ?? 0))
  const written = typeof text === 'string' && withoutTimes(text)
  const shown = part instanceof Image && (typeof source === 'string' ? source : !!source)
  return [...place, written, shown, textColor, filters?.length].join()
}

function see(): Sight {
  const sight: Sight = new Map()
  const search = (part: Part) => {
    if (!isSeen(part) || restless.has(part)) return
    sight.set(part, looksOf(part))
    for (const child of childrenOf(part)) search(child)
  }
  const front = inFront()
  for (const view of views()) if (isOver(view) || front.includes(view)) search(view)
  // Over the game itself lies the finger that points out the way.
  for (const part of display.stage!.children.slice(1)) search(part as Part)
  return sight
}

function differences(before: Sight, after: Sight): Part[] {
  const changed = [...after].filter(([part, looks]) => before.get(part) !== looks).map(([part]) => part)
  return [...changed, ...[...before.keys()].filter((part) => !after.has(part) && !restless.has(part))]
}

const settled = new WeakSet<object>()

/** Waits until a new view stands, and learns what goes on moving in it. */
async function settle(view: object): Promise<void> {
  if (settled.has(view)) return
  settled.add(view)
  let before = see()
  const moves = new Map<Part, number>()
  for (let times = 0, calm = 0; times < 12 && calm < 3; times++) {
    await pause(150)
    const moved = differences(before, see())
    // What only comes late moves once or twice.
    for (const part of new Set(moved.map((part) => (before.has(part) ? part : (part.parent as Part))))) {
      moves.set(part, (moves.get(part) ?? 0) + 1)
      if (times > 7 && moves.get(part)! > 4) restless.add(part)
    }
    calm = moved.length ? 0 : calm + 1
    before = see()
  }
}

/** What there is to tap, as soon as all has come to rest. */
export async function look(): Promise<Front> {
  for (let waits = 0; isWaiting() && waits < 30; waits++) await pause(200)
  await settle(inFront()[0]!)
  return findControls()
}

const input = () => document.activeElement

function noticed(before: ReturnType<typeof remember>, isAtRest: boolean): string {
  const open = views().map(nameOf)
  const come = open.filter((name) => !before.open.includes(name)).map((name) => `+${name}`)
  const gone = before.open.filter((name) => !open.includes(name)).map((name) => `-${name}`)
  if (come.length + gone.length) return [...come, ...gone].join(' ')
  const words = UI.instance._components.find(isWords)
  if (words) {
    // The next tap may be answered by the same ones.
    UI.remove(words)
    return `"${textOf(words as Part)}"`
  }
  if (input() !== before.input) return 'input'
  // A button's own movement has ended by then.
  const changed = isAtRest ? differences(before.sight, see()).length : 0
  return changed ? `${changed} parts changed` : ''
}

const remember = () => ({ sight: see(), open: views().map(nameOf), input: input() })

let asked: string[] = []
/** What the last tap has asked for. */
const pending = new Set<Promise<unknown>>()

function follow<T>(work: Promise<T>): Promise<T> {
  pending.add(work)
  const end = () => pending.delete(work)
  work.then(end, end)
  return work
}

/** Follows what the game asks its server, since not every answer can be seen, or comes at once. */
export function followRequests(): void {
  const socket = getSocket()
  const request = socket.request.bind(socket)
  socket.request = (...args: Parameters<typeof request>) => {
    asked.push(JSON.stringify(args[0]).slice(0, 60))
    return follow(request(...args))
  }
  const { fetch } = globalThis
  globalThis.fetch = (...args) => {
    asked.push(String(args[0]).slice(0, 60))
    return follow(fetch(...args))
  }
}

function send(type: string, x: number, y: number): void {
  const { canvas, pageScale } = display.stage!
  const { left, top } = canvas.getBoundingClientRect()
  const place = { clientX: left + x / pageScale, clientY: top + y / pageScale }
  canvas.dispatchEvent(new PointerEvent(type, { ...place, pointerId: 1, bubbles: true }))
}

type Span = readonly [from: number, to: number]

/** Notes what keeps the page busy from now on. Answers the longest of it, but for what the trial itself did. */
function watchWork(): (own: Span[]) => number {
  const tasks: PerformanceEntry[] = []
  const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries()))
  observer.observe({ type: 'longtask' })
  const begin = performance.now() - 1
  return (own) => {
    observer.disconnect()
    const theirs = tasks.filter(
      ({ startTime: from, duration }) =>
        from >= begin && !own.some(([time]) => time >= from && time < from + duration),
    )
    return Math.round(Math.max(0, ...theirs.map(({ duration }) => duration)))
  }
}

/** Taps, and waits until the player notices something. */
export async function tap(x: number, y: number, patience = 1400): Promise<Answer> {
  for (const words of UI.instance._components.filter(isWords)) UI.remove(words)
  const before = remember()
  await pause(0)
  asked = []
  pending.clear()
  const longestWork = watchWork()
  send('pointerdown', x, y)
  await pause(50)
  send('pointerup', x, y)
  const own: Span[] = []
  let did = ''
  const isDone = (passed: number) => did || (passed > patience && !isWaiting()) || passed > 6000
  for (let passed = 150; !isDone(passed); passed += 150) {
    await pause(150)
    const from = performance.now()
    did = noticed(before, passed > 400)
    own.push([from, performance.now()])
  }
  for (let waits = 0; isWaiting() && waits < 30; waits++) await pause(200)
  await pause(200)
  return {
    did: did || (asked[0] ? `asked ${asked[0]}` : ''),
    busy: longestWork(own),
    own: own.reduce((sum, [from, to]) => sum + to - from, 0),
  }
}

/** Closes what is in front. */
export async function leave(): Promise<void> {
  UI.remove(inFront()[0] as unknown as UIComponent)
  await pause(400)
}
