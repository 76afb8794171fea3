/** What the next view needs again at once, or shows in ways that leave no name. */

/** Spared by the full pass. */
export const keptPictures = new Set([
  'box_tip_png',
  'box_dayanta_2_png',
  'bg_mission_401_1_png',
  'fight_font_png',
  'bg_main_map_2_1_png',
  'bg_main_map_2_2_png',
  'bg_main_map_2_3_png',
  'bg_main_map_1_1_png',
  'bg_main_map_1_2_png',
  'bg_main_map_1_3_png',
  'bg_main_map_1_4_png',
  'bg_main_map_sky_jpg',
  'bg_menpai_total_jpg',
  // The box that tells of a lost connection: it could not be loaded then.
  'rect_1_png',
  'box_panel_3_png',
  'line_common_panel_2_png',
  'btn_close_3_png',
  'btn_green_png',
  'btn_yellow_png',
])

/** Pictures whose names contain one of these are never freed. */
export const keptBoth = ['bg_choice_', 'img_choice_', 'icon_map_', 'mini_bg_main_map_']

/** Movies that wait in a pool; their pictures must be there when they are taken out. */
export const pooledSkeletons = new Set(['wuxue_book', 'map_1', 'map_2', 'map_3', 'map_ship', 'lunjian_1'])

/** Movies whose features free them themselves, by a part of their names. */
const selfReleased: [fragment: string, message: string, named: boolean][] = [
  ['group_total_', '门派地图的不释放，等它自己释放', false],
  ['dice_', '天运的不释放，等它自己释放', true],
  ['treasure_', '寻宝的不释放，等它自己释放', true],
]

export function isKeptSkeleton(name: string, isMale: boolean): boolean {
  const reason = reasonToKeep(name, isMale)
  if (reason) console.log(reason)
  return !!reason
}

function reasonToKeep(name: string, isMale: boolean): string | undefined {
  if (pooledSkeletons.has(name)) return `对象池创建出来的龙骨，不释放:${name}`
  // The figures' files spell women like that, and "male_" stands in no other way in "famale_".
  const isFemaleFigure = name.includes('famale_')
  if (isMale ? name.includes('male_') && !isFemaleFigure : isFemaleFigure) return `自己的形象不释放:${name}`
  const self = selfReleased.find(([fragment]) => name.includes(fragment))
  return self && self[1] + (self[2] ? name : '')
}
