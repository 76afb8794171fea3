/**
 * A quest is a line below. What players have become counts by itself (`game/shared/growth/conditions.ts`), what falls
 * counts in fights; of anything else the client tells (`server/routes/quests.ts`). Its `goto` is the way there, control
 * by control: whoever shows a control on it answers "get_comp_by_name".
 */

import { BOULDER, LOST_BUNDLE } from '../growth/ids'
import { Goto, wayToQuest } from '../growth/rows/goto'
import { levelGrowth } from '../levels'
import { powerOf } from '../power'
import type { AwardRow } from '../tables'
import { type Chapter, chapters, mastersOf } from './chapters'
import { monsters } from './monsters'
import type { QuestRow } from './rows'
import { JOIN_LEVEL } from './sects'
import { TaskType } from './taskType'

export { TaskType }

/** A quest of the main road. */
export interface Quest extends QuestRow {
  /** Chapter and number as players see it: "1-3". */
  order: string
  value: number
  /** 0: none, it is done anywhere. */
  missionId: number
  /** Milestones that are counted: when, under which numbers and with which names, joined by commas. */
  statType?: 1 | 2 | 3
  statId?: number | string
  statParam?: string
}

type Told = Omit<Quest, 'id' | 'order' | 'awards' | 'nextId' | 'goto' | 'power'> & {
  /** The player's level at that time. */
  lv: number
  /** To what lies in no chapter. */
  way?: string
  /** Beside experience and coins. */
  gift?: AwardRow[]
}

const item = (propId: number, num = 1): AwardRow => ({ propId, num })
const [wuxueCoins, spirit, stones, herb] = [109, 172, 175, 1061]

const kill = (missionId: number, bossId: number | string, value: number) => ({
  type: TaskType.RunTime5,
  missionId,
  bossId,
  value,
  value1: `killWorldBoss|${Number.parseInt(String(bossId), 10)}`,
})

const first: Told[] = [
  {
    name: '初入姑苏',
    desc: '在枫桥渡口击退水寨喽啰',
    text: '击败水寨喽啰',
    lv: 1,
    ...kill(201, 5021, 3),
  },
  {
    name: '失落的行囊',
    desc: '在渡口找回船家丢失的行囊',
    text: '拾回船家的行囊',
    lv: 1,
    type: TaskType.PickItem4,
    missionId: 201,
    value: 1,
    value1: LOST_BUNDLE,
    tipText: '行囊找到了，船家千恩万谢。',
    gift: [item(20112)],
  },
  {
    name: '拦路恶客',
    desc: '击退寻仇而来的恶客',
    text: '击退拦路恶客',
    lv: 2,
    type: TaskType.ClickToFight8,
    missionId: 201,
    bossId: 5026,
    value: 1,
  },
  {
    name: '医者仁心',
    desc: '为受伤的船家疗伤',
    text: '为船家疗伤',
    lv: 2,
    type: TaskType.Treat7,
    missionId: 201,
    bossId: 5027,
    value: 1,
    tipText: '船家的伤已无大碍。',
    gift: [item(20122)],
  },
  {
    name: '铁桨翁',
    desc: '击败霸占渡口的铁桨翁',
    text: '击败铁桨翁',
    lv: 3,
    ...kill(201, 137, 1),
    gift: [item(90011)],
  },
  {
    name: '堵门巨石',
    desc: '砸开堵住别院大门的巨石',
    text: '砸开堵门巨石',
    lv: 3,
    type: TaskType.ClickToReduceHp10,
    missionId: 202,
    value: 5,
    value1: BOULDER,
    gift: [item(wuxueCoins, 60)],
  },
  { name: '别院主人', desc: '击败寒山别院的主人', text: '击败别院主人', lv: 4, ...kill(202, 5023, 1) },
  {
    name: '盗剑之人',
    desc: '在剑冢外谷赶走盗剑贼',
    text: '赶走盗剑贼',
    lv: 5,
    ...kill(301, 5031, 3),
    gift: [item(stones, 20)],
  },
  {
    name: '守冢老人',
    desc: '胜过守冢老人，叩开石室',
    text: '胜过守冢老人',
    lv: 6,
    ...kill(301, 5030, 1),
    // A face to put on, so that the wardrobe is not empty when it opens.
    gift: [item(90012), item(230001)],
  },
  {
    name: '拔剑',
    desc: '胜过埋剑石室的无名剑魂，趁他倒地拔出寒铁剑',
    text: '胜剑魂，拔寒铁剑',
    lv: 7,
    type: TaskType.special12,
    missionId: 302,
    value: 1,
    value1: 'armBaJian',
    gift: [item(wuxueCoins, 60)],
  },
  {
    name: '骨剑之皮',
    desc: '在埋剑石室取下骨剑的剑皮',
    text: '取下骨剑的剑皮',
    lv: 8,
    type: TaskType.special12,
    missionId: 302,
    value: 1,
    value1: 'armSkinBaJian',
    gift: [item(stones, 20)],
  },
  {
    name: '试剑石',
    desc: '以手中之剑击碎三块试剑石',
    text: '击碎试剑石',
    lv: 8,
    ...kill(302, '2039,2040,2041', 3),
    gift: [item(1510403), item(spirit, 10)],
  },
  {
    name: '断刃狂徒',
    desc: '在试兵台制服断刃狂徒',
    text: '制服断刃狂徒',
    lv: 9,
    ...kill(401, 5042, 3),
    gift: [item(spirit, 15)],
  },
  {
    name: '验兵',
    desc: '请验兵使查验你的神兵',
    text: '请验兵使验兵',
    lv: 10,
    type: TaskType.special12,
    missionId: 401,
    value: 1,
    value1: 'yanbing',
    gift: [item(wuxueCoins, 60)],
  },
  {
    name: '藏兵阁主',
    desc: '闯入藏兵阁，击败阁主',
    text: '击败藏兵阁主',
    lv: 12,
    ...kill(402, 5043, 1),
    gift: [item(spirit, 20), item(90013)],
  },
  {
    name: '六派论道',
    desc: '襄阳城的说榜先生识得六大门派，去听他说一说',
    text: '拜访说榜先生',
    lv: 12,
    type: TaskType.TalkToNpc1,
    missionId: 200_003,
    npc: 30,
    value: 1,
    way: [Goto.world, `${Goto.map}|2003`, Goto.questPerson].join(),
    plot: [
      { pid: 1, type: 4, nextPid: 2 },
      {
        pid: 2,
        nextPid: 3,
        role: 2,
        text: '一个人走江湖，走不远。天下六大门派，各有各的绝活，少侠不妨先看一看，哪一派合你的性子。',
      },
      { pid: 3, type: 3, nextPid: 4 },
      {
        pid: 4,
        nextPid: 0,
        role: 2,
        text: '好眼光！去吧，掌门人正等着你。报上老夫的名号，守山弟子不会为难你。',
      },
    ],
    gift: [item(spirit, 10)],
  },
  {
    name: '拜入师门',
    desc: `${JOIN_LEVEL}级之后，去你看中的门派，拜掌门为师`,
    text: `${JOIN_LEVEL}级拜入门派`,
    lv: 12,
    type: TaskType.Achievement3,
    missionId: 0,
    fromLevel: JOIN_LEVEL,
    value: 1,
    value1: 'joinGroup',
    way: [Goto.group, Goto.chosenSect, `${Goto.talk}|1`].join(),
    gift: [item(wuxueCoins, 60)],
  },
]

