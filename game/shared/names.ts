/** What players may call themselves later on, and the price in ingots without a card for it. */
export const RENAME_MAX = 6
export const RENAME_COST = 988

/** What a guild may put before its members' names, and say about it. */
export const PREFIX_MAX = 4
export const PREFIX_NOTE_MAX = 30

const surnames = '沈 叶 楚 萧 陆 顾 苏 云 江 慕容 上官 令狐 东方 南宫 独孤 欧阳'.split(' ')
const given: Record<number, readonly string[]> = {
  1: ['长风', '无痕', '惊鸿', '孤城', '听雪', '断水', '凌霄', '问剑', '归尘', '破军', '寒江', '逐月'],
  2: ['清霜', '若水', '红袖', '烟萝', '扶摇', '晚晴', '落雁', '素心', '青黛', '疏影', '挽月', '凝香'],
}

/** The n-th name for that sex; all combinations come up before one returns. */
export function playerName(n: number, sex: number): string {
  const firsts = given[sex]!
  return surnames[(n + Math.floor(n / 48)) % surnames.length]! + firsts[n % firsts.length]!
}

interface NameRow {
  id: number
  /** The family's, and what follows it for men and women. */
  name1: string
  name_m: string
  name_f: string
}

declare module '../../framework/data/tables' {
  interface ConfigTables {
    name: NameRow
  }
}

/** The same parts, for players who choose: so many rows that each part comes as often as the others. */
export const nameParts = Object.fromEntries(
  Array.from({ length: 48 }, (_, at) => {
    const part = (words: readonly string[]) => words[at % words.length]!
    return [at + 1, { id: at + 1, name1: part(surnames), name_m: part(given[1]!), name_f: part(given[2]!) }]
  }),
)
