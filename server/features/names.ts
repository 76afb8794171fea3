/** From the oldest area to the newest. */
export const areaNames = [
  '襄阳城 洛阳城 长安城 姑苏城 扬州城 临安城 大理城 敦煌城 雁门关 玉门关 剑门关 山海关 少室山',
  '武当山 峨眉山 昆仑山 青城山 华山巅 天山雪 洞庭湖 鄱阳湖 烟雨楼 岳阳楼 洗剑池 凤鸣山 云梦泽',
].flatMap((row) => row.split(' '))

/** Of those that residents found. Three that follow each other stand in one area. */
export const guildNames = '听雨楼 铁衣盟 沧浪阁 醉仙会 天机堂 落霞庄 玄武盟 折剑亭 逍遥会'.split(' ')
