import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setStatusColor } from '../../core/view/format'

interface BuffProperty {
  /** An attribute; with "per" at its end the number is a percentage. */
  key: string
  num: number
}

/** What a buff adds to the chosen fighter, or takes. */
export class BuffPropertyItem extends Item {
  declare img_icon: Image
  declare lbl_icon_num: Label

  override onDataUpdate(property: BuffProperty | null): void {
    if (!property) return
    const { key, num } = property
    const isShare = key.endsWith('per')
    const isGain = num >= 0
    this.img_icon.source = `icon_${isShare ? key.slice(0, -3) : key}_png`
    this.lbl_icon_num.text = `${isGain ? '+' : ''}${num}${isShare ? '%' : ''}`
    setStatusColor(this.lbl_icon_num, isGain, false, true)
  }
}
