/*
 * Shows who has hurt a boss and how much, with the player's own place beneath. The box opens on
 * the reply that bossRanking fetches: its l fills the list, its self the player's own line. Both
 * go through fillBossRankRow, so the two kinds of row look alike.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { OpenModule } from '../../../core/openers/openModule'
import { isSelf } from '../../../core/player/players'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addItemTapListener } from '../../../core/util/disposables'
import { hasMedal } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import { RankDataCache, type RankReply, type RankRow } from '../../../models/rankDataCache'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import type { JinLanBossModel } from './bossModel'

/** Who has hurt a boss how much today. His health says which list is meant: it changes with each fight. */
export const bossRanking = ({ row, state }: JinLanBossModel, isNew = false): Promise<RankReply> =>
  RankDataCache.getData('guildBoss', { cId: row.id, hp: state.hp }, 'r.a', isNew)

interface RankParts {
  img_rank: Image
  lbl_rank: Label
  lbl_name: Label
  lbl_shanghai: Label
}

/**
 * Rank 0 or a missing rank means unranked and shows main@none instead of a number. A rank with a
 * medal shows its icon in place of the number; otherwise the source is set to null, so that a view
 * filled before keeps no old medal.
 */
function fillBossRankRow(view: RankParts, { rank = 0, name, score }: RankRow): void {
  view.img_rank.source = hasMedal(rank) ? `icon_huashan_rank_${rank}_png` : null
  view.lbl_rank.visible = !hasMedal(rank)
  view.lbl_rank.text = rank ? String(rank) : 'main@none'
  setForeignText(view.lbl_name, String(name ?? ''))
  view.lbl_shanghai.text = formatBigNumber(Number(score ?? 0))
}

export class GuildBossRankingBox extends UIComponent {
  declare list_rank: List
  declare grp_no: Group
  declare my: Group & RankParts

  static async show(boss: JinLanBossModel): Promise<void> {
    // The box is built first but opened after the ranking has come, so onReady has its data at
    // once. If the request rejects, no box opens.
    UIOpen.openBox(new GuildBossRankingBox(), await bossRanking(boss))
  }

  constructor() {
    super()
    this.skinName = 'GuildBossRankingSkin'
  }

  override onReady({ l, self }: RankReply): void {
    this.list_rank.itemRenderer = GuildBossRankItem
    this.disposeArr.push(
      addItemTapListener(this.list_rank, ({ item }) => {
        const { uId } = item
        // A tap on the player's own row, or on one without a uId, does nothing.
        if (uId && !isSelf(uId)) void OpenModule.openMyInfo(uId)
      }),
    )
    setListData(this.list_rank, l)
    // With an empty list the notice takes the place of the player's line, and self is not read at
    // all.
    this.grp_no.visible = !l.length
    this.my.visible = !!l.length
    if (l.length) fillBossRankRow(this.my, self)
  }
}

class GuildBossRankItem extends Item<RankParts> {
  override onDataUpdate(row: RankRow | null): void {
    if (row) fillBossRankRow(this.view, row)
  }
}
