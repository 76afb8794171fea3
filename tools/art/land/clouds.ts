/*
 * Draws a cloud on a sheet of its own and then lays it on the caller's pen. Three rows of heads
 * are rolled into a list, painted from the highest to the lowest, and at last the foot is rubbed
 * out. Rubbing out straight on the pen would also take away the picture behind the cloud.
 */
import { ink, ramp } from '../brush/ink'
import { type Pen, sheet } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'

interface CloudLook {
  fill?: string
  shade?: string
  line?: string
  /** How many heads stand side by side, and how large they are. */
  count?: number
  heads?: number
}

/** A cloud as scrolls have them: heaps of round heads with a curl in each, open below. `y` is its foot. */
export function cloud(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  seed: number,
  look: CloudLook = {},
): void {
  const { fill = '#fbf5e6', shade = '#c9cfc0', line = '#8fa0a0', heads = 1 } = look
  // A cloud of 300 by 100 gets round(7.8) = 8 heads in its top row, then 7 and 6.
  const count = look.count ?? Math.max(4, Math.round((width / height) * 2.6))
  const chance = random(seed)
  const middle = width / 2 + height
  const foot = height * 1.6
  const layer = sheet(width + height * 2, height * 2.4)
  const list: [x: number, y: number, radius: number][] = []
  for (let row = 0; row < 3; row++)
    for (let i = 0; i < count - row; i++) {
      const side = ((i + 0.5 + (chance() - 0.5) * 0.5) / (count - row)) * 2 - 1
      // Heads sink and shrink towards the sides: 1 in the middle, about 0.37 at the ends. The
      // factor 0.86 keeps the root's argument above zero.
      const top = Math.sqrt(1 - side * side * 0.86)
      list.push([
        middle + side * width * 0.5 * (1 - row * 0.04),
        foot - height * (0.72 - row * 0.36) * top - height * 0.04 + chance() * height * 0.1,
        height * heads * (0.24 + chance() * 0.14) * (0.55 + 0.5 * top),
      ])
    }
  for (const [hx, hy, radius] of list.sort((a, b) => a[1] - b[1])) {
    layer.pen.beginPath()
    layer.pen.ellipse(hx, hy, radius * 1.25, radius, 0, 0, 7)
    layer.pen.fillStyle = ramp(layer.pen, 0, hy - radius, 0, hy + radius, fill, blend(fill, shade, 0.55))
    layer.pen.fill()
    ink(
      layer.pen,
      arc(hx, hy, radius, 9, 1.06, 0.92, () => 1),
      1.8,
      faint(line, 0.8),
      { from: 0.2 },
    )
    if (radius > height * 0.2)
      ink(
        layer.pen,
        arc(hx + radius * 0.1, hy, radius * 0.96, 10, 1.3, 1.5, (i) => 0.65 - i * 0.047),
        1.5,
        faint(line, 0.6),
      )
  }
  // From here on paint erases by its opacity; its colour does not count.
  layer.pen.globalCompositeOperation = 'destination-out'
  layer.pen.fillStyle = ramp(
    layer.pen,
    0,
    foot - height * 0.25,
    0,
    foot + height * 0.3,
    'rgba(0,0,0,0)',
    '#000000',
  )
  layer.pen.fillRect(0, foot - height * 0.25, layer.canvas.width, height * 3)
  pen.drawImage(layer.canvas, x - middle, y - foot)
}

/** Points on a flat circle, from one angle on, both in half turns. */
const arc = (
  x: number,
  y: number,
  radius: number,
  count: number,
  from: number,
  turn: number,
  reach: (i: number) => number,
) =>
  Array.from({ length: count }, (_, i) => {
    // Angles run clockwise from the right, so 1.06 with a turn of 0.92 follows the upper rim from
    // left to right. `count` must be at least 2, or the division yields no number.
    const angle = Math.PI * (from + (i / (count - 1)) * turn)
    return [x + Math.cos(angle) * radius * reach(i) * 1.25, y + Math.sin(angle) * radius * reach(i)]
  }).flat()
