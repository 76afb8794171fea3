import { soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { row } from '../kit/frames'
import { blend, faint } from '../palette'
import type { PictureRecipe } from '../recipes'

/** Gold, silver and bronze, light enough for dark texts. */
const METALS = ['#e0ad45', '#a9aaa6', '#c9814f']

/** The paper behind one of the first three places, washed with the metal of its medal. */
export function placeRow(pen: Pen, width: number, height: number, { part }: PictureRecipe): void {
  row(pen, width, height, { kind: 'row', size: [width, height] })
  const metal = METALS[Number(part) - 1]!
  pen.save()
  pen.beginPath()
  pen.roundRect(4, 2, width - 8, height - 8, 8)
  pen.clip()
  const wash = pen.createLinearGradient(0, 0, 0, height)
  wash.addColorStop(0, faint(blend(metal, '#fff6dc', 0.45), 0.85))
  wash.addColorStop(1, faint(metal, 0.6))
  pen.fillStyle = wash
  pen.fillRect(0, 0, width, height)
  soft(pen, width / 2, 0, 1, '#fffaf0', 0.3, width * 0.5, height * 0.4)
  pen.restore()
}
