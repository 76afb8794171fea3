/*
 * Sets out the places of the main road as one ordered table and finds levels and their bosses in
 * it. `outer` and `inner` give functions that wait for a number; `chapter` calls them with its
 * own, so mission ids, player level and drop all follow from that first argument. The table is
 * built once, as the module loads. From there it feeds the index by mission number here, the
 * fighters' rows in `monsters.ts` and the later quests in `quests.ts`, so a change to an entry
 * reaches all three.
 */
import { FightHeadType } from '../fight'
import { ConditionKind } from './conditions'
import {
  boss,
  bystander,
  type Chapter,
  chained,
  chapter,
  fighter,
  formation,
  horde,
  inner,
  type Level,
  left,
  mob,
  outer,
  pick,
  right,
  special,
  top,
  villager,
} from './places'

export type { Chapter, Level, Spawn } from './places'

/**
 * Taken out of the enum so that doors can be written with short computed keys such as `[defeat]:
 * 1`. This has to come before `hunted` and the table, which read these constants while the module
 * loads. As object keys the numbers turn into strings, "1" or "12", and `opensFor` looks its tests
 * up by them. What the value means depends on the kind: `kill_monster` and `user_lv` compare with
 * it as a minimum, while `defeat` and `arm` ignore it, so their 1 only fills the place.
 */
const {
  defeat,
  arm,
  period,
  fate,
  main_task,
  lianti,
  headicon,
  equip_lv,
  user_lv,
  wuxue_master_lv,
  kill_monster,
} = ConditionKind
/** Their doors show, or count, how many monsters have fallen outside. */
const hunted = { [defeat]: 1, [kill_monster]: 5 }
/**
 * Given as a fighter's own settings, which are spread after the usual ones and therefore win. The
 * 0 says that nobody stands there at the beginning, yet the entry keeps its place and its name, so
 * the fighter still gets a row among the monsters. `boss(156, '怒目神偷', later)` keeps the usual
 * place of a boss, [0, -40], because only the count is replaced.
 */
const later = { count: 0 }
/**
 * For single figures made with `mob`, which would otherwise stand there three times. The three
 * stones of level 302 have one each, and together they are the three that the quest about them
 * asks for.
 */
const one = { count: 1 }

/**
 * The order matters: `quests.ts` makes one quest from each entry from the fourth on and numbers it
 * by position, so an entry put in between shifts the ids of all quests after it. Chapter 5 gets
 * player level 5 * (5 - 2) + 1 = 16, drop 4 and the levels 501 and 502. A condition handed to
 * `inner` replaces the default, so `defeat` must be named again where the dead boss shall open the
 * door too; 402 names `arm` alone. A name repeated inside would make a second row with the same
 * id, and the stronger one would replace the first. Groups such as `special` have places for 1, 2,
 * 4 or 5; three would throw on loading.
 */
