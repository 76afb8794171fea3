import { boxOf, chipOf, FIRST_TOKEN } from '../ids'
import { booty } from '../rows/booty'
import { headIcon, titleNew } from '../rows/honours'
import { TRIAL_TOKEN, token } from '../rows/token'
import type { ItemLine } from './itemRow'

const treasures: Record<number, [name: string, quality: number, desc: string]> = {
  140410: ['昆山片玉', 4, '昆山之下拾得的一片玉，温润如初。'],
  140411: ['东海遗珠', 4, '潮水退去，沙中微光。'],
  140412: ['北冥寒晶', 4, '终年不化，握之如握冬夜。'],
  140601: ['断水砚', 6, '磨墨无声，墨不随水流。'],
  140602: ['惊风笔', 6, '笔落惊风，字字见骨。'],
  140603: ['藏锋墨', 6, '色如夜，香如松。'],
  140604: ['洒金笺', 6, '金屑点点，写得下半生江湖。'],
  140702: ['听松琴', 7, '风过松林，弦自有声。'],
  140703: ['卧雪刀币', 7, '前朝旧币，刃口犹锋。'],
  140704: ['抱月壶', 7, '壶中有月，倾之不尽。'],
  140801: ['行路难图', 8, '画中人背着行囊，永远在路上。'],
  140802: ['百宝璎珞', 8, '每得一件奇珍，便多一颗珠子。'],
  140803: ['药王葫芦', 8, '里头总有半葫芦说不清的药香。'],
  141001: ['不周山印', 10, '传说天柱折处，落下此石。'],
}

const treasureItems = Object.values(booty).flatMap(({ id }): ItemLine[] => {
  const [name, quality, desc] = treasures[id]!
  const getway = '37'
  return [
    [id, name, 'qizhen', 'none', quality, desc, { getway, hEffect: 1 }],
    [chipOf(id), `${name}碎片`, 'qizhen', 'none', quality, `集齐碎片，可得${name}。`, { icon: id, getway }],
    [
      ...([boxOf(id), `${name}宝匣`, 'consumables', 'qizhen', quality] as const),
      ...([`打开便得${name}；已有者可升一星。`, { icon: id, value: id }] as const),
    ],
  ]
})

const tokens: Record<number, string> = Object.assign(
  ['木令', '竹令', '铜令', '银令', '金令', '玉令', '盟主令'],
  { [TRIAL_TOKEN - FIRST_TOKEN]: '群英令' },
)

/** What everybody's head may stand in, by quality: monsters, forms of bosses, and those who hide their face. */
const plainFrames = ['素', '藤', '竹', '瓷', '藕', '紫', '铜', '金', '橙', '霞', '朱']

const pieces = ['匪首头巾', '鬼面铜牌', '通缉文书', '古洞残灯', '断崖铁索', '古寺残碑']

export const collections: ItemLine[] = [
  ...treasureItems,
  ...Object.values(token).map(({ id, quality }): ItemLine => {
    const getway = id === FIRST_TOKEN ? undefined : id === TRIAL_TOKEN ? '47' : '16'
    return [id, tokens[id - FIRST_TOKEN]!, 'token', 'none', quality, '佩戴后可助长绝学与秘籍。', { getway }]
  }),
  ...Object.values(titleNew).map(({ id, title, desc }): ItemLine => {
    return [id, `${title}称号`, 'title', 'none', 6, desc]
  }),
  ...Object.values(headIcon).map(({ id, title }, at): ItemLine => {
    return [id, title, 'displayItem', 'none', Math.min(10, at + 1), '装点头像的边框。']
  }),
  ...plainFrames.map((name, at): ItemLine => {
    return [101000 + at, `${name}色头像框`, 'displayItem', 'none', at, '围住头像的素圈。']
  }),
  ...pieces.map((name, at): ItemLine => {
    return [90011 + at, name, 'displayItem', 'none', 4, '一段往事的见证，集齐可得称号。']
  }),
]
