/*
 * Draws what a figure carries, in two passes: things behind the sleeve and things before it.
 * `hold` finds the drawing by pass and name and wraps it in a saved state, so each drawing may
 * move and turn the pen freely. Most drawings first shift the origin to a hand or another place on
 * the figure, and the long weapons then build on the shared shaft and blade, which lie along the
 * vertical axis of wherever the pen stands.
 */
import type { Pen } from './canvas'
import type { Point } from './outline'
import { COLOURS, faint } from './palette'

/** Where hanging hands close, left and right of the middle. */
export const HAND: Point = [96, 326]

const STEEL = '#cfd6d8'
const INK = faint(COLOURS.ink, 0.88)

/** What someone carries, in the figure's own measures. Long things stand behind the sleeve that holds them. */
export function hold(pen: Pen, what: string, where: 'behind' | 'before'): void {
  // A name that is not in the asked pass draws nothing, so a caller can ask for both passes with
  // the same name and gets the thing only where it belongs.
  const draw = CARRIED[where][what]
  if (!draw) return
  pen.save()
  pen.lineJoin = 'round'
  draw(pen)
  pen.restore()
}

/**
 * Centred on x = 0 and running down from `from` to `to`, so the pen has to be moved to the hand
 * beforehand. `width` is the full thickness.
 */
function pole(pen: Pen, from: number, to: number, colour: string, width = 8): void {
  pen.fillStyle = colour
  pen.fillRect(-width / 2, from, width, to - from)
  pen.strokeStyle = INK
  pen.lineWidth = 1.8
  pen.strokeRect(-width / 2, from, width, to - from)
}

/**
 * `width` is half the breadth here, unlike in `pole`, and `to` is the tip. For the sword, 8 wide
 * and ending at 262, the edges narrow to 6.4 at about 243 and meet from there.
 */
function blade(pen: Pen, width: number, from: number, to: number): void {
  pen.beginPath()
  pen.moveTo(-width, from)
  pen.lineTo(-width * 0.8, to - width * 2.4)
  pen.lineTo(0, to)
  pen.lineTo(width * 0.8, to - width * 2.4)
  pen.lineTo(width, from)
  pen.closePath()
  const steel = pen.createLinearGradient(-width, 0, width, 0)
  steel.addColorStop(0, '#ffffff')
  steel.addColorStop(0.5, STEEL)
  // Two stops almost at the same place give a hard change of tone, which reads as the ridge along
  // the middle.
  steel.addColorStop(0.51, '#8d979b')
  steel.addColorStop(1, STEEL)
  pen.fillStyle = steel
  pen.fill()
  pen.strokeStyle = INK
  pen.lineWidth = 1.8
  pen.stroke()
}

const CARRIED: Record<'behind' | 'before', Record<string, (pen: Pen) => void>> = {
  behind: {
    sword: (pen) => {
      pen.translate(-HAND[0], HAND[1])
      // A positive turn swings what lies below the hand to the left, away from the body, by about
      // 42 units at the tip.
      pen.rotate(0.16)
      blade(pen, 8, 26, 262)
      pen.fillStyle = COLOURS.gold
      pen.fillRect(-20, 18, 40, 9)
      pole(pen, -30, 18, '#4a1f16', 9)
      pen.strokeStyle = COLOURS.seal
      pen.lineWidth = 3
      pen.beginPath()
      pen.moveTo(0, -28)
      pen.quadraticCurveTo(-30, -10, -26, 40)
      pen.stroke()
    },
    saber: (pen) => {
      pen.translate(-HAND[0], HAND[1])
      pen.rotate(0.2)
      pen.beginPath()
      pen.moveTo(-7, 24)
      pen.quadraticCurveTo(-10, 140, -34, 226)
      pen.quadraticCurveTo(6, 212, 12, 150)
      pen.quadraticCurveTo(16, 90, 8, 24)
      pen.closePath()
      pen.fillStyle = STEEL
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2
      pen.stroke()
      pen.fillStyle = COLOURS.gold
      pen.fillRect(-17, 18, 34, 8)
      pole(pen, -32, 18, '#4a1f16', 10)
    },
    staff: (pen) => {
      // Only x moves to the hand; the heights remain those of the figure, as the shaft runs past
      // it from -70 to 590.
      pen.translate(-HAND[0], 0)
      pole(pen, -70, 590, '#7a5230', 11)
    },
    spear: (pen) => {
      pen.translate(-HAND[0], 0)
      pole(pen, -40, 590, '#5c2c1c', 9)
      // The blade is built downwards, so half a turn points it up, with its tip at -92. The inner
      // save keeps that turn from the tassel, which is drawn afterwards over the joint.
      pen.save()
      pen.translate(0, -38)
      pen.rotate(Math.PI)
      blade(pen, 10, 0, 54)
      pen.restore()
      pen.fillStyle = COLOURS.seal
      pen.beginPath()
      pen.moveTo(-6, -40)
      pen.quadraticCurveTo(-20, -14, -14, 6)
      pen.lineTo(14, 6)
      pen.quadraticCurveTo(20, -14, 6, -40)
      pen.fill()
    },
  },
  before: {
    fan: (pen) => {
      pen.translate(HAND[0], HAND[1] - 6)
      pen.rotate(-0.35)
      pen.beginPath()
      pen.moveTo(0, 0)
      pen.arc(0, 0, 74, -Math.PI * 0.92, -Math.PI * 0.12)
      pen.closePath()
      pen.fillStyle = '#f6eeda'
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2
      pen.stroke()
      for (let i = 0; i <= 10; i++) {
        // Eleven ribs share the 0.8 of a half circle that the arc spans, from -0.92 to -0.12. The
        // first and last fall on the edges of the paper, and `i % 10` is 0 just for these two,
        // which makes them the thick outer sticks.
        const angle = -Math.PI * (0.92 - (i / 10) * 0.8)
        pen.lineWidth = i % 10 ? 1 : 4
        pen.beginPath()
        pen.moveTo(0, 0)
        pen.lineTo(Math.cos(angle) * 74, Math.sin(angle) * 74)
        pen.stroke()
      }
    },
    flute: (pen) => {
      pen.translate(0, 214)
      pen.rotate(-0.24)
      pen.fillStyle = '#6f8f5a'
      pen.fillRect(-92, -5, 184, 10)
      pen.strokeStyle = INK
      pen.lineWidth = 1.8
      pen.strokeRect(-92, -5, 184, 10)
      pen.fillStyle = COLOURS.ink
      for (const x of [-40, -22, -4, 14, 32, 58]) {
        pen.beginPath()
        pen.arc(x, -1, 2.2, 0, 7)
        pen.fill()
      }
    },
    gourd: (pen) => {
      pen.translate(-52, 300)
      pen.rotate(0.14)
      const skin = pen.createRadialGradient(-8, 12, 3, 0, 14, 34)
      skin.addColorStop(0, '#eab765')
      skin.addColorStop(1, '#8f5520')
      // Set once for both bulbs, so one light runs over the whole body.
      pen.fillStyle = skin
      pen.strokeStyle = INK
      pen.lineWidth = 2
      for (const [y, radius] of [
        [-22, 14],
        [12, 24],
      ]) {
        pen.beginPath()
        pen.arc(0, y!, radius!, 0, 7)
        pen.fill()
        pen.stroke()
      }
      pen.fillStyle = COLOURS.seal
      // The bulbs overlap between -12 and -8, and this band lies over the waist to cover their
      // outlines there.
      pen.fillRect(-11, -10, 22, 6)
      pen.fillRect(-4, -44, 8, 10)
    },
  },
}
