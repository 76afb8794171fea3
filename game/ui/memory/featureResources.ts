/**
 * Maps a feature's name to the resource groups, single images and movies that belong to it. Each
 * list is optional and a lookup may give undefined, so a reader has to cope with a missing list as
 * well as a missing entry. A key need not match its groups: `newWuxue` names the group
 * `newWuxue1`, and `settle` names two. Movies are listed by bare names, without a file suffix.
 */
interface FeatureResources {
  groups?: string[]
  images?: string[]
  movies?: string[]
}

/** What goes with a feature. One that is not here has a group of its own name. */
export const featureResources: Record<string, FeatureResources | undefined> = {
  escort: { groups: ['escort'], images: ['bg_escort_jpg', 'bg_escort_bg_png'] },
  newWuxue: {
    groups: ['newWuxue1'],
    images: ['img_wuxue_detail_1_png', 'img_wuxue_detail_2_png', 'img_wuxue_state_1_png'],
  },
  arm: {
    groups: ['arm'],
    images: ['box_panel_2_png', 'box_panel_3_png'],
    movies: ['weapon_upgrade_1', 'weapon_upgrade_2', 'weapon_upgrade_3', 'bar_finish_1'],
  },
  ArmSkinPanel: {
    images: ['bg_arm_god_bg_jpg', 'img_arm_god_buttom_png', 'img_arm_god_middle_png'],
    movies: ['weaponskin_1', 'weaponskin_2', 'weaponskin_5', 'weaponskin_5_1', 'weaponskin_5_2'],
  },
  guild: { images: ['bg_jinlan_taoyuan_jpg', 'bg_jinlan_juyitang_1_jpg'] },
  city: { groups: ['city_npc_img'] },
  cityWar: { groups: ['cityWarPanel'] },
  position: { groups: ['position'], images: ['bg_menpai_position_1', 'bg_menpai_position_2'] },
  create: {
    groups: ['create'],
    images: ['bg_creatRole_1_jpg', 'female_body_png', 'male_body_png', 'box_creatRole_1_png'],
  },
  shop: {
    images: ['bg_shop_1_png', 'bg_zhenfa_bg_jpg'],
    movies: ['store_1', 'store_2', 'store_3', 'store_4'],
  },
  settle: { groups: ['settle', 'settle_panel'] },
}
