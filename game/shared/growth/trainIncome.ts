import { safeMultiply, safeSubtract } from '../decimalMath'
import type { TrainRoomRow } from './rows/groupTrainroom'

/** What idle training brings in a minute: whole numbers under `num`, others under `spNum`. */
export type TrainIncome = { propId: number; num: number } | { propId: number; spNum: number }

/** All of it, what the room gives by itself, or what the player's level adds. */
export type IncomeMode = 'all' | 'base' | 'lv'

const [EXP, KILL, SKILL_COIN] = [105, 107, 109]

export interface Trainee {
  /** What training is worth at the player's level. */
  train: number
  /** Without them nobody learns martial arts yet, nor earns their coins. */
  hasMartialArts: boolean
}

export function incomeOf(
  room: TrainRoomRow | undefined,
  { train, hasMartialArts }: Trainee,
  mode: IncomeMode = 'all',
): TrainIncome[] {
  if (!room) return []
  const factor = { all: train, base: 1, lv: safeSubtract(train, 1) }[mode]
  const income: TrainIncome[] = [{ propId: EXP, num: Math.floor(room.exp * factor) }]
  if (mode !== 'lv' && room.kill) income.push({ propId: KILL, spNum: room.kill })
  if (hasMartialArts) income.push({ propId: SKILL_COIN, spNum: safeMultiply(room.skiiCoin, factor) })
  return income
}

/** What so many seconds of it bring, in whole things. */
export function earnedIn(income: TrainIncome, seconds: number): number {
  return Math.trunc(safeMultiply('num' in income ? income.num : income.spNum, seconds) / 60)
}
