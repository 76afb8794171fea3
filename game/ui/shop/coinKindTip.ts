/*
 * Names an item in a small label that a currency cell shows and hides.
 */
import type { Label } from '../../../engine/text/label'
import { Component } from '../../../framework/ui/component'
import { PropModel } from '../../core/items/propModel'

/** Says what an item is called, below its cell. */
export class CoinKindTip extends Component {
  declare lbl_kind: Label

  constructor() {
    super()
    // Taps go past the tip to what lies beneath.
    this.touchEnabled = false
    this.skinName = 'CommonTip1Skin'
  }

  setPropId(itemId: number): void {
    // The label exists only once the skin has loaded.
    this.runOnSkinLoad(() => {
      this.lbl_kind.text = PropModel.getName(itemId)
    })
  }
}
