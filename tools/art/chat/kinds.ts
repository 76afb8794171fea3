import { dot, ramp } from '../brush/ink'
import { mist } from '../brush/mist'
import { onLayer, type Pen } from '../canvas'
import { BLUE, behind, fold, GREEN } from '../land/mountains'
import type { PictureKind } from '../recipes'

/** Hills on a sheet of 700 × 890: the middle of each, where its foot lies, width, height, seed. */
const HILLS = [
  [96, 390, 330, 190, 3],
  [536, 410, 420, 240, 8],
  [306, 450, 300, 130, 5],
  [56, 900, 360, 250, 7],
  [396, 910, 360, 170, 10],
  [656, 910, 360, 300, 12],
] as const
const PALE = 0.34

/** A wash behind what people write, so pale that no letter suffers. */
function paleHills(pen: Pen, width: number, height: number): void {
  pen.scale(width / 700, height / 890)
  const paint = (layer: Pen) => {
    dot(layer, 446, 202, 56, '#dc6a48')
    for (const [x, foot, wide, high, seed] of HILLS)
      fold(layer, x, foot, wide, high, behind(seed % 2 ? BLUE : GREEN, '#eadcb8', PALE), seed, { moss: 0.4 })
  }
  onLayer(pen, 700, 890, paint, PALE)
  mist(pen, 0, 350, 700, 170, 0.9, 4, '#efe3c8')
  // The sheet goes on below: no edge may show.
  pen.globalCompositeOperation = 'destination-out'
  pen.fillStyle = ramp(pen, 0, 780, 0, 890, 'rgba(0,0,0,0)', '#000000')
  pen.fillRect(0, 780, 700, 110)
}

/** What lies behind the talk of players. */
export const chatKinds: Record<string, PictureKind> = {
  paleHills: { fields: '', draw: paleHills },
}
