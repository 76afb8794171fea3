/*
 * Builds the signs and the scenery that go with a sect's art: a sign on the ground, the same sign
 * upright, and a full-screen backdrop. A sect number picks the colours from STYLES, the shape from
 * SIGNS and TURNS, and the weather from WEATHERS, so these lists must keep one common order.
 * ground has three animations that follow on from each other, while sign and emblem hold one loop.
 * backdrop lays a still veil under pieces that flow asks each weather to place by time and number.
 */
import { ink, ramp, soft } from '../brush/ink'
import { blotches } from '../brush/mist'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow, type Mark, spark, wave } from '../marks/light'
import { cracks, dust } from '../marks/pieces'
import { frost, mandala, taiji, web } from '../marks/signs'
import { faint } from '../palette'
import { random } from '../random'
import type { MovieRecipe } from '../recipes'
import { flow, stage } from './play'
import { STYLES, type Style } from './styles'

/**
 * The numbers given to mandala are tied to TURNS: 12 parts look the same after 30 degrees, 8 after
 * 45, 6 after 60. Whoever changes a count here must change the angle there, or the turning sign
 * will jump at the end of its loop.
 */
const SIGNS: ((radius: number, style: Style) => Mark)[] = [
  (radius, { light, dark }) => mandala(radius, light, dark, 12),
  (radius, { light, dark }) => mandala(radius, light, dark, 8),
  (radius, { light, dark }) => taiji(radius * 0.8, light, dark),
  (radius, { light, dark }) => mandala(radius, light, dark, 6),
  (radius, { dark }) => cracks(radius * 0.95, dark, 9),
  (radius, { light }) => frost(radius * 0.92, light),
  (radius, { light }) => web(radius * 0.95, light),
]
/** Degrees after which a sign looks as it did. */
const TURNS = [30, 45, 360, 60, 0, 60, 40]

/** It is played at the screen's lower edge, where its own lower half would be lost. */
const feet = -88

/**
 * A sign on the ground under who has released his art: it is drawn ("1"), stays ("2"), and flares with a blow ("3").
 */
export function ground(recipe: MovieRecipe): Figure {
  const { sect = 1, size = 380 } = recipe
  const style = STYLES[sect]
  // The first animation ends where the second begins, with the sign unturned and at full strength
  // and the glow at 0.5. Its parts hang on 'at', which comes with the stage; emblem has no stage
  // and names no parent.
  const figure = stage(new Figure(12, 1), feet, 0.4)
    .picture('sign', size, size, SIGNS[sect](size / 2, style), 1.5)
    .picture('rim', size, size, wave(size / 2, style.light, style.dark, 0.08), 1.5)
    .picture('glow', size, size, glow(size / 2, style.light, 0.8), 4)
    .part(
      'sign',
      'sign',
      { parent: 'at' },
      { alpha: '0 0 out, 8 1', scale: '0 0.2 out, 12 1', rotation: '0 -120 out, 12 0' },
    )
    .part('rim', 'rim', { parent: 'at' }, { alpha: '0 0 out, 4 1', scale: '0 0.3 out, 9 1.1 inOut, 12 1' })
    .part('glow', 'glow', { parent: 'at', blend: 'add', alpha: 0.5 }, { alpha: '0 0 out, 6 1 inOut, 12 0.5' })
  // The sign turns just far enough to look as it did, so the leap back from frame 24 to 0 is not
  // seen: 30 degrees for twelve parts. An angle of 0 adds no rotation at all, and 360 is left out
  // because a whole turn in 24 frames would be a spin.
  const turn = TURNS[sect]
  // Each move belongs to the animation opened last, so the calls cannot be put in another order
  // freely.
  figure
    .animation('2', 24)
    .move('sign', {
      ...(turn && turn < 90 && { rotation: `0 0, 24 ${turn}` }),
      alpha: '0 1 inOut, 12 0.8 inOut, 24 1',
    })
    .move('rim', { alpha: '0 0.9 inOut, 12 0.6 inOut, 24 0.9' })
    .move('glow', { alpha: '0 0.5 inOut, 12 0.8 inOut, 24 0.5' })
  // The flare ends with the rim at 0.9 and the glow at 0.5, the values the second animation starts
  // from, so that one can take over again. The sign itself is not moved here.
  return figure
    .animation('3', 12, 1)
    .move('rim', { scale: '0 0.6 out, 10 1.2 in, 12 1', alpha: '0 1, 12 0.9' })
    .move('glow', { alpha: '0 1 in, 12 0.5' })
}

