/*
 * Draws one line of an event's ranking, for the scrolling list and for the player's own place
 * alike. The list item passes its data to fillCommActRankRow, which is exported so that the panel
 * can draw the player's own entry through the same code. A tap on an item opens the information of
 * another player.
 */
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { Item } from '../../../../framework/ui/widgets/item'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { BROWN, DEEP_GREEN } from '../../../core/view/colours'
import { plateOf } from '../../../core/view/rankLook'
import { RankDataCache, type RankRow } from '../../../models/rankDataCache'
import {
  type ActivityRankData,
  fillRankRow,
  isGuildKind,
  type RankKind,
  type RankRowView,
} from '../../../ui/rankBar/activityRankRow'

export type OwnRowView = RankRowView & { img_bg: Image; g_has: UIElement; lbl_none: UIElement }

const onPaper = { own: DEEP_GREEN, other: BROWN }

/** Rows of the list and the player's own are filled alike; who has no guild has no place among them. */
export function fillCommActRankRow(view: OwnRowView, row: RankRow, kind: RankKind): void {
  // Either sign is enough: the cache recognises the row, or the row carries the mark itself.
  const isMe = RankDataCache.getIsMe(row) || !!row.isMe
  const lacksGuild = isMe && isGuildKind(kind) && !getUserField('guildId')
  view.lbl_none.visible = lacksGuild
  view.g_has.visible = !lacksGuild
  // A row without a rank counts as 0, and its plate is chosen from that.
  const { rank = 0 } = row
  view.img_bg.source = `box_guild_rankbg_${plateOf(rank)}_png`
  if (!lacksGuild) fillRankRow(view, row, kind, onPaper)
}

export class CommonActivityRankItem extends Item<OwnRowView> {
  override onReady(): void {
    this.tap(this, this.look, this)
  }

  override onDataUpdate(data: ActivityRankData | null): void {
    if (data) fillCommActRankRow(this.view, data.row, data.kind)
  }

  private look(): void {
    const { row, kind } = (this.data as ActivityRankData | null) ?? {}
    // Only personal rows lead to a player; the player's own row and rows without a uId do nothing.
    if (kind === 'personal' && row?.uId && row.uId !== getUserField('uId'))
      void OpenModule.openMyInfo(row.uId)
  }
}
