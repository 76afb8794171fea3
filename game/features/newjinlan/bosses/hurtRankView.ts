/*
 * Shows the damage ranking beside a running boss fight and moves the player up as his total grows.
 * start() fetches the ranking and gives it to a LiveRanking, which takes the current fight back
 * out of the player's score. Each update() then passes in the damage so far. The whole list is
 * rebuilt only when somebody was overtaken; otherwise the own score goes out as an event, and the
 * player's row picks it up by itself.
 */
import type { Image } from '../../../../engine/ui/image'
import { put } from '../../../../framework/runtime/events'
import { Component } from '../../../../framework/ui/component'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getUserField } from '../../../core/player/userField'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import { setListData } from '../../../ui/widgets/listData'
import type { JinLanBossModel } from './bossModel'
import { type HurtRow, LiveRanking } from './liveRanking'
import { bossRanking } from './rankingBox'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player's own place while he fights: `score` and `rank`. */
    guild_rank_update: true
  }
}

/**
 * Rank 0 means no place: neither picture nor number. A rank with a medal shows only the picture,
 * any other also its number.
 */
function showPlace({ img_rank, lbl_rank }: { img_rank: Image; lbl_rank: Label }, rank: number): void {
  img_rank.source = rank ? `icon_guild_rankbg_${plateOf(rank)}_png` : null
  lbl_rank.text = rank && !hasMedal(rank) ? String(rank) : ''
}

/** Members by what they have taken from the boss; the player climbs as he fights. */
export class BossHurtRankView extends Component {
  declare list: List
  declare img_rank: Image
  declare lbl_rank: Label
  declare lbl_shanghai: Label

  private ranking: LiveRanking | null = null

  constructor() {
    super()
    this.skinName = 'ViewGuildBossHurtRankSkin'
  }

  async start(boss: JinLanBossModel, fought: number): Promise<void> {
    const reply = await bossRanking(boss, true)
    this.ranking = new LiveRanking(reply, { uId: getUserField('uId'), name: getUserField('uNa') }, fought)
    this.runOnSkinLoad(() => {
      this.list.itemRenderer = BossHurtRankItem
      this.showAll()
    })
  }

  update(damage: number): void {
    // Updates that come before the ranking or the skin are dropped. Nothing is lost, since
    // `damage` is the total so far and not a single blow.
    if (!this.ranking || !this.isSetSkin) return
    if (this.ranking.hurt(damage)) this.showAll()
    else this.showOwn()
  }

  private showAll(): void {
    setListData(this.list, this.ranking!.rows, { donotReset: true })
    // After the list, so that the rows already hold their new data when the event goes out.
    this.showOwn()
  }

  private showOwn(): void {
    const { score, rank } = this.ranking!.own
    showPlace(this, rank)
    this.lbl_shanghai.text = formatBigNumber(score)
    put('guild_rank_update', { score, rank })
  }
}

class BossHurtRankItem extends Item {
  declare img_rank: Image
  declare lbl_rank: Label
  declare lbl_name: Label
  declare lbl_shanghai: Label

  /**
   * The score now on this row. Binding overwrites it, so a row that showed another member's 900
   * still accepts the player's 700 after it becomes his.
   */
  private told = 0

  override onReady(): void {
    this.on('guild_rank_update', ({ score }: { score: number }) => {
      // Every row hears the event, but only the player's own reacts, and never to a score below
      // the one it shows.
      if (this.data?.uId === getUserField('uId') && score >= this.told) this.show(score)
    })
  }

  override onDataUpdate(row: HurtRow | null): void {
    if (!row) return
    showPlace(this, row.rank)
    setForeignText(this.lbl_name, row.name)
    this.show(row.score)
  }

  private show(score: number): void {
    this.told = score
    this.lbl_shanghai.text = formatBigNumber(score)
  }
}
