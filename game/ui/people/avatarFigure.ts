import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import type { AvatarOptions } from '../../core/view/viewPorts'
import { AvatarPart, Gender, getPartSize } from '../../shared/avatar'
import { FashionSex } from '../../shared/growth/kinds'
import { addMovieTo } from '../widgets/movies'
import { costume, isBound, partsWith, type Sex } from './avatarPicture'
import { type HeldTexture, holdPartTexture, type PartCut } from './partTextures'

const PARTS = [1, 2, 3, 4, 5, 6, 7, 8]
/** Where what falls behind the shoulders lies, and what is worn. */
const BEHIND = '2_1'
const CLOTHES = '9'
const PLAIN_LAYERS = ['9_1', '9_2', '9_3']
/** Of all decorations this one sits higher. */
const HIGH_DECORATION = 351_004

/** Movies bear the women's name in a spelling of their own. */
const movieSex: Record<Sex, string> = { male: 'male', female: 'famale' }

/** A view with a group for each layer, "node" and its name; its skin says which lies above which. */
export type FigureView = DisplayObject &
  Record<string, any> & {
    disposeArr?: Disposable[]
    /** It outlives its time on the stage, and whoever owns it clears it. */
    __noDispose__?: boolean
    /** Forgets whom it shows. */
    clearRoleData?(): void
  }

interface Figure {
  movies: Map<string, MoviePlayer>
  /** What the parts of the face are drawn with. */
  faces: Map<string, HeldTexture>
  /** Rises with every call: what loads late must not take the place of what was asked for since. */
  turn: number
}

const figures = new WeakMap<DisplayObject, Figure>()

function figureOf(view: FigureView): Figure {
  let figure = figures.get(view)
  if (!figure) figures.set(view, (figure = { movies: new Map(), faces: new Map(), turn: 0 }))
  return figure
}

/** Puts a living figure together. Once it stands, only its face can change; whoever wants other clothes clears it before. */
export async function composeFigure(
  description: readonly unknown[],
  view: FigureView,
  options: AvatarOptions = {},
  small = true,
): Promise<void> {
  const figure = figureOf(view)
  const turn = ++figure.turn
  const wasShown = !!view.stage
  const sex: Sex = description[0] === 2 ? 'female' : 'male'
  const [hair, face, clothes] = Array.isArray(options.fashion) ? options.fashion : []
  const parts = partsWith([...description], hair, face)
  const layers = layersOf(sex, clothes, options)
  const faces = new Map(picturesOf(sex, parts, small).map((cut) => [cut.part, holdPartTexture(cut)]))
  const needed = figure.movies.size ? [] : [...layers.values()]
  // A face that cannot be had is a plain one.
  await Promise.allSettled([
    ...[...faces.values()].map(({ ready }) => ready),
    ...needed.map((name) => Movie.preload(name)),
  ])
  if (turn !== figure.turn || (wasShown && !view.stage)) {
    dispose([...faces.values()])
    return
  }
  if (!figure.movies.size) build(figure, view, layers, description[0], !!options.gotoAndStop)
  const former = [...figure.faces.values()]
  figure.faces = faces
  for (const part of [...PARTS.map(String), BEHIND]) {
    view[`node${part}`].visible = faces.has(part)
    if (faces.has(part)) figure.movies.get(part)?.getMc()?.replaceTexture(faces.get(part)!.texture)
  }
  view.node6.y = parts[AvatarPart.decorate] === HIGH_DECORATION ? -10 : 0
  dispose(former)
}

function build(
  figure: Figure,
  view: FigureView,
  layers: Map<string, string>,
  sex: unknown,
  isStill: boolean,
): void {
  for (const [layer, name] of layers) {
    const movie = addMovieTo(name, view[`node${layer}`])
    // Clothes for both sexes hold two figures.
    const action = name.startsWith('common_') && sex === 2 ? '2' : '1'
    if (isStill) movie.gotoAndStop(action, 1)
    else movie.play(action)
    figure.movies.set(layer, movie)
  }
  if (!view.__noDispose__) view.disposeArr?.push({ dispose: () => takeApart(view) })
}

/** Takes a figure apart, for somebody else or for other clothes. */
export function clearAvatar(view: FigureView): void {
  view.clearRoleData?.()
  takeApart(view)
}

function takeApart(view: FigureView): void {
  const figure = figureOf(view)
  figure.turn++
  dispose([...figure.movies.values(), ...figure.faces.values()])
  figure.movies.clear()
  figure.faces.clear()
}

/** Hidden figures stand still and cost nothing. */
export function lockAvatarUpdate(view: FigureView, lock = true): void {
  for (const { _mc: movie } of figureOf(view).movies.values()) if (movie) movie.updateLock = lock
}

/** The movies of all layers. */
function layersOf(sex: Sex, clothes: unknown, options: AvatarOptions): Map<string, string> {
  const own = movieSex[sex]
  const movie = (name: string, prefix = own) => `${prefix}_${name}_ske_json`
  const layers = new Map([...PARTS, BEHIND].map((part) => [String(part), movie(String(part))]))
  const costumeRow = Number(clothes) > 0 ? costume(clothes) : null
  if (costumeRow)
    layers.set(CLOTHES, movie(`fashion_${clothes}`, costumeRow.sex === FashionSex.MIXED ? 'common' : own))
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

/** The picture of each part of the face that there is. Figures show them half as large as they are painted. */
function picturesOf(sex: Sex, parts: readonly number[], small: boolean): (PartCut & { part: string })[] {
  const [start, shrink, scale] = small ? ['s_', 0.5, 1] : ['', 1, 0.5]
  const gender = Gender[sex]
  const cut = (part: AvatarPart, isBack = false): PartCut & { part: string } => {
    const { w, h } = getPartSize(gender, part, isBack)!
    const name = `${start}${sex}_${part}_${parts[part]}${isBack ? '_1' : ''}_png`
    return { part: isBack ? BEHIND : String(part), name, width: w * shrink, height: h * shrink, scale }
  }
  const pictures = PARTS.filter((part) => parts[part]! > 0).map((part) => cut(part))
  const hair = parts[AvatarPart.hair]!
  if (hair > 0 && !isBound(sex, hair)) pictures.push(cut(AvatarPart.hair, true))
  return pictures
}
