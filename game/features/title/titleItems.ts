/*
 * Draws the rows of the two lists in the title view: titles with image, lock and red point, and
 * needed pieces whose colour and icon tell collected from missing. A title row also listens to
 * title_red_change, so its red point follows without the list getting new data.
 */
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { on } from '../../../framework/runtime/events'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getTitleImage } from '../../core/player/players'
import { getStatusColor } from '../../core/view/format'
import { TitleModel } from '../../models/title/titleModel'

const colours = { collected: getStatusColor(true, true).text, missing: 0x8e877c }

/** A title in the list. */
export class TitleListItem extends Item {
  declare img_title: Image
  declare g_lock: UIElement
  declare tip: RedPointView

  override onReady(): void {
    // Kept in disposeArr, so that the listener goes when the row is disposed.
    this.disposeArr.push(on('title_red_change', this.showTip, this))
  }

  override onDataUpdate(title: TitleModel | null): void {
    if (!title) return
    this.img_title.source = getTitleImage(title.cId)
    this.g_lock.visible = !title.has
    this.showTip()
  }

  private showTip(): void {
    // The event may come while the row holds no title, so the type is checked first and the tip is
    // hidden in that case.
    this.tip.visible = this.data instanceof TitleModel && this.data.isRed
  }
}

export interface Piece {
  name: string
  isCollected: boolean
}

/** A thing that a title needs. */
export class TitleConditionItem extends Item {
  declare lbl_name: Label
  declare icon_lv_limit: Image

  override onDataUpdate(piece: Piece | null): void {
    if (!piece) return
    this.lbl_name.text = piece.name
    this.lbl_name.textColor = piece.isCollected ? colours.collected : colours.missing
    this.icon_lv_limit.source = `icon_point_common_${piece.isCollected ? 5 : 4}_png`
  }
}
