/*
 * Paints hands, portraits, an anvil and a rock, and sets them moving as figures. Small painters
 * draw in fixed units of their own, and the figure functions shift and scale the pen before
 * calling them. The x and y of a track are offsets from the place its part was given, and parts
 * added later lie over earlier ones. Several tracks meet on the same frames, such as a blow, a tap
 * or a cut, and only their numbers hold them together.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow, spark, wave, wholeCrescent } from '../marks/light'
import { type Look, readLook } from '../people/look'
import { portrait } from '../people/portrait'
import type { MovieRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { flash, light, scatter } from './motion'

/** A hand whose fingertip is at 0, 0, reaching in from the lower right. */
function hand(pen: Pen): void {
  // The hand is drawn upright below its fingertip and then turned about 36 degrees around 0, 0, so
  // the tip stays put while the sleeve swings to the lower right. The patches overlap, so their
  // order matters: the finger covers the palm, and the thumb and cuff come after both.
  pen.rotate(-0.62)
  const skin = ramp(pen, -20, 0, 30, 0, '#fff0dc', '#f6d3ac', '#d99f72')
  patch(pen, '-18 106, -20 62, -14 48, 12 45, 27 51, 31 66, 28 88, 24 106', skin, 2.6)
  patch(pen, '-8 60, -8 12, -6 3, 0 0, 6 3, 8 12, 9 58', skin, 2.6)
  ink(pen, '-3 6, 0 3.4, 3 6', 2, '#b87a50')
  for (const line of ['9 47, 12 60, 9 70', '19 49, 21 61, 18 71', '28 55, 28 64, 25 72'])
    ink(pen, line, 2.4, INK)
  patch(pen, '-18 64, -26 74, -20 86, -2 84, 12 76, 10 70, -4 74, -12 72', skin, 2.4)
  polygon(pen, '-24 98, 30 98, 32 110, -26 110', '#f6ecd8', 2.4)
  patch(pen, '-28 109, 34 109, 46 142, -42 142', ramp(pen, -30, 0, 40, 0, '#c84b30', '#86210f'), 2.6)
  ink(pen, '-27 114, 35 114', 2.4, '#ecd08a', EVEN)
}

/** Points at what to touch next, which lies at 0, 0. */
export function finger(recipe: MovieRecipe): Figure {
  const colour = light(recipe)
  const figure = new Figure(30)
    .picture('ring', 120, 120, wave(58, colour, '#5a2c06', 0.1), 1.25)
    .picture('glow', 130, 130, glow(60, colour), 3)
    .picture('hand', 134, 134, (pen) => {
      // The hand hangs far to the lower right of its tip, so the tip is moved to the upper left of
      // the picture to make it fit. The part below stands at 49, 60, which brings the tip back to
      // 3, 3 when its track is at 0.
      pen.translate(-46, -57)
      pen.scale(0.7, 0.7)
      hand(pen)
    })
  // Two rings spread from the tap: the first runs from frame 8 to 24, the second from 14 to 29.
  // The hand is fully in from frame 9 to 14, so the first starts as it touches and the second as
  // it draws back.
  for (const i of [0, 1])
    figure.part(
      `ring${i}`,
      'ring',
      { alpha: 0 },
      { scale: `${8 + i * 6} 0.2 out, ${24 + i * 5} 1`, alpha: flash(8 + i * 6, 10 + i * 6, 24 + i * 5) },
    )
  return figure
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.1 inOut, 9 0.4 inOut, 30 0.1' })
    .part(
      'hand',
      'hand',
      { x: 49, y: 60 },
      { x: '0 12 inOut, 9 0 inOut, 14 0 inOut, 30 12', y: '0 15 inOut, 9 0 inOut, 14 0 inOut, 30 15' },
    )
}

