/** Controls that a finger can lead players to, by the names under which screens know them. */
const keys = [
  ['world', 'guide_menu_world_c'],
  ['skill', 'guide_menu_wuxue'],
  ['group', 'guide_menu_group'],
  ['home', 'guide_btn_home_c'],
  ['bag', 'guide_bag_c'],
  ['head', 'guide_playerHead_c'],
  /** With "|" and a number: a map on the world map, a mission, an item's ways. */
  ['map', 'guide_btn_map_c'],
  ['mission', 'guide_enter_mission_c'],
  ['getWay', 'guide_getWay_c'],
  ['sectMission', 'guide_group_mission_c'],
  ['questPerson', 'guide_main_task_npc_c'],
  ['sectQuestPerson', 'guide_group_task_npc_c'],
  ['boss', 'guide_main_map_boss_c'],
  ['ultimate', 'guide_juexueAtkBtn_c'],
  ['tip', 'guide_tip_c'],
  ['treasures', 'guide_radioBtn_qizhen'],
  ['bagTab', 'guide_bag_root_tab_c'],
  ['stamina', 'guide_tili_c'],
  ['coins', 'guide_sc_c'],
  ['diamonds', 'guide_gc_c'],
  ['token', 'guide_btn_token_c'],
  /** Leads from a region's box into its fight. */
  ['fight', 'guide_btn_wbfight'],
  /** With "|1" the bone sword, with "|2" the iron one, or first the boss who guards them. */
  ['sword', 'guide_btn_baJian_c'],
  ['weaponTest', 'guide_btn_yanbing_c'],
  ['role', 'guide_menu_role'],
  ['arm', 'guide_menu_arm'],
  ['shop', 'guide_btn_shop_c'],
  ['smelt', 'guide_btn_ronglian'],
  /** On the world map. */
  ['ship', 'guide_btn_treasure'],
  /** On the map of the sects the one that the player has chosen. */
  ['chosenSect', 'guide_goto_preGroup_c'],
  /** With "|" and its number: what somebody offers who speaks. */
  ['talk', 'talk_action'],
  ['library', 'guide_btn_groupCard_c'],
  ['trials', 'guide_menu_dailyboss'],
  /** In the city. */
  ['tower', 'guide_btn_dayanta'],
  /** Monsters whom the player can beat, and their bosses; with "|" and a level none above it. */
  ['monsters', 'guide_monsters_c'],
  /** What the player is to do for his sect, or who has something to do. */
  ['sectQuest', 'guide_sect_quest_c'],
  /** At the edge of the screen, where its own way begins. */
  ['quest', 'guide_task_info_main'],
] as const

type GotoName = (typeof keys)[number][0]

/** Their numbers, for the `goto` columns of quests, tasks and previews: only ever add at the end. */
export const Goto = Object.fromEntries(keys.map(([name], at) => [name, at + 1])) as Record<GotoName, number>

export const gotoTable: Record<string, { id: number; key: string }> = Object.fromEntries(
  keys.map(([, key], at) => [at + 1, { id: at + 1, key }]),
)

/** Over the world map into a mission, and there to whom the player's quest is about. */
export function wayToQuest(missionId: number, person: number | string = Goto.questPerson): string {
  const region = Math.floor(missionId / 100)
  return [Goto.world, `${Goto.map}|${region}`, Goto.fight, `${Goto.mission}|${missionId}`, person].join(',')
}
