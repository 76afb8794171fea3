import type { Image } from '../../../../engine/ui/image'
import type { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { setForeignText } from '../../../core/view/richText'

export type MasterBar = Component & { bg: Image; lbl_name: Label }

/** The player's bar of life as everybody sees it at this tier. */
export function showMasterBar(bar: MasterBar, tier: number): void {
  bar.bg.source = `Hp_bg_${tier}_png`
  setForeignText(bar.lbl_name, getUserField('uNa'))
}
