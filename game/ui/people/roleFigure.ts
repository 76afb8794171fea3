import { composeFigure, type FigureView } from './avatarFigure'

export { clearAvatar } from './avatarFigure'

interface Person {
  skin?: unknown
  groupId?: number
  group?: number
  position?: number
  pos?: number
  fashion?: unknown
}

/** Shows a player from head to foot. */
export function setRoleFigure(view: FigureView, person: Person): void {
  const { skin, groupId = person.group, position = person.pos, fashion } = person
  if (Array.isArray(skin)) void composeFigure(skin, view, { groupId, position, fashion })
}
