import type { AwardRow } from '../tables'

/** What players are asked outside the game once they have come far enough: 1 a questionnaire, 2 a rating in the store. */
export interface OpenQuestionRow {
  id: number
  type: 1 | 2
  /** The edition that has it, by which accounts of its publisher begin too. */
  plat?: string
  lv?: number
  taskId?: number
  name?: string
  awards?: AwardRow[]
}

/** How far a player is with one. */
export enum SurveyState {
  no = 0,
  /** Filled in, and its reward waits. */
  wenjuanDone = 1,
  awded = 2,
}
