/**
 * What a fighter's head shows: a part in "FightHeadTestSkin", its layer below, and a step of `redraw` that draws it
 * from the record. What runs goes into `head.life.held`, which ends it with the fighter. `npm run shots heads
 * heads-whole` shows the states.
 */

import type { HeadLayer } from './split'

/**
 * Where the parts of a head are drawn: its layer, its place there among the same parts of all heads, and the part that it belongs
 * to. Without a layer a part stays in the head and only hands on what it looks like. "picture": equal ones follow each other.
 */
export type PartRow = readonly [
  part: string,
  owner: string,
  layer: HeadLayer | null,
  sort: readonly number[],
  picture?: 'picture',
]

/** What the skin's components hold is named after them. */
// biome-ignore format: a table
export const splitParts: readonly PartRow[] = [
  ['g_countdown', 'rootC', 'layer_afterHeads', [0]],
  ['lbl_countdown', 'g_countdown', 'layer_label', [0]],
  ['grp_head', 'rootC', 'layer_preHeads', [1]],
  ['img_red', 'grp_head', 'layer_afterHeads', [1, 0]],

  ['cmp_playerhead', 'grp_head', null, [1, 1]],
  ['cmp_playerhead.img_bg', 'cmp_playerhead', 'layer_head', [1, 1, 0], 'picture'],
  ['cmp_playerhead.grp_zhenfa_ani', 'cmp_playerhead', 'layer_head', [1, 1, 1]],
  ['cmp_playerhead.img_head', 'cmp_playerhead', 'layer_head', [1, 1, 2], 'picture'],
  ['cmp_playerhead.grp_role', 'cmp_playerhead', 'layer_head', [1, 1, 3, 0]],
  ['cmp_playerhead.f2_1', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 1], 'picture'],
  ['cmp_playerhead.body', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 2], 'picture'],
  ['cmp_playerhead.f5', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 3], 'picture'],
  ['cmp_playerhead.f1', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 4], 'picture'],
  ['cmp_playerhead.f8', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 5], 'picture'],
  ['cmp_playerhead.f6', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 6], 'picture'],
  ['cmp_playerhead.f3', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 8], 'picture'],
  ['cmp_playerhead.f4', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 9], 'picture'],
  ['cmp_playerhead.f7', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 10], 'picture'],
  ['cmp_playerhead.f2', 'cmp_playerhead.grp_role', 'layer_head', [1, 1, 3, 11], 'picture'],

  ['g_level', 'grp_head', null, [1, 2]],
  ['lbl_level', 'g_level', 'layer_label', [1, 2, 0]],
  ['pro_hp', 'grp_head', 'layer_containerAfterLabel', [1, 2.5, 10]],
  ['pro_hp.juexue', 'pro_hp', 'layer_containerAfterLabel', [1, 2.5, 0]],
  ['pro_hp.bg', 'pro_hp', 'layer_containerAfterLabel', [1, 2.5, 1]],
  ['pro_hp.grp_monster', 'pro_hp', null, [1, 2.5, 11]],
  ['pro_hp.img_monsterBg', 'pro_hp.grp_monster', 'layer_containerAfterLabel', [1, 2.5, 11, 0], 'picture'],
  ['pro_hp.img_icon', 'pro_hp.grp_monster', 'layer_containerAfterLabel', [1, 2.5, 11, 1], 'picture'],
  ['pro_hp.lbl_name', 'pro_hp', 'layer_label', [1, 2.5, 12]],
  ['lbl_guishu', 'grp_head', 'layer_label', [1, 3]],
  ['grp_fight', 'grp_head', null, [1, 4]],
  ['img_fight', 'grp_fight', 'layer_preHeads', [1, 4, 0], 'picture'],
  ['img_icon', 'grp_head', 'layer_head', [1, 5], 'picture'],
  ['com_arm', 'grp_head', 'layer_containerAfterLabel', [1, 6]],
  ['com_arm.img_arm', 'com_arm', 'layer_containerAfterLabel', [1, 6, 0], 'picture'],
  ['com_arm.anime', 'com_arm', 'layer_containerAfterLabel', [1, 6, 1]],
  ['img_guishu', 'grp_head', 'layer_head', [1, 7], 'picture'],
  ['img_locking', 'grp_head', 'layer_head', [1, 8], 'picture'],

  // Marks that few heads show. In the layer of their group they look the same, and cost nothing while they are hidden.
  ['img_side', 'grp_head', 'layer_preHeads', [1, 1], 'picture'],
  ['img_level', 'g_level', 'layer_preHeads', [1, 2, 1], 'picture'],
  ['img_choose', 'grp_head', 'layer_preHeads', [1, 9]],
  ['img_fighting', 'grp_head', 'layer_preHeads', [1, 10]],
  ['img_guishuguild', 'grp_head', 'layer_preHeads', [1, 11]],
  ['img_guishuseat', 'grp_head', 'layer_preHeads', [1, 12]],
  ['img_escort', 'grp_head', 'layer_preHeads', [1, 13]],
  ['img_guild', 'grp_head', 'layer_preHeads', [1, 14]],
  ['img_search_box', 'grp_head', 'layer_preHeads', [1, 15]],
  ['g_server', 'grp_head', 'layer_preHeads', [1, 16]],
  ['img_guaji', 'grp_head', 'layer_preHeads', [1, 17]],
  ['img_guildBattle_title', 'grp_head', 'layer_preHeads', [1, 18]],

  ['grp_dead', 'rootC', 'layer_preHeads', [2]],
  ['grp_dead2', 'rootC', 'layer_preHeads', [3]],
  ['list_buff', 'rootC', 'layer_preHeads', [4]],
  ['tip1', 'rootC', 'layer_preHeads', [5]],
  ['img_dfkb_shout', 'rootC', 'layer_preHeads', [6]],
  ['g_offline', 'rootC', 'layer_preHeads', [7]],
  ['img_relationship_lock', 'rootC', 'layer_preHeads', [8]],
  ['grp_countTime', 'rootC', 'layer_preHeads', [9]],
  ['lbl_skill', 'rootC', 'layer_label', [10]],
  ['lbl_relationship_empty', 'rootC', 'layer_label', [11]],
  ['img_key', 'rootC', 'layer_preHeads', [12]],
  ['img_click', 'rootC', 'layer_containerAfterLabel', [999]],
  ['img_juexue_name', 'rootC', 'layer_containerAfterLabel', [13], 'picture'],
  ['btn_juexue_def', 'rootC', 'layer_containerAfterLabel', [15]],
  ['btn_juexue_atk', 'rootC', 'layer_containerAfterLabel', [16]],
  ['btn_juexue_miji', 'rootC', 'layer_containerAfterLabel', [17]],
  ['progress_1', 'rootC', 'layer_containerAfterLabel', [18]],
  ['grp_holdseat', 'rootC', 'layer_containerAfterLabel', [19]],
  ['grp_seattip', 'rootC', 'layer_hp', [20]],
]

/** The own head keeps its parts: only its bar may lie above all that happens in the scene. */
export const ownParts: readonly PartRow[] = [
  ['grp_head', 'rootC', null, [0]],
  ['pro_hp', 'grp_head', 'layer_myHp', [1, 2.5, 10]],
]

/** Whoever is chosen shows his bar above all heads. */
export const chosenParts = [
  'pro_hp',
  'pro_hp.juexue',
  'pro_hp.bg',
  'pro_hp.img_monsterBg',
  'pro_hp.img_icon',
] as const

/** What is written on the bar, and right below it. */
export const chosenLabels = ['pro_hp.lbl_name', 'lbl_guishu'] as const
