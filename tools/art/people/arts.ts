/*
 * Paints the card picture of a martial art in three layers: a sign in the background, the person,
 * and for some arts a force in front. Each entry of arts describes one art, and practising picks
 * it by number, sets up a square of 104 units and calls the layers in that order. Sign and force
 * share these units, while the person is drawn in much larger ones and scaled down.
 */
import { dot, EVEN, ink, soft } from '../brush/ink'
import { type Point, points } from '../brush/points'
import { ring } from '../brush/strokes'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { duellist, type Pose } from './duellist'
import { readLook } from './look'
import { seated } from './seated'

/** A martial art as its card shows it: who practises it, how, and what it does. Signs fill a square of 104 around 0, 0. */
interface Art {
  look: string
  seed: number
  /** Without one he sits. */
  pose?: Pose
  /** Where the head is, and how far all of him leans. */
  at: [x: number, y: number, lean: number]
  /**
   * Called on its own, without its entry, as force is too, so neither can use `this`.
   */
  sign(pen: Pen): void
  /** Lies before him. */
  force?(pen: Pen): void
}

const GLOW = '#fff2cc'
/**
 * The glow moved six tenths towards white, which gives rgba(255,250,235) with the opacity asked
 * for.
 */
const light = (part: number) => faint(blend(GLOW, '#ffffff', 0.6), part)

function star(pen: Pen, x: number, y: number, r: number): void {
  soft(pen, x, y, r * 3.4, GLOW, 0.9)
  // For r = 3.2 the level ray reaches about 5 to each side and the upright one 6.4, so a star is
  // taller than wide.
  ink(pen, [x - r * 1.6, y, x, y, x + r * 1.6, y], r, '#ffffff', { belly: 0.5 })
  ink(pen, [x, y - r * 2, x, y, x, y + r * 2], r, '#ffffff', { belly: 0.5 })
}

/** By position: attack, defence, breath, palms, steps and hands. */
const arts: Art[] = [
  {
    look: 'man young paper loose shaven stern black bare plain',
    seed: 4,
    pose: { legs: 'lunge', isArmed: true },
    at: [-4, -24, 0],
    sign: (pen) => paintThing(pen, 'taiji', 0, -2, 104),
  },
  {
    look: 'man grown earth knot beard fierce black band plain tan big',
    seed: 22,
    pose: { legs: 'lunge', near: -0.35, far: -0.5 },
    at: [0, -22, 0],
    sign(pen) {
      soft(pen, 0, 0, 50, GLOW, 0.6)
      for (const [radius, line] of [
        [47, 3.6],
        [41, 1.4],
      ] as const) {
        // Seven points for six corners, as the last falls back on the first. Corner 0 is at 0, 43
        // for radius 47, so the hexagon stands on a tip. The first lineTo on an empty path only
        // sets the start.
        pen.beginPath()
        for (let i = 0; i <= 6; i++)
          pen.lineTo(Math.sin((i / 6) * 6.283) * radius, Math.cos((i / 6) * 6.283) * radius - 4)
        pen.strokeStyle = light(0.9)
        pen.lineWidth = line
        pen.stroke()
      }
    },
  },
  {
    look: 'man old sky knot long white dozing bare plain',
    seed: 12,
    at: [-3, -18, 0],
    sign(pen) {
      soft(pen, 0, -12, 52, GLOW, 0.8)
      ring(pen, 0, -12, 40, '#fff8e4', 5, 4)
    },
    force(pen) {
      soft(pen, 0, 30, 15, GLOW, 1)
      dot(pen, 0, 30, 3.6, '#ffffff')
    },
  },
  {
    look: 'man grown night knot beard stern black bare plain',
    seed: 15,
    pose: { legs: 'lunge', near: 0.1, far: -0.2 },
    at: [2, -24, 0],
    sign: (pen) => soft(pen, -30, -6, 40, GLOW, 0.7),
    force(pen) {
      for (const [radius, width] of [
        [10, 5],
        [18, 3.6],
        [26, 2.4],
      ] as const) {
        // An arc of 1.9 radians that bulges to the left, away from him, and is stretched upright
        // by 1.3. The middle point for radius 10 is -39, -15. Wider arcs get thinner lines, so the
        // push fades as it spreads.
        const way = Array.from({ length: 7 }, (_, i) => {
          const angle = (i / 6 - 0.5) * 1.9
          return [-29 - Math.cos(angle) * radius, -15 + Math.sin(angle) * radius * 1.3]
        })
        ink(pen, way.flat(), width, light(1))
      }
    },
  },
  {
    look: 'woman young paper twin smirk black bare plain fair',
    seed: 21,
    pose: { legs: 'leap', near: 0.25, far: 0.1 },
    at: [-4, -28, -0.1],
    sign: (pen) => soft(pen, 0, 10, 46, GLOW, 0.6),
    force(pen) {
      const stars = points('-46 30, -30 22, -14 32, 4 26, 14 38, 36 36, 44 22')
      // Starts at 1 because each line joins a star to the one before it. The stars are painted
      // afterwards and cover the joints.
      for (let i = 1; i < stars.length; i++) ink(pen, [stars[i - 1]!, stars[i]!], 1.6, light(0.9), EVEN)
      for (const [x, y] of stars) star(pen, x, y, 3.2)
    },
  },
  {
    look: 'woman young rose bun calm black bare plain fair',
    seed: 9,
    pose: { legs: 'lunge', near: 0.75, far: 0.7 },
    at: [0, -22, 0],
    sign(pen) {
      soft(pen, 0, -4, 50, GLOW, 0.5)
      for (const flip of [1, -1]) {
        // Turning the sign of both x and y is half a turn around 0, 0 and not a mirror image: -31
        // -38 becomes 31 38, so the two curls chase each other.
        const curl = points('-31 -38, -48 -8, -36 24, -6 36').map(([x, y]): Point => [x * flip, y * flip])
        ink(pen, curl, 8, light(0.9), { belly: 0.4 })
      }
    },
  },
]

/** Somebody who practises the art of a position, cut at the hips by the picture's lower edge. */
export function practising(pen: Pen, width: number, height: number, { part = 1 }: PictureRecipe): void {
  // Parts count from 1, so the order of arts is part of what a recipe means. A number with no
  // entry throws here.
  const { look, seed, pose, at, sign, force } = arts[part - 1]!
  pen.translate(width / 2, height * 0.48)
  // Both directions scale by the width. A picture 208 wide gets scale 2, and its height only
  // decides how much shows above and below.
  pen.scale(width / 104, width / 104)
  pen.lineJoin = 'round'
  sign(pen)
  // Place, lean and the small scale apply to the person alone. Without the matching restore, force
  // would be drawn at about a tenth of its size.
  pen.save()
  pen.translate(at[0], at[1])
  pen.rotate(at[2])
  pen.scale(0.105, 0.105)
  const person = Object.assign(readLook(look, seed), { accent: '#b8361f' })
  if (pose) duellist(pen, person, pose)
  else seated(pen, person)
  pen.restore()
  force?.(pen)
}
