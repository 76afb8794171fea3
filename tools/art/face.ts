/*
 * Paints a head in layers on a canvas pen, around an origin inside the head and with y growing
 * downwards. The order of calls is what hides and reveals: neck and ears go under the face, then
 * come features, beard, front hair and last whatever is worn. The hair behind the body and over
 * the shoulders has its own entry points, so that a caller can paint the body between them. Nearly
 * all of it follows one pattern: shape leaves a path on the pen, and the next lines colour that
 * path. Pen colours and widths are not put back, so each step sets its own.
 */
import type { Pen } from './canvas'
import type { Look } from './look'
import { line, type Point, shape } from './outline'
import { blend, COLOURS, faint } from './palette'

const SKIN = '#f3d3b0'
const INK = '#231b17'

/**
 * Used by face, backHair and shoulderHair alike, so that the separately painted layers of one head
 * match in colour.
 */
const hairColour = (look: Look) => (look.age === 'old' ? '#b9b3a8' : '#2a211d')

/** The head around 0, 0: chin at 46, crown at -52. */
export function face(pen: Pen, look: Look): void {
  const woman = look.sex === 'woman'
  const old = look.age === 'old'
  const hair = hairColour(look)
  neck(pen)
  // Half the width of the jaw at y 28. It goes into the outline below once negative and once
  // positive, so the face stays even: a woman's corners lie at -25 and 25, a man's at -32 and 32.
  const jaw = woman ? 25 : 32
  for (const side of [-1, 1]) {
    pen.beginPath()
    // Ears come before the head, whose fill then hides their inner part: they reach from 31 to 43,
    // and the cheek runs at about 37. The end angle 7 is more than a full turn, which canvas draws
    // as a closed ellipse; the other ellipses and arcs here do the same.
    pen.ellipse(side * 37, 6, 6, 10, 0, 0, 7)
    pen.fillStyle = blend(SKIN, '#b0704a', 0.2)
    pen.fill()
    pen.strokeStyle = faint(INK, 0.8)
    pen.lineWidth = 1.6
    pen.stroke()
  }
  // After the starting point each group holds a bending point and an end point. The last group
  // ends where the first began, at -37 -16, so the stroke has no gap at the temple.
  shape(
    pen,
    `-37 -16, -38 14 ${-jaw} 28, -12 46 0 47, 12 46 ${jaw} 28, 38 14 37 -16, 34 -50 0 -50,
    -34 -50 -37 -16`,
  )
  // The inner circle sits up and to the left of the middle, which puts the light there. The outer
  // radius of 62 is more than the distance to crown or chin, so the darkest tone is never quite
  // reached at those edges.
  const light = pen.createRadialGradient(-8, -8, 6, 0, 0, 62)
  light.addColorStop(0, '#fde8cf')
  light.addColorStop(0.7, SKIN)
  light.addColorStop(1, '#d9a37c')
  pen.fillStyle = light
  pen.fill()
  pen.strokeStyle = faint(INK, 0.82)
  pen.lineWidth = 2
  pen.stroke()
  // From here each layer may cover the one before: hair falls over the brow, and a hat or mask
  // lies over hair and beard. Changing the order would let the fringe show through a hat.
  features(pen, woman, old, hair)
  if (look.beard !== 'shaven') beard(pen, look.beard, hair)
  if (look.hair !== 'bald') frontHair(pen, look, hair)
  hat(pen, look)
}

function neck(pen: Pen): void {
  shape(pen, '-13 34, 0 40 13 34, 13 56 19 66, 0 76 -19 66, -13 56 -13 34')
  pen.fillStyle = blend(SKIN, '#a5623e', 0.3)
  pen.fill()
}

