/*
 * Lists who has hurt the boss most, in a view that folds, with a row for the player himself below.
 * New ranks arrive by RankEvent.refresh_ranklist in showRanks, which keeps them, fills the own row
 * and, when open, the list. toggle changes the skin's state and, on opening, fills the list from
 * the ranks kept. Both end in showOwn, which decides whether the own row is needed and how high
 * the list may be.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { on } from '../../../framework/runtime/events'
import { Component } from '../../../framework/ui/component'
import { setSkin } from '../../../framework/ui/setSkin'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getOwnGuildName } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { formatBigNumber } from '../../core/util/bigNumber'
import { callLaterTwice } from '../../core/view/delays'
import { type RankItemView, setRankItemView } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { setForeignText } from '../../core/view/richText'
import { RankEvent } from '../../models/rankDataCache'
import type { DamageRank } from '../../shared/fight'
import { setListData } from '../../ui/widgets/listData'
import type { HurtRanks } from '../fighter'
import { HurtRankKind } from '../results/hurtRanks'

type Ranks = Omit<HurtRanks, 'type'>
type Row = RankItemView & { lbl_guildName: Label; lbl_score: Label }

function showRow(row: Row, rank: DamageRank, isCross: boolean): void {
  setRankItemView(row, rank)
  setForeignText(row.lbl_guildName, rank.name + (isCross ? tr('main@serverShow4', { v: rank.sId }) : ''))
  row.lbl_score.text = formatBigNumber(rank.score)
}

class HurtRankItem extends Item<Row> {
  /**
   * Without data the row keeps what it last showed.
   */
  override onDataUpdate(shown: { rank: DamageRank; isCross: boolean } | null): void {
    if (shown) showRow(this.view, shown.rank, shown.isCross)
  }
}

/** Whoever is not among these has a row of his own below them. */
const first = 3
/**
 * Heights of the scroller in the open state: lower when the own row needs room beneath it.
 */
const heights = { alone: 129, withOwn: 82 }

/** Who has hurt the boss most, at the edge of the fight. */
export class HurtRankView extends Component {
  declare list_rank: List
  declare scroller: Scroller
  declare img_open: Image
  declare img_close: Image
  declare comp_my: Row & Group
  declare g_my: Group

  constructor(
    private ranks: Ranks,
    private readonly kind: HurtRankKind,
    private readonly isCross = false,
  ) {
    super()
    this.touchEnabled = false
    setSkin(this, `ViewGuildDailybossNewHurtRank${isCross ? 2 : ''}Skin`)
  }

  override onReady(): void {
    super.onReady()
    this.list_rank.itemRenderer = HurtRankItem
    on(RankEvent.refresh_ranklist, this.showRanks, this, this.disposeArr)
    for (const image of [this.img_open, this.img_close]) this.tap(image, this.toggle, this)
    // Has to come before showRanks, which fills the list in the open state and skips it otherwise.
    this.currentState = 'open'
    this.showRanks(this.ranks)
  }

  private showRanks(ranks: Ranks): void {
    this.ranks = ranks
    // Without an entry of his own the player still gets a row, with score 0 and rank 0.
    showRow(this.comp_my, ranks.self ?? this.unranked(), this.isCross)
    if (this.currentState === 'open') this.fill()
    this.showOwn()
  }

  /**
   * In a ranking of guilds the row bears the guild's name, though the id stays the player's.
   */
  private unranked(): DamageRank {
    const { uId, uNa, sId } = getUserField()
    return {
      id: uId,
      name: this.kind === HurtRankKind.guild ? getOwnGuildName() : uNa,
      sId,
      score: 0,
      rank: 0,
    }
  }

  /**
   * The item renderer sees nothing but its data, so isCross travels with each rank.
   */
  private fill(): void {
    setListData(
      this.list_rank,
      this.ranks.l.map((rank) => ({ rank, isCross: this.isCross })),
      { donotReset: true },
    )
  }

  private toggle(): void {
    const opens = this.currentState !== 'open'
    this.currentState = opens ? 'open' : 'close'
    // The list has its size only then.
    if (opens) this.disposeArr.push(callLaterTwice(() => this.fill()))
    this.showOwn()
  }

  private showOwn(): void {
    const isOpen = this.currentState === 'open'
    const { rank = 0 } = this.ranks.self ?? {}
    // With the list open, rank 2 is in sight already: the own row is hidden and the scroller is
    // 129 high. Rank 5, or no rank (0), shows the row and leaves 82. Folded, the own row is all
    // there is, so it is shown at any rank.
    const isShown = !isOpen || rank < 1 || rank > first
    for (const part of [this.g_my, this.comp_my]) setShownInLayout(part, isShown)
    if (isOpen) this.scroller.height = isShown ? heights.withOwn : heights.alone
  }
}
