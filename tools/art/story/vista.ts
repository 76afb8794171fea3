/*
 * Supplies the landscape, people and scattered leaves from which story pictures are put together.
 * `vista` comes first, since it fills the whole sheet; cliffs, trees and figures are then laid
 * over it by their callers. Light and colours come from the `HOURS` entry of the named hour, and
 * an unknown name makes the painting throw. Chance hangs on the seeds passed in, so equal
 * arguments give an equal picture.
 */
import { ink, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { type Pen, sheet } from '../canvas'
import { HEIGHT, type Soil, soil, WIDTH } from '../land/ground'
import { HOURS } from '../land/hours'
import { behind, fold, mountain } from '../land/mountains'
import { tree } from '../land/trees'
import { faint } from '../palette'
import { lying, prone } from '../people/cast/lying'
import { readLook } from '../people/look'
import { person } from '../people/portrait'
import { random } from '../random'

/** Where the country begins and the sun stands, on a picture as wide as one likes. */
interface Vista {
  hour: string
  horizon: number
  sun?: [x: number, y: number, radius: number]
  ground: Soil
  seed: number
}

/** Sky, ranges one behind the other, and ground down to the lower edge. */
export function vista(pen: Pen, width: number, height: number, look: Vista): void {
  const { hour, horizon, sun, seed } = look
  const { sky, clouds, disc, mountains, air } = HOURS[hour]!
  // Bare colours are spread evenly, and the `Math.max` keeps a single one from dividing by zero.
  // Pairs bring their own place: 0.21 becomes 0.5, while 0.5 becomes 1.19 and is cut to 1 below,
  // because a canvas gradient refuses places beyond 1.
  const stops = sky.map((stop, i): [number, string] =>
    typeof stop === 'string' ? [i / Math.max(1, sky.length - 1), stop] : [stop[0] / 0.42, stop[1]],
  )
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    horizon,
    ...stops.map(([at, colour]) => [Math.min(1, at), colour] as [number, string]),
  )
  pen.fillRect(0, 0, width, height)
  mist(pen, -120, horizon * 0.06, width + 240, horizon * 0.6, 0.34, seed + 4, clouds[0])
  mist(pen, -120, horizon * 0.2, width + 240, horizon * 0.6, 0.4, seed + 8, clouds[1])
  if (sun) {
    const [x, y, radius] = sun
    soft(pen, x, y, radius * 2.2, disc.glow, 0.7)
    pen.beginPath()
    pen.arc(x, y, radius, 0, 7)
    pen.fillStyle = ramp(pen, 0, y - radius, 0, y + radius, ...disc.colours)
    pen.fill()
  }
  // One generator serves both ranges, three draws to a hill. Another draw, or a width that changes
  // the number of hills, therefore alters the hills that follow.
  const chance = random(seed)
  // The farther range goes first, and mist covers its feet before the nearer one is painted. Hills
  // are half as wide again as their spacing, so they overlap; a rise of 330 gives heights from 165
  // to 363.
  for (const [part, rise, pitch] of [
    [0.55, 330, 250],
    [0.3, 250, 330],
  ] as const) {
    for (let x = -80; x < width + 200; x += pitch) {
      const tint = behind(mountains[Math.floor(chance() * mountains.length)]!, air, part)
      fold(pen, x + chance() * 90, horizon + 10, pitch * 1.5, rise * (0.5 + chance() * 0.6), tint, seed + x, {
        moss: 0.3,
      })
    }
    mist(pen, -80, horizon - 130, width + 160, 170, 1, seed + pitch, air)
  }
  for (let x = 0; x < width; x += seam) landPiece(pen, x, horizon, height, seed + x, look)
  mist(pen, -80, horizon - 90, width + 160, 190, 1, seed + 2, air)
}

/**
 * Ground pieces start `seam` apart, so each reaches this far under the next, which fades in over
 * it.
 */
const overlap = 90
const seam = WIDTH - overlap

const horizonOfPlaces = 640

