/*
 * Fills head views and ranking rows from a player's or fighter's record. A call first settles
 * whether the person is hidden, then sets name and frame, and after that the portrait and either
 * the avatar or a whole figure. Views may lack any part and may be used again for somebody else,
 * so visibility is set anew for the parts that come and go. Drawing avatars and figures is left to
 * `viewPorts`.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { isNpcId } from '../player/players'
import { serverNow } from '../time/serverClock'
import { setImageSource } from './layout'
import { hasMedal, plateOf } from './rankLook'
import { setForeignText } from './richText'
import { viewPorts } from './viewPorts'

/** A player or fighter, as the server or a fight sends it. */
export interface HeadRecord {
  uName?: string
  /** Until then nobody may know who it is; server seconds. */
  hideTs?: number
  /** Changed into somebody else. */
  henshin?: unknown
  /** The frame that a martial-arts card gives. */
  cardEso?: { id?: number } | number | unknown[] | null
  /** A monster's stage. */
  atkFloor?: number
  /**
   * Below 100000 it is an NPC's id; together with `atkFloor` it is the key of a monster.
   */
  cId?: number
  /** The chosen frame: an item, or a place among the ordinary ones. */
  cShow?: number | string
  type?: number
  sex?: number
  /** A head picture, and the address of one. */
  icon?: number | string
  /**
   * Counts only when there is no `icon` and the person is not hidden.
   */
  iconUrl?: string
  /** The parts of the avatar. */
  skin?: unknown[]
  group?: number
  position?: number
  /**
   * Read when `position` is missing.
   */
  pos?: number
  fashion?: unknown
  specialIcon?: unknown
}

export type HeadView = DisplayObject & {
  lbl_name?: Label | null
  img_bg?: Image | null
  img_bg_front?: Image | null
  img_head?: Image | null
  grp_role?: DisplayObject | null
  /**
   * Used only by views without `grp_role`.
   */
  grp_player?: DisplayObject | null
  __headScale__?: number
}

const hiddenFrame = 101001
/**
 * Numbers below 100 are places in this list, so the order matters: 0 is the default frame and 11
 * gives 100011.
 */
const frames = [
  101000, 101001, 101002, 101003, 101004, 101005, 101006, 101007, 101008, 101009, 101010, 100011,
]
/** The only card whose frame has a part that lies over the head. */
const frontedCard = 1510602
/** Fighters that are things to be picked up. */
const pickItem = 100

export function setHeadView(
  view: HeadView,
  record: HeadRecord,
  group?: number | null,
  position?: number | null,
  fashion: unknown = record.fashion,
  hidden = false,
): void {
  // The time can only add to the caller's `hidden`, never lift it.
  if (record.hideTs && record.hideTs > serverNow()) hidden = true
  if (view.lbl_name) setForeignText(view.lbl_name, record.uName)
  setFrame(view, record, hidden)
  const { img_head: head, grp_role: role, __headScale__: scale } = view
  // Must come before the portrait, because centring reckons with the scale.
  if (head && scale) head.scaleX = head.scaleY = scale
  // Such things keep the frame set above but have neither head nor avatar.
  if (record.type === pickItem) {
    if (head) head.visible = false
    if (role) role.visible = false
    return
  }
  if (head) setPortrait(head, record, hidden)
  if (role) setAvatar(view, role, record, { group, position, fashion }, hidden)
  else if (view.grp_player) {
    view.grp_player.visible = !hidden
    if (hidden) return
    if (!isNpcId(record.cId)) viewPorts.setRoleFigure(view, record)
    else {
      const icon = record.icon ?? getConfig('npc_json', `${record.cId}.icon`)
      // Passes a copy, so that the icon from the table does not end up in the caller's record.
      viewPorts.setNpcFigure(view, { ...record, icon })
    }
  }
}

function setFrame({ img_bg: frame, img_bg_front: front }: HeadView, record: HeadRecord, hidden: boolean) {
  // A view without a back frame, or somebody in another shape, counts as having no card, which
  // also hides the front part.
  let card = frame && !record.henshin ? cardOf(record) : 0
  if (card && hidden) card = hiddenFrame
  if (front) {
    front.visible = card === frontedCard
    if (front.visible) front.source = `head_bg_player_${frontedCard}_2_png`
  }
  // A card's number goes into the picture's name as it is, while an ordinary frame first goes
  // through the item table.
  if (frame) frame.source = `head_bg_player_${card || frameIcon(record, hidden)}_png`
}

