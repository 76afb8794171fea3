/*
 * Builds the wide scenes that announce something: clouds parting, fighters arriving or facing each
 * other, a fall, a fight's end, a captive's ropes. Most of them lay down a band or a glow and time
 * the other parts against one another by frame number, so moving one beat means moving those that
 * answer it. Where the game shows a fighter, the part carries the blank picture 'nobody' and
 * supplies place, scale, motion and fading under a fixed slot name. Some fighters go through
 * guest, which turns the point they stand at into their upper left corner.
 */
import { ink, soft } from '../brush/ink'
import { stroke } from '../brush/strokes'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { cloud } from '../land/clouds'
import { glow, rays, spark, wholeCrescent } from '../marks/light'
import { petal } from '../marks/pieces'
import type { MovieRecipe } from '../recipes'

/**
 * Bands are drawn for this width, and the long cuts of light take it as their picture's width.
 */
const WIDTH = 750

/** Where the game puts a fighter or a picture of its own. Fighters are 276 × 334, placed by their upper left corner. */
const guest = (
  figure: Figure,
  name: string,
  x: number,
  y: number,
  scale: number,
  moves: Parameters<Figure['part']>[3],
) => figure.part(name, 'nobody', { x: x - 138 * scale, y: y - 155 * scale, scale }, moves)

/**
 * Returns a painter, so a call can sit directly in a picture's definition. The stroke runs from
 * -395 to 415, while the pictures that use it are 790 wide, from -395 to 395: it starts at the
 * left edge and passes the right one.
 */
const band =
  (height: number, colour: string, seed: number) =>
  (pen: Pen): void => {
    stroke(pen, -WIDTH / 2 - 20, -height / 2, WIDTH + 60, height, colour, seed, { dry: 0.16 })
  }

/** Clouds part before a place's name, and are gone to both sides as long as it is read. */
export function arrival(): Figure {
  const look = { fill: '#fffaf0', shade: '#cfd6cc', line: '#8f9f9c', count: 6, heads: 1.4 }
  const figure = new Figure(36, 1)
    .picture('left', 460, 190, (pen) => cloud(pen, 0, 50, 400, 90, 4, look), 1.5)
    .picture('right', 460, 190, (pen) => cloud(pen, 0, 50, 400, 84, 9, look), 1.5)
  // Two pictures make four clouds. The sign of way decides the side: with -230 a cloud is 230 to
  // the left at frame 15 and 299 at frame 36. The fades begin at 22, 24, 26 and 28, so the clouds
  // thin out one after another and are gone together at 36.
  for (const [i, [picture, x, y, way]] of (
    [
      ['left', -130, -36, -230],
      ['right', 140, 34, 230],
      ['left', -50, 44, -290],
      ['right', 50, -30, 300],
    ] as const
  ).entries())
    figure.part(
      `cloud${i}`,
      picture,
      { x, y },
      {
        x: `0 0 in, 3 0 inOut, 15 ${way}, 36 ${way * 1.3}`,
        alpha: `0 0 out, 3 1, ${22 + i * 2} 1 in, 36 0`,
      },
    )
  return figure
}

