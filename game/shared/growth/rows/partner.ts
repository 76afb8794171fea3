import type { Attributes } from '../../power'
import { partnerExpItem, partnerIds, partnerInvitation } from '../ids'
import { part } from '../ruler'
import { count } from './table'

export interface PartnerLvRow extends Attributes {
  lv: number
  /** Things that lead on from this level. */
  exp: number
  /** What she says by then; without any of these, what she always says. */
  talk1?: string
  talk2?: string
  talk3?: string
}

export interface PartnerRow {
  id: number
  /** The thing that teaches this one alone, and the one that wins her over. */
  cost: number
  act_id: number
  region: number
  /** Where she can be met, and the position in the sect from which on; 0 for anybody. */
  getway: string
  position: number
  lv: PartnerLvRow[]
}

export const PARTNER_LEVELS = 50

const levels = count(PARTNER_LEVELS).map(
  (lv): PartnerLvRow => ({ lv, exp: 2 + Math.floor(lv / 2), ...part(29 + 3 * lv, 0.04, 0.03, 0.03) }),
)

/** From these positions in the sect on she is to be met, in the order of the partners. */
const positions = [0, 4, 5, 6, 7, 8]

export const npcPartnerLv: Record<string, PartnerRow> = Object.fromEntries(
  partnerIds.map((id, at) => [
    id,
    {
      id,
      cost: partnerExpItem(id),
      act_id: partnerInvitation(id),
      region: 0,
      getway: '游历途中偶遇',
      position: positions[at]!,
      lv: levels,
    },
  ]),
)

/** A line on the way: of the player (1), hers (2), or nobody's. */
export interface PartnerTalkLine {
  role: number
  desc: string
}

/** An outing as it is told. */
export interface OutingStory {
  /** Where it leads. */
  res: string
  talk: PartnerTalkLine[]
  /** What she says when the player looks at her. */
  lines: string
}

/** Outings with one of them. */
export interface PartnerInviteRow extends OutingStory {
  id: number
  /** What it costs before intimacy makes it dearer. */
  cost: number
  /** What is told the next times. */
  more?: OutingStory[]
  /** Where the first and the second look at her begin, from the middle of the picture. */
  startV1?: number
  startH1?: number
  startV2?: number
  startH2?: number
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    npc_partner_invite: PartnerInviteRow
  }
}

/** Lines on the way, each with its speaker in front: "她" she, "我" the player, "——" nobody; then what she says last. */
const outings: [talk: string, lines: string][] = [
  [
    `——湖上起了薄雾，渡船只剩一只。
     她：船小，你坐稳些。
     我：你不是怕水么？
     她：有你在，便只怕雨停得太早。
     ——她把伞往你那边偏了偏，自己湿了半边袖子。`,
    '今日这把伞，刚好够两个人。',
  ],
  [
    `——竹林深处摆着一副石棋盘，落叶比棋子多。
     她：上一回的残局，我替你记着。
     我：我记得是我要输了。
     她：所以今日让你先走三步。
     我：你这是怕我不来。
     她：……落子吧。`,
    '赢你没什么意思。看你想棋的样子，才有意思。',
  ],
  [
    `——露水未干，她已采了半篓药草。
     她：这一味要连根拔，轻些，别伤了旁边的花。
     我：花也是药？
     她：不是。只是好看。
     ——你递过去一朵。她看了许久，夹进了药书里。`,
    '这一朵不入药。我自己留着。',
  ],
  [
    `——黄昏的园子里，只有一张琴、两盏茶。
     她：城里的人只爱听热闹的。
     我：那便弹一支不热闹的。
     她：你若听睡着了，我可要罚你。
     ——曲子停时，天已经黑透了，谁也没有去点灯。`,
    '这支曲子还没有名字。你替它取一个？',
  ],
  [
    `——山道上风雪正紧，她走在前头，替你挡着风。
     我：你的剑呢？
     她：留在山下了。
     我：你从不离剑。
     她：今日是陪你走路，不是杀人。
     ——她的脚印不深，你踩着走，恰好一步一个。`,
    '看什么？路滑，手给我。',
  ],
  [
    `——云海没过脚踝，分不清哪里是路。
     她：再往前一步，便是从前我住的地方。
     我：看不见房子。
     她：没有房子。看得见日出，便够了。
     ——一只鹤落在两人中间，像是来认人的。
     她：它记得你。`,
    '山中一日，世上千年。你若愿意，便多住一日。',
  ],
]

/** Each of them took the player somewhere first, where others go with him later. */
enum Place {
  lake,
  bamboo,
  valley,
  garden,
  snow,
  clouds,
}