function cardOf({ cardEso: card }: HeadRecord): number {
  if (typeof card === 'number') return card
  // Null, any array and an object without an id all mean no card.
  return (card && !Array.isArray(card) && (card as { id?: number }).id) || 0
}

function frameIcon(record: HeadRecord, hidden: boolean): number {
  const { atkFloor, cId, cShow } = record
  if (!hidden && !atkFloor && !cShow) return frames[0]
  let item = Number.parseInt(String(cShow), 10)
  // Hiding goes before a monster's stage, and that before the chosen frame. A monster of quality 3
  // gets item 101003 and then that item's icon.
  if (hidden) item = hiddenFrame
  else if (atkFloor) item = getConfig('monster_json', `${cId}.stage.${atkFloor}.quality`, 0)
  if (item < 100) item = frames[item]
  return getConfig('item_json', item)?.icon || frames[0]
}

function setPortrait(head: Image, record: HeadRecord, hidden: boolean): void {
  const { icon, iconUrl, sex } = record
  const address = !hidden && !icon && iconUrl
  head.visible = !!(hidden || icon || address)
  if (address && isOwnPicture(address)) head.source = address
  else if (head.visible) {
    // Also stands in for an address that may not be shown.
    const nobody = sex === 1 ? 60004 : 60005
    setImageSource(head, getRoleImage(hidden || !icon ? nobody : icon, 'head')!, true)
  }
}

/** Players choose these addresses: a stranger's server would learn who looks at them. */
function isOwnPicture(address: string): boolean {
  // Outside a page there is no origin, and relative addresses then fail to parse and are refused.
  const own = globalThis.location?.origin
  const url = URL.canParse(address, own) ? new URL(address, own) : null
  return !!url && (url.origin === own || (url.protocol === 'https:' && isTrusted(url.origin)))
}

/**
 * Compares the whole origin, so another port or subdomain does not match.
 */
const isTrusted = (origin: string) => viewPorts.pictureOrigins.includes(origin)

interface Wearing {
  group?: number | null
  position?: number | null
  fashion: unknown
}

function setAvatar(
  view: HeadView,
  role: DisplayObject,
  record: HeadRecord,
  { group, position, fashion }: Wearing,
  hidden: boolean,
): void {
  const { skin, specialIcon } = record
  // The record may itself be the list of avatar parts; it then has no group, position or special
  // icon to fall back on.
  const isBare = Array.isArray(record)
  role.visible = !hidden && (isBare || !!skin?.length)
  // Nothing is composed for an avatar that stays invisible.
  if (!role.visible) return
  if (isBare) {
    viewPorts.composeAvatar(record, view, {
      groupId: group ?? 0,
      position: position ?? undefined,
      fashion,
    })
    return
  }
  viewPorts.composeAvatar(skin!, view, {
    groupId: group ?? record.group,
    position: position ?? record.position ?? record.pos,
    fashion,
    specialIcon,
  })
}

export type RankItemView = DisplayObject & {
  img_bg?: Image | null
  img_rank?: Image | null
  lbl_rank?: Label | null
  head?: HeadView | null
}

/** The first three have pictures of their own; 0 is who has no rank. */
export function setRankItemView(view: RankItemView, row: HeadRecord & { rank: number }): void {
  const { img_bg: background, img_rank: medal, lbl_rank: label, head } = view
  const { rank } = row
  // Rank 2 gives plate 2; ranks 0 and 12 both give plate 4.
  if (background) background.source = `box_guild_rankbg_${plateOf(rank)}_png`
  if (medal) {
    medal.visible = true
    medal.source = `icon_guild_rankbg_${plateOf(rank)}_png`
  }
  if (label) {
    label.visible = !hasMedal(rank)
    label.text = rank ? String(rank) : 'main@none'
  }
  // The row doubles as the record of its head.
  if (head) setHeadView(head, row)
}

const roleImages = ['half', 'full', 'head']

export function getRoleImage(id: number | string, kind: string): string | undefined {
  return roleImages.includes(kind) ? `role_${kind}_${id}_png` : undefined
}
