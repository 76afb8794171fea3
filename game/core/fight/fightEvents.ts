import { named } from '../const/events'

/** What scenes, fighters and the logs of fights tell each other. The two that begin with "get" and "fight_type" are asked. */
export const FightEvents = named(
  'fighter_die',
  'my_die',
  'fight_onefight',
  'select_fighter_cmd',
  'fight_switch_scene',
  'select_fighter',
  'act_skill',
  'act_miJi',
  'die_no_notice',
  'get_fight_user',
  'fight_target_none',
  'fight_force_leave',
  'fight_push_user',
  'fight_push_over',
  'fight_push_fight',
  'fight_boss_talk',
  'fight_anger_set',
  'fight_juexue_start',
  'fight_juexue_end',
  'fight_miji_start',
  'fight_miji_end',
  'fight_info_change',
  'fight_juexue_xuli_emei',
  'fight_inspore',
  'fight_inspore_refresh',
  'fight_type',
  'fight_lock_change',
  'user_pvpSet_atkRange_change',
  'on_up_date_wear',
)

type FightEvent = keyof typeof FightEvents

/** Pushes about a scene under the names by which the open one hears them, what else it hears, and what it is asked. */
type SceneEvent =
  | 'player_property_change'
  | 'monster_property_change'
  | 'monster_property_change_2'
  | 'worldboss_monster_appear'
  | 'fight_data_property_change'
  | 'dailyboss_cache_change'
  | 'onUpDateSceneTactics'
  | 'refresh_fight_panel'
  | 'guide_skill_shout'
  | 'get_my_fight_id'
  | 'get_my_cur_target'
  | 'get_fightPanel_visible'

declare module '../../../framework/runtime/events' {
  interface BusEvents extends Record<FightEvent | SceneEvent, true> {}
}
