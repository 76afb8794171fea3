import { ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { onLayer, type Pen, sheet } from '../canvas'
import { faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { drift, HEIGHT, WIDTH } from './ground'
import { HOURS, type Hour } from './hours'
import { MIDDLES, wayThrough } from './middles'
import { PLACES } from './places'
import type { Canvas } from './view'

export const placeNames = Object.keys(PLACES)
export const hourNames = Object.keys(HOURS)
export const weatherNames = ['snowfall', 'petals', 'leaves']

/** Where the ground begins; the sky reaches a little below it, behind mist and mountains. */
const SKY = 700

function sky(pen: Pen, { sky, clouds, disc, air }: Hour, seed: number): void {
  pen.fillStyle = air
  pen.fillRect(0, 0, WIDTH, HEIGHT)
  pen.fillStyle = ramp(pen, 0, 0, 0, HEIGHT, ...sky.map(shortened), [0.42, air])
  pen.fillRect(0, 0, WIDTH, SKY)
  mist(pen, -120, 60, 990, 480, 0.34, seed + 4, clouds[0])
  mist(pen, -120, 170, 990, 430, 0.4, seed + 8, clouds[1])
  soft(pen, disc.x, disc.y, disc.reach, disc.glow, 0.7)
  pen.beginPath()
  pen.arc(disc.x, disc.y, disc.radius, 0, 7)
  pen.fillStyle = ramp(pen, 0, disc.y - disc.radius, 0, disc.y + disc.radius, ...disc.colours)
  pen.fill()
  // Haze lies along the horizon, and the disc sinks into it.
  pen.fillStyle = ramp(pen, 0, SKY - 170, 0, SKY - 80, faint(air, 0), air)
  pen.fillRect(0, SKY - 170, WIDTH, 170)
}

/** Plain colours are spread over the sky alone, not over the whole sheet. */
const shortened = (stop: Hour['sky'][number], i: number, all: Hour['sky']): [number, string] =>
  typeof stop === 'string' ? [(i / Math.max(1, all.length - 1)) * 0.4, stop] : stop

/** Lets the hour's light fall on all that was painted on this layer; what burns keeps its own. */
function washed(pen: Pen, { wash, lit }: Hour): void {
  const before = pen.getImageData(0, 0, WIDTH, HEIGHT)
  const after = pen.createImageData(WIDTH, HEIGHT)
  const light = Number.parseInt(wash.slice(1), 16)
  const parts = [(light >> 16) / 255, ((light >> 8) & 255) / 255, (light & 255) / 255]
  const { data } = before
  for (let i = 0; i < data.length; i += 4) {
    const heat = lit ? heatOf(data[i], data[i + 1], data[i + 2]) : 0
    for (let k = 0; k < 3; k++) after.data[i + k] = data[i + k] * (parts[k] + (1 - parts[k]) * heat)
    after.data[i + 3] = data[i + 3]
  }
  pen.putImageData(after, 0, 0)
}

/** From 0 to 1: flames and lit windows are bright and yellow to red. What they shine on lies between, or it would be torn. */
function heatOf(red: number, green: number, blue: number): number {
  const part = (value: number) => Math.max(0, Math.min(1, value))
  return part((red - 212) / 24) * part((green - 80) / 20) * part(6.8 - (10 * blue) / red)
}

/**
 * `scene` names place, hour and what falls: "lake dusk petals". Places are painted on a sheet of 750 × 1668, the tallest
 * stage; screens show its middle, 1000 high at least. The shape "fight" fills what lies below the fighters,
 * "way" only leads through it.
 */
export function scenery(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const [place, time = 'day', falling] = recipe.scene!.split(' ')
  const hour = HOURS[time]
  const whole = sheet(WIDTH, HEIGHT)
  sky(whole.pen, hour, seed)
  const canvas: Canvas = {
    pen: whole.pen,
    hour,
    seed,
    words: recipe.words ?? '',
    margin: Math.max(0, (WIDTH * (1 - WIDTH / width)) / 2),
    things: (paint) =>
      onLayer(whole.pen, WIDTH, HEIGHT, (layer) => {
        paint(layer)
        washed(layer, hour)
      }),
  }
  PLACES[place](canvas)
  if (recipe.shape === 'fight') MIDDLES[place]?.(canvas)
  if (recipe.shape === 'way') wayThrough(place)(canvas)
  if (falling === 'snowfall') drift(whole.pen, ['#ffffff'], 420, 3, seed)
  if (falling === 'petals') drift(whole.pen, ['#e88a7a', '#f6c0b0', '#d4604a'], 70, 6, seed)
  if (falling === 'leaves') drift(whole.pen, ['#c8562c', '#e0a040', '#a8421f'], 60, 7, seed)
  const scale = Math.max(width / WIDTH, height / HEIGHT)
  pen.drawImage(
    whole.canvas,
    (width - WIDTH * scale) / 2,
    (height - HEIGHT * scale) / 2,
    WIDTH * scale,
    HEIGHT * scale,
  )
}
