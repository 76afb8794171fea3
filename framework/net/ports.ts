import type { MaskView } from './loadingMask'

/** What the network asks of the UI toolkit, which stands beside it and puts its own answers here at start. */
export const ports = {
  showTooltip: (text: string): void => console.warn(text),
  /** Gives the loading view its motion. */
  animateMask: (_view: MaskView): void => {},
  /** Keeps the player where he has asked, and gives the function that lets him go on; nothing if he may at once. */
  holdTouches: (_route?: string): (() => void) | undefined => undefined,
}
