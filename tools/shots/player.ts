import type { Page } from 'playwright'
import type { ControlAnswer, ControlCommand } from '../../server/control'
import { CONTROL_PATH } from '../../server/testing/script'
import { type Opener, openWindow, playerId, waitForView } from './inGame'
import { enterHome } from './login'
import { rest } from './rest'

declare const ombrel: any

type About<Part extends 'player' | 'fight'> = Omit<NonNullable<ControlCommand[Part]>, 'uId'>

/** Where the server stands. Most of what has its hours is open then. */
export const TOMORROW_AT_ONE = (Math.floor(Date.now() / 86_400_000) + 1) * 86_400_000 + 5 * 3_600_000

/** Lets the server change the player in the page, what happens around him, or the whole world. */
export async function command(
  page: Page,
  {
    player,
    fight,
    ...world
  }: Omit<ControlCommand, 'player' | 'fight'> & { player?: About<'player'>; fight?: About<'fight'> },
): Promise<void> {
  const uId = await playerId(page)
  const data: ControlCommand = {
    ...world,
    ...(player && { player: { uId, ...player } }),
    ...(fight && { fight: { uId, ...fight } }),
  }
  await page.request.post(new URL(CONTROL_PATH, page.url()).href, { data })
}

/** In seconds, as the game counts it: other pictures may have moved the server's clock. */
export async function serverTime(page: Page): Promise<number> {
  const answer = await page.request.post(new URL(CONTROL_PATH, page.url()).href, { data: {} })
  const { now }: ControlAnswer = await answer.json()
  return Math.floor(now / 1000)
}

/** The same, with time for the page to show it. */
export async function change(page: Page, player: About<'player'>): Promise<void> {
  await command(page, { player })
  await rest(page, 1500)
}

/** Those about levels and functions come one after the other, dozens after many levels. */
export async function closeBoxes(page: Page): Promise<void> {
  await page.evaluate(async () => {
    const { UI } = ombrel
    const box = 4
    for (let free = 0, tries = 0; free < 30 && tries < 900; tries++) {
      const open = UI.instance._components.filter((view: any) => view.componentType === box)
      free = open.length ? 0 : free + 1
      for (const view of open) UI.remove(view)
      await new Promise((done) => setTimeout(done, 30))
    }
  })
}

/** At home, as somebody who has played up to a level and got some things besides. */
export async function goGrown(page: Page, name: string, grow: number, change: object = {}): Promise<void> {
  await enterHome(page, name)
  await command(page, { player: { grow, ...change } })
  for (let i = 0; i < 2; i++) {
    await rest(page, 2000)
    await closeBoxes(page)
  }
}

/** A feature's window, for such a player. */
export const openGrown =
  (name: string, opener: Opener, grow = 42, args: unknown[] = [], change: object = {}) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, grow, change)
    await openWindow(page, opener, ...args)
    await rest(page, 5000)
  }

/** Waits for a view, by its name or that of its class, and until it has come to rest. */
export async function opened(page: Page, name: string): Promise<void> {
  await waitForView(page, name)
  await rest(page, 5000)
}

/** What can be won in an event shows by itself at the first visit, as soon as it is loaded. */
export async function closeEventPage(page: Page): Promise<void> {
  await waitForView(page, 'CommonActivityDetailPanel')
  await page.evaluate(() => void ombrel.UI.remove('CommonActivityDetailPanel'))
  await page.waitForTimeout(500)
}

/**
 * Taps a control of the view in front, by its name there: other heights have it at another place. "tab.1" is the second
 * of the tabs, "list.0.btn_go" the button of the first row, "list.-1" the last one.
 */
export async function tapPart(page: Page, path: string, ms = 1500): Promise<void> {
  // On a busy machine its view may still be on the way.
  const place = await page.waitForFunction((path) => {
    const [first, ...others] = path.split('.') as [string, ...string[]]
    const views: any[] = ombrel.UI.instance._components
    const found: any[] = []
    const look = (part: any) => {
      if (part[first]?.stage) found.push(part[first])
      for (const child of part.children ?? []) look(child)
    }
    for (const view of views) if (view.componentType) look(view)
    const control = others.reduce(
      (part, name) => part?.[name] ?? part?.children?.at(Number(name)),
      found.at(-1),
    )
    if (!control) return null
    const middle = control.toGlobal(control.width / 2, control.height / 2)
    return [middle.x, middle.y] as const
  }, path)
  const [x, y] = (await place.jsonValue())!
  await page.mouse.click(x, y)
  await rest(page, ms)
}

/** On from what these steps have opened, by a tap on a control. */
export const thenTap =
  (steps: (page: Page) => Promise<void>, path: string) =>
  async (page: Page): Promise<void> => {
    await steps(page)
    await tapPart(page, path, 2500)
  }
