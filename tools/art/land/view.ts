/*
 * Holds what the painters of places share: the `Canvas` they are handed and the scenery behind
 * them. `open` builds a place from far ranges, then soil, then whatever the place adds. Soil goes
 * through `things` and so takes the hour's light; ranges, side rocks and clouds are painted
 * straight on the pen and take their colours from the hour instead.
 */
import { ramp } from '../brush/ink'
import { mist } from '../brush/mist'
import { type Pen, sheet } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { cloud } from './clouds'
import { type Soil, soil, WIDTH } from './ground'
import type { Hour } from './hours'
import { behind, fold, mountain } from './mountains'
export interface Canvas {
  pen: Pen
  hour: Hour
  seed: number
  words: string
  /** How much of either side only pages wider than a phone's show. */
  margin: number
  /** Paints what takes the colour of the hour's light. */
  things(paint: (pen: Pen) => void): void
}

/** Fighters stand from here down. */
export const HORIZON = 620

/** Far ranges on both sides; the middle stays open for sun, boss and what stands there. */
export function ranges({ pen, hour, seed }: Canvas, height = 1, open = true): void {
  const { mountains, air } = hour
  // The seed turns the list of tints: with three of them and seed 4, hill 1 gets tint 2. It has to
  // be a whole number from 0 up, or the index misses.
  const tint = (i: number) => mountains[(i + seed) % mountains.length]
  const chance = random(seed)
  const spots = open
    ? [
        [70, 300, 230],
        [690, 330, 270],
        [205, 260, 120],
        [575, 260, 140],
      ]
    : [
        [60, 320, 300],
        [380, 360, 330],
        [700, 330, 310],
        [215, 280, 220],
        [560, 290, 230],
      ]
  // Later spots are nearer: each stands 4 lower, has less air mixed in and covers those before it.
  spots.forEach(([x, width, rise], i) => {
    fold(
      pen,
      x + (chance() - 0.5) * 50,
      HORIZON + 4 + i * 4,
      width * (0.9 + chance() * 0.3),
      rise * height * (0.85 + chance() * 0.3),
      behind(tint(i), air, 0.42 - i * 0.05),
      seed * 5 + i,
      { moss: 0.3 },
    )
  })
  mist(pen, -60, HORIZON - 130, 870, 170, 1, seed + 3, air)
  // Their feet would end at the horizon as if cut.
  const haze = HORIZON - 74 * Math.min(1, height)
  // At full height the haze starts at 546 and is solid by 614; lower ranges get a shorter one, so
  // that it does not swallow them.
  pen.fillStyle = ramp(pen, 0, haze, 0, HORIZON - 6, faint(air, 0), [0.5, faint(air, 0.4)], air)
  pen.fillRect(0, haze, WIDTH, 130)
}

export const sides = ({ pen, hour, seed }: Canvas, y: number, height: number) => {
  const { mountains } = hour
  // A sheet of their own, because the fading below erases what it touches and would take the sky
  // with it. It ends at `y`, which cuts off all beneath.
  const rocks = sheet(WIDTH, y)
  mountain(rocks.pen, -14, y, 260, height, mountains, seed + 5, 5)
  mountain(rocks.pen, 772, y + 4, 260, height * 1.1, mountains, seed + 11, 5)
  // Outlines thin out as well.
  rocks.pen.globalCompositeOperation = 'destination-out'
  // Erases nothing at 64 above `y` and everything from 4 above it.
  rocks.pen.fillStyle = ramp(rocks.pen, 0, y - 64, 0, y - 4, 'rgba(0,0,0,0)', '#000000')
  rocks.pen.fillRect(0, y - 64, WIDTH, 64)
  pen.drawImage(rocks.canvas, 0, 0)
  mist(pen, -200, y - 90, 460, 176, 1, seed + 6, hour.air, 0.4)
  mist(pen, 490, y - 90, 460, 176, 1, seed + 9, hour.air, 0.4)
}

export const cloudsOf = ({ pen, hour, seed }: Canvas, y: number) => {
  const look = {
    fill: blend(hour.clouds[1], hour.air, 0.2),
    shade: blend(hour.air, hour.clouds[0], 0.4),
    line: blend(hour.clouds[0], hour.air, 0.3),
    count: 6,
    heads: 1.5,
  }
  cloud(pen, 180, y, 300, 64, seed + 3, look)
  cloud(pen, 580, y + 2, 310, 60, seed + 7, look)
  cloud(pen, 380, y + 12, 330, 54, seed + 5, look)
}

export type Place = (canvas: Canvas) => void

/**
 * Returns the painter rather than painting. `more` gets a generator with another seed than the
 * ranges use.
 */
export const open =
  (kind: Soil, more: (canvas: Canvas, chance: () => number) => void): Place =>
  (canvas) => {
    ranges(canvas)
    canvas.things((pen) => soil(pen, canvas.hour, HORIZON - 10, canvas.seed, kind))
    more(canvas, random(canvas.seed + 1))
  }
