import { randomItem } from '../../core/util/lists'
import { type FighterId, type FightLog, FightLogKind, type FightRole } from '../../shared/fight'

/** Blows that no server knows of: those who train, and who shows what a sect can do, strike in the rhythm of their sects. */

type Striker = Pick<FightRole, 'id' | 'group' | 'attr'>

export interface Tick {
  /** Turns until the next blow. */
  rest: number
  /** 0: nobody. */
  target: FighterId
}

interface Rhythm {
  /** Turns between two blows. */
  rest: number
  /** Of one blow. */
  hits: number
  /** What a hit takes, in thousandths of the attack; the most is never reached. */
  least: number
  most: number
}

const heavy = { rest: 3, hits: 1, least: 1600, most: 2400 }
const fluent = { rest: 1, hits: 4, least: 200, most: 300 }
const quick = { rest: 0, hits: 1, least: 400, most: 600 }
const sharp = { rest: 1, hits: 1, least: 800, most: 1200 }
const plain = { rest: 0, hits: 1, least: 800, most: 1200 }
const rhythms: readonly Rhythm[] = [plain, heavy, fluent, fluent, quick, sharp, heavy]

/** A turn, of which there are two in a second. `left` is the health that a blow leaves its target. */
export function strike(
  attackers: readonly Striker[],
  monsters: FightRole[],
  memory: Map<FighterId, Tick>,
  now: number,
  left: 0 | 1,
): FightLog[] {
  const standing = monsters.filter(({ hp = 0 }) => hp > 0)
  const logs: FightLog[] = []
  let isFought = false
  for (const { id, group = 0, attr } of attackers) {
    const rhythm = rhythms[group] ?? plain
    const tick = memory.get(id) ?? { rest: 0, target: 0 }
    memory.set(id, tick)
    const isReady = !tick.rest
    tick.rest = isReady ? rhythm.rest : tick.rest - 1
    const known = standing.find((one) => one.id === tick.target)
    const target = known ?? randomItem(standing)
    tick.target = target?.id ?? 0
    if (!target) continue
    isFought = true
    if (isReady) logs.push(blow(id, target.id, hitsOf(rhythm, attr?.atk ?? 0), left))
  }
  if (isFought) for (const monster of monsters) monster.nextTime = now + 1
  return logs
}

/** Whoever has fallen stands up again, on the next whole second; answers who does now. */
export function revive<Monster extends FightRole>(monsters: readonly Monster[], now: number): Monster[] {
  const due = monsters.filter(({ nextTime }) => nextTime && nextTime <= now)
  for (const monster of due) Object.assign(monster, { nextTime: 0, hp: 1 })
  return due
}

const hitsOf = ({ hits, least, most }: Rhythm, atk: number): number[] =>
  Array.from({ length: hits }, () =>
    Math.floor((atk * (least + Math.floor(Math.random() * (most - least)))) / 1000),
  )

function blow(fId: FighterId, tId: FighterId, hits: readonly number[], hp: number): FightLog {
  const ht = hits.reduce((sum, hit) => sum + hit, 0)
  return { t: FightLogKind.attack, fId, tId, hp, ht, rht: ht, cht: hits.map((hit) => ({ ht: hit })) }
}
