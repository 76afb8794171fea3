import { Shape } from '../../engine/display/shape'
import { getSocket } from '../../framework/net/socket'
import { display } from '../../framework/runtime/display'
import { UI } from '../../framework/ui/ui'
import type { UIComponent } from '../../framework/ui/uiComponent'
import { type Front, findControls, inFront, nameOf } from './controls'
import { OWN_WORK } from './inPage'
import { isWords, noticed, pause, remember, settle } from './sight'

/** Runs in the game's page: a person's finger, and what comes of its taps. */

const isMask = (view: object) => /Loading|Wait/.test(nameOf(view))
const isWaiting = () =>
  pending.size > 0 || UI.instance._components.some((view) => isMask(view) && view.visible)

/** Something moves, and swallows all taps meanwhile. */
const isLocked = () => display.stage!.children.some((part) => part instanceof Shape && part.visible)

/** What there is to tap, as soon as all has come to rest. */
export async function look(): Promise<Front> {
  for (let waits = 0; (isWaiting() || isLocked()) && waits < 30; waits++) await pause(200)
  await settle(inFront()[0]!)
  return findControls()
}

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

/** Taps, and waits until the player notices something; empty when he noticed nothing. */
export async function tap(x: number, y: number, patience = 1400): Promise<string> {
  for (const words of UI.instance._components.filter(isWords)) UI.remove(words)
  const before = remember()
  performance.mark(OWN_WORK)
  await pause(0)
  asked = []
  pending.clear()
  send('pointerdown', x, y)
  await pause(50)
  send('pointerup', x, y)
  let did = ''
  const isDone = (passed: number) => did || (passed > patience && !isWaiting()) || passed > 6000
  for (let passed = 150; !isDone(passed); passed += 150) {
    await pause(150)
    performance.mark(OWN_WORK)
    did = noticed(before, passed > 400)
  }
  for (let waits = 0; isWaiting() && waits < 30; waits++) await pause(200)
  await pause(200)
  return did || (asked[0] ? `asked ${asked[0]}` : '')
}

/** Closes what is in front. */
export async function leave(): Promise<void> {
  UI.remove(inFront()[0] as unknown as UIComponent)
  await pause(400)
}