/** A great fighter arrives: his sect's sign in the slot "bg_1", himself in "shoutu". */
export function coming(): Figure {
  // The painter of 'nobody' does nothing. The parts bg_1 and shoutu need some picture, but what
  // they really hold is the motion for what the game puts there. Their names are what the game
  // looks for, so they must not change.
  const figure = new Figure(66, 1)
    .picture('nobody', 2, 2, () => {})
    .picture('band', WIDTH + 40, 210, band(190, '#16100e', 9), 1.5)
    .picture('cut', 560, ...wholeCrescent(540, 46, '#ffc23c', '#2a1206'), 1.5)
    .picture('petal', 26, 20, petal(11, '#d8492b'))
    .picture('glow', 320, 320, glow(160, '#ffb45a'), 4)
    .part('band', 'band', {}, { scaleX: '0 0.05 out, 8 1', alpha: '0 0.6, 4 0.94, 58 0.94 in, 66 0' })
    .part(
      'bg_1',
      'nobody',
      { x: 96 },
      { alpha: '0 0, 8 0 out, 13 1, 58 1 in, 64 0', x: '8 160 out, 16 0, 58 -8 in, 66 200' },
    )
  // With scale 0.86 the corner lands at x -220 - 138 * 0.86, about -339, and y -4 - 155 * 0.86,
  // about -137. The fighter overshoots by 12 at frame 10 and settles at 16.
  guest(figure, 'shoutu', -220, -4, 0.86, {
    x: '0 -340 out, 10 12 inOut, 16 0, 56 0 in, 66 -420',
    alpha: '0 0 out, 5 1, 62 1, 66 0',
  })
  // Remainders stand in for chance, so the result is the same each time. As 5 and 9 share no
  // factor, the nine petals get nine different start frames, from 4 to 12. The step key keeps them
  // unseen until frame 4 instead of letting them fade in from 0, and the last is gone at 58.
  for (let i = 0; i < 9; i++)
    figure.part(
      `petal${i}`,
      'petal',
      { y: ((i * 47) % 100) * 2.1 - 105, alpha: 0 },
      {
        x: `${4 + ((i * 5) % 9)} -420, ${44 + ((i * 7) % 20)} 460`,
        rotation: `0 0, 66 ${i % 2 ? 700 : -560}`,
        alpha: [
          [0, 0, 'step'],
          [4, 1],
          [40 + i, 1],
          [50 + i, 0],
        ],
      },
    )
  // The cut stays hidden by its step key and appears at full strength at frame 6, while the band
  // is still opening, then fades by 18.
  return figure
    .part(
      'cut',
      'cut',
      { rotation: -12, alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [6, 1, 'in'],
          [18, 0],
        ],
        scaleX: '6 0.2 out, 13 1.3',
      },
    )
    .part(
      'glow',
      'glow',
      { x: -220, blend: 'add', alpha: 0 },
      { alpha: '0 0, 8 0 out, 12 1 inOut, 34 0.5 inOut, 58 0.8, 66 0' },
    )
}

/** A master comes to a contest: he himself in the slot "bone1". */
export function challenger(): Figure {
  // The master comes in large, at 1.7, shrinks a little too far to 0.96 and settles at 1, rising
  // 60 as he does. He and the band start to fade together at 50, so neither is left standing
  // alone.
  const figure = new Figure(60, 1)
    .picture('nobody', 2, 2, () => {})
    .picture('band', WIDTH + 40, 420, band(400, '#1c1210', 21), 2)
    .picture('glow', 460, 460, glow(230, '#ff9a4a'), 4)
    .picture('cut', WIDTH, ...wholeCrescent(740, 34, '#ffe2a0', '#3a1c08'), 1.5)
    .part('band', 'band', {}, { scaleX: '0 0.05 out, 8 1', alpha: '0 0.5, 5 0.92, 50 0.92 in, 60 0' })
    .part('glow', 'glow', { blend: 'add', alpha: 0 }, { alpha: '0 0, 8 1 inOut, 30 0.5 inOut, 50 0.8, 60 0' })
    .part(
      'bone1',
      'nobody',
      {},
      { scale: '0 1.7 out, 9 0.96 inOut, 13 1', alpha: '0 0 out, 6 1, 50 1 in, 60 0', y: '0 60 out, 9 0' },
    )
  // The cut flares at frame 7, below the middle, just before the master stops rising at 9.
  return figure.part(
    'cut',
    'cut',
    { rotation: -8, blend: 'add', alpha: 0, y: 190 },
    { scaleX: '7 0.1 out, 14 1.1', alpha: '6 0 step, 7 1, 24 0.7 inOut, 40 0' },
  )
}

