import type { SectRow } from '../tables'

type Line = [name: string, sex: 1 | 2 | 3, unique: string, desc: string]

const lines: Line[] = [
  ['少林', 1, '刚猛', '天下武功出少林。以拳掌见长，招沉力猛。'],
  ['武当', 3, '绵柔', '以柔克刚，后发先至，剑走太极。'],
  ['峨眉', 2, '灵动', '身法轻灵，剑如飞雪，善于闪避。'],
  ['丐帮', 3, '豪烈', '人多势众，掌风棍影，越战越勇。'],
  ['昆仑', 3, '凌厉', '雪山绝顶，剑气纵横，一击必杀。'],
  ['唐门', 3, '诡谲', '暗器无双，杀人于无形。'],
]

/** Who leads each sect, in their order. */
export const sectMasters: { id: number; name: string; sex: 1 | 2; talk: string }[] = [
  { id: 11, name: '空明方丈', sex: 1, talk: '阿弥陀佛，放下便是拿起。' },
  { id: 12, name: '清虚真人', sex: 1, talk: '柔能克刚，静能制动。' },
  { id: 13, name: '静玄师太', sex: 2, talk: '剑心通明，方可入我峨眉。' },
  { id: 14, name: '洪七老丐', sex: 1, talk: '有酒有肉，就是兄弟。' },
  { id: 15, name: '雪岭剑主', sex: 1, talk: '昆仑的雪，比你的剑冷。' },
  { id: 16, name: '唐门主母', sex: 2, talk: '看见的暗器，都不是暗器。' },
]

export const sects: Record<string, SectRow> = Object.fromEntries(
  lines.map(([group, sex, unique, desc], at) => [
    at + 1,
    {
      id: at + 1,
      group,
      sex,
      unique,
      desc,
      map: 1001 + at,
      brotherMap: 401 + 100 * at,
      npc: [{ npcId: sectMasters[at]!.id }],
    },
  ]),
)

const BOTH = 3

/** The sects that take men (1) or women (2). */
export const sectsFor = (sex: number): SectRow[] =>
  Object.values(sects).filter((sect) => sect.sex === sex || sect.sex === BOTH)
