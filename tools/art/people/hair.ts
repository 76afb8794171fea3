/*
 * Paints the hair of a head in two layers that enclose it: one for behind the head and shoulders,
 * one for over the face's edge. Two tables keyed by hairstyle hold the layers, and callers reach
 * them through a pair of small functions. Most styles lay down a flat mass, lengthen it with
 * tapering locks in the same colour, and add pale strands on top; ornaments such as a crown or
 * pins come last. The hairline is a step of its own, meant to go before the front layer. Baldness
 * is the exception: its front layer paints skin.
 */
import { dot, ink, patch, pulls, ramp, soft } from '../brush/ink'
import { type Points, points } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { LINE, type Look } from './look'

/**
 * Takes the two ends of the fade from the caller, so the metal shines across the object's own
 * extent, wherever that lies.
 */
export const gold = (pen: Pen, x0: number, y0: number, x1: number, y1: number) =>
  ramp(pen, x0, y0, x1, y1, '#fff3cf', '#d0a552', '#7a5424')

/** Hair has no lines of its own: light.ts draws one round all of it. */
export const mass = (pen: Pen, places: Points, { hairColour }: Look) => patch(pen, places, hairColour)

/** Strands of hair or cloth: wide where they begin, ending in points. */
export const locks = (pen: Pen, lines: string, colour: string, from = 0.35): void =>
  pulls(pen, lines, colour, { from, to: 0.05, belly: 0.4 })

/**
 * Shared by both tables. An entry may leave out arguments it has no use for, as the bald one
 * behind the head does.
 */
export type Hair = (pen: Pen, look: Look) => void

/** What lies behind head and shoulders. */
const BACK: Record<Look['hair'], Hair> = {
  loose(pen, look) {
    mass(
      pen,
      '-30 -108, 20 -116, 66 -90, 85 -32, 93 40, 112 120, 116 190, 100 226, 74 226, 52 190, 42 140, 30 20, -40 -50',
      look,
    )
    // In the mass's own colour, so these strokes do not show as strokes: they run past its lower
    // edge and break it into points.
    locks(
      pen,
      `20: 90 50, 118 130, 136 212
      36: 92 100, 104 180, 100 276
      34: 66 120, 76 190, 72 290`,
      look.hairColour,
      0.9,
    )
    strands(pen, '2.4: 76 10, 92 100, 96 190\n2: 86 0, 104 90, 114 170', look)
  },
  // Locks leave the mass on both sides here; on the left they reach -116, 112, well outside its
  // edge at -60.
  wild(pen, look) {
    mass(
      pen,
      '-50 -96, 20 -124, 82 -92, 108 -30, 124 50, 140 130, 128 180, 76 190, 44 140, 20 60, -60 -30',
      look,
    )
    locks(
      pen,
      `34: -44 -60, -82 -10, -90 56, -116 112
      26: -40 -30, -72 40, -78 104, -92 146
      36: 80 -40, 126 40, 150 110, 190 156
      40: 112 90, 134 150, 148 226
      40: 92 110, 106 170, 100 250
      34: 66 110, 76 170, 62 238`,
      look.hairColour,
    )
    strands(
      pen,
      '2.6: 84 -40, 116 40, 134 120\n2.4: -52 -50, -80 10, -88 70\n2: 80 20, 106 100, 116 180',
      look,
    )
  },
  bun(pen, look) {
    mass(
      pen,
      '-30 -104, 20 -114, 64 -88, 80 -30, 80 30, 86 110, 80 190, 56 220, 36 150, 30 20, -40 -50',
      look,
    )
    locks(pen, '22: 60 40, 86 130, 74 240', look.hairColour)
  },
  // Looks up the bun when called, by which time the table is complete; naming BACK.bun directly as
  // the value would fail while it is still being built.
  twin: (pen, look) => BACK.bun(pen, look),
  // Ends at y = 50, since all the hair is gathered up and nothing falls on the shoulders.
  knot: (pen, look) => mass(pen, '-30 -104, 20 -114, 64 -88, 78 -30, 74 30, 60 50, 40 10, -40 -50', look),
  // Empty because there is nothing behind a bald head; the scalp belongs to the front layer.
  bald() {},
}

/** Pale, as the light lies along hair. */
const strands = (pen: Pen, lines: string, { hairLight }: Look): void =>
  pulls(pen, lines, faint(hairLight, 0.8), { from: 0.2 })

