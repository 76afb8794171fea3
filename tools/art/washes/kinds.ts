import { icon } from '../brush/icons'
import { dot, ramp } from '../brush/ink'
import { mist } from '../brush/mist'
import { onLayer, type Pen } from '../canvas'
import { BLUE, behind, fold, GREEN } from '../land/mountains'
import type { PictureKind, PictureRecipe } from '../recipes'

type Hill = readonly [x: number, foot: number, width: number, height: number, seed: number]

/** On a sheet of 700 × 890. */
const HILLS: Hill[] = [
  [96, 390, 330, 190, 3],
  [536, 410, 420, 240, 8],
  [306, 450, 300, 130, 5],
  [56, 900, 360, 250, 7],
  [396, 910, 360, 170, 10],
  [656, 910, 360, 300, 12],
]
const PALE = 0.34

/** So pale that no letter on them suffers. */
function lay(pen: Pen, width: number, height: number, hills: readonly Hill[], sun?: [x: number, y: number]) {
  const paint = (layer: Pen) => {
    if (sun) dot(layer, ...sun, 56, '#dc6a48')
    for (const [x, foot, wide, high, seed] of hills)
      fold(layer, x, foot, wide, high, behind(seed % 2 ? BLUE : GREEN, '#eadcb8', PALE), seed, { moss: 0.4 })
  }
  onLayer(pen, width, height, paint, PALE)
}

/** The paper goes on around the picture: no edge may show. */
function fade(pen: Pen, x: number, y: number, toX: number, toY: number, width: number, height: number): void {
  pen.globalCompositeOperation = 'destination-out'
  pen.fillStyle = ramp(pen, x, y, toX, toY, 'rgba(0,0,0,0)', '#000000')
  pen.fillRect(0, 0, width, height)
}

/** Behind what players say to each other. */
function chatHills(pen: Pen, width: number, height: number): void {
  lay(pen, width, height, HILLS, [446, 202])
  mist(pen, 0, 350, width, 170, 0.9, 4, '#efe3c8')
  fade(pen, 0, height - 110, 0, height, width, height)
}

/** Behind a text: a row of hills at its foot, and above them a sign of what it is about. */
function footHills(
  pen: Pen,
  width: number,
  height: number,
  { icon: sign }: PictureRecipe,
  seed: number,
): void {
  const hills = Array.from({ length: 5 }, (_, i): Hill => {
    const x = width * (0.1 + i * 0.2)
    return [x, height - 10, width * 0.36, 100 + ((i * 37) % 60), seed + i]
  })
  lay(pen, width, height, hills)
  if (sign) icon(pen, sign, width - 220, height - 350, 170, 'rgba(110,72,32,.1)')
  fade(pen, 0, height - 60, 0, height, width, height)
  fade(pen, 60, 0, 0, 0, width, height)
  fade(pen, width - 60, 0, width, 0, width, height)
}

/** Pale pictures to write on. */
export const washKinds: Record<string, PictureKind> = {
  chatHills: { fields: '', draw: chatHills },
  footHills: { fields: 'icon', draw: footHills },
}
