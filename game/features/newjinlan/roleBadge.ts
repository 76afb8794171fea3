/*
 * Shows a badge for roles other than MEMBER. The picture's name is built from the role number and
 * is set only when the badge shows.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { MEMBER } from '../../shared/guild/roles'

export type GuildRoleBadge = DisplayObject & { img_postion: Image }

/** Ordinary members wear none. */
export function setGuildRoleIcon(badge: GuildRoleBadge, role: number): void {
  badge.visible = role !== MEMBER
  if (badge.visible) badge.img_postion.source = `icon_bigbrother_jinlan_${role}_png`
}