/** Two that got away from the knot frame a young man's face. */
const whiskers = (pen: Pen, look: Look): void => {
  // Neither women nor anyone past youth get these, although the knot asks for them every time.
  if (look.woman || look.age !== 'young') return
  locks(
    pen,
    `8: -8 -74, -36 -60, -56 -22, -62 26, -54 84
    4: -10 -72, -34 -54, -50 -20, -54 12
    8: -4 -74, 32 -62, 60 -24, 68 30, 60 92`,
    look.hairColour,
  )
}

/**
 * A band open at the bottom: down the left hairline, back up outside it, over the crown, down the
 * right and home along the inner edge. The face shows through the gap, so the inner points decide
 * how high the forehead is.
 */
const CAP =
  '-14 -74, -34 -62, -50 -40, -58 -8, -62 24, -70 -10, -68 -50, -52 -84, -22 -104, 16 -110, 52 -92, 72 -52, 76 0, 70 34, 62 4, 56 -26, 40 -54, 10 -72'
/**
 * Fits between the hairline and the outer edge of the crown, so the styles with hair can share it.
 * It has to follow the mass and locks, which would paint it over.
 */
const SHINE = `2: -40 -84, -56 -50, -60 -14
  1.6: -28 -92, -48 -64, -58 -30
  2.4: 10 -98, 48 -70, 66 -20
  1.8: 20 -102, 58 -72, 71 -30
  1.6: 2 -92, 36 -74, 56 -36
  1.6: -10 -98, -30 -84, -44 -60`

