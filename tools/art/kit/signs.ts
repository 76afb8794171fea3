import { worn } from '../brush/edges'
import { icon, raisedIcon } from '../brush/icons'
import { polygon, ramp } from '../brush/ink'
import { write } from '../brush/letters'
import { trace } from '../brush/points'
import type { Pen } from '../canvas'
import { glow, rays } from '../marks/light'
import { blend, COLOURS, faint, toneOf } from '../palette'
import type { PictureRecipe } from '../recipes'
import { plate } from './buttons'

/** The red point that says: something waits here. With an icon or a word it becomes a small mark. */
export function badge(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const radius = Math.min(width, height) / 2 - 2.5
  const x = width / 2
  const y = height / 2
  const fill = pen.createRadialGradient(x - radius * 0.3, y - radius * 0.4, radius * 0.1, x, y, radius)
  fill.addColorStop(0, '#ff7a55')
  fill.addColorStop(0.5, '#dc3419')
  fill.addColorStop(1, '#a81d0a')
  pen.save()
  pen.shadowColor = 'rgba(30,6,0,.6)'
  pen.shadowBlur = 2
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.fillStyle = fill
  pen.fill()
  pen.restore()
  pen.strokeStyle = '#fff3dc'
  pen.lineWidth = Math.max(1.6, radius * 0.17)
  pen.stroke()
  if (recipe.icon) icon(pen, recipe.icon, x - radius * 0.7, y - radius * 0.7, radius * 1.4, '#fff3dc')
  if (recipe.words) write(pen, recipe.words, x, y, radius * 1.25, '#fff3dc', { font: 'Title' })
}

/** An ornament beside a title: a line that swells towards a diamond at its right end. */
export function ornament(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const middle = height / 2
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'paper').line
  const end = width - height * 0.62
  const fill = pen.createLinearGradient(0, 0, end, 0)
  fill.addColorStop(0, faint(colour, 0))
  fill.addColorStop(1, colour)
  pen.fillStyle = fill
  pen.beginPath()
  pen.moveTo(0, middle)
  pen.quadraticCurveTo(end * 0.7, middle - 1, end, middle - 2.4)
  pen.lineTo(end, middle + 2.4)
  pen.quadraticCurveTo(end * 0.7, middle + 1, 0, middle)
  pen.fill()
  const diamond = (x: number, size: number) => {
    pen.beginPath()
    pen.moveTo(x, middle - size)
    pen.lineTo(x + size, middle)
    pen.lineTo(x, middle + size)
    pen.lineTo(x - size, middle)
    pen.closePath()
  }
  diamond(width - height * 0.42, height * 0.36)
  pen.fillStyle = COLOURS.seal
  pen.fill()
  pen.strokeStyle = colour
  pen.lineWidth = 1.4
  pen.stroke()
  diamond(end - height * 0.55, height * 0.16)
  pen.fillStyle = colour
  pen.fill()
}

/** A plain line between two areas; upright when the picture is. */
export function divider(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const upright = height > width
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'paper').line
  const fill = upright ? pen.createLinearGradient(0, 0, 0, height) : pen.createLinearGradient(0, 0, width, 0)
  fill.addColorStop(0, faint(colour, 0))
  fill.addColorStop(0.15, faint(colour, 0.75))
  fill.addColorStop(0.85, faint(colour, 0.75))
  fill.addColorStop(1, faint(colour, 0))
  pen.fillStyle = fill
  pen.fillRect(0, 0, width, height)
}

/** A point of light: a server's state, a small lamp. */
export function lamp(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = recipe.colour ?? '#7fc08a'
  const radius = Math.min(width, height) / 2
  const glow = pen.createRadialGradient(width / 2, height / 2, radius * 0.3, width / 2, height / 2, radius)
  glow.addColorStop(0, faint(colour, 0.7))
  glow.addColorStop(1, faint(colour, 0))
  pen.fillStyle = glow
  pen.fillRect(0, 0, width, height)
  pen.beginPath()
  pen.arc(width / 2, height / 2, radius * 0.56, 0, 7)
  pen.fillStyle = colour
  pen.fill()
  pen.strokeStyle = 'rgba(255,255,255,.65)'
  pen.lineWidth = 1.4
  pen.stroke()
}

/** A point of light: a bright core, a fine ring, and glow around them. */
export function glint(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = recipe.colour ?? '#ffd36b'
  const [x, y, radius] = [width / 2, height / 2, Math.min(width, height) / 2]
  const glow = pen.createRadialGradient(x, y, 0, x, y, radius)
  glow.addColorStop(0, faint(colour, 0.95))
  glow.addColorStop(0.35, faint(colour, 0.45))
  glow.addColorStop(1, faint(colour, 0))
  pen.fillStyle = glow
  pen.fillRect(0, 0, width, height)
  const circle = (share: number) => {
    pen.beginPath()
    pen.arc(x, y, radius * share, 0, 7)
  }
  circle(0.42)
  pen.strokeStyle = faint(blend(colour, '#3a2410', 0.35), 0.9)
  pen.lineWidth = 2
  pen.stroke()
  circle(0.22)
  pen.fillStyle = blend(colour, '#ffffff', 0.75)
  pen.fill()
}

