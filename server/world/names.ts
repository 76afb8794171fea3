const surnames = '沈 叶 楚 萧 陆 顾 苏 云 江 慕容 上官 令狐 东方 南宫 独孤 欧阳'.split(' ')
const given: Record<number, readonly string[]> = {
  1: ['长风', '无痕', '惊鸿', '孤城', '听雪', '断水', '凌霄', '问剑', '归尘', '破军', '寒江', '逐月'],
  2: ['清霜', '若水', '红袖', '烟萝', '扶摇', '晚晴', '落雁', '素心', '青黛', '疏影', '挽月', '凝香'],
}

/** The n-th name for that sex; all combinations come up before one returns. */
export function playerName(n: number, sex: number): string {
  const firsts = given[sex]!
  return surnames[(n + Math.floor(n / 48)) % surnames.length]! + firsts[n % firsts.length]!
}

/** From the oldest area to the newest. */
export const areaNames = [
  '襄阳城 洛阳城 长安城 姑苏城 扬州城 临安城 大理城 敦煌城 雁门关 玉门关 剑门关 山海关 少室山',
  '武当山 峨眉山 昆仑山 青城山 华山巅 天山雪 洞庭湖 鄱阳湖 烟雨楼 岳阳楼 洗剑池 凤鸣山 云梦泽',
].flatMap((row) => row.split(' '))

/** Of those that residents found. Three that follow each other stand in one area. */
export const guildNames = '听雨楼 铁衣盟 沧浪阁 醉仙会 天机堂 落霞庄 玄武盟 折剑亭 逍遥会'.split(' ')
