import { resources } from '../../../engine/resource/resourceManager'
import { UILayer } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { res } from '../../../framework/data/resConfig'
import { display } from '../../../framework/runtime/display'
import { shareLoad } from '../../core/util/shareLoad'
import { loginBackground } from './loginArt'
import '../resources/jsonProcessor'

let layer: Promise<UILayer> | null = null

const loadList = shareLoad(() => res.loadRes())

/** May begin before there is a stage, since a graphics card takes its time as well. */
export async function loadBootPicture(): Promise<void> {
  await loadList()
  // Released when a game began. Without its picture the view is poorer, but the start goes on.
  await resources.load(loginBackground(false)).catch(console.warn)
}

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
  await loadBootPicture()
  const made = Object.assign(new UILayer(), { name: 'BootPicture' })
  display.stage.addChildAt(made, 0)
  const picture = new Image(loginBackground(false))
  picture.horizontalCenter = picture.verticalCenter = 0
  made.addChild(picture)
  performance.mark('boot picture')
  return made
}
