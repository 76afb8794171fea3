import { Event } from '../../../engine/events/event'
import { externalInterface } from '../../../engine/host/capabilities'
import { UILayer } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { res } from '../../../framework/data/resConfig'
import { startMaskView } from '../../../framework/net/loadingMask'
import { display } from '../../../framework/runtime/display'
import { platformPort } from '../../../framework/runtime/platformPort'
import { openBootWatchdog } from './bootWatchdog'
import { newStepLabel } from './loadSteps'
import { loginBackground } from './loginArt'

const designHeight = 1334

let bootLayer: UILayer | null = null

/** Stands from the first picture until the server list has arrived: the login's background and the step under way. */
export async function showBootView(): Promise<void> {
  await res.loadRes()
  if (bootLayer) return
  bootLayer = new UILayer()
  display.stage.addChildAt(bootLayer, 0)
  const picture = newBackground()
  bootLayer.addChild(picture)
  bootLayer.addChild(newStepLabel())
  openBootWatchdog()
  platformPort.getPlatComp('phase')?.phase('initBegin')
  startMaskView()
  await settled(picture)
  performance.mark('boot picture')
  externalInterface.call('closeLoading', '')
}

export function removeBootView(): void {
  display.removeFromParent(bootLayer)
  bootLayer = null
}

function newBackground(): Image {
  const picture = new Image(loginBackground(false))
  picture.horizontalCenter = picture.verticalCenter = 0
  if (display.stageH < designHeight) picture.scaleX = picture.scaleY = display.stageH / designHeight
  return picture
}

/** Without its picture the view is poorer, but the start goes on. */
function settled(picture: Image): Promise<void> {
  if (picture.texture) return Promise.resolve()
  return new Promise((resolve) => {
    picture.once(Event.COMPLETE, () => resolve())
    picture.once(Event.IO_ERROR, () => resolve())
  })
}
