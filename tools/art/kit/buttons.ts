/*
 * Paints the parts of the kit that are pressed or chosen. A recipe's state and colour settle the
 * tone first; then shapes are laid over each other from shadow to rim, with icon and words on top.
 * Canvas keeps its current path through fill, stroke and restore, and many steps here lean on that
 * to paint one outline several times. Shadows are set between save and restore, or later shapes
 * would cast them too.
 */
import { notched } from '../brush/edges'
import { raisedIcon } from '../brush/icons'
import { ramp } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { COLOURS, faint, type Tone, toneOf } from '../palette'
import type { PictureRecipe } from '../recipes'

/**
 * State "off" greys the button whatever colour the recipe names.
 */
function stateTone(recipe: PictureRecipe): Tone {
  return recipe.state === 'off' ? toneOf('grey', 'grey') : toneOf(recipe.colour, 'red')
}

/** A lacquered tablet: thick lower lip, gold line with notched corners, light along its top. */
export function button(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tone = stateTone(recipe)
  const down = recipe.state === 'down'
  const x = 4
  const w = width - 8
  // Pressed, the face sinks from 2 to 4 and the lip shrinks from 5 to 2, so the foot hardly moves:
  // it ends at height - 6 instead of height - 5. What remains below is room for the shadow.
  const y = down ? 4 : 2
  const lip = down ? 2 : 5
  const h = height - 12
  const round = Math.min(11, h / 4)
  pen.save()
  pen.shadowColor = 'rgba(18,9,4,.55)'
  pen.shadowBlur = down ? 3 : 6
  pen.shadowOffsetY = down ? 1 : 3
  pen.beginPath()
  pen.roundRect(x, y + lip, w, h, round)
  pen.fillStyle = tone.dark
  pen.fill()
  pen.restore()
  // The lip's outline is still the current path, so this second fill darkens it without a shadow.
  pen.fillStyle = 'rgba(0,0,0,.28)'
  pen.fill()
  pen.beginPath()
  pen.roundRect(x, y, w, h, round)
  pen.fillStyle = ramp(pen, 0, y, 0, y + h, down ? tone.dark : tone.light, down ? tone.light : tone.dark)
  pen.fill()
  pen.strokeStyle = faint(tone.dark, 0.9)
  pen.lineWidth = 1
  pen.stroke()
  pen.save()
  pen.clip()
  pen.beginPath()
  // The sheen is centred above the face and reaches 0.42 of its height down; the clip cuts off the
  // rest. The end angle 7 is more than a full turn, so the ellipse closes.
  pen.ellipse(width / 2, y - h * 0.1, w * 0.62, h * 0.52, 0, 0, 7)
  pen.fillStyle = `rgba(255,255,255,${down ? 0.05 : 0.15})`
  pen.fill()
  pen.restore()
  const inset = Math.min(6, h / 10)
  notched(pen, x + inset, y + inset, w - inset * 2, h - inset * 2, Math.min(8, h / 7))
  pen.strokeStyle = faint(tone.line, 0.9)
  pen.lineWidth = 1.6
  pen.stroke()
  label(pen, width, y + h / 2, h, recipe, tone)
}

function label(
  pen: Pen,
  width: number,
  middle: number,
  height: number,
  recipe: PictureRecipe,
  tone: Tone,
): void {
  // Compares text, not brightness: a hex colour counts as light when its first digit is 8 or
  // above, letters included. '#fff0d2' passes, '#3a0f06' does not.
  const light = tone.words > '#8'
  if (recipe.icon) {
    const size = height * 0.6
    const side = recipe.words ? width * 0.2 : width / 2
    raisedIcon(pen, recipe.icon, side - size / 2, middle - size / 2, size, tone.words)
  }
  if (recipe.words) {
    write(pen, recipe.words, width * (recipe.icon ? 0.58 : 0.5), middle, height * 0.5, tone.words, {
      font: 'Title',
      outline: light ? 'rgba(50,12,4,.55)' : undefined,
      spacing: height * 0.04,
    })
  }
}

/** Square at the bottom; a tab that ends a row leans towards the others. */
function tabEdge(
  pen: Pen,
  x: number,
  y: number,
  w: number,
  h: number,
  radii: number | number[],
  lean: number,
) {
  pen.beginPath()
  // The radii count only without a lean. With one, the left side is a curve whose upper end lies
  // that far to the right, 46 for an end tab, and the right corner has a fixed round of 12.
  if (!lean) return pen.roundRect(x, y, w, h, radii)
  pen.moveTo(x, y + h)
  pen.quadraticCurveTo(x + lean * 0.3, y, x + lean, y)
  pen.lineTo(x + w - 12, y)
  pen.quadraticCurveTo(x + w, y, x + w, y + 12)
  pen.lineTo(x + w, y + h)
  pen.closePath()
}

