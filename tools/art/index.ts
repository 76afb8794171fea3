import { sheet } from './canvas'
import { encode } from './encode'
import { PICTURE_KINDS } from './kinds'
import { COLOURS } from './palette'
import { seedOf } from './random'
import type { PictureRecipe } from './recipes'

export { type ArtKind, checkRecipe } from './check'
export { asWebp } from './encode'
export { drawBitmapFont, subsetFont } from './fonts'
export { makeMovie } from './movies'
export type { ArtFile, FontRecipe, MovieRecipe, PictureRecipe, SoundRecipe } from './recipes'
export { expand } from './recipes'
export { makeSound } from './sounds'

/** A picture's file: png, jpg or webp, as its name ends. */
export async function drawPicture(name: string, recipe: PictureRecipe): Promise<Buffer> {
  const [width, height] = recipe.size
  const { canvas, pen } = sheet(width, height)
  if (name.endsWith('.jpg')) {
    // JPEG knows no clear ground and would make it black.
    pen.fillStyle = COLOURS.paper
    pen.fillRect(0, 0, width, height)
  }
  PICTURE_KINDS[recipe.kind]!.draw(pen, width, height, recipe, recipe.seed ?? seedOf(name))
  return encode(name, canvas)
}
