/*
 * Paints one of three views inside a wooden tower: the boarded wall first, then the window if
 * asked for, then four pillars, and last the ceiling, the floor or a beam across. The number in
 * `part` picks the view, and the second word of `scene` picks the sky and the wood from which most
 * other shades are blended. Nothing is kept between calls but the palettes and the mountain tint
 * set up on loading.
 */
import { dot, EVEN, INK, ink, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { lantern } from '../land/lantern'
import { behind, fold } from '../land/mountains'
import { blend, faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { countryAt } from '../scroll/country'

interface Look {
  sky: [string, string]
  disc: string
  wood: string
}

/** The higher, the later it gets. */
const looks: Record<string, Look> = {
  dawn: { sky: ['#9fc1c4', '#f0dfb6'], disc: '#e8794a', wood: '#7a4228' },
  day: { sky: ['#7fa9b8', '#dfe7d2'], disc: '#fff3cf', wood: '#6a4a2e' },
  dusk: { sky: ['#7a4a55', '#f0a368'], disc: '#d2452b', wood: '#6b2f22' },
  night: { sky: ['#16263c', '#4f7186'], disc: '#f5ecc9', wood: '#3c2c34' },
}

const land = countryAt(1300).mountains[0]!
const [CEILING, WINDOW, FLOOR] = [1, 2, 3]

/** A piece of the well that stairs lead up in: its ceiling, one of its windows, or its floor. */
export function wall(
  pen: Pen,
  width: number,
  height: number,
  { part, scene = '' }: PictureRecipe,
  seed: number,
): void {
  // A scene such as 'x dusk' gives dusk; a missing or unknown second word gives day.
  const look = looks[scene.split(' ')[1] ?? ''] ?? looks.day!
  const { wood } = look
  const [dark, pale] = [blend(wood, '#120c0a', 0.62), blend(wood, '#d9a878', 0.2)]
  pen.fillStyle = ramp(pen, 0, 0, width, 0, dark, [0.5, blend(wood, '#120c0a', 0.25)], [1, dark])
  pen.fillRect(0, 0, width, height)
  for (let x = 25; x < width; x += 60)
    ink(pen, [x, 0, x + 2, height / 2, x, height], 2, faint('#000000', 0.22), EVEN)
  if (part === WINDOW) window(pen, width / 2, height / 2 - 12, look, seed)
  for (const side of [-1, 1]) {
    pillar(pen, width / 2 + side * 352, height, pale)
    // The outer pillars reach 508 from the middle, so a picture narrower than 1016 cuts them.
    pillar(pen, width / 2 + side * 486, height, wood)
  }
  // The window view gets the beam, and so does a missing or unknown `part`.
  if (part === CEILING) ceiling(pen, width, height, wood)
  else if (part === FLOOR) floor(pen, width, height, pale)
  else beam(pen, width, height - 30, pale)
}

function window(pen: Pen, x: number, y: number, { sky, disc }: Look, seed: number): void {
  const radius = 132
  soft(pen, x, y, radius * 1.6, sky[1], 0.4)
  pen.save()
  pen.beginPath()
  // An end angle of 7 is past a full turn of about 6.28, so the circle closes. The clip holds the
  // landscape inside it until `restore`; the bars and rings come after that, or the clip would cut
  // off the outer ring.
  pen.arc(x, y, radius, 0, 7)
  pen.clip()
  pen.fillStyle = ramp(pen, 0, y - radius, 0, y + radius, ...sky)
  pen.fillRect(x - radius, y - radius, radius * 2, radius * 2)
  dot(pen, x + 42, y - 46, 34, disc)
  fold(pen, x - 70, y + 120, 190, 130, behind(land, sky[1], 0.3), seed, { moss: 0.2 })
  fold(pen, x + 80, y + 126, 200, 96, behind(land, sky[1], 0.5), seed + 3, { moss: 0.2 })
  mist(pen, x - 170, y + 62, 340, 70, 0.9, seed, sky[1])
  pen.restore()
  for (const at of [-0.5, 0, 0.5]) {
    // Half the length of a chord at this distance from the middle: 132 at 0 and about 114 at 0.5,
    // so the bars end on the ring.
    const reach = radius * Math.sqrt(1 - at * at)
    ink(pen, [x + at * radius, y - reach, x + at * radius, y + reach], 5, '#2a1610', EVEN)
    ink(pen, [x - reach, y + at * radius, x + reach, y + at * radius], 5, '#2a1610', EVEN)
  }
  dot(pen, x, y, radius, 'rgba(0,0,0,0)', 14, '#4a2417')
  dot(pen, x, y, radius + 8, 'rgba(0,0,0,0)', 3, '#c99b58')
}

function pillar(pen: Pen, x: number, height: number, wood: string): void {
  const red = blend(wood, '#a8321f', 0.6)
  pen.fillStyle = ramp(
    pen,
    x - 22,
    0,
    x + 22,
    0,
    blend(red, '#120806', 0.5),
    [0.4, blend(red, '#ffd9a8', 0.16)],
    [1, blend(red, '#120806', 0.6)],
  )
  pen.fillRect(x - 22, 0, 44, height)
  for (const side of [-22, 22]) ink(pen, [x + side, 0, x + side, height], 3, INK, EVEN)
}

/** Between two storeys, with its lanterns. */
function beam(pen: Pen, width: number, y: number, wood: string): void {
  pen.fillStyle = ramp(pen, 0, y - 16, 0, y + 30, blend(wood, '#ffe2b0', 0.12), blend(wood, '#120a08', 0.55))
  pen.fillRect(0, y - 16, width, 46)
  for (const at of [-16, 30]) ink(pen, [0, y + at, width, y + at], 3.4, INK, EVEN)
  ink(pen, [0, y - 6, width, y - 6], 2, '#c99b58', EVEN)
  // The lanterns hang at 44 from the top of the picture whatever the beam's y is.
  for (const side of [-1, 1]) lantern(pen, width / 2 + side * 250, 44, 17, true)
}

function ceiling(pen: Pen, width: number, height: number, wood: string): void {
  pen.fillStyle = ramp(pen, 0, 0, 0, height * 0.7, 'rgba(8,5,4,.92)', 'rgba(8,5,4,0)')
  pen.fillRect(0, 0, width, height * 0.7)
  // Beams follow the shade so that it doesn't darken them, though the upper two lie within its
  // reach.
  for (const y of [height * 0.34, height * 0.52, height - 22]) beamOnly(pen, width, y, wood)
}

function beamOnly(pen: Pen, width: number, y: number, wood: string): void {
  pen.fillStyle = ramp(pen, 0, y - 14, 0, y + 22, blend(wood, '#e0b078', 0.2), blend(wood, '#120a08', 0.6))
  pen.fillRect(0, y - 14, width, 36)
  for (const at of [-14, 22]) ink(pen, [0, y + at, width, y + at], 3, INK, EVEN)
}

function floor(pen: Pen, width: number, height: number, wood: string): void {
  const y = height * 0.5
  pen.fillStyle = ramp(pen, 0, y, 0, height, blend(wood, '#120a08', 0.35), blend(wood, '#ffd9a0', 0.1))
  pen.fillRect(0, y, width, height - y)
  ink(pen, [0, y, width, y], 4, INK, EVEN)
  // The joints lie 52 apart at the wall and 118 apart at the lower edge, so the boards widen
  // towards the viewer.
  for (let i = -9; i <= 9; i++)
    ink(pen, [width / 2 + i * 52, y, width / 2 + i * 118, height], 2.4, faint('#1a0e0a', 0.6), EVEN)
}
