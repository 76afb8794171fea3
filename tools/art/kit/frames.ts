/*
 * Paints the grounds and rims on which items, faces, words and lists are laid. Each drawing works
 * alone, from its size and recipe; what they share is the palette. Quality, colour or shape picks
 * the look, a filled ground usually follows, and lines come on top. The insets are fixed numbers
 * that depend on line widths and shadows: a line reaches half its width to either side of its
 * path, so a change to one often calls for a change to the other.
 */
import { INK, polygon, ramp } from '../brush/ink'
import { write } from '../brush/letters'
import { stroke } from '../brush/strokes'
import type { Pen } from '../canvas'
import { blend, COLOURS, faint, QUALITIES, TONES, toneOf } from '../palette'
import type { PictureRecipe } from '../recipes'

/** An item's frame, coloured by its quality; the item lies on it as a picture of its own. */
export function cell(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const quality = recipe.quality ?? 1
  const colour = QUALITIES[quality]
  pen.beginPath()
  pen.roundRect(1, 1, width - 2, height - 2, 10)
  const glow = pen.createRadialGradient(width / 2, height * 0.42, 2, width / 2, height / 2, width * 0.74)
  glow.addColorStop(0, blend(colour, '#ffffff', 0.3))
  glow.addColorStop(0.5, blend(colour, '#2a211b', 0.3))
  glow.addColorStop(1, blend(colour, '#140f0c', 0.72))
  pen.fillStyle = glow
  pen.fill()
  pen.save()
  // The rounded ground is still the current path, so the streak of ink is cut to it. The quality
  // serves as the streak's seed, so cells of the same size and quality look alike.
  pen.clip()
  stroke(
    pen,
    -width * 0.1,
    height * 0.22,
    width * 1.2,
    height * 0.5,
    blend(colour, '#ffffff', 0.35),
    quality,
    {
      opacity: 0.22,
      angle: -0.5,
      dry: 0.3,
    },
  )
  pen.restore()
  const frame = (inset: number, radius: number, line: number, style: string | CanvasGradient) => {
    pen.beginPath()
    pen.roundRect(inset, inset, width - inset * 2, height - inset * 2, radius)
    pen.strokeStyle = style
    pen.lineWidth = line
    pen.stroke()
  }
  const rim = ramp(
    pen,
    0,
    0,
    0,
    height,
    blend(colour, '#ffffff', 0.45),
    colour,
    blend(colour, '#000000', 0.35),
  )
  // Counted from the edge, the rim covers 1 to 5 and the pale hairline 7 to 8.
  frame(3, 8, 4, rim)
  frame(7.5, 5, 1, 'rgba(255,242,208,.4)')
  // From gold upwards the corners are set with a stone.
  if (quality < 6) return
  for (const [x, y] of [
    [8, 8],
    [width - 8, 8],
    [8, height - 8],
    [width - 8, height - 8],
  ])
    polygon(
      pen,
      [x, y - 5, x + 5, y, x, y + 5, x - 5, y],
      blend(colour, '#ffffff', 0.6),
      1,
      'rgba(40,14,4,.7)',
    )
}

/** A dent in the paper: fields to type in, areas that hold a list. `colour` "ink" is for dark places. */
export function recess(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const dark = recipe.colour === 'ink' || recipe.colour === 'night'
  const round = recipe.shape === 'round' ? height / 2 - 2 : Math.min(10, height / 4)
  pen.beginPath()
  pen.roundRect(2, 2, width - 4, height - 4, round)
  pen.save()
  pen.clip()
  pen.fillStyle = dark ? 'rgba(34,28,24,.82)' : 'rgba(104,72,32,.15)'
  pen.fillRect(0, 0, width, height)
  // Five strokes, 12 down to 2.4 wide, overlap most at the edge and build a soft inner shadow up
  // to 6 deep. Their outline ends 12 below the clip, out of the widest one's reach, so the lower
  // edge stays free, as if the light came from above.
  for (let i = 5; i > 0; i--) {
    pen.beginPath()
    pen.roundRect(2, 2, width - 4, height + 8, round)
    pen.strokeStyle = dark ? 'rgba(0,0,0,.1)' : 'rgba(84,54,20,.055)'
    pen.lineWidth = i * 2.4
    pen.stroke()
  }
  pen.restore()
  // The loop has replaced the current path, so the rim must be traced anew.
  pen.beginPath()
  pen.roundRect(2, 2, width - 4, height - 4, round)
  pen.strokeStyle = dark ? COLOURS.gold : 'rgba(122,86,42,.55)'
  pen.lineWidth = dark ? 2 : 1.3
  pen.stroke()
}

