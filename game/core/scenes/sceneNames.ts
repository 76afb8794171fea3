/*
 * Builds the names shown for fight scenes out of config rows and the game's texts. The exported
 * getters hand trialName a table and the text key of a kind, and it joins kind, boss and level;
 * missions are put together separately, since they show the mission's name and may list several
 * bosses. A missing row does not throw but leaves an empty name.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { TrialRow } from '../../shared/tables'
import type { MissionRow, MonsterRow } from '../../shared/world/rows'

const monsterRow = (id: number | string) => getConfig<MonsterRow | null>('monster_json', id)

/**
 * A boss missing from the monster table, or without a level, counts as level 1.
 */
const levelOf = (monster: MonsterRow | null) => tr('main@lv1', { lv: monster?.lv ?? 1 })

/** Its kind and its boss: 日常历练-剑魔(60级). Places without a boss have names of their own. */
function trialName(table: string, id: number | string, kind: string): string {
  const row = getConfig<TrialRow | null>(table, id)
  // Covers a missing row and a bossId of 0 as well. The row's name goes before its area, which
  // yumen pass row 5 in the tests falls back to.
  if (!row?.bossId) return tr(row?.name ?? row?.area ?? '')
  const boss = monsterRow(row.bossId)
  return `${tr(kind)}-${tr(boss?.name ?? '')}${levelOf(boss)}`
}

export function getMissionSceneName(missionId: number | string): string {
  const row = getConfig<MissionRow | null>('mission_json', missionId)
  const name = tr(row?.name ?? '')
  if (!row?.bossId) return name
  // Several bosses are separated by commas and the first gives the level: '7,8' leads to monster
  // 7. String lets a plain number take the same path.
  const [first] = String(row.bossId).split(',')
  return `${tr('main@main_name')}-${name}${levelOf(monsterRow(first))}`
}

export function getDailyBossSceneName(id: number | string): string {
  return trialName('mission_daily_json', id, 'main@dailyBoss_name')
}

export function getGuildDailySceneName(id: number | string): string {
  return trialName('faction_daily_json', id, 'main@guildDaily_name')
}

export function getPracticeSceneName(id: number | string): string {
  return trialName('cross_experience_json', id, 'main@practice')
}

export function getYumenPassSceneName(id: number | string): string {
  return trialName('yumen_pass_cross_json', id, 'main@yumenPass')
}

export function getHeroLandSceneName(id: number | string): string {
  return trialName('hero_land_cross_json', id, 'main@heroLand')
}

export function getTombSceneName(areaId: number | string, cross = false): string {
  return cross
    ? trialName('cross_tomb_forbidden_area_json', areaId, 'main@crossTombBoss_name')
    : trialName('tomb_forbidden_area_json', areaId, 'main@tombBoss_name')
}
