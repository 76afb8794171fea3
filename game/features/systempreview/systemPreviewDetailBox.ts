/*
 * Shows one preview at a time with its pictures, condition and awards, and lets the player page,
 * claim the reward or go to the function. The box keeps an index into the visible previews, and
 * refresh fetches that list anew and draws everything from it. A claim ends with
 * 'system_preview_change', which this box listens to, so it is redrawn by the same path as changes
 * from elsewhere.
 */
import type { Image } from '../../../engine/ui/image'
import { put } from '../../../framework/runtime/events'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { isThrottled } from '../../core/view/delays'
import { setStatusColor } from '../../core/view/format'
import type { SystemPreviewModel } from '../../models/systemPreview'
import { startGGoto } from '../../ui/gotoPointer/gotoPointer'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { PaperPropItem } from '../../ui/items/propItem'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { bigPicture, conditionText, visiblePreviews } from './previews'

/** One function of the game: what it is, when it opens, and the reward for having got there. */
export class SystemPreviewDetailBox extends UIComponent {
  declare img_big: Image
  declare img_name: Image
  declare lbl_desc: Label
  declare lbl_condition: Label
  declare list_award: List
  declare btn_prev: Button
  declare btn_next: Button
  declare btn_goto: Button
  declare btn_get: Button

  private previews: SystemPreviewModel[] = []
  private index = 0

  static show(id: number): SystemPreviewDetailBox {
    return UIOpen.openBox(new SystemPreviewDetailBox(id))
  }

  constructor(private readonly id: number) {
    super()
    this.skinName = 'SystemPreviewDetailSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.list_award.itemRenderer = PaperPropItem
    this.previews = visiblePreviews()
    // An id that isn't among the visible previews gives -1, and the box then starts at the first
    // one.
    this.index = Math.max(
      0,
      this.previews.findIndex(({ c }) => c.id === this.id),
    )
    this.on('system_preview_change', this.refresh, this)
    this.tap(this.btn_prev, () => this.showOther(-1))
    this.tap(this.btn_next, () => this.showOther(1))
    this.tap(this.btn_get, this.claim)
    this.tap(this.btn_goto, () => {
      if (!isThrottled(1000, 'previewGoto')) startGGoto(this.preview.c.goto)
    })
    this.refresh()
  }

  override onExit(): void {
    // Just the background is named here. The large pictures are noted by bigPicture in
    // systemPreviewImgs and are not released by this box.
    if (isReleaseEnabled()) releaseFeatureRes('', ['bg_syspreview_detail_png'])
  }

  private get preview(): SystemPreviewModel {
    // The index must lie within the list. showOther doesn't check it: refresh hides the button at
    // either end, which keeps paging inside.
    return this.previews[this.index]!
  }

  private showOther(by: number): void {
    this.index += by
    this.refresh()
  }

  private refresh(): void {
    // The list is cut after the first locked preview, so when another function opens it gets
    // longer at its end, and the next button can appear while the box is open.
    this.previews = visiblePreviews()
    const { preview, index, btn_goto, btn_get } = this
    const { icon, desc2, awards } = preview.c
    const { isLock, hasGetAward } = preview
    this.btn_prev.visible = index > 0
    this.btn_next.visible = index < this.previews.length - 1
    this.img_big.source = bigPicture(`icon_big_syspreview_${icon}_png`)
    this.img_name.source = bigPicture(`title_big_syspreview_${icon}_png`)
    this.lbl_desc.text = desc2
    setListData(this.list_award, awards)
    this.lbl_condition.text = conditionText('info1', preview)
    setStatusColor(this.lbl_condition, !isLock, true)
    // Three cases: locked shows the get button turned off, open but not claimed shows it turned
    // on, and claimed shows the goto button in its place.
    btn_goto.visible = !isLock && hasGetAward
    btn_get.visible = !btn_goto.visible
    btn_get.enabled = !isLock
    btn_get.label = isLock ? 'systemPreview@canNotGet' : 'systemPreview@get'
  }

  private readonly claim = singly(async () => {
    if (isThrottled(1000, 'previewGet')) return
    // Taken before the request, so paging while it is under way doesn't change which awards fly.
    const { id, awards } = this.preview.c
    const reply = await paidRequest('awd.c', { id })
    // Each award is copied, so changes to the fields of the flying entries don't reach the
    // preview's own awards.
    if (isReply(reply)) FlyPropItem.show(awards.map((award) => ({ ...award })))
    // Sent after a refusal too, so the buttons are drawn again from the present state.
    put('system_preview_change')
  })
}
