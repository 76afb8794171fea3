/*
 * Builds small pieces and debris: each function takes sizes and colours and returns a mark that
 * paints around 0, 0 once it gets a pen. Marks with chance start their random source inside that
 * returned function, so painting one again repeats the same picture. A mark can also be painted by
 * another, as the circle of thorns does with shards after moving the pen.
 */
import { dot, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { blend, faint } from '../palette'
import { random } from '../random'
import { around, type Mark } from './light'
export const petal =
  (size: number, colour: string): Mark =>
  (pen) =>
    patch(
      pen,
      [-size, size * 0.2, -size * 0.4, -size * 0.6, size * 0.6, -size * 0.5, size, 0, size * 0.2, size * 0.5],
      ramp(pen, -size, -size, size, size, '#ffe3e6', colour, blend(colour, '#5a1226', 0.4)),
      size * 0.08,
      blend(colour, '#5a1226', 0.6),
    )

/** A splinter of ice or wood. */
export const shard =
  (size: number, colour: string): Mark =>
  (pen) =>
    polygon(
      pen,
      [0, -size, size * 0.34, -size * 0.1, size * 0.1, size, -size * 0.34, size * 0.16],
      ramp(pen, size, -size, -size, size, '#ffffff', colour, blend(colour, '#101828', 0.5)),
      size * 0.08,
      blend(colour, '#101828', 0.6),
    )

export const drop =
  (size: number, colour: string): Mark =>
  (pen) => {
    patch(
      pen,
      [0, -size, size * 0.5, size * 0.2, 0, size * 0.8, -size * 0.5, size * 0.2],
      blend(colour, '#1a0c30', 0.35),
    )
    dot(pen, size * 0.1, size * 0.2, size * 0.2, '#ffffff')
  }

export const needle =
  (length: number, colour: string): Mark =>
  (pen) => {
    const half = length / 2
    ink(pen, [0, half, 0, 0, 0, -half], length * 0.1, faint(colour, 0.75), { to: 0.2, belly: 0.7 })
    // The white core starts at 0.6 of the half, so a length of 100 keeps a coloured tail from y 50
    // to 30.
    ink(pen, [0, half * 0.6, 0, 0, 0, -half], length * 0.035, '#ffffff', { to: 0.3, belly: 0.7 })
  }

/** The ground breaks. */
export const cracks =
  (radius: number, dark: string, count = 7, seed = 3): Mark =>
  (pen) => {
    const chance = random(seed)
    // The seed is also the turn in radians, so another seed rotates the whole star as well as
    // bending its lines.
    for (const [x, y] of around(count, radius, seed)) {
      const line = [0, 0]
      for (let step = 1; step <= 4; step++) {
        const off = (chance() - 0.5) * radius * 0.24
        // The shift is at right angles to the crack. With x 100, y 0, radius 100 and off 10, step
        // 2 lands on 50, -10.
        line.push((x * step) / 4 + (y / radius) * off, (y * step) / 4 - (x / radius) * off)
      }
      ink(pen, line, radius * 0.075, dark, { from: 1, belly: 0.05 })
      // Entries 4 and 5 are the point of step 2, so the side crack leaves from halfway along.
      ink(pen, [line[4], line[5], line[4] + y * 0.22, line[5] - x * 0.22], radius * 0.035, dark, {
        from: 0.8,
      })
    }
  }

/** Clouds of dust, torn at their rim. */
export const dust =
  (width: number, height: number, colour: string, seed = 1): Mark =>
  (pen) => {
    const chance = random(seed)
    for (let i = 0; i < 34; i++) {
      const angle = chance() * 6.3
      const far = chance() ** 0.7
      const radius = height * (0.12 + chance() * 0.14)
      // Taking the spot's own size off first keeps it inside the picture. With width 300 and
      // radius 20 the centre goes out to 124 at most, and 20 * 1.3 more makes 150.
      soft(
        pen,
        (Math.cos(angle) * far * (width - radius * 2.6)) / 2,
        (Math.sin(angle) * far * (height - radius * 2)) / 2,
        radius,
        chance() < 0.3 ? blend(colour, '#ffffff', 0.45) : colour,
        0.34,
        1.3,
        1,
      )
    }
  }

/** A tongue of fire, its tip up, its foot open so that many make one fire. */
export const flame =
  (size: number, colour: string): Mark =>
  (pen) => {
    pen.save()
    pen.scale(size / 100, size / 100)
    // All tongues share one ramp from -50 to 50, and each ends in a clear colour, which opens the
    // foot.
    const tongue = (places: string, ...colours: string[]) =>
      patch(pen, places, ramp(pen, 0, -50, 0, 50, ...colours))
    tongue(
      '6 -50, 8 -34, 20 -14, 23 10, 14 34, 0 48, -15 36, -23 12, -17 -8, -12 -24, -7 -10, 0 -26',
      blend(colour, '#5a0c06', 0.35),
      colour,
      blend(colour, '#ffb03c', 0.4),
      faint(colour, 0),
    )
    tongue(
      '3 -24, 13 0, 13 20, 0 38, -12 22, -10 4, -4 -4',
      blend(colour, '#ffc24a', 0.6),
      blend(colour, '#ffe08a', 0.78),
      faint('#ffe9a8', 0),
    )
    tongue('1 -2, 7 14, 0 30, -7 16', '#ffe9a8', '#fffbe6', faint('#fffbe6', 0))
    pen.restore()
  }

/** Splinters that stand in a circle, their tips out. */
export const thorns =
  (radius: number, colour: string, count: number): Mark =>
  (pen) => {
    for (let i = 0; i < count; i++) {
      pen.save()
      pen.rotate((i / count) * Math.PI * 2)
      // Moving after turning sends each shard out along its own direction. Larger tips reach 0.99
      // of the radius, smaller ones 0.93, and an odd count puts two large ones side by side.
      pen.translate(0, -radius * 0.78)
      shard(radius * (i % 2 ? 0.15 : 0.21), colour)(pen)
      pen.restore()
    }
  }
