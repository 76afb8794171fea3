import type { DisplayObject } from '../../engine/display/displayObject'
import { Rect } from '../../engine/display/geometry'
import { TouchEvent } from '../../engine/display/touch'
import { Event } from '../../engine/events/event'
import { Button } from '../../engine/ui/controls'
import { Image } from '../../engine/ui/image'
import { ItemTapEvent, ListBase, TabBar } from '../../engine/ui/lists'
import { FastItem } from '../../framework/list/fastItem'
import { FastList } from '../../framework/list/fastList'
import { getSocket } from '../../framework/net/socket'
import { display } from '../../framework/runtime/display'
import { UI } from '../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../framework/ui/uiComponent'
import { Item } from '../../framework/ui/widgets/item'

/** Runs in the game's page: what a person takes for a control, and what he notices when he taps it. */

export interface Control {
  /** The same for all rows of a list that say the same. */
  name: string
  /** Where a finger meets it; none where something else lies over it. */
  place?: [x: number, y: number]
  under?: string
  isEnabled: boolean
  isSelected: boolean
}

export interface Front {
  /** The panel or box over all others; empty at home. */
  view: string
  controls: Control[]
}

export interface Answer {
  /** Empty when the player noticed nothing. */
  did: string
  /** The longest time that the page had for nothing else, in milliseconds. */
  busy: number
  /** How long the trial itself worked. */
  own: number
}

export type Part = DisplayObject & Record<string, any>

const { _panelLayer, _boxLayer, _topBoxLayer } = UI.instance
const isWords = (view: object) => nameOf(view) === 'TooltipStack'
const isMask = (view: object) => /Loading|Wait/.test(nameOf(view))
const isWaiting = () =>
  pending.size > 0 || UI.instance._components.some((view) => isMask(view) && view.visible)
const nameOf = (view: object) => view.constructor.name
const isOver = ({ componentType: type }: Part) => type === ComponentType.Panel || type === ComponentType.Box
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))

export const childrenOf = (part: Part): readonly Part[] => part.children ?? []
export const isSeen = (part: Part) => part.visible && part.alpha > 0.1

const views = () =>
  UI.instance._components.filter(
    (view) => view.stage && view.visible && !/^TooltipStack$|Loading/.test(nameOf(view)),
  ) as Part[]

/** The panel or box over all others; the scene with its menus where there is none. */
export function inFront(): Part[] {
  const all = views()
  const above = [_panelLayer, _boxLayer, _topBoxLayer].flatMap((layer) => layer.children as readonly Part[])
  const front = above.findLast((view) => all.includes(view) && isOver(view))
  return front ? [front] : all
}

// What there is to tap

/** Pictures that look like a control by what they are called. */
const inviting = /btn|button|close|arrow|_tab|add\d*_png/i

function isControl(part: Part): boolean {
  if (!isTouchable(part)) return false
  if (part instanceof Button) return true
  const { parent } = part
  if (parent instanceof ListBase) return isHeard(parent) || isRowHeard(part)
  if (part.hasEventListener(TouchEvent.TAP)) return true
  return part instanceof Image && inviting.test(String(part.source)) && !isInControl(part)
}

/** The list and the row itself listen always. */
const isRowHeard = (row: any): boolean =>
  row.bubbleListeners?.get(TouchEvent.TAP)?.length > 2 || row.onTouchTap !== Item.prototype.onTouchTap

const isInControl = (part: Part): boolean =>
  !!part.parent &&
  !isGround(part.parent as Part) &&
  (isControl(part.parent as Part) || isInControl(part.parent as Part))

function isTouchable(part: Part): boolean {
  if (!part.touchEnabled) return false
  for (let at = part.parent as Part | null; at; at = at.parent as Part | null)
    if (!at.touchChildren) return false
  return true
}

/** What covers much of the screen is no control, but the ground of a box. */
const isGround = (part: Part) =>
  !(part instanceof Button) && part.width * part.height > 0.15 * display.stageW * display.stageH

const isHeard = (list: DisplayObject) =>
  list.hasEventListener(ItemTapEvent.ITEM_TAP) || list.hasEventListener(Event.CHANGE)

const textOf = (part: Part): string =>
  typeof part.text === 'string' && part.visible
    ? part.text.slice(0, 12)
    : (childrenOf(part).map(textOf).find(Boolean) ?? '')

const paths = new WeakMap<Part, string>()

/** The last of the names by which the views and skins around it know a part. */
export function pathOf(part: Part, view: Part): string {
  const path = paths.get(part) ?? findPath(part, view)
  paths.set(part, path)
  return path
}

function findPath(part: Part, view: Part): string {
  const names: string[] = []
  for (let at: Part | null = part; at && at !== view; at = at.parent as Part | null) {
    let owner = at.parent as Part | null
    let name: string | undefined
    while (owner && !name) {
      name = Object.keys(owner).find((key) => owner![key] === at && !/^_|^(parent|stage|\d+)$/.test(key))
      owner = owner === view ? null : (owner.parent as Part | null)
    }
    if (name && name !== names[0]) names.unshift(name)
  }
  if (part instanceof Image && !part.name) names.push(String(part.source))
  return names.slice(-3).join('.') || nameOf(part)
}

