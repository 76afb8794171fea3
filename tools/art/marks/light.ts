import { ink, soft } from '../brush/ink'
import { through } from '../brush/points'
import { ring } from '../brush/strokes'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
/** What movies of fights are put together from. Each mark is drawn around 0, 0. */
export type Mark = (pen: Pen) => void

/** Places on a circle. */
export const around = (count: number, radius: number, turn = 0): [x: number, y: number][] =>
  Array.from({ length: count }, (_, i) => {
    const angle = (i / count) * Math.PI * 2 + turn
    return [Math.cos(angle) * radius, Math.sin(angle) * radius]
  })

/** Light without an edge, white in its middle. */
export const glow =
  (radius: number, colour: string, strength = 1): Mark =>
  (pen) => {
    soft(pen, 0, 0, radius, colour, strength)
    soft(pen, 0, 0, radius * 0.5, '#ffffff', strength * 0.9)
  }

export const spark =
  (size: number, colour: string): Mark =>
  (pen) => {
    soft(pen, 0, 0, size * 0.6, colour, 0.9)
    for (const [x, y] of around(4, size))
      ink(pen, [0, 0, x * 0.5, y * 0.5, x, y], size * 0.26, '#ffffff', { from: 1, belly: 0.05 })
  }

/** Strokes that burst out of the middle. */
export const burst =
  (radius: number, colour: string, count: number, seed = 2): Mark =>
  (pen) => {
    const chance = random(seed)
    for (const [x, y] of around(count, radius)) {
      const far = 0.5 + chance() * 0.5
      const bend = (chance() - 0.5) * 0.14
      ink(
        pen,
        [x * 0.16, y * 0.16, (x + y * bend) * far * 0.6, (y - x * bend) * far * 0.6, x * far, y * far],
        2 + chance() * radius * 0.09,
        chance() < 0.4 ? '#ffffff' : blend(colour, '#ffffff', chance() * 0.5),
        { from: 0.1, belly: 0.3 },
      )
    }
  }

/** The ring of a struck bell: one pull of the brush with light in it. */
export const wave =
  (radius: number, colour: string, dark: string, width = 0.13, seed = 5): Mark =>
  (pen) => {
    const at = radius * (1 - width)
    ring(pen, 0, 0, at, dark, radius * width * 1.7, seed)
    ring(pen, 0, 0, at, colour, radius * width * 1.1, seed + 1)
    ring(pen, 0, 0, at, '#ffffff', radius * width * 0.34, seed + 2)
  }

/** What a blade leaves in the air: a crescent of light with an ink edge, thick where it lands. */
export const crescent =
  (length: number, width: number, colour: string, dark: string): Mark =>
  (pen) => {
    const half = length / 2
    const curve = [-half, half * 0.24, -half * 0.4, -half * 0.2, half * 0.3, -half * 0.24, half, half * 0.16]
    const low = through(curve).map(([x, y]): [number, number] => [x + width * 0.06, y + width * 0.2])
    const pull = { from: 0.02, to: 0.05, belly: 0.6 }
    ink(pen, curve, width * 1.7, faint(colour, 0.35), pull)
    ink(pen, low, width * 1.12, faint(dark, 0.85), pull)
    ink(pen, curve, width, colour, pull)
    ink(
      pen,
      through(curve).map(([x, y]): [number, number] => [x, y - width * 0.12]),
      width * 0.5,
      '#ffffff',
      pull,
    )
  }

/** The same for a picture that is as high as its back and its tips need. */
export const wholeCrescent = (
  length: number,
  width: number,
  colour: string,
  dark: string,
): [height: number, draw: Mark] => [
  Math.ceil(length * 0.28 + width * 2),
  crescent(length, width, colour, dark),
]

/** Beams that stand round a middle, clearer the nearer they are. */
export const rays =
  (radius: number, colour: string, count = 12): Mark =>
  (pen) => {
    const chance = random(count)
    const light = pen.createRadialGradient(0, 0, radius * 0.08, 0, 0, radius)
    light.addColorStop(0, faint(colour, 0.9))
    light.addColorStop(0.4, faint(colour, 0.32))
    light.addColorStop(0.72, faint(colour, 0))
    light.addColorStop(1, faint(colour, 0))
    pen.fillStyle = light
    for (let i = 0; i < count; i++) {
      const angle = (i / count) * Math.PI * 2
      const half = (Math.PI / count) * (0.28 + chance() * 0.4)
      const reach = radius * (0.7 + chance() * 0.3)
      pen.beginPath()
      pen.moveTo(0, 0)
      pen.lineTo(Math.cos(angle - half) * reach, Math.sin(angle - half) * reach)
      pen.lineTo(Math.cos(angle + half) * reach, Math.sin(angle + half) * reach)
      pen.closePath()
      pen.fill()
    }
  }

/** The ring that one pull of the brush leaves, as wide as asked. */
export const brushRing =
  (radius: number, colour: string, thickness: number): Mark =>
  (pen) =>
    ring(pen, 0, 0, radius - thickness / 2 - 1, colour, thickness)
