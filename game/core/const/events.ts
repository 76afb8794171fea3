/** Constants that are their own names. */
export function named<Name extends string>(...names: Name[]): { readonly [Each in Name]: Each } {
  return Object.fromEntries(names.map((name) => [name, name])) as { readonly [Each in Name]: Each }
}

/** What home shell, fight scene and activity views tell each other about what is shown. */
export const UIEvents = named(
  'show_hide_top',
  'show_hide_bottom',
  'show_hide_top_bottom',
  'unselect_menu_enter_fight',
  'select_bottom_menu',
  'cmd_switch_scene',
  'fight_myinfo_change',
  'show_hide_chatView',
  'show_hide_userHead',
  'user_scene_change',
  'get_is_Menu_Show',
  'get_comm_act_rank_show',
  'update_common_activity_rank',
  'android_back_scene',
  'commActGiftPacks_upDate_canGet',
  'fight_btn_visible',
  'event_reminder_visible',
  'HIDE_TASK_COMP',
  'SHOW_TASK_COMP',
  'cur_module_change',
)

/** Put when a field of the player's record changed, without arguments. */
export const UserInfoEvents = named(
  'group_task_change',
  'user_sc_change',
  'user_sc_add',
  'user_gc_change',
  'fund_open',
  'user_anger_change',
  'user_period_change',
  'client_task_change',
  'user_guild_change',
  'user_cShow_change',
  'user_title_change',
  'user_settleMapId_change',
  'user_group_change',
  'card_cost_change',
  'user_fashion_change',
  'user_tactics_change',
  'card_num_change',
  'user_exp_change',
  'user_mindExp_change',
  'user_sex_change',
  'user_cardMind_change',
  'user_kill_change',
  'user_fp_change',
  'user_token_change',
  'user_vipExp_change',
  'user_npcWife_change',
  'user_vipAward_change',
  'user_arm_change',
  'user_armTs_change',
  'user_armSkin_change',
  'user_cardEsoSkin_change',
  'user_npc_date_times_change',
  'user_vip_change',
  'user_nl_change',
  'main_task_change',
  'user_equip_master_change',
  'user_gem_master_change',
  'main_task_id_change',
  'main_task_progress',
  'sign_in_change',
  'group_pos_change',
  'next_day_change',
  'settle_change',
  'user_hangGiftTime_change',
  'user_worship_change',
  'user_teachDict_change',
  'user_teachExp_change',
  'user_patrolMap_change',
  'user_patrolTimes_change',
  'user_fateShowPos_change',
  'user_moduleOff_change',
  'user_cookNum_change',
  'boss_buff_change',
  'tourPoint_nextTime_change',
  'invitePoint_nextTime_change',
  'user_cardSkillExp_change',
  'user_lv_change',
  'lock_change',
  'on_sync',
  'game_data_change',
)

/** Put by the other core services, and what all of them hear. */
export const CoreEvents = named(
  'dispose_game',
  'game_inited',
  'module_unlock',
  'module_open_end',
  'module_unlock_done',
  'one_guide_over',
  'is_guiding',
  'lvupPanel_remove',
  'server_time_change',
  'fun_open_userInfo',
  'Activity_Over',
  'btn_click',
  'mohu_change',
  'mohu_enable_change',
  'on_update_blacklist',
  'onUpDateEnemyIds',
  'remove_manualLoadingView',
)

declare module '../../../framework/runtime/events' {
  /** The rest, by the alphabet. A new event has its line here, or in such a block beside the code that puts it. */
  interface BusEvents
    extends Record<keyof typeof UIEvents | keyof typeof UserInfoEvents | keyof typeof CoreEvents, true> {
    activate_change: true
    activate_event: true
    bag_red_change: true
    bindAccount_done: true
    check_best_equip: true
    common_reward_closed: true
    cross_offline: true
    cross_socket_connected: true
    enter_game_evt: true
    enter_groupMap: true
    equip_break_succ: true
    equip_entry_unlock: true
    equip_gem_change: true
    equip_strength_up: true
    event_info_change: true
    exp_motion_start: true
    exp_motion_stop: true
    fight_force_leave: true
    fight_is_replaying: true
    fight_lock_change: true
    force_close_btn_more: true
    game_pause: true
    game_resume: true
    get_errType: true
    get_event_info: true
    get_fight_user: true
    get_tomb_boss: true
    group_bro_change: true
    group_war_close: true
    group_war_start: true
    groupBrotherInfoRefresh: true
    'guild.open': true
    in_city: true
    in_group_scene: true
    in_peace_scene: true
    leave_fight: true
    leave_fight_scene: true
    map_cd_change: true
    mission_cross_change: true
    nativeUpdateResProgress: true
    on_change_armSkin: true
    onShareAppMessage: true
    push_socket: true
    question_tap: true
    refresh_moregame_item: true
    refresh_server: true
    'Reset.Bag.getList': true
    reward_motion_check: true
    SceneTalkForbidden: true
    show_group: true
    SHOW_TASK_COMP: true
    socket_closed: true
    socket_connected: true
    stage_click: true
    system_preview_change: true
    title_red_change: true
    top_scene_change: true
    UPDATE_CHAT_VIEW: true
    user_equip_change: true
    user_pvpSet_atkRange_change: true
    verify_done: true
    'ws:onShareToGroup': true
    wuxue_juexue_select_tip: true
    wuxue_property_change: true
  }
}
