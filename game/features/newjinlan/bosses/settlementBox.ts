/*
 * Shows the outcome of a fight against a guild boss: the damage done, the boss's name and the
 * rewards. The caller hands over the rewards and the outcome when the box opens, and onReady fills
 * the skin once from them, then starts the entrance effects.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ResultBox } from '../../../battle/results/resultBox'
import type { RewardEntry } from '../../../core/types/records'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { PropItem } from '../../../ui/items/propItem'
import { setListData } from '../../../ui/widgets/listData'
import { slamIn } from '../../../ui/widgets/tweenEffects'

interface Outcome {
  hurt: number
  bossName: string
  /** Seconds that were left of the fight. */
  lft: number
}

const COLUMNS = 4

/** What a fight against a boss has come to. Nobody loses against him: each takes his part. */
export class GuildBossSettlementBox extends ResultBox {
  declare lbl_hurt: Label
  declare lbl_boss: Label
  declare list_item: List
  declare img_win: Image

  constructor() {
    super('ViewGuildBossFightSettlementSkin')
  }

  override onReady(awards: RewardEntry[], { hurt, bossName }: Outcome): void {
    super.onReady()
    this.lbl_boss.text = tr('jinlan@bossHurt', { name: bossName })
    this.lbl_hurt.text = formatBigNumber(hurt)
    // An empty reward list is hidden, though it is still given its renderer and data.
    this.list_item.visible = !!awards.length
    this.list_item.itemRenderer = PropItem
    setListData(this.list_item, awards, { maxNum: COLUMNS })
    // What slamIn returns goes into disposeArr, so that the effect is cleaned up together with the
    // box.
    this.disposeArr.push(slamIn(this.img_win))
    // The animation is placed relative to the win image, 130 further down, so moving that image in
    // the skin moves both.
    this.playOutcome('fight_win_1_ske_json', this, this.img_win.x, this.img_win.y + 130)
  }
}
