/*
 * Opens the game's social page and shows the rewards that go with it. The page works from the
 * start with an address from communityPages, which the server's answer may replace while the view
 * is open.
 */
import { put } from '../../../../../framework/runtime/events'
import type { Button } from '../../../../../framework/ui/widgets/button'
import { openPage } from '../../../../boot/platforms/openPage'
import { SpotStatEvent as spot } from '../../../../core/report/statEvents'
import { spotStat } from '../../../../core/report/statReport'
import { communityPages } from '../../../../home/bars/communityChooseBox'
import type { PropItemComp } from '../../../../ui/items/propItemComp'
import type { CommonRoleComp } from '../../../../ui/people/commonRoleComp'
import { TabPage } from '../../../../ui/views/tabHost'
import { getCommunity, showRewards } from './community'

/** Leads to the game's page in a social network. */
export class FBGroupView extends TabPage {
  declare cop_role_32: CommonRoleComp
  declare btn_go: Button
  declare cop_icon_1: PropItemComp
  declare cop_icon_2: PropItemComp
  /**
   * Used until the server names another page, and kept if it names none.
   */
  private page = communityPages().social

  constructor() {
    super()
    this.skinName = 'GrpJiaZuSkin'
  }

  override onReady(): void {
    put('fb_group_red_read')
    this.cop_role_32.setRoleData({ icon: 32 })
    this.tap(this.btn_go, () => this.go())
    void this.refresh()
  }

  private async refresh(): Promise<void> {
    const { fb, fbAwds } = await getCommunity()
    // The player may have changed the tab while the request ran.
    if (!this.isEnter) return
    // A path such as '/x' is completed with the game's own origin, while a full address stays as
    // it is.
    if (fb) this.page = new URL(fb, location.href).href
    // Without an answer fbAwds is undefined, and both cells are hidden.
    showRewards([this.cop_icon_1, this.cop_icon_2], fbAwds)
  }

  private go(): void {
    openPage(this.page)
    spotStat({ type: spot.fbClick })
  }
}
