/*
 * Paints a duel at dusk in layers from the far sky to the near clouds. `duelling` scales the pen
 * to a width of 750 units, and the helpers draw in fixed coordinates on that scale. The first bank
 * of clouds lies behind the fighters and two more lie before them, so the order of the calls makes
 * the depth. Colours turn from warm to cool on the way to the viewer.
 */
import { ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { sweep } from '../brush/strokes'
import type { Pen } from '../canvas'
import { burst, spark } from '../marks/light'
import { blend, faint } from '../palette'
import { duellist } from '../people/duellist'
import { readLook } from '../people/look'
import { random } from '../random'
import { table } from '../table'
import { cloud } from './clouds'
import { HOURS } from './hours'
import { behind, fold } from './mountains'

const SUN = { x: 375, y: 320, radius: 192 }

function duskSky(pen: Pen): void {
  const { clouds, mountains, air } = HOURS.dusk!
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    700,
    '#41384a',
    [0.16, '#7a5560'],
    [0.42, '#d99473'],
    [0.72, '#f3d2a2'],
    [1, '#c9cdbd'],
  )
  pen.fillRect(0, 0, 750, 700)
  mist(pen, -100, 20, 950, 330, 0.4, 8, clouds[0])
  mist(pen, -100, 110, 950, 330, 0.45, 12, clouds[1])
  const { x, y, radius } = SUN
  soft(pen, x, y, radius * 2.1, '#ff7a3c', 0.75)
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.fillStyle = ramp(pen, 0, y - radius, 0, y + radius, '#f0703a', '#cf3d1f', '#b42c18')
  pen.fill()
  // Columns are place, width, height, a number and a share for `behind`. The number is the seed of
  // the fold and, by being odd or even, also picks one of the two mountain colours; changing it
  // may change both.
  for (const [fx, w, h, i, part] of table(
    '40 260 230 3 0.42, 712 280 270 8 0.42, 176 190 130 5 0.55, 590 210 145 9 0.55, -40 210 300 12 0.2, 796 220 340 14 0.2',
  ))
    fold(pen, fx, 580, w, h, behind(mountains[i % 2]!, air, part), i, { moss: 0.4 })
  mist(pen, -60, 430, 870, 200, 1, 4, '#f6dcb4')
}

/** A bank of clouds and the mist it stands in: warm below the sun, cool towards the viewer. */
function bank(
  pen: Pen,
  y: number,
  fill: string,
  shade: string,
  line: string,
  high: number,
  seed: number,
): void {
  const chance = random(seed)
  // Steps are 250 to 370 wide and clouds 300 to 450, so neighbours mostly overlap. The place goes
  // into the seed to give each cloud its own heads.
  for (let x = -40 + chance() * 120; x < 840; x += 250 + chance() * 120)
    cloud(
      pen,
      x,
      y + chance() * 26,
      300 + chance() * 150,
      high * (0.7 + chance() * 0.5),
      seed * 9 + Math.round(x),
      {
        fill,
        shade,
        line,
        heads: 1.25,
        count: 5,
      },
    )
  // The mist comes after the clouds and covers their feet. Its tone is the same blend with which
  // `cloud` ends the shading of its heads, so the two run together.
  mist(pen, -60, y - 30, 870, 120, 1, seed, blend(fill, shade, 0.55))
}

function pair(pen: Pen): void {
  const stand = (look: string, seed: number, x: number, y: number, flip: number, turn: number) => {
    pen.save()
    pen.translate(x, y)
    pen.rotate(turn)
    // A flip of -1 mirrors the figure. Scaling comes after the turn, so the lean itself is not
    // mirrored.
    pen.scale(0.345 * flip, 0.345)
    duellist(pen, Object.assign(readLook(look, seed), { accent: '#a8321f' }))
    pen.restore()
  }
  const arc = {
    bristles: 130,
    dry: 0.5,
    // Zero for the first half of the stroke, then rising to 1.2 at its end.
    dryAt: (t: number) => Math.max(0, t * 2.4 - 1.2),
    line: 1.7,
    opacity: 0.7,
  }
  // The strokes of the blades lie behind both figures. The width is 0 at the ends and 54 in the
  // middle; the power below 1 keeps it full for longer, still about 42 at a quarter of the way. It
  // needs t from 0 to 1, as a negative sine has no such power.
  sweep(
    pen,
    '150 560, 330 500, 470 360, 520 200, 500 130',
    (t) => 54 * Math.sin(t * Math.PI) ** 0.7,
    ['#ffe9c8', '#ffc58a', '#fff6e0'],
    {
      ...arc,
      seed: 4,
    },
  )
  sweep(
    pen,
    '600 540, 420 470, 280 340, 240 210, 262 150',
    (t) => 34 * Math.sin(t * Math.PI) ** 0.7,
    ['#5a1c14', '#8a2a18', '#3a1420'],
    {
      ...arc,
      seed: 9,
    },
  )
  stand('man grown night loose goatee fierce black band plain tan', 11, 568, 304, 1, -0.05)
  stand('man young paper loose shaven stern black bare plain', 4, 176, 252, -1, 0.16)
  pen.save()
  pen.translate(372, 276)
  burst(100, '#ffd9a0', 9, 6)(pen)
  spark(66, '#ffe9b8')(pen)
  pen.restore()
}

/** Two who cross their blades before the evening sun; below them there is room for the ladder. */
export function duelling(pen: Pen, width: number, height: number): void {
  pen.scale(width / 750, width / 750)
  // The lower edge in scaled units: a picture of 375 by 667 ends at 1334. The scale is not undone
  // here, so it stays on the caller's pen.
  const low = (height * 750) / width
  duskSky(pen)
  pen.fillStyle = ramp(
    pen,
    0,
    540,
    0,
    980,
    faint('#ecd2b0', 0),
    [0.2, '#d9c4ac'],
    [0.5, '#8fa1a6'],
    [1, '#2f4653'],
  )
  pen.fillRect(0, 540, 750, low - 540)
  bank(pen, 560, '#fbe8cb', '#dcb297', '#b58470', 62, 3)
  pair(pen)
  bank(pen, 650, '#e9dccb', '#a9a4a4', '#86797c', 70, 5)
  bank(pen, 790, '#c5ccc6', '#7f949c', '#5f7782', 74, 8)
}
