import type { RegionRow } from '../../shared/tables'

const regions: [id: number, name: string, lv: number, missions: number[]][] = [
  [1, '襄阳城郊', 1, [100101, 100102, 100103]],
  [2, '云梦水泽', 10, [100201, 100202, 100203]],
  [3, '青城山道', 20, [100301, 100302, 100303]],
  [4, '姑苏烟雨', 30, [100401, 100402, 100403]],
  [5, '塞外大漠', 42, [100501, 100502, 100503]],
  [6, '昆仑雪岭', 55, [100601, 100602, 100603]],
  [7, '洛阳旧都', 70, [200001, 200002, 200003]],
]

const rows: Record<string, RegionRow> = Object.fromEntries(
  regions.map(([id, name, lv, missions]) => [
    id,
    { id, name, lv, missionId: missions.map((missionId) => ({ missionId })) },
  ]),
)
export default rows