/**
 * A tab on the edge of a panel. `shape` "side" lies at the left of a list instead of on top of it, "end" begins a row;
 * mirrored, it ends one.
 */
export function tab(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const chosen = recipe.state === 'down'
  const tone = toneOf(chosen ? (recipe.colour ?? 'red') : 'paper', 'red')
  const side = recipe.shape === 'side'
  const radii = side ? 8 : [13, 13, 0, 0]
  const x = 3
  const w = width - 6
  const y = side ? 3 : 2
  // A tab on top runs to the picture's lower edge, where it meets its panel; a side tab stops 5
  // short of it, which leaves room for its shadow.
  const h = side ? height - 8 : height - 2
  const lean = recipe.shape === 'end' ? 46 : 0
  pen.save()
  if (chosen) {
    pen.shadowColor = 'rgba(30,10,4,.5)'
    pen.shadowBlur = 5
    pen.shadowOffsetY = side ? 2 : 0
  }
  tabEdge(pen, x, y, w, h, radii, lean)
  pen.fillStyle = chosen
    ? ramp(pen, 0, y, 0, y + h, tone.light, side ? tone.dark : COLOURS.seal)
    : ramp(pen, 0, y, 0, y + h, '#cdb78c', '#b8a073')
  pen.fill()
  pen.restore()
  pen.strokeStyle = chosen ? COLOURS.goldLight : 'rgba(96,68,34,.6)'
  pen.lineWidth = chosen ? 2 : 1.4
  pen.stroke()
  tabEdge(pen, x + 5, y + 5, w - 10, h - (side ? 10 : 5), side ? 5 : [9, 9, 0, 0], lean)
  pen.strokeStyle = chosen ? 'rgba(255,236,190,.3)' : 'rgba(255,248,226,.42)'
  pen.lineWidth = 1
  pen.stroke()
  const words = chosen ? '#fff0d2' : COLOURS.inkSoft
  if (recipe.icon) {
    // Above words the icon takes 0.08 to 0.54 of the tab's height; the words, set at 0.76 and 0.4
    // high, stay below it.
    const size = h * (recipe.words ? 0.46 : 0.66)
    raisedIcon(pen, recipe.icon, width / 2 - size / 2, y + h * 0.08, size, words)
  }
  if (recipe.words)
    write(pen, recipe.words, width / 2, y + h * (recipe.icon ? 0.76 : 0.52), h * 0.4, words, {
      font: 'Title',
    })
}

/** A dark round plate with a gold rim. */
export function plate(pen: Pen, x: number, y: number, radius: number, tone: Tone, pressed = false): void {
  pen.save()
  pen.shadowColor = 'rgba(16,9,4,.5)'
  pen.shadowBlur = 5
  pen.shadowOffsetY = 2
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.fillStyle = tone.dark
  pen.fill()
  pen.restore()
  // The light starts from a small circle half a radius above the centre, which makes the plate
  // look domed. Pressed, both stops are dark and the dome goes flat.
  const fill = pen.createRadialGradient(x, y - radius * 0.5, radius * 0.1, x, y, radius)
  fill.addColorStop(0, pressed ? tone.dark : tone.light)
  fill.addColorStop(1, tone.dark)
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.fillStyle = fill
  pen.fill()
  pen.strokeStyle = COLOURS.gold
  pen.lineWidth = Math.max(1.8, radius / 13)
  pen.stroke()
  pen.beginPath()
  pen.arc(x, y, radius - Math.max(3, radius / 8), 0, 7)
  pen.strokeStyle = faint(COLOURS.goldLight, 0.4)
  pen.lineWidth = 1
  pen.stroke()
}

/** A round button with an icon and, below it, a word on the scene. */
export function roundButton(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  // With words the plate may take only 0.76 of the height. A picture of 100 by 130 gets a radius
  // of 44.4, so the plate ends at 92.8 and the words are written at 117.
  const radius = Math.min(width, recipe.words ? height * 0.76 : height) / 2 - 5
  const tone = recipe.state === 'off' ? toneOf('grey', 'grey') : toneOf(recipe.colour, 'ink')
  const x = width / 2
  const y = radius + 4
  plate(pen, x, y, radius, tone, recipe.state === 'down')
  const size = radius * 1.22
  if (recipe.icon) raisedIcon(pen, recipe.icon, x - size / 2, y - size / 2, size, tone.words)
  if (recipe.words) {
    write(pen, recipe.words, x, height - height * 0.1, height * 0.175, COLOURS.ink, {
      outline: 'rgba(243,232,207,.92)',
      outlineWidth: 4,
    })
  }
}

