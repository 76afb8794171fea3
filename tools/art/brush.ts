/*
 * Paints brush strokes, lettering, icons and worn seals on a canvas pen. A stroke lays down many
 * thin bristles and then wipes dry streaks out of them, while a seal fills a worn outline, frames
 * it and has `write` set its signs. `wornEdge` only leaves a path on the pen, so the caller must
 * use it before beginning another. Lettering and icons restore the pen's state; `wornEdge` and
 * `seal` leave their path, and `seal` its colours, behind.
 */
import { type FontName, iconPath, onLayer, type Pen, useFonts } from './canvas'
import { COLOURS, faint } from './palette'
import { noise, random } from './random'

/**
 * One pull of a wide brush from left to right. Bristles start and lift a little apart, and the ink runs dry towards
 * the end, so both ends are torn and light shows through.
 */
export function stroke(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  colour: string,
  seed = 1,
): void {
  // The streaks below are wiped with `destination-out`, which on `pen` itself would also take away
  // what was painted there before.
  onLayer(pen, x + width + 10, y + height + 10, (ink) => {
    const wave = noise(seed)
    const chance = random(seed)
    const bristles = Math.round(height * 1.5)
    ink.lineCap = 'round'
    for (let i = 0; i < bristles; i++) {
      const across = i / (bristles - 1)
      // 0 for the middle bristle, 1 for the topmost and lowest.
      const edge = Math.abs(across * 2 - 1)
      // Outer bristles start later and end sooner, which rounds the ends. At width 400 and with
      // `wave` at 0, the middle one runs from 7 to 376, the outermost from 17 to 360.
      const from = (wave(across * 5, 1) * 0.5 + 0.5) * width * 0.035 + edge ** 3 * width * 0.025
      const to = width - (wave(across * 9, 5) * 0.5 + 0.5) * width * 0.12 - edge ** 2 * width * 0.04
      const level = y + 4 + across * (height - 8)
      ink.strokeStyle = faint(colour, 0.72 + chance() * 0.28)
      ink.lineWidth = 1.6 + chance() * 1.6
      ink.beginPath()
      for (let step = 0; step <= 24; step++) {
        const along = from + ((to - from) * step) / 24
        // The first wave depends on `along` alone, so all bristles bend together; the second
        // differs from bristle to bristle and is stronger at the edges.
        const sway = wave(along / 130, 3) * 3.2 + wave(along / 30, across * 3 + 9) * (0.5 + edge * 1.4)
        ink.lineTo(x + along, level + sway + Math.sin((along / width) * Math.PI) * -2)
      }
      ink.stroke()
    }
    // From here on only the opacity of what is drawn counts: it says how much ink is removed.
    ink.globalCompositeOperation = 'destination-out'
    for (let i = 0; i < height * 1.7; i++) {
      const late = chance() < 0.82
      const length = width * (0.06 + chance() * 0.2)
      // The power of 1.5 draws late streaks towards the right end; the others begin between 3%
      // before the left end and 5% after it.
      const start = late
        ? width * (1 - chance() ** 1.5 * 0.42) - length * 0.4
        : width * (chance() * 0.08 - 0.03)
      const level = y + 5 + chance() * (height - 10)
      const dryness = 0.12 + chance() * (late ? 0.62 : 0.35)
      const streak = ink.createLinearGradient(x + start, 0, x + start + length, 0)
      streak.addColorStop(0, 'rgba(0,0,0,0)')
      streak.addColorStop(late ? 0.7 : 0.2, `rgba(0,0,0,${dryness})`)
      // A late streak stays dry up to its end, while an early one fades out again.
      streak.addColorStop(1, late ? `rgba(0,0,0,${dryness})` : 'rgba(0,0,0,0)')
      ink.strokeStyle = streak
      ink.lineWidth = 0.5 + chance() * 1.3
      ink.beginPath()
      ink.moveTo(x + start, level)
      ink.quadraticCurveTo(
        x + start + length / 2,
        level + chance() * 2 - 1,
        x + start + length,
        level + chance() * 2,
      )
      ink.stroke()
    }
  })
}

export interface Lettering {
  font?: FontName
  align?: 'left' | 'center' | 'right'
  outline?: string
  /**
   * Counts only with `outline`; when left out it is 0.12 of the size.
   */
  outlineWidth?: number
  spacing?: number
}

