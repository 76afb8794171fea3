/*
 * Draws one free-standing object of the hall, picked by name, into a picture of its own. The
 * painters at the bottom of the call share one convention: they get the point on the ground where
 * the object stands, and draw upwards from it in negative y, in their own units that local scales.
 * Inside a painter, glow and shadow come first and whatever is nearest to the viewer comes last.
 */
import { EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { BLUE, fold, GREEN } from './mountains'

/** What stands in a guild's hall and leads somewhere. */
export function hallPiece(pen: Pen, width: number, height: number, { shape }: PictureRecipe): void {
  // A shape that is absent or not in the table draws nothing and raises no error. The ground line
  // lies 36 above the lower edge, which leaves room for parts below zero: the table legs end at 28
  // * 1.12, about 31.
  pieces[shape ?? '']?.(pen, width / 2, height - 36)
}

/** Bronze full of what members gave. */
const cauldron = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1.5, () => {
    soft(pen, 0, 2, 1, '#0a0a10', 0.75, 52, 9)
    soft(pen, 0, -48, 58, '#ffcf6a', 0.85)
    for (const leg of [-22, 0, 22])
      ink(pen, [leg * 0.8, -18, leg, -6, leg * 1.15, 3], 9, '#24352f', { from: 1, to: 0.7 })
    for (const [thing, at, up, size] of [
      ['coins', -16, -50, 30],
      ['ingot', 12, -54, 36],
      ['ingot', -4, -62, 30],
      ['coins', 20, -45, 24],
      ['gem', 0, -46, 20],
    ] as const)
      paintThing(pen, thing, at, up, size)
    // Bowl and rim come after the legs and the treasure, so they hide the tops of the legs and
    // whatever reaches below the rim. Painted earlier, the things would seem to float in front.
    patch(
      pen,
      '-34 -42, 34 -42, 31 -20, 0 -9, -31 -20',
      ramp(pen, 32, -44, -30, -10, '#f0dca0', '#6f8f74', '#22382f'),
      2.2,
    )
    polygon(pen, '-37 -47, 37 -47, 37 -39, -37 -39', ramp(pen, 37, 0, -37, 0, '#fff0b8', '#8a9a64'), 1.8)
    for (let i = -2; i <= 2; i++)
      ink(pen, [i * 12 - 4, -30, i * 12, -25, i * 12 + 4, -30], 2, '#e9cf8a', EVEN)
    for (const side of [-1, 1]) ink(pen, [side * 28, -46, side * 40, -62, side * 29, -68], 6, '#4f6a50', EVEN)
  })

/** The open cabinet of the treasury. */
const cabinet = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1.22, () => {
    soft(pen, 0, 2, 1, '#0a0a10', 0.75, 70, 9)
    const lacquer = ramp(pen, 40, -120, -40, 0, '#d9694a', '#8a2418', '#3f0f0a')
    polygon(pen, '-34 -104, 34 -104, 34 0, -34 0', lacquer, 2.6)
    polygon(
      pen,
      '-29 -98, 29 -98, 29 -6, -29 -6',
      ramp(pen, 0, -98, 0, -6, '#ffe6a0', '#d9862e', '#5a2410'),
      1.6,
    )
    soft(pen, 0, -56, 56, '#ffdf8a', 0.7)
    for (const shelf of [-68, -38]) {
      pen.fillStyle = '#5a1c10'
      pen.fillRect(-29, shelf, 58, 4)
    }
    // The heights follow the shelves: -82 and -52 are each 14 above the shelves at -68 and -38,
    // and the larger chest is 16 above the cabinet's floor at -6. Move a shelf and its row must
    // move too.
    for (const [thing, at, up, size] of [
      ['jar', -14, -82, 24],
      ['crown', 12, -82, 25],
      ['gem', -15, -52, 23],
      ['manual', 11, -52, 24],
      ['chest', 0, -22, 34],
    ] as const)
      paintThing(pen, thing, at, up, size)
    for (const side of [-1, 1]) {
      // The door hangs on the cabinet's edge at 34, and its free edge sits 8 lower at top and
      // bottom, so it appears to swing out towards the viewer.
      polygon(pen, [side * 34, -104, side * 58, -96, side * 58, 8, side * 34, 0], lacquer, 2.4)
      polygon(pen, [side * 38, -96, side * 54, -90, side * 54, -52, side * 38, -56], '#c9953e', 1.4)
      polygon(pen, [side * 38, -48, side * 54, -44, side * 54, -2, side * 38, -8], '#c9953e', 1.4)
    }
    polygon(pen, '-40 -112, 40 -112, 37 -102, -37 -102', '#e2b95e', 2)
  })