function features(pen: Pen, woman: boolean, old: boolean, hair: string): void {
  // Old people get brows in their grey hair colour, others in ink whatever their hair is.
  const brow = old ? hair : INK
  for (const side of [-1, 1]) {
    // Mirrors an offset from the middle: x(7) is 7 on the right and -7 on the left. Both eyes thus
    // come from one set of numbers.
    const x = (value: number) => value * side
    line(
      pen,
      brow,
      woman ? 2.6 : 5,
      [x(7), woman ? -9 : -7],
      [x(17), woman ? -16 : -15],
      [x(28), woman ? -9 : -10],
    )
    // White, iris, lid: the lid's weight makes the look.
    shape(pen, `${x(8)} 5, ${x(16)} -4 ${x(26)} 3, ${x(18)} ${woman ? 12 : 9} ${x(8)} 5`)
    pen.fillStyle = '#fbf6ec'
    pen.fill()
    // The outline of the white is still the current path, so clip keeps iris and glint inside the
    // eye. The restore after them matters: clips add up, and the second eye would otherwise be cut
    // by the first and vanish.
    pen.save()
    pen.clip()
    pen.beginPath()
    pen.ellipse(x(16.5), 3.5, 4.6, woman ? 6.4 : 5.4, 0, 0, 7)
    pen.fillStyle = '#3a2417'
    pen.fill()
    pen.beginPath()
    // The 1.5 is taken off after mirroring, so the glint sits left of the iris centre in both
    // eyes, at 15 and at -18. That agrees with the light on the face.
    pen.arc(x(16.5) - 1.5, 1.6, 1.6, 0, 7)
    pen.fillStyle = '#ffffff'
    pen.fill()
    pen.restore()
    // Drawn after the restore, since the lid runs past the white on both ends and the clip would
    // cut it.
    line(pen, INK, woman ? 4 : 3.4, [x(7), 5.5], [x(16), woman ? -7 : -5], [x(28.5), woman ? 1 : 2.5])
    if (woman) {
      const blush = pen.createRadialGradient(x(21), 17, 0, x(21), 17, 11)
      blush.addColorStop(0, 'rgba(222,96,72,.36)')
      blush.addColorStop(1, 'rgba(222,96,72,0)')
      pen.fillStyle = blush
      // A square of 24 around the blush, whose radius is 11, so its fade ends inside and no edge
      // shows. The 12 is not mirrored because a rectangle grows to the right from its corner on
      // either side.
      pen.fillRect(x(21) - 12, 5, 24, 24)
    }
    if (old) line(pen, faint('#8a5432', 0.6), 1.6, [x(14), 20], [x(20), 24], [x(21), 32])
  }
  line(pen, faint('#8a5432', 0.85), 2, [2, 8], [6, 17], [-1, 20])
  line(pen, woman ? '#b8382a' : '#a2573f', woman ? 5 : 3, [-8, 30], [0, woman ? 33 : 31], [8, 30])
  if (woman) {
    pen.beginPath()
    pen.ellipse(0, -24, 1.8, 4.2, 0, 0, 7)
    pen.fillStyle = COLOURS.seal
    pen.fill()
  }
}

function beard(pen: Pen, kind: string, hair: string): void {
  // The moustache is common to each kind that gets here, since face holds back 'shaven'. Its ends
  // hang to 44 when a full beard follows and to 33 when it stands alone.
  for (const side of [-1, 1])
    line(pen, hair, 5, [side * 1, 25], [side * 12, 24], [side * 19, kind === 'beard' ? 44 : 33])
  if (kind !== 'beard') return
  shape(pen, '-21 34, 0 40 21 34, 20 66 3 104, -18 70 -21 34')
  pen.fillStyle = hair
  pen.fill()
  // Strands run together towards the beard's tip: the one that starts at -12 ends at -2, the one
  // from 11 at 3.75.
  for (const x of [-12, -5, 3, 11])
    line(pen, faint(blend(hair, '#000000', 0.5), 0.6), 2, [x, 42], [x * 0.9, 64], [x * 0.25 + 1, 92])
  // The mouth once more, narrower than the one from features, so that it stays clear of the hair
  // around it.
  line(pen, '#a2573f', 3, [-7, 31], [0, 33], [7, 31])
}

/** What falls down the back, to be drawn before the body. */
export function backHair(pen: Pen, look: Look): void {
  // Wild hair counts as long here, but shoulderHair lets a man through with loose hair alone: his
  // wild hair falls behind him and not in front.
  const long = look.sex === 'woman' || look.hair === 'loose' || look.hair === 'wild'
  if (!long || look.hair === 'bald') return
  const reach = look.sex === 'woman' ? 178 : 108
  // The bending point of the hem lies 12 below its corners, so the hem sags in the middle instead
  // of ending in a straight cut.
  shape(pen, `-38 -20, 0 -70 38 -20, 58 50 50 ${reach}, 0 ${reach + 12} -50 ${reach}, -58 50 -38 -20`)
  pen.fillStyle = hairColour(look)
  pen.fill()
}

