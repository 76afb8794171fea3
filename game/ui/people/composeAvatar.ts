import type { AvatarOptions } from '../../core/view/viewPorts'
import { composeFigure, type FigureView } from './avatarFigure'
import { composePicture } from './avatarPicture'

/** What the appearance editor tells about the figure that it shows; all figures look alike so far. */
export enum AvatarCloth {
  none = 0,
  neck = 1,
  body = 2,
}
export enum AvatarEye {
  open = 1,
  closed = 2,
}
export enum AvatarMode {
  avatar = 1,
  preview = 2,
}

/** Shows how a player looks: whole where the layout has room for a figure, else as a picture of the head. */
export function composeAvatar(
  skin: unknown[],
  view: FigureView,
  options: AvatarOptions = {},
  kind: 'head' | 'full' = 'head',
  small = true,
): void {
  if (view.node1) composeFigure(skin, view, options, small).catch(console.warn)
  else composePicture(skin, view, options, kind, small)
}
