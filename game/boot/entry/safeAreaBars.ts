import { UILayer } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { on } from '../../../framework/runtime/events'
import { getSafeArea } from '../../core/util/safeArea'

/** Ornaments over the strips that the game's views leave to notch and status bar. Scenes say when they fit. */
export function addSafeAreaBars(): void {
  const { top, bottom } = getSafeArea()
  if (top <= 0) return
  const layer = new UILayer()
  layer.touchEnabled = layer.touchChildren = layer.visible = false
  layer.addChild(newBar('img_common_bg_up_png')).top = top - 112
  if (bottom > 0) layer.addChild(newBar('img_common_bg_bottom_png')).bottom = bottom - 112
  display.stage.addChild(layer)
  on('top_scene_change', (shown: boolean) => {
    layer.visible = shown
  })
}

function newBar(picture: string): Image {
  const bar = new Image(picture)
  bar.horizontalCenter = 0
  return bar
}