export const chapters: readonly Chapter[] = [
  chapter(
    2,
    '姑苏水乡',
    outer('枫桥渡口', [boss(137, '铁桨翁'), mob(5021, '水寨喽啰'), mob(5022, '剪径水匪')], 0),
    // A newcomer whose finger slips must not strike somebody who kills him.
    inner(
      '寒山别院',
      [boss(5023, '别院主人'), mob(5024, '护院家丁'), mob(5025, '灰衣刀客')],
      { [defeat]: 1, [main_task]: 6 },
      0,
    ),
  ),
  chapter(
    3,
    '剑冢',
    outer('剑冢外谷', [boss(5030, '守冢老人'), mob(5031, '盗剑贼'), mob(5032, '谷中剑痴')], 1),
    inner(
      '埋剑石室',
      [
        boss(5033, '无名剑魂'),
        mob(2039, '试剑青石', one),
        mob(2040, '试剑黑石', one),
        mob(2041, '试剑赤石', one),
        mob(5034, '冢中剑奴'),
      ],
      { [defeat]: 1, [main_task]: 10 },
    ),
  ),
  chapter(
    4,
    '试兵谷',
    outer('试兵台', [boss(107, '验兵使'), mob(5041, '试兵武师'), mob(5042, '断刃狂徒')], 2),
    inner('藏兵阁', [boss(5043, '藏兵阁主'), mob(5044, '阁中铁卫'), mob(5045, '暗器匠人')], { [arm]: 1 }),
  ),
  chapter(
    5,
    '落雁岭',
    outer('雁回坡', [boss(5050, '神臂弓王'), horde(5052, '岭上弓手')]),
    inner('箭楼', [boss(5051, '落雁先生'), horde(5052)]),
  ),
  chapter(
    6,
    '寒玉谷',
    outer('霜林', [boss(5060, '霜林怪客'), horde(5062, '采玉人')]),
    inner('寒玉洞', [boss(5061, '寒玉仙子'), ...special([5063, '素罗裳'], [5064, '白狐裘']), horde(5062)], {
      [defeat]: 1,
      [fate]: 1,
    }),
  ),
  chapter(
    7,
    '百草谷',
    outer('药圃', [
      boss(132, '毒手药婆', { at: left }),
      boss(171, '花农老怪', { at: right }),
      horde(135, '看园药奴'),
    ]),
  ),
  chapter(
    8,
    '醉泉居',
    outer('酒旗坡', [boss(5080, '千杯刀客'), horde(5082, '醉汉')]),
    inner(
      '醉泉',
      [boss(5081, '醉泉居士'), ...pick([5083, '陈年酒坛']), villager(20010), villager(15), horde(5082)],
      { [defeat]: 1, [period]: 1 },
    ),
  ),
  chapter(
    9,
    '卧龙寺',
    outer('山门', [
      boss(187, '伏虎禅师'),
      ...special([5093, '左掌影'], [5094, '右掌影']),
      horde(5092, '护寺武僧'),
    ]),
    inner('藏经阁', [boss(5091, '卧龙长老'), ...bystander([249, '入定老僧']), horde(5092)], {
      [defeat]: 1,
      [lianti]: 3,
    }),
  ),
  chapter(
    10,
    '无量山',
    outer('瘴林', [boss(5100, '瘴林猿王'), horde(5102, '采药山民')]),
    inner('玉壁洞', [boss(5101, '玉壁客'), horde(5102)], { [defeat]: 1, [headicon]: 1 }),
  ),
  chapter(
    11,
    '藏珍坊',
    outer('前堂', [boss(5110, '朝奉先生'), horde(5112, '坊中打手')]),
    inner('密库', [
      ...chained([5113, '紫檀柜'], [5114, '花梨柜'], [5115, '乌木柜'], [5116, '楠木柜'], [5117, '樟木柜']),
      boss(156, '怒目神偷', later),
      boss(157, '妙手神偷', later),
      horde(5112),
    ]),
  ),
  chapter(
    12,
    '月华宫',
    outer('宫门', [boss(5120, '守宫嬷嬷'), horde(5122, '提灯宫女')]),
    inner('月华殿', [boss(5121, '月华宫主'), horde(5122)]),
  ),
  chapter(
    13,
    '终南山',
    outer('山道', [boss(5130, '巡山道人'), horde(5132, '持剑道童')]),
    inner(
      '三才坪',
      [boss(5131, '终南真人'), ...formation([5133, '天字剑'], [5134, '地字剑']), horde(5132)],
      hunted,
    ),
  ),
  chapter(
    14,
    '湛卢山',
    outer('炉前', [boss(5140, '掌炉大匠'), horde(5142, '铸剑力士')]),
    inner('剑池', [boss(5141, '剑池守者'), ...special([178, '初成之剑']), horde(5142)], hunted),
  ),
  chapter(
    15,
    '绣春楼',
    outer('花街', [boss(5150, '花街霸王'), horde(5152, '楼中护院')]),
    inner('绣阁', [boss(5151, '绣春娘子'), ...special([5153, '妒花客']), horde(5152)], hunted),
  ),
  chapter(
    16,
    '古月庄',
    outer('庄门', [boss(5160, '铁枪教头'), horde(5162, '庄丁')]),
    inner('古月堂', [boss(5161, '古月庄主'), horde(5162)], { [defeat]: 1, [user_lv]: 75 }),
  ),
  chapter(
    17,
    '昆仑别府',
    outer('山下茶棚', [boss(5170, '拦山刀客'), villager(20016), horde(5172, '别府弟子')]),
    inner('练功坪', [
      boss(209, '千面王子', later),
      ...pick(
        [5173, '可疑弟子'],
        [5174, '可疑弟子'],
        [5175, '可疑弟子'],
        [5176, '可疑弟子'],
        [5177, '可疑弟子'],
      ),
      villager(20016),
      horde(5172),
    ]),
  ),
  chapter(
    18,
    '忘情谷',
    outer('枣林', [boss(5180, '忘情谷奴'), ...special([5183, '相思枣树']), horde(5182, '绿衫弟子')]),
    inner('喜堂', [boss(5181, '忘情谷主'), ...special([5184, '分水金刀'], [5185, '子母剑']), horde(5182)]),
  ),
  chapter(
    19,
    '千面窟',
    outer('千面窟', [
      boss(206, '千面老人'),
      ...special([5193, '哭面人'], [5194, '笑面人'], [5195, '怒面人'], [5196, '哑面人']),
      horde(5192, '戴面喽啰'),
    ]),
  ),
  chapter(
    20,
    '西夏皇宫',
    outer('宫墙', [boss(5200, '金甲统领'), horde(5202, '西夏武士')]),
    inner('旧宫', [boss(5201, '深宫旧妃'), mob(212, '蒙古力士', one), villager(20008), horde(5202)], {
      [defeat]: 1,
      [wuxue_master_lv]: 3,
    }),
  ),
  chapter(
    21,
    '凌霄宫',
    outer('云梁', [boss(5210, '云梁使者'), horde(5212, '凌霄侍女')]),
    inner('凌霄殿', [boss(5211, '凌霄老妪'), horde(5212)]),
  ),
  chapter(
    22,
    '连环寨',
    outer('水门', [boss(5220, '独眼寨主'), horde(5222, '连环寨众')]),
    inner(
      '水牢',
      [
        boss(225, '锁蛟老祖'),
        { cId: 269, kind: FightHeadType.Alien_Monster, at: [0, -40], name: '铁环桩' },
        ...chained([5223, '东铁环'], [5224, '西铁环'], [5225, '南铁环'], [5226, '北铁环']),
        horde(5222),
      ],
      hunted,
    ),
  ),
  chapter(
    23,
    '盘蛇谷',
    outer('蛇径', [boss(5230, '驱蛇人'), horde(5232, '蛇奴')]),
    inner('日影堂', [
      boss(234, '盘蛇谷主', { at: [260, -40] }),
      fighter(FightHeadType.Top_Monster)(230, '疗伤客', { at: [-240, -40] }),
      fighter(FightHeadType.Top_Monster)(233, '护主巨蟒', { at: [-40, -20] }),
      fighter(FightHeadType.PickMonster)(270, '南窗', { at: [-400, 1020], ...later }),
      fighter(FightHeadType.SpecialMonster)(237, '谷主之影', { at: [-130, 1020], ...later }),
      villager(20009),
      horde(5232),
    ]),
  ),
  chapter(
    24,
    '桃花屿',
    outer('桃花阵', [boss(5240, '桃林哑仆'), horde(5242, '守岛哑奴')]),
    inner('听潮亭', [boss(5241, '桃花屿主'), horde(5242)], hunted),
  ),
  chapter(
    25,
    '青城山',
    outer('幽谷', [boss(5250, '青城剑客'), horde(5252, '青衣道人')]),
    inner('上清宫', [boss(5251, '上清观主'), ...pick([277, '清心铜钟']), villager(20011), horde(5252)], {
      [defeat]: 1,
      [equip_lv]: 40,
    }),
  ),
  chapter(
    26,
    '镇海楼船',
    outer('甲板', [boss(5260, '掌舵巨汉'), horde(5262, '楼船水手')]),
    inner('船舱', [boss(5261, '镇海龙王'), horde(5262)]),
  ),
  chapter(
    27,
    '锁龙井',
    outer('井口', [boss(5270, '看井石匠'), horde(5272, '井边守卒')]),
    inner('井底', [boss(290, '锁龙老人'), boss(289, '劫狱怪客', later), horde(5272)], hunted),
  ),
  chapter(
    28,
    '铁棋山庄',
    outer('棋门', [boss(5280, '黑子使'), horde(5282, '执棋弟子')]),
    inner('天元堂', [boss(5281, '铁棋庄主'), horde(5282)], { [defeat]: 1, [lianti]: 6 }),
  ),
  chapter(
    29,
    '华山绝顶',
    outer('华山绝顶', [boss(5290, '太华剑尊'), ...special([308, '镇山金剑']), horde(5292, '华山剑手')]),
  ),
  chapter(
    30,
    '鬼面城',
    outer('面具市', [
      boss(5300, '卖面老鬼'),
      mob(309, '鬼面少主', one),
      villager(20012),
      horde(5302, '鬼面刀手'),
    ]),
    inner('刀冢', [
      boss(310, '狂刀鬼王'),
      fighter(FightHeadType.PickMonster)(316, '鬼纹短刀', { at: left, ...later }),
      horde(5302),
    ]),
  ),
  chapter(
    31,
    '万毒岭',
    outer('毒沼', [boss(5310, '五毒童子'), horde(5312, '养蛊人')]),
    inner('剑帘洞', [boss(5311, '万毒老魔'), villager(306), horde(5312)]),
  ),
  chapter(
    32,
    '布袋寺',
    outer('放生池', [
      boss(326, '布袋和尚'),
      fighter(FightHeadType.No_Attack_Monster)(325, '乾坤布袋', { at: [-440, 60, 0.8], ...later }),
      ...special([5323, '泥塑罗汉'], [5324, '木雕罗汉'], [5325, '铜铸罗汉'], [5326, '石刻罗汉']),
      horde(5322, '假面僧人'),
    ]),
    inner('大雄殿', [boss(5321, '空相住持'), horde(5322)], hunted),
  ),
  chapter(
    33,
    '冰凌城',
    outer('城下', [boss(5330, '冰原狼主'), horde(5332, '冰凌守卫')]),
    inner('飞檐阁', [boss(337, '冰凌城主'), ...top([342, '檐上雪客']), horde(5332)]),
  ),
  chapter(
    34,
    '封天门',
    outer('天门石阶', [boss(5340, '守门剑侍'), horde(5342, '封天剑奴')]),
    inner('问剑台', [boss(5341, '封天门主'), ...pick([349, '残剑图']), villager(373), horde(5342)]),
  ),
  chapter(
    35,
    '飞雪岭',
    outer('风口', [boss(5350, '雪岭猎王'), horde(5352, '雪地刀客')]),
    inner('雪神庙', [boss(5351, '飞雪神君'), horde(5352)], hunted),
  ),
  chapter(
    36,
    '揽月台',
    outer('云阶', [boss(5360, '云阶守卫'), horde(5362, '揽月弟子')]),
    inner('揽月台', [boss(5361, '揽月夫人'), ...top([5363, '提灯侍女'], [5364, '捧镜侍女']), horde(5362)]),
  ),
  chapter(
    37,
    '神农架',
    outer('古木林', [boss(5370, '野人王'), horde(5372, '山中野人')]),
    inner(
      '回春谷',
      [
        boss(367, '神农药王'),
        fighter(FightHeadType.Top_Monster)(372, '木甲机关', { at: [20, -60] }),
        horde(5372),
      ],
      hunted,
    ),
  ),
  chapter(
    38,
    '龙渊',
    outer('渊岸', [boss(5380, '渊岸渔父'), horde(5382, '龙渊渔人')]),
    inner('龙眠石', [boss(5381, '龙渊剑主'), ...bystander([396, '沉睡的老龟']), horde(5382)]),
  ),
  chapter(
    39,
    '大观剧楼',
    outer('前台', [boss(5390, '武生班主'), horde(5392, '龙套武行')]),
    inner('后台', [
      boss(398, '花脸戏王'),
      fighter(FightHeadType.PickMonster)(403, '花腔鼓', { at: left, ...later }),
      horde(5392),
    ]),
  ),
  chapter(
    40,
    '幻影林',
    outer('雾径', [boss(5400, '雾中樵夫'), horde(5402, '雾影刺客')]),
    inner(
      '镜湖',
      [
        boss(404, '镜湖幻主'),
        ...special([5403, '水中影'], [5404, '雾中影'], [5405, '月下影'], [5406, '林间影']),
        horde(5402),
      ],
      hunted,
    ),
  ),
  chapter(
    41,
    '苍狼原',
    outer('白草滩', [boss(5410, '苍狼千夫长'), horde(5412, '苍狼骑士')]),
    inner('金帐', [boss(5411, '苍狼大汗'), horde(5412)], hunted),
  ),
  chapter(
    42,
    '栖龙潭',
    outer('渔火湾', [boss(5420, '渔火刀客'), horde(5422, '栖龙潭众')]),
    inner('潭底宫', [boss(5421, '栖龙潭主'), ...pick([5423, '定龙珠']), villager(20015), horde(5422)]),
  ),
  chapter(
    43,
    '昆仑绝顶',
    outer('天柱', [boss(5430, '天柱守将'), horde(5432, '昆仑雪卫')]),
    inner('仙药池', [
      boss(428, '不老仙翁'),
      fighter(FightHeadType.Top_Monster)(433, '守药天蛇', { at: [20, -60] }),
      horde(5432),
    ]),
  ),
]