type Box = Pick<DisplayObject, 'x' | 'y' | 'width' | 'height'>
const SPOTS = [
  [0.5, 0.5],
  [0.2, 0.5],
  [0.8, 0.5],
  [0.5, 0.2],
  [0.5, 0.8],
] as const

const controlAt = (x: number, y: number) => {
  let at = display.stage!.hit(x, y) as Part | null
  while (at && !isControl(at)) at = at.parent as Part | null
  return at
}

/** A point where the finger meets the part: others may lie over its middle. */
function placeOn(part: Part, box: Box): [number, number] | undefined {
  // What is switched off lets the finger through, and people tap it all the same.
  const isOff = part.enabled === false
  for (const [across, down] of SPOTS) {
    const { x, y } = part.toGlobal(box.x + box.width * across, box.y + box.height * down)
    if (isOff || controlAt(x, y) === part) return [x, y]
  }
  return undefined
}

/** Whatever a scroller or a mask cuts off is not there for the player. */
function isInSight(part: Part, box: Box): boolean {
  const { x, y } = part.toGlobal(box.x + box.width / 2, box.y + box.height / 2)
  if (x < 1 || y < 1 || x >= display.stageW - 1 || y >= display.stageH - 1) return false
  for (let at: Part | null = part; at; at = at.parent as Part | null) {
    const { mask, scrollRect } = at
    const local = at.toLocal(x, y)
    if (scrollRect && !scrollRect.contains(local.x, local.y)) return false
    if (mask && !(mask instanceof Rect ? mask.contains(local.x, local.y) : (mask as Part).hitTest(x, y)))
      return false
  }
  return true
}

export async function look(): Promise<Front> {
  for (let waits = 0; isWaiting() && waits < 30; waits++) await pause(200)
  await settle(inFront()[0]!)
  const controls: Control[] = []
  const front = inFront()
  const add = (part: Part, view: Part, box: Box, item?: FastItem) => {
    if (!isInSight(part, box)) return
    // Rows of one list do the same, whatever they tell of.
    const isRow = item || (part.parent instanceof ListBase && !(part.parent instanceof TabBar))
    const text = isRow ? '' : textOf(part).replace(/\d+/g, '#')
    const name = [pathOf(part, view), item && nameOf(item), text]
    const place = placeOn(part, box)
    const { x, y } = part.toGlobal(box.x + box.width / 2, box.y + box.height / 2)
    controls.push({
      name: name.filter(Boolean).join(' '),
      place,
      under: place ? '' : pathOf(display.stage!.hit(x, y) as Part, display.stage!),
      isEnabled: (item ?? part).enabled !== false,
      isSelected: (item ?? part).selected === true,
    })
  }
  const search = (part: Part, view: Part) => {
    if (!isSeen(part)) return
    if (part instanceof FastList)
      for (const item of part._indexToRenderer.values())
        if (isHeard(part) || item.onTap !== FastItem.prototype.onTap) add(part, view, item, item)
    const { width, height } = part
    if (!isGround(part) && width > 8 && isControl(part)) add(part, view, { x: 0, y: 0, width, height })
    if (!(part instanceof Button) || part.touchChildren)
      for (const child of childrenOf(part)) search(child, view)
  }
  for (const view of front) search(view, view)
  return { view: front.length === 1 && isOver(front[0]!) ? nameOf(front[0]!) : '', controls }
}

// What the player sees of an answer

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
  for (let times = 0, calm = 0; times < 12 && calm < 3; times++) {
    await pause(150)
    const moved = differences(before, see())
    if (times > 7) for (const part of moved) restless.add(before.has(part) ? part : part.parent!)
    calm = moved.length ? 0 : calm + 1
    before = see()
  }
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

/** Taps, and waits until the player notices something. */
export async function tap(x: number, y: number, patience = 1400): Promise<Answer> {
  for (const words of UI.instance._components.filter(isWords)) UI.remove(words)
  const before = remember()
  await pause(0)
  asked = []
  pending.clear()
  const tasks: PerformanceEntry[] = []
  const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries()))
  observer.observe({ type: 'longtask' })
  const begin = performance.now()
  send('pointerdown', x, y)
  await pause(50)
  send('pointerup', x, y)
  /** When this function itself kept the page busy. */
  const own: [from: number, to: number][] = []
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
  observer.disconnect()
  const theirs = tasks.filter(
    ({ startTime: from, duration }) =>
      from >= begin - 1 && !own.some(([time]) => time >= from && time < from + duration),
  )
  const busy = Math.max(0, ...theirs.map(({ duration }) => duration))
  return {
    did: did || (asked[0] ? `asked ${asked[0]}` : ''),
    busy: Math.round(busy),
    own: own.reduce((sum, [from, to]) => sum + to - from, 0),
  }
}

/** Closes what is in front. */
export async function leave(): Promise<void> {
  UI.remove(inFront()[0] as unknown as UIComponent)
  await pause(400)
}
