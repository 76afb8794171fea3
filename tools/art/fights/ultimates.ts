/*
 * Makes the movies of the great arts, from the gathering of strength to the blow itself, and the
 * light on the button for them. Each function takes its colours from `STYLES`, registers pictures
 * and times its parts by bare frame numbers. These numbers answer each other across parts: whoever
 * moves the frame of an arrival must move the glow, wave and fades that follow it. Only `ready`
 * repeats; the rest play once.
 */
import { ink, soft } from '../brush/ink'
import { sweep } from '../brush/strokes'
import { Figure } from '../figure'
import { burst, glow, type Mark, wave, wholeCrescent } from '../marks/light'
import { needle } from '../marks/pieces'
import { blade, palm } from '../marks/signs'
import { faint } from '../palette'
import type { MovieRecipe } from '../recipes'
import { MISSILES } from './blows'
import { fly, pop, stage } from './play'
import { STYLES, type Style } from './styles'

/** What somebody does with his hands before his great art leaves them, seen at his feet. */
export function cast(recipe: MovieRecipe): Figure {
  const { sect = 4, size = 300 } = recipe
  const style = STYLES[sect]
  const { light, dark } = style
  // The mark has to be a key of `MISSILES`, since its entry is called at once; a recipe without a
  // mark gets "streak".
  const figure = stage(new Figure(12, 1))
    .picture('ring', size, size, wave(size / 2, light, dark, 0.1), 1.5)
    .picture('form', size * 0.6, size * 0.9, MISSILES[recipe.mark ?? 'streak'](size * 0.86, style), 1.5)
    .picture('piece', 30, 30, style.piece(13))
    .picture('glow', size, size, glow(size / 2, light), 4)
  figure.part(
    'ring',
    'ring',
    { parent: 'at', scaleY: 0.4, alpha: 0 },
    {
      alpha: '0 0.9, 5 1 in, 12 0',
      scaleX: '0 0.3 out, 11 1.3',
      scaleY: '0 0.3 out, 11 1.3',
    },
  )
  // The reach shrinks, so the pieces gather, for size 300 from at most 165 out to at most 20. The
  // negative `sink` is added only to their last y, so they also rise by 90 on the way.
  fly(figure, 'piece', { count: 10, end: 9, reach: [size * 0.55, 20], sink: -size * 0.3 })
  // Starting at 2 keeps the form hidden for the first frames. `moves` adds the climb, 240 for size
  // 300, to the alpha and scale tracks that `pop` makes itself.
  pop(figure, 'form', 'form', {
    from: 2,
    end: 12,
    grow: [0.4, 1.1],
    moves: { y: `2 0 in, 12 ${-size * 0.8}` },
  })
  return pop(figure, 'glow', 'glow', { end: 9, grow: [0.4, 1], place: { blend: 'add', y: -size * 0.2 } })
}

/** A sword that draws itself in the air and waits there, its tip to the enemy. */
export function drawn(recipe: MovieRecipe): Figure {
  const { sect = 2, size = 230 } = recipe
  const { light, dark } = STYLES[sect]
  // Nothing fades out here: the last keys equal the placed values, the blade at full alpha and the
  // glow at 0.4, so the movie ends with the sword standing there.
  return stage(new Figure(16, 1))
    .picture('blade', size * 0.36, size, blade(size * 0.98, light, dark), 1.25)
    .picture('glow', size, size, glow(size / 2, light), 4)
    .part(
      'blade',
      'blade',
      { parent: 'at', y: -size * 0.2 },
      { alpha: '0 0.3 out, 6 1', scaleY: '0 0.1 out, 10 1.08 inOut, 16 1' },
    )
    .part(
      'glow',
      'glow',
      { parent: 'at', blend: 'add', alpha: 0.4 },
      { alpha: '0 1 in, 16 0.4', scale: '0 0.3 out, 8 1' },
    )
}

