/*
 * Draws one place of a ranking, for the list and for the player's own row beneath it. The data
 * pass through one function that picks the state, the plate and the colours, then through two
 * helpers for the face and for the value. List items read the kind and the open competition from
 * shared state at the time they draw, while the panel hands them over for the own row. A tap on an
 * item goes on to lookAt.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { SkinComponent } from '../../../../engine/ui/skinComponent'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { getSessionValue } from '../../../core/session/sessionValues'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addDisposableListener } from '../../../core/util/disposables'
import { INK } from '../../../core/view/colours'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { isDescendantOf } from '../../../core/view/layout'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import type { RankRow } from '../../../models/rankDataCache'
import { ownRow, personOf } from '../../../models/rankedPeople'
import { RushTopManager } from '../../../models/rushTop/rushTopManager'
import { addTapTip } from '../../../ui/items/tapTips'
import { getRankingKind, isGuildId, type RankingKind } from '../kinds'
import { lookAt } from './rows'

export type RushTopRowView = SkinComponent & {
  img_other: Image
  img_rank: Image
  g_rank: Group
  lbl_rank: Label
  head: HeadView
  g_flag: Group
  img_flag: Image
  lbl_1: Label
  lbl_2: Label
  lbl_3: Label
  btn_tip: Image
}

/**
 * Plate for an own row without a medal; with a medal it takes the plate of its rank like the
 * others.
 */
const OWN_PLATE = 5
/** Of texts, by the plate beneath them. */
const colours = { onLight: INK, onDark: 0xfff3d8 }

interface Look {
  kind: RankingKind
  /** Guilds are ranked, not players. */
  isGuild: boolean
  /** The player's own row, or his guild's, beneath the list. */
  isOwn?: boolean
}

/** Rows of the list and the one beneath it are filled alike. */
export function fillRushTopRankRow(view: RushTopRowView, row: RankRow, { kind, isGuild, isOwn }: Look): void {
  const { rank = 0, sId = 0, flag = 0 } = row
  const isFirst = hasMedal(rank)
  // In a guild ranking the own row without a flag counts as having no guild. The ranking of
  // servers is left out, since no flags are shown there.
  const hasNoGuild = !!isOwn && isGuild && kind !== 'server' && !flag
  view.currentState = hasNoGuild ? 'state_noGuild' : `state_${kind}`
  view.img_other.source = `box_cross_rushtop_rank_${isOwn && !isFirst ? OWN_PLATE : plateOf(rank)}_png`
  // Ranks 2 and 3 and the own row have dark plates. An own row at rank 1 therefore gets the light
  // text too, although a list row at rank 1 gets INK.
  const colour = rank === 2 || rank === 3 || isOwn ? colours.onDark : colours.onLight
  for (const label of [view.lbl_rank, view.lbl_1, view.lbl_2, view.lbl_3]) label.textColor = colour
  view.img_rank.visible = isFirst
  view.g_rank.visible = !isFirst
  if (isFirst) view.img_rank.source = `icon_guild_rankbg_${rank}_png`
  // Rank 0, also taken when the rank is absent, means not ranked and shows a word instead of a
  // number.
  view.lbl_rank.text = rank > 0 ? String(rank) : tr('main@none')
  // The player's own data serve just for his own row in a ranking of people. List rows leave isOwn
  // out and so go through personOf, as do guilds and servers.
  const holder = !isGuild && isOwn && kind !== 'server' ? ownOf(row) : personOf(row)
  showFace(view, holder, kind)
  setForeignText(view.lbl_1, holder.name ?? '')
  view.lbl_2.text = sId > 0 ? tr('main@serverShow1', { v: sId }) : ''
  showValue(view, holder)
}

/** His name as he knows it; a level only where the ranking is about levels. */
const ownOf = (row: RankRow) => Object.assign(ownRow(row), { name: getUserField('uNa'), lv: row.lv })

/**
 * A flag and a head exclude each other, and servers have neither. With guildId 7 and flag 3 the
 * flag shows; with flag 0 and an icon the head does. The flag must be settled first, because the
 * head's line reads its visibility.
 */
function showFace(view: RushTopRowView, row: RankRow, kind: RankingKind): void {
  const { guildId = 0, flag = 0, skin, icon } = row
  view.g_flag.visible = kind !== 'server' && guildId > 0 && flag > 0
  view.head.visible = kind !== 'server' && !view.g_flag.visible && !!(skin?.length || icon)
  if (view.g_flag.visible) setGuildFlag(view.img_flag, flag)
  if (view.head.visible) setHeadView(view.head, row as HeadRecord)
}

/**
 * A row with a level shows the level and leaves the score to the tip; without one, or with level
 * 0, the score itself is shown and the tip's button is hidden.
 */
function showValue(view: RushTopRowView, { lv, score = 0 }: RankRow): void {
  view.lbl_3.text = lv ? String(lv) : formatBigNumber(score)
  const tip = lv ? singleton(RushTopManager).getScoreTipTitle(score) : undefined
  view.btn_tip.visible = !!tip
  addTapTip(view.btn_tip, tip ?? null, false, 'up', { x: 0, y: -10 })
}

export class RushTopRankListItem extends Item<RushTopRowView> {
  override onReady(): void {
    this.disposeArr.push(addDisposableListener(this, TouchEvent.TAP, this.look, this))
  }

  /**
   * An empty slot keeps its former look, and look() ignores taps on it for the same reason: there
   * is no row.
   */
  override onDataUpdate(row: RankRow | null): void {
    if (!row) return
    const isGuild = isGuildId(activity())
    fillRushTopRankRow(this.view, row, { kind: getRankingKind(), isGuild })
  }

  private look({ target }: TouchEvent): void {
    const row = this.data as RankRow | null
    const { btn_tip: tip } = this.view
    // A tap on the visible tip button, or on a part of it, belongs to the tip and must not open a
    // guild or a player as well. A hidden tip takes nothing away from the row.
    if (row && !(tip.visible && isDescendantOf(target as Group, tip))) lookAt(row, activity())
  }
}

/** The competition that is open. */
const activity = (): string => getSessionValue('rushTop_type') ?? ''
