/** What the members of a guild are better at while they stand together. */
export interface FormationRow {
  id: number
  name: string
}

/**
 * A level of a formation. Under its number and a count of members stands what it adds: 10000 and hundredths of a
 * percent.
 */
export interface FormationLevelRow {
  id: number
  lv: number
  icon: number
  /** The guild's funds for the next level. */
  wealth: number
  [bonus: string]: number
}

/** From which level of the guild on it can be had. */
interface FormationUnlockRow {
  id: number
  contractLv: number
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    brother_contract_queue: FormationUnlockRow
    faction_zf: FormationRow
    faction_zf_lv: FormationLevelRow[]
  }
}

/** The first strengthens attacks, the others lives. */
export const formations: Record<number, FormationRow> = {
  1: { id: 1, name: '北斗剑阵' },
  2: { id: 2, name: '不动磐阵' },
}

export const formationUnlocks: Record<number, FormationUnlockRow> = {
  1: { id: 1, contractLv: 1 },
  2: { id: 2, contractLv: 2 },
}

const TOP_LEVEL = 10
export const MOST_TOGETHER = 10

/** Each level and each member who stands by adds a little. */
const bonus = (lv: number, members: number) => 10_000 + lv * members * 10

const levelRow = (id: number, lv: number): FormationLevelRow => ({
  id,
  lv,
  icon: id,
  wealth: 2000 * lv,
  ...Object.fromEntries(
    Array.from({ length: MOST_TOGETHER - 1 }, (_, at) => [`${id}_${at + 2}`, bonus(lv, at + 2)]),
  ),
})

export const formationLevels: Record<number, FormationLevelRow[]> = Object.fromEntries(
  Object.values(formations).map(({ id }) => [
    id,
    Array.from({ length: TOP_LEVEL }, (_, at) => levelRow(id, at + 1)),
  ]),
)

const FEWEST_TOGETHER = 2
/** The formation that strengthens attacks; others lengthen lives. */
export const ATTACKING = 1

/** What so many members in a formation are stronger by, as a share; nothing for one who stands alone. */
export function formationBonus(
  id: number,
  lv: number,
  members: number,
): { atk?: number; hp?: number } | undefined {
  const row = formationLevels[id]?.[lv - 1]
  if (!row || members < FEWEST_TOGETHER) return undefined
  const share = row[`${id}_${Math.min(members, MOST_TOGETHER)}`]! / 10_000 - 1
  return id === ATTACKING ? { atk: share } : { hp: share }
}
