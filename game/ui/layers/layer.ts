import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'

/**
 * Holds what many views share to draw together. Not a group: that would measure a thousand moving parts in every frame,
 * and put those in its middle that were centred in their own view.
 */
export class Layer extends DisplayContainer {
  constructor() {
    super()
    this.touchEnabled = false
  }

  set elementsContent(elements: readonly DisplayObject[]) {
    for (const element of elements) this.addChild(element)
  }
}
