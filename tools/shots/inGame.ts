import type { Page } from 'playwright'
import type { OpenModule as Openers } from '../../game/core/openers/openModule'

/** What steps do with the running game, besides tapping. Functions given to `evaluate` know the game by these names. */
declare const ombrel: any
declare const OpenModule: Record<string, (...args: unknown[]) => unknown>

export type Opener = keyof typeof Openers

/** As the game's own buttons do; its views may still be on their way. */
export const openWindow = (page: Page, opener: Opener, ...args: unknown[]): Promise<void> =>
  page.evaluate(([opener, args]) => void OpenModule[opener]!(...args), [opener, args] as const)

/** The view that has this name, or whose class has it, as soon as it stands there. */
export const waitForView = (page: Page, name: string) =>
  page.waitForFunction(
    (name) =>
      ombrel.UI.instance._components.find((view: any) => [view.name, view.constructor.name].includes(name)),
    name,
  )

/** A request of the player in the page. */
export const ask = (page: Page, route: string, p: object = {}): Promise<any> =>
  page.evaluate((call) => ombrel.getSocket().request(call), { route, p })

export const playerId = (page: Page): Promise<number> =>
  page.evaluate(() => ombrel.cache.get('User.getInfo', 'i.uId'))

/** Everybody who has said something in the player's area. */
export async function neighbours(page: Page): Promise<number[]> {
  const { l } = await ask(page, 'c.a')
  return l.map(({ uId }: { uId: number }) => uId)
}
