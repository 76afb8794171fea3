/*
 * Draws one entry of the preview list and opens the detail box when its big picture is tapped. A
 * data update redraws the whole row from the model. The row whose id is stored in the session
 * under CURRENT also shows its condition text while it is locked, so the list has to store that id
 * before it hands over its data.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getSessionValue } from '../../core/session/sessionValues'
import type { SystemPreviewModel } from '../../models/systemPreview'
import { bigPicture, conditionText } from './previews'
import { SystemPreviewDetailBox } from './systemPreviewDetailBox'

/** The entry that the list takes for the next one. */
export const CURRENT = 'SystemPreviewListCurModel_id'

export class SystemPreviewItem extends Item {
  declare grp: Group
  declare img_big: Image
  declare img_name: Image
  declare lbl_desc: Label
  declare img_lock: DisplayObject
  declare lbl_lock: Label
  declare tip: RedPointView

  override onReady(): void {
    // The model is read at the tap, so a row that has been given other data opens the box of what
    // it shows now.
    this.tap(this.img_big, () => SystemPreviewDetailBox.show((this.data as SystemPreviewModel).c.id))
  }

  override onDataUpdate(preview: SystemPreviewModel | null): void {
    if (!preview) return
    const { id, icon, desc } = preview.c
    this.currentState = this.itemIndex % 2 ? 'right' : 'left'
    this.lbl_desc.text = desc
    this.img_name.source = `title_small_syspreview_${icon}_png`
    this.img_big.source = bigPicture(`icon_big_syspreview_${icon}_png`)
    this.img_lock.visible = preview.isLock
    this.tip.funName = `功能预览_${id}`
    this.lbl_lock.visible = preview.isLock && getSessionValue(CURRENT) === id
    this.lbl_lock.text = this.lbl_lock.visible ? conditionText('info3', preview) : ''
  }
}
