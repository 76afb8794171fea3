/*
 * Shows one level gift as a list row, with its awards, how many are left and one of three endings:
 * claim it, go and gain experience, or finished. LevelGiftView supplies the rows by adding `num`
 * and `isGot` to the entries of a table. A claim does not change the row itself; it is redrawn
 * when the list gets new data.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import type { RewardEntry } from '../../../core/types/records'
import { GREEN } from '../../../core/view/colours'
import { PropId } from '../../../shared/propIds'
import { PaperPropItem } from '../../../ui/items/propItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { setListData } from '../../../ui/widgets/listData'

export interface LevelGift {
  /**
   * Both the level to reach and the key of the gift: a claim sends it, and the view looks up `num`
   * and `isGot` by it.
   */
  lv: number
  /** -1 for no limit. */
  count: number
  awards: RewardEntry[]
  /** How many are gone. */
  num: number
  isGot: boolean
}

const [LEFT, GONE] = [GREEN, 0xaa3a2b]

export class LevelGiftItem extends Item {
  declare list_reward: List
  declare lbl_name: Label
  declare lbl_num: Label
  declare btn_get: Button
  declare btn_go: Button
  declare img_finish: Image

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
    this.tap(
      this.btn_get,
      singly(() => this.claim()),
    )
    this.tap(this.btn_go, () => void OpenModule.openBag('getway', PropId.exp))
  }

  override onDataUpdate(gift: LevelGift | null): void {
    if (!gift) return
    const { lv, count, num, isGot, awards } = gift
    const opts = { nameVisible: false }
    setListData(
      this.list_reward,
      awards.map((award) => ({ ...award, opts })),
    )
    this.lbl_name.text = tr('main@levelGiftDesc', { lv })
    // A gift without a limit is left whatever `num` says. Of 100 gifts with 40 gone, 60 are left;
    // with 100 gone the test fails and the row counts as finished.
    const isLeft = count < 0 || count > num
    const isReached = getUserField('lv') >= lv
    this.lbl_num.visible = !isGot
    this.lbl_num.text = count < 0 ? tr('main@noLimit') : tr('main@surplusGift', { num: count - num })
    this.lbl_num.textColor = isLeft ? LEFT : GONE
    // These three exclude each other. For a gift at level 30 that is still left, level 28 sees
    // btn_go and level 30 sees btn_get; once taken or used up it shows img_finish.
    this.btn_get.visible = !isGot && isLeft && isReached
    this.btn_go.visible = !isGot && isLeft && !isReached
    this.img_finish.visible = isGot || !isLeft
  }

  /**
   * Makes no check of its own and relies on btn_get being visible only for a gift that can be
   * claimed. The rewards shown are those of the reply, not those of the row.
   */
  private async claim(): Promise<void> {
    const { lv } = this.data as LevelGift
    const reply = await paidRequest('kg.b', { lv })
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }
}
