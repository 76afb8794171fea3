import type { HeadPlace } from '../fighter'

/** Where heads stand, from the middle of their group: rows of five, and people in a row of their own below them. */

export const inRow = 5
const column = (at: number) => 230 * at - 455
const row = (at: number) => 252 + 214 * at
/** From the third row on they stand further down. */
const apart = 60

export function gridPlace(slot: number): HeadPlace {
  return {
    x: column(slot % inRow),
    y: row(Math.floor(slot / inRow)) + (slot < 2 * inRow ? 0 : apart),
  }
}

/** People fill their row from the right, and then the last of the rows above it. */
export function peoplePlace(slot: number, slots: number): HeadPlace {
  const isOwnRow = slot < inRow
  return {
    x: column((isOwnRow ? inRow : peopleSlots) - 1 - slot),
    y: isOwnRow ? row(Math.floor(slots / inRow)) + 2 * apart : row(Math.ceil(slots / inRow) - 1) + apart,
    normal: true,
  }
}

const roomyRow = 274
/** Quiet places leave more room between the rows, which begin where the place wants them. */
export const roomyPlace = (slot: number, top: number): HeadPlace => ({
  x: column(slot % inRow),
  y: top + roomyRow * Math.floor(slot / inRow),
})

/** Below them, from the right. */
export const roomyPeoplePlace = (slot: number, top: number, rows = 2): HeadPlace => ({
  x: column(inRow - 1 - slot),
  y: top + rows * roomyRow,
  normal: true,
})

/** Beyond these there is only the edge of the screen. */
export const peopleSlots = 2 * inRow