/** By partner, in the same order. */
const later: [place: Place, talk: string, lines: string][][] = [
  [
    [
      Place.garden,
      `——园子里桂花落了一地，她蹲着，一朵一朵拾进帕子。
       我：地上的也要？
       她：树上的香给别人闻，落下来的才是我的。
       我：拾这么多，做什么用？
       她：酿酒。等你下回淋了雨，好暖一暖。`,
      '酒要埋一冬。开坛那日，你可不许迟。',
    ],
    [
      Place.bamboo,
      `——春雨刚歇，竹叶还在滴水，她却把伞收了。
       我：还在滴呢。
       她：这不是雨，是竹子舍不得它。
       ——一滴水落进她的衣领，她缩了缩脖子，笑出声来。
       她：……好吧，你撑着。`,
      '你撑伞的样子，比我像样些。',
    ],
    [
      Place.clouds,
      `——爬到半山，雨忽然落在了脚底下。
       她：原来从上头看，雨是这个样子。
       我：底下的人正忙着找屋檐。
       她：从前我也在底下找。
       ——她往你身边挪了半步，没有再说话。`,
      '往后下雨，我便想，你也许正在上头看着。',
    ],
  ],
  [
    [
      Place.lake,
      `——渡口的老船夫摆着一局残棋，等人来输他一壶酒。
       她：这一局骗了江湖三十年，先手也走不赢。
       我：那你还坐下？
       她：走不赢，可以走成和。
       ——一壶酒的工夫，船夫推开棋盘，连船钱也不肯收了。`,
      '他少算了一步：你坐在旁边，我不想输。',
    ],
    [
      Place.snow,
      `——雪落满了山石，她用指尖在雪上画了十九道。
       我：没有棋子。
       她：松果归你，梅花归我。
       ——下到一半起了风，半边棋盘不见了。
       她：算你运气好。`,
      '雪一化，谁也不知道今日是谁赢。你知我知，便好。',
    ],
    [
      Place.garden,
      `——园中有人留下一册旧棋谱，末一页给撕去了。
       我：可惜了。
       她：不可惜。最后几手，我替它补。
       ——她写了三行，停住，把笔递给你。
       她：这一手该你。`,
      '谱上写了两个人的名字。往后谁翻到，都要猜一猜。',
    ],
  ],
  [
    [
      Place.lake,
      `——天还没亮，荷叶上托着露水，她提着一只小瓷瓶。
       她：倾着叶子，让它自己走过来，不要用手碰。
       ——你手一抖，一颗露珠滚进了湖里。
       我：没了。
       她：不碍事，湖替我们收着呢。`,
      '满了一瓶。其中三滴是你的，我认得。',
    ],
    [
      Place.bamboo,
      `——竹林里有只受了伤的小鹿，见了你们也不跑。
       她：按住它，轻声同它说话。
       我：说什么？
       她：说不疼。它信不信不要紧，你信便好。
       ——药敷上了，小鹿舔了舔你的手背，一瘸一拐走进雾里。`,
      '它方才看你的样子，同我头一回看你时差不多。',
    ],
    [
      Place.snow,
      `——山上有一种草，只长在石头背风的一面。
       我：这么冷，也活得下来？
       她：它不怕冷，怕的是没有人知道它在这里。
       ——她只剪了一片叶子，又用雪把根盖好。
       她：明年还要来看它的。你也来。`,
      '手都冻红了。我有药，不过……先这样捂一会儿。',
    ],
  ],
  [
    [
      Place.lake,
      `——渡船到了湖心，船家歇了桨，四下只有水声。
       我：我只听见水。
       她：水拍船头，三下重，两下轻。城里的乐师学不来。
       ——她没有带琴，指尖便在你的手背上按着拍子。`,
      '今日这支曲子，只有你一个人听过。',
    ],
    [
      Place.bamboo,
      `——她挑了许久才选中一节竹子，借了你的刀来削。
       我：这把刀是杀过人的。
       她：那便让它做一回别的事。
       ——笛子削成了，头一声又尖又哑，惊起一林的鸟。
       我：……好听。
       她：你骗人的时候，眼睛会往左看。`,
      '笛子送你。吹不响也不要紧，带着便是。',
    ],
    [
      Place.clouds,
      `——云里有人撞钟，看不见寺，也看不见人。
       她：一下。且等着。
       ——过了很久，对面的山才把那一声还回来。
       我：它答了。
       她：隔得再远，等一等，总会答的。`,
      '往后你在哪里听见钟响，便当是我在说话。',
    ],
  ],
  [
    [
      Place.bamboo,
      `——她折了两根竹枝，扔给你一根。
       她：三招。碰得到我的袖子，算你赢。
       ——两招过去，你连竹叶也没有碰着。
       我：第三招，我认输。
       她：江湖上没有认输这一招。
       ——她说完，却把袖子往前递了半寸。`,
      '方才那半寸，你若说出去，我便当没有过。',
    ],
    [
      Place.lake,
      `——渡口有人认出了她的剑，等船的人走得一个不剩。
       我：倒是不必同人挤了。
       她：你不走？
       我：我也等船。
       ——她看了你一眼，把剑换到了离你远的那一边。`,
      '许多年没有人肯同我坐一条船了。',
    ],
    [
      Place.valley,
      `——她肩上有道旧伤，逢雨便疼，却从来不说。
       我：谷里有能止疼的草。
       她：疼一疼，才记得是谁伤的。
       我：记得了，又怎样？
       ——她想了很久，在石头上坐下来，把肩膀转向了你。`,
      '……轻些。不是怕疼，是不惯有人站在我背后。',
    ],
  ],
  [
    [
      Place.valley,
      `——她走过的地方，花迟了半日才谢。
       我：你使的什么法术？
       她：不是法术。我走得慢，它们便也不急。
       ——你试着放慢步子，听见了自己的心跳。
       她：你听，它也不急了。`,
      '世上的人都赶路。你肯陪我慢一回，我记着。',
    ],
    [
      Place.garden,
      `——你买了一只糖做的鹤，她看了许久，没有伸手。
       她：它明日便化了。
       我：所以要今日吃。
       ——她咬下一只翅膀，怔了一怔，把剩下的递到你嘴边。`,
      '原来甜是这个味道。我在山上，把它忘了。',
    ],
    [
      Place.snow,
      `——雪地上只有一行脚印，是你的。
       我：你走路没有声音，也没有脚印。
       她：从前觉得这样好，来去都不欠人间什么。
       ——她低下头，用力踩了一脚，雪上便多了一个小小的印子。
       她：这一个，是欠你的。`,
      '雪化之前，你要记得来看它。',
    ],
  ],
]