/** A lance of light along the whole way, from its lower end up; it arrives after `frames`. */
export function lance(recipe: MovieRecipe): Figure {
  const { sect = 2, size = 1050 } = recipe
  const { light, dark } = STYLES[sect]
  const width = 110
  // Frame 5 is the arrival. The trail's pivot is its lower end, so scaleY stretches it upwards
  // from "at"; the blade climbs 1008 of 1050 in the same time, and the glow at the far end lights
  // in that frame.
  return stage(new Figure(12, 1))
    .picture(
      'trail',
      width,
      size,
      (pen) => {
        // The pen starts at the picture's middle, so the way runs from h at the foot to -h at the
        // tip.
        const h = size / 2
        // The width function gives about 24 at t 0, swells to 66 near t 0.48 and narrows to 16 at
        // t 1.
        sweep(
          pen,
          [0, h, 4, 0, 0, -h],
          (t) => width * 0.6 * Math.sin(Math.PI * Math.min(1, t * 0.8 + 0.12)),
          [light, '#ffffff'],
          {
            bristles: 34,
            dry: 0.5,
            line: 2.4,
          },
        )
        // The white core has to follow the bristles, or they would cover it.
        ink(pen, [0, h, 0, 0, 0, -h], width * 0.2, '#ffffff', { belly: 0.7 })
      },
      2,
    )
    .picture('blade', 80, 260, blade(256, light, dark), 1.25)
    .picture('glow', 200, 200, glow(100, light), 4)
    .part(
      'trail',
      'trail',
      { parent: 'at', pivot: [0.5, 1] },
      { scaleY: '0 0.05 in, 5 1', alpha: '0 0.9, 6 0.9 in, 12 0' },
    )
    .part('blade', 'blade', { parent: 'at' }, { y: `0 0 in, 5 ${-size * 0.96}`, alpha: '0 1, 5 1, 7 0' })
    .part(
      'glow',
      'glow',
      { parent: 'at', y: -size, blend: 'add', alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [5, 1, 'in'],
          [12, 0],
        ],
        scale: '5 0.4 out, 12 1.6',
      },
    )
}

/** A palm as large as a fighter's place comes from below and presses down on it. */
export function press(recipe: MovieRecipe): Figure {
  const { sect = 1, size = 300 } = recipe
  const { light, dark } = STYLES[sect]
  const figure = stage(new Figure(20, 1))
    .picture('palm', size, size, palm(size * 0.8, light, dark), 1.25)
    .picture('wave', size, size, wave(size / 2, light, dark, 0.12), 1.5)
    .picture('glow', size * 1.2, size * 1.2, glow(size * 0.6, light), 4)
    .part(
      'palm',
      'palm',
      { parent: 'at' },
      {
        y: '0 760 in, 12 0',
        scale: '0 0.5, 9 0.9 in, 12 1.12 out, 14 1',
        alpha: '0 0.4 out, 3 1, 15 1 in, 20 0',
      },
    )
  // The palm lands at frame 12. Wave and glow start just before that, and as `pop` peaks after a
  // quarter of its time, the glow is strongest at 12.5 and the wave at 13.25.
  pop(figure, 'wave', 'wave', { from: 11, end: 20, grow: [0.4, 1.3], turn: 60 })
  return pop(figure, 'glow', 'glow', { from: 10, end: 20, grow: [0.5, 1.3], place: { blend: 'add' } })
}

/** Needles rain upwards into one point. */
export function rain(recipe: MovieRecipe): Figure {
  const { sect = 6, size = 300, power = 8 } = recipe
  const { light } = STYLES[sect]
  const figure = stage(new Figure(12, 1))
    .picture('needle', 16, 150, needle(146, light), 1.25)
    .picture('glow', size, size, glow(size / 2, light), 4)
  const count = power * 2
  for (let i = 0; i < count; i++) {
    // Scatters the needles without chance, so each build gives the same picture: needles 0 to 3
    // get -1, -0.26, 0.48 and -0.78. The value stays between -1 and 1 and sets both where a needle
    // starts and how it leans. Needle 0 moves 234 to the right and 590 up for size 300, about 22
    // degrees, which its turn of 20 nearly matches.
    const side = ((i * 37) % 100) / 50 - 1
    // Four waves, 0.7 frames apart. The last arrives at 7.1 and is gone at 11.1, within the 12
    // frames.
    const late = (i % 4) * 0.7
    figure.part(
      `needle${i}`,
      'needle',
      { parent: 'at', rotation: -side * 20, alpha: 0 },
      {
        x: `${late} ${side * size * 0.9} in, ${5 + late} ${side * size * 0.12}`,
        y: `${late} ${560 + ((i * 61) % 120)} in, ${5 + late} ${((i * 23) % 60) - 30}`,
        alpha: [
          [0, 0, 'step'],
          [late, 1],
          [5 + late, 1, 'in'],
          [9 + late, 0],
        ],
      },
    )
  }
  // Peaks at frame 6, in the midst of the arrivals between 5 and 7.1.
  return pop(figure, 'glow', 'glow', { from: 4, end: 12, grow: [0.4, 1.2], place: { blend: 'add' } })
}

