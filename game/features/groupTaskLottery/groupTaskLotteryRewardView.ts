/*
 * Lists the awards that the lottery holds for the player's position, under the title of that
 * position. Everything is read once when the box is ready, from the player's fields and the same
 * table that the lottery draws from, and a tap on the backdrop closes it.
 */
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getPositionTitle } from '../../core/player/sectPosition'
import { getUserField } from '../../core/player/userField'
import { PaperPropItem } from '../../ui/items/propItem'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'

/** All that somebody in the player's position may draw. */
export class GroupTaskLotteryRewardView extends UIComponent {
  declare rect: UIComponent
  declare lbl_position: Label
  declare list: List

  static show(): GroupTaskLotteryRewardView {
    return UIOpen.openBox(new GroupTaskLotteryRewardView())
  }

  constructor() {
    super()
    this.skinName = 'MenpaipaohuanViewSkin'
  }

  override onReady(): void {
    const { group, sex, pos } = getUserField()
    this.tap(this.rect, () => UI.remove(this))
    this.list.itemRenderer = PaperPropItem
    // A position without a row in the table gives an empty list rather than an error.
    setListData(this.list, getConfig('group_task_awards_json', pos)?.awards ?? [])
    // The title depends on sect and sex as well as on the position.
    this.lbl_position.text = getPositionTitle(group, sex, pos)
  }
}
