import type { MissionRow } from '../../shared/tables'
import regions from './mission_region'

const names: Record<number, string> = {
  100101: '荒村野店',
  100102: '黑松林',
  100103: '虎啸岗',
  100201: '芦花渡',
  100202: '水寨连环',
  100203: '龙王古庙',
  100301: '听竹小径',
  100302: '断崖栈道',
  100303: '天师洞',
  100401: '寒山钟声',
  100402: '虎丘剑池',
  100403: '烟雨楼台',
  100501: '玉门古道',
  100502: '鸣沙客栈',
  100503: '楼兰遗城',
  100601: '雪狼谷',
  100602: '冰湖寒潭',
  100603: '光明绝顶',
  200001: '白马寺',
  200002: '龙门石窟',
  200003: '洛阳王府',
}

/** Three monsters to a mission, the last of them its master; see monster.ts. */
const rows: Record<string, MissionRow> = {}
let first = 2001
for (const region of Object.values(regions)) {
  region.missionId.forEach(({ missionId }, i) => {
    const monsters = [first, first + 1, first + 2]
    rows[missionId] = {
      id: missionId,
      name: names[missionId]!,
      bossId: monsters.join(),
      groupId: region.id,
      chase: 1,
      lv: region.lv + i * 3,
      bossPosition: Object.fromEntries(
        monsters.map((id, at) => [id, `${190 + at * 185},${620 - (at % 2) * 90}`]),
      ),
    }
    first += 3
  })
}
// People who live there and whom stories ask for by their number.
Object.assign(rows[200003]!.bossPosition, { 234: '375,860', 416: '520,880' })
export default rows
