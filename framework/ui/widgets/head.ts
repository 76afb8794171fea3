/*
 * Shows a picture cut by a mask, both of them optional skin parts, and remembers the picture so it
 * can be set before its part exists.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import type { Skin } from '../../../engine/ui/skin'
import { Component } from '../component'

/** A round or otherwise cut portrait. */
export class Head extends Component {
  declare img?: Image | null
  declare headMask?: DisplayObject | null
  private _pic: Image['source'] = null

  get pic(): Image['source'] {
    return this._pic
  }
  set pic(value: Image['source']) {
    this._pic = value
    if (this.img) this.img.source = value
  }

  protected override onSkinSet(skin: Skin): void {
    if (this.img && this.headMask) this.img.mask = this.headMask
    super.onSkinSet(skin)
  }

  protected override onPart(name: string, instance: DisplayObject): void {
    super.onPart(name, instance)
    // Hands a picture set earlier to the new part; while none is set, the part keeps its own
    // source.
    if (name === 'img' && this._pic) this.pic = this._pic
  }
}
