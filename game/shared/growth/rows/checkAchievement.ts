/** What the smith has to say to a weapon that has come so far. */
export const checkAchievement = {
  1: {
    id: 1,
    detail: [
      [5, '初露锋芒', '神兵达到5级'],
      [10, '锋芒毕露', '神兵达到10级'],
      [20, '削铁如泥', '神兵达到20级'],
      [40, '神兵利器', '神兵达到40级'],
    ].map(([lv, title, desc], at) => ({
      id: at + 1,
      lv: Number(lv),
      title: String(title),
      desc: String(desc),
      awards: [
        { propId: 172, num: 10 * (at + 1) },
        { propId: 102, num: 30 * (at + 1) },
      ],
    })),
  },
}