/** A strip of lighter paper for one line of a list. */
export function row(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tone = toneOf(recipe.colour, 'paper')
  const lit = recipe.state === 'down'
  pen.save()
  pen.shadowColor = 'rgba(60,36,12,.4)'
  pen.shadowBlur = 4
  pen.shadowOffsetY = 2
  pen.beginPath()
  pen.roundRect(4, 2, width - 8, height - 8, 8)
  const fill = pen.createLinearGradient(0, 0, 0, height)
  fill.addColorStop(0, recipe.colour ? tone.light : '#f9f1dd')
  fill.addColorStop(1, recipe.colour ? tone.dark : '#e6d6b1')
  pen.fillStyle = fill
  pen.fill()
  pen.restore()
  pen.strokeStyle = lit ? COLOURS.seal : faint(tone.line, 0.75)
  pen.lineWidth = lit ? 2.4 : 1.4
  pen.stroke()
  pen.beginPath()
  pen.roundRect(8, 6, width - 16, height - 16, 5)
  pen.strokeStyle = recipe.colour ? faint(tone.line, 0.3) : 'rgba(150,110,55,.28)'
  pen.lineWidth = 1
  pen.stroke()
}

/** A dark band that fades out at both ends, for short notes over anything. */
export function ribbon(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tone = toneOf(recipe.colour, 'ink')
  // Full strength lies between 0.22 and 0.78 of the width. The end stops keep the same colour at
  // strength 0; clear black there would dull the gold on its way out.
  const fade = (colour: string, strength: number) => {
    const fill = pen.createLinearGradient(0, 0, width, 0)
    fill.addColorStop(0, faint(colour, 0))
    fill.addColorStop(0.22, faint(colour, strength))
    fill.addColorStop(0.78, faint(colour, strength))
    fill.addColorStop(1, faint(colour, 0))
    return fill
  }
  pen.fillStyle = fade(tone.dark, 0.86)
  pen.fillRect(0, 0, width, height)
  pen.fillStyle = fade(COLOURS.gold, 0.95)
  pen.fillRect(0, 2, width, 1.6)
  pen.fillRect(0, height - 3.6, width, 1.6)
}

/** A lacquered slip with a gold line: what names a place, or carries figures over a painting. */
export function slip(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const lacquer = recipe.colour && recipe.colour !== 'ink' ? toneOf(recipe.colour, 'ink').dark : '#2c231e'
  const shape = (inset: number) => {
    pen.beginPath()
    pen.roundRect(4 + inset, 3 + inset, width - 8 - inset * 2, height - 11 - inset * 2, 6 - inset / 2)
  }
  pen.save()
  pen.shadowColor = 'rgba(30,18,8,.5)'
  pen.shadowBlur = 5
  pen.shadowOffsetY = 3
  shape(0)
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    height,
    blend(lacquer, '#ffffff', 0.14),
    lacquer,
    blend(lacquer, '#000000', 0.3),
  )
  pen.fill()
  pen.restore()
  shape(0)
  pen.strokeStyle = INK
  pen.lineWidth = 3.4
  pen.stroke()
  // The ink line reaches 1.7 to both sides of the edge, and the gold covers it from 0.1 to 1.9
  // inside, so ink is left only as an outer contour.
  shape(1)
  pen.strokeStyle = ramp(pen, 0, 0, 0, height, '#f7dfa0', '#c9953e')
  pen.lineWidth = 1.8
  pen.stroke()
}

/** Speech on paper, its point at the lower left (`shape` "up": upper left). */
export function bubble(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const tail = 14
  const up = recipe.shape === 'up'
  pen.save()
  // Mirroring turns y into height - y, so one path serves both ways: at a height of 100 the tip at
  // 97 lands at 3.
  if (up) {
    pen.translate(0, height)
    pen.scale(1, -1)
  }
  const bottom = height - tail - 3
  pen.beginPath()
  pen.moveTo(16, 3)
  // arcTo draws the straight run up to a corner as well as the curve. The lower edge then goes
  // from width - 17 back to 50, so the width has to stay above 67 or the line doubles back.
  pen.arcTo(width - 4, 3, width - 4, bottom, 13)
  pen.arcTo(width - 4, bottom, 4, bottom, 13)
  pen.lineTo(50, bottom)
  pen.quadraticCurveTo(38, bottom + 4, 27, bottom + tail)
  pen.quadraticCurveTo(32, bottom + 4, 29, bottom)
  pen.arcTo(4, bottom, 4, 3, 13)
  pen.arcTo(4, 3, width - 4, 3, 13)
  pen.closePath()
  pen.shadowColor = 'rgba(20,12,6,.4)'
  pen.shadowBlur = 4
  pen.fillStyle = '#f8f0dc'
  pen.fill()
  // Without this the contour would cast a shadow onto the paper as well.
  pen.shadowColor = 'transparent'
  pen.strokeStyle = '#6d4c26'
  pen.lineWidth = 2
  pen.stroke()
  pen.restore()
}