/** The land in small, and the guild's flags upon it. */
const sandTable = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1.12, () => {
    soft(pen, 0, 22, 1, '#05080c', 0.8, 110, 14)
    for (const leg of [-74, 74])
      polygon(pen, [leg - 7, 0, leg + 7, 0, leg + 5, 28, leg - 5, 28], '#5a2418', 2)
    polygon(pen, '-78 -52, 78 -52, 98 0, -98 0', ramp(pen, 0, -52, 0, 0, '#a8502e', '#c9764a'), 2.4)
    polygon(pen, '-98 0, 98 0, 96 14, -96 14', ramp(pen, 0, 0, 0, 14, '#8a3a22', '#3f140c'), 2)
    polygon(pen, '-70 -46, 70 -46, 86 -6, -86 -6', ramp(pen, 0, -46, 0, -6, '#efdcae', '#cdb47c'), 1.6)
    ink(pen, '-80 -14, -40 -24, 0 -14, 44 -26, 78 -18', 7, '#6f9fae')
    for (const [at, foot, wide, high, tint, seed] of [
      [-46, -18, 46, 34, GREEN, 3],
      [40, -24, 50, 38, BLUE, 5],
      [4, -28, 34, 24, GREEN, 8],
    ] as const)
      fold(pen, at, foot, wide, high, tint, seed, { moss: 0.4, lines: 0.4, gold: false })
    for (const [at, foot, colour] of [
      [-64, -12, '#d2452a'],
      [-16, -10, '#e9b84a'],
      [18, -16, '#d2452a'],
      [64, -10, '#4a8ec4'],
      [36, -6, '#e9b84a'],
    ] as const) {
      // Flags come after the mountains so that no ridge hides a pole. The cloth hangs from the
      // pole's top, 34 above the foot, and points right.
      ink(pen, [at, foot, at, foot - 34], 2.6, INK, EVEN)
      polygon(pen, [at, foot - 34, at + 19, foot - 28, at, foot - 20], colour, 1.4)
    }
  })

/** Where names are written into the guild's book. */
const desk = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1.12, () => {
    soft(pen, 0, 22, 1, '#05080c', 0.8, 110, 14)
    soft(pen, 56, -74, 64, '#ffb45a', 0.8)
    for (const leg of [-78, 78])
      polygon(pen, [leg - 7, 0, leg + 7, 0, leg + 5, 28, leg - 5, 28], '#3a2014', 2)
    polygon(
      pen,
      '-78 -40, 78 -40, 98 0, -98 0',
      ramp(pen, 80, -40, -80, 0, '#e0a468', '#8f5a35', '#5a2f1c'),
      2.4,
    )
    polygon(pen, '-98 0, 98 0, 96 14, -96 14', ramp(pen, 0, 0, 0, 14, '#7a4226', '#2c140c'), 2)
    polygon(pen, '-48 -32, 0 -34, 6 -6, -56 -4', '#fbf3de', 1.8)
    polygon(pen, '0 -34, 42 -32, 56 -5, 6 -6', '#f0e2bf', 1.8)
    for (let i = 0; i < 5; i++) {
      // Each stroke starts and ends at a different spacing, 9 against 10 here and 8 against 9 on
      // the right page, so the writing fans out with the pages as they widen towards the viewer.
      ink(pen, [-40 + i * 9, -28, -44 + i * 10, -10], 2.2, '#3a2a20', EVEN)
      ink(pen, [8 + i * 8, -28, 13 + i * 9, -11], 2.2, '#3a2a20', EVEN)
    }
    paintThing(pen, 'lamp', 66, -46, 60)
    paintThing(pen, 'brush', -70, -34, 46)
  })

/** Whom the guild wants beaten, on a scroll that has seen weather. */
const wanted = (pen: Pen, x: number, y: number) =>
  local(pen, x, y, 1, () => {
    soft(pen, 4, -60, 1, '#0a0a10', 0.6, 62, 74)
    ink(pen, '0 -156, 0 -136', 5, '#7a2416', EVEN)
    polygon(
      pen,
      '-46 -132, 46 -132, 43 -60, 48 -4, -44 -2, -48 -70',
      ramp(pen, 48, -132, -48, 0, '#fbf0d2', '#e3cd9c', '#b08c5a'),
      2.4,
    )
    soft(pen, 0, -78, 40, '#d8492b', 0.75)
    paintThing(pen, 'chief', 0, -76, 92)
    ink(pen, '-30 -22, 30 -24', 4.4, '#3a2018')
    ink(pen, '-22 -12, 20 -13', 4.4, '#3a2018')
    // The rods lie over both ends of the paper and hide its uneven edges. The red stroke is
    // thinner and shorter than the dark one under it, which leaves a dark rim of 2 along the
    // sides.
    for (const at of [-134, -1]) {
      ink(pen, [-56, at, 56, at], 11, INK, EVEN)
      ink(pen, [-54, at, 54, at], 7, '#b5472e', EVEN)
    }
  })

/**
 * This table has to stay below the painters: it reads those constants while the module loads, and
 * would throw if it came before them. hallPiece may stand above it because it looks here only when
 * called.
 */
const pieces: Record<string, (pen: Pen, x: number, y: number) => void> = {
  cauldron,
  cabinet,
  sandTable,
  desk,
  wanted,
}