/** Two step forward to face each other: the one on the left in the slot "bone", the one on the right in "敌人". */
export function faceOff(): Figure {
  // Nothing here fades out: at frame 30 the bands stand at 0.92, the cut at 0.55 and both fighters
  // in full, so the last frame can be held. The fighters are shown at full size with their corners
  // written out, which is why guest is not used.
  const figure = new Figure(30, 1)
    .picture('nobody', 2, 2, () => {})
    .picture('left', WIDTH + 40, 470, band(440, '#27303c', 12), 2)
    .picture('right', WIDTH + 40, 470, band(440, '#4a1a14', 15), 2)
    .picture('cut', WIDTH, ...wholeCrescent(740, 34, '#ffe2a0', '#3a1c08'), 1.5)
    .part('left', 'left', { y: -250 }, { x: '0 -760 out, 8 0', alpha: '0 0.8 out, 8 0.92' })
    .part('right', 'right', { y: 270 }, { x: '0 760 out, 8 0', alpha: '0 0.8 out, 8 0.92' })
    .part(
      'bone',
      'nobody',
      { x: -390, y: -590 },
      { x: '0 -420 out, 9 12 inOut, 13 0', alpha: '0 0 out, 5 1' },
    )
    .part('敌人', 'nobody', { x: -30, y: -80 }, { x: '0 420 out, 9 -12 inOut, 13 0', alpha: '0 0 out, 5 1' })
  // The step keys hold the cut at nothing until frame 9, the moment when both fighters have run 12
  // too far and begin to settle back.
  return figure.part(
    'cut',
    'cut',
    { rotation: -8, blend: 'add' },
    { scaleX: '0 0 step, 9 0.1 out, 13 1.1', alpha: '0 0 step, 9 1, 20 0.8 inOut, 30 0.55' },
  )
}

/** One fells another: the victor in the slot "zhujue1", the fallen in "zhujue2", who turns grey at the label. */
export function felled(): Figure {
  // The beats depend on each other: the victor lunges from 16 to 19, the cut shows at 17, and at
  // 19 the fallen one starts to recoil and the sparks and glow go off. Shift one and the others
  // have to follow.
  const figure = new Figure(66, 0)
    .picture('nobody', 2, 2, () => {})
    .picture('band', WIDTH + 40, 190, band(170, '#2a0c0a', 3), 1.5)
    .picture('cut', 620, ...wholeCrescent(600, 64, '#ff6a3c', '#1a0604'), 1.5)
    .picture('spark', 34, 34, spark(15, '#ffd08a'))
    .picture('glow', 300, 300, glow(150, '#ff6a3c'), 4)
    .part('band', 'band', {}, { scaleX: '0 0.05 out, 8 1', alpha: '0 0.6, 4 0.94, 58 0.94 in, 66 0' })
  // The fallen one is knocked back 26 and down 8 by frame 22, and returns to only 8 from his
  // place, so that he stays shaken until he slides out at 58.
  guest(figure, 'zhujue2', 190, -2, 0.72, {
    x: '0 320 out, 9 0, 19 0 out, 22 26 inOut, 30 8, 58 8 in, 66 420',
    y: '19 0 out, 22 8 inOut, 30 0',
    alpha: '0 0 out, 5 1, 62 1, 66 0',
  })
  // The lunge covers 70 toward the other fighter in three frames, and the way back takes nine.
  guest(figure, 'zhujue1', -190, -2, 0.86, {
    x: '0 -320 out, 9 0, 16 0 in, 19 70 inOut, 28 0, 58 0 in, 66 -420',
    alpha: '0 0 out, 5 1, 62 1, 66 0',
  })
  figure.part(
    'cut',
    'cut',
    { rotation: -24, x: 60, alpha: 0 },
    {
      alpha: [
        [0, 0, 'step'],
        [17, 1, 'in'],
        [30, 0],
      ],
      scaleX: '17 0.2 out, 22 1.15',
    },
  )
  for (let i = 0; i < 10; i++) {
    // Ten sparks stand 36 degrees apart and fly out on an ellipse, 160 to the sides but 100 up and
    // down. It is centred on x 190, where the fallen one was placed.
    const angle = (i / 10) * Math.PI * 2
    figure.part(
      `spark${i}`,
      'spark',
      { x: 190, blend: 'add', alpha: 0 },
      {
        x: `19 0 out, 36 ${Math.cos(angle) * 160}`,
        y: `19 0 out, 36 ${Math.sin(angle) * 100}`,
        alpha: [
          [0, 0, 'step'],
          [19, 1],
          [28, 1, 'in'],
          [36, 0],
        ],
      },
    )
  }
  // The label comes two frames after the blow at 19 and one before the recoil is at its furthest,
  // so the change of colour falls within the hit.
  return figure
    .part(
      'glow',
      'glow',
      { x: 190, blend: 'add', alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [19, 1, 'in'],
          [34, 0],
        ],
        scale: '19 0.4 out, 34 1.4',
      },
    )
    .label('fallen', 21)
}

