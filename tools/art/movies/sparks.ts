/*
 * Makes painters: each function takes measures and a colour and returns a function that draws once
 * it is given a pen. Where chance is used, its generator is made inside the painter from a fixed
 * seed, so painting again starts the same sequence. Shapes fade out through gradients whose last
 * stops are faint or clear. Some painters leave the pen moved or its alpha changed, so a caller
 * who draws on afterwards has to save and restore it.
 */
import { stroke } from '../brush/strokes'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import { noise, random } from '../random'

/** Pictures that movies are made of, each drawn around 0, 0. */

export function halo(radius: number, colour: string): (pen: Pen) => void {
  // The gradient is fully clear at the radius and stays so beyond it, so the corners of the filled
  // square don't show.
  return (pen) => {
    const glow = pen.createRadialGradient(0, 0, 0, 0, 0, radius)
    glow.addColorStop(0, '#ffffff')
    glow.addColorStop(0.18, faint(colour, 0.85))
    glow.addColorStop(0.5, faint(colour, 0.28))
    glow.addColorStop(1, faint(colour, 0))
    pen.fillStyle = glow
    pen.fillRect(-radius, -radius, radius * 2, radius * 2)
  }
}

export function rays(radius: number, colour: string, count = 12): (pen: Pen) => void {
  return (pen) => {
    const chance = random(count)
    const light = pen.createRadialGradient(0, 0, radius * 0.08, 0, 0, radius)
    light.addColorStop(0, faint(colour, 0.9))
    // The light is gone at about 0.74 of the radius, while the rays reach 0.7 to 1 of it, so their
    // straight ends hardly show.
    light.addColorStop(0.4, faint(colour, 0.32))
    light.addColorStop(0.72, faint(colour, 0))
    light.addColorStop(1, faint(colour, 0))
    pen.fillStyle = light
    for (let i = 0; i < count; i++) {
      const angle = (i / count) * Math.PI * 2
      // Half a ray takes 0.28 to 0.68 of half a slice, so neighbours never touch. With 12 rays a
      // slice is 30 degrees and a ray between about 8 and 20 wide.
      const half = (Math.PI / count) * (0.28 + chance() * 0.4)
      const reach = radius * (0.7 + chance() * 0.3)
      pen.beginPath()
      pen.moveTo(0, 0)
      pen.lineTo(Math.cos(angle - half) * reach, Math.sin(angle - half) * reach)
      pen.lineTo(Math.cos(angle + half) * reach, Math.sin(angle + half) * reach)
      pen.closePath()
      pen.fill()
    }
  }
}

/** A ring pulled with one brush: thick where it starts, dry where it ends. */
export function inkRing(radius: number, colour: string, thickness: number): (pen: Pen) => void {
  return (pen) => {
    const chance = random(9)
    const wave = noise(5)
    pen.lineCap = 'round'
    // The ring is made of thin bristles side by side; a thickness of 10 gives 16 of them.
    const bristles = Math.ceil(thickness * 1.6)
    for (let i = 0; i < bristles; i++) {
      const across = i / bristles - 0.5
      // Each bristle stops at a place of its own, which frays the end, and the ring stays open
      // there.
      const end = Math.PI * (1.62 + wave(i * 0.4, 1) * 0.2)
      pen.strokeStyle = faint(colour, 0.5 + chance() * 0.5)
      pen.lineWidth = 0.8 + chance() * 1.2
      pen.beginPath()
      for (let angle = -0.5; angle < end; angle += 0.1) {
        // The bristles draw together along the way, from 1.05 of the thickness at the start to
        // about 0.43 at the end.
        const width = thickness * (1.05 - (angle + 0.5) / (end + 0.5) / 1.6)
        const at = radius - thickness / 2 - 1 + across * width + wave(angle, i * 0.2) * 0.7
        // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is
        // needed.
        pen.lineTo(Math.cos(angle) * at, Math.sin(angle) * at)
      }
      pen.stroke()
    }
  }
}

