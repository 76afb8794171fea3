/*
 * Builds one table of mission rows, keyed by id, from three sources: the levels of the chapters,
 * two places for each sect, and the city. Chapter levels go through `rowOf`, which joins the
 * shared level data with the boss speeches of `plotOf` and with the small tables for extra lines,
 * story gates and door tips. Sects and the city go through `peaceful`, whose defaults are
 * overridden by whatever is passed as `more`. All of it runs once while the module loads, so the
 * tables must stay above `rows`, which reads them at that moment.
 */
import { FightHeadType } from '../../shared/fight'
import { crowdBonus } from '../../shared/killWorth'
import { bossesOf, type Chapter, chapters, type Level } from '../../shared/world/chapters'
import { ConditionKind } from '../../shared/world/conditions'
import type { MissionRow, PlotGroup, PlotLine } from '../../shared/world/rows'
import { allSects, sectLevels } from '../../shared/world/sects'

/** What each boss says to himself, and when he is hit. */
const words = `
137|这条江，问过我的桨没有？|后生，尝尝老夫的铁桨！
5023|别院清静，不待生客。|你踏碎了我的清梦。
5030|剑有主，冢无门，回去吧。|想进去？先过我这一关。
5033|……剑……又来了一个用剑的人。|你的剑，太吵。
107|兵器好坏，一试便知。|就凭这把破铁？
5043|阁中三千兵刃，件件饮过血。|留下你的兵器，再走。
5050|百步之外，取你帽缨。|站稳了，别躲！
5051|雁落无声，人落亦然。|你听见弓弦响时，已经迟了。
5060|这霜，是从我掌心里来的。|冻住你这张嘴。
5061|洞里冷，你穿得太少了。|把衣裳还来！
132|这株草，闻一闻便睡三年。|踩坏我的药苗，拿命来赔！
171|好花要好肥，你看着就很肥。|别动！你站的正是花坑。
5080|千杯不醉？我千杯才醒。|嗝——来，接我一刀。
5081|醉里看人，人人都是旧相识。|酒还没喝完，谁也别走。
187|老衲一掌，只用了三分力。|施主好掌力，再接一掌。
5091|经书易读，心魔难伏。|阿弥陀佛，得罪了。
5100|吼——|吼！！
5101|玉壁上的招式，我看了二十年。|这一招，你没见过。
5110|本坊只收珍品，你不算。|来人，送客！
156|一再翻我的柜子，欺人太甚！|今日不偷东西，只要你的命！
157|好东西，都在下一个柜子里。|好眼力，可惜手慢。
5120|男子止步，女子噤声。|不懂规矩！
5121|月色如此，何必动刀。|扰我月下清修，该罚。
5130|山中有阵，误入者死。|贫道送你下山。
5131|三才已成，天地人皆在此。|破得了人，破得了阵么？
5140|火候未到，谁也不许碰炉。|拿你祭炉！
5141|剑未成，心已老。|一剑换一命，公平。
5150|这条街，我说了算。|敢在我的地头撒野！
5151|公子可见过我的罗帕？|原来你也是个负心人。
5160|一杆铁枪，守了三代庄门。|看枪！
5161|伤我孩儿者，何在？|今日便是你的死期！
5170|此山不是我开，茶钱照收。|不给钱？给命也行。
209|昆仑弟子千千万，谁认得我？|居然被你认出来了！
5180|谷中不许谈情，也不许迷路。|你砍的可是相思枣！
5181|今日大喜，诸位请入席。|敢坏我喜事！
206|你猜，我现在是哪一张脸？|猜错了！
5200|宫门重地，擅入者斩。|放箭……不，我亲自来！
5201|旧宫无人扫，只有我还在。|你像极了一个故人。
5210|云梁一丈，下面万丈。|自己跳，还是我送你？
5211|见了长辈，连礼都不会行？|小辈无礼！
5220|一只眼，也看得清你的破绽。|兄弟们，绑了他！
225|这铁环，锁不住我多久了。|松手！松手！
5230|听见沙沙声了么？都饿着呢。|小宝贝们，开饭了。
234|我的影子，比我更快。|蛇毒入骨，你还有三步可走。
5240|……（比划着让你离开）|……！！
5241|桃花又开了，人却还没回来。|此阵无门，你从哪里来的？
5250|青城之剑，起落皆静。|心浮气躁，当败。
5251|道可道，剑可剑。|清心，静气，接招。
5260|风来了！浪来了！抓稳了！|滚下船去喂鱼！
5261|这海上，浪都听我的。|巨浪，起！
5270|井里没有水，只有一位老人家。|再往前，我就填井了。
290|外面……还是当年的天下么？|三十年没动手了，正好。
289|老哥哥，我来救你了！|谁拦我，谁就躺下！
5280|黑子先行，你已落后一手。|这一子，叫作死。
5281|天元有主，四角皆兵。|满盘皆输的滋味，如何？
5290|太华之巅，容不下第二把剑。|金剑不倒，我便不败！
5300|面具一张五文，脸皮不收。|不买？那就留下你的脸。
309|师父说了，不许我出城。|我爹是鬼王，你敢打我？
310|刀越狂，心越静。|血，还不够！
5310|这只蝎子喜欢你。|嘻嘻，已经中毒啦。
5311|万毒之中，我最毒。|闻见了么？那是死的味道。
326|袋里乾坤大，进来坐坐？|装了你，还有地方。
5321|空即是相，相即是空。|施主着相了。
5330|狼群认得生人的味道。|嗷——给我上！
337|冰凌城不化，我便不老。|把你冻成城头的冰凌。
5340|问剑者，先问自己配不配。|拔剑！
5341|天门之后，唯剑而已。|你这一剑，慢了三百年。
5350|雪地里的脚印，是你留下的吧？|你跑不过雪的。
5351|雪落无声，神君有怒。|让风雪埋了你！
5360|云阶九百级，你走错了一级。|退下！
5361|月在杯中，人在镜中。|打碎我的镜子，你赔不起。
5370|吼！（捶胸）|吼吼！！
367|药能活人，也能活我。|打吧，我的伤好得比你快。
5380|鱼不上钩，人倒来了一个。|惊了我的鱼！
5381|龙眠于此，脚步轻些。|是你吵醒它的。
5390|锣鼓点儿，起——|看我这一手花枪！
398|台上我是王，台下也一样。|这出戏，叫作送你上路！
5400|雾里砍柴，砍到什么算什么。|这根柴，会喊疼？
404|哪一个是我，连我也忘了。|你打中的，是水。
5410|大汗的草原，容不下马蹄慢的人。|苍狼儿郎，随我冲！
5411|长生天在上，弯刀在手。|我的鹰，已经盯上你了。
5420|渔火亮处，便是刀光。|今晚加菜！
5421|听，龙在吟。|你听见的，是我的剑。
5430|天柱之下，凡人止步。|神仙之路，岂容你走！
428|老而不死，也是种苦。|有它守着，你伤不了我。
`
/**
 * Maps a boss number to its pair of idle and hit lines. The trim matters: without it the empty
 * line after the opening backtick would become an entry under 0 with no texts.
 */