/**
 * One entry for each level, not for each chapter: 201 and 202 both carry the data of chapter 2.
 * The level stays under a key of its own because both have a `name`; spread together, '寒山别院' would
 * hide '姑苏水乡'. Chapter numbers must be unique, since of two levels with the same id only the last
 * would be kept.
 */
const byMission = new Map(
  chapters.flatMap((each) => each.levels.map((level) => [level.id, { ...each, level }])),
)

/** The level that a mission number names, with the chapter it belongs to. */
export function findLevel(missionId: number): (Chapter & { level: Level }) | undefined {
  // Undefined for a number outside the table, such as 702, as chapter 7 has no inner level, or the
  // 0 of quests that are done anywhere. Repeated calls hand out the same object, whose level is
  // also the one in `chapters`, so callers must not change it.
  return byMission.get(missionId)
}

/**
 * All its bosses, first the one by whom quests call the place: some take turns, and whoever wants to beat its master may
 * meet each of them.
 */
export const mastersOf = ({ spawns }: Level): number[] =>
  spawns
    .filter(({ kind }) => kind === FightHeadType.Boss)
    .reverse()
    .sort((a, b) => Number(a.count === 0) - Number(b.count === 0))
    .map(({ cId }) => cId)

/** The bosses a level is known for: those who stand there, or if it begins without any, those who come. */
export function bossesOf({ spawns }: Level): number[] {
  // Goes by kind alone: the guardian python 233 in level 2302 stands near the boss but is a
  // `Top_Monster` and does not count. The order of the table is kept, unlike in `mastersOf`, which
  // reverses it.
  const bosses = spawns.filter(({ kind }) => kind === FightHeadType.Boss)
  // Compared with 0 on purpose: `boss` sets no count, and a missing one means 1. A plain test for
  // truth would drop nearly every boss of the table.
  const present = bosses.filter(({ count }) => count !== 0)
  // In level 2702 the boss 290 is there from the start and 289 comes later, so the result is
  // [290], while `mastersOf` gives [290, 289]. In 1102 both thieves have count 0, nobody is
  // present, and the answer falls back to [156, 157]. A level without a boss gives an empty list.
  return (present.length ? present : bosses).map(({ cId }) => cId)
}
