import { FIRST_MEETING } from '../ids'
import { byId } from './table'

/** Somebody who is met at a place, and how it comes about: "{name}" is she, "{position}" the place. */
export interface TravelMeeting {
  npc: number
  buildingId: number
  eventId: number
  name: string
  desc: string
  /** A picture of its own. */
  bg?: string
}

/** Something found there: "{reward}" is the thing. */
export interface TravelFind {
  propId: number
  num: number
  name: string
  desc: string
  bg?: string
}

export interface TravelRow {
  id: number
  npcAwards: TravelMeeting[]
  eventAwards: TravelFind[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    group_new_travel: TravelRow
  }
}

const [COAL, CARD, CAKE, PIN, INVITATION, TEA] = [940, 941, 937, 938, 936, 955]
const [NOTES_4, NOTES_6, NOTES_8] = [963, 964, 965]

type People = Record<number, string>
type Finds = [propId: number, num: number, desc: string][]

/** Buildings in the order of their numbers; somebody comes to each of them. */
const buildings: [name: string, people: People, finds: Finds][] = [
  [
    '悦来客栈',
    {
      1001: '檐下避雨，{name}收了伞，分你半张桌子。',
      1004: '{position}的旧琴久无人碰，{name}坐下，替你弹完了后半曲。',
    },
    [
      [TEA, 1, '掌柜说这壶{reward}是旁人替你留的，凉了便不好喝了。'],
      [NOTES_4, 2, '客人走得匆忙，枕下落了{reward}。'],
    ],
  ],
  [
    '群芳阁',
    {
      1002: '满楼笙歌，只有{name}在窗边摆棋。她抬头，问你执黑还是执白。',
      1004: '{name}今日不唱曲，拉着你从{position}的后门溜去看灯。',
    },
    [
      [CAKE, 1, '楼里的姐姐塞给你一包{reward}，说是做多了。'],
      [NOTES_6, 2, '曲谱里夹着{reward}，谱的主人早已不知去向。'],
    ],
  ],
  [
    '千金赌坊',
    {
      1002: '{name}只看了三把，便在你耳边说了个“大”字。果然是大。',
      1005: '有人出千，{name}的剑鞘先一步压住了他的手。她朝你点了点头。',
    },
    [
      [COAL, 2, '输急了的老板拿{reward}抵债，你哭笑不得地收下。'],
      [NOTES_4, 2, '赢来的彩头里，竟有{reward}。'],
    ],
  ],
  [
    '柳絮后巷',
    {
      1003: '{name}蹲在墙根替一只瘸腿的猫上药，唤你过去搭把手。',
      1005: '巷口三个蒙面人，巷尾一个{name}。等你赶到，只剩她在擦剑。',
    },
    [
      [INVITATION, 1, '一阵风把{reward}吹到你脚边，上头还空着名字。'],
      [NOTES_8, 2, '砖缝里塞着一卷油纸，打开来是{reward}。'],
    ],
  ],
  [
    '东门闹市',
    {
      1001: '人群里有人拉住你的衣袖，是{name}。“跟紧些，莫走散了。”',
      1003: '{name}为半钱当归与药贩争了一盏茶，见你来了，立刻让你评理。',
    },
    [
      [CAKE, 1, '替走失的孩子找着了娘，他硬要把{reward}分给你。'],
      [CARD, 2, '纸铺收摊，掌柜把剩下的{reward}都送了你。'],
    ],
  ],
  [
    '杏花酒肆',
    {
      1001: '{name}不会喝酒，却陪你坐到了打烊。',
      1006: '{name}用一壶山泉换了你的酒，说这样才算扯平。',
    },
    [
      [COAL, 2, '温酒剩下的{reward}还热着，小二问你要不要。'],
      [TEA, 1, '说书先生口干舌燥，你请他喝酒，他回你{reward}。'],
    ],
  ],
  [
    '珍宝阁',
    {
      1002: '{name}指着一幅残局图，说这才是{position}里最贵的东西。',
      1006: '掌柜拿不准的古玉，{name}看了一眼便放下。“假的，你别买。”',
    },
    [
      [PIN, 1, '柜台底下滚出一支{reward}，掌柜说，谁捡到便是谁的。'],
      [NOTES_6, 2, '一匣旧书论斤卖，里头竟有{reward}。'],
    ],
  ],
  [
    '王府别院',
    {
      1003: '{name}来给老夫人诊脉，出门时把你的名字也写进了药方的谢帖。',
      1006: '{position}的假山后，{name}正与一只鹤说话。鹤见你来，让了个位子。',
    },
    [
      [CARD, 2, '管家清点帖子，多出来的{reward}便给了你。'],
      [NOTES_8, 2, '藏书楼晒书，你帮着搬了一下午，得了{reward}。'],
    ],
  ],
]

/** Where and how each partner is met for the first time. */
const firstMeetings: [npc: number, building: number, desc: string][] = [
  [1001, 1, '雨下得正急，{position}门前只剩一把伞。撑伞的人回过头来：“一起走么？”她说，她叫{name}。'],
  [1002, 3, '{position}里人声鼎沸，唯独一桌静得出奇。{name}推过一枚棋子：“你来替他下。”'],
  [1003, 4, '你捂着伤口靠在{position}的墙上，一只带着药香的手按了过来。“别动，我是{name}。”'],
  [1004, 2, '琴声在你踏进{position}时停了。{name}望着你：“你听得懂，是不是？”'],
  [1005, 5, '剑尖停在你喉前一寸。“认错人了。”{name}收剑入鞘，走出几步，又回头看了你一眼。'],
  [1006, 8, '{position}的云影里站着一个人，仿佛已经等了很久。“你来了。”{name}说，“比去年早些。”'],
]

const pictureOf = (building: number) => `bg_travel_${building}_jpg`
const nameOf = (building: number) => buildings[building - 1]![0]

export const groupNewTravel: Record<string, TravelRow> = byId([
  ...buildings.map(([name, people, finds], at): TravelRow => {
    const id = at + 1
    return {
      id,
      npcAwards: Object.entries(people).map(([npc, desc]) => ({
        npc: Number(npc),
        buildingId: id,
        eventId: id,
        name,
        desc,
        bg: pictureOf(id),
      })),
      eventAwards: finds.map(([propId, num, desc]) => ({ propId, num, name, desc, bg: pictureOf(id) })),
    }
  }),
  {
    id: FIRST_MEETING,
    npcAwards: firstMeetings.map(([npc, buildingId, desc]) => ({
      npc,
      buildingId,
      eventId: FIRST_MEETING,
      name: nameOf(buildingId),
      desc,
      bg: pictureOf(buildingId),
    })),
    eventAwards: [],
  },
])

/** What a journey brought: somebody who was met, or a thing. */
export interface TravelGain {
  buildingId: number
  eventId: number
  npc?: number
  /** What she now thinks more of the player, or how many of the thing; somebody new has none. */
  num?: number
  /** She is too close to come closer: so many threads of fate in its place. */
  toHc?: number
  propId?: number
}
