import { BOULDER, LOST_BUNDLE } from '../ids'
import type { ItemLine } from './itemRow'

/** Coins, points and whatever else is counted rather than carried. `getway` names the ways to get more. */
export const currencies: ItemLine[] = [
  [101, '铜钱', 'currency', 'none', 2, '江湖通行的钱币，吃穿用度都少不了它。', { getway: '20,29' }],
  [102, '元宝', 'currency', 'none', 6, '成色十足的金元宝，可买天下奇珍。'],
  [105, '经验', 'currency', 'none', 3, '历练所得，积累到一定程度便能提升境界。', { getway: '31' }],
  [106, '论剑积分', 'currency', 'none', 4, '华山论剑赢来的名声，可在论剑商店兑换。'],
  [107, '杀戮值', 'currency', 'none', 10, '杀人越多，杀戮越重，旁人避之不及。'],
  [108, '体力', 'currency', 'none', 2, '出手、赶路都要耗费体力，随时间恢复。', { getway: '19' }],
  [109, '武学币', 'currency', 'none', 5, '习武之人互通有无的凭信，可换取武学典籍。', { getway: '33,39' }],
  [111, '游历点', 'currency', 'none', 3, '游历四方所需，随时间恢复。'],
  [112, '帮会贡献', 'currency', 'none', 4, '为帮会出力所得，可在帮会商店兑换。', { getway: '26,48' }],
  [118, '内力', 'currency', 'none', 5, '丹田真气，修炼武学所需。'],
  [128, '缉捕积分', 'currency', 'none', 4, '协助官府缉捕所得。'],
  [130, '奇珍精华', 'currency', 'none', 4, '满星的奇珍再难精进，多余的便化作精华。'],
  [139, '帮会贡献', 'currency', 'none', 4, '为帮会出力所得，可在帮会商店兑换。', { getway: '26,48' }],
  [144, '声望', 'currency', 'none', 3, '江湖中人的敬重，走镖时用得上。'],
  [186, '熔炼币', 'currency', 'none', 3, '旧兵器回炉所得，可在熔炼商店兑换。', { getway: '28' }],
  [187, '缘分丝', 'currency', 'none', 5, '千里姻缘一线牵。'],
  [922, '天赋经验', 'currency', 'none', 5, '比武切磋之后的领悟，积满便得一点天赋。', { getway: '29' }],
  [923, '绝学心得书', 'currency', 'none', 6, '一招半式，皆是前人心血，突破绝学所需。'],
  [954, '邀约点', 'currency', 'none', 3, '邀约好友所需，随时间恢复。'],
]

/** Never owned: some stand for a whole kind when players ask where to get it, others lie in the way of a quest. */
export const hints: ItemLine[] = [
  [409, '宝石', 'material', 'none', 4, '可镶嵌于装备的各色宝石。', { icon: 7101, getway: '10' }],
  [
    19999,
    '武学典籍',
    'material',
    'none',
    5,
    '记载各派武学的典籍，研读可提升武学等级。',
    { icon: 1100, getway: '52' },
  ],
  [BOULDER, '堵门巨石', 'material', 'none', 3, '堵在别院门口，几下便能砸开。', { icon: 175 }],
  [LOST_BUNDLE, '船家的行囊', 'material', 'none', 3, '船家遗落在渡口的行囊。', { icon: 502 }],
]
