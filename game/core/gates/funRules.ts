import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { FunKey } from '../../shared/funKey'
import type { OpenRow } from '../../shared/tables'
import { checkCondition } from '../player/conditions'
import { getUserField } from '../player/userField'
import { isGmMode } from '../session/accountFlags'
import { screens } from '../session/screens'

export function getFunRow(key?: FunKey): OpenRow | null {
  return key ? getConfig('open_level_json', key) : null
}

/** What a closed function tells: nothing, or what is missing with the function's name or the given words behind it. */
interface FunTip {
  show: boolean
  text?: string
}

/** Whether the player has come far enough for a function, `questsBefore` quests early when that is given. */
export function isFunReached(key: FunKey | undefined, tip: FunTip, questsBefore = 0): boolean {
  if (isGmMode()) return true
  if (key === FunKey.menuDaily)
    return isFunReached(FunKey.dailyBoss, { show: false }) || isGuildBossOpen(tip.show)
  const row = getFunRow(key)
  if (!row) return false
  const condition = questsBefore > 0 ? { taskId: (row.taskId ?? 0) - questsBefore } : row
  return checkCondition(condition, tip.show, tip.text || row.name)
}

/** The fights of a guild, for players who have one. */
export function isGuildBossOpen(showTip = false): boolean {
  if (!isFunReached(FunKey.guildBoss, { show: showTip })) return false
  const hasGuild = !!getUserField('guildId')
  if (!hasGuild && showTip) screens.tooltip(tr('main@needGuild'))
  return hasGuild
}
