/*
 * Sets up the stage on which the weapon's pages are tested. It pretends that the socket is
 * connected and all functions are unlocked, installs the core, opens the stage with its tables,
 * and registers the skins before the finger is handed back.
 */
import { vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { getSocket } from '../../../framework/net/socket'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { installCore } from '../../core/installCore'
import '../../home/index'
import { openGameStage } from '../../ui/testing'

const tables = [
  'item',
  'level',
  'open_level',
  'kill_title',
  'group',
  'shenbing',
  'shenbing_master',
  'shenbing_skin',
  'booty',
  'booty_classify',
  'booty_guide',
  'achievement',
]

/** A stage with all that the pages of the weapon show, for somebody to whom everything is open. */
export async function openArmStage(...pictures: string[]): Promise<TestFinger> {
  // Both pretences stand before installCore, so that they already hold for whatever it starts.
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  installCore()
  const { finger } = await openGameStage(
    ['main', 'ui', 'item', 'base', 'gp', 'arm', 'booty', 'shenbing'],
    tables,
  )
  // The theme is first in the list and so first among the results. The pictures are loaded but not
  // kept, so that they are there when a test begins.
  const [skins] = await Promise.all(['theme_arm_json', ...pictures].map((name) => resources.load(name)))
  JSONParseClass.setData(skins)
  return finger
}
