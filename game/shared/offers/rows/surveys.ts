/*
 * Lists the questions put to players, both as a table by id and by edition.
 */
import { parsePrizes } from '../../prizes'
import type { OpenQuestionRow } from '../surveys'

const publishers = ['peltra', 'nuvahk', 'taiwan', 'meltor', 'fallun', 'sorvik', 'shen']

/**
 * Ids come from the position, 11 for the first and 13 for the third, so new publishers belong at
 * the end.
 */
const surveys = publishers.map((plat, at): OpenQuestionRow => {
  const awards = parsePrizes('102~100|175~150')
  return { id: 11 + at, type: 1, plat, lv: 25, name: '江湖见闻问卷', awards }
})

const rows: OpenQuestionRow[] = [{ id: 1, type: 2, lv: 25 }, { id: 3, type: 2, taskId: 15 }, ...surveys]

export const openQuestion = Object.fromEntries(rows.map((row) => [row.id, row]))

export const surveysOf = (edition: string): OpenQuestionRow[] =>
  surveys.filter(({ plat }) => plat === edition)
