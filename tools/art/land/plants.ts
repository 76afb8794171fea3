/*
 * Paints plants, birds and drifting specks, in colours taken from an `Hour` or passed in. Pine and
 * plum grow by recursion on a moved, scaled and perhaps mirrored canvas: the pine collects its
 * tips and adds needles afterwards, while the plum blooms as it grows. Bamboo rises joint by joint
 * and gives some joints a `twig`. Where a seed is taken, one generator serves the whole plant, so
 * an extra draw changes everything painted after it.
 */
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { Hour } from './hours'

/** An old pine that leans in from the side: `flip` -1 grows to the left. */
export function pine(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  scale: number,
  seed: number,
  flip = 1,
): void {
  const chance = random(seed)
  const bark = faint(hour.near, 0.95)
  const needle = blend(hour.near, '#2c4a38', 0.42)
  // Ends of the last limbs, in the scaled coordinates. Needles wait until all wood is painted, so
  // no branch crosses over them.
  const tips: [number, number][] = []
  pen.save()
  pen.translate(x, y)
  // A `flip` of -1 mirrors the drawing without touching the draws, so one seed gives the same pine
  // on either side.
  pen.scale(scale * flip, scale)
  pen.lineCap = 'round'
  // Draws a bent limb, then one to three thinner ones from its end. `forks` drops by one at each
  // level and 0 records a tip, so a start of 4 gives between 1 and 81 tips.
  const limb = (
    fromX: number,
    fromY: number,
    angle: number,
    length: number,
    width: number,
    forks: number,
  ): void => {
    const toX = fromX + Math.cos(angle) * length
    const toY = fromY + Math.sin(angle) * length
    pen.strokeStyle = bark
    pen.lineWidth = width
    pen.beginPath()
    pen.moveTo(fromX, fromY)
    pen.quadraticCurveTo(
      fromX + Math.cos(angle - 0.35) * length * 0.5,
      fromY + Math.sin(angle - 0.35) * length * 0.5,
      toX,
      toY,
    )
    pen.stroke()
    if (!forks) {
      tips.push([toX, toY])
      return
    }
    // This limb grows at each fork and carries on the line with a small turn: 70 long at first,
    // then 56, 44.8 and so on. The two below depend on chance, one turning up and one down.
    limb(toX, toY, angle + 0.25 - chance() * 0.5, length * 0.8, width * 0.7, forks - 1)
    if (chance() < 0.9) limb(toX, toY, angle - 0.9 + chance() * 0.3, length * 0.62, width * 0.5, forks - 1)
    if (chance() < 0.6) limb(toX, toY, angle + 0.8, length * 0.5, width * 0.45, forks - 1)
  }
  // Canvas `y` grows downwards, so the negative angle points up.
  limb(0, 0, -0.55, 70, 13, 4)
  for (const [tipX, tipY] of tips) {
    for (let pad = 0; pad < 3; pad++)
      fan(pen, tipX + (chance() - 0.5) * 28, tipY - chance() * 9, needle, chance)
  }
  pen.restore()
}

/** Needles spread like an opened fan, over a soft wash that holds them together. */
function fan(pen: Pen, x: number, y: number, colour: string, chance: () => number): void {
  pen.beginPath()
  // An end angle of 7 is just over a full turn, which canvas draws as a whole ellipse.
  pen.ellipse(x, y - 3, 15, 6, 0, 0, 7)
  pen.fillStyle = faint(colour, 0.28)
  pen.fill()
  for (let i = 0; i < 34; i++) {
    // From half a turn to a full one is the upper half on a canvas. Dividing by 33 lets the 34
    // needles reach both ends.
    const angle = Math.PI + (i / 33) * Math.PI
    pen.strokeStyle = faint(colour, 0.45 + chance() * 0.45)
    pen.lineWidth = 0.9
    pen.beginPath()
    pen.moveTo(x, y)
    pen.lineTo(x + Math.cos(angle) * (15 + chance() * 7), y + Math.sin(angle) * (9 + chance() * 5))
    pen.stroke()
  }
}