/** The frame around a face: `shape` "round" for maps and rows, "plate" with a ground that the face stands before. */
export function avatarFrame(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  // A quality beats the colour, and 0 counts as given, since only undefined falls through.
  const rank = recipe.quality === undefined ? undefined : QUALITIES[recipe.quality]!
  const tone = rank
    ? { light: blend(rank, '#ffffff', 0.35), dark: blend(rank, '#000000', 0.25), line: '#fff1cf' }
    : toneOf(recipe.colour, 'gold')
  const round = recipe.shape === 'round'
  if (recipe.shape === 'plate') {
    pen.beginPath()
    pen.roundRect(3, 3, width - 6, height - 6, 10)
    const ground = pen.createRadialGradient(
      width / 2,
      height * 0.4,
      width * 0.1,
      width / 2,
      height / 2,
      width * 0.75,
    )
    ground.addColorStop(0, '#f2e7cd')
    ground.addColorStop(1, blend(tone.dark, '#8a7a60', 0.5))
    pen.fillStyle = ground
    pen.fill()
  }
  const ring = (inset: number, line: number, colour: string | CanvasGradient) => {
    pen.beginPath()
    // The radius of a round frame is more than fits, and roundRect scales it down: a square
    // picture gives a circle.
    pen.roundRect(inset, inset, width - inset * 2, height - inset * 2, round ? width / 2 : 12 - inset / 2)
    pen.strokeStyle = colour as string
    pen.lineWidth = line
    pen.stroke()
  }
  const metal = pen.createLinearGradient(0, 0, width, height)
  metal.addColorStop(0, tone.light)
  metal.addColorStop(0.5, tone.dark)
  metal.addColorStop(1, tone.light)
  // From the edge, dark covers 1 to 9 and metal 2.5 to 7.5, so 1.5 of dark borders the metal on
  // both sides; the fine line lies at 8 to 9, on the inner dark.
  ring(5, 8, 'rgba(30,18,8,.9)')
  ring(5, 5, metal)
  ring(8.5, 1, faint(tone.line, 0.6))
}

/** What covers a screen's rim beyond its safe area: ink with a gold fret along the inner edge. */
export function band(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  pen.save()
  // Flipped for the lower rim, so that fret and shadow face the middle of the screen there too.
  if (recipe.shape === 'bottom') {
    pen.translate(0, height)
    pen.scale(1, -1)
  }
  const fill = pen.createLinearGradient(0, 0, 0, height)
  fill.addColorStop(0, '#14100d')
  fill.addColorStop(1, '#332a22')
  pen.fillStyle = fill
  pen.fillRect(0, 0, width, height - 5)
  pen.strokeStyle = faint(COLOURS.gold, 0.55)
  pen.lineWidth = 1.6
  const fret = 9
  const top = height - 30
  pen.beginPath()
  // Each turn is a hook 18 high and wide on a base line of 27 that reaches the next. All go into
  // one path and one stroke: stroked singly, the half-clear gold would show stronger where lines
  // meet. The last may run past the right edge, where the canvas cuts it.
  for (let x = 0; x < width; x += fret * 3) {
    pen.moveTo(x, top + fret * 2)
    pen.lineTo(x, top)
    pen.lineTo(x + fret * 2, top)
    pen.lineTo(x + fret * 2, top + fret * 1.3)
    pen.lineTo(x + fret, top + fret * 1.3)
    pen.lineTo(x + fret, top + fret * 0.7)
    pen.moveTo(x, top + fret * 2)
    pen.lineTo(x + fret * 3, top + fret * 2)
  }
  pen.stroke()
  pen.fillStyle = COLOURS.gold
  pen.fillRect(0, height - 8, width, 3)
  // The ink stops 5 before the edge; this strip fades out there, as a shadow on whatever lies
  // beneath.
  const shadow = pen.createLinearGradient(0, height - 5, 0, height)
  shadow.addColorStop(0, 'rgba(0,0,0,.5)')
  shadow.addColorStop(1, 'rgba(0,0,0,0)')
  pen.fillStyle = shadow
  pen.fillRect(0, height - 5, width, 5)
  pen.restore()
}

/** The stroke of ink behind a title. */
export function titleStroke(
  pen: Pen,
  width: number,
  height: number,
  recipe: PictureRecipe,
  seed: number,
): void {
  // Only the stroke follows the recipe's colour; the words keep those of the ink tone.
  const colour = recipe.colour ? toneOf(recipe.colour, 'ink').dark : COLOURS.ink
  stroke(pen, 0, 0, width, height, colour, seed)
  if (recipe.words)
    write(pen, recipe.words, width / 2, height / 2, height * 0.58, TONES.ink.words, { font: 'Title' })
}
