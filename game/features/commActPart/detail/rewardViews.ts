/*
 * Draws the reward list of a ranking tab, one row for each range of places. A view takes its rows
 * from CommActContext when its skin is ready and again whenever onUpDateTab is called, and the
 * list hands each one to a row item. The guild versions reuse this path and replace the skin, the
 * row class, the background and the way awards are laid out.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { TileLayout } from '../../../../engine/ui/layouts/tileLayout'
import { partOf } from '../../../../engine/ui/partOf'
import { Component } from '../../../../framework/ui/component'
import { setSkin } from '../../../../framework/ui/setSkin'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setShownInLayout } from '../../../core/view/layout'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import type { RankReward } from '../../../shared/growth/rows/activityRank'
import type { AwardRow } from '../../../shared/tables'
import { PaperPropItem } from '../../../ui/items/propItem'
import { setListData } from '../../../ui/widgets/listData'
import { CommActContext } from '../context'

/**
 * A place is drawn with up to three digit images; a fourth digit would not appear.
 */
const [DIGITS, COLUMNS] = [3, 4]

/** What a range of places brings. */
class CommonActivityRewardItem extends Item {
  declare img_bg: Image
  declare img_rank: Image
  declare grp_range: Group
  declare list_reward: List
  protected readonly ground: string = 'box_common_activity_reward_'

  override onDataUpdate(reward: RankReward | null): void {
    if (!reward) return
    const [min, max] = [String(reward.rankMin), String(reward.rankMax)]
    // A medal needs a range of exactly one place that has one. A single place without a medal is
    // drawn as a range, with the same number at both ends.
    const isOne = min === max && hasMedal(reward.rankMin)
    // Ranges share the plate for 0, while a medal place has a background of its own.
    this.img_bg.source = `${this.ground}${isOne ? min : plateOf(0)}_png`
    this.img_rank.visible = isOne
    this.grp_range.visible = !isOne
    if (isOne) this.img_rank.source = `tip_common_activity_rank_${min}_png`
    else for (const [name, text] of Object.entries({ min, max })) this.showNumber(name, text)
    this.showAwards(reward)
  }

  /** Digit by digit. */
  private showNumber(name: string, text: string): void {
    for (let at = 0; at < DIGITS; at++) {
      const image = partOf<Image>(this, `img_${name}_${at}`)!
      // Unused digits leave the layout: for "10" the images 0 and 1 show, and image 2 is hidden.
      setShownInLayout(image, !!text[at])
      if (text[at]) image.source = `tip_common_activity_num_${text[at]}_png`
    }
  }

  /**
   * The columns follow the awards up to four: two awards give 2, six give 4 and a second line, and
   * none still gives 1. More than one line is centred, a single one sits 10 higher.
   */
  protected showAwards({ awards }: RankReward): void {
    ;(this.list_reward.layout as TileLayout).requestedColumnCount = Math.min(COLUMNS, awards.length) || 1
    this.list_reward.verticalCenter = awards.length > COLUMNS ? 0 : -10
    fill(this.list_reward, awards)
  }
}

/** Where guilds are ranked: what their leader gets, and what all members do. */
class CommonActivityGuildRewardItem extends CommonActivityRewardItem {
  declare grp_members: Group
  declare list_reward_1: List
  declare list_reward_2: List
  protected override readonly ground = 'box_common_activity_guildReward_'

  protected override showAwards({ awards, awards2 }: RankReward): void {
    fill(this.list_reward_1, awards)
    // Without awards2 the members' part is hidden and its list emptied, so nothing stays from an
    // earlier reward.
    this.grp_members.visible = !!awards2
    fill(this.list_reward_2, awards2 ?? [])
  }
}

function fill(list: List, awards: AwardRow[]): void {
  list.itemRenderer = PaperPropItem
  setListData(list, awards)
}

/** The rewards of one tab. */
export class CommonActivityRewardView extends Component {
  declare list: List
  protected readonly row: new () => Item = CommonActivityRewardItem

  constructor(skin = 'ViewDetailAndRewardSkinSkin') {
    super()
    setSkin(this, skin)
  }

  override onReady(): void {
    this.left = this.right = this.top = this.bottom = 0
    // Read here and not in the constructor, because a subclass sets its own row only after the
    // base constructor has returned.
    this.list.itemRenderer = this.row
    this.onUpDateTab()
  }

  onUpDateTab(): void {
    // The owner may call this right after adding the view, when list does not exist yet; onReady
    // then makes up for it.
    if (this.isSetSkin) setListData(this.list, CommActContext.getRankReward().rewards)
  }
}

export class CommonActivityGuildRewardView extends CommonActivityRewardView {
  protected override readonly row = CommonActivityGuildRewardItem

  constructor() {
    super('ViewGuildDetailAndRewardSkinSkin')
  }
}