const said = new Map(
  words
    .trim()
    .split('\n')
    .map((line) => {
      // Only the first three fields count, so a plain `|` inside a speech would cut it short and
      // lose the rest. The full-width punctuation in the texts does no harm.
      const [boss, idle, hit] = line.split('|')
      return [Number(boss), [idle!, hit!]]
    }),
)

const monsterLine = (cId: number, desc: string): PlotLine => ({ role: 3, cId, desc, dir: 2 })

/**
 * Gives two plot groups for each boss, one for idling and one for being hit. Group numbers come
 * from the level alone: level 201 yields 20101 and 20103, whichever boss speaks. A boss without a
 * line in `words` makes the destructuring throw while the module loads, so add his speech together
 * with the boss.
 */
function plotOf(level: Level): PlotGroup[] {
  const group = 100 * level.id
  return bossesOf(level).flatMap((boss): PlotGroup[] => {
    const [idle, hit] = said.get(boss)!
    return [
      { groupId: group + 1, type: { normal: [boss] }, word: [monsterLine(boss, idle!)] },
      { groupId: group + 3, type: { hit: boss }, word: [monsterLine(boss, hit!)] },
    ]
  })
}

/** What some missions say besides. */
const extraPlots: Record<number, PlotGroup[]> = {
  201: [{ type: { fhit: 137 }, word: [monsterLine(137, '江上的规矩，先动手的先下水！')] }],
  1702: [{ type: { hp_50: 209 }, word: [monsterLine(209, '昆仑的功夫，也不过如此！')] }],
}