/** The same without a beginning. */
export function sign(recipe: MovieRecipe): Figure {
  const { sect = 1, size = 380 } = recipe
  const style = STYLES[sect]
  return stage(new Figure(24), feet, 0.4)
    .picture('sign', size, size, SIGNS[sect](size / 2, style), 1.5)
    .picture('glow', size, size, glow(size / 2, style.light, 0.8), 4)
    .part('sign', 'sign', { parent: 'at' }, { rotation: `0 0, 24 ${TURNS[sect] % 360}` })
    .part('glow', 'glow', { parent: 'at', blend: 'add' }, { alpha: '0 0.5 inOut, 12 0.9 inOut, 24 0.5' })
}

/** Upright, as the sign of a sect's strongest blow in its window. */
export function emblem(recipe: MovieRecipe): Figure {
  const { sect = 1, size = 240 } = recipe
  const style = STYLES[sect]
  // Over 120 frames there is time for a whole turn, and after 360 degrees any sign is back where
  // it was. That is why TURNS is not needed here.
  return new Figure(120)
    .picture('sign', size, size, SIGNS[sect](size / 2, style), 1.25)
    .picture('glow', size * 1.3, size * 1.3, glow(size * 0.62, style.light, 0.8), 4)
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.4 inOut, 60 0.8 inOut, 120 0.4' })
    .part('sign', 'sign', {}, { rotation: '0 0, 120 360' })
}

const WIDTH = 750
const HEIGHT = 1334
/** Drawn at a quarter: there is nothing sharp in them. */
const FAR = 4

/** Colour along the rims, the middle left clear for those who fight. */
const veil =
  (top: string, foot: string, paint?: (pen: Pen) => void): Mark =>
  (pen) => {
    // Marks are drawn around the middle of their picture. The shift moves the origin to the upper
    // left corner, so veil and whatever paint adds can count from 0 to WIDTH and HEIGHT.
    pen.save()
    pen.translate(-WIDTH / 2, -HEIGHT / 2)
    paint?.(pen)
    // Painted after the scenery, so the colour also lies over that. It fades out by 0.3 of the
    // height, about y 400, and comes back from 0.74, about y 987; between the two the middle stays
    // clear. The clear stops keep their hue, so no grey creeps into the fade.
    pen.fillStyle = ramp(
      pen,
      0,
      0,
      0,
      HEIGHT,
      [0, faint(top, 0.56)],
      [0.3, faint(top, 0)],
      [0.74, faint(foot, 0)],
      [1, faint(foot, 0.66)],
    )
    pen.fillRect(0, 0, WIDTH, HEIGHT)
    // Centred on the side rims themselves, so the inner half of each patch is what shows.
    for (const x of [0, WIDTH]) soft(pen, x, HEIGHT / 2, 1, top, 0.5, 170, HEIGHT * 0.6)
    pen.restore()
  }

/**
 * One entry describes a whole backdrop. veil is painted once as a still picture, piece makes the
 * mark that is repeated, and the rest goes to flow as it stands. way gives a place measured from
 * the middle of the screen for a time t and the number of the piece.
 */
interface Weather {
  veil: Mark
  piece(style: Style): Mark
  count: number
  add?: boolean
  turn?: number
  size?: [number, number]
  way(t: number, i: number): [x: number, y: number]
}

/**
 * Gives each piece a fixed place across the spread, mixed enough to hide the order. With a spread
 * of 760, piece 0 stands at -380, piece 1 at 175 and piece 2 at -30. No two of the first hundred
 * share a place, as 73 and 100 have no common divisor.
 */
const lane = (i: number, spread: number) => (((i * 73) % 100) / 100 - 0.5) * spread
/**
 * Returns a painter for veil's last parameter. It counts from the upper left corner, which holds
 * because veil has moved the pen before calling it.
 */
const bands = (colour: string) => (pen: Pen) =>
  blotches(pen, 0, 0, WIDTH, HEIGHT, colour, { opacity: 0.5, seed: 5, wide: 4, high: 0.5, cover: -0.05 })

