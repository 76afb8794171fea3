import { sheet } from './canvas'
import { encode } from './encode'
import type { MovieFiles } from './figure'
import { MOVIE_KINDS, PICTURE_KINDS } from './kinds'
import { COLOURS } from './palette'
import { seedOf } from './random'
import type { MovieRecipe, PictureRecipe } from './recipes'

export { type ArtKind, checkRecipe } from './check'
export { drawBitmapFont, layFont, subsetFont } from './fonts'
export { painterOf } from './kinds'
export type { ArtFile, FontRecipe, MovieRecipe, PictureRecipe, SoundRecipe } from './recipes'
export { expand } from './recipes'
export { makeSound } from './sound/sounds'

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

const figureOf = (recipe: MovieRecipe) => MOVIE_KINDS[recipe.kind]!.make(recipe)

/** The three files of a skeletal movie. */
export const makeMovie = (name: string, recipe: MovieRecipe): Promise<MovieFiles> =>
  figureOf(recipe).files(name, recipe.plays)

/** How large its picture is going to be. */
export const movieSize = (recipe: MovieRecipe) => figureOf(recipe).size
