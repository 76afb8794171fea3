import { FightHeadType } from '../fight'
import { ConditionKind } from './conditions'

/**
 * The places between which the main road leads: who stands there, who may go in, what is won. Tables and the game
 * server are both made from this.
 */
export interface Chapter {
  /** Names the place everywhere: map, region and group of missions. */
  g: number
  name: string
  lv: number
  /** What its monsters give beside experience: 1 martial-art coins, 2 killing spirit, 3 strengthening stones, 4 herbs. */
  drop: 1 | 2 | 3 | 4
  /** The outer level, and behind its door the inner one; some places have one level only. */
  levels: Level[]
}

export interface Level {
  /** The chapter's number, then 01 outside and 02 inside. */
  id: number
  name: string
  /** Players may attack: 0 nobody, 1 everybody, 2 only who is fighting already. */
  pk: 0 | 1 | 2
  spawns: Spawn[]
  /** What lets players in from outside; one that is met is enough. */
  condition?: Condition
}

type Condition = Partial<Record<ConditionKind, number>>

export interface Spawn {
  cId: number
  kind: FightHeadType
  /** A place of its own, counted from the middle of the heads. Fighters without one stand in the rows. */
  at?: [x: number, y: number, scale?: number]
  /** How many there are, 1 if nothing is said. 0: somebody who comes later; the place is kept. */
  count?: number
  /** Told once; where the same fighter stands elsewhere too, it goes without. */
  name?: string
}

const fighter =
  (kind: FightHeadType, usual?: Pick<Spawn, 'at' | 'count'>) =>
  (cId: number, name?: string, own?: Pick<Spawn, 'at' | 'count'>): Spawn => ({
    cId,
    kind,
    ...usual,
    ...own,
    ...(name && { name }),
  })

const boss = fighter(FightHeadType.Boss, { at: [0, -40] })
const mob = fighter(FightHeadType.Monster, { count: 3 })

type Side = (g: number) => Level

const outer =
  (name: string, spawns: Spawn[], pk?: Level['pk']): Side =>
  (g) => ({ id: g * 100 + 1, name, pk: pk ?? ([2, 0, 1] as const)[g % 3]!, spawns })

/** Once the boss outside lies dead, its doors are open for everybody. */
const inner =
  (name: string, spawns: Spawn[], condition: Condition = { [ConditionKind.defeat]: 1 }): Side =>
  (g) => ({ id: g * 100 + 2, name, pk: 1, spawns, condition })

/** Each chapter is made for players five levels above the one before. */
const chapter = (g: number, name: string, ...sides: Side[]): Chapter => ({
  g,
  name,
  lv: 5 * (g - 2) + 1,
  drop: ([1, 3, 2, 4] as const)[(g - 2) % 4]!,
  levels: sides.map((side) => side(g)),
})

const { defeat, arm, main_task } = ConditionKind

export const chapters: readonly Chapter[] = [
  chapter(
    2,
    '姑苏水乡',
    outer('枫桥渡口', [boss(137, '铁桨翁'), mob(5021, '水寨喽啰'), mob(5022, '剪径水匪')], 0),
    inner('寒山别院', [boss(5023, '别院主人'), mob(5024, '护院家丁'), mob(5025, '灰衣刀客')], {
      [defeat]: 1,
      [main_task]: 6,
    }),
  ),
  chapter(
    3,
    '剑冢',
    outer('剑冢外谷', [boss(5030, '守冢老人'), mob(5031, '盗剑贼'), mob(5032, '谷中剑痴')], 1),
    inner(
      '埋剑石室',
      [
        boss(5033, '无名剑魂'),
        mob(2039, '试剑青石', { count: 1 }),
        mob(2040, '试剑黑石', { count: 1 }),
        mob(2041, '试剑赤石', { count: 1 }),
        mob(5034, '冢中剑奴'),
      ],
      { [defeat]: 1, [main_task]: 10 },
    ),
  ),
  chapter(
    4,
    '试兵谷',
    outer('试兵台', [boss(107, '验兵使'), mob(5041, '试兵武师'), mob(5042, '断刃狂徒')], 2),
    inner('藏兵阁', [boss(5043, '藏兵阁主'), mob(5044, '阁中铁卫'), mob(5045, '暗器匠人')], { [arm]: 1 }),
  ),
]

const byMission = new Map(
  chapters.flatMap((each) => each.levels.map((level) => [level.id, { ...each, level }])),
)

/** The level that a mission number names, with the chapter it belongs to. */
export function findLevel(missionId: number): (Chapter & { level: Level }) | undefined {
  return byMission.get(missionId)
}

/** The bosses a level is known for: those who stand there, or if it begins without any, those who come. */
export function bossesOf({ spawns }: Level): number[] {
  const bosses = spawns.filter(({ kind }) => kind === FightHeadType.Boss)
  const present = bosses.filter(({ count }) => count !== 0)
  return (present.length ? present : bosses).map(({ cId }) => cId)
}