/** A small coloured label with a word: a server's state, "new", "hot"; `shape` "ribbon" ends in a swallow's tail. */
export function tag(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tone = toneOf(recipe.colour, 'red')
  pen.beginPath()
  if (recipe.shape === 'ribbon')
    trace(pen, [2, 2, width - 3, 2, width - height * 0.4, height / 2, width - 3, height - 2, 2, height - 2])
  else pen.roundRect(1.5, 1.5, width - 3, height - 3, [height * 0.42, 4, height * 0.42, 4])
  const fill = pen.createLinearGradient(0, 0, 0, height)
  fill.addColorStop(0, tone.light)
  fill.addColorStop(1, tone.dark)
  pen.fillStyle = fill
  pen.fill()
  pen.strokeStyle = tone.line
  pen.lineWidth = 1.4
  pen.stroke()
  // The text font's strokes are strong enough to be read this small.
  const middle = recipe.shape === 'ribbon' ? width / 2 - height * 0.12 : width / 2
  if (recipe.words) write(pen, recipe.words, middle, height * 0.48, height * 0.58, tone.words)
}

/** Stamped aslant over something: sold out, done, gone. */
export function stamp(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'red').light
  const [w, h] = [width * 0.88, height * 0.52]
  pen.translate(width / 2, height / 2)
  pen.rotate(-0.2)
  pen.strokeStyle = colour
  pen.lineWidth = height * 0.045
  worn(pen, -w / 2, -h / 2, w, h, seed, 1.4)
  pen.stroke()
  const size = Math.min(h * 0.72, (w * 0.9) / [...recipe.words!].length)
  write(pen, recipe.words!, 0, 0, size, colour, { font: 'Brush' })
}

/** An icon alone; without a colour it is as light as items are in their frames. A word is written on it. */
export function mark(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const size = Math.min(width, height) * 0.92
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'paper').light
  raisedIcon(pen, recipe.icon!, (width - size) / 2, (height - size) / 2 - 1, size, colour)
  if (recipe.words)
    write(pen, recipe.words, width / 2, height * 0.52, height * 0.36, '#4a1f12', { font: 'Brush' })
}

/** A small worn seal with a light icon: attributes and other signs that stand in a line of text. */
export function emblem(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const tone = toneOf(recipe.colour, 'red')
  worn(pen, 2, 2, width - 4, height - 4, seed, 1)
  const fill = pen.createLinearGradient(0, 0, 0, height)
  fill.addColorStop(0, tone.light)
  fill.addColorStop(1, tone.dark)
  pen.fillStyle = fill
  pen.fill()
  pen.strokeStyle = faint('#fff1d0', 0.4)
  pen.lineWidth = 1
  pen.strokeRect(4.5, 4.5, width - 9, height - 9)
  const size = width * 0.7
  icon(pen, recipe.icon!, (width - size) / 2, (height - size) / 2, size, '#fff3da')
}

/** A round plate for a place in a ranking; without words it waits for a number. */
export function medal(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tone = toneOf(recipe.colour, 'ink')
  const radius = Math.min(width, height) / 2 - 5
  plate(pen, width / 2, height / 2 - 1, radius, tone)
  if (recipe.words) write(pen, recipe.words, width / 2, height / 2 - 1, radius * 1.15, tone.words)
}

/** Rays around a soft glow, for the back of something precious. */
export function shine(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'gold').light
  const radius = Math.min(width, height) / 2
  pen.translate(width / 2, height / 2)
  pen.globalAlpha = 0.55
  rays(radius, colour, 18)(pen)
  pen.globalAlpha = 0.8
  glow(radius * 0.72, colour)(pen)
}

/** A hole for a gem, in the colour of the gems that fit. */
export function socket(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'gold').light
  const [x, y] = [width / 2, height / 2]
  const cut = (half: number) => [x, y - half, x + half, y, x, y + half, x - half, y]
  const half = Math.min(width, height) / 2 - 3
  polygon(pen, cut(half), ramp(pen, 0, 0, 0, height, '#fff0c4', '#c9953e', '#7a5220'), half * 0.06)
  polygon(
    pen,
    cut(half * 0.84),
    ramp(pen, 0, 0, 0, height, '#120c0a', blend(colour, '#1a120e', 0.62)),
    half * 0.05,
  )
  polygon(pen, cut(half * 0.66), faint(colour, 0.16), half * 0.04, faint(colour, 0.8))
}

/** Better (up, green) or worse (down, red) than what one has. */
export function arrow(pen: Pen, width: number, height: number, { state }: PictureRecipe): void {
  const down = state === 'down'
  pen.translate(width / 2, height / 2)
  pen.scale(width / 26, (down ? -height : height) / 30)
  const light = down ? ['#ffb09a', '#d8492b', '#8f2412'] : ['#c4f5a0', '#6fc24a', '#3a8a2c']
  polygon(
    pen,
    '0 -13, 11 0, 5 0, 5 12, -5 12, -5 0, -11 0',
    ramp(pen, 0, -13, 0, 12, ...light),
    2.4,
    down ? '#4a100a' : '#143a14',
  )
}
