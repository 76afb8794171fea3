import type { Skin, SkinClass } from '../../../engine/ui/skin'
import { Component } from '../../../framework/ui/component'
import { setHtmlText } from '../../core/view/richText'

type SkinName = string | SkinClass | Skin | null

/** Layouts give flags as texts. */
export const asFlag = (value: unknown): boolean => value === true || value === 'true'

/** A part of a view that gets its skin only when it is first shown. */
export class DelayComponent extends Component {
  private wasShown = false
  private laterSkin: SkinName = null

  override get visible(): boolean {
    return super.visible
  }
  override set visible(value: boolean) {
    this.wasShown = true
    super.visible = asFlag(value)
    if (super.visible && this.laterSkin) this.skinName = this.laterSkin
  }

  override get skinName(): SkinName {
    return super.skinName ?? this.laterSkin
  }
  override set skinName(value: SkinName) {
    const isShown = this.wasShown && super.visible
    this.laterSkin = isShown ? null : value
    if (isShown) super.skinName = value
  }

  /** Sets a property of a part as soon as there is one. Texts are read as markup, unless they are raw. */
  setCompValue(part: string, property: string, value: any, raw = false): void {
    this.runOnSkinLoad(() => {
      const target = (this as any)[part]
      if (property === 'text' && !raw) setHtmlText(target, value)
      else target[property] = value
    })
  }

  ready(callback: () => unknown): void {
    this.runOnSkinLoad(callback)
  }
}
