/*
 * Ties each trial's name to its config table and to the call that opens its screen. TrialKind is
 * derived from the object, so a new entry extends the type as well. Strings from outside must pass
 * isTrial before they index it.
 */
import { getConfig } from '../../../framework/data/tables'
import { OpenModule } from '../../core/openers/openModule'
import type { TrialRow } from '../../shared/tables'

/** Fights with a table and a screen of their own, by the names that the server calls them. */
export const trials = {
  dailyFb: { table: 'mission_daily_json', open: (id: number) => OpenModule.openDailyBossInfo(id) },
  guildFb: { table: 'faction_daily_json', open: (id: number) => OpenModule.openGuildBossInfo(id) },
  practice: { table: 'cross_experience_json', open: (id: number) => OpenModule.openBloodyBattle(id) },
  yumenPass: { table: 'yumen_pass_cross_json', open: (id: number) => OpenModule.openCrossToken('begin', id) },
  heroLand: { table: 'hero_land_cross_json', open: (id: number) => OpenModule.openHeroLand(id) },
} as const

export type TrialKind = keyof typeof trials

/**
 * hasOwn ignores inherited names, so 'toString' is no trial.
 */
export const isTrial = (kind: string): kind is TrialKind => Object.hasOwn(trials, kind)

export const trialRow = (kind: TrialKind, id: number): TrialRow | null =>
  getConfig<TrialRow | null>(trials[kind].table, id)