/** About what twenty monsters of a place leave of the things it is known for. */
function thingsOf({ lv, drop }: Chapter): AwardRow {
  if (drop === 1) return item(wuxueCoins, 20 * (2 + Math.floor(lv / 5)))
  if (drop === 2) return item(spirit, 20)
  return drop === 3 ? item(stones, 40) : item(herb, 5)
}

/** What proves that the player was in these places: together it makes a title. */
const proofs: Record<string, number> = { 落雁岭: 90015, 寒玉谷: 90014, 卧龙寺: 90016 }

/** From the fifth chapter on each has one quest: the boss behind its last door. */
const later = chapters.slice(3).map((chapter): Told => {
  const { name, lv, levels } = chapter
  const level = levels.at(-1)!
  const masters = mastersOf(level)
  const text = `击败${monsters[masters[0]!]!.name}`
  return {
    name,
    desc: `深入${level.name}，击败首领`,
    text,
    lv: lv + 3,
    ...kill(level.id, masters.join(), 1),
    gift: [thingsOf(chapter), ...(proofs[name] ? [item(proofs[name])] : [])],
  }
})

/** Stays with whoever beats its guardian. */
const guarded = 'armBaJian'

/**
 * The power with which somebody beats whoever stands between him and the end of a quest. Players bring less health than
 * masters of the same power, but hit harder.
 */
function powerFor({ missionId, bossId, value1 }: Omit<Told, 'lv'>): number | undefined {
  const level = chapters.flatMap(({ levels }) => levels).find(({ id }) => id === missionId)
  const wanted = String(bossId).split(',').map(Number)
  const masters = (level ? mastersOf(level) : []).filter((id) => value1 === guarded || wanted.includes(id))
  const strongest = Math.max(0, ...masters.map((id) => powerOf(monsters[id]!)))
  return strongest ? 10 * Math.ceil((READY * strongest) / 10) : undefined
}

const READY = 0.88

const all = [...first, ...later]

/** Whatever lies in no chapter belongs to the one before it. */
const chapterOf = (at: number): number => {
  const { missionId } = all.slice(0, at + 1).findLast(({ way }) => !way)!
  return Math.floor(missionId / 100) - 1
}

/** The quest that somebody of this level is usually at. */
export const questAt = (lv: number): number => all.filter((told) => told.lv < lv).length + 1

/** Where quests lead that are about a thing of the place, not about somebody there. */
const things: Record<string, number | string> = {
  armBaJian: `${Goto.sword}|2`,
  armSkinBaJian: `${Goto.sword}|1`,
  yanbing: Goto.weaponTest,
}

export const quests: readonly Quest[] = all.map(({ lv, gift = [], way, ...told }, at) => {
  const chapter = chapterOf(at)
  const before = all.slice(0, at).filter((_, each) => chapterOf(each) === chapter).length
  return {
    id: at + 1,
    order: `${chapter}-${before + 1}`,
    ...told,
    power: powerFor(told),
    goto: way ?? wayToQuest(told.missionId, things[String(told.value1)]),
    awards: [item(105, Math.round(levelGrowth(lv).exp / 2)), item(101, Math.max(300, 20 * lv)), ...gift],
    ...(at + 1 < all.length && { nextId: at + 2 }),
  }
})

/** The quest with which a chapter opens: the one after the last of the chapter before it. */
export function firstQuestOf(g: number): number {
  return quests.find((_, at) => chapterOf(at) === g - 1)!.id
}
