import { partnerExpItem, partnerInvitation } from '../ids'
import { partnerPeople } from '../rows/partner'
import type { ItemLine } from './itemRow'

const rank = (quality: number) => ({ 4: '知己', 6: '挚友', 8: '知音' })[quality] ?? ''

/** What is given to people, and what the partners themselves ask for. */
export const gifts: ItemLine[] = [
  [507, '结缘礼盒', 'consumables', 'giftPack', 4, '送给有缘人的礼盒。', { value: 1002 }],
  [508, '同心结', 'autoUseLoveItem', 'none', 4, '柳含烟亲手编的同心结，一眼便认得出。', { value: 1001 }],
  [937, '桂花糕', 'consumables', 'noUseBag', 3, '软糯香甜，赠予知己可增进情谊。', { value: 5 }],
  [938, '琉璃簪', 'consumables', 'noUseBag', 6, '流光溢彩，赠予知己可大增情谊。', { value: 20 }],
  [963, '知己手札', 'material', 'none', 4, '四品知己皆可研读，提升等级。'],
  [964, '挚友手札', 'material', 'none', 6, '六品挚友皆可研读，提升等级。'],
  [965, '知音手札', 'material', 'none', 8, '八品知音皆可研读，提升等级。'],
  [7301, '竹叶青', 'liwu', 'gift', 3, '好酒，适合送给爱喝两杯的人。'],
  [7302, '孤本棋谱', 'liwu', 'gift', 5, '弈者见之，茶饭不思。'],
  [7303, '焦尾琴弦', 'liwu', 'gift', 7, '只有懂琴的人，才知它的贵重。'],
  ...partnerPeople.flatMap(({ id, name, quality }): ItemLine[] => [
    [partnerExpItem(id), `${name}的信物`, 'material', 'none', quality, `${name}珍视之物，可提升她的等级。`],
    [
      ...([partnerInvitation(id), `${name}的邀约`, 'material', 'none', quality] as const),
      `一封带着墨香的信，凭此可与${name}结为${rank(quality)}。`,
    ],
  ]),
]