/** Until the player has done the quests of a place, its bosses belong to the story: they show from `taskId` on. */
const stories: Record<number, { task: string; taskId: number }> = {
  201: { task: '1,7', taskId: 5 },
  202: { task: '1,7', taskId: 7 },
}

/** What a closed door says, by the condition that stands for it. */
const tips: Partial<Record<ConditionKind, string>> = {
  [ConditionKind.arm]: '神兵尚未通过查验，无法进入',
  [ConditionKind.kill_monster]: '击败首领，或击退足够多的敌人，方可进入',
  [ConditionKind.defeat]: '击败此地首领后，方可进入',
}

/**
 * Turns one level into its row; `i` is its place in the chapter. Levels grow by 3 a step, so a
 * chapter of level 20 has its third map at 26. Repeated monsters are listed once, and `next` is
 * left out on the last map. With several conditions the tip is that of the highest-numbered kind
 * that has one.
 */
function rowOf({ g, lv, drop, levels }: Chapter, level: Level, i: number): MissionRow {
  const { id, name, pk, spawns, condition } = level
  const bossId = bossesOf(level).join()
  const monsterId = [
    ...new Set(spawns.filter(({ kind }) => kind === FightHeadType.Monster).map(({ cId }) => cId)),
  ].join()
  // Undefined for levels outside `stories`: their task stays '0' and the spread below adds no task
  // fields.
  const story = stories[id]
  const kinds = Object.keys(condition ?? {}).map(Number) as ConditionKind[]
  return {
    id,
    name,
    groupId: g,
    lv: lv + 3 * i,
    bossId,
    monsterId,
    bossPosition: Object.fromEntries(spawns.flatMap(({ cId, at }) => (at ? [[cId, at]] : []))),
    task: story?.task ?? '0',
    ...(story && { taskId: story.taskId, taskBossId: bossId, taskMonsterId: monsterId }),
    pk,
    chase: pk === 1 ? 1 : 0,
    drop,
    // Outside players get up in the city, inside where they fell.
    alive: i > 0 || levels.length === 1 ? 3 : 0,
    expAdd: crowdBonus.each,
    expAddMax: crowdBonus.most,
    plot: [...plotOf(level), ...(extraPlots[id] ?? [])],
    ...(levels[i + 1] && { next: levels[i + 1]!.id }),
    ...(condition && {
      condition: Object.fromEntries(kinds.map((kind) => [kind, String(condition[kind])])),
      tip: tips[Math.max(...kinds.filter((kind) => tips[kind])) as ConditionKind]!,
    }),
  }
}

/** Places without field bosses: sects, and the city. */
const peaceful = (id: number, name: string, groupId: number, more?: Partial<MissionRow>): MissionRow => ({
  id,
  name,
  groupId,
  lv: 1,
  bossId: '',
  monsterId: '',
  bossPosition: {},
  task: '0',
  plot: [],
  pk: 0,
  chase: 0,
  drop: 0,
  alive: 0,
  expAdd: 0,
  expAddMax: 0,
  ...more,
})

const rows = [
  ...chapters.flatMap((chapter) => chapter.levels.map((level, i) => rowOf(chapter, level, i))),
  ...allSects.flatMap(({ id, name, people, defender }) => {
    // The order of the pair matters: the first id becomes the gate, with fighting on and the
    // defender placed there, and the second the courtyard, which keeps the peaceful zeros.
    const [outer, inner] = sectLevels(id)
    return [
      peaceful(outer, `${name}山门`, 1000 + id, { pk: 1, chase: 1, bossPosition: { [defender]: [0, -40] } }),
      peaceful(inner, `${name}内院`, 1000 + id, {
        npc: Object.values(people).join(),
        bossPosition: {
          [people[0]]: [-290, 444, 0.9],
          [people[101]]: [290, 444, 0.9],
          [people[102]]: [0, 390, 0.9],
        },
      }),
    ]
  }),
  peaceful(200_003, '襄阳城', 2003, {
    npc: '29,30,234',
    bossPosition: { 29: [290, 444, 0.9], 30: [0, 390, 0.9], 234: [-290, 444, 0.9], 416: [-290, 444, 0.9] },
  }),
]

/**
 * On equal ids the later row would silently replace the earlier one, so chapter, sect and city ids
 * must not overlap.
 */
export default Object.fromEntries(rows.map((row) => [row.id, row]))