/** What frames the face, with the crown, pins and ribbons in it. */
const FRONT: Record<Look['hair'], Hair> = {
  loose(pen, look) {
    mass(pen, CAP, look)
    locks(
      pen,
      `13: -14 -84, -50 -54, -66 6, -62 70, -74 128
      7: -12 -82, -40 -56, -56 -16, -56 22
      14: -8 -84, 40 -62, 67 0, 70 70, 58 138
      7: 0 -82, 40 -54, 60 -12, 58 40`,
      look.hairColour,
    )
    pulls(pen, SHINE, look.hairLight)
    // The gathered tuft on top comes first, then the tail that falls from it to the right, so the
    // tail seems to spring from the tuft.
    mass(pen, '2 -112, 4 -138, 24 -146, 42 -134, 40 -110', look)
    mass(
      pen,
      '26 -140, 66 -146, 106 -118, 126 -70, 132 -16, 146 26, 118 12, 104 -34, 84 -80, 54 -108, 34 -112',
      look,
    )
    locks(
      pen,
      `18: 84 -104, 112 -60, 122 0, 156 64
      14: 76 -100, 102 -46, 106 10, 118 56`,
      look.hairColour,
    )
    strands(pen, '2.4: 40 -132, 80 -124, 108 -78, 118 -16\n2: 44 -122, 78 -106, 98 -60, 108 -10', look)
    // Last, because the crown sits round the foot of the tuft and must cover where it joins the
    // head.
    crown(pen, look)
  },
  knot(pen, look) {
    mass(
      pen,
      '-14 -76, -34 -64, -50 -44, -57 -16, -60 6, -68 -20, -66 -54, -50 -86, -22 -104, 16 -110, 52 -92, 70 -52, 72 -8, 66 20, 60 -4, 54 -30, 38 -56, 10 -74',
      look,
    )
    locks(
      pen,
      `7: -20 -80, -54 -40, -62 10, -60 40
      8: 20 -80, 62 -40, 66 20, 60 60`,
      look.hairColour,
    )
    pulls(pen, SHINE, look.hairLight)
    whiskers(pen, look)
    // After the shine, whose strokes would otherwise run across the foot of the knot.
    mass(pen, '0 -110, 0 -138, 22 -150, 44 -138, 42 -110', look)
    pulls(pen, '2.4: 8 -136, 20 -144, 34 -138', look.hairLight)
    crown(pen, look)
  },
  wild(pen, look) {
    mass(pen, CAP, look)
    locks(
      pen,
      `22: -8 -94, -54 -60, -72 -4, -74 56, -94 100
      12: -12 -90, -42 -60, -48 -26, -64 2
      11: -6 -94, -16 -62, -8 -38, -20 -14
      11: 4 -94, 24 -66, 28 -44, 42 -26
      24: 4 -96, 54 -68, 77 -8, 80 64, 104 118
      11: 12 -92, 48 -60, 62 -16, 54 32
`,
      look.hairColour,
    )
    // never combed
    locks(
      pen,
      `34: 10 -86, -34 -104, -82 -84
      32: 14 -90, -14 -120, -54 -126
      32: 20 -90, 18 -126, 0 -148
      32: 26 -90, 48 -124, 78 -130
      32: 34 -84, 78 -104, 106 -80`,
      look.hairColour,
      0.9,
    )
    // Placed on the uncombed tufts above, which were painted over the cap and would hide any light
    // laid down sooner.
    strands(
      pen,
      '2.4: -20 -90, -44 -98, -58 -104\n2.4: 4 -94, 20 -118, 34 -130\n2.4: 40 -92, 62 -104, 78 -112',
      look,
    )
    pulls(pen, SHINE, look.hairLight)
  },
  bun(pen, look) {
    mass(
      pen,
      '-16 -64, -30 -56, -45 -36, -54 -8, -58 24, -68 -14, -66 -54, -50 -86, -22 -106, 16 -112, 50 -94, 70 -54, 74 -4, 70 36, 61 8, 54 -20, 36 -44, 8 -60',
      look,
    )
    locks(
      pen,
      `8: -14 -74, -46 -46, -60 0, -56 46, -66 104
      6: -12 -72, -38 -50, -50 -22, -51 2
      7: 0 -72, 36 -52, 54 -18, 57 16
      10: 10 -80, 52 -50, 68 0, 70 60, 60 124
      3: -16 -66, -22 -54, -20 -44`,
      look.hairColour,
    )
    pulls(pen, SHINE, look.hairLight)
    // Two overlapping coils, the left and larger one first. Being the same flat colour they merge,
    // and the pale lines that follow are what tells them apart.
    for (const coil of [
      '-10 -110, -22 -140, 4 -164, 34 -160, 40 -128, 20 -108',
      '22 -112, 30 -146, 62 -150, 72 -122, 54 -96',
    ])
      mass(pen, coil, look)
    pulls(
      pen,
      `2.4: -8 -130, 2 -150, 24 -152
      2.2: 38 -134, 52 -140, 62 -126
      1.6: -2 -124, 8 -138, 24 -140`,
      look.hairLight,
    )
    // The pins lie across the coils, so they come after the light on them.
    pins(pen, look)
  },
  twin(pen, look) {
    mass(
      pen,
      '-14 -64, -34 -52, -50 -34, -57 -6, -60 24, -68 -14, -66 -54, -50 -86, -22 -106, 16 -112, 50 -94, 70 -54, 74 -4, 70 34, 62 4, 56 -20, 36 -46, 8 -62',
      look,
    )
    // a fringe, cut straight
    locks(
      pen,
      `12: -30 -84, -40 -56, -38 -30
      13: -14 -86, -18 -56, -14 -30
      13: 4 -86, 8 -56, 12 -32
      12: 22 -84, 32 -56, 36 -34`,
      look.hairColour,
      1,
    )
    locks(
      pen,
      `7: -30 -80, -58 -40, -62 10, -58 60
      9: 30 -80, 64 -40, 70 10, 64 74`,
      look.hairColour,
    )
    pulls(pen, SHINE, look.hairLight)
    // Everything in the loop is measured from the bun's centre, so moving a pair of numbers
    // carries ball, gleam and ribbon along. The left ribbon, from a centre at y = -112, hangs down
    // to -46.
    for (const [x, y] of points('-34 -112, 58 -108')) {
      dot(pen, x, y, 23.5, look.hairColour)
      ink(pen, [x - 12, y - 4, x - 4, y - 14, x + 8, y - 14], 2.4, look.hairLight)
      ink(pen, [x - 18, y + 18, x, y + 24, x + 18, y + 18], 8, look.flower, { from: 0.8, to: 0.8 })
      ink(pen, [x + 4, y + 22, x + 12, y + 44, x + 4, y + 66], 6, look.flower)
    }
  },
  bald(pen, { skin, dress }) {
    const [light, shade, deep] = skin
    patch(pen, '-50 -42, -54 -66, -40 -92, -10 -106, 24 -104, 52 -84, 62 -50, 60 -18, 40 -50, 0 -56', light)
    pen.save()
    // Holds the three soft spots inside the scalp just painted; it relies on the path that patch
    // left behind.
    pen.clip()
    soft(pen, 62, -60, 50, shade, 0.8, 0.8, 1.2)
    soft(pen, -14, -90, 26, '#ffffff', 0.7, 1.4, 0.7)
    soft(pen, 20, -86, 60, '#6f7a80', 0.18)
    pen.restore()
    // Drawn after the restore so that its full width shows. Skin gets an outline here because the
    // scalp is painted outside the light that edges real hair.
    ink(pen, '-56 -30, -55 -64, -40 -92, -10 -106, 24 -104, 52 -84, 63 -50, 62 -14', 2.6, LINE)
    // Six dots in two rows of three on a monk's scalp.
    if (dress === 'monk')
      for (const [x, y] of points('-24 -88, -8 -92, 8 -92, -22 -76, -6 -79, 10 -79'))
        dot(pen, x, y, 2.6, faint(deep, 0.8))
  },
}

