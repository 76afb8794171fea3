import type { MaskView } from './loadingMask'

/** What the network asks of the UI toolkit, which stands beside it and puts its own answers here at start. */
export const ports = {
  showTooltip: (text: string): void => console.warn(text),
  /** Gives the loading view its motion. */
  animateMask: (_view: MaskView): void => {},
}
