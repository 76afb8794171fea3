import type { Key } from '../../engine/movie/format'
import { icon, write } from './brush'
import type { Pen } from './canvas'
import { Figure, type MovieFiles } from './figure'
import { COLOURS, toneOf } from './palette'
import { random } from './random'
import type { MovieRecipe } from './recipes'
import { cloudPuff, halo, inkRing, inkStroke, petal, rays, slashTrace, star } from './sparks'
import { walker } from './walker'

const light = (recipe: MovieRecipe) =>
  recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'gold').light

/** Out and gone between two frames. */
const flash = (from: number, peak: number, end: number, strength = 1): Key[] => [
  [0, 0, 'step'],
  [from, 0, 'out'],
  [peak, strength, 'in'],
  [end, 0],
]

/** Sparks that fly apart from the middle. */
function scatter(
  figure: Figure,
  count: number,
  from: number,
  end: number,
  reach: number,
  picture: string,
): void {
  const chance = random(count)
  for (let i = 0; i < count; i++) {
    const angle = ((i + chance() * 0.7) / count) * Math.PI * 2
    const far = reach * (0.55 + chance() * 0.45)
    const late = from + Math.floor(chance() * 3)
    figure.part(
      `${picture}${i}`,
      picture,
      { alpha: 0, blend: 'add', scale: 0.4 + chance() * 0.6 },
      {
        x: [
          [late, 0, 'out'],
          [end, Math.cos(angle) * far],
        ],
        y: [
          [late, 0, 'out'],
          [end, Math.sin(angle) * far],
        ],
        rotation: [
          [late, 0],
          [end, 90],
        ],
        alpha: flash(late, late + 2, end),
      },
    )
  }
}

/** A ring and sparks: a finger touched here. */
function burst(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 110
  const figure = new Figure(14, 1)
    .soft('halo', size * 0.7, size * 0.7, halo(size * 0.35, light(recipe)))
    .picture('ring', size, size, inkRing(size / 2, light(recipe), size * 0.09))
    .picture('star', 24, 24, star(12, light(recipe)))
    .part(
      'halo',
      'halo',
      { alpha: 0, blend: 'add' },
      {
        alpha: flash(0, 2, 10, 0.9),
        scale: [
          [0, 0.3, 'out'],
          [10, 1],
        ],
      },
    )
    .part(
      'ring',
      'ring',
      { alpha: 0 },
      {
        alpha: flash(0, 2, 13),
        scale: [
          [0, 0.2, 'out'],
          [13, 1],
        ],
        rotation: [
          [0, 0, 'out'],
          [13, 70],
        ],
      },
    )
  scatter(figure, 7, 0, 12, size * 0.52, 'star')
  return figure
}

/** Light that breathes behind something worth a look. */
function glow(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 160
  const figure = new Figure(48)
    .soft('halo', size, size, halo(size / 2, light(recipe)))
    .picture('star', 28, 28, star(14, light(recipe)))
    .part(
      'halo',
      'halo',
      { blend: 'add' },
      {
        alpha: [
          [0, 0.35, 'inOut'],
          [24, 0.8, 'inOut'],
          [48, 0.35],
        ],
        scale: [
          [0, 0.9, 'inOut'],
          [24, 1.05, 'inOut'],
          [48, 0.9],
        ],
      },
    )
  const chance = random(size)
  for (let i = 0; i < 4; i++) {
    const from = i * 11
    figure.part(
      `star${i}`,
      'star',
      { x: (chance() - 0.5) * size * 0.7, y: (chance() - 0.5) * size * 0.7, alpha: 0, blend: 'add' },
      {
        alpha: flash(from, from + 6, from + 14),
        rotation: [
          [from, 0],
          [from + 14, 60],
        ],
      },
    )
  }
  return figure
}

/** Rays that turn without end, for the back of a prize. */
function spin(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 420
  return new Figure(192)
    .soft('rays', size, size, rays(size / 2, light(recipe)))
    .soft('halo', size * 0.6, size * 0.6, halo(size * 0.3, light(recipe)))
    .part(
      'back',
      'rays',
      { blend: 'add', alpha: 0.45, scale: 0.9 },
      {
        rotation: [
          [0, 0],
          [192, -120],
        ],
      },
    )
    .part(
      'rays',
      'rays',
      { blend: 'add', alpha: 0.8 },
      {
        rotation: [
          [0, 0],
          [192, 120],
        ],
      },
    )
    .part(
      'halo',
      'halo',
      { blend: 'add' },
      {
        alpha: [
          [0, 0.5, 'inOut'],
          [48, 0.9, 'inOut'],
          [96, 0.5, 'inOut'],
          [144, 0.9, 'inOut'],
          [192, 0.5],
        ],
      },
    )
}

