/*
 * Shows what each range of places in a competition brings, in one of two lists. The caller hands a
 * model to show(), which keeps it and fills the list; every later 'rushTopAward_change' fills it
 * again from the kept model. The ranking kind, which is read anew on each fill, decides together
 * with the model's id which list and state are used.
 */
import type { Image } from '../../../../engine/ui/image'
import { Component } from '../../../../framework/ui/component'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { hasMedal } from '../../../core/view/rankLook'
import type { RushReward } from '../../../models/rushTop/records'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import { PaperPropItem } from '../../../ui/items/propItem'
import { setListData } from '../../../ui/widgets/listData'
import { getRankingKind, isGuildId } from '../kinds'

/** What a range of places brings. */
class RushTopRewardItem extends Item {
  declare img: Image
  declare lbl_num: Label
  declare list_award: List

  override onDataUpdate(reward: RushReward | null): void {
    if (!reward) return
    const { rankMin, rankMax } = reward
    // A range from 4 to 10 reads "4-10", one from 5 to 5 just "5". Only a single place can have
    // its number replaced by a medal picture.
    const isOne = rankMin === rankMax
    const isFirst = isOne && hasMedal(rankMin)
    this.lbl_num.text = isOne ? String(rankMin) : `${rankMin}-${rankMax}`
    this.lbl_num.visible = !isFirst
    // A row is filled again with other data, so the null matters: without it a medal from an
    // earlier reward would stay.
    this.img.source = isFirst ? `img_rushtop_top_${rankMin}_png` : null
    this.showAwards(reward)
  }

  protected showAwards({ awards }: RushReward): void {
    fill(this.list_award, awards)
  }
}

/** Where guilds compete: what the best member gets, and what all do. */
class RushTopGuildRewardItem extends RushTopRewardItem {
  declare list_g_award: List
  declare list_p_award: List

  /**
   * A reward without awards2 empties the second list rather than leaving what the row showed
   * before.
   */
  protected override showAwards({ awards, awards2 = [] }: RushReward): void {
    fill(this.list_g_award, awards)
    fill(this.list_p_award, awards2)
  }
}

function fill(list: List, awards: RushReward['awards']): void {
  list.itemRenderer = PaperPropItem
  setListData(list, awards)
}

/** The rewards for the places of the ranking that is shown. */
export class RushTopRewardListView extends Component {
  declare list_top_rank: List
  declare list_guild_rank: List
  private model: RushTopModel | null = null

  constructor() {
    super()
    this.skinName = 'ListCrossRushtopRewardSkin'
  }

  override onReady(): void {
    this.left = this.right = this.top = this.bottom = 0
    this.list_top_rank.itemRenderer = RushTopRewardItem
    this.list_guild_rank.itemRenderer = RushTopGuildRewardItem
    this.on('rushTopAward_change', this.fill, this)
  }

  show(model: RushTopModel): void {
    this.model = model
    this.fill()
  }

  private fill(): void {
    const { model } = this
    // The event may arrive before show() has given a model.
    if (!model) return
    const isServer = getRankingKind() === 'server'
    // A guild competition ranked by servers uses the plain list, so its rows show only awards and
    // not awards2.
    const ofGuilds = isGuildId(model.id) && !isServer
    this.currentState = ofGuilds ? 'guild' : 'normal'
    const list = ofGuilds ? this.list_guild_rank : this.list_top_rank
    setListData(list, model.getAwdsByTab(isServer ? 'sv' : ''))
  }
}
