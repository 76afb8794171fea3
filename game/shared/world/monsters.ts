import { FightHeadType } from '../fight'
import { palacePeople } from '../growth/rows/palace'
import { usual } from '../growth/usual'
import { guildKnights } from '../guild/bosses'
import { levelGrowth } from '../levels'
import { type Chapter, chapters, type Spawn } from './chapters'
import { masters } from './masters'
import type { MonsterRow } from './rows'
import { allSects } from './sects'
import { keepers } from './tower'

/** How strong somebody is beside a player of the same level: shares of attack, defence and health. */
const strengths = {
  boss: [0.36, 1, 3],
  monster: [0.3, 0.5, 0.3],
  other: [0.3, 0.5, 1],
  guild: [0.36, 1, 15],
  guard: [0.9, 0.8, 0.8],
  master: [1.1, 1, 0.8],
} as const
type Strength = keyof typeof strengths

/**
 * How many ordinary ones lead to the next level. After the first evening each level takes longer, or somebody who plays for an
 * hour a day would be past all that opens within a week.
 */
const monstersALevel = (lv: number) => 20 + 2 * lv + 3 * Math.max(0, lv - 20)
/** A boss is worth as many of them, and at most so much of a level. */
const [AS_MANY, MOST] = [10, 0.15]

/** Pictures are numbered across monsters, people and disguises; these numbers belong to somebody else. */
const pictures: Record<number, number> = { 234: 5233, 310: 5304, 403: 5394 }

function row(id: number, name: string, lv: number, strength: Strength): MonsterRow {
  // Whoever has just got something new feels it.
  const { atk: attack = 0, def: defence = 0, hp: health = 0 } = usual(lv, lv - 3).total
  const [atk, def, hp] = strengths[strength]
  const need = levelGrowth(lv).exp
  const isBoss = strength === 'boss' || strength === 'guild'
  return {
    id,
    name,
    lv,
    icon: pictures[id] ?? id,
    cShow: isBoss ? 101005 : 101001,
    atk: Math.round(attack * atk),
    def: Math.round(defence * def),
    hp: Math.round(health * hp),
    exp: Math.round(isBoss ? need * Math.min(MOST, AS_MANY / monstersALevel(lv)) : need / monstersALevel(lv)),
  }
}

const strengthOf = ({ kind }: Spawn): Strength =>
  kind === FightHeadType.Boss ? 'boss' : kind === FightHeadType.Monster ? 'monster' : 'other'

/** Behind the door they are three levels stronger. Those who guard the first sword meet players who have none yet. */
const inhabitants = ({ g, lv, levels }: Chapter) =>
  levels.flatMap(({ spawns }, i) =>
    spawns.flatMap((spawn) =>
      spawn.name ? [row(spawn.cId, spawn.name, lv + i * (g === 3 ? 1 : 3), strengthOf(spawn))] : [],
    ),
  )

/** Who comes for a quest or stands there only for the eye, with the chapter's level. */
const guests = [
  row(5026, '寻仇恶客', 2, 'monster'),
  row(5027, '受伤的船家', 1, 'other'),
  row(168, '巡山道童', 57, 'monster'),
  row(246, '桃林老仆', 111, 'other'),
  row(286, '运功石', 121, 'other'),
  row(357, '旧棉衣', 166, 'other'),
  row(30004, '城中地痞', 5, 'monster'),
  // The masters of the six sects against one, as the story tells it; players meet them again at home.
  row(30001, '厉天行', 100, 'boss'),
  row(30002, '空明方丈', 100, 'other'),
  row(30003, '空寂', 100, 'other'),
  row(30005, '清虚真人', 100, 'other'),
  row(30006, '静玄师太', 100, 'other'),
  row(30007, '洪七老丐', 100, 'other'),
  row(30008, '雪岭剑主', 100, 'other'),
  row(30009, '唐门主母', 100, 'other'),
]

/** Where players of several servers meet they fight for it: its health is how often it still gives more. */
export const throne = { ...row(30010, '宝座', 1, 'other'), hp: 300 }

/** At the gates of the sects, and on whom those are tried out who have none yet. */
const ofSects = [
  ...allSects.map(({ defender, name }) => row(defender, `${name}守山弟子`, 12, 'other')),
  row(20001, '练功木人', 1, 'boss'),
]

/**
 * They want to be first disciples in a war of the sects, for each strength of players one. Scenes give them the name and face
 * of the one whose place they want.
 */
export const sectWarBosses = [45, 60, 80, 100, 125, 150, 180, 210].map((lv, at) => ({
  ...row(71 + at, '', lv, 'boss'),
  icon: allSects[0]!.people[101],
}))

/** Masters of the trials have a form for each quality. */
const ofTrials = masters.map(({ id, name, lv }) => ({
  ...row(id, name, lv, 'boss'),
  stage: [3, 5, 7, 9, 10].map((quality, form) => {
    const ratio = 100 + 40 * form
    return { quality, stageAtkRatio: ratio, stageDefRatio: ratio, stageHpRatio: ratio }
  }),
}))

/** All members of a guild fight them together, a whole day long. */
const ofGuilds = guildKnights.map(({ id, name, lv }) => row(id, name, lv, 'guild'))

/** In the tower each fights alone. */
const ofTower = keepers.map(({ id, name, lv, face, isMaster }) => ({
  ...row(id, name, lv, isMaster ? 'master' : 'guard'),
  icon: pictures[face] ?? face,
}))

/** Three faces for all: nobody sees another strength of them. */
const ofPalace = palacePeople.map(({ id, name, lv, face, isBoss }) => ({
  ...row(id, name, lv, isBoss ? 'boss' : 'other'),
  icon: face,
}))

export const monsters: Readonly<Record<string, MonsterRow>> = Object.fromEntries(
  [
    ...chapters.flatMap(inhabitants),
    ...guests,
    throne,
    ...ofSects,
    ...sectWarBosses,
    ...ofTrials,
    ...ofGuilds,
    ...ofTower,
    ...ofPalace,
  ].map((each) => [each.id, each]),
)
