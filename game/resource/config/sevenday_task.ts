/** Tasks of the first seven days: three for each day, each day with its own theme. */
const days: [tab: string, tasks: [name: string, goal: number, open: string][]][] = [
  [
    '初入江湖',
    [
      ['等级达到{v}级', 10, 'role'],
      ['完成{v}个主线任务', 3, 'task'],
      ['击败{v}名敌人', 20, 'world'],
    ],
  ],
  [
    '武学精进',
    [
      ['任意武学达到{v}级', 10, 'wuxue'],
      ['抽取武学{v}次', 5, 'chouka1'],
      ['战力达到{v}', 5000, 'role'],
    ],
  ],
  [
    '神兵利器',
    [
      ['神兵达到{v}级', 10, 'arm'],
      ['强化装备{v}次', 20, 'equip'],
      ['熔炼装备{v}件', 10, 'equip'],
    ],
  ],
  [
    '论剑华山',
    [
      ['参加论剑{v}次', 5, 'arena'],
      ['论剑获胜{v}次', 3, 'arena'],
      ['大雁塔通过{v}层', 10, 'dayanta'],
    ],
  ],
  [
    '侠骨丹心',
    [
      ['服用丹药{v}颗', 10, 'danyao'],
      ['完成门派任务{v}次', 5, 'group'],
      ['结交好友{v}名', 3, 'friend'],
    ],
  ],
  [
    '纵横四海',
    [
      ['完成押镖{v}次', 3, 'escort'],
      ['寻宝{v}次', 10, 'xunbao'],
      ['完成悬赏{v}次', 3, 'xuanshang'],
    ],
  ],
  [
    '名动天下',
    [
      ['等级达到{v}级', 50, 'role'],
      ['战力达到{v}', 100000, 'role'],
      ['日常历练获胜{v}次', 10, 'dailyBoss'],
    ],
  ],
]

const rows = days.flatMap(([tab, tasks], day) =>
  tasks.map(([name, num, open], i) => ({
    id: (day + 1) * 100 + i + 1,
    day: day + 1,
    group: i + 1,
    activity_name: tab,
    name: name.replace('{v}', String(num)),
    num,
    sort: i + 1,
    tasktype: 1,
    goto: open,
    awards: [
      { propId: 102, num: 20 + day * 10 },
      { propId: 175, num: 10 + day * 5 },
    ],
  })),
)
export default Object.fromEntries(rows.map((row) => [row.id, row]))
