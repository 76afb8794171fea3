import type { DisplayObject } from '../../../engine/display/displayObject'
import { PropertyEvent } from '../../../engine/events/event'
import { BitmapLabel } from '../../../engine/text/bitmapLabel'
import { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { delayCall } from '../../core/view/delays'
import { visitShown } from './shownPictures'

/** Views on their way out fade longer than a frame; what they showed must not be loaded once more. */
const settleMs = 300

type Shower = Image | BitmapLabel

/**
 * Features free their pictures without asking who else shows them. Views that come back to the stage load theirs anew by
 * themselves; this does it for those that never left it.
 */
export function reviveLostPictures(): void {
  delayCall(findLost, null, true, settleMs)
}

function findLost(): void {
  if (!display.stage) return
  visitShown(display.stage, (object) => {
    if (object.stage && isLost(object)) reviveWhenShown(object)
  })
}

function isLost(object: DisplayObject): object is Shower {
  if (object instanceof Image)
    return typeof object.source === 'string' && !!object.texture && !object.texture.bitmap
  if (!(object instanceof BitmapLabel) || typeof object.font !== 'string') return false
  return !!object.bitmapFont && !object.bitmapFont.texture.bitmap
}

function reviveWhenShown(object: Shower): void {
  let cover: DisplayObject | null = object
  while (cover?.visible) cover = cover.parent
  if (cover) {
    cover.addEventListener(PropertyEvent.PROPERTY_CHANGE, uncovered, object)
    return
  }
  // The same name once more: it is taken anew when what it stood for is gone.
  if (object instanceof Image) {
    const { source } = object
    console.log(`之前加载过，现在被释放了:${source}`)
    object.source = source
  } else {
    const { font } = object
    object.font = font
  }
}

/** A hidden part above the picture, or the picture itself, may show now. */
function uncovered(this: Shower, { property, currentTarget }: PropertyEvent): void {
  if (property !== 'visible') return
  currentTarget?.removeEventListener(PropertyEvent.PROPERTY_CHANGE, uncovered, this)
  if (this.stage && isLost(this)) reviveWhenShown(this)
}
