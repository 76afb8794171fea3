/*
 * Connects the fight panel to the event bus, the cached data and the socket, in stages that match
 * how far the scene has come. Tables pair event names with panel methods, and one loop registers
 * them; handlers that need a condition or a fixed call are added by hand. Some events are
 * questions, and their handlers return a value instead of changing the panel. Cache listeners and
 * the one on dispose_game are tied to disposeArr, the panel's list of things to undo.
 */
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { type EventName, on } from '../../../framework/runtime/events'
import { isNative } from '../../../framework/runtime/is'
import { FightType } from '../../shared/fight'
import type { FightPanel } from './fightPanel'

/** Members that answer an event with its values. */
type Listener = {
  /**
   * Keys of methods keep their name and the others become never; the index at the end turns this
   * map into a union of names. A table entry whose member is renamed or is no method therefore
   * fails to compile.
   */
  [Name in keyof FightPanel]-?: FightPanel[Name] extends (...args: any[]) => unknown ? Name : never
}[keyof FightPanel]
type Heard = readonly (readonly [EventName, Listener])[]

/** Pushes and what changes in the player: these also count while the pictures still load. */
const fromStart: Heard = [
  ['fight_push_user', 'userChange'],
  ['fight_info_change', 'fightInfoChange'],
  ['fight_push_fight', 'oneFight'],
  ['fight_push_over', 'fightOver'],
  ['fight_data_property_change', 'onFightDataChange'],
  ['player_property_change', 'onPlayerPropertyChange'],
  ['monster_property_change', 'onMonsterPropertyChange'],
  ['monster_property_change_2', 'onMonsterPropertyChange2'],
  ['worldboss_monster_appear', 'bossAppear'],
  ['user_lv_change', 'onUpDateLevel'],
  ['user_guild_change', 'guildMvChange'],
  ['onUpDateSceneTactics', 'onSceneTacticsChange'],
]

/**
 * Nothing here reaches the panel before hearFight has run, so a question such as get_comp_by_name
 * gets no answer from it until then.
 */
const whenReady: Heard = [
  ['guide_skill_shout', 'skillShout'],
  ['user_kill_change', 'onMyKillChange'],
  ['user_token_change', 'onMyTokenChange'],
  ['get_comp_by_name', 'getComp'],
  ['UPDATE_CHAT_VIEW', 'updateChat'],
  ['onUpDateEnemyIds', 'onUpDateEnemyState'],
  ['get_fightPanel_visible', 'onGetVisible'],
  ['on_up_date_wear', 'onUpDateWearHandler'],
  ['fight_target_none', 'fightTargetNone'],
  ['user_pvpSet_atkRange_change', 'refreshAllPlayerHeads'],
  ['act_skill', 'act_skill'],
  ['act_miJi', 'act_miJi'],
  ['fighter_die', 'fighterDie'],
  ['get_fight_user', 'getFighter'],
  ['fight_onefight', 'oneHit'],
  ['die_no_notice', 'dieNoNotice'],
  ['select_fighter_cmd', 'selectWithCmd'],
  ['fight_switch_scene', 'switchScene'],
  ['select_fighter', 'selectTarget'],
  ['fight_force_leave', 'forceLeave'],
  ['fight_anger_set', 'angerChange'],
  ['fight_myinfo_change', 'userInfoChange'],
  ['fight_lock_change', 'meLockInfo'],
]

const skills: Heard = [
  ['fight_juexue_start', 'juexueStart'],
  ['fight_juexue_end', 'juexueEnd'],
  ['fight_miji_start', 'mijiStart'],
  ['fight_miji_end', 'mijiEnd'],
]

function hear(panel: FightPanel, events: Heard): void {
  // The method is read from the panel once, at this moment; assigning another one to the member
  // later does not change what was registered.
  for (const [event, member] of events) panel.on(event, panel[member], panel)
}

export function hearFromStart(panel: FightPanel): void {
  hear(panel, fromStart)
  // Quests tell which mission they miss somebody in; the scene enters its own.
  panel.on('refresh_fight_panel', () => panel.refreshFightPanel())
  // While requests still reach the server: afterwards nothing goes out for a player who has left.
  panel.disposeArr.push(on('dispose_game', panel.onDisposeGame, panel, beforeSessionEnds))
  // A function rather than a value, so whoever asks gets the type as it is at that time.
  panel.on('fight_type', () => panel._fightType)
  panel.on('get_my_fight_id', () => panel._myId)
}

/**
 * Read only when hearFromStart runs, so it may stand below it, as long as nobody calls that
 * function while this module is still loading.
 */
const beforeSessionEnds = 2000

export function hearFight(panel: FightPanel): void {
  hear(panel, whenReady)
  // The arrow keeps the event's values away from onTick.
  panel.on('user_patrolTimes_change', () => panel.onTick())
  panel.on('get_my_cur_target', () => panel._myTarget)
  panel.on('fight_is_replaying', () => panel._delegate.isReplay())
  if (panel._delegate.inspireType()) panel.on('fight_inspore', panel.fightInspire, panel)
  // In a guild boss scene the start and end of these skills go unheard by the panel.
  if (panel._fightType !== FightType.guildBoss) hear(panel, skills)
  cache.onChange('Token.getList', panel.refreshMy, panel, panel.disposeArr)
  cache.onChange('ArmSkin.getList', panel.onUpDateWearHandler, panel, panel.disposeArr)
}

/** The line to the scene's server, and the time that the app spends in the background. */
export function hearSocket(panel: FightPanel): void {
  const { _delegate: delegate, _fightType: type } = panel
  // The delegate names its own socket events, which is why the name is typed as a plain string
  // here.
  panel.on<string>(delegate.socketCloseEvt(), () => panel.socketClose())
  panel.on<string>(delegate.socketConnectEvt(), () => panel.socketReconnect())
  if (type === FightType.peace || type === FightType.city) {
    panel.on('game_pause', panel.gamePause, panel)
    panel.on('game_resume', panel.gameResume, panel)
  } else if (isNative()) {
    // Other scenes follow only the return of the app, and only on native platforms. The connection
    // is checked at that moment, not when the listener is added; void drops the promise, so
    // nothing waits for the reconnect.
    panel.on('game_resume', () => {
      if (getSocket().connected) void panel.socketReconnect()
    })
  }
}

export function hearMap(panel: FightPanel): void {
  panel.on('mission_cross_change', panel.onMissionCrossChange, panel)
  cache.onChange('User.getInfo', panel.atkModeChange, panel, panel.disposeArr)
  cache.onChange('AwardBuff.getInfo', panel.refreshFightInfo, panel, panel.disposeArr)
}