/** Strength that rises: a ring on the ground, columns of light, sparks going up, the word on a seal. */
function rise(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 300
  const colour = light(recipe)
  const figure = new Figure(40, 1)
    .soft('rays', size * 1.3, size * 1.3, rays(size * 0.65, colour, 14))
    .soft('halo', size, size, halo(size / 2, colour))
    .picture('ring', size, size, inkRing(size / 2, colour, size * 0.07))
    .soft('beam', 26, size, (pen) => beam(pen, 26, size, colour))
    .picture('star', 30, 30, star(15, colour))
    .part(
      'rays',
      'rays',
      { alpha: 0, blend: 'add' },
      {
        alpha: flash(4, 12, 38, 0.8),
        rotation: [
          [0, 0],
          [40, 60],
        ],
        scale: [
          [4, 0.4, 'out'],
          [16, 1],
        ],
      },
    )
    .part(
      'ring',
      'ring',
      { y: size * 0.3, scaleY: 0.34, alpha: 0 },
      {
        alpha: flash(0, 4, 30),
        scaleX: [
          [0, 0.2, 'out'],
          [16, 1.2],
        ],
        scaleY: [
          [0, 0.2, 'out'],
          [16, 1.2],
        ],
      },
    )
    .part(
      'halo',
      'halo',
      { alpha: 0, blend: 'add' },
      {
        alpha: flash(2, 8, 34, 0.9),
        scale: [
          [0, 0.3, 'out'],
          [12, 1],
        ],
      },
    )
  const chance = random(7)
  for (let i = 0; i < 9; i++) {
    const from = Math.floor(chance() * 12)
    figure.part(
      `beam${i}`,
      'beam',
      { x: (i / 8 - 0.5) * size * 0.8, y: size * 0.25, pivot: [0.5, 1], alpha: 0, blend: 'add' },
      {
        alpha: flash(from, from + 6, from + 20, 0.75),
        scaleY: [
          [from, 0.1, 'out'],
          [from + 12, 0.7 + chance() * 0.5],
        ],
      },
    )
  }
  for (let i = 0; i < 10; i++) {
    const from = Math.floor(chance() * 16)
    figure.part(
      `star${i}`,
      'star',
      {
        x: (chance() - 0.5) * size * 0.9,
        y: size * 0.25,
        alpha: 0,
        blend: 'add',
        scale: 0.5 + chance() * 0.6,
      },
      {
        alpha: flash(from, from + 5, from + 22),
        y: [
          [from, 0, 'out'],
          [from + 22, -size * (0.4 + chance() * 0.4)],
        ],
      },
    )
  }
  if (recipe.words) wordStamp(figure, recipe.words, 8, 30, size * 0.3)
  return figure
}

function beam(pen: Pen, width: number, height: number, colour: string): void {
  const upright = halo(height / 2, colour)
  pen.scale(width / height, 1)
  upright(pen)
}

/** Great brush signs that land on the paper and fade when their time is over; without `end` they stay. */
function wordStamp(figure: Figure, words: string, from: number, end: number | null, size: number): void {
  const signs = [...words]
  signs.forEach((sign, i) => {
    const start = from + i * 3
    const alpha: Key[] = [
      [0, 0, 'step'],
      [start, 0, 'out'],
      [start + 3, 1],
    ]
    if (end !== null) alpha.push([end, 1, 'in'], [end + 8, 0])
    figure
      .picture(`sign${i}`, size * 1.3, size * 1.3, (pen) =>
        write(pen, sign, 0, 0, size, '#fff1cf', {
          font: 'Brush',
          outline: 'rgba(74,16,6,.92)',
          outlineWidth: size * 0.14,
        }),
      )
      .part(
        `sign${i}`,
        `sign${i}`,
        { x: (i - (signs.length - 1) / 2) * size * 1.05, alpha: 0 },
        {
          alpha,
          scale: [
            [start, 2.2, 'in'],
            [start + 4, 0.94, 'out'],
            [start + 7, 1],
          ],
        },
      )
  })
}

