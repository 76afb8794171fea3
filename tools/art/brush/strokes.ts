import { type Pen, sheet } from '../canvas'
import { COLOURS, faint } from '../palette'
import { noise, random } from '../random'
import { ramp } from './ink'
import { type Points, through } from './points'

interface StrokeLook {
  /** Part of its length in which single bristles may lift early. */
  dry?: number
  opacity?: number
  /** Turned around its middle. */
  angle?: number
}

/** A pull of a wide, half-dry brush from left to right: solid where it sets down, streaked where it leaves. */
export function stroke(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  colour: string = COLOURS.ink,
  seed = 1,
  { dry = 0.12, opacity = 1, angle = 0 }: StrokeLook = {},
): void {
  const rim = 20
  const layer = sheet(width + rim * 2, height + rim * 2)
  layer.pen.translate(rim, rim)
  bristles(layer.pen, width, height, colour, seed, dry)
  streaks(layer.pen, width, height, seed)
  pen.save()
  pen.translate(x + width / 2, y + height / 2)
  pen.rotate(angle)
  pen.globalAlpha *= opacity
  pen.drawImage(layer.canvas, -width / 2 - rim, -height / 2 - rim)
  pen.restore()
}

function bristles(pen: Pen, width: number, height: number, colour: string, seed: number, dry: number): void {
  const wave = noise(seed)
  const chance = random(seed)
  const count = Math.round(height * 1.5)
  pen.lineCap = 'round'
  for (let i = 0; i < count; i++) {
    const across = i / (count - 1)
    const edge = Math.abs(across * 2 - 1)
    const from = (wave(across * 5, 1) * 0.5 + 0.5) * width * 0.035 + edge ** 3 * width * 0.03
    const to = width - (wave(across * 9, 5) * 0.5 + 0.5) * width * dry - edge ** 2 * width * 0.05
    pen.strokeStyle = faint(colour, 0.74 + chance() * 0.26)
    pen.lineWidth = 1.6 + chance() * 1.7
    pen.beginPath()
    for (let step = 0; step <= 24; step++) {
      const along = from + ((to - from) * step) / 24
      const sway = wave(along / 130, 3) * 3.4 + wave(along / 30, across * 3 + 9) * (0.5 + edge * 1.4)
      pen.lineTo(along, 4 + across * (height - 8) + sway - Math.sin((along / width) * Math.PI) * 2)
    }
    pen.stroke()
  }
}

/** Light that shows through where the ink runs out, most of it towards the end. */
function streaks(pen: Pen, width: number, height: number, seed: number): void {
  const chance = random(seed + 7)
  pen.globalCompositeOperation = 'destination-out'
  for (let i = 0; i < height * 1.8; i++) {
    const late = chance() < 0.8
    const length = width * (0.06 + chance() * 0.2)
    const start = late
      ? width * (1 - chance() ** 1.5 * 0.46) - length * 0.4
      : width * (chance() * 0.08 - 0.03)
    const y = 4 + chance() * (height - 8)
    const bare = `rgba(0,0,0,${0.15 + chance() * (late ? 0.65 : 0.35)})`
    const none = 'rgba(0,0,0,0)'
    pen.strokeStyle = ramp(pen, start, 0, start + length, 0, none, bare, late ? bare : none)
    pen.lineWidth = 0.5 + chance() * 1.4
    pen.beginPath()
    pen.moveTo(start, y)
    pen.lineTo(start + length, y + chance() * 2)
    pen.stroke()
  }
}

interface SweepLook {
  bristles?: number
  /** 0 wet, 1 hardly any ink. */
  dry?: number
  /** Where it is dry, 0 to 1 along the way; without, ever more towards the end. */
  dryAt?: (along: number) => number
  /** Width of a bristle. */
  line?: number
  opacity?: number
  seed?: number
}

/** One pull of a wide brush along a curve; `width` tells its width from 0 to 1 along the way. */
export function sweep(
  pen: Pen,
  places: Points,
  width: (along: number) => number,
  colours: string[],
  look: SweepLook = {},
): void {
  const { bristles = 70, dry = 0.5, dryAt = (t) => t * 1.1, line = 2, opacity = 0.8, seed = 3 } = look
  const curve = through(places, false, 7)
  const last = curve.length - 1
  const wave = noise(seed)
  const chance = random(seed)
  const across = curve.map((_, i) => {
    const from = curve[Math.max(0, i - 1)]
    const to = curve[Math.min(last, i + 1)]
    const length = Math.hypot(to[0] - from[0], to[1] - from[1]) || 1
    return [-(to[1] - from[1]) / length, (to[0] - from[0]) / length]
  })
  pen.save()
  pen.lineCap = pen.lineJoin = 'round'
  for (let i = 0; i < bristles; i++) {
    const place = i / (bristles - 1) - 0.5
    const colour = colours[Math.floor(chance() * colours.length)]
    const thirst = dry * (0.6 + chance() * 0.8)
    pen.strokeStyle = faint(colour, opacity * (0.35 + chance() * 0.65))
    pen.lineWidth = line * (0.6 + chance())
    pen.beginPath()
    let down = false
    curve.forEach(([x, y], step) => {
      const t = step / last
      const wet = wave(step * 0.11 + i * 3.1, i * 0.37) * 0.5 + 0.5 > thirst * dryAt(t) - 0.08
      const away = width(t) * (place + wave(step * 0.05, i) * 0.05)
      if (wet && down) pen.lineTo(x + across[step][0] * away, y + across[step][1] * away)
      else if (wet) pen.moveTo(x + across[step][0] * away, y + across[step][1] * away)
      down = wet
    })
    pen.stroke()
  }
  pen.restore()
}

/** The ring that a single pull of the brush leaves: thick where it starts, dry where it ends. */
export function ring(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  colour: string,
  width: number,
  seed = 1,
  start = -0.6,
): void {
  const wave = noise(seed)
  const chance = random(seed)
  const count = Math.ceil(width * 1.7)
  pen.lineCap = 'round'
  for (let i = 0; i < count; i++) {
    const place = i / count - 0.5
    const end = start + Math.PI * (1.86 + wave(i * 0.4, 1) * 0.12)
    pen.strokeStyle = faint(colour, 0.55 + chance() * 0.45)
    pen.lineWidth = 0.9 + chance() * 1.2
    pen.beginPath()
    for (let angle = start; angle < end; angle += 0.12) {
      const thinning = width * (1.1 - ((angle - start) / (end - start)) * 0.62)
      const at = radius + place * thinning + wave(angle, i * 0.2) * 0.8
      pen.lineTo(x + Math.cos(angle) * at, y + Math.sin(angle) * at)
    }
    pen.stroke()
  }
}