/** Long hair that lies over the shoulders. */
export function shoulderHair(pen: Pen, look: Look): void {
  const woman = look.sex === 'woman'
  if (!woman && look.hair !== 'loose') return
  const hair = hairColour(look)
  // A little longer than the same person's back hair, 186 against 178 and 126 against 108, so the
  // front locks end lowest.
  const reach = woman ? 186 : 126
  for (const side of [-1, 1]) {
    const x = (value: number) => value * side
    shape(
      pen,
      `${x(24)} 30, ${x(40)} 40 ${x(44)} 84, ${x(50)} ${reach - 40} ${x(38)} ${reach},
      ${x(30)} ${reach - 50} ${x(27)} 92, ${x(26)} 60 ${x(24)} 30`,
    )
    pen.fillStyle = hair
    pen.fill()
    // A lighter strand that stops 24 short of the tip, at 162 for a woman and 102 for a man.
    line(pen, faint(blend(hair, '#ffffff', 0.35), 0.5), 2, [x(36), 60], [x(42), 100], [x(38), reach - 24])
  }
}

function frontHair(pen: Pen, look: Look, hair: string): void {
  const woman = look.sex === 'woman'
  shape(pen, '-41 8, -50 -60 0 -62, 50 -60 41 8, 36 -16 26 -24, 10 -34 2 -38, -10 -34 -26 -24, -36 -16 -41 8')
  // The sheen is a band across the cap: at 0.32 of the way from -62 to 0 it is brightest, near y
  // -42, and it is back to plain hair colour by 0.6.
  const shine = pen.createLinearGradient(0, -62, 0, 0)
  shine.addColorStop(0, hair)
  shine.addColorStop(0.32, blend(hair, '#ffffff', 0.2))
  shine.addColorStop(0.6, hair)
  pen.fillStyle = shine
  pen.fill()
  for (const x of [-26, -14, 14, 26])
    line(pen, faint(blend(hair, '#000000', 0.6), 0.5), 1.8, [x * 0.2, -56], [x * 0.9, -46], [x * 1.25, -22])
  // Each lock is start, bend, end and width. A woman's locks do not depend on her hair style; a
  // man without a knot gets a third, off-centre lock over the brow.
  const locks: [Point, Point, Point, number][] = woman
    ? [
        [[-37, -10], [-46, 36], [-36, 88], 8],
        [[37, -10], [46, 36], [36, 88], 8],
      ]
    : look.hair === 'knot'
      ? [
          [[-38, -8], [-41, 10], [-37, 24], 5],
          [[38, -8], [41, 10], [37, 24], 5],
        ]
      : [
          [[-36, -14], [-48, 22], [-34, 62], 9],
          [[36, -14], [48, 22], [34, 62], 9],
          [[-8, -38], [-20, -18], [-14, 2], 5],
        ]
  for (const [from, over, to, width] of locks) line(pen, hair, width, from, over, to)
  // The order of these tests decides. Buns come first, or a woman who wears them would get the
  // knot meant for all other women. The wild tufts are thus reached by men alone; each grows from
  // a root nearer the middle, as from -26 for the tip at -52.
  if (look.hair === 'bun') buns(pen, hair)
  else if (look.hair === 'knot' || woman) knot(pen, hair)
  else if (look.hair === 'wild')
    for (const [x, y] of [
      [-52, -44],
      [-30, -72],
      [2, -80],
      [32, -72],
      [54, -42],
    ])
      line(pen, hair, 17, [x! * 0.5, -40], [x! * 0.7, y! + 6], [x!, y!])
}

function knot(pen: Pen, hair: string): void {
  pen.beginPath()
  pen.ellipse(0, -68, 15, 14, 0, 0, 7)
  pen.fillStyle = hair
  pen.fill()
  line(pen, faint('#ffffff', 0.25), 3, [-8, -72], [0, -80], [8, -73])
  // A gold band 6 high with a lighter stripe of 2 in it, laid on the knot's lower part. The pin
  // comes last, so it crosses in front of both.
  pen.fillStyle = COLOURS.gold
  pen.fillRect(-11, -62, 22, 6)
  pen.fillStyle = COLOURS.goldLight
  pen.fillRect(-11, -61, 22, 2)
  line(pen, COLOURS.goldLight, 3.4, [-28, -62], [0, -68], [26, -72])
}

function buns(pen: Pen, hair: string): void {
  for (const side of [-1, 1]) {
    pen.beginPath()
    pen.ellipse(side * 25, -60, 15, 17, side * 0.4, 0, 7)
    pen.fillStyle = hair
    pen.fill()
    line(pen, COLOURS.seal, 6, [side * 12, -52], [side * 26, -42], [side * 38, -50])
    line(pen, COLOURS.seal, 4, [side * 36, -48], [side * 46, -30], [side * 44, -6])
    pen.beginPath()
    pen.arc(side * 25, -47, 4, 0, 7)
    pen.fillStyle = COLOURS.goldLight
    pen.fill()
  }
}

