import { display } from '../../../framework/runtime/display'

/** The screen for which everything is drawn, in pixels of the stage. */
export const design = { width: 750, height: 1334 }

/** Where the screen is lower, views are shown smaller. */
export const designScale = (): number => Math.min(1, display.stageH / design.height)

/** How high the picture of a place is painted. */
export const levelHeight = 1624

/** So much of it is seen, from its middle on. */
export const shownHeight = (): number => Math.min(Math.max(display.stageH, design.height), levelHeight)
