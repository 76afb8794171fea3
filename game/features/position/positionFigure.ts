import { getUserField } from '../../core/player/userField'
import { clearAvatar } from '../../ui/people/avatarFigure'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'

/** Costumes of the player's own would hide the sect's. */
const noCostume = [0, 0, 0]

/** Shows the player in what his sect wears at a position. */
export function dressFor(role: CommonRoleComp, pos: number): void {
  clearAvatar(role)
  role.setRoleData({ ...getUserField(), pos, fashion: noCostume })
}