/**
 * One value picks one thing to wear, and a value that matches no test draws nothing. The mask
 * belongs here too, because it must come after the beard; it ends at about 60, so a full beard
 * still shows below it.
 */
function hat(pen: Pen, look: Look): void {
  if (look.hat === 'band') {
    shape(pen, '-40 -22, 0 -36 40 -22, 41 -14 39 -12, 0 -26 -39 -12, -41 -14 -40 -22')
    pen.fillStyle = COLOURS.seal
    pen.fill()
    line(pen, COLOURS.seal, 7, [38, -16], [62, -8], [70, 30])
    line(pen, COLOURS.seal, 6, [38, -14], [54, 6], [50, 44])
  }
  if (look.hat === 'official') {
    shape(pen, '-34 -30, -34 -78 0 -80, 34 -78 34 -30, 0 -42 -34 -30')
    pen.fillStyle = INK
    pen.fill()
    for (const side of [-1, 1]) line(pen, INK, 13, [side * 30, -36], [side * 62, -48], [side * 88, -34])
    pen.beginPath()
    pen.arc(0, -50, 6, 0, 7)
    pen.fillStyle = COLOURS.jade
    pen.fill()
    pen.strokeStyle = COLOURS.goldLight
    pen.lineWidth = 2
    pen.stroke()
  }
  if (look.hat === 'crown') crown(pen)
  if (look.hat === 'mask') {
    shape(pen, '-37 12, 0 22 37 12, 36 40 20 52, 0 66 -20 52, -36 40 -37 12')
    pen.fillStyle = '#2c2420'
    pen.fill()
    line(pen, 'rgba(255,240,210,.25)', 2, [-30, 22], [-4, 32], [26, 24])
    line(pen, 'rgba(255,240,210,.2)', 2, [-24, 36], [0, 46], [22, 36])
  }
  if (look.hat === 'straw' || look.hat === 'veil') straw(pen, look.hat === 'veil')
}

function crown(pen: Pen): void {
  pen.beginPath()
  pen.moveTo(-32, -38)
  for (const [x, y] of [
    [-40, -72],
    [-20, -58],
    [0, -92],
    [20, -58],
    [40, -72],
    [32, -38],
  ])
    pen.lineTo(x!, y!)
  // The base bends upwards in the middle and returns to the starting point. That closes the
  // outline for the stroke without closePath.
  pen.quadraticCurveTo(0, -50, -32, -38)
  const metal = pen.createLinearGradient(0, -92, 0, -38)
  metal.addColorStop(0, '#ffe9a8')
  metal.addColorStop(1, '#b07a28')
  pen.fillStyle = metal
  pen.fill()
  pen.strokeStyle = faint(INK, 0.85)
  pen.lineWidth = 2
  pen.stroke()
  pen.beginPath()
  pen.arc(0, -58, 5.5, 0, 7)
  pen.fillStyle = COLOURS.seal
  pen.fill()
}

function straw(pen: Pen, veil: boolean): void {
  // The veil goes first so that the hat's brim covers its upper edge. Its outline runs down the
  // outside to 84 and back up inside to 6, so the cloth hangs at both sides and leaves the face
  // open between.
  if (veil) {
    shape(pen, '-80 -22, 0 -2 80 -22, 84 40 70 84, 44 60 40 6, 0 -14 -40 6, -44 60 -70 84, -84 40 -80 -22')
    pen.fillStyle = 'rgba(244,238,224,.62)'
    pen.fill()
    pen.strokeStyle = faint(INK, 0.3)
    pen.lineWidth = 1.4
    pen.stroke()
  }
  shape(pen, '-92 -18, -34 -56 0 -88, 34 -56 92 -18, 0 -38 -92 -18')
  const weave = pen.createLinearGradient(0, -88, 0, -18)
  weave.addColorStop(0, '#dcb56a')
  weave.addColorStop(1, '#9a6f33')
  pen.fillStyle = weave
  pen.fill()
  pen.strokeStyle = faint(INK, 0.85)
  pen.lineWidth = 2.2
  pen.stroke()
  // Straws fan out from the top to the brim: for x 70 the line goes from 5.6, -82 through 38.5,
  // -54 to 70, -24.2. The last term lowers the ends a little the further out they lie.
  for (const x of [-70, -48, -26, -8, 8, 26, 48, 70])
    line(pen, 'rgba(80,48,14,.5)', 1.8, [x * 0.08, -82], [x * 0.55, -54], [x, -27 + Math.abs(x) * 0.04])
}