function cross(pen: Pen, x: number, y: number, size: number): void {
  // The dark pass is wider and lies 1.5 lower, a shadow under the gold one. lineCap is not put
  // back afterwards, so what the caller strokes next has round ends too.
  for (const [colour, width, shift] of [
    ['rgba(0,0,0,.5)', size * 0.42, 1.5],
    [COLOURS.goldLight, size * 0.34, 0],
  ] as const) {
    pen.strokeStyle = colour
    pen.lineWidth = width
    pen.lineCap = 'round'
    pen.beginPath()
    pen.moveTo(x - size, y - size + shift)
    pen.lineTo(x + size, y + size + shift)
    pen.moveTo(x + size, y - size + shift)
    pen.lineTo(x - size, y + size + shift)
    pen.stroke()
  }
}

/** `shape` "charm" hangs from a cord with a tassel below, for the rim of a large panel. */
export function close(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tone = toneOf(recipe.colour, 'ink')
  const x = width / 2
  if (recipe.shape !== 'charm') {
    const radius = Math.min(width, height) / 2 - 5
    plate(pen, x, height / 2 - 1, radius, tone, recipe.state === 'down')
    cross(pen, x, height / 2 - 1, radius * 0.34)
    return
  }
  // At 60 by 140 the radius is 22 and the centre 36: the upper cord ends at 14, the plate at 58,
  // the lower cord at 72, and the tassel hangs from 70 to 136. Its length is height - width - 14,
  // so the picture must be clearly taller than wide.
  const radius = width / 2 - 8
  const y = radius + 14
  cord(pen, x, 0, 14)
  cord(pen, x, y + radius, 14)
  plate(pen, x, y, radius, tone)
  cross(pen, x, y, radius * 0.34)
  tassel(pen, x, y + radius + 12, height - y - radius - 16)
}

function cord(pen: Pen, x: number, y: number, length: number): void {
  pen.strokeStyle = COLOURS.seal
  pen.lineWidth = 3
  pen.beginPath()
  pen.moveTo(x, y)
  pen.lineTo(x, y + length)
  pen.stroke()
}

function tassel(pen: Pen, x: number, y: number, length: number): void {
  pen.save()
  pen.shadowColor = 'rgba(16,9,4,.4)'
  pen.shadowBlur = 4
  pen.shadowOffsetX = 1
  pen.shadowOffsetY = 2
  pen.beginPath()
  pen.arc(x, y + 5, 6.5, 0, 7)
  pen.fillStyle = COLOURS.jade
  pen.fill()
  pen.strokeStyle = COLOURS.goldLight
  pen.lineWidth = 1.5
  pen.stroke()
  pen.beginPath()
  pen.moveTo(x - 6, y + 13)
  pen.bezierCurveTo(x - 12, y + length * 0.5, x - 10, y + length * 0.8, x - 10, y + length)
  pen.quadraticCurveTo(x, y + length - 6, x + 10, y + length)
  pen.bezierCurveTo(x + 10, y + length * 0.8, x + 12, y + length * 0.5, x + 6, y + 13)
  pen.closePath()
  pen.fillStyle = COLOURS.seal
  pen.fill()
  pen.restore()
  // Odd strands are light, even ones dark; i % 2 gives -1 for negative odd numbers, which still
  // counts as true.
  for (let i = -3; i <= 3; i++) {
    pen.strokeStyle = i % 2 ? 'rgba(240,150,110,.5)' : 'rgba(70,12,4,.45)'
    pen.lineWidth = 1
    pen.beginPath()
    pen.moveTo(x + i * 1.4, y + 16)
    pen.quadraticCurveTo(x + i * 3.2, y + length * 0.6, x + i * 2.8, y + length - 3)
    pen.stroke()
  }
  // The band comes last because it hides where the skirt and its strands begin.
  pen.fillStyle = COLOURS.gold
  pen.fillRect(x - 7, y + 12, 14, 5)
  pen.fillStyle = COLOURS.goldLight
  pen.fillRect(x - 7, y + 13, 14, 1.5)
}
