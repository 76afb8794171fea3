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

/** What an invitation costs before intimacy makes it dearer. */
export const npcPartnerInvite: Record<string, { id: number; cost: number }> = Object.fromEntries(
  partnerIds.map((id, at) => [id, { id, cost: 10 + 10 * Math.floor(at / 2) }]),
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
