/*
 * Prepares a test stage on which the game's own views can open, and lists the tables that boxes
 * about things need. One call makes the stage, reads both resource configs, loads the texts and
 * tables asked for, then the skins, and installs the UI last. The caller gets the stage together
 * with a finger that taps on it.
 */
import '../../framework/ombrel'
import '../../engine/resource/pictureTypes'
import type { Stage } from '../../engine/display/stage'
import { newTestStage } from '../../engine/display/testStage'
import { resources } from '../../engine/resource/resourceManager'
import { TestFinger } from '../../engine/ui/testFinger'
import { getLocale } from '../../framework/data/locale'
import { JSONParseClass } from '../../framework/ui/skins/jsonParseClass'
import { UI } from '../../framework/ui/ui'
import { installUi } from './installUi'

/** What boxes about things and pieces of equipment look up. */
export const thingTables = [
  'item',
  'equip',
  'equip_entry',
  'equip_lv',
  'equip_master',
  'gem',
  'gem_position',
  'gem_master',
  'formula',
  'fashion',
  'booty',
  'npc',
  'title_new',
  'shenbing',
  'shenbing_skin',
  'shenbing_master',
  'unique_skin_skill',
  'icon_adjust',
  'skill_talent',
]

/** For tests of views: a stage with the game's skins, pictures and texts, and the tables they name. */
export async function openGameStage(
  texts: string[],
  tables: string[],
): Promise<{ stage: Stage; finger: TestFinger }> {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  // Awaited in turn, so both configs are in before anything below is loaded by name.
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  // The table item is loaded as item_json. One text or table that fails rejects the whole call.
  await Promise.all([
    ...texts.map((name) => getLocale().init(name)),
    ...tables.map((name) => resources.load(`${name}_json`)),
  ])
  // Both loads start at once, but their data is handed over in this order.
  for (const skins of [resources.loadUrl('/resource/default.thm.json'), resources.load('theme_json')])
    JSONParseClass.setData(await skins)
  installUi()
  return { stage, finger: new TestFinger(stage) }
}
