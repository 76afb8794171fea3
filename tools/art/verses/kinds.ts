/*
 * Paints verses as pictures: on a hanging scroll, under an emblem, or bare. All three leave the
 * setting of the signs to `columns`, which fits them to the room it is given, so each painter only
 * decides on that room and on what surrounds it. The scroll also uses what `columns` returns to
 * place its seal.
 */
import { ramp, soft } from '../brush/ink'
import { seal } from '../brush/letters'
import { paper } from '../brush/paper'
import { ring } from '../brush/strokes'
import type { Pen } from '../canvas'
import { COLOURS } from '../palette'
import type { PictureKind, PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { columns } from './columns'

const ROD = 22

function rod(pen: Pen, y: number, width: number): void {
  // `over` lets a bar stand out above and below the rod's own thickness, which makes the end caps
  // 26 high on a rod of 22.
  const bar = (x: number, wide: number, over: number, ...colours: string[]) => {
    pen.fillStyle = ramp(pen, 0, y, 0, y + ROD, ...colours)
    pen.beginPath()
    pen.roundRect(x, y - over, wide, ROD + over * 2, 6)
    pen.fill()
  }
  bar(10, width - 20, 0, '#8a5a34', '#5a3018', '#2c160c')
  for (const x of [2, width - 22]) bar(x, 20, 2, '#f7dfa0', '#c9953e', '#7a5220')
}

/** A scroll that hangs between two rods, a verse in its middle, and a seal at the end. */
function hangingScroll(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const [x, y, wide, high] = [26, ROD, width - 52, height - ROD * 2]
  // Saved so that the shadow falls from the cloth alone and not from the lines, paper and rods
  // that follow.
  pen.save()
  pen.shadowColor = 'rgba(20,10,4,.6)'
  pen.shadowBlur = 14
  pen.shadowOffsetY = 6
  pen.fillStyle = ramp(pen, x, 0, x + wide, 0, '#35504a', '#48695f', '#35504a')
  pen.fillRect(x, y, wide, high)
  pen.restore()
  pen.strokeStyle = COLOURS.gold
  pen.lineWidth = 1.6
  pen.strokeRect(x + 7, y + 7, wide - 14, high - 14)
  const [left, top, across, down] = [x + 16, y + 44, wide - 32, high - 88]
  paper(pen, left, top, across, down, seed)
  pen.strokeStyle = 'rgba(60,40,20,.5)'
  pen.strokeRect(left, top, across, down)
  // Each rod overlaps the cloth by 4: the upper one spans 4 to 26, and the cloth begins at 22.
  // They come after it to hide its ends.
  for (const at of [4, height - ROD - 4]) rod(pen, at, width)
  // The foot of the last column moves with the length of the verse, and the seal follows it, sized
  // by the signs. The height held back leaves room for it below a full column.
  const [endX, endY, size] = columns(pen, recipe.words!, left + 22, top + 30, across - 44, down - 106)
  seal(pen, endX - size * 0.3, endY + size * 0.2, size * 0.6, '江湖')
}

/** A thing in a ring of red ink, and below it what it stands for. */
function emblem(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  // Half the width serves as the height too, so the emblem fills a square at the top and the words
  // begin 6 below it. The picture must therefore be taller than wide.
  const x = width / 2
  soft(pen, x, x, width * 0.52, '#fff6dc', 0.9)
  ring(pen, x, x, width * 0.42, '#a8321f', 5, 7)
  paintThing(pen, recipe.thing!, x, x, width * 0.6, { of: recipe.of, quality: recipe.quality })
  columns(pen, recipe.words!, 0, width + 6, width, height - width - 6)
}

/** Writing in columns, parted by "|". */
export const verseKinds: Record<string, PictureKind> = {
  hangingScroll: { fields: 'words!', draw: hangingScroll },
  emblemVerse: { fields: 'thing! of words! quality', draw: emblem },
  verse: {
    fields: 'words!',
    draw: (pen, width, height, recipe) => void columns(pen, recipe.words!, 0, 0, width, height),
  },
}
