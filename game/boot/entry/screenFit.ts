import type { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { platformPort } from '../../../framework/runtime/platformPort'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { adaptCommonBg, stretchBackground, stretchFullWidth } from '../../core/util/backgrounds'
import { design, designScale } from '../../core/util/design'
import { applySafeArea, getSafeArea } from '../../core/util/safeArea'

/** What views say about themselves, and the parts that reach beyond the safe area. */
export interface FittedView extends UIComponent {
  __resize__?: boolean
  /** 1: covers the whole screen, notch included. */
  __fullui?: number
  /** Scaled like a box, though it is none. */
  _isLoginScene_?: boolean
  bg?: Image | null
  cloud?: Image | null
  commonBg?: Image | null
  rect?: Image | null
  rect1?: Image | null
  rect2?: Image | null
}

const scaledTypes = new Set([ComponentType.Box, ComponentType.Scene, ComponentType.Panel])

/** Sizes a view to the stage. Where the stage is lower than the design, the whole design is shown smaller. */
export function fitToScreen(view: FittedView): void {
  if (view.__resize__ && platformPort.getConstant('spf') === 'wanba') return
  view.__resize__ = true
  const { stageW, stageH } = display
  let [width, height, x, y, scale] = [stageW, stageH, 0, 0, 1]
  if (scaledTypes.has(view.componentType) || view._isLoginScene_) {
    scale = designScale()
    if (scale < 1) {
      ;({ width, height } = design)
      x = (stageW - width * scale) / 2
      y = (stageH - height * scale) / 2
    }
    Object.assign(view, { scaleX: scale, scaleY: scale, x, y })
    view.runOnSkinLoad(() => keepSize(view.bg, scale))
  }
  const { top, bottom } = getSafeArea()
  if (view.__fullui !== 1) {
    y = view.y = top
    height -= y / scale
    view.runOnSkinLoad(() => fitParts(view))
  }
  Object.assign(view, { width, height: height - bottom })
}

/** A background is just as wide as the screen: shown smaller with its view, it would leave bare edges. */
function keepSize(background: Image | null | undefined, scale: number): void {
  if (background) background.scaleX = background.scaleY = 1 / scale
}

function fitParts(view: FittedView): void {
  const { top, bottom } = getSafeArea()
  const { bg, cloud } = view
  if (bg && top > 0) bg.verticalCenter = -(top - bottom) / 2
  if (cloud) {
    cloud.bottom = -bottom
    stretchFullWidth(cloud)
  }
  fitBackgrounds(view)
}

/** Backgrounds reach over the whole screen, whatever the view itself keeps free. */
export function fitBackgrounds(view: FittedView): void {
  adaptCommonBg(view)
  applySafeArea(view.commonBg)
  for (const rect of [view.rect2, view.rect1, view.rect]) stretchBackground(rect)
}
