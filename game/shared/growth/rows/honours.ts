import type { Attributes } from '../../power'
import { part } from '../ruler'
import { byId } from './table'

export interface TitleRow extends Attributes {
  id: number
  /** 1: comes with a position in the sect. */
  groupId: number
  title: string
  desc: string
  reward?: string
  /** The things that have to be collected, joined by "~". */
  need?: string
}

export interface HeadIconRow extends Attributes {
  id: number
  groupId: number
  title: string
  desc: string
}

/** All honours of a usual player weigh as much as this, so each one has its share. */
const honour = (share: number): Attributes => part(25, 0.08 * share, 0.08 * share, 0.08 * share)

const sectTitles = ['弟子', '入室弟子', '亲传弟子', '大师兄', '执事', '护法', '长老', '掌门']

export const titleNew = byId<TitleRow>([
  ...sectTitles.map((title, at) => ({
    id: 100001 + at,
    groupId: 1,
    title,
    desc: '在门派中的身份。',
    ...honour(0.05 * (at + 1)),
  })),
  { id: 100031, groupId: 3, title: '武林魁首', desc: '冲榜夺魁者所有。', reward: '102~100', ...honour(1) },
  {
    id: 90001,
    groupId: 2,
    title: '除暴安良',
    desc: '集齐三件信物，江湖自会传颂你的名字。',
    reward: '102~50|172~100',
    need: '90011~90012~90013',
    ...honour(0.4),
  },
  {
    id: 90002,
    groupId: 2,
    title: '寻幽探秘',
    desc: '走遍无人之境，带回三件证物。',
    reward: '102~100|172~200',
    need: '90014~90015~90016',
    ...honour(0.6),
  },
])

const frames = ['青竹', '流云', '碧波', '紫藤', '霜月', '金鳞', '朱雀', '赤焰', '玄武', '真龙']

/** Each tier of the martial mastery brings its frame in place of the former one; the last two are for festivals. */
export const headIcon = byId(
  [...frames, '上元', '中秋'].map(
    (title, at): HeadIconRow => ({
      id: 90101 + at,
      groupId: 1,
      title: `${title}头像框`,
      desc: '围在头像四周的纹饰。',
      ...honour(0.1 * (at + 1)),
    }),
  ),
)
