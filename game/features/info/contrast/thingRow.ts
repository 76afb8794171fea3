import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { setPaperColor } from '../../../core/view/format'
import { setImageSource } from '../../../core/view/layout'
import { groundOf, type Side } from './contrastView'

interface Thing {
  side: Side
  picture: string
  quality: number
  name: string
  /** What is to be said of it, line by line. */
  text: string
}

/** Something that somebody wears or knows: its picture, its name and what it is worth. */
export abstract class ThingRow extends Item {
  declare img_bg: Image
  declare quality: Image
  declare img: Image
  declare lbl_name: Label
  declare lbl_text: Label

  protected show({ side, picture, quality, name, text }: Thing): void {
    this.img_bg.source = groundOf(side)
    this.quality.source = `box_bg_${quality}_png`
    setImageSource(this.img, picture, true)
    this.lbl_name.text = name
    setPaperColor(this.lbl_name, quality)
    this.lbl_text.text = text
  }
}