/** Somebody who looks at the player: breathes and blinks. */
export function somebody(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 340
  const [wide, tall] = [size * 1.24, size * 1.12]
  const look = readLook(recipe.look ?? '', 7)
  const paint = (look: Look) => (pen: Pen) => {
    // The shift comes before the scale, so it counts in the picture's own units; the portrait
    // itself is drawn in units of 510. At a size of 340 the pen moves by -17 and about -48 and
    // then scales by two thirds.
    pen.translate(-size * 0.05, -tall / 2 + size * 0.42)
    pen.scale(size / 510, size / 510)
    portrait(pen, look, 'bust')
  }
  // Two portraits that differ only in the eye take turns: the shut one shows from frame 84 to 88,
  // and stepped keys swap them at once. Both hang on 'body', a part without a picture that carries
  // the breathing, so the face doesn't shift when it blinks.
  return new Figure(120)
    .picture('open', wide, tall, paint(look), 1.25)
    .picture('shut', wide, tall, paint({ ...look, eye: 6 }), 1.25)
    .part(
      'body',
      null,
      {},
      { scaleY: '0 1 inOut, 60 1.012 inOut, 120 1', y: '0 0 inOut, 60 -2 inOut, 120 0' },
    )
    .part('open', 'open', { parent: 'body' }, { alpha: '0 1 step, 84 0 step, 88 1' })
    .part('shut', 'shut', { parent: 'body', alpha: 0 }, { alpha: '0 0 step, 84 1 step, 88 0' })
}

const anvil = (pen: Pen) => {
  soft(pen, 0, 62, 1, '#1a100a', 0.6, 110, 14)
  // One ramp from top to bottom serves the foot, the block and the horn, so that they read as a
  // single piece of iron.
  const iron = ramp(pen, 0, -30, 0, 60, '#8d959c', '#4a5058', '#22262c')
  polygon(pen, '-46 60, 46 60, 34 34, 24 10, -24 10, -34 34', iron, 3)
  polygon(pen, '-70 -14, 62 -14, 58 12, -30 12, -52 4', iron, 3)
  patch(pen, '-70 -14, -104 -10, -84 0, -52 6', iron, 3)
  ink(pen, '-66 -11, 58 -11', 3, 'rgba(255,255,255,.55)', EVEN)
}

