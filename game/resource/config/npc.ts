/*
 * Gathers everybody who can be shown as a person into one table keyed by id. The people written
 * here come first, then those of the sects, the partners, the tomb masters and the guide of new
 * players. Where two sources share an id, the later one wins.
 */
import { partnerPeople } from '../../shared/growth/rows/partner'
import { letterTexts } from '../../shared/letters'
import { tombMasters } from '../../shared/world/masters'
import type { NpcRow } from '../../shared/world/rows'
import { sectPeople } from '../../shared/world/sects'

/**
 * The number also serves as the icon. A letter text is attached only where `letterTexts` has one
 * for that id.
 */
const people: [id: number, name: string, sex: 1 | 2, talk1: string][] = [
  [1, '襄阳守将', 1, '城在人在。少侠既来，便是襄阳之福。'],
  [2, '茶馆掌柜', 1, '客官里边请！江湖上的事，问我准没错。'],
  [3, '铁匠老周', 1, '好剑要用好铁，好铁要用好火。'],
  [4, '药铺青姑', 2, '内伤外伤，先喝这碗再说。'],
  [5, '说书先生', 1, '话说那一夜，风雪满楼……'],
  [6, '镖局总管', 1, '走镖靠的是信义，不是刀。'],
  [7, '算命瞎子', 1, '少侠骨骼清奇，只是印堂有些发黑。'],
  [8, '酒肆红娘', 2, '这坛女儿红，埋了十八年。'],
  [9, '小蝉', 2, '天天来，天天有礼！'],
  [22, '鼓令官', 1, '鼓声一响，兄弟到场！'],
  [28, '宫中内应', 1, '换上这身衣裳，跟紧我，别出声。'],
  [29, '雷捕头', 1, '城里动刀，先问过我的铁尺。'],
  [30, '说榜先生', 1, '天下英雄，榜上自有高低。'],
  [32, '论剑使', 1, '华山之巅，只认剑，不认人。'],
  [143, '夜行商人', 1, '刀口舔血的买卖，我只做一日。'],
  [234, '总镖头', 1, '镖在人在，镖亡人亡。'],
  [255, '阿萝', 2, '跟着我走，丢不了。'],
  [416, '白芷', 2, '你身上有药草的味道。'],
  // Of the chapters: who helps there, and what shows itself as somebody.
  [160, '绣阁小鬟', 2, '找到那方罗帕，娘子或许会饶了你。'],
  [200, '罗帕旧主', 1, '她还留着我的罗帕……'],
  [201, '罗帕新主', 2, '这罗帕是他送我的。'],
  [306, '护身剑帘', 1, '剑气成帘，百毒不入。'],
  [307, '乾坤布袋', 1, '袋口扎得很紧。'],
  [312, '参悟残剑', 1, '剑意未散，稍待片刻。'],
  [373, '封天剑圣', 1, '三百息，一剑。'],
  [1013, '江湖故人', 2, '别来无恙？'],
  [20002, '赠裙宫女', 2, '换上这身素裙，快进去吧。'],
  [20003, '月华古剑', 2, '剑在鞘中，月在天上。'],
  [20004, '月华剑气', 2, '剑气护身，趁现在。'],
  [20005, '欧冶老人', 1, '剑未成时，最是伤人。'],
  [20007, '古月少庄主', 1, '爹，有人闯庄伤了孩儿！'],
  [20008, '撞钟小僧', 1, '小僧只会撞钟，不会打架。'],
  [20009, '日影堂侍女', 2, '推开那扇窗，日光会帮你。'],
  [20010, '酒意', 1, '酒意未消。'],
  [20011, '钟声', 1, '钟声未歇。'],
  [20012, '鬼王面具', 1, '戴上我，点一下面具。'],
  [20016, '茶棚老汉', 1, '换上这身白衣，便没人认得你。'],
  [20015, '定龙珠光', 1, '珠光未散。'],
]

/**
 * Tomb masters carry no sex of their own here; those not listed count as men.
 */
const women = [61801, 61802]

/**
 * The order decides who prevails on a repeated id. `as const` keeps the sex a literal 1 or 2, as
 * the row type wants, where a plain number would not fit.
 */
const rows: NpcRow[] = [
  ...people.map(([id, name, sex, talk1]) => ({
    id,
    name,
    icon: id,
    sex,
    talk1,
    ...(letterTexts[id] && { mail: letterTexts[id] }),
  })),
  ...sectPeople,
  ...partnerPeople.map((partner) => ({ ...partner, icon: partner.id, sex: 2 as const })),
  // Whoever finds them in the tomb sees them as they were in life.
  ...tombMasters.map(({ id, name }) => ({
    id,
    name,
    icon: id,
    sex: women.includes(id) ? (2 as const) : (1 as const),
  })),
  // Who leads new players. The picture of this number belongs to a monster.
  { id: 34, name: '阿萝', icon: 255, sex: 2 },
]
export default Object.fromEntries(rows.map((row) => [row.id, row]))
