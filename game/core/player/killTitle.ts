import { getConfig } from '../../../framework/data/tables'
import { getUserField } from './userField'

export interface KillTitleRow {
  id: number
  name: string
  /** The kills it begins and ends with. */
  killValue1: number
  killValue2: number
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    kill_title: KillTitleRow
  }
}

const rows = () => getConfig('kill_title_json')!

/** What the player is called for so many kills. */
export function getKillTitle(kill: number = getUserField('kill') ?? 0): KillTitleRow {
  return Object.values(rows()).find((row) => row.killValue1 <= kill && kill <= row.killValue2) ?? rows()[5]
}

/** With more kills than this a player's name is red. */
export function redNameLimit(): number {
  return rows()[1].killValue2
}