/**
 * The lookup happens here, so callers pass a Look and need not know of the tables.
 */
export const backHair: Hair = (pen, look) => BACK[look.hair](pen, look)
export const frontHair: Hair = (pen, look) => FRONT[look.hair](pen, look)

function crown(pen: Pen, { silver, accent, hat }: Look): void {
  // Its pin would stick out of what is worn over it.
  if (['crown', 'official', 'hood'].includes(hat)) return
  const metal = silver
    ? ramp(pen, 0, -130, 40, -104, '#ffffff', '#a9b6b8', '#5e6b70')
    : gold(pen, 0, -130, 40, -104)
  patch(pen, '-2 -106, 0 -124, 22 -130, 44 -122, 44 -104, 20 -110', metal, 1.8)
  // The pin runs from x = -24 to 70, past both sides of the crown, and lies over it; the stone
  // then covers its middle.
  ink(pen, '-24 -110, 20 -119, 70 -118', 4.6, silver ? '#e9eef0' : '#ecd9a6', { from: 0.7, to: 0.5 })
  dot(pen, 21, -119, 4.6, silver ? '#4f9a86' : accent, 1.4)
}

/**
 * The colour is renamed to petals because the name flower is needed for the function called below.
 */
function pins(pen: Pen, { flower: petals, age }: Look): void {
  ink(pen, '-44 -128, 10 -118, 78 -128', 4, '#ecd08a', { from: 0.8, to: 0.6 })
  flower(pen, -22, -112, 15, petals)
  flower(pen, -4, -104, 9, blend(petals, '#ffffff', 0.35))
  // The old wear the pin and its flowers but neither the hanging beads nor the drop beside the
  // ear.
  if (age === 'old') return
  // Borrows points to read pairs that are not places: an x and a length. For 74 and 40 the thread
  // runs from -126 to -86, with its bead at -84.
  for (const [x, length] of points('74 40, 84 30')) {
    ink(pen, [x, -126, x + 2, -126 + length], 2, '#d8b25e', { from: 1, to: 1 })
    dot(pen, x + 2, -124 + length, 4, '#c8432f')
  }
  dot(pen, 66, 28, 3.4, '#7ab8a0')
}

function flower(pen: Pen, x: number, y: number, radius: number, colour: string): void {
  for (let i = 0; i < 5; i++) {
    // A step of 1.257 is a fifth of a full turn, so five petals close the ring; the -0.4 merely
    // tilts it.
    const angle = i * 1.257 - 0.4
    // A fresh path for each petal; without it every fill would also repaint the earlier petals in
    // the newest colour.
    pen.beginPath()
    pen.ellipse(
      x + Math.cos(angle) * radius * 0.55,
      y + Math.sin(angle) * radius * 0.55,
      radius * 0.5,
      radius * 0.36,
      angle,
      0,
      7,
    )
    // Petals 1 and 3 are lightened by 0.18, so that neighbours stay distinguishable.
    pen.fillStyle = blend(colour, '#ffffff', (i % 2) * 0.18)
    pen.fill()
  }
  dot(pen, x, y, radius * 0.2, '#f6dd9a')
}

/** A lower hairline. */
export function roots(pen: Pen, { hair, hairColour, woman }: Look): void {
  // There is no hairline on a bald head, and the twin style has a straight fringe in its place.
  if (hair === 'bald' || hair === 'twin') return
  const edge = points(
    woman
      ? '-57 2, -54 -22, -44 -42, -30 -56, -17 -62, 0 -62, 20 -55, 38 -40, 52 -18, 57 6'
      : '-58 -4, -54 -28, -47 -46, -34 -59, -18 -66, -7 -58, 8 -66, 28 -60, 46 -42, 55 -20, 58 4',
  )
  // Hairline points from left to right, then five more that lead back over the top, making one
  // closed shape. Keep that direction if the edge changes, or the outline crosses itself.
  patch(pen, [...edge.flat(), 70, -30, 56, -90, 10, -106, -36, -96, -64, -50], hairColour)
  // Continues the hairline down in front of the ear, thicker for a man at 7 than for a woman at 4.
  ink(pen, woman ? '56 -14, 60 14, 52 44' : '57 -14, 60 6, 53 28', woman ? 4 : 7, hairColour, { from: 0.9 })
}
