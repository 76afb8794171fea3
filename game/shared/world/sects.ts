import { cardId } from '../growth/ids'
import type { SectRow } from '../tables'
import type { NpcRow } from './rows'

/**
 * The six sects and who lives there. Their homes have two levels: players pass the gate with its defenders, and behind it
 * lies the courtyard with the youngest and the first disciple and the master.
 */
export interface Sect {
  id: number
  name: string
  /** 1 men only, 2 women only, 3 both. */
  sex: 1 | 2 | 3
  people: Record<SectPosition, number>
  /** Several of them stand at the gate. */
  defender: number
}

/** From this level on they take players in. */
export const JOIN_LEVEL = 12

/** What people are in a sect. Players have positions of their own, and one of them may stand there as first disciple. */
export const SectPosition = { youngest: 0, brother: 101, master: 102 } as const
export type SectPosition = (typeof SectPosition)[keyof typeof SectPosition]

const lines: [name: string, sex: Sect['sex'], unique: string, desc: string][] = [
  ['少林', 1, '刚猛', '天下武功出少林。以拳掌见长，招沉力猛。'],
  ['武当', 3, '绵柔', '以柔克刚，后发先至，剑走太极。'],
  ['峨眉', 2, '灵动', '身法轻灵，剑如飞雪，善于闪避。'],
  ['丐帮', 3, '豪烈', '人多势众，掌风棍影，越战越勇。'],
  ['昆仑', 3, '凌厉', '雪山绝顶，剑气纵横，一击必杀。'],
  ['唐门', 3, '诡谲', '暗器无双，杀人于无形。'],
]

export const allSects: readonly Sect[] = lines.map(([name, sex], at) => ({
  id: at + 1,
  name,
  sex,
  people: { 0: 41 + at, 101: 51 + at, 102: 11 + at },
  defender: 61 + at,
}))

type Person = [name: string, sex: 1 | 2, ...talk: string[]]

/** In the order of the sects: what each of them says when nothing is the matter. */
const said: Record<SectPosition, Person[]> = {
  [SectPosition.master]: [
    ['空明方丈', 1, '阿弥陀佛，放下便是拿起。', '扫地也是修行，打坐也是修行。', '拳脚易练，嗔心难降。'],
    ['清虚真人', 1, '柔能克刚，静能制动。', '太极之妙，只在一个圆字。', '心静下来，剑自然就慢了。'],
    ['静玄师太', 2, '剑心通明，方可入我峨眉。', '金顶的云散了又聚，人也一样。', '剑可以快，心不可以急。'],
    ['洪七老丐', 1, '有酒有肉，就是兄弟。', '叫花子也有叫花子的规矩。', '谁家的鸡这么香？'],
    ['雪岭剑主', 1, '昆仑的雪，比你的剑冷。', '站得高，才看得清退路。', '一剑能了的事，不必出第二剑。'],
    ['唐门主母', 2, '看见的暗器，都不是暗器。', '茶里没有毒，放心喝。', '唐家的门，进来容易。'],
  ],
  [SectPosition.brother]: [
    ['了尘', 1, '师弟，今日的桩站完了么？', '罗汉拳打满一千遍，再来问我。', '后山的钟，一天要撞一百零八下。'],
    ['陆知白', 1, '出剑之前，先听一听风。', '师父说我的剑还是太快。', '山门前的石阶，我扫了十年。'],
    ['苏映雪', 2, '师妹，剑穗又系错了。', '金顶日出，看多少次都不厌。', '轻功不在脚上，在心里。'],
    ['石破风', 1, '打狗棒不打自家兄弟！', '先喝一口，再过两招。', '城里的消息，没有我不知道的。'],
    ['楚寒山', 1, '冷？练一套剑就不冷了。', '雪崩之前，山会先安静下来。', '想赢我，先赢过这场风雪。'],
    [
      '唐惊羽',
      1,
      '别动，你脚下有三枚铁蒺藜。',
      '机关要自己拆过一遍才算学会。',
      '我的暗器从不落空，今天除外。',
    ],
  ],
  [SectPosition.youngest]: [
    ['慧圆', 1, '师兄早！斋饭还热着。', '我什么时候才能下山呀？', '木人巷里的木人，昨晚好像动了……'],
    ['清风', 1, '师父又在打坐，我们小声些。', '我会背整本剑诀，就是不会用。', '后院的鹤今天肯吃我的米了。'],
    ['小满', 2, '师姐，带我去看云海好不好？', '我今天只摔了三跤！', '静玄师太其实很爱吃糖。'],
    ['狗儿', 1, '大侠，赏个铜板……啊，是自己人！', '我的碗比我的年纪还大。', '帮主说，跑得快也是一门功夫。'],
    ['雪团', 2, '我不怕冷，阿嚏！', '雪人是我堆的，剑是师兄借我的。', '山上的狐狸认得我。'],
    ['唐豆豆', 1, '别碰那个盒子，会炸的！', '我做的暗器会学鸟叫。', '主母说，眨眼的人学不成飞刀。'],
  ],
}