/** Grounds are painted as wide as a screen; further ones fade in over the one before. */
function landPiece(
  pen: Pen,
  x: number,
  y: number,
  height: number,
  seed: number,
  { ground, hour }: Vista,
): void {
  // A sheet of its own, because the fading below would otherwise wipe out the picture already
  // painted.
  const piece = sheet(WIDTH, HEIGHT)
  soil(piece.pen, HOURS[hour]!, horizonOfPlaces, seed, ground)
  // The first piece has no neighbour on its left and stays solid. On later ones `destination-in`
  // keeps the ground as far as the gradient is opaque: none at 0, half at 45, all from 90 on.
  if (x) {
    piece.pen.globalCompositeOperation = 'destination-in'
    piece.pen.fillStyle = ramp(piece.pen, 0, 0, overlap, 0, 'rgba(0,0,0,0)', '#000000')
    piece.pen.fillRect(0, 0, WIDTH, HEIGHT)
  }
  const depth = HEIGHT - horizonOfPlaces
  // Takes just the part below the sheet's own horizon and stretches or squeezes it to fill the
  // picture from `y` down.
  pen.drawImage(piece.canvas, 0, horizonOfPlaces, WIDTH, depth, x, y, WIDTH, height - y)
}

export const cliff = (
  pen: Pen,
  x: number,
  foot: number,
  width: number,
  height: number,
  hour: string,
  seed: number,
) => mountain(pen, x, foot, width, height, HOURS[hour]!.mountains, seed, 7)

/** Somebody from head to foot, `high`, with the soles at `x`, `y`; turned, he lies. */
export function figure(
  pen: Pen,
  look: string,
  x: number,
  y: number,
  high: number,
  { seed = 1, flip = 1, turn = 0, shadow = 0.5 } = {},
): void {
  // Laid before the pen is moved and turned, so the shadow stays level; for somebody lying it is
  // more than twice as wide.
  soft(pen, x, y, 1, '#140c08', shadow, high * (turn ? 0.5 : 0.22), high * 0.045)
  pen.save()
  pen.translate(x, y)
  pen.rotate(turn)
  pen.scale(flip, 1)
  // Centres the box, 0.6 as wide as high, and puts the soles at the origin, slightly above its
  // lower edge. At 300 high, it moves 90 left and 289.5 up.
  pen.translate(-high * 0.3, -high * 0.965)
  person(pen, high * 0.6, high, { kind: 'person', size: [high * 0.6, high], look }, seed)
  pen.restore()
}

/** Somebody on the ground, `long` from hair to soles, the middle of him at `x`, `y`; anybody but the player has a look. */
export function fallenOne(
  pen: Pen,
  x: number,
  y: number,
  long: number,
  { look = '', seed = 1, flip = 1, turn = 0 } = {},
): void {
  const whole = sheet(pen.canvas.width, pen.canvas.height)
  whole.pen.translate(x, y)
  whole.pen.rotate(turn)
  // The bodies are drawn about 1100 long and a little flattened: a `long` of 330 scales by 0.3
  // across and 0.27 down.
  whole.pen.scale((long / 1100) * flip, (long / 1100) * 0.9)
  // The seed decides the pose too: with a look, 3 lies prone and 4 does not. Without a look it is
  // always `lying`.
  if (look && seed % 2) prone(whole.pen, readLook(look, seed))
  else lying(whole.pen, look ? readLook(look, seed) : undefined)
  pen.drawImage(whole.canvas, 0, 0)
}

export const air = (hour: string) => HOURS[hour]!.air

/** Five lobes and a stem, as maples have them. */
const LEAF =
  '0 -19, 4 -9, 8 -10, 7 -4, 18 -7, 15 -1, 18 3, 9 4, 10 8, 3 7, 0 9, -3 7, -10 8, -9 4, -18 3, -15 -1, -18 -7, -7 -4, -8 -10, -4 -9'

/** Leaves on the ground and in the air. */
export function leaves(pen: Pen, width: number, from: number, to: number, count: number, seed: number): void {
  const chance = random(seed)
  const colours = ['#c8562c', '#e0a040', '#a8421f']
  for (let i = 0; i < count; i++) {
    const [x, y] = [chance() * width, from + chance() * (to - from)]
    const size = 4 + chance() * 9
    pen.save()
    pen.translate(x, y)
    pen.rotate(chance() * 6)
    pen.scale(size / 10, (size / 10) * 0.8)
    const colour = faint(colours[i % 3]!, 0.6 + chance() * 0.4)
    polygon(pen, LEAF, colour)
    ink(pen, '0 6, 1 14, 4 21', 2, colour)
    pen.restore()
  }
}

export const grove = (
  pen: Pen,
  places: [x: number, y: number, scale: number][],
  kind: 'maple' | 'pine' | 'gold',
  seed: number,
): void => {
  // Seeds count up along the list so that neighbours differ, and later trees cover earlier ones.
  for (const [i, [x, y, scale]] of places.entries()) tree(pen, x, y, scale, kind, seed + i)
}
