import { byId } from './table'

/** What an answer about somebody's past is worth: things, or points of talents by their numbers. */
export interface BornAnswer {
  id: number
  reward?: string
  position?: Record<number, number>
  /** One of these, by the player's number. */
  random?: Record<number, number>
  /** What is reported when it is chosen: to the publisher, and as a step of the first minutes. */
  ckStat?: number
  pyStat?: number
}

/** Questions that a new player answers; their words are painted. */
export interface BornRow {
  id: number
  ans: BornAnswer[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    born: BornRow
  }
}

const talent = (...numbers: number[]) => Object.fromEntries(numbers.map((number) => [number, 1]))
const any = { random: talent(1, 2, 3, 4, 5, 6) }

const questions: Omit<BornAnswer, 'id'>[][] = [
  [1, 2, 3].map((number) => ({ position: talent(number) })),
  [any, any, any],
  [4, 5, 6].map((number) => ({ position: talent(number) })),
  [{ reward: '101~2000' }, { reward: '175~20' }, { reward: '172~10' }],
]

export const born = byId<BornRow>(
  questions.map((answers, at) => ({
    id: at + 1,
    ans: answers.map((answer, n) => ({ id: 10 * (at + 1) + n + 1, ...answer })),
  })),
)