/** One stalk of bamboo with its leaves; `depth` 0 fades into the mist. */
export function bamboo(
  pen: Pen,
  hour: Hour,
  x: number,
  foot: number,
  height: number,
  depth: number,
  seed: number,
): void {
  const chance = random(seed)
  const ink = blend(hour.far, blend(hour.near, '#2f4f3a', 0.5), depth)
  // Depth sets strength and thickness together: 0 gives 0.3 and 4, 1 gives 0.9 and 17.
  const strength = 0.3 + depth * 0.6
  const width = 4 + depth * 13
  const lean = (chance() - 0.5) * 0.09
  const joint = 70 + chance() * 40
  // Joints are not cut to fit, so the top can pass `height`: with 200 and a joint of 90, three are
  // drawn and reach 270.
  for (let up = 0; up < height; up += joint) {
    const y = foot - up
    const at = x + lean * up
    const next = at + lean * joint
    const fill = pen.createLinearGradient(at - width / 2, 0, at + width / 2, 0)
    fill.addColorStop(0, faint(ink, strength))
    fill.addColorStop(0.4, faint(ink, strength * 0.55))
    fill.addColorStop(1, faint(ink, strength))
    pen.strokeStyle = fill
    pen.lineCap = 'butt'
    pen.lineWidth = width
    pen.beginPath()
    // Stopping 2 short at both ends leaves a gap of 4 between joints, where the ring is drawn.
    // Butt caps keep it open.
    pen.moveTo(at, y - 2)
    pen.lineTo(next, y - joint + 2)
    pen.stroke()
    pen.strokeStyle = faint(ink, strength)
    pen.lineWidth = 2.4
    pen.beginPath()
    pen.moveTo(at - width * 0.62, y)
    pen.quadraticCurveTo(at, y - 3, at + width * 0.62, y)
    pen.stroke()
    // The lowest quarter stays bare; above it about three joints in four get a twig on a random
    // side.
    if (up > height * 0.25 && chance() < 0.75)
      twig(pen, at, y, chance() < 0.5 ? -1 : 1, ink, strength, depth, chance)
  }
}

/**
 * Draws a thin stem that reaches outwards and slightly up, then nine leaves hanging from its outer
 * 55%. `side` is -1 for left and 1 for right.
 */
function twig(
  pen: Pen,
  x: number,
  y: number,
  side: number,
  ink: string,
  strength: number,
  depth: number,
  chance: () => number,
): void {
  const reach = (34 + chance() * 46) * (0.5 + depth * 0.7)
  const tipX = x + side * reach
  const tipY = y - reach * 0.35
  pen.strokeStyle = faint(ink, strength)
  pen.lineWidth = 1 + depth
  pen.beginPath()
  pen.moveTo(x, y)
  pen.quadraticCurveTo(x + side * reach * 0.5, y - reach * 0.4, tipX, tipY)
  pen.stroke()
  pen.fillStyle = faint(ink, strength * 0.92)
  for (let i = 0; i < 9; i++) {
    const along = 0.45 + chance() * 0.55
    const fromX = x + (tipX - x) * along
    const fromY = y + (tipY - y) * along - reach * 0.04
    // A quarter turn points straight down; `side` tilts the leaf outwards from there by 0.2 to
    // 1.25 radians.
    const angle = Math.PI / 2 - side * (0.2 + chance() * 1.05)
    const length = reach * (0.4 + chance() * 0.3)
    const bow = length * 0.13
    const toX = fromX + Math.cos(angle) * length
    const toY = fromY + Math.sin(angle) * length
    pen.beginPath()
    pen.moveTo(fromX, fromY)
    // Two curves that bow to opposite sides and meet at the ends make a pointed leaf.
    pen.quadraticCurveTo((fromX + toX) / 2 + bow, (fromY + toY) / 2 - bow, toX, toY)
    pen.quadraticCurveTo((fromX + toX) / 2 - bow, (fromY + toY) / 2 + bow, fromX, fromY)
    pen.fill()
  }
}

