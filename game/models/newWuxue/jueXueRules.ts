/*
 * Works out the picture and sound names, the numbers and the texts of ultimates from sect, level
 * and tokens. What a caller leaves out is mostly read from the player's record at the time of the
 * call. The token in use adds seconds and releases, while the cost comes from a separate sum over
 * tokens. `conf` brings all this together by replacing placeholders in a text, where the order of
 * the steps matters.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getUserField } from '../../core/player/userField'
import { ultimateCost } from '../../shared/fight'
import type { UniqueSkillRow } from '../../shared/growth/rows/uniqueSkill'
import { TokenItemModel } from '../token/tokenItemModel'

/** The moments of an ultimate that have pictures and sounds. */
export type UltimateStage = 'hit' | 'ready' | 'shoot' | 'show' | 'env'

const fullLevel = 4

export const isJueXueFullEffect = (level = 1): boolean => level >= fullLevel

/** Sects whose ultimate looks weaker at first. */
const weakerAtFirst: Partial<Record<string, readonly number[]>> = {
  hit: [3, 4, 5, 6],
  ready: [4],
  shoot: [1, 6],
  show: [3, 4, 6],
}

const ownLevel = (): number => getUserField('cardSkill')?.atk ?? 1

/** Without sect and level they are the player's own. */
export function getJueXueMovie(
  stage: UltimateStage,
  group = getUserField('group'),
  level = ownLevel(),
): string {
  // Sect 3 at level 3 gets `unique_skill_hit_3_lower_ske_json`, and from level 4 on the same name
  // without `_lower`. A stage without a list, such as `env`, never gets the suffix.
  const isWeak = !isJueXueFullEffect(level) && weakerAtFirst[stage]?.includes(group)
  return `unique_skill_${stage}_${group}${isWeak ? '_lower' : ''}_ske_json`
}

export function getJueXueSound(stage: UltimateStage, group = getUserField('group')): string {
  // For `env` the name of the picture file serves here too. The level can be left out, since it
  // makes no difference to that stage.
  return stage === 'env' ? getJueXueMovie(stage, group) : `unique_skill_${stage}_${group}_mp3`
}

/** One attacks, the other protects. */
export type UltimateKind = 'atk' | 'def'

type Effect = Record<string, number>

const tables: Record<UltimateKind, string> = {
  atk: 'unique_skill_json',
  def: 'unique_defense_skill_json',
}

const levelRow = (kind: UltimateKind, level: number) =>
  getConfig<UniqueSkillRow<Effect> | null>(tables[kind], level)

/** Seconds that it lasts, with what the token in use adds. */
export function getJueXueDuration(level: number, group: number, kind: UltimateKind = 'atk'): number {
  // A missing row or sect counts as 0 seconds, and the token's seconds are still added: 5 of its
  // own and 2 of the token make 7.
  const own = levelRow(kind, level)?.[`group${group}`]?.duration ?? 0
  return own + (TokenItemModel.getUseToken()?.c?.duration ?? 0)
}

export function getJueXuePowerCost(): number {
  return ultimateCost(TokenItemModel.getJuexueReducePower())
}

/** How often it can be released in a fight. */
export function getJueXueReleaseNum(token: number | { cId: number } | null = getUserField('token')): number {
  // Takes an id or a token record. Null means no token and gives 1; only an argument left out
  // falls back on the player's own.
  const id = typeof token === 'object' ? token?.cId : token
  return 1 + ((id && getConfig('token_json', id)?.frequency) || 0)
}

/**
 * Turns blows per second into seconds per blow: 0.5 becomes 2.0.
 */
export const rateText = (rate: number): string => tr('main@rate', { v: (1 / rate).toFixed(1) })

export interface UltimateInfo {
  name: string
  desc: string
  cost: string
  conf: Effect
  desc1: string
  map: { durationAdd: number; releaseAdd: number; nowPower: number; power: number }
}

/** What players read about ultimates. */
export class JueXueRules {
  /** With `showPower` the power that is there already stands before what it takes. */
  conf(
    group = getUserField('group'),
    level = 1,
    _compare = false,
    kind: UltimateKind = 'atk',
    showPower = false,
  ): UltimateInfo {
    const row = levelRow(kind, level)
    const token = TokenItemModel.getUseToken()?.c
    const [durationAdd, releaseAdd] = [token?.duration ?? 0, token?.frequency ?? 0]
    const power = getJueXuePowerCost()
    const held = getUserField('cardSkVal') ?? 0
    // Capped for display, so 60 held against a cost of 45 reads 45/45. Without `showPower` the
    // full 60 is handed on.
    const nowPower = showPower ? Math.min(held, power) : held
    // A new object, because the row belongs to the shared table and must not take on `power` and
    // `num`. Its `duration` stays without the token's share, which goes out separately in `map`.
    const conf: Effect = { ...row?.[`group${group}`], power, num: releaseAdd + 1 }

    let desc: string = tr(row?.[`desc${group}`] ?? '')
    // Marks have to go in while the placeholders still stand, since `mark` finds its place by
    // them. `{power}` grows to `45/{power}`, then to `45/{power}` with the token's -5 behind it,
    // and the loop at the end puts in the 45.
    if (durationAdd) desc = mark(desc, 'duration', `+${durationAdd}`)
    if (releaseAdd) desc = mark(desc, 'num', `+${releaseAdd}`)
    if (showPower) desc = desc.replace('{power}', `${nowPower}/{power}`)
    const saved = TokenItemModel.getJuexueReducePower()
    if (saved > 0) desc = mark(desc, 'power', `-${saved}`)
    for (const [field, value] of Object.entries(conf))
      desc = desc.replace(`{${field}}`, shown(field, field === 'duration' ? value + durationAdd : value))

    return {
      name: tr(row?.[`name${group}`] ?? ''),
      desc,
      cost: row?.cost ?? '',
      conf,
      desc1: tr(row?.[`desc${group}_1`] ?? ''),
      map: { durationAdd, releaseAdd, nowPower, power },
    }
  }
}

/** Says behind a value what tokens do to it. */
function mark(desc: string, field: string, change: string): string {
  // Keeps the placeholder for the value to come. Only its first occurrence is marked, and a text
  // without it stays as it is.
  return desc.replace(`{${field}}`, `{${field}}${tr('wuxue@tokenAdd', { v: change })}`)
}

function shown(field: string, value: number): string {
  if (field === 'rate') return rateText(value)
  return ['hurtRatio', 'reduce', 'reduceRatio'].includes(field) ? value.toFixed(2) : String(value)
}