export function write(
  pen: Pen,
  words: string,
  x: number,
  y: number,
  size: number,
  colour: string,
  lettering: Lettering = {},
): void {
  useFonts()
  pen.save()
  // The brush and title fonts hold no traditional signs; the text font does.
  pen.font = `${size}px ${lettering.font ?? 'Body'}, Body`
  pen.textAlign = lettering.align ?? 'center'
  pen.textBaseline = 'middle'
  if (lettering.spacing) pen.letterSpacing = `${lettering.spacing}px`
  // The outline goes first, so that the fill covers its inner half: at size 50 it is 6 wide and
  // about 3 show.
  if (lettering.outline) {
    pen.lineJoin = 'round'
    pen.lineWidth = lettering.outlineWidth ?? size * 0.12
    pen.strokeStyle = lettering.outline
    pen.strokeText(words, x, y)
  }
  pen.fillStyle = colour
  pen.fillText(words, x, y)
  pen.restore()
}

export function icon(pen: Pen, name: string, x: number, y: number, size: number, colour: string): void {
  pen.save()
  pen.translate(x, y)
  // Icon paths are measured in a square of 512, so `x`, `y` is its top left corner and size 64
  // scales by 0.125.
  pen.scale(size / 512, size / 512)
  pen.fillStyle = colour
  pen.fill(iconPath(name))
  pen.restore()
}

/** An icon that lies on something: shadow below, lit from above. */
export function raisedIcon(pen: Pen, name: string, x: number, y: number, size: number, colour: string): void {
  const path = iconPath(name)
  pen.save()
  pen.translate(x, y)
  pen.scale(size / 512, size / 512)
  pen.save()
  // Divides the scale out again, so the shadow lies 2.2 below at any size: for 64 that is 17.6
  // units times 0.125.
  pen.translate(0, (512 / size) * 2.2)
  pen.fillStyle = 'rgba(0,0,0,.5)'
  pen.fill(path)
  pen.restore()
  pen.fillStyle = colour
  pen.fill(path)
  const shade = pen.createLinearGradient(0, 0, 0, 512)
  shade.addColorStop(0, 'rgba(255,255,255,.45)')
  shade.addColorStop(0.45, 'rgba(255,255,255,0)')
  shade.addColorStop(1, 'rgba(80,40,0,.42)')
  pen.fillStyle = shade
  pen.fill(path)
  pen.restore()
}

/** The outline of a torn sheet or a worn seal. Call `fill`, `stroke` or `clip` after it. */
export function wornEdge(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  seed: number,
  wear = 2,
): void {
  const coarse = noise(seed)
  const point = (px: number, py: number, inward: [number, number]) => {
    // Measured inward from the straight side; with both noises at 0 and a wear of 2 it is 0.8. The
    // noise is taken at the place on the canvas, so a moved shape wears differently.
    const depth = coarse(px / 61, py / 61) * wear + coarse(px / 13 + 50, py / 13) * wear * 0.55 + wear * 0.4
    pen.lineTo(px + inward[0] * depth, py + inward[1] * depth)
  }
  const corner = Math.min(7, width / 6, height / 6)
  pen.beginPath()
  // The sides follow each other clockwise to make one outline; the gaps left at the corners become
  // short slants.
  for (let d = corner; d <= width - corner; d += 4) point(x + d, y, [0, 1])
  for (let d = corner; d <= height - corner; d += 4) point(x + width, y + d, [-1, 0])
  for (let d = width - corner; d >= corner; d -= 4) point(x + d, y + height, [0, -1])
  for (let d = height - corner; d >= corner; d -= 4) point(x, y + d, [1, 0])
  pen.closePath()
}

/** A name seal, its signs one under the other. */
export function seal(
  pen: Pen,
  x: number,
  y: number,
  size: number,
  words: string,
  colour: string = COLOURS.seal,
): void {
  const signs = [...words]
  // Each sign takes 0.86 of the size: two signs at size 50 give a height of 94, with their middles
  // at 26 and 69.
  const height = size * (0.16 + signs.length * 0.86)
  wornEdge(pen, x, y, size, height, 17, 1.3)
  pen.fillStyle = colour
  pen.fill()
  pen.strokeStyle = '#f3dfc0'
  pen.lineWidth = Math.max(1, size / 28)
  const inset = size * 0.09
  pen.strokeRect(x + inset, y + inset, size - inset * 2, height - inset * 2)
  signs.forEach((sign, i) => {
    write(pen, sign, x + size / 2, y + size * (0.52 + i * 0.86), size * 0.72, '#f7e6c8', { font: 'Brush' })
  })
}