export function star(radius: number, colour: string): (pen: Pen) => void {
  return (pen) => {
    const light = pen.createRadialGradient(0, 0, 0, 0, 0, radius)
    light.addColorStop(0, '#ffffff')
    light.addColorStop(0.3, faint(colour, 0.9))
    light.addColorStop(1, faint(colour, 0))
    pen.fillStyle = light
    // A flat arm, an upright arm and a round core share one gradient, so the middle is brightest
    // where they overlap. The end angle of 7 is more than a full turn, which closes the ellipse.
    for (const [wide, high] of [
      [1, 0.13],
      [0.13, 1],
      [0.4, 0.4],
    ]) {
      pen.beginPath()
      pen.ellipse(0, 0, radius * wide!, radius * high!, 0, 0, 7)
      pen.fill()
    }
  }
}

export function petal(size: number, colour: string): (pen: Pen) => void {
  return (pen) => {
    const fill = pen.createLinearGradient(-size, -size, size, size)
    fill.addColorStop(0, '#f3b6a2')
    fill.addColorStop(1, colour)
    pen.beginPath()
    pen.moveTo(-size * 0.9, size * 0.3)
    pen.bezierCurveTo(-size * 0.7, -size * 0.9, size * 0.5, -size * 0.9, size * 0.95, -size * 0.1)
    // The second curve comes back to the starting point and so closes the petal.
    pen.bezierCurveTo(size * 0.6, size * 0.7, -size * 0.3, size * 0.9, -size * 0.9, size * 0.3)
    pen.fillStyle = fill
    pen.fill()
  }
}

export function inkStroke(width: number, height: number, colour: string): (pen: Pen) => void {
  return (pen) => {
    // The stroke is laid from its upper left corner, so the pen moves there first to centre it on
    // 0, 0.
    pen.translate(-width / 2, -height / 2)
    stroke(pen, 0, 0, width, height, colour, 4)
  }
}

/** The curved trace that a blade leaves. */
export function slashTrace(width: number, height: number, colour: string): (pen: Pen) => void {
  return (pen) => {
    const fill = pen.createLinearGradient(-width / 2, 0, width / 2, 0)
    fill.addColorStop(0, faint(colour, 0))
    fill.addColorStop(0.6, faint(colour, 0.8))
    fill.addColorStop(0.92, '#ffffff')
    fill.addColorStop(1, faint(colour, 0.2))
    // Three blades of the same ends but different bends lie inside each other, each at half alpha.
    // Where all three overlap, a solid colour comes to 0.875, so the trace is densest along its
    // spine.
    for (const thick of [1, 0.55, 0.25]) {
      pen.beginPath()
      pen.moveTo(-width / 2, height * 0.35)
      pen.quadraticCurveTo(0, -height * (0.3 + thick * 0.45), width / 2, -height * 0.3)
      pen.quadraticCurveTo(0, -height * (0.62 - thick * 0.5), -width / 2, height * 0.35)
      pen.fillStyle = fill
      pen.globalAlpha = 0.5
      pen.fill()
    }
  }
}

export function cloudPuff(width: number, height: number, colour: string, seed: number): (pen: Pen) => void {
  return (pen) => {
    const chance = random(seed)
    for (let i = 0; i < 26; i++) {
      // The sum of three chances lies between -1 and 1 and mostly near 0, so the puffs crowd in
      // the middle and thin out to the sides.
      const spread = (chance() + chance() + chance()) / 1.5 - 1
      const radius = height * (0.16 + chance() * 0.28) * (1 - Math.abs(spread) * 0.4)
      // A puff is stretched 2.6 times sideways, so its reach is taken off the half width to keep
      // it inside the picture.
      const x = spread * (width / 2 - radius * 2.6)
      const y = (chance() - 0.5) * (height - radius * 2) * 0.8
      const puff = pen.createRadialGradient(0, 0, 0, 0, 0, radius)
      puff.addColorStop(0, faint(colour, 0.15))
      puff.addColorStop(1, faint(colour, 0))
      pen.save()
      pen.translate(x, y)
      pen.scale(2.6, 1)
      pen.fillStyle = puff
      pen.fillRect(-radius, -radius, radius * 2, radius * 2)
      pen.restore()
    }
  }
}