/** What a flying thing leaves behind, drawn once. */
export function trail(recipe: MovieRecipe): Figure {
  const { sect = 3, size = 260 } = recipe
  const { light, dark, piece } = STYLES[sect]
  // `wholeCrescent` returns the picture's height together with its drawing, so spreading it fills
  // two arguments of `picture`.
  const figure = stage(new Figure(12, 1))
    .picture('moon', size, ...wholeCrescent(size * 0.96, size * 0.13, light, dark), 1.5)
    .picture('piece', 30, 30, piece(12))
  pop(figure, 'moon', 'moon', { end: 9, grow: [0.5, 1.1], turn: 40 })
  // The pieces outlast the crescent, which is gone at frame 9.
  return fly(figure, 'piece', { count: 7, end: 12, reach: [6, size * 0.4] })
}

/** A beam, `size` long, that points right from its origin. */
export function beam(recipe: MovieRecipe): Figure {
  const { sect = 1, size = 950 } = recipe
  const style = STYLES[sect]
  const high = 130
  // The beam's pivot is its left end, so scaleX stretches it to the right from "at" until frame 4.
  // The burst sits at x `size`, where the beam ends, and shows from frame 3, just before the full
  // length is reached.
  return stage(new Figure(12, 1))
    .picture('beam', size, high, shaft(size, high, style), 2)
    .picture('burst', 180, 180, burst(90, style.light, 18), 1.5)
    .picture(
      'glow',
      size,
      high * 2,
      (pen) => {
        // Squeezes a round glow into a long one: for size 950 the height is scaled by 260 / 950,
        // about 0.27, so a radius of 475 becomes 130.
        pen.scale(1, (high * 2) / size)
        glow(size / 2, style.light)(pen)
      },
      4,
    )
    .part(
      'beam',
      'beam',
      { parent: 'at', pivot: [0, 0.5] },
      { scaleX: '0 0.05 out, 4 1', scaleY: '0 0.6 out, 5 1.2 in, 12 0.1', alpha: '0 1, 7 1 in, 12 0' },
    )
    .part(
      'burst',
      'burst',
      { parent: 'at', x: size, alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [3, 1, 'in'],
          [12, 0],
        ],
        scale: '3 0.3 out, 12 1.3',
        rotation: '3 0, 12 40',
      },
    )
    .part(
      'glow',
      'glow',
      { parent: 'at', pivot: [0, 0.5], blend: 'add' },
      { alpha: '0 0.4 out, 4 1 in, 12 0' },
    )
}

/**
 * Being a const, it can't be used before the module has loaded; `beam` reads it only when called,
 * so it may stand below.
 */
const shaft =
  (length: number, width: number, { light, dark }: Style): Mark =>
  (pen) => {
    const half = length / 2
    const way = [-half, 0, 0, width * 0.04, half, 0]
    // The layers go from dark to bright: a faint dark ground, the coloured bristles, the white
    // core and last the light at the origin. In another order the darker ones would cover the
    // brighter.
    ink(pen, way, width * 0.96, faint(dark, 0.55), { from: 0.3, to: 0.1 })
    sweep(pen, way, (t) => width * (0.5 + 0.4 * Math.sin(t * Math.PI)), [light, '#ffffff', light], {
      bristles: 44,
      dry: 0.3,
      line: 3,
    })
    ink(pen, way, width * 0.3, '#ffffff', { from: 0.5, to: 0.1 })
    soft(pen, -half + 30, 0, 60, '#ffffff', 0.9)
  }

