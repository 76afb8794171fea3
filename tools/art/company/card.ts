/*
 * Paints the layers of a partner card: the ground with its frame, the figure and the veil. Each
 * works on the pen it is given and scales with the card's width and height, so the caller decides
 * which to lay down and in what order. The ground and the veil take their tint and their seeds
 * from the quality, so cards of equal quality and size share the same scenery.
 */
import { ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { type Pen, sheet } from '../canvas'
import { cloud } from '../land/clouds'
import { BLUE, behind, fold } from '../land/mountains'
import { blend, QUALITIES } from '../palette'
import { readLook } from '../people/look'
import { portrait } from '../people/portrait'
import type { PictureRecipe } from '../recipes'

/** Somebody from the crown to the knees, as cards show her. */
export function partnerFigure(
  pen: Pen,
  width: number,
  height: number,
  recipe: PictureRecipe,
  seed: number,
): void {
  // At height 760 the portrait is drawn at full size with its origin 196 from the top; at 380 both
  // are halved, to 0.5 and 98.
  const scale = height / 760
  const figure = sheet(width, height)
  figure.pen.translate(width * 0.5, 196 * scale)
  figure.pen.scale(scale, scale)
  portrait(figure.pen, readLook(recipe.look ?? '', seed), 'bust')
  // The fade below is given in sheet pixels, so the portrait's shift and scale must go first.
  figure.pen.resetTransform()
  // Her robe goes over into the card's foot, where her name lies.
  figure.pen.globalCompositeOperation = 'destination-in'
  // Keeps the figure only where the ramp is opaque: at height 760 it is whole down to 608 and gone
  // at the foot. On the card's own pen this would wipe out the ground too, hence the separate
  // sheet.
  figure.pen.fillStyle = ramp(figure.pen, 0, height * 0.8, 0, height, '#000000', 'rgba(0,0,0,0)')
  figure.pen.fillRect(0, 0, width, height)
  // Whatever she holds stays within the frame.
  pen.beginPath()
  pen.roundRect(7, 7, width - 14, height - 14, 10)
  // Stays in force on the caller's pen after the return.
  pen.clip()
  pen.drawImage(figure.canvas, 0, 0)
}

/** What lies behind her: a moon over far hills, deeper in colour the rarer she is. */
export function partnerGround(pen: Pen, width: number, height: number, { quality = 4 }: PictureRecipe): void {
  const colour = QUALITIES[quality]!
  const pale = blend(colour, '#fff3dc', 0.72)
  pen.beginPath()
  pen.roundRect(3, 3, width - 6, height - 6, 14)
  pen.save()
  pen.clip()
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    height,
    blend(colour, '#241a2a', 0.5),
    [0.45, blend(colour, '#fff3dc', 0.4)],
    pale,
  )
  pen.fillRect(0, 0, width, height)
  soft(pen, width * 0.5, height * 0.34, width * 0.62, '#fff6e0', 0.9)
  pen.beginPath()
  // An end angle of 7 is more than a full turn, so the circle closes.
  pen.arc(width * 0.5, height * 0.34, width * 0.36, 0, 7)
  pen.fillStyle = blend(colour, '#fffaf0', 0.82)
  pen.fill()
  for (const [x, wide, high, part] of [
    [0.08, 0.6, 0.34, 0.3],
    [0.94, 0.66, 0.4, 0.2],
  ] as const)
    fold(
      pen,
      width * x,
      height * 0.86,
      width * wide,
      height * high,
      behind(BLUE, pale, part),
      quality + x * 9,
      { moss: 0.4 },
    )
  // Reaches 20 past either side, so that part of the bank's fading ends falls outside the card.
  mist(pen, -20, height * 0.62, width + 40, height * 0.3, 1, quality, pale)
  cloud(pen, width * 0.5, height * 0.98, width * 0.9, height * 0.1, quality, {
    fill: '#fffaf0',
    shade: pale,
    line: blend(colour, '#8a7a68', 0.5),
  })
  pen.restore()
  pen.lineWidth = 5
  pen.strokeStyle = '#2a1810'
  pen.stroke()
  // The order matters: the dark line covers 0 to 6 from the edge, then the light one covers 3 to
  // 6, leaving a dark rim 3 wide.
  for (const [inset, line, tone] of [
    [3, 6, '#2a1810'],
    [4.5, 3, blend(colour, '#ffe9b8', 0.5)],
  ] as const) {
    pen.beginPath()
    pen.roundRect(inset, inset, width - inset * 2, height - inset * 2, 13)
    pen.lineWidth = line
    pen.strokeStyle = tone
    pen.stroke()
  }
}

/** Mist over somebody whom the player has not met. */
export function partnerVeil(pen: Pen, width: number, height: number, { quality = 4 }: PictureRecipe): void {
  pen.beginPath()
  pen.roundRect(4, 4, width - 8, height - 8, 13)
  pen.clip()
  pen.fillStyle = ramp(pen, 0, 0, 0, height, 'rgba(26,20,24,.5)', 'rgba(26,20,24,.8)')
  pen.fillRect(0, 0, width, height)
  mist(
    pen,
    -20,
    height * 0.4,
    width + 40,
    height * 0.36,
    0.6,
    quality + 3,
    blend(QUALITIES[quality]!, '#e9dfd0', 0.6),
  )
}