/** Behind the word of a fight's end: rays and petals for a victory, falling leaves for a defeat. */
export function outcome(recipe: MovieRecipe): Figure {
  // Only the exact mark 'lost' gives the defeat; another mark, or none, gives the victory.
  const lost = recipe.mark === 'lost'
  const size = recipe.size ?? 620
  const colour = lost ? '#8fa3b0' : '#ffd47a'
  const figure = new Figure(96, 0)
    .picture('petal', 30, 24, petal(13, lost ? '#8a7a5c' : '#e0563a'))
    .picture('rays', size, size, rays(size / 2, colour, 16), 2)
    .picture(
      'glow',
      size,
      size * 0.6,
      (pen) => {
        // The squash makes the round glow fit its low picture: with size 620 the radius of 310
        // becomes 186 upward, half of the picture's height of 372.
        pen.scale(1, 0.6)
        soft(pen, 0, 0, size / 2, colour, lost ? 0.5 : 0.9)
      },
      4,
    )
  for (let i = 0; i < 16; i++) {
    // Position and delay come from remainders, so petals are spread without chance: petal 1 starts
    // at 61 * 6.4 - 320, about 70, and 7 frames late. The greatest delay among the sixteen is 37,
    // so the last petal ends at 91, inside the 96 frames.
    const x = ((i * 61) % 100) * 6.4 - 320
    const late = (i * 7) % 40
    figure.part(
      `petal${i}`,
      'petal',
      { x, y: -190, alpha: 0, scale: 0.6 + (i % 4) * 0.16 },
      {
        y: `${late} 0, ${late + 54} 420`,
        x: `${late} 0 inOut, ${late + 27} ${i % 2 ? 70 : -70} inOut, ${late + 54} 0`,
        rotation: `${late} 0, ${late + 54} ${i % 2 ? 420 : -380}`,
        alpha: [
          [0, 0, 'step'],
          [late, 0],
          [late + 6, 1],
          [late + 44, 1],
          [late + 54, 0],
        ],
      },
    )
  }
  figure.part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.7 inOut, 48 1 inOut, 96 0.7' })
  // A defeat has no rays part, though the picture is defined either way.
  if (!lost) figure.part('rays', 'rays', { blend: 'add', alpha: 0.8 }, { rotation: '0 0, 96 45' })
  return figure
}

/** Ropes fall off a captive. */
export function freed(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 220
  const half = size / 2
  // The turn is in radians, as the canvas takes it, unlike the degrees used for parts. The three
  // strokes go from widest and darkest to thinnest and lightest, each leaving the edge of the one
  // before in sight; in another order the wide one would cover the rest.
  const rope = (turn: number) => (pen: Pen) => {
    pen.rotate(turn)
    for (const [colour, width] of [
      ['#2a1810', 20],
      ['#b98a52', 13],
      ['#ecd09a', 3],
    ] as const)
      ink(pen, [-half, 10, 0, -8, half, 10], width, colour, { from: 0.9, to: 0.9 })
    // Short slanting marks every 17 units make the twist of the rope. At size 220 they start at
    // -98 and stop before 110.
    for (let x = -half + 12; x < half; x += 17)
      ink(pen, [x - 4, 8, x + 5, -10], 3, '#6a4426', { from: 0.9, to: 0.9 })
  }
  const figure = new Figure(20, 1)
  // Pictures and parts share the index, so this list and the list of falls below must stay equally
  // long and in the same order.
  for (const [i, turn] of [-0.5, 0.46, 0].entries())
    figure.picture(`rope${i}`, size, size * 0.8, rope(turn), 1.25)
  figure.picture('glow', size, size, glow(half, '#fff0c4'), 4)
  // One number sets both the sideways drift and the turn in degrees: -130 goes 130 to the left
  // while turning 130 backward. The ropes lift by 8 until frame 4, then drop, and the glow
  // beginning at 3 marks the moment they give way.
  for (const [i, fall] of [-130, 150, 90].entries())
    figure.part(
      `rope${i}`,
      `rope${i}`,
      { y: (i - 1) * 12 },
      {
        x: `4 0 out, 20 ${fall}`,
        y: '0 0, 4 -8 in, 20 210',
        rotation: `4 0, 20 ${fall}`,
        alpha: '0 1, 11 1 in, 20 0',
      },
    )
  return figure.part(
    'glow',
    'glow',
    { blend: 'add', alpha: 0 },
    { alpha: '0 0, 3 0 out, 5 1 in, 16 0', scale: '3 0.4 out, 16 1.4' },
  )
}