/** Iron on an anvil: in "1" it glows and waits, in "2" the hammer falls on it. */
export function smithy(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 300
  // Everything is laid out for a size of 300, and k carries it to the size asked for. Places and
  // offsets of parts need it as well as the drawings, or the hammer would miss the blade at other
  // sizes.
  const k = size / 300
  const figure = new Figure(60)
    .picture('anvil', 230 * k, 160 * k, (pen) => {
      pen.scale(k, k)
      anvil(pen)
    })
    .picture('blade', 230 * k, 60 * k, (pen) => {
      pen.scale(k, k)
      soft(pen, 0, 0, 1, '#ff8a3c', 0.9, 110, 26)
      polygon(
        pen,
        '-96 0, -80 -9, 66 -9, 66 9, -80 9',
        ramp(pen, 0, -9, 0, 9, '#fff6c4', '#ffb03c', '#e0481c'),
        2.4,
      )
      ink(pen, '66 0, 104 0', 9, '#4a2c1c', EVEN)
    })
    .picture('hammer', 170 * k, 120 * k, (pen) => {
      pen.scale(k, k)
      ink(pen, '-54 18, 80 -22', 11, INK, EVEN)
      ink(pen, '-54 18, 80 -22', 7, '#a9713f', EVEN)
      // The handle slopes by about 0.29 radians, so the pen is turned by as much to set the head
      // square on it.
      pen.rotate(-0.29)
      polygon(
        pen,
        '-78 -22, -46 -22, -46 40, -78 40',
        ramp(pen, -80, 0, -44, 0, '#b5bcc2', '#5a626a', '#2a2f35'),
        3,
      )
    })
    .picture('glow', 260 * k, 180 * k, glow(86 * k, '#ffab4a'), 4)
    .picture('spark', 30, 30, spark(13, '#ffd08a'))
    .part('anvil', 'anvil', { y: 40 * k })
    .part('blade', 'blade', { y: 14 * k }, { alpha: '0 0.9 inOut, 30 1 inOut, 60 0.9' })
    .part('glow', 'glow', { y: 14 * k, blend: 'add' }, { alpha: '0 0.25 inOut, 30 0.5 inOut, 60 0.25' })
    .part(
      'hammer',
      'hammer',
      { x: 62 * k, y: -44 * k, pivot: [0.9, 0.3] },
      { rotation: '0 24 inOut, 30 20 inOut, 60 24' },
    )
  // The sparks join the figure hidden, before animation "2" is opened, because the moves below
  // refer to them by name.
  for (let i = 0; i < 10; i++) figure.part(`spark${i}`, 'spark', { blend: 'add', alpha: 0 })
  figure.animation('2', 40, 1)
  // The frames on which the hammer lands. Only the anvil and the sparks read this list; the hammer
  // and the glow have 7, 18 and 30 written into their own tracks, so a changed blow has to be
  // changed there too. The hammer turns around the end of its handle: 46 degrees is raised, -6 is
  // down.
  const blows = [7, 18, 30]
  figure
    .move('hammer', {
      rotation: `0 24 out, 4 46 in, 7 -6 out, 14 44 in, 18 -6 out, 25 50 in, 30 -8 out, 40 24`,
    })
    .move('glow', { alpha: `0 0.3 in, 7 1 out, 14 0.4 in, 18 1 out, 25 0.4 in, 30 1 in, 40 0.3` })
    .move('anvil', { y: blows.map((at) => `${at} 0 out, ${at + 1} 4 out, ${at + 4} 0`).join(', ') })
  for (let i = 0; i < 10; i++) {
    // The angles run from about 194 to 346 degrees, which is the upper half since y grows
    // downwards, so the sparks fan up and outwards. The blows share them in turn: sparks 0, 3, 6
    // and 9 fly at frame 7, the other two blows get three each. The last ones are gone at frame
    // 39, within the 40 of the animation.
    const angle = Math.PI * (1.08 + (i / 9) * 0.84)
    const from = blows[i % 3]
    figure.move(`spark${i}`, {
      x: `${from} ${-30 * k} out, ${from + 9} ${Math.cos(angle) * 130 * k - 30 * k}`,
      y: `${from} ${4 * k} out, ${from + 9} ${Math.sin(angle) * 110 * k}`,
      alpha: flash(from, from + 1, from + 9),
    })
  }
  return figure
}

/** A master who teaches: "1" he stands and breathes, "2" his strength breaks out. */
export function master(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 560
  const colour = light(recipe)
  return new Figure(96)
    .picture('aura', size, size, glow(size * 0.46, colour), 4)
    .picture('ring', size * 0.8, size * 0.8, wave(size * 0.4, colour, '#3a2410', 0.08), 2)
    .picture(
      'body',
      size * 0.56,
      size,
      (pen) => {
        // The whole figure is drawn in units of 1300, with its origin 172 below the top edge of
        // the picture. At a size of 560 the pen moves up by about 206.
        pen.translate(0, -size / 2 + (172 * size) / 1300)
        pen.scale(size / 1300, size / 1300)
        portrait(pen, readLook(recipe.look ?? 'man old white paper long calm', 5), 'whole')
      },
      1.25,
    )
    .part(
      'aura',
      'aura',
      { blend: 'add' },
      { alpha: '0 0.25 inOut, 48 0.5 inOut, 96 0.25', scale: '0 0.9 inOut, 48 1 inOut, 96 0.9' },
    )
    .part('ring', 'ring', { alpha: 0 })
    .part('body', 'body', { pivot: [0.5, 1], y: size / 2 }, { scaleY: '0 1 inOut, 48 1.012 inOut, 96 1' })
    .animation('2', 26, 1)
    .move('body', { scaleY: '0 1 out, 4 0.97 out, 8 1.04 inOut, 14 1', y: '4 0 out, 8 -14 in, 14 0' })
    .move('aura', { alpha: '0 0.4 out, 8 1 in, 26 0.3', scale: '0 0.8 out, 12 1.25 inOut, 26 0.9' })
    .move('ring', { alpha: flash(4, 7, 24), scale: '4 0.2 out, 20 1.3', rotation: '4 0, 24 40' })
}