/** "1": he gathers all his strength, seen from his feet up. "2": its strokes darken the whole screen. */
export function doom(): Figure {
  const figure = stage(new Figure(16, 1))
    .picture('aura', 460, 600, (pen) => soft(pen, 0, 0, 1, '#ff3a1c', 0.95, 210, 290), 4)
    .picture('ring', 460, 460, wave(230, '#ff5a34', '#1a0408', 0.1), 1.5)
    .part(
      'aura',
      'aura',
      { parent: 'at', y: -190, blend: 'add', alpha: 0 },
      { alpha: '0 0 out, 4 1, 12 0.8 in, 16 0', scaleY: '0 0.3 out, 12 1.15' },
    )
  // The rings overlap, each shrinking for 8 frames; the last one begins at 8 and ends at 16, with
  // the animation.
  for (const from of [0, 4, 8])
    figure.part(
      `ring${from}`,
      'ring',
      { parent: 'at', y: -150, alpha: 0 },
      { alpha: `${from} 0 out, ${from + 3} 1, ${from + 8} 0`, scale: `${from} 1.5 in, ${from + 8} 0.2` },
    )
  // From here on everything moves in "2". Aura and rings have no tracks there and rest at their
  // placed alpha of 0, so they stay hidden.
  figure
    .animation('2', 16, 1)
    .picture(
      'veil',
      760,
      1340,
      (pen) => {
        pen.fillStyle = faint('#1a0408', 0.8)
        // Drawn from the middle, so the corner lies at minus half of 760 and 1340; these numbers
        // must change together with the picture's size.
        pen.fillRect(-380, -670, 760, 1340)
        soft(pen, 0, 0, 1, '#c8361d', 0.8, 420, 700)
      },
      8,
    )
    .picture('cut', 900, ...wholeCrescent(880, 110, '#ff4a2c', '#1a0408'), 2)
    .part('veil', 'veil', { parent: 'at', alpha: 0 }, { alpha: '0 0 out, 2 1, 9 0.8 in, 16 0' })
  // `from` must not be 0: `pop` would then place the cut at full strength, and it would show all
  // through "1", where it has no tracks. The last cut ends at 15, inside the 16 frames.
  for (const [i, turn] of [-56, 48, -8].entries())
    pop(figure, `cut${i}`, 'cut', {
      from: 1 + i * 2,
      end: 11 + i * 2,
      grow: [0.5, 1.15],
      turn: 10,
      place: { rotation: turn },
    })
  return figure
}

/** A ring of light on a button that is ready: brighter with its level. */
export function ready(recipe: MovieRecipe): Figure {
  const { size = 150, power = 0, sect = 1 } = recipe
  const style = STYLES[sect]
  const radius = size / 2
  // The low point of the pulse, whose high point is 1: power 0 swings between 0.5 and 1, power 8
  // only between 0.9 and 1.
  const strength = 0.5 + power * 0.05
  const figure = stage(new Figure(48))
    .picture('ring', size, size, wave(radius, style.light, style.dark, 0.07 + power * 0.004), 1.25)
    .picture('piece', 24, 24, style.piece(10))
    .picture(
      'glow',
      size,
      size,
      (pen) => {
        // The glow is painted first and then emptied up to 0.8 of the radius, so that light
        // remains at the rim and the button shows through.
        glow(radius, style.light, strength)(pen)
        pen.globalCompositeOperation = 'destination-out'
        soft(pen, 0, 0, radius * 0.8, '#000000', 1)
      },
      2,
    )
    .part(
      'ring',
      'ring',
      { parent: 'at' },
      { rotation: '0 0, 48 360', alpha: `0 ${strength}, 24 1, 48 ${strength}` },
    )
    .part(
      'glow',
      'glow',
      { parent: 'at', blend: 'add' },
      { alpha: `0 ${strength * 0.7} inOut, 24 1 inOut, 48 ${strength * 0.7}` },
    )
  // Power 0 gives one spark, 5 gives three and 10 gives five.
  const sparks = 1 + Math.round(power / 2.5)
  // An arm without a picture carries each spark round the ring. The spark turns back by as much as
  // its arm turns on, so it circles without tumbling, and whole turns let the round close.
  for (let i = 0; i < sparks; i++)
    figure
      .part(`arm${i}`, null, { parent: 'at', rotation: (i / sparks) * 360 }, { rotation: '0 0, 48 360' })
      .part(`piece${i}`, 'piece', { parent: `arm${i}`, x: radius * 0.9 }, { rotation: '0 0, 48 -360' })
  return figure
}

/** A finger on such a button. */
export function pressed(recipe: MovieRecipe): Figure {
  const { size = 170 } = recipe
  // The colours are fixed: a sect in the recipe has no effect here.
  const { light, dark } = STYLES[1]
  const figure = stage(new Figure(12, 1))
    .picture('wave', size, size, wave(size / 2, light, dark, 0.12), 1.25)
    .picture('burst', size, size, burst(size / 2, light, 18), 1.5)
  pop(figure, 'burst', 'burst', { end: 9, grow: [0.5, 1.15] })
  return pop(figure, 'wave', 'wave', { end: 12, grow: [0.6, 1.2], turn: 60 })
}
