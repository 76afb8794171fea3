import { resources } from '../../../engine/resource/resourceManager'
import { getLocaleType } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import { functions } from '../../../framework/runtime/functions'
import { confirm } from '../../../framework/ui/confirm'
import { loadCommonRes } from '../bootView/commonRes'
import { plainConfirm } from '../confirm/plainConfirm'
import { loadBootSkins } from './bootstrap'

/** The game's own dialog gets this long to arrive over a network that has just failed. */
const patienceMs = 3000
const pictures = ['box_panel_3_png', 'btn_yellow_png', 'btn_green_png', 'littletitle_fnt']

/** Tells the player that the start hangs. Any answer means another try. */
export async function askRetry(): Promise<void> {
  const dialog = Promise.all([
    loadBootSkins(),
    loadCommonRes(),
    ...pictures.map((name) => resources.load(name)),
  ])
  const hasDialog = await Promise.race([
    dialog.then(
      () => true,
      () => false,
    ),
    functions.delay(patienceMs).then(() => false),
  ])
  if (hasDialog) await confirm('common@netError')
  else if (getLocaleType() === 'zh_hant')
    await plainConfirm(display.stage, '網絡連接錯誤，是否重新連接?', '重試')
  else await plainConfirm(display.stage, '网络连接错误，是否重新连接?', '重试')
}
