import { ink, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { boat, CRANE, ship } from '../land/marks'

const ripple = (half: number) => (pen: Pen) => {
  ink(pen, [-half, 0, -half * 0.4, -3, 0, 0, half * 0.4, -3, half, 0], 2, 'rgba(250,246,228,.85)')
}

/** Rings of water that spread under something afloat. */
const afloat = (figure: Figure, half: number, y: number): Figure => {
  figure.picture('ripple', half * 2 + 8, 12, ripple(half))
  for (const i of [0, 1, 2])
    figure.part(
      `ripple${i}`,
      'ripple',
      { y: y + i * 5, x: (i - 1) * half * 0.3 },
      {
        scaleX: `0 ${0.7 + i * 0.1} inOut, 60 ${1.15 - i * 0.1} inOut, 120 ${0.7 + i * 0.1}`,
        alpha: `0 ${i % 2 ? 0.9 : 0.4} inOut, 60 ${i % 2 ? 0.3 : 0.9} inOut, 120 ${i % 2 ? 0.9 : 0.4}`,
      },
    )
  return figure
}

/** Three cranes cross the valley and come again. */
export function cranes(): Figure {
  const figure = new Figure(360)
  for (const [name, limb] of Object.entries(CRANE)) figure.picture(name, 128, 128, limb)
  for (const [i, [x, y, scale]] of [
    [0, 0, 0.6],
    [-76, 34, 0.44],
    [-128, -10, 0.38],
  ].entries()) {
    figure.part(
      `crane${i}`,
      null,
      { x: x - 420, y, scale },
      { x: '0 0, 359 900', y: `0 0 inOut, 90 ${-24 - i * 6} inOut, 180 6 inOut, 270 -30 inOut, 359 0` },
    )
    for (const limb of ['far', 'body', 'near'])
      figure.part(
        `${limb}${i}`,
        limb,
        { parent: `crane${i}` },
        {
          alpha: '0 0, 30 1, 320 1, 359 0',
          ...(limb !== 'body' && { scaleY: beats(i * 5) }),
        },
      )
  }
  return figure
}

/** A few beats of the wings, then a glide. */
function beats(late: number): string {
  const keys = ['0 1']
  for (let at = 20 + late; at < 330; at += 110)
    for (let beat = 0; beat < 3; beat++)
      keys.push(`${at + beat * 18} 1 inOut, ${at + beat * 18 + 9} -0.35 inOut`)
  return [...keys, '359 1'].join(', ')
}

/** A fisherman lets his boat drift. */
export function fisher(): Figure {
  return afloat(new Figure(120), 44, 10)
    .picture('boat', 110, 80, (pen) => boat(pen, 0, 12, 1))
    .part(
      'boat',
      'boat',
      { y: -12 },
      { rotation: '0 -1.5 inOut, 60 1.8 inOut, 120 -1.5', y: '0 0 inOut, 40 2 inOut, 80 -1 inOut, 120 0' },
    )
}

/** The treasure ship rides at anchor. */
export function treasureShip(): Figure {
  return afloat(new Figure(120), 110, 62)
    .picture('ship', 270, 190, (pen) => ship(pen, 0, 48, 1))
    .part(
      'ship',
      'ship',
      {},
      { rotation: '0 -0.8 inOut, 60 1 inOut, 120 -0.8', y: '0 0 inOut, 50 3 inOut, 120 0' },
    )
}

/** Smoke from a kitchen, thinning as it rises. */
export function smoke(): Figure {
  const figure = new Figure(160).picture('puff', 60, 60, (pen) => soft(pen, 0, 0, 28, '#f4efe2', 0.9), 2)
  for (let i = 0; i < 5; i++) {
    const start = i * 32
    // A puff lives 110 frames; one that outlives the round is shown again from its beginning.
    for (const [copy, from] of [start, start - 160].entries())
      if (from + 110 > 0)
        figure.part(
          `puff${i}${copy}`,
          'puff',
          {},
          {
            y: rising(from, 0, -96),
            x: rising(from, 0, 34),
            scale: rising(from, 0.25, 1.1),
            alpha: from < 0 ? `0 ${0.7 * (1 + from / 110)}, ${from + 110} 0` : hidden(from),
          },
        )
  }
  return figure
}

/** The part of a way from frame `from` to 110 frames later that falls into this round. */
function rising(from: number, start: number, end: number): string {
  const at = (frame: number) => (start + ((end - start) * (frame - from)) / 110).toFixed(2)
  const [first, last] = [Math.max(0, from), Math.min(160, from + 110)]
  return `${first} ${at(first)}, ${last} ${at(last)}`
}

function hidden(from: number): [number, number][] {
  const last = Math.min(160, from + 110)
  return [
    ...(from ? ([[0, 0]] as [number, number][]) : []),
    [from, 0],
    [Math.min(from + 10, last), 0.7],
    [last, 0.7 * (1 - (last - from) / 110)],
  ]
}