/** A band of ink sweeps in and stays, light behind it, an icon or words landing on it. */
function brushStroke(recipe: MovieRecipe): Figure {
  const width = recipe.size ?? 620
  const height = width * 0.24
  const colour = light(recipe)
  const figure = new Figure(44, 1)
    .soft('rays', width * 0.8, width * 0.8, rays(width * 0.4, colour, 16))
    .picture('band', width, height, inkStroke(width, height, COLOURS.ink))
    .soft('line', width, 14, (pen) => {
      pen.scale(1, 14 / width)
      halo(width / 2, colour)(pen)
    })
    .picture('star', 34, 34, star(17, colour))
    .part(
      'rays',
      'rays',
      { blend: 'add', alpha: 0 },
      {
        alpha: [
          [0, 0],
          [8, 0, 'out'],
          [18, 0.75, 'inOut'],
          [44, 0.45],
        ],
        rotation: [
          [0, 0],
          [44, 40],
        ],
        scale: [
          [8, 0.3, 'out'],
          [22, 1],
        ],
      },
    )
    .part(
      'band',
      'band',
      { x: -width / 2, pivot: [0, 0.5] },
      {
        scaleX: [
          [0, 0.02, 'out'],
          [11, 1],
        ],
        alpha: [
          [0, 0],
          [2, 1],
        ],
      },
    )
  for (const [name, side] of [
    ['upper', -1],
    ['lower', 1],
  ] as const)
    figure.part(
      name,
      'line',
      { y: side * height * 0.46, blend: 'add', alpha: 0 },
      {
        alpha: [
          [0, 0],
          [9, 0, 'out'],
          [14, 1, 'inOut'],
          [44, 0.7],
        ],
        scaleX: [
          [9, 0.1, 'out'],
          [20, 1],
        ],
      },
    )
  scatter(figure, 12, 9, 34, width * 0.42, 'star')
  if (recipe.icon) {
    const size = height * 0.86
    figure
      .picture('icon', size, size, (pen) => icon(pen, recipe.icon!, -size / 2, -size / 2, size, colour))
      .part(
        'icon',
        'icon',
        { alpha: 0 },
        {
          alpha: [
            [0, 0],
            [9, 0, 'out'],
            [13, 1, 'inOut'],
            [30, 1, 'in'],
            [40, 0],
          ],
          scale: [
            [9, 2.4, 'in'],
            [14, 1],
          ],
        },
      )
  }
  if (recipe.words) wordStamp(figure, recipe.words, 10, null, height * 0.62)
  return figure
}

/** Ink spreads from a drop and clears again: something comes into being. */
function appear(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 200
  const figure = new Figure(26, 1)
    .soft('puff', size, size * 0.7, cloudPuff(size, size * 0.7, COLOURS.ink, 3))
    .soft('halo', size, size, halo(size / 2, light(recipe)))
    .part(
      'halo',
      'halo',
      { blend: 'add', alpha: 0 },
      {
        alpha: flash(2, 8, 24, 0.9),
        scale: [
          [0, 0.3, 'out'],
          [14, 1],
        ],
      },
    )
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * 360
    const way = (angle * Math.PI) / 180
    figure.part(
      `puff${i}`,
      'puff',
      { rotation: angle, alpha: 0 },
      {
        alpha: flash(0, 5, 24 - (i % 3) * 2, 0.95),
        scale: [
          [0, 0.3, 'out'],
          [22, 1.2],
        ],
        x: [
          [0, 0, 'out'],
          [24, Math.cos(way) * size * 0.32],
        ],
        y: [
          [0, 0, 'out'],
          [24, Math.sin(way) * size * 0.32],
        ],
      },
    )
  }
  return figure
}

function slash(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const colour = recipe.colour ? light(recipe) : '#cfe0ff'
  const figure = new Figure(12, 1)
    .picture('trace', size, size * 0.4, slashTrace(size, size * 0.4, colour))
    .picture('star', 26, 26, star(13, colour))
  for (const [i, angle] of [-32, 38].entries()) {
    const from = i * 3
    figure.part(
      `trace${i}`,
      'trace',
      { rotation: angle, blend: 'add', alpha: 0 },
      {
        alpha: flash(from, from + 2, from + 8),
        scaleX: [
          [from, 0.2, 'out'],
          [from + 4, 1.1],
        ],
        rotation: [
          [from, -14, 'out'],
          [from + 6, 8],
        ],
      },
    )
  }
  scatter(figure, 6, 2, 11, size * 0.4, 'star')
  return figure
}

/** Loading: an ink ring that turns round the yin and yang. */
function loading(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 110
  const colour = light(recipe)
  return new Figure(48)
    .picture('ring', size, size, inkRing(size / 2, colour, size * 0.1))
    .picture('core', size * 0.5, size * 0.5, (pen) =>
      icon(pen, 'yin-yang', -size * 0.24, -size * 0.24, size * 0.48, '#f6ead0'),
    )
    .part(
      'ring',
      'ring',
      {},
      {
        rotation: [
          [0, 0],
          [48, 360],
        ],
      },
    )
    .part(
      'core',
      'core',
      {},
      {
        rotation: [
          [0, 0],
          [48, -180],
        ],
        scale: [
          [0, 0.94, 'inOut'],
          [24, 1.04, 'inOut'],
          [48, 0.94],
        ],
      },
    )
}

