/*
 * Builds a looping walk on the spot from a few small pictures hung on a hip that bobs. The recipe
 * sets only the size; swing turns a reach and a delay into rotation keys, and the two legs, like
 * the two arms, share one reach but run half a round apart. Leg and arm are each drawn once and
 * placed twice. The drawing functions work around 0, 0 in the middle of their picture, so moving
 * an outline also shifts it against its pivot.
 */
import type { Key } from '../../../engine/movie/format'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { COLOURS } from '../palette'
import type { MovieRecipe } from '../recipes'

/**
 * The hip's keys spell out frames 0 to 20 by hand and have to change along with this number.
 */
const FRAMES = 20

/** There and back once per round; `shift` is the part of a round by which it runs late. */
const swing = (reach: number, shift = 0): Key[] => {
  // Nine keys, 2.5 frames apart. With reach 30 and no shift they give 0 at frame 0, 30 at 5, 0 at
  // 10 and -30 at 15; a shift of 0.5 makes it -30 at 5. First and last key are one whole wave
  // apart, so the loop closes without a jump.
  const keys: Key[] = []
  for (let i = 0; i <= 8; i++) keys.push([(i / 8) * FRAMES, Math.sin((i / 8 - shift) * Math.PI * 2) * reach])
  return keys
}

/**
 * A wanderer in a straw hat, a sword on his back, walking on the spot. His feet stand on 0, so a bar's edge or a road
 * can carry him.
 */
export function walker(recipe: MovieRecipe): Figure {
  const scale = (recipe.size ?? 70) / 100
  const ink = COLOURS.ink
  const cloth = '#3b332c'
  // The leg picture is 46 high with its pivot 0.06 down, at about -20. The sole at 21 is thus 41
  // below a hip at -42, which brings the foot to 0.
  return new Figure(FRAMES)
    .picture('leg', 22, 46, (pen) => leg(pen, ink))
    .picture('body', 50, 62, (pen) => robe(pen, cloth))
    .picture('arm', 16, 36, (pen) => sleeve(pen, ink))
    .picture('head', 56, 36, head)
    .picture('sword', 12, 74, sword)
    .picture('scarf', 46, 18, scarf)
    .part('figure', null, { scale })
    .part(
      'hip',
      null,
      { parent: 'figure', y: -42 },
      {
        y: '0 0 inOut, 5 -3 inOut, 10 0 inOut, 15 -3 inOut, 20 0',
      },
    )
    .part('sword', 'sword', { parent: 'hip', x: -9, y: -30, rotation: 34 }, { rotation: swing(3, 0.1) })
    .part('farArm', 'arm', { parent: 'hip', x: 3, y: -36, pivot: [0.5, 0.08] }, { rotation: swing(26) })
    .part('farLeg', 'leg', { parent: 'hip', x: 1, pivot: [0.4, 0.06] }, { rotation: swing(30, 0.5) })
    .part('leg', 'leg', { parent: 'hip', x: -1, pivot: [0.4, 0.06] }, { rotation: swing(30) })
    .part('scarf', 'scarf', { parent: 'hip', x: -3, y: -45, pivot: [1, 0.4] }, { rotation: swing(12, 0.25) })
    .part('body', 'body', { parent: 'hip', y: -20, rotation: 4 })
    .part('arm', 'arm', { parent: 'hip', x: -2, y: -37, pivot: [0.5, 0.08] }, { rotation: swing(26, 0.5) })
    .part('head', 'head', { parent: 'hip', x: 4, y: -57 }, { rotation: swing(2, 0.2) })
}

function leg(pen: Pen, colour: string): void {
  pen.beginPath()
  pen.moveTo(-7, -22)
  pen.lineTo(4, -22)
  pen.quadraticCurveTo(5, -2, 1, 14)
  pen.quadraticCurveTo(8, 16, 10, 21)
  pen.lineTo(-5, 21)
  pen.quadraticCurveTo(-4, 0, -7, -22)
  pen.fillStyle = colour
  pen.fill()
}

function robe(pen: Pen, colour: string): void {
  pen.beginPath()
  pen.moveTo(-9, -29)
  pen.quadraticCurveTo(0, -33, 9, -28)
  pen.quadraticCurveTo(13, -8, 11, 2)
  pen.quadraticCurveTo(17, 18, 19, 29)
  pen.quadraticCurveTo(2, 24, -22, 30)
  pen.quadraticCurveTo(-13, 10, -11, 0)
  pen.closePath()
  pen.fillStyle = colour
  pen.fill()
  pen.strokeStyle = COLOURS.seal
  pen.lineWidth = 4
  pen.beginPath()
  pen.moveTo(-11, 0)
  pen.quadraticCurveTo(0, 4, 11, 1)
  pen.stroke()
  pen.strokeStyle = 'rgba(240,226,196,.5)'
  pen.lineWidth = 1.4
  // The second moveTo starts a separate line in the same path, so one stroke paints both folds.
  pen.beginPath()
  pen.moveTo(-3, -29)
  pen.quadraticCurveTo(5, -18, 8, -3)
  pen.moveTo(4, 6)
  pen.quadraticCurveTo(7, 16, 6, 26)
  pen.stroke()
}

function sleeve(pen: Pen, colour: string): void {
  pen.beginPath()
  pen.moveTo(-4, -17)
  pen.lineTo(4, -17)
  pen.quadraticCurveTo(6, 0, 7, 12)
  pen.lineTo(-6, 13)
  pen.closePath()
  pen.fillStyle = colour
  pen.fill()
  pen.fillStyle = '#e5c39a'
  pen.beginPath()
  // 7 radians is just over a full turn, so the arc comes out as a whole circle.
  pen.arc(1, 14, 3, 0, 7)
  pen.fill()
}

function head(pen: Pen): void {
  pen.fillStyle = '#e5c39a'
  pen.beginPath()
  pen.arc(1, 7, 8, 0, 7)
  pen.fill()
  pen.fillStyle = COLOURS.ink
  pen.fillRect(-8, 3, 7, 9)
  pen.beginPath()
  pen.moveTo(-27, 5)
  pen.quadraticCurveTo(-8, -8, 1, -17)
  pen.quadraticCurveTo(10, -8, 27, 5)
  pen.quadraticCurveTo(0, 0, -27, 5)
  pen.fillStyle = '#c99b52'
  pen.fill()
  // The hat's path is still current after fill, so stroke runs along the same edge.
  pen.strokeStyle = '#6d4a1e'
  pen.lineWidth = 1.3
  pen.stroke()
  for (const x of [-13, 0, 13]) {
    pen.beginPath()
    pen.moveTo(1, -16)
    pen.lineTo(x, 2)
    pen.stroke()
  }
}

function sword(pen: Pen): void {
  pen.fillStyle = '#5a2418'
  pen.fillRect(-2.5, -14, 5, 50)
  pen.fillStyle = COLOURS.goldLight
  pen.fillRect(-6, -17, 12, 3.5)
  pen.fillRect(-3, 33, 6, 3)
  pen.fillStyle = COLOURS.ink
  pen.fillRect(-2, -34, 4, 17)
  pen.fillStyle = COLOURS.seal
  pen.fillRect(-3, -36, 6, 3)
}

function scarf(pen: Pen): void {
  // The straight end at the right lies on the pivot, and the notched end at the left swings.
  pen.beginPath()
  pen.moveTo(22, -4)
  pen.quadraticCurveTo(4, -10, -22, -2)
  pen.quadraticCurveTo(-8, 1, -16, 8)
  pen.quadraticCurveTo(6, 2, 22, 3)
  pen.closePath()
  pen.fillStyle = COLOURS.seal
  pen.fill()
}
