/*
 * Fills the page of somebody else from the cached data, once, when it gets ready; later changes to
 * the cache are not followed. The button for comparing only puts an event, which OtherPersonPanel
 * answers.
 */
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getTitleImage, isNpcId } from '../../../core/player/players'
import { setForeignText } from '../../../core/view/richText'
import { InfoViewEvents } from '../infoEvents'
import { fillPlayerHeader } from '../playerHeader'
import { PlayerInfoData } from '../playerInfoData'
import { PlayerPage } from './playerPage'

/** The page of another player, or of somebody of the tables. */
export class OtherDataView extends PlayerPage {
  declare lbl_main_name: Label
  declare btn_contrast: Button

  protected override readonly whose = 'other'

  constructor() {
    super()
    this.skinName = 'GrpOtherDataSkin'
  }

  override onReady(): void {
    super.onReady()
    const { otherRoleData: role, otherDress: fashion } = singleton(PlayerInfoData)
    // The dress is taken from its getter, which gives an empty list where the record has none, so
    // the figure gets a list in either case.
    fillPlayerHeader(this, { ...role, fashion })
    setForeignText(this.lbl_main_name, role.uNa)
    const { uId, group = 0, pos, sex } = role
    // The value is false for someone without a sect or for one of the game's people, and undefined
    // when the position has no row; all of these lead to no picture.
    const title = group > 0 && !isNpcId(uId) && getConfig('group_position_json', pos ?? 0)?.title
    this.img_title.source = title ? getTitleImage(title, group, sex) : ''
    this.tap(this.btn_contrast, () => put(InfoViewEvents.show_other_contrast_view))
  }
}
