/*
 * Builds the table of maps from three sources: the chapters, the sects and two fixed places.
 * Chapters get their texts from the list of words by number and their quest from the quest list;
 * all rows then end up in one table keyed by id.
 */
import { chapters } from '../../shared/world/chapters'
import { firstQuestOf, quests } from '../../shared/world/quests'
import type { MapRow } from '../../shared/world/rows'
import { JOIN_LEVEL, sects } from '../../shared/world/sects'

/** What the region's box says of each chapter, and the lines of its first view. */
const words = `
2/江南水乡，桨声里藏着刀声。/烟雨姑苏夜泊船|一桨惊起满江寒
3/历代剑客埋剑之地，至今仍有人来寻。/千剑埋骨无人问|一石试尽天下锋
4/天下新铸之兵，都要来此一试。/刃出三分风先断|兵成未试不称神
5/强弓伏于林间，雁过也要留声。/雁过此岭无归影|箭落长空有余声
6/寒气自洞中来，四季不化。/玉榻凝霜人未老|罗衣挂壁月初寒
7/百草皆可救人，也皆可杀人。/百草深处藏灵药|一步踏错作春泥
8/酒香十里，醉倒的都是高手。/醉里挑灯看剑气|泉边抱瓮笑公卿
9/古寺钟沉，掌风仍在。/古寺钟沉三十载|双掌推开万重山
10/毒瘴漫山，入者多不还。/瘴雾千重迷故道|玉壁一线见天光
11/满室奇珍，还有一位不请自来的客人。/满室奇珍皆不语|一声轻笑在谁家
12/月下宫阙，从不许男子踏入。/月华如水照重门|不许人间男子近|一纸花笺换素裙
13/道人结阵，三才相生。/终南云起藏剑阵|三才两仪锁真人
14/炉火千年未熄，剑仍未成。/炉火千年犹未冷|一剑初成鬼神惊
15/红袖招展，莫碰那方香罗帕。/红袖招来楼上客|香罗拂过剑中人
16/庄门深闭，父子皆是硬手。/古月当庭门半掩|少主负伤父来迟
17/白衣弟子之中，混进了一个外人。/白衣三百皆同色|谁是昆仑门外人
18/谷中只种枣树，不许谈情。/谷中唯有相思枣|莫向情人说别离
19/人人戴着面具，你也分不清谁是谁。/千张人面一般笑|哪副皮囊是真身
20/宫墙之内，旧事未了。/宫门深锁金戈影|旧殿犹闻故国音
21/云上有宫，入殿先行礼。/凌霄殿上云为座|未拜宫前剑已横
22/六道铁环，锁着一位老祖。/六道铁环锁蛟骨|一声长啸断江流
23/蛇影随人，日影也随人。/巨蟒盘山护药客|日光穿牖见人影
24/桃花成阵，潮声作引。/桃花开处无归路|潮声起时有人来
25/山幽观静，钟声可清人心。/青城云外松声冷|一念清心万法空
26/楼船如城，浪来如山。/巨浪拍舷灯欲灭|楼船一吼海天低
27/井底锁着的，不知是龙是人。/井深不见前朝月|铁锁犹缠旧日龙
28/庄门是一局棋，落子便开战。/黑白未分门已闭|一枚铁子定生死
29/华山之巅，一柄金剑镇着山气。/太华峰头金剑冷|千寻壁上古藤长
30/城中人人卖面具，也人人戴着面具。/鬼面之下皆熟客|刀光过处少故人
31/毒雾漫天，唯剑帘之下可以喘息。/毒雾漫天无鸟过|剑帘垂处有人安
32/和尚的布袋里，不知装着谁。/一袋装尽天下物|半僧半盗半神仙
33/城头飞雪，檐上有人。/檐上飞霜人似鹤|城头落雪剑如冰
34/门后之人，蓄剑三百息方出一剑。/三百息间天地静|一剑出时日月昏
35/风雪刺骨，无衣者莫入。/飞雪不知行客冷|孤灯犹照旧征衣
36/高台近月，提灯的人从不说话。/高台揽月云生袖|二侍提灯夜引魂
37/古木参天，机关守着回春之药。/古木参天藏兽吼|机关转处有回春
38/渊深千尺，莫惊水底之物。/渊深千尺龙方睡|莫向寒波掷一石
39/台上唱的是戏，台下动的是刀。/锣鼓一声刀出鞘|戏文唱罢血成花
40/林中百影，只有一个是真的。/林中百影皆非我|雾里一人不是他
41/草原无垠，铁骑如风。/苍狼啸月千营动|白草连天一骑来
42/潭中有龙吟，潭边有渔火。/潭底龙吟惊夜客|岸边渔火照青锋
43/天柱之巅，仙药有蛇相守。/天蛇绕柱守仙药|绝顶无人雪自飞
`
/**
 * The trim matters: the text begins with a line break, and an empty first line would become an
 * entry for chapter 0.
 */
const said = new Map(
  words
    .trim()
    .split('\n')
    .map((line) => {
      // Slashes part number, description and verse, so none may occur in the texts; the upright
      // bar within the verse is kept.
      const [g, desc, desc2] = line.split('/')
      return [Number(g), { desc: desc!, desc2: desc2! }]
    }),
)

const regions = chapters.map(({ g, name, lv }): MapRow => {
  const quest = firstQuestOf(g)
  // A chapter without a line in the words simply gets no texts, as spreading undefined adds
  // nothing.
  return { id: g, groupId: g, type: 1, name, lv, showTaskId: quest, entTaskId: quest, ...said.get(g) }
})

/** The first that leads there: until then the world ends before the city. */
const cityQuest = quests.find(({ missionId }) => missionId === 200_003)!.id

/**
 * Types 1, 2 and 3 are chapters, sects and the fixed places. The ids must differ across all of
 * them, or a later row replaces an earlier one in the table.
 */
const rows: MapRow[] = [
  ...regions,
  ...Object.values(sects).map(
    ({ map, group }): MapRow => ({ id: map, groupId: map, type: 2, name: group, lv: JOIN_LEVEL }),
  ),
  { id: 2001, groupId: 2001, type: 3, name: '帮会', lv: 22 },
  { id: 2003, groupId: 2003, type: 3, name: '襄阳城', lv: 1, showTaskId: cityQuest },
]

export default Object.fromEntries(rows.map((row) => [row.id, row]))
