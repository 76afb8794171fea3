import type { Page } from 'playwright'

export interface Screen {
  name: string
  /** Launch options put on the page's address, such as 'pf=dev&skipGuide=1'. */
  options?: string
  /** The taps and waits that lead from the first screen to this one, in design pixels. */
  steps?: (page: Page) => Promise<void>
  size?: [width: number, height: number]
}

export const SCREENS: Screen[] = [{ name: 'start' }, { name: 'start-wide', size: [1280, 800] }]
