import { gemId, gemKinds } from '../ids'
import { GEM_QUALITIES } from './gem'
import { PILL_GRADES, pillId } from './pill'
import { byId, count } from './table'
import { token } from './token'

interface Ingredients {
  /** The product. */
  id: number
  propId: number
  num: number
  propId1?: number
  num1?: number
}

export interface FormulaRow {
  id: number
  isShow: 0 | 1
  formula: Ingredients[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    formula: FormulaRow
  }
}

const made = (
  id: number,
  propId: number,
  num: number,
  second?: [propId: number, num: number],
): FormulaRow => ({
  id,
  isShow: 1,
  formula: [{ id, propId, num, ...(second && { propId1: second[0], num1: second[1] }) }],
})

/** Each token that comes to one already owned adds to its durability: the fourth makes the next possible. */
const TOKEN_DURABILITY = 300

/** Three of a kind make the next better one; a token gives of its durability. */
export const formula = byId([
  ...gemKinds.flatMap((kind) =>
    count(2, GEM_QUALITIES).map((quality) => made(gemId(kind, quality), gemId(kind, quality - 1), 3)),
  ),
  ...count(2, PILL_GRADES).flatMap((grade) =>
    (['atk', 'def', 'hp'] as const).map((kind) => made(pillId(grade, kind), pillId(grade - 1, kind), 3)),
  ),
  ...Object.values(token)
    .filter(({ id }) => token[id - 1])
    .map(({ id }) => made(id, id - 1, TOKEN_DURABILITY)),
])

/** What is put together of different things: repairs of pages and spirit, the bath's powder of herbs. */
export const formulaMultiple = byId([
  ...count(511, 514).map((id) => made(id, 185, 2, [172, 1])),
  made(1065, 1061, 5),
  made(941, 1061, 5),
])
