import { Event } from '../../../engine/events/event'
import { UILayer } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { res } from '../../../framework/data/resConfig'
import { display } from '../../../framework/runtime/display'
import { loginBackground } from './loginArt'

const designHeight = 1334

let layer: Promise<UILayer> | null = null

/**
 * The first thing that players see, which must not wait for the rest of the game: this file and what it imports stay
 * small. It lies below everything else on the stage.
 */
export function showBootPicture(): Promise<UILayer> {
  layer ??= newLayer().catch((error) => {
    layer = null
    throw error
  })
  return layer
}

export function removeBootPicture(): void {
  void layer?.then(display.removeFromParent)
  layer = null
}

async function newLayer(): Promise<UILayer> {
  await res.loadRes()
  const made = new UILayer()
  display.stage.addChildAt(made, 0)
  const picture = new Image(loginBackground(false))
  picture.horizontalCenter = picture.verticalCenter = 0
  if (display.stageH < designHeight) picture.scaleX = picture.scaleY = display.stageH / designHeight
  made.addChild(picture)
  await settled(picture)
  performance.mark('boot picture')
  return made
}

/** Without its picture the first view is poorer, but the start goes on. */
function settled(picture: Image): Promise<void> {
  if (picture.texture) return Promise.resolve()
  return new Promise((resolve) => {
    picture.once(Event.COMPLETE, () => resolve())
    picture.once(Event.IO_ERROR, () => resolve())
  })
}
