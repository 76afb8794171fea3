import { type GroupProgress, resources } from '../../../engine/resource/resourceManager'
import { getLocale } from '../../../framework/data/locale'
import { getConfig, isTableOpen } from '../../../framework/data/tables'
import { functions } from '../../../framework/runtime/functions'
import { openerPorts } from '../../core/openers/openerPorts'
import { loadPictures } from '../../core/util/loadPictures'
import { loadLocaleTheme } from '../../core/util/localeTheme'
import { shareLoad } from '../../core/util/shareLoad'
import { ChunkLoaders } from '../entry/chunkLoaders'
import type { HomeModule } from './homeModule'

const texts =
  'base change booty equip gp item maintask mission moster npc shenbing tower unique visit task chat ui wuxue'

/** Texts are taken in once; whoever asks again gets them at once. */
export const loadGameTexts = () => Promise.all(texts.split(' ').map((name) => getLocale().init(name)))

/** Without the files of tables that were read already: they have let them go. */
export function loadPreload(onProgress?: GroupProgress, priority = 0): Promise<void> {
  const needed = resources.groupKeys('preload').filter((name) => !isTableOpen(name))
  resources.defineGroup('preload', needed, true)
  return resources.loadGroup('preload', onProgress, priority)
}

export const loadGameSkins = shareLoad(() => loadLocaleTheme('theme_json'))

/** What the home screen reads as soon as it is built. */
const tables = [
  'item',
  'title_new',
  'activity',
  'kill_title',
  'activity_rank',
  'param',
  'map',
  'mission',
  'npc',
  'open_level',
  'token',
  'vip',
  'open_question',
  'main_task',
  'group',
  'mission_region',
  'skill_talent',
  'skill',
  'unique_skin_skill',
  'skill_master',
  'yaoyu',
  'open_entrance',
  'level',
  'system_preview',
  'pill',
  'formula',
]

/**
 * Choosing a server takes a moment, in which all can come that does not depend on the player: after the tap, only what is his
 * own is left to wait for. What fails is asked for again then.
 */
export function loadGameAhead(): void {
  const parts = [
    Promise.all([loadPreload(), loadGameTexts()]).then(openTables),
    Promise.all([
      ChunkLoaders.loadHomeModule() as Promise<HomeModule>,
      loadGameSkins(),
      getLocale().init('main'),
    ]).then(([home]) => home.prepareHome()),
    // It decides for everybody whether the story goes on or the home is built.
    Promise.all([openerPorts.findBundle('guide')?.(), getLocale().init('guide')]),
    ...['map', 'bars', 'guide'].map(loadPictures),
  ]
  for (const part of parts) part.catch(console.warn)
}

/** One at a time, so that the login goes on moving. */
async function openTables(): Promise<void> {
  for (const name of tables) {
    getConfig(`${name}_json`)
    await functions.delay(0)
  }
}
