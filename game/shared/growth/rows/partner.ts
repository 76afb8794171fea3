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

/** An outing with one of them. */
export interface PartnerInviteRow {
  id: number
  /** What it costs before intimacy makes it dearer. */
  cost: number
  /** Where it leads. */
  res: string
  talk: PartnerTalkLine[]
  /** What she says when the player looks at her. */
  lines: string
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

/** First from her belt to her chin, then her face. */
const looks = { startV1: 500, startV2: 1050 }

const speakers: Record<string, number> = { 我: 1, 她: 2 }

function linesOf(talk: string): PartnerTalkLine[] {
  return talk.split('\n').map((line) => {
    const [, who = '', desc = ''] = line.trim().match(/^(?:([我她])：|——)(.+)$/) ?? []
    return { role: speakers[who] ?? 0, desc }
  })
}

export const npcPartnerInvite: Record<string, PartnerInviteRow> = Object.fromEntries(
  outings.map(([talk, lines], at) => {
    const id = partnerIds[at]!
    const cost = 10 + 10 * Math.floor(at / 2)
    return [id, { id, cost, res: `bg_partner_invite_${id}_jpg`, talk: linesOf(talk), lines, ...looks }]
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
