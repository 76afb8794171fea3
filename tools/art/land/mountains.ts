/*
 * Paints mountains as overlapping folds. `mountain` places and sizes the folds from back to front
 * and hands each to `fold`, which builds a crest, fills the shape below it with a gradient that
 * fades out at the foot, and clips its shading and brush lines to that shape. Outline and moss
 * follow once the clip is lifted. Crest, lines and moss draw in turn from one seeded generator, so
 * an added or dropped draw changes whatever comes after it in that fold.
 */
import { contour, ink, ramp, soft } from '../brush/ink'
import { type Point, trace } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { layered, noise, random } from '../random'

/** A mountain's colours from its crest to where mist takes it, and its ink. */
export interface Tint {
  top: string
  mid: string
  foot: string
  line: string
}

export const GREEN: Tint = { top: '#376a62', mid: '#86a88c', foot: '#d8c596', line: '#22312f' }
export const BLUE: Tint = { top: '#38597a', mid: '#83a0ab', foot: '#d9c9a0', line: '#202c38' }
export const OCHRE: Tint = { top: '#9a5f38', mid: '#cfa06a', foot: '#e6d3a4', line: '#3a241a' }
export const SNOW: Tint = { top: '#f4f3ec', mid: '#b9c6cc', foot: '#dcd8c8', line: '#38434c' }

/** The same mountain behind air: `part` 1 is the air alone. */
export const behind = (tint: Tint, air: string, part: number): Tint => ({
  top: blend(tint.top, air, part),
  mid: blend(tint.mid, air, part),
  foot: air,
  line: blend(tint.line, air, part * 0.9),
})

/**
 * `fold` fills in what is left out, so `{ moss: 0.3 }` alters the moss alone.
 */
export interface FoldLook {
  /** How many brush lines run down, how much moss sits on the crest; 1 is usual. */
  lines?: number
  /**
   * 0 skips the moss. Otherwise it scales the dots: 0.3 on a width of 230 gives a count of 9.86,
   * so the loop paints 10.
   */
  moss?: number
  opacity?: number
  /** The gold thread within the crest. */
  gold?: boolean
  /** Light on its sunny side. */
  sunny?: boolean
}

/** One fold of a mountain: steep, round-headed, dark at its crest and lost in mist at its foot. */
export function fold(
  pen: Pen,
  x: number,
  foot: number,
  width: number,
  height: number,
  tint: Tint,
  seed: number,
  { lines = 1, moss = 1, opacity = 1, gold = true, sunny = true }: FoldLook = {},
): void {
  const chance = random(seed)
  const crest = crestOf(x, foot, width, height, seed, chance)
  // Noise can lift or lower the peak away from `foot - height`, so shading and lines are measured
  // from the real one.
  const top = Math.min(...crest.map(([, y]) => y))
  const rise = foot - top
  pen.save()
  // The closing corners lie 0.1 of the rise below the foot and the gradient is clear from 0.08, so
  // the flat bottom edge never shows.
  trace(pen, [...crest, [x + width / 2, foot + rise * 0.1], [x - width / 2, foot + rise * 0.1]])
  pen.fillStyle = ramp(
    pen,
    0,
    top,
    0,
    foot + rise * 0.08,
    [0, faint(tint.top, opacity)],
    [0.32, faint(blend(tint.top, tint.mid, 0.6), opacity)],
    [0.62, faint(blend(tint.mid, tint.foot, 0.5), opacity)],
    [0.84, faint(tint.foot, opacity * 0.65)],
    [1, faint(tint.foot, 0)],
  )
  pen.fill()
  // Uses the path that `fill` leaves in place. Without the `restore` further down, the outline
  // would lose its outer half.
  pen.clip()
  soft(pen, x - width * 0.36, top + rise * 0.42, 1, tint.line, 0.62 * opacity, width * 0.55, rise * 0.5)
  if (sunny)
    soft(pen, x + width * 0.2, top + rise * 0.2, 1, '#fff3cf', 0.3 * opacity, width * 0.3, rise * 0.3)
  // Lines run down from the crest like hemp fibres spread out.
  const count = Math.round(lines * (14 + width / 9))
  for (let i = 0; i < count; i++) {
    const t = 0.06 + chance() * 0.88
    const [cx, cy] = crest[Math.round(t * (crest.length - 1))]
    const side = t * 2 - 1
    const length = rise * (0.18 + chance() * 0.42) * (1 - Math.abs(side) * 0.45)
    const deep = chance() * chance() * rise * 0.3
    const away = side * length * (0.45 + chance() * 0.3)
    const from = cx + side * deep * 0.4
    // Fades lines that end near the foot: a sixth of the rise left below gives half strength, a
    // third or more gives full, and 0.1 is the least.
    const clear = Math.max(0.1, Math.min(1, ((foot - cy - deep - length) / rise) * 3))
    ink(
      pen,
      [
        from,
        cy + deep,
        from + away * 0.35 + (chance() - 0.5) * 5,
        cy + deep + length * 0.5,
        from + away,
        cy + deep + length,
      ],
      1 + chance() * 2.4,
      faint(chance() < 0.2 ? '#f6efd8' : tint.line, (0.16 + chance() * 0.3) * opacity * clear),
      { from: 0.7, belly: 0.2 },
    )
  }
  pen.restore()
  outline(pen, crest, x, foot, rise, height, tint, seed, opacity, gold)
  if (moss) mossOn(pen, crest, rise, (moss * width) / 7, tint, chance)
}

