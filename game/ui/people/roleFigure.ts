import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { resources } from '../../../engine/resource/resourceManager'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { getRoleImage } from '../../core/view/heads'
import { releaseRes, retainRes } from '../memory/resourceRelease'
import { setEnabled } from '../widgets/greyed'
import type { FigureView } from './avatarFigure'
import { composeAvatar } from './composeAvatar'
import { type FigurePlaces, placeFigure } from './figurePlace'

/** Whom a figure shows: a player by `skin`, anybody else by `icon`. */
export interface RoleFigureData {
  skin?: unknown[]
  /** A person's number, or the name of a picture. */
  icon?: number | string
  sex?: number
  groupId?: number
  group?: number
  position?: number
  pos?: number
  fashion?: unknown
  gotoAndStop?: boolean
  /** Grey and still. */
  disable?: boolean
  noAni?: boolean
  /** When somebody who lies dead will be back, in server seconds. */
  nextTime?: number
}

export type PictureKind = 'full' | 'half' | 'head'

/** Layouts have some of these parts. */
export type RoleFigureView = FigureView &
  FigurePlaces & { grp_root?: UIElement; anim?: Group; img_role?: Image }

/** Whose place stands for all players, by sex. */
const anybody = { man: 10_000, woman: 9999 }

export function setRoleFigure(
  view: RoleFigureView,
  data: RoleFigureData,
  kind: PictureKind = 'full',
  adjust?: string,
  scale = 1,
): void {
  const { skin, icon, sex, group, pos } = data
  if (view.grp_root) view.grp_root.scaleX = scale
  placeFigure(view, icon ?? (sex === 2 ? anybody.woman : anybody.man), adjust, scale)
  if (!Array.isArray(skin)) {
    if (icon) setNpcFigure(view, data, kind)
    return
  }
  for (const part of [view.anim, view.img_role]) if (part) part.visible = false
  if (!view.grp_player) return
  view.grp_player.visible = true
  const { groupId = group, position = pos, fashion, gotoAndStop } = data
  composeAvatar(skin, view, { groupId, position, fashion, gotoAndStop })
}

/** What a view shows of somebody who is no player. */
class NpcFigure implements Disposable {
  animation: MoviePlayer | null = null
  private name = ''
  private readonly pictures = new Set<string>()

  play(name: string, holder: DisplayContainer): void {
    if (this.animation && this.name === name) return
    this.animation?.dispose()
    this.name = name
    this.animation = Movie.create(name, false)
    holder.addChildAt(this.animation, 0)
    this.animation.play('1', 0)
  }

  /** Whole people are large: their pictures go with the last view that shows them. */
  hold(picture: string): void {
    if (this.pictures.has(picture)) return
    this.pictures.add(picture)
    retainRes(picture)
  }

  dispose(): void {
    this.animation?.dispose()
    this.animation = null
    for (const picture of this.pictures) releaseRes(picture)
    this.pictures.clear()
  }
}

const npcs = new WeakMap<object, NpcFigure>()

/** Takes part in the view's time on the stage, and comes anew with the next. */
function npcOf(view: RoleFigureView): NpcFigure {
  const known = npcs.get(view)
  if (known) return known
  const figure = new NpcFigure()
  npcs.set(view, figure)
  view.disposeArr?.push({
    dispose() {
      npcs.delete(view)
      figure.dispose()
    },
  })
  return figure
}

export function setNpcFigure(
  view: RoleFigureView,
  { icon, disable, noAni }: RoleFigureData,
  kind: PictureKind = 'full',
): void {
  const { anim, img_role: picture, grp_player: player } = view
  if (player) player.visible = false
  const movie = `npc_full_${icon}_ske_json`
  const isMoving = !!anim && !disable && !noAni && resources.knows(movie)
  if (anim) anim.visible = isMoving
  if (picture) picture.visible = !isMoving
  if (isMoving) npcOf(view).play(movie, anim)
  else if (picture && icon) {
    const name = typeof icon === 'number' ? getRoleImage(icon, kind)! : icon
    if (typeof icon === 'number' && kind === 'full') npcOf(view).hold(name)
    picture.source = name
    setEnabled(picture, !disable)
  }
}

/** The animation that a view shows of somebody who is no player. */
export const npcAnimation = (view: object): MoviePlayer | null => npcs.get(view)?.animation ?? null
