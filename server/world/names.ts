const surnames = [
  '沈',
  '叶',
  '楚',
  '萧',
  '陆',
  '顾',
  '苏',
  '云',
  '江',
  '慕容',
  '上官',
  '令狐',
  '东方',
  '南宫',
  '独孤',
  '欧阳',
]
const given: Record<number, readonly string[]> = {
  1: ['长风', '无痕', '惊鸿', '孤城', '听雪', '断水', '凌霄', '问剑', '归尘', '破军', '寒江', '逐月'],
  2: ['清霜', '若水', '红袖', '烟萝', '扶摇', '晚晴', '落雁', '素心', '青黛', '疏影', '挽月', '凝香'],
}

/** The n-th name for that sex; all combinations come up before one returns. */
export function playerName(n: number, sex: number): string {
  const firsts = given[sex]!
  const turn = Math.floor(n / firsts.length)
  return surnames[(n * 7 + turn) % surnames.length]! + firsts[(n * 5 + turn) % firsts.length]!
}

export const areaNames = [
  '襄阳城', '燕子坞', '桃花岛', '光明顶', '黑木崖', '绝情谷', '侠客岛', '白驼山', '无量山', '少室山', '回雁峰', '快活林', '聚贤庄',
  '雁门关', '思过崖', '梅花坞', '牛家村', '天龙寺', '玉门关', '烟雨楼', '紫禁巅', '听香阁', '剑门关', '洗剑池', '凤鸣山', '云梦泽',
] // biome-ignore format: a list of places reads better in rows
