/*
 * Paints aged sheets and their gold corner ornaments straight onto the caller's pen. A panel is
 * built from below upwards: shadow, surface, darkened rim and burnt edge, then a thin frame with
 * corners. Light tones get their surface from the same routine that paints plain paper, dark ones
 * a bluish wash. The worn outline is laid anew with the same arguments for shadow, clip and burnt
 * edge, since all three must follow one contour.
 */
import type { Pen } from '../canvas'
import { COLOURS, faint } from '../palette'
import { random } from '../random'
import { worn } from './edges'
import { blotches } from './mist'

/** Mulberry paper: a tone, stains of age, long fibres. */
export function paper(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  seed: number,
  tone: string = COLOURS.paper,
): void {
  pen.save()
  pen.beginPath()
  pen.rect(x, y, width, height)
  // Needed because `blotches` paints in whole steps of 10 and overshoots (a width of 101 becomes
  // 120), and fibres near the rim run past it. Inside a panel this clip only narrows the worn one.
  pen.clip()
  pen.fillStyle = tone
  pen.fillRect(x, y, width, height)
  blotches(pen, x, y, width, height, '#a97f45', { opacity: 0.16, seed, wide: 1.7, high: 1.5 })
  const chance = random(seed)
  // One fibre for every 1900 square pixels: 380 × 190 gives 38. Each takes its random numbers in a
  // fixed order, so one more `chance()` call changes the fibres that follow for the same seed.
  for (let i = 0; i < (width * height) / 1900; i++) {
    const angle = chance() * 6.3
    const length = 5 + chance() * 17
    const px = x + chance() * width
    const py = y + chance() * height
    pen.strokeStyle = chance() < 0.5 ? 'rgba(120,88,46,.085)' : 'rgba(255,251,238,.24)'
    pen.lineWidth = 0.6 + chance() * 0.8
    pen.beginPath()
    pen.moveTo(px, py)
    pen.quadraticCurveTo(
      px + Math.cos(angle) * length,
      py + Math.sin(angle) * length,
      px + Math.cos(angle + 0.6) * length * 1.6,
      py + Math.sin(angle + 0.6) * length * 1.6,
    )
    pen.stroke()
  }
  pen.restore()
}

/** A gold angle of two lines that holds a corner; `turn` counts quarter turns from the top left. */
function corner(pen: Pen, x: number, y: number, turn: number, size: number, colour: string): void {
  pen.save()
  pen.translate(x, y)
  // Positive angles turn clockwise here, so turn 1 points the arms down and left, as the top right
  // corner needs.
  pen.rotate((turn * Math.PI) / 2)
  pen.strokeStyle = colour
  pen.lineWidth = 2.4
  pen.beginPath()
  pen.moveTo(size, 0)
  pen.lineTo(0, 0)
  pen.lineTo(0, size)
  pen.stroke()
  pen.lineWidth = 1.8
  pen.beginPath()
  pen.moveTo(size * 0.72, size * 0.2)
  pen.lineTo(size * 0.2, size * 0.2)
  pen.lineTo(size * 0.2, size * 0.72)
  pen.moveTo(size * 0.2, size * 0.42)
  pen.lineTo(size * 0.42, size * 0.42)
  pen.lineTo(size * 0.42, size * 0.2)
  pen.stroke()
  pen.restore()
}

export function corners(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  size: number,
  colour: string = COLOURS.gold,
): void {
  corner(pen, x, y, 0, size, colour)
  corner(pen, x + width, y, 1, size, colour)
  corner(pen, x + width, y + height, 2, size, colour)
  corner(pen, x, y + height, 3, size, colour)
}

/** How far a panel's paper stays from its picture's edges, to leave room for the shadow. */
const PANEL_MARGIN = { side: 10, top: 6, bottom: 16 }

/** A worn sheet lying on the scene, darker towards its rim, held by gold corners. */
export function panel(
  pen: Pen,
  width: number,
  height: number,
  seed: number,
  tone: string = COLOURS.paper,
): void {
  // Only these two exact palette values count as dark; another tone, however deep, is treated as
  // paper.
  const dark = tone === COLOURS.night || tone === COLOURS.ink
  const x = PANEL_MARGIN.side
  const y = PANEL_MARGIN.top
  const w = width - x * 2
  const h = height - y - PANEL_MARGIN.bottom
  // The shadow comes before the clip, which would cut it off, and in its own save so that later
  // fills cast none.
  pen.save()
  pen.shadowColor = 'rgba(16,9,4,.6)'
  pen.shadowBlur = 12
  pen.shadowOffsetY = 5
  worn(pen, x, y, w, h, seed)
  pen.fillStyle = tone
  pen.fill()
  pen.restore()
  pen.save()
  worn(pen, x, y, w, h, seed)
  pen.clip()
  if (dark) {
    pen.fillStyle = tone
    pen.fillRect(x, y, w, h)
    blotches(pen, x, y, w, h, '#8fa4cf', { opacity: 0.12, seed, wide: 1.7, high: 1.5 })
  } else {
    paper(pen, x, y, w, h, seed, tone)
  }
  // Measured in half panels: an edge's middle lies at 1, a corner at about 1.41. The shade is thus
  // nearly full in the corners and about half as strong midway along the sides.
  const rim = pen.createRadialGradient(0, 0, 0.62, 0, 0, 1.42)
  rim.addColorStop(0, dark ? 'rgba(0,0,0,0)' : 'rgba(120,80,30,0)')
  rim.addColorStop(1, dark ? 'rgba(0,0,0,.5)' : 'rgba(112,68,22,.5)')
  pen.save()
  pen.translate(x + w / 2, y + h / 2)
  pen.scale(w / 2, h / 2)
  pen.fillStyle = rim
  pen.fillRect(-1.1, -1.1, 2.2, 2.2)
  pen.restore()
  // Burnt edge: three lines, each wider and fainter, of which the clip leaves the inner half.
  for (const [line, opacity] of [
    [16, 0.1],
    [8, 0.16],
    [3.5, 0.62],
  ]) {
    pen.strokeStyle = dark ? faint('#000000', opacity) : `rgba(74,44,18,${opacity})`
    pen.lineWidth = line
    worn(pen, x, y, w, h, seed)
    pen.stroke()
  }
  pen.restore()
  pen.strokeStyle = dark ? 'rgba(185,138,58,.55)' : 'rgba(150,108,52,.6)'
  pen.lineWidth = 1.2
  pen.strokeRect(x + 11, y + 11, w - 22, h - 22)
  // Small panels get smaller corners: a picture of 200 × 100 leaves 180 × 78, so the size is 13
  // instead of 40.
  corners(pen, x + 11, y + 11, w - 22, h - 22, Math.min(40, w / 6, h / 6))
}