const WEATHERS: Weather[] = [
  {
    veil: veil('#f0c878', '#8a3a1c'),
    piece: () => spark(12, '#ffe6a0'),
    count: 14,
    add: true,
    // The way begins at 700 and ends at -700, past the half height of 667 by more than half a
    // piece, so sparks come and go out of sight.
    way: (t, i) => [lane(i, 760), 700 - t * 1400],
  },
  // a temple at dusk: dust falls through the light
  {
    veil: veil('#e8923c', '#5a2410', (pen) => {
      for (const x of [180, 420, 640]) soft(pen, x, 520, 1, '#ffd98a', 0.3, 70, 760, 0.2)
    }),
    piece: () => glow(12, '#ffd98a'),
    count: 16,
    add: true,
    way: (t, i) => [lane(i, 760) + Math.sin(t * 5 + i) * 22, t * 1400 - 700],
  },
  // mist in bands
  {
    veil: veil('#bfe6dc', '#2f5a58', bands('#eefaf4')),
    piece: () => dust(420, 90, '#eefaf4', 4),
    count: 7,
    // Here the lanes are heights and the mist moves sideways. A band 420 wide is out of sight at
    // 650, since its near edge is then at 440 and the screen ends at 375.
    way: (t, i) => [t * 1300 - 650, lane(i, 1200)],
  },
  // driving snow, petals in it
  {
    veil: veil('#f3c6d2', '#7a3a52'),
    piece: ({ piece }) => piece(12),
    count: 22,
    turn: 500,
    // Everything drifts 900 to the left while it falls 1400, which gives the slant; the lane
    // spreads the starting points by 350 to each side.
    way: (t, i) => [420 - t * 900 + lane(i, 700), t * 1400 - 700],
  },
  // a storm of dust
  {
    veil: veil('#c98a4a', '#4a2a12', bands('#d9a868')),
    piece: () => dust(340, 130, '#d9a868', 7),
    count: 9,
    way: (t, i) => [t * 1500 - 750, lane(i, 1240)],
  },
  // northern lights, and flakes
  {
    veil: veil('#4aa0d8', '#12304f', (pen) => {
      const chance = random(4)
      // Strokes 24 apart from -20 to 772 cover the full width and overlap at a width of 30, which
      // makes a curtain of them. Every third is bluish, the others green.
      for (let i = 0; i < 34; i++) {
        const x = i * 24 - 20
        ink(
          pen,
          [x, 40 + chance() * 70, x + 20, 200, x + 34, 330 + chance() * 90],
          30,
          faint(i % 3 ? '#7ff0c8' : '#9fd0ff', 0.22),
        )
      }
    }),
    piece: ({ light }) => frost(13, light),
    count: 18,
    turn: 200,
    way: (t, i) => [lane(i, 780) + Math.sin(t * 6 + i) * 30, t * 1400 - 700],
  },
  // night, and sparks in it
  {
    veil: veil('#2a1250', '#0c0618'),
    piece: ({ light }) => spark(14, light),
    count: 18,
    add: true,
    way: (t, i) => [lane(i, 760) + Math.sin(t * 4 + i) * 40, 700 - t * 1300],
  },
]

/** Fills the screen while an art lasts. "2" is for a second one above the first: rays that sweep. */
export function backdrop(recipe: MovieRecipe): Figure {
  const { sect = 1 } = recipe
  const style = STYLES[sect]
  const weather = WEATHERS[sect]
  const pieces = weather.piece(style)
  // These two have dust clouds of 420 by 90 and 340 by 130 as pieces, which need the picture of
  // 440 by 140 and are soft enough for the coarse factor. The others fit into 32 by 32 and are
  // drawn sharp. A weather that moves in the list must be moved here too.
  const large = sect === 2 || sect === 4
  const figure = stage(new Figure(48))
    .picture('veil', WIDTH, HEIGHT, weather.veil, FAR)
    .picture('piece', large ? 440 : 32, large ? 140 : 32, pieces, large ? FAR : 1)
    .part('veil', 'veil', { parent: 'at', alpha: 0 }, { alpha: '0 1 inOut, 24 0.86 inOut, 48 1' })
  // The spread comes second, so a weather could override the length; as Weather has no frames, the
  // 48 stands and agrees with the figure.
  flow(figure, 'piece', { frames: 48, ...weather })
  // The ray is part of the figure from the start but has no strength in the first animation. Its
  // round glow is squeezed to 240 across, then tilted by 30 degrees and stretched so that it spans
  // the screen.
  figure
    .picture(
      'ray',
      240,
      HEIGHT,
      (pen) => {
        pen.scale(240 / HEIGHT, 1)
        glow(HEIGHT / 2, style.light, 0.7)(pen)
      },
      FAR,
    )
    .part('ray', 'ray', { parent: 'at', blend: 'add', alpha: 0, rotation: 30, scaleY: 1.4 })
    .animation('2', 48)
  // The ray has faded to 0 at both ends of its way, so its leap from 420 back to -420 is not seen
  // when the sweep repeats. The second animation moves nothing else.
  return figure.move('ray', { alpha: '0 0 inOut, 24 0.6 inOut, 48 0', x: '0 -420, 48 420' })
}