/** A weapon meets the testing stone: a cut, and what flies off it. */
export function trial(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 520
  const colour = light(recipe)
  // The crescent brings its own height along with its painter, and the spread hands both to
  // `picture`.
  const figure = new Figure(34, 1)
    .picture('cut', size, ...wholeCrescent(size * 0.94, size * 0.1, colour, '#1d1512'), 1.25)
    .picture('glow', size, size, glow(size / 2, colour), 4)
    .picture('spark', 40, 40, spark(18, colour))
  // The cuts start at frames 4, 11 and 18 and last 10 frames each, so one is still fading when the
  // next begins. The glow peaks at 20 together with the third cut, and the sparks fly from 18.
  for (const [i, angle] of [-58, 52, -8].entries()) {
    const from = 4 + i * 7
    figure.part(
      `cut${i}`,
      'cut',
      { rotation: angle, alpha: 0 },
      { alpha: flash(from, from + 2, from + 10), scaleX: `${from} 0.2 out, ${from + 5} 1.1` },
    )
  }
  figure.part(
    'glow',
    'glow',
    { blend: 'add', alpha: 0 },
    { alpha: flash(17, 20, 34), scale: '17 0.4 out, 30 1.2' },
  )
  scatter(figure, 12, 18, 33, size * 0.5, 'spark')
  return figure
}

/** A sword in a rock resists, and comes free. */
export function drawnFree(recipe: MovieRecipe): Figure {
  // Three tugs lift the sword by 5, 12 and 20, sinking back after the first two, and from frame 26
  // it shoots up to 150. Its full turn ends at 360 degrees, pointing as before. The rock is added
  // last so that it hides the blade stuck in it, and it shakes along with the tugs.
  return new Figure(60, 1)
    .picture('glow', 420, 420, glow(200, '#ffd47a'), 4)
    .picture('sword', 130, 330, (pen) => {
      // Its point down.
      pen.rotate(Math.PI * 0.75)
      paintThing(pen, 'sword', 0, 0, 250, recipe)
    })
    .picture('rock', 260, 130, (pen) => {
      // The shadow goes down first and the dark slit last, on top of the stone where the blade
      // goes in.
      soft(pen, 0, 52, 1, '#120c08', 0.6, 124, 12)
      const stone = ramp(pen, -80, -40, 90, 60, '#a9a69a', '#6a6a64', '#34332f')
      patch(pen, '-112 54, -92 4, -44 -34, 10 -44, 62 -24, 104 18, 116 54', stone, 3.4)
      for (const line of ['-40 -30, -54 8, -46 48', '24 -40, 38 0, 30 46', '70 -16, 78 20, 70 50'])
        ink(pen, line, 3, 'rgba(30,26,22,.55)')
      dot(pen, 2, -38, 9, '#1a1512')
    })
    .part(
      'glow',
      'glow',
      { blend: 'add', alpha: 0, y: -60 },
      { alpha: '0 0, 26 0.3 out, 34 1 inOut, 60 0.8' },
    )
    .part(
      'sword',
      'sword',
      { y: -52 },
      {
        y: '0 0, 6 -5, 10 2, 16 -12, 20 -4, 26 -20 out, 34 -150 inOut, 60 -140',
        rotation: '0 0, 6 2, 10 -2, 16 3, 20 -3, 26 0, 34 0 out, 50 360',
      },
    )
    .part('rock', 'rock', { y: 94 }, { x: '6 0, 8 2, 10 -2, 12 0, 16 3, 18 -3, 20 0, 28 2, 30 -2, 34 0' })
}
