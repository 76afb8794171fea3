import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Texture } from '../../../engine/display/texture'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import { Image } from '../../../engine/ui/image'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { AvatarOptions } from '../../core/view/viewPorts'
import { addMovieTo } from '../widgets/movies'
import { BOTH, costume, isBound, partsWith, type Sex } from './avatarPicture'

const HAIR = 2
const PARTS = [1, 2, 3, 4, 5, 6, 7, 8]
/** Where what falls behind the shoulders lies, and what is worn. */
const BEHIND = '2_1'
const CLOTHES = '9'
const PLAIN_LAYERS = ['9_1', '9_2', '9_3']

/** Movies bear the women's name in a spelling of their own. */
const movieSex: Record<Sex, string> = { male: 'male', female: 'famale' }

/** A view with a group for each layer, "node" and its name; its skin says which lies above which. */
export type FigureView = DisplayObject & Record<string, any> & { disposeArr?: Disposable[] }

interface Figure {
  movies: Map<string, MoviePlayer>
  /** Rises with every call: what loads late must not take the place of what was asked for since. */
  turn: number
}

const figures = new WeakMap<DisplayObject, Figure>()

function figureOf(view: FigureView): Figure {
  let figure = figures.get(view)
  if (!figure) figures.set(view, (figure = { movies: new Map(), turn: 0 }))
  return figure
}

/** Puts a living figure together. Once it stands, only its face can change; whoever wants other clothes clears it before. */
export async function composeFigure(
  description: readonly unknown[],
  view: FigureView,
  options: AvatarOptions = {},
): Promise<void> {
  const figure = figureOf(view)
  const turn = ++figure.turn
  const sex: Sex = description[0] === 2 ? 'female' : 'male'
  const [hair, face, clothes] = Array.isArray(options.fashion) ? options.fashion : []
  const parts = partsWith([...description], hair, face)
  const layers = layersOf(sex, clothes, options)
  const faces = picturesOf(sex, parts)
  // A face that cannot be had is a plain one.
  await Promise.allSettled([
    ...[...faces.values()].map((name) => resources.load(name)),
    ...[...layers.values()].map((name) => Movie.preload(name)),
  ])
  if (turn !== figure.turn || !view.stage) return
  if (!figure.movies.size) {
    for (const [layer, name] of layers)
      figure.movies.set(layer, play(name, view[`node${layer}`], description[0]))
    view.disposeArr?.push({ dispose: () => clearAvatar(view) })
  }
  for (const part of [...PARTS.map(String), BEHIND]) view[`node${part}`].visible = faces.has(part)
  for (const [layer, name] of faces) {
    const put = (picture: Texture | null) => figure.movies.get(layer)?.getMc()?.replaceTexture(picture)
    put(resources.get(name) ?? null)
    hold(view[`node${layer}`], name, put)
  }
}

/** Pictures that nothing on the stage names are freed, so a clear one stands beside each movie that draws from them. */
function hold(layer: DisplayContainer, name: string, loaded: (picture: Texture | null) => void): void {
  for (const former of layer.children.filter((each) => each instanceof Image)) layer.removeChild(former)
  const holder = Object.assign(new Image(), { alpha: 0, touchEnabled: false })
  holder.addEventListener(Event.COMPLETE, () => loaded(holder.texture))
  holder.source = name
  layer.addChild(holder)
}

/** Takes a figure apart, for somebody else or for other clothes. */
export function clearAvatar(view: FigureView): void {
  const figure = figureOf(view)
  figure.turn++
  for (const [layer, movie] of figure.movies) {
    movie.dispose()
    view[`node${layer}`].removeChildren()
  }
  figure.movies.clear()
}

function play(name: string, layer: DisplayContainer, sex: unknown): MoviePlayer {
  const movie = addMovieTo(name, layer)
  // Clothes for both sexes hold two figures.
  movie.play(name.startsWith('common_') && sex === 2 ? '2' : '1')
  return movie
}

/** The movies of all layers. */
function layersOf(sex: Sex, clothes: unknown, options: AvatarOptions): Map<string, string> {
  const own = movieSex[sex]
  const movie = (name: string, prefix = own) => `${prefix}_${name}_ske_json`
  const layers = new Map([...PARTS, BEHIND].map((part) => [String(part), movie(String(part))]))
  const costumeRow = Number(clothes) > 0 ? costume(clothes) : null
  if (costumeRow) layers.set(CLOTHES, movie(`fashion_${clothes}`, costumeRow.sex === BOTH ? 'common' : own))
  else if (options.groupId) layers.set(CLOTHES, movie(robeOf(own, options.groupId, options.position)))
  else for (const layer of [CLOTHES, ...PLAIN_LAYERS]) layers.set(layer, movie(layer))
  return layers
}

/** Who has risen in the sect wears the best robe that there is up to the own rank. */
function robeOf(own: string, sect: number, position = 1): string {
  let rank = position
  while (rank > 1 && !resources.knows(`${own}_group_${sect}_${rank}_ske_json`)) rank--
  return `group_${sect}_${rank}`
}

/** The picture of each part of the face that there is. */
function picturesOf(sex: Sex, parts: readonly number[]): Map<string, string> {
  const pictures = new Map<string, string>()
  for (const part of PARTS)
    if (parts[part]! > 0) pictures.set(String(part), `s_${sex}_${part}_${parts[part]}_png`)
  const hair = parts[HAIR]!
  if (hair > 0 && !isBound(sex, hair)) pictures.set(BEHIND, `s_${sex}_${HAIR}_${hair}_1_png`)
  return pictures
}
