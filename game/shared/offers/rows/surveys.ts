import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'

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

const publishers = ['peltra', 'nuvahk', 'taiwan', 'meltor', 'fallun', 'sorvik', 'shen']

const surveys = publishers.map((plat, at): OpenQuestionRow => {
  const awards = parsePrizes('102~100|175~30')
  return { id: 11 + at, type: 1, plat, lv: 25, name: '江湖见闻问卷', awards }
})

const rows: OpenQuestionRow[] = [{ id: 1, type: 2, lv: 25 }, { id: 3, type: 2, taskId: 15 }, ...surveys]

export const openQuestion = Object.fromEntries(rows.map((row) => [row.id, row]))

export const surveysOf = (edition: string): OpenQuestionRow[] =>
  surveys.filter(({ plat }) => plat === edition)

/** How far a player is with one. */
export enum SurveyState {
  no = 0,
  /** Filled in, and its reward waits. */
  wenjuanDone = 1,
  awded = 2,
}
