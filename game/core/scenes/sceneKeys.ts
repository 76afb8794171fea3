import { getConfig } from '../../../framework/data/tables'

/** Keys of scenes begin with their kind, followed by the id of a row: "main_100101", "mission_100101_2". */
const fightScenes = [
  'main_',
  'mission_',
  'dailyFb_',
  'tomb_',
  'crossTomb_',
  'practice_',
  'yumenPass_',
  'heroLand_',
  'guildFb_',
]

type ReadId = (key: string) => string

const rest =
  (prefix: string): ReadId =>
  (key) =>
    key.replace(prefix, '')
const secondField: ReadId = (key) => key.split('_')[1]

/** The first that fits counts. */
const tables: [prefix: string, table: string, readId: ReadId][] = [
  ['main_', 'mission_json', rest('main_')],
  ['mission_', 'mission_json', secondField],
  ['dailyFb_', 'mission_daily_json', rest('dailyFb_')],
  ['guildFb_', 'faction_daily_json', rest('guildFb_')],
  ['practice_', 'cross_experience_json', secondField],
  ['yumenPass_', 'yumen_pass_cross_json', secondField],
  ['heroLand_', 'hero_land_cross_json', secondField],
]

export function isFightSceneKey(key: string): boolean {
  return fightScenes.some((prefix) => key.includes(prefix))
}

export function getSceneConfig<Row = any>(key: string): Row | null {
  const found = tables.find(([prefix]) => key.includes(prefix))
  if (!found) return null
  const [, table, readId] = found
  return getConfig<Row | null>(table, readId(key))
}

/** The maps of a hundred scenes with people lie behind the others. */
const npcMaps = 200

export function npcSceneToMapId(scene: number): number {
  return scene < 100 ? scene + npcMaps : scene
}

export function mapIdToNpcScene(mapId: number): number {
  return mapId >= npcMaps && mapId < npcMaps + 100 ? mapId - npcMaps : mapId
}

/** Missions whose ordinary people may have something for the player. */
export const npcRedPointMissions: readonly number[] = [100102, 100202, 100302, 100402, 100502, 100602, 200003]
