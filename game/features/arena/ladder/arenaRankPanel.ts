/*
 * Shows the ladder in a box, with the player's own row kept apart from the list. The rows are
 * fetched before the box is opened and do not change while it is open, whereas the own row follows
 * the arena info. Both kinds of row are drawn by the same function, which decides on plate, medal
 * and head.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { Image } from '../../../../engine/ui/image'
import type { SkinComponent } from '../../../../engine/ui/skinComponent'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { addDisposableListener } from '../../../core/util/disposables'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import { RankDataCache, type RankRow } from '../../../models/rankDataCache'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { getArenaInfo } from '../state'
import { getArenaRank, ownRankRow } from './arenaRank'

/**
 * If the held reply was asked for with a smaller number, getArenaRank sends a new request.
 */
const ROWS = 100
const OWN_PLATE = 5

type RowView = SkinComponent & {
  bg: Image
  img_rank: Image
  lbl_rank: Label
  head: HeadView
  lbl_name: Label
  lbl_jifen: Label
}

/** The whole ladder of the own server. */
export class ArenaRankPanel extends UIComponent {
  declare list: List
  declare comp_my: RowView

  static async show(): Promise<void> {
    // A failed request becomes undefined, and then no box opens at all.
    const reply = await getArenaRank(ROWS).catch(() => undefined)
    if (reply) UIOpen.openBox(new ArenaRankPanel(), reply.l)
  }

  constructor() {
    super()
    this.skinName = 'PanelHuashanRankSkin'
  }

  override onReady(rows: RankRow[]): void {
    this.list.itemRenderer = ArenaRankItem
    setListData(this.list, rows)
    // Rank and score come from the arena info rather than from the ladder reply, so the row is
    // right for players below the last row too.
    const showOwn = () => {
      const { rank, score } = getArenaInfo() ?? {}
      fillRow(this.comp_my, ownRankRow({ rank, score }))
    }
    this.disposeArr.push(cache.onChange('NewArena.getInfo', showOwn))
    showOwn()
  }
}

class ArenaRankItem extends Item<RowView> {
  override onReady(): void {
    const { head } = this.view
    this.disposeArr.push(
      addDisposableListener(head, TouchEvent.TAP, () => {
        // Read at the tap, since onDataUpdate can have given this item another row after onReady.
        const { uId } = this.data
        if (uId && uId !== getUserField('uId')) void OpenModule.openMyInfo(uId)
      }),
    )
  }

  override onDataUpdate(row: RankRow | null): void {
    if (row) fillRow(this.view, row)
  }
}

function fillRow(view: RowView, row: RankRow): void {
  const { rank = 0, name, score } = row
  const isOwn = RankDataCache.getIsMe(row)
  // The own row keeps plate 5 at any rank, while the rank picture below still goes by the rank
  // itself.
  view.bg.source = `box_lunjian_rank_${isOwn ? OWN_PLATE : plateOf(rank)}_png`
  view.img_rank.source = `icon_guild_rankbg_${plateOf(rank)}_png`
  view.lbl_rank.visible = !hasMedal(rank)
  view.lbl_rank.text = rank ? String(rank) : tr('main@none')
  // For the own row the head is built from the present user data, as the ladder reply may hold an
  // older look.
  setHeadView(view.head, (isOwn ? ownRankRow(row) : row) as HeadRecord)
  setForeignText(view.lbl_name, String(name ?? ''))
  view.lbl_jifen.text = String(score ?? 0)
}
