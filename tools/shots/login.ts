import type { Page } from 'playwright'
import { rest } from './rest'

declare const ombrel: any

/** Where a point of a centred box lies on this screen; given is its place on one of the design's size. */
function placeOf(page: Page, x: number, y: number): [number, number] {
  const { height } = page.viewportSize()!
  const scale = Math.min(1, height / 1334)
  // Screens taller than that keep a bar free at the top.
  const top = height > 1334 ? 60 : 0
  return [375 + (x - 375) * scale, (height + top) / 2 + (y - 667) * scale]
}

/** Taps a page that fills the screen; given is the place on one of the design's size: what is above stays there, and so on. */
export async function tapPage(page: Page, x: number, y: number): Promise<void> {
  const { height } = page.viewportSize()!
  const isTall = height > 1334
  await page.mouse.click(
    ...(isTall ? ([x, y < 667 ? y + 60 : y + height - 1334] as const) : placeOf(page, x, y)),
  )
}

/** Taps a box, and lets what it opens come to rest. */
export async function tap(page: Page, x: number, y: number, ms = 600): Promise<void> {
  await page.mouse.click(...placeOf(page, x, y))
  await rest(page, ms)
}

const timesUsed = new Map<string, number>()

/** The server lets known accounts choose, so each picture has one of its own. */
function newAccount(name: string): string {
  const times = timesUsed.get(name) ?? 0
  timesUsed.set(name, times + 1)
  return name + 'x'.repeat(times)
}

/** The fields keep what the last player wrote there. */
async function write(page: Page, text: string): Promise<void> {
  await page.keyboard.press('Control+A')
  await page.keyboard.type(text)
}

export async function logIn(page: Page, name: string): Promise<void> {
  // On a busy machine the dialog may still be on its way in.
  const isWriting = () => page.evaluate(() => document.activeElement?.tagName === 'INPUT')
  do await tap(page, 400, 585, 100)
  while (!(await isWriting()))
  await write(page, newAccount(name))
  await tap(page, 400, 655, 100)
  await write(page, 'secret1')
  await tap(page, 375, 760)
}

/** A new account is taken straight into the game. */
export async function enterHome(page: Page, name = 'linchong'): Promise<void> {
  await logIn(page, name)
  // The login lies over everything until the first scene stands.
  await page.waitForFunction(() => {
    const { UI } = ombrel
    const isCovered = UI.instance._components.some((view: object) => view.constructor.name === 'LoginScene')
    return UI.hasUIComponent('MenuView') && !isCovered
  })
  await wantNoFunds(page)
}

/** Funds recommend themselves to whoever rises, and would lie over what is to be seen. */
export function wantNoFunds(page: Page): Promise<void> {
  const known = JSON.stringify({ 1: true, 2: true, 3: true, 4: true, 5: true })
  return page.evaluate((known) => ombrel.getLocalStorage().setString('fundTip', known), known)
}

/** The same, with all that comes a little later. */
export async function goHome(page: Page, name?: string): Promise<void> {
  await enterHome(page, name)
  await page.waitForTimeout(2500)
}

/** The second login of an account lets it choose. */
export async function chooseServer(page: Page, name = 'wusong'): Promise<void> {
  await goHome(page, name)
  await page.reload()
  await logInAgain(page)
}

/** From the new page of a known account to the scene where it chooses, with all that loads there. */
export async function logInAgain(page: Page): Promise<void> {
  await page.waitForFunction(() => window.__gameReady)
  await page.waitForTimeout(1000)
  await tap(page, 400, 655, 100)
  await page.keyboard.type('secret1')
  await tap(page, 375, 760, 5000)
}