/** Petals that fall across a whole screen, swaying. Each is somewhere on its way when the round begins. */
function petals(recipe: MovieRecipe): Figure {
  const steps = 16
  const frames = 288
  const figure = new Figure(frames).picture(
    'petal',
    22,
    22,
    petal(9, recipe.colour ? light(recipe) : '#c8452c'),
  )
  const chance = random(3)
  for (let i = 0; i < 18; i++) {
    const start = Math.floor(chance() * steps)
    const sway = 30 + chance() * 50
    const turns = chance() < 0.5 ? 360 : -360
    const x: Key[] = []
    const y: Key[] = []
    const rotation: Key[] = []
    const alpha: Key[] = []
    const at = (frame: number, fallen: number, curve: Key[2] = 'linear') => {
      x.push([frame, Math.sin(fallen * 11) * sway - fallen * 190, curve])
      y.push([frame, fallen * 1240, curve])
      rotation.push([frame, fallen * turns, curve])
      alpha.push([frame, fallen <= 0 || fallen >= 1 ? 0 : 0.92, curve])
    }
    for (let step = 0; step <= steps; step++) {
      const frame = (step / steps) * frames
      const fallen = (start + step) % steps
      if (fallen === 0 && step > 0) at(frame - 1, 1, 'step')
      at(frame, fallen / steps)
    }
    figure.part(
      `petal${i}`,
      'petal',
      { x: (i / 17 - 0.5) * 760 + 110, y: -620, scale: 0.55 + chance() * 0.7 },
      { x, y, rotation, alpha },
    )
  }
  return figure
}

/** Banks of mist that pass each other, for the foot of a title. */
function drifting(recipe: MovieRecipe): Figure {
  const frames = 480
  const colour = recipe.colour ? light(recipe) : '#f6ecd6'
  const figure = new Figure(frames)
    .soft('near', 520, 130, cloudPuff(520, 130, colour, 5))
    .soft('far', 420, 90, cloudPuff(420, 90, colour, 8))
  for (const [name, picture, x, y, way, scale] of [
    ['a', 'far', -190, -60, 190, 1.3],
    ['b', 'near', 170, 40, -210, 1.5],
    ['c', 'far', 120, 150, 160, 1.6],
    ['d', 'near', -140, 250, 230, 1.5],
  ] as const) {
    figure.part(
      name,
      picture,
      { x, y, scale },
      {
        x: [
          [0, -way / 2, 'inOut'],
          [frames / 2, way / 2, 'inOut'],
          [frames, -way / 2],
        ],
        alpha: [
          [0, 0.55, 'inOut'],
          [frames / 4, 1, 'inOut'],
          [(frames * 3) / 4, 0.6, 'inOut'],
          [frames, 0.55],
        ],
      },
    )
  }
  return figure
}

/** What plays along a blade: a long glow, sparks running from hilt to point. */
function aura(recipe: MovieRecipe): Figure {
  const length = recipe.size ?? 260
  const colour = light(recipe)
  const figure = new Figure(36)
    .soft('glow', length * 0.34, length, (pen) => beam(pen, length * 0.34, length, colour))
    .picture('star', 30, 30, star(15, colour))
    .part(
      'glow',
      'glow',
      { blend: 'add' },
      {
        alpha: [
          [0, 0.35, 'inOut'],
          [18, 0.75, 'inOut'],
          [36, 0.35],
        ],
        scaleX: [
          [0, 0.8, 'inOut'],
          [18, 1.1, 'inOut'],
          [36, 0.8],
        ],
      },
    )
  const chance = random(length)
  for (let i = 0; i < 7; i++) {
    const from = i * 3
    figure.part(
      `star${i}`,
      'star',
      {
        x: (chance() - 0.5) * length * 0.16,
        y: length * 0.36,
        blend: 'add',
        alpha: 0,
        scale: 0.4 + chance() * 0.6,
      },
      {
        y: [
          [from, 0],
          [from + 16, -length * 0.74],
        ],
        alpha: flash(from, from + 5, from + 16),
      },
    )
  }
  return figure
}

export const MOVIE_KINDS: Record<string, { fields: string; make(recipe: MovieRecipe): Figure }> = {
  appear: { fields: 'colour size', make: appear },
  burst: { fields: 'colour size', make: burst },
  glow: { fields: 'colour size', make: glow },
  spin: { fields: 'colour size', make: spin },
  rise: { fields: 'colour size words', make: rise },
  stroke: { fields: 'colour size icon words', make: brushStroke },
  slash: { fields: 'colour size', make: slash },
  walk: { fields: 'colour size', make: walker },
  loading: { fields: 'colour size', make: loading },
  petals: { fields: 'colour', make: petals },
  mist: { fields: 'colour', make: drifting },
  aura: { fields: 'colour size', make: aura },
}

/** The three files of a skeletal movie. */
export function makeMovie(name: string, recipe: MovieRecipe): Promise<MovieFiles> {
  return MOVIE_KINDS[recipe.kind]!.make(recipe).files(name, recipe.plays)
}
