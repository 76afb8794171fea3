import type { Page } from 'playwright'

/**
 * A picture of the game. Each feature has a file in `screens` that exports its own as `screens`; `npm run shots <name>`
 * takes it. What leads there is put together from `login.ts` (into the game), `player.ts` (as somebody who has got
 * somewhere; `openGrown` there opens a feature's window in one line), `inGame.ts` (windows, and words with the server),
 * `maps.ts` (into a fight) and `moments.ts` (what goes by itself).
 */
export interface Screen {
  name: string
  /** The view that has to lie in front, by the name of its class or skin: a picture of anything else is a failure. */
  shows: string
  /** Launch options put on the page's address, such as 'pf=dev&skipGuide=1'. */
  options?: string
  /** The taps and waits that lead from the first screen to this one, in design pixels. */
  steps?: (page: Page) => Promise<void>
  size?: [width: number, height: number]
  /** It leaves something in its page that would disturb the next picture. */
  isLast?: boolean
}
