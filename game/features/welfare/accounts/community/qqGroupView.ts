/*
 * Shows the number of the players' group and its rewards, and hands the group to the platform to
 * join. refresh fetches the group once when the view is ready and keeps it in a field, which the
 * button reads later.
 */
import type { Group } from '../../../../../engine/ui/group'
import { put } from '../../../../../framework/runtime/events'
import type { Button } from '../../../../../framework/ui/widgets/button'
import type { Label } from '../../../../../framework/ui/widgets/labels'
import type { List } from '../../../../../framework/ui/widgets/lists'
import { getPlatConstant } from '../../../../boot/platforms/registry'
import { PaperPropItem } from '../../../../ui/items/propItem'
import type { PropItemComp } from '../../../../ui/items/propItemComp'
import type { CommonRoleComp } from '../../../../ui/people/commonRoleComp'
import { TabPage } from '../../../../ui/views/tabHost'
import { setListData } from '../../../../ui/widgets/listData'
import { type Community, getCommunity, showRewards } from './community'

/** More rewards than the two cells hold show as a list. */
const CELLS = 2

/** Leads to the group in which players talk outside the game. */
export class QQGroupView extends TabPage {
  declare cop_role_32: CommonRoleComp
  declare btn_go: Button
  declare grp_1: Group
  declare cop_icon_1: PropItemComp
  declare cop_icon_2: PropItemComp
  declare list_reward: List
  declare lbl_group_num: Label
  /**
   * Empty until the server answers, and empty again if it does not.
   */
  private group: Partial<Community> = {}

  constructor() {
    super()
    this.skinName = 'GrpJiaqunSkin'
  }

  override onReady(): void {
    put('qq_group_red_read')
    this.cop_role_32.setRoleData({ icon: 32 })
    this.list_reward.itemRenderer = PaperPropItem
    // The group is read at the tap and not when the handler is set, so what refresh stores later
    // counts. A platform without this call ignores the tap.
    this.tap(this.btn_go, () => getPlatConstant('joinQQGroup')?.(this.group.key, this.group.qq))
    void this.refresh()
  }

  private async refresh(): Promise<void> {
    this.group = await getCommunity()
    if (!this.isEnter) return
    // With no answer the number is blank and there are no rewards.
    const { qq = '', awds = [] } = this.group
    this.lbl_group_num.text = qq
    // Two rewards fill the cells and three go to the list. With none the cells are chosen, and
    // showRewards hides both.
    const fits = awds.length <= CELLS
    this.grp_1.visible = fits
    this.list_reward.visible = !fits
    if (fits) showRewards([this.cop_icon_1, this.cop_icon_2], awds)
    else setListData(this.list_reward, awds)
  }
}