/** Plum branches in bloom, from a corner. */
export function plum(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  scale: number,
  seed: number,
  flip = 1,
): void {
  const chance = random(seed)
  pen.save()
  pen.translate(x, y)
  pen.scale(scale * flip, scale)
  pen.lineCap = 'round'
  // Each branch ends in two more until `forks` is 0, so a start of 4 gives 1 + 2 + 4 + 8 + 16 = 31
  // branches.
  const grow = (
    fromX: number,
    fromY: number,
    angle: number,
    length: number,
    width: number,
    forks: number,
  ): void => {
    const toX = fromX + Math.cos(angle) * length
    const toY = fromY + Math.sin(angle) * length
    pen.strokeStyle = faint(hour.near, 0.92)
    pen.lineWidth = width
    pen.beginPath()
    pen.moveTo(fromX, fromY)
    pen.lineTo((fromX + toX) / 2 + (chance() - 0.5) * 12, (fromY + toY) / 2 + (chance() - 0.5) * 12)
    pen.lineTo(toX, toY)
    pen.stroke()
    // The two thickest levels stay bare. The other 28 branches carry 4 blossoms each, 112 in all.
    for (let i = 0; i < 4; i++)
      if (forks < 3) blossom(fromX + (toX - fromX) * chance(), fromY + (toY - fromY) * chance())
    if (!forks) return
    grow(toX, toY, angle + 0.1 - chance() * 0.5, length * 0.82, width * 0.7, forks - 1)
    grow(toX, toY, angle + (chance() < 0.5 ? -0.9 : 0.8), length * 0.66, width * 0.5, forks - 1)
  }
  // Must be assigned before the first `grow` call below, which uses it.
  const blossom = (cx: number, cy: number): void => {
    const size = 2.6 + chance() * 3.4
    pen.fillStyle = faint(chance() < 0.6 ? '#c23d2c' : '#e58a72', 0.88)
    for (let petal = 0; petal < 5; petal++) {
      // 1.257 is a fifth of a full turn. Each petal adds its own draw, so they sit unevenly.
      const angle = petal * 1.257 + chance()
      pen.beginPath()
      pen.arc(cx + Math.cos(angle) * size, cy + Math.sin(angle) * size, size * 0.78, 0, 7)
      pen.fill()
    }
    pen.fillStyle = '#f6dd9a'
    pen.beginPath()
    pen.arc(cx, cy, size * 0.4, 0, 7)
    pen.fill()
  }
  grow(0, 0, -0.5, 84, 11, 4)
  pen.restore()
}

/**
 * Four birds at fixed offsets, each smaller than the one before. Two wing curves meet at the body,
 * and nothing is random, so the group keeps its shape.
 */
export function birds(pen: Pen, hour: Hour, x: number, y: number): void {
  for (const [dx, dy, size] of [
    [0, 0, 1],
    [52, -18, 0.8],
    [88, 12, 0.65],
    [128, -8, 0.5],
  ] as const) {
    pen.strokeStyle = faint(hour.near, 0.7)
    pen.lineWidth = 2 * size
    pen.beginPath()
    pen.moveTo(x + dx - 16 * size, y + dy - 5 * size)
    pen.quadraticCurveTo(x + dx - 7 * size, y + dy - 9 * size, x + dx, y + dy)
    pen.quadraticCurveTo(x + dx + 7 * size, y + dy - 9 * size, x + dx + 16 * size, y + dy - 5 * size)
    pen.stroke()
  }
}

/** Falling snow, petals or leaves. */
export function drift(pen: Pen, colour: string, amount: number, seed: number, size = 3): void {
  const chance = random(seed)
  for (let i = 0; i < amount; i++) {
    const part = size * (0.4 + chance())
    pen.fillStyle = faint(colour, 0.3 + chance() * 0.6)
    pen.beginPath()
    // Specks spread over a fixed area of 750 by 1668 from the origin. At `size` 3 their longer
    // radius runs from 1.2 to 4.2.
    pen.ellipse(chance() * 750, chance() * 1668, part, part * 0.7, chance() * 3, 0, 7)
    pen.fill()
  }
}
