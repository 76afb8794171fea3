/*
 * Loads the common resources, then the demo's texts and theme, then the goods, and only after that
 * shows the scene and takes the boot view away.
 */
import { getLocale } from '../../framework/data/locale'
import { res } from '../../framework/data/resConfig'
import { UI } from '../../framework/ui/ui'
import { removeBootView } from '../boot/bootView/bootView'
import { closeBootWatchdog } from '../boot/bootView/bootWatchdog'
import { loadCommonRes } from '../boot/bootView/commonRes'
import { markFirstScreen } from '../boot/login/firstScreen'
import { DemoScene } from './demoScene'
import { loadGoods } from './goods'

/** In the place of the login. */
export async function openDemo(): Promise<void> {
  // If a load fails, the promise rejects before the last steps, so the watchdog and the boot view
  // stay as they are.
  await loadCommonRes()
  await Promise.all([getLocale().init('demo'), getLocale().init('ui'), res.loadTheme('theme_demo_json')])
  UI.runScene(DemoScene, await loadGoods())
  closeBootWatchdog()
  removeBootView()
  markFirstScreen()
}
