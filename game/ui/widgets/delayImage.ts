/*
 * Keeps the source to itself and hands it to the underlying image only while that is visible.
 */
import type { Texture } from '../../../engine/display/texture'
import { Image } from '../../../engine/ui/image'
import { asFlag } from './delayComponent'

/** A picture that is loaded only when it is first shown. */
export class DelayImage extends Image {
  /**
   * Set by the first assignment to `visible`, even of false. Until then a source is only kept,
   * whatever the inherited visibility says.
   */
  private wasShown = false
  private laterSource: string | Texture | null = null

  override get visible(): boolean {
    return super.visible
  }
  override set visible(value: boolean) {
    this.wasShown = true
    super.visible = asFlag(value)
    if (super.visible) super.source = this.laterSource
  }

  override get source(): string | Texture | null {
    return this.laterSource
  }
  override set source(value: string | Texture | null) {
    this.laterSource = value
    if (this.wasShown && super.visible) super.source = value
  }
}
