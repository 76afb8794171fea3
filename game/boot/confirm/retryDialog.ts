import { resources } from '../../../engine/resource/resourceManager'
import { confirm } from '../../../framework/ui/confirm'
import { loadBootPicture } from '../bootView/bootPicture'
import { loadCommonRes } from '../bootView/commonRes'
import { registerGameFont } from '../bootView/gameFont'
import { loadBootSkins } from '../resources/bootSkins'

const pictures = ['box_panel_3_png', 'btn_yellow_png', 'btn_green_png', 'littletitle_fnt']

/** Gives the dialog only when all that it shows has arrived. */
export async function loadRetryDialog(): Promise<() => Promise<unknown>> {
  await loadBootPicture()
  registerGameFont(resources.getEntry('SIMKAI_ttf')!)
  await Promise.all([loadBootSkins(), loadCommonRes(), ...pictures.map((name) => resources.load(name))])
  return () => confirm('common@netError')
}