/** First from her belt to her chin, then her face. */
const looks = { startV1: 500, startV2: 1050 }

const speakers: Record<string, number> = { 我: 1, 她: 2 }

function linesOf(talk: string): PartnerTalkLine[] {
  return talk.split('\n').map((line) => {
    const [, who = '', desc = ''] = line.trim().match(/^(?:([我她])：|——)(.+)$/) ?? []
    return { role: speakers[who] ?? 0, desc }
  })
}

const storyOf = (place: Place, talk: string, lines: string): OutingStory => ({
  res: `bg_partner_invite_${partnerIds[place]}_jpg`,
  talk: linesOf(talk),
  lines,
})

export const npcPartnerInvite: Record<string, PartnerInviteRow> = Object.fromEntries(
  outings.map(([talk, lines], at) => {
    const id = partnerIds[at]!
    const cost = 10 + 10 * Math.floor(at / 2)
    const more = later[at]!.map((story) => storyOf(...story))
    return [id, { id, cost, ...storyOf(at, talk, lines), more, ...looks }]
  }),
)

interface PartnerPerson {
  id: number
  name: string
  quality: number
  order: number
  /** What she thinks of the player from the first day on. */
  disposition: number
  talk1: string
  /** What people say about her. */
  talk: string
}

const dispositions: Record<number, number> = { 4: 10, 6: 20, 8: 30 }

/** The partners as people: names, looks and how rare they are. */
export const partnerPeople: PartnerPerson[] = [
  ['柳含烟', 4, '烟雨里走来的人，伞下只容得下两个。', '一伞烟雨，半生江南'],
  ['江疏影', 4, '你若不来，这局棋我便自己下完。', '落子无声，胜负在心'],
  ['白露晞', 6, '天亮之前，露水最清。', '采药人踏露而归'],
  ['沈朝歌', 6, '曲终人散，我只弹给听得懂的人。', '一曲能教满城静'],
  ['谢凌霜', 8, '我的剑不认人，你站远些。', '剑出三尺，不问来人'],
  ['云出岫', 8, '山中无历日，见你才知又是一年。', '人在云中，不知何处'],
].map(([name, level, talk1, talk], at) => {
  const quality = Number(level)
  return {
    id: partnerIds[at]!,
    name: String(name),
    quality,
    order: at + 1,
    disposition: dispositions[quality]!,
    talk1: String(talk1),
    talk: String(talk),
  }
})
