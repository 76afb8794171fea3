import type { DisplayObject } from '../../../engine/display/displayObject'

export interface AvatarOptions {
  groupId?: number
  position?: number
  fashion?: unknown
  specialIcon?: unknown
  /** Stand still. */
  gotoAndStop?: boolean
  /** What the appearance editor says of the figure that it shows. */
  inAvatarScene?: boolean
  diyMode?: boolean
  mode?: number
  cloth?: number
  eye?: number
}

type Figure = DisplayObject & Record<string, any>

/** What draws figures stands above the core services and puts its functions here. */
export const viewPorts = {
  /** Puts an avatar's parts together in the view's `grp_role`. */
  composeAvatar: (_parts: unknown[], _view: Figure, _options: AvatarOptions): void => {},
  /** Draw a player's or another figure in the view's `grp_player`. */
  setRoleFigure: (_view: Figure, _record: object): void => {},
  setNpcFigure: (_view: Figure, _record: object): void => {},
  /** Origins besides the page's own from which players' head pictures may come. */
  pictureOrigins: [] as string[],
}
