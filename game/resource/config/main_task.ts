import type { MainTaskRow } from '../../shared/tables'
import missions from './mission'

const steps: [name: string, desc: string, count: number][] = [
  ['初出茅庐', '在荒村野店击败山贼', 1],
  ['林中遇险', '穿过黑松林，击败拦路刀客', 1],
  ['虎啸深山', '登上虎啸岗，为民除害', 1],
  ['渡口风波', '到芦花渡，平息水匪之乱', 1],
  ['独闯水寨', '潜入水寨，解救船家', 2],
  ['古庙邪踪', '到龙王古庙，查明邪僧来历', 1],
  ['竹林问剑', '在听竹小径与青衣剑客切磋', 1],
  ['栈道追凶', '沿断崖栈道追捕逃犯', 2],
  ['洞中玄机', '进入天师洞，取回失窃的道经', 1],
  ['寒山夜钟', '查明寒山寺夜半钟声之谜', 1],
  ['剑池试锋', '在虎丘剑池试炼剑法', 3],
  ['烟雨旧梦', '到烟雨楼台，了却一桩旧怨', 1],
  ['西出玉门', '护送商队穿过玉门古道', 2],
  ['客栈惊魂', '在鸣沙客栈识破埋伏', 1],
  ['楼兰遗梦', '深入楼兰遗城，寻找失落的剑谱', 1],
  ['雪谷狼踪', '穿过雪狼谷，救下采药人', 3],
  ['寒潭老怪', '到冰湖寒潭，求取解药', 1],
  ['决战绝顶', '登上光明绝顶，与左使一战', 1],
  ['古刹疑云', '重返洛阳，探访白马寺', 1],
  ['石窟机关', '破解龙门石窟的机关', 2],
  ['王府夜宴', '赴洛阳王府夜宴，揭开真相', 1],
]

const rows: MainTaskRow[] = Object.values(missions).map((mission, at) => {
  const [name, desc, maxNum] = steps[at]!
  return {
    id: at + 1,
    order: `${Math.floor(at / 3) + 1}-${(at % 3) + 1}`,
    name,
    desc,
    missionId: mission.id,
    maxNum,
    awards: [
      { propId: 105, num: 100 + at * 260 },
      { propId: 101, num: 300 + at * 200 },
      ...(at % 3 === 2 ? [{ propId: 102, num: 30 }] : []),
    ],
  }
})
export default rows
