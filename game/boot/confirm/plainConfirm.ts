import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { TouchEvent } from '../../../engine/display/touch'
import { Label } from '../../../engine/text/label'
import { Group, UILayer } from '../../../engine/ui/group'
import { RectShape } from '../../../engine/ui/image'
import { INK } from '../../core/view/colours'

/** A dialog that needs nothing loaded, for when nothing can be. Resolves when its button is tapped. */
export function plainConfirm(parent: DisplayContainer, text: string, button: string): Promise<void> {
  const layer = new UILayer()
  layer.addChild(fill(new RectShape(), { fillColor: 0x000000, fillAlpha: 0.6 }))
  const panel = new Group()
  Object.assign(panel, { width: 560, height: 300, horizontalCenter: 0, verticalCenter: 0 })
  const paper = { fillColor: 0xece0c5, strokeColor: 0x8a6b3f, strokeWeight: 4, ellipseWidth: 24 }
  panel.addChild(fill(new RectShape(), paper))
  panel.addChild(words(text, 28, INK, { top: 80, width: 480 }))
  const key = new Group()
  Object.assign(key, { width: 228, height: 76, horizontalCenter: 0, bottom: 36, name: 'yesBtn' })
  key.addChild(fill(new RectShape(), { fillColor: 0xa8321f, ellipseWidth: 16 }))
  key.addChild(words(button, 32, 0xfff3d8, { verticalCenter: 0 }))
  panel.addChild(key)
  layer.addChild(panel)
  parent.addChild(layer)
  return new Promise((resolve) => {
    key.once(TouchEvent.TAP, () => {
      parent.removeChild(layer)
      resolve()
    })
  })
}

function fill(shape: RectShape, look: Partial<RectShape>): RectShape {
  return Object.assign(shape, { left: 0, right: 0, top: 0, bottom: 0 }, look)
}

function words(text: string, size: number, textColor: number, place: Partial<Label>): Label {
  const looks = { size, textColor, textAlign: 'center', horizontalCenter: 0, touchEnabled: false } as const
  return Object.assign(new Label(text), looks, place)
}