const personLevels: Record<SectPosition, number> = { 0: 12, 101: 25, 102: 60 }

export const isInnerLevel = (missionId: number): boolean => missionId % 100 === 2

/** The levels of a sect's home: before the gate and behind it. */
export const sectLevels = (sect: number): [outer: number, inner: number] => [
  100_001 + 100 * sect,
  100_002 + 100 * sect,
]

/** In whose home a level lies. */
export const sectOfLevel = (missionId: number): Sect | undefined =>
  allSects.find(({ id }) => sectLevels(id).includes(missionId))

/** Rows of everybody who lives in a sect. */
export const sectPeople: NpcRow[] = allSects.flatMap(({ id: group, people }) =>
  Object.values(SectPosition).map((position): NpcRow => {
    const [name, sex, talk1, talk2, talk3] = said[position][group - 1]!
    const id = people[position]
    const place = { lv: personLevels[position], group, position, missionId: sectLevels(group)[1] }
    return { id, name, icon: id, sex, ...place, talk1, talk2, talk3 }
  }),
)

export const sectPerson = (sect: number, position: SectPosition): NpcRow =>
  sectPeople.find((row) => row.group === sect && row.position === position)!

/** To whoever has just joined, and to strangers at the gate. */
const words: [welcome: string, stop: string][] = [
  ['入我少林，先学做人，再学做拳。去吧，师兄会教你站桩。', '施主留步，少林清净之地，不接外客。'],
  ['既入武当，便是道门中人。不争，而后天下莫能与之争。', '道友请回，真武殿今日不见外人。'],
  ['从今日起，你便是峨眉弟子。剑在手中，慈悲在心中。', '站住！峨眉山门，岂容乱闯。'],
  ['好！喝了这碗酒，天下的叫花子都是你兄弟！', '嘿，想进去？先问问我这根棍子。'],
  ['昆仑弟子不多，每一个都站得住。别让风雪吹弯了你。', '昆仑绝顶，来者止步。'],
  ['进了唐家的门，嘴要严，手要稳，眼睛要快。', '再往前一步，暗器可不认人。'],
]

const mastered = [1, 2, 3, 4, 5, 6]
/** The first quality at which sects learn from cards of their own that tell them apart. */
const SHOWN_QUALITY = 5

export const sects: Record<string, SectRow> = Object.fromEntries(
  lines.map(([group, sex, unique, desc], at) => {
    const id = at + 1
    const [welocomeTalk, stopTalk1] = words[at]!
    const { people } = allSects[at]!
    const row: SectRow = {
      id,
      group,
      sex,
      unique,
      desc,
      map: 1000 + id,
      brotherMap: 401 + 100 * at,
      // Some count them from the end.
      npc: [people[102], people[101], people[0]].map((npcId) => ({ npcId })),
      card: mastered.map((position) => cardId(id, position, SHOWN_QUALITY)),
      ani: { 1: [], 2: [] },
      welocomeTalk,
      stopTalk1,
    }
    return [id, row]
  }),
)

/** Of sects that take everybody. */
export const BOTH_SEXES = 3

/** Whether the sect takes men (1) or women (2). */
export const takesSex = (sect: SectRow, sex: number): boolean => sect.sex === BOTH_SEXES || sect.sex === sex

export const sectsFor = (sex: number): SectRow[] => Object.values(sects).filter((sect) => takesSex(sect, sex))
