/*
 * Checks art recipes before they are drawn and gathers every fault it can as a readable sentence,
 * rather than throwing at the first. A recipe is sent to the checker for its sort; pictures and
 * movies first look up their kind, whose field list then decides which fields may or must appear.
 * Appearance fields are checked alike for both. Names are compared with the lists exported by the
 * drawing and sound modules, so a name added there is accepted here too.
 */
import { hasIcon, iconsLike } from './canvas'
import { MOVIE_KINDS, PICTURE_KINDS } from './kinds'
import { hourNames, placeNames, weatherNames } from './land/scenery'
import { TONES } from './palette'
import { LOOKS } from './people/look'
import type { FontRecipe, MovieRecipe, PictureRecipe, SoundRecipe } from './recipes'
import { moments } from './sound/blows'
import { soundKinds, tuneNames } from './sound/sounds'
import { MATERIALS } from './things/materials'
import { THINGS } from './things/paint'

export type ArtKind = 'picture' | 'font' | 'movie' | 'sound'

/** What is wrong with a recipe, each with what would be right; empty when all is well. */
export function checkRecipe(what: ArtKind, recipe: object): string[] {
  if (what === 'picture') return checkPicture(recipe as PictureRecipe)
  if (what === 'movie') return checkMovie(recipe as MovieRecipe)
  return what === 'font' ? checkFont(recipe as FontRecipe) : checkSound(recipe as SoundRecipe)
}

/**
 * Returns an empty list or a single fault, so callers can spread it into theirs. A missing value
 * is a fault as well, which is why optional fields are tested before the call.
 */
const oneOf = (what: string, value: string | undefined, known: string[]): string[] =>
  value !== undefined && known.includes(value)
    ? []
    : [
        `${what} ${value === undefined ? 'is missing' : `"${value}" is unknown`}; there are ${known.join(', ')}`,
      ]

/** Fields of a kind are written "icon! colour": those with "!" must be there. */
function checkFields(recipe: object, fields: string, always: string[]): string[] {
  const faults: string[] = []
  // "icon! colour" yields `icon` and `colour` besides the fields that are always allowed. A kind
  // without fields has an empty string, which splits into one empty name; `filter(Boolean)` drops
  // it.
  const known = [...always, ...fields.split(' ').map((field) => field.replace('!', ''))].filter(Boolean)
  for (const field of Object.keys(recipe))
    if (!known.includes(field))
      faults.push(`"${field}" means nothing here; this kind heeds ${known.join(', ')}`)
  for (const field of fields.split(' '))
    if (field.endsWith('!') && !(field.slice(0, -1) in recipe))
      faults.push(`"${field.slice(0, -1)}" is missing`)
  return faults
}

type Appearance = Pick<PictureRecipe, 'icon' | 'colour' | 'thing' | 'of' | 'look'>

function checkLook({ icon, colour, thing, of, look }: Appearance): string[] {
  const faults: string[] = []
  // The traits of all groups are pooled, so a word passes whichever group it belongs to.
  const traits: string[] = Object.values(LOOKS).flat()
  // Splits at single spaces: a doubled space gives an empty word, which is looked up like the
  // others.
  for (const trait of look?.split(' ') ?? []) faults.push(...oneOf('trait', trait, traits))
  for (const material of of?.split(' ') ?? [])
    faults.push(...oneOf('material', material, Object.keys(MATERIALS)))
  if (thing !== undefined) faults.push(...oneOf('thing', thing, Object.keys(THINGS)))
  if (icon !== undefined && !hasIcon(icon))
    faults.push(
      `icon "${icon}" is unknown; perhaps ${iconsLike(icon).join(', ') || 'look at game-icons.net'}`,
    )
  // Six hex digits pass as they are. Anything else must be a tone's name, so the short form "#abc"
  // is reported.
  if (colour !== undefined && !/^#[\da-f]{6}$/i.test(colour))
    faults.push(...oneOf('colour', colour, [...Object.keys(TONES), '#rrggbb']))
  return faults
}

function checkPicture(recipe: PictureRecipe): string[] {
  const kind = PICTURE_KINDS[recipe.kind]
  // Without a known kind there is no field list to check against, so this fault stands alone.
  if (!kind) return oneOf('kind', recipe.kind, Object.keys(PICTURE_KINDS))
  const faults = [...checkFields(recipe, kind.fields, ['kind', 'size', 'grid', 'seed']), ...checkLook(recipe)]
  const [width, height] = recipe.size ?? []
  // Written as a negation so that a missing size or NaN fails too. It returns early because the
  // grid test needs both numbers.
  if (!(width! > 0 && height! > 0)) return [...faults, '"size" must be [width, height]']
  if (recipe.grid) {
    const [x, y, w, h] = recipe.grid
    // Touching the edge is allowed: in a picture 64 wide, x 48 with w 16 ends at 64 and passes,
    // while x 50 ends at 66 and is reported.
    if (!(x >= 0 && y >= 0 && w > 0 && h > 0 && x + w <= width! && y + h <= height!))
      faults.push(
        `"grid" [${recipe.grid}] leaves the picture of ${width} × ${height}; it is [x, y, width, height]`,
      )
  }
  if (recipe.quality !== undefined && !(recipe.quality >= 0 && recipe.quality <= 10))
    faults.push(`"quality" is ${recipe.quality}; items have 0 to 10`)
  if (recipe.scene !== undefined) {
    // Words count by position: place, hour, weather. The hour may be left out only if no weather
    // follows, as a second word is always read as the hour.
    const [place, hour = 'day', falling] = recipe.scene.split(' ')
    faults.push(...oneOf('scene', place, placeNames), ...oneOf('hour', hour, hourNames))
    if (falling) faults.push(...oneOf('weather', falling, weatherNames))
  }
  return faults
}

function checkMovie(recipe: MovieRecipe): string[] {
  const kind = MOVIE_KINDS[recipe.kind]
  if (!kind) return oneOf('kind', recipe.kind, Object.keys(MOVIE_KINDS))
  return [...checkFields(recipe, kind.fields, ['kind', 'plays']), ...checkLook(recipe)]
}

function checkFont(recipe: FontRecipe): string[] {
  // Repeats the keys of `FONT_FILES`; a font added there must be added here as well.
  const faults = oneOf('family', recipe.family, ['Brush', 'Title', 'Body'])
  if (!(recipe.size > 0)) faults.push('"size" is missing')
  if (!recipe.text) faults.push('"text" is missing: every sign the font must hold')
  if (recipe.colours?.length !== 2) faults.push('"colours" must be [top, bottom]')
  return faults
}

function checkSound(recipe: SoundRecipe): string[] {
  const faults = oneOf('kind', recipe.kind, soundKinds)
  // A blow's mark is optional, but music must name its tune: there a missing one is reported.
  if (recipe.kind === 'blow' && recipe.mark) faults.push(...oneOf('moment', recipe.mark, moments))
  return recipe.kind === 'music' ? [...faults, ...oneOf('tune', recipe.tune, tuneNames)] : faults
}
