/*
 * Plays the change from the former look to the new one, then leaves the names and gains on view.
 * `onReady` dresses both figures and hides the new one, the animation's mark calls `showNewLook`
 * to swap them, and `reveal` clears both away and shows the group. The player's position must
 * already be the new one when the view opens, since the former is taken to be one id lower.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getTitleImage } from '../../core/player/players'
import { getPositionRow } from '../../core/player/sectPosition'
import { UserInfoService } from '../../core/player/userInfoService'
import { setQualityColor } from '../../core/view/format'
import { PromotionBox } from '../../ui/growth/promotionBox'
import { clearAvatar } from '../../ui/people/avatarFigure'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { bonusesOf, PositionAttrUpItem } from './positionBonuses'
import { dressFor } from './positionFigure'
import { positionTitle } from './positionTitle'

/** The player takes on the look of a new position. */
export class PositionPromotionView extends PromotionBox {
  declare grp_1: Group
  /** As he looks now, and as he did. */
  declare role_1: CommonRoleComp
  declare role_2: CommonRoleComp
  declare lbl_name: Label
  declare img_pos_now: Image
  declare list: List

  /** What else has changed is told when it is over. */
  static show(): PositionPromotionView {
    singleton(UserInfoService).lockChange(true)
    return UIOpen.openBox(new PositionPromotionView())
  }

  constructor() {
    super()
    this.skinName = 'ViewMenPaiPromotionSkin'
  }

  override onReady(): void {
    const row = getPositionRow()
    const before = getConfig('group_position_json', row.id - 1)
    // Both wait for their moment: the figure for `showNewLook`, the group for `reveal`.
    this.grp_1.visible = this.role_1.visible = false
    this.lbl_name.text = positionTitle(row)
    setQualityColor(this.lbl_name, row.quality, true)
    dressFor(this.role_1, row.id)
    dressFor(this.role_2, row.id - 1)
    this.img_pos_now.source = getTitleImage(row.awards[0]?.propId)
    this.list.itemRenderer = PositionAttrUpItem
    // Here the gain itself is shown behind the total: 0.5 after 0.25 gives 50 with 25 behind it.
    setListData(this.list, bonusesOf(row, before))
    this.promote('position_promote_ske_json', { before: 800, lasts: 2000, marked: () => this.showNewLook() })
  }

  protected override reveal(): void {
    this.grp_1.visible = true
    // The old figure may still be fading, and a running tween would go on changing it after its
    // removal.
    removeTweens(this.role_2)
    for (const role of [this.role_1, this.role_2]) {
      clearAvatar(role)
      // The parent is checked, so a figure that is already off the stage does no harm.
      role.parent?.removeChild(role)
    }
  }

  private showNewLook(): void {
    // The new figure appears at once and the old one fades over it or beside it within 300 ms, so
    // there is no empty moment between them.
    this.role_1.visible = true
    tween(this.role_2).to({ alpha: 0 }, 300)
  }
}