/**
 * Returns points from left to right across `width`, none below the foot: the higher of a main head
 * and a smaller shoulder, roughened by noise.
 */
function crestOf(
  x: number,
  foot: number,
  width: number,
  height: number,
  seed: number,
  chance: () => number,
): Point[] {
  const field = noise(seed)
  const steep = 1.15 + chance() * 1.1
  const skirt = 1 + chance() * 0.5
  const lean = (chance() - 0.5) * 0.5
  const shoulder = (chance() < 0.5 ? -1 : 1) * (0.3 + chance() * 0.25)
  const shoulderHeight = 0.25 + chance() * 0.35
  // A hump that is 1 at `u` 0 and 0 from 1 outwards. Without the `max`, a negative base with a
  // fractional `q` would give NaN.
  const bump = (u: number, p: number, q: number) => Math.max(0, 1 - Math.abs(u) ** p) ** q
  const steps = Math.max(24, Math.ceil(width / 5))
  return Array.from({ length: steps + 1 }, (_, i) => {
    const t = i / steps
    const side = t * 2 - 1
    // The lean dies out towards the ends, so both still come down to zero. A lean of 0.25 puts the
    // peak at `side` 0.2.
    const head = bump(side - lean * (1 - Math.abs(side)), steep, skirt)
    const body = Math.max(head, shoulderHeight * bump((side - shoulder) / 0.42, 2, 0.8))
    // Both noises shrink with `body`, so the crest meets the foot cleanly where the body ends.
    const rough =
      body * height * (1 + 0.16 * layered(field, t * 5 + 3, seed, 3)) +
      height * 0.05 * layered(field, t * 20, seed + 5, 2) * Math.min(1, body * 6)
    return [x + (t - 0.5) * width, foot - Math.max(0, rough)]
  })
}

function outline(
  pen: Pen,
  crest: Point[],
  x: number,
  foot: number,
  rise: number,
  height: number,
  tint: Tint,
  seed: number,
  opacity: number,
  gold: boolean,
): void {
  const above = (part: number) => crest.filter(([, y]) => y < foot - rise * part)
  // The cut at 0.18 lies just below 0.2, where the ink has already faded to nothing, so the line
  // shows no blunt end.
  const line = above(0.18)
  if (line.length < 2) return
  // Ink thins out with the slopes: where mist lies below, a line that went on would end in the air.
  const thinning = (colour: string, strength: number) =>
    ramp(pen, 0, foot - rise * 0.56, 0, foot - rise * 0.2, faint(colour, strength), faint(colour, 0))
  const edge = thinning(tint.line, 0.82 * opacity)
  contour(pen, line, 1.5 + Math.min(2.2, height / 120), edge, false, seed % 97)
  if (!gold || height <= 60) return
  // Shifts the thread down and towards the middle, so that it runs inside the dark line on both
  // slopes.
  const thread = above(0.45).map(([cx, cy]): Point => [cx + (cx < x ? 2.6 : -2.6), cy + 3.4])
  contour(pen, thread, 1.3, thinning('#f0d795', 0.6 * opacity), false, seed % 31)
}

/** Dots of the brush's tip along the crest. */
function mossOn(
  pen: Pen,
  crest: Point[],
  rise: number,
  count: number,
  tint: Tint,
  chance: () => number,
): void {
  const colour = blend(tint.line, '#1f4a34', 0.5)
  for (let i = 0; i < count; i++) {
    const [x, y] = crest[Math.floor((0.12 + chance() * 0.76) * (crest.length - 1))]
    const deep = chance() * chance() * rise * 0.2
    pen.beginPath()
    pen.ellipse(x + (chance() - 0.5) * 6, y + deep - 1, 1.2 + chance() * 2.2, 0.9 + chance() * 1.3, 0, 0, 7)
    pen.fillStyle = faint(colour, 0.4 + chance() * 0.5)
    pen.fill()
  }
}

/** A mountain: folds behind folds, the highest at the back. */
export function mountain(
  pen: Pen,
  x: number,
  foot: number,
  width: number,
  height: number,
  tints: Tint[],
  seed: number,
  folds = 7,
  look?: FoldLook,
): void {
  const chance = random(seed)
  // Each fold stands a little lower than the one behind it and gets a seed of its own. The tint
  // index needs a non-empty list and a `seed` that is not negative.
  const put = (i: number, fx: number, w: number, h: number) =>
    fold(
      pen,
      fx,
      foot + height * 0.022 * i,
      Math.max(w, h * 0.8),
      h,
      tints[(i + Math.round(seed)) % tints.length],
      seed * 13 + i * 7,
      look,
    )
  put(0, x + (chance() - 0.5) * width * 0.16, width * (0.62 + chance() * 0.16), height)
  for (let i = 1; i < folds; i++) {
    // Later folds sit further out, narrower and lower, odd ones left and even ones right. For the
    // last of 7, `t` is 0.86: about 0.35 of the width aside and 0.33 of the height, before chance
    // varies both.
    const t = i / folds
    put(
      i,
      x + (i % 2 ? -1 : 1) * width * (0.06 + t * 0.34) * (0.7 + chance() * 0.5),
      width * (0.62 - t * 0.16) * (0.8 + chance() * 0.4),
      height * (0.84 - t * 0.6) * (0.8 + chance() * 0.35),
    )
  }
}
