import { soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure, type PartTracks } from '../figure'
import type { MovieRecipe, PictureRecipe } from '../recipes'
import { clothed, SOLES } from './cast/cast'
import { throat } from './cast/fair'
import { bust, collarBehind } from './clothes'
import { neck } from './face'
import { litCloth } from './light'
import type { Look } from './look'
import { PARTS, type PartName, plain } from './parts'
import { person } from './portrait'
import { clipToRing } from './ring'

/** What moves by itself on a figure that lives. */
type Layer = 'cape' | 'body' | 'sash'

/** What players' figures are put together from. All movies have the same origin, between the eyes. */

/** A figure shows this much smaller than a head is measured; soles stand 690 below the origin. */
const SCALE = 0.625
const FEET = 690

/** Where a body's picture lies, in the measures of a head. */
const BODIES = {
  bust: [-124, 50, 272, 128],
  figure: [-300, 50, 600, 800],
} as const

/** The body alone: `shape` "bust" below a head in a ring, "figure" for a tall picture. */
export function body(pen: Pen, width: number, _height: number, recipe: PictureRecipe): void {
  const [x, y, wide] = BODIES[recipe.shape as keyof typeof BODIES]
  const look = plain(recipe.look ?? 'man')
  pen.scale(width / wide, width / wide)
  pen.translate(-x, -y)
  pen.lineJoin = 'round'
  if (recipe.shape === 'figure') {
    dressed(pen, look)
    return
  }
  clipToRing(pen)
  const raised = -38
  pen.translate(0, raised)
  collarBehind(pen, look)
  pen.translate(0, -raised)
  neck(pen, look)
  litCloth(pen, (pen) => {
    pen.translate(0, raised)
    bust(pen, look)
  })
}

const BREATH: PartTracks = { y: '0 0 inOut, 48 1.6 inOut, 96 0' }
const MOVES: Partial<Record<PartName, PartTracks>> = {
  eye: { scaleY: '0 1, 70 1, 72 0.1, 75 1' },
  backHair: { rotation: '0 -0.6 inOut, 48 0.8 inOut, 96 -0.6' },
  beard: { rotation: '0 -0.8 inOut, 48 0.8 inOut, 96 -0.8' },
}

/** One part of a face; its sheet is that part's picture, which the game exchanges for the one that was chosen. */
export function wornPart(recipe: MovieRecipe): Figure {
  const name = (recipe.mark ?? 'face') as PartName
  const { box, paint } = PARTS[name]
  const [x, y, width, height] = box.map((side) => side * SCALE)
  return new Figure(96)
    .picture('part', width, height, (pen) => {
      pen.scale(SCALE, SCALE)
      pen.translate(-box[0] - box[2] / 2, -box[1] - box[3] / 2)
      paint(pen, plain(recipe.look ?? 'man'), 1)
    })
    .part('breath', null, {}, BREATH)
    .part('part', 'part', { parent: 'breath', x: x + width / 2, y: y + height / 2 }, MOVES[name])
}

/** Whoever fights in a coat is ready, whoever owns a gown wears it with grace, monks lean on a staff. */
function worn(look: Look): Look & { stand: keyof typeof SOLES } {
  const { woman, dress, robe } = look
  if (dress === 'monk') return { ...look, stand: 'bell', holds: 'staff' }
  if (dress === 'plain' && woman && robe > '#6') return { ...look, stand: 'grace' }
  const isLight = dress === 'plain' || dress === 'fur'
  return { ...look, stand: isLight && !woman ? 'folded' : 'ready' }
}

/** Clothes between a head that is put on them and the ground. */
function dressed(pen: Pen, plainLook: Look): void {
  const look = worn(plainLook)
  throat(pen, !look.woman, look.skin)
  pen.translate(24, 130)
  pen.scale(1.06, (FEET / SCALE - 130) / (SOLES[look.stand] - 130))
  pen.translate(-24, -130)
  clothed(pen, look)
}

const COSTUME = { x: -344, y: 30, width: 800, height: 1094 }

/** Clothes for the whole figure, or with a mark one layer of them: sash, cape, or the shadow on the ground. */
export function costume(recipe: MovieRecipe): Figure {
  const figure = new Figure(96)
  if (recipe.mark === 'shadow')
    return figure
      .picture('shadow', 300, 40, (pen) => soft(pen, 0, 0, 1, '#140c08', 0.6, 140, 16), 2)
      .part('shadow', 'shadow', { y: FEET })
  const layers: Layer[] = recipe.mark ? [recipe.mark as Layer] : ['cape', 'body', 'sash']
  const [width, height] = [COSTUME.width * SCALE, COSTUME.height * SCALE]
  const look = plain(recipe.look ?? 'man')
  return figure
    .picture('cloth', width, height, (pen) => {
      pen.translate(-width / 2, -height / 2)
      pen.scale(SCALE, SCALE)
      pen.translate(-COSTUME.x, -COSTUME.y)
      // Sash and cape are part of the body's picture.
      if (layers.includes('body')) dressed(pen, look)
    })
    .part(
      'cloth',
      'cloth',
      { x: COSTUME.x * SCALE + width / 2, y: COSTUME.y * SCALE + height, pivot: [0.5, 1] },
      // Breathes from the soles up, so that the neck keeps to the head.
      {
        scaleY: '0 1 inOut, 48 0.9975 inOut, 96 1',
        ...(recipe.mark && { rotation: '0 -0.3 inOut, 48 0.5 inOut, 96 -0.3' }),
      },
    )
}

/** Wide enough for arms that reach out. */
const PERSON = { width: 600, height: 704 }

/** Somebody from head to foot, as on the still picture, who breathes. The soles stand on the origin. */
export function standingPerson({ look, seed = 0 }: MovieRecipe): Figure {
  const { width, height } = PERSON
  const paint = (pen: Pen) => {
    pen.translate(-width / 2, -height / 2)
    person(pen, width, height, { kind: 'person', size: [width, height], look }, seed)
  }
  return new Figure(96)
    .picture('whole', width, height, paint)
    .part('whole', 'whole', { pivot: [0.5, 1] }, { scaleY: '0 1 inOut, 48 1.006 inOut, 96 1' })
}
