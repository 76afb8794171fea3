/*
 * Turns one statistics event into two kinds of record: one for the publisher's analytics and one
 * for its own numbers. Both add what is known at that moment about the player, the server and the
 * login, so early events simply carry fewer fields. `analyticsEvent` also sorts the event into a
 * class by its number and writes the resulting name back into it. A `statisticsRecord` made
 * afterwards from the same event therefore carries that name.
 */
import { getCache } from '../../../framework/data/cache'
import type { StatEvent } from '../../core/report/statReport'
import { getLoginResult } from '../../core/session/loginResult'
import { getSessionValue } from '../../core/session/sessionValues'
import type { UserRecord } from '../../shared/userRecord'
import { SessionManager } from '../session/sessionManager'

/** What the publisher's login told about the device. */
export interface Device {
  deviceSystem?: string
  deviceVersion?: string
  deviceType?: string
}

/** How the publisher's reports call the steps of start-up and login. */
const steps: Record<number, string> = {
  100: '获取登陆地址',
  110: 'sdk初始化',
  120: '登陆前公告',
  121: '登陆前公告获取成功',
  122: '登陆前公告获取失败',
  300: '获取区服列表',
  302: '获取区服列表成功',
  304: '获取区服列表失败',
  310: '进入区服',
  130: 'websocket 初始化',
  312: 'websocket初始化成功',
  314: 'websocket初始化失败',
  201: '商贾世家',
  202: '书香门第',
  203: '平民百姓',
  204: '浪迹天涯',
  205: '一统江湖',
  206: '红颜如云',
  150: '进入身世选择',
  21: '完成身世选择',
  22: '进入捏脸',
  101: '捏脸成功',
  154: '捏脸失败',
  140: '预加载资源结束',
  160: '游戏接口请求成功',
  315: '进入游戏',
  207: '跳过视频',
  208: '随机取名',
  209: '完成取名',
  210: '跳过漫画1',
  211: '跳过高级战斗',
  212: '跳过漫画2',
}

interface EventClass {
  event_type: 0 | 1 | 3
  eventName: string
  name?: string
}

/**
 * Type 110 is a login step named from `steps`, 21 and 22 are such steps despite their low numbers,
 * and 5 becomes the guide step '引导5'. From 10,000 on, an event keeps its own name. A new step from
 * 100 up needs an entry in `steps`, or its name is undefined.
 */
function classOf({ type, name }: StatEvent): EventClass {
  if (type >= 10_000) return { event_type: 3, eventName: 'sys_inter', name }
  return type >= 100 || type === 21 || type === 22
    ? { event_type: 0, eventName: 'client_login_process', name: steps[type] }
    : { event_type: 1, eventName: 'novice_guide', name: `引导${type}` }
}

/** For the publisher's analytics. The event takes the name it got here along to the game's own report. */
export function analyticsEvent(event: StatEvent) {
  const { event_type, eventName, name } = classOf(event)
  if (event_type !== 3) event.name = name
  const login = getLoginResult()
  const player = currentPlayer()
  // The player's own server comes first; the cached one serves until there is player data. The
  // account id below goes the other way round, cache before player.
  const serverId = player?.sId ?? getCache('game_server_id')
  // Spreading undefined or false adds nothing, so unknown values are left out as keys instead of
  // being sent as undefined.
  return {
    eventName,
    eventData: {
      event_time: Date.now(),
      ...(login && { role_source: login.channelId }),
      ...(serverId !== undefined && { server_id: serverId }),
      ...(player && {
        role_name: player.uNa,
        role_level: player.lv,
        role_vip_level: player.vip,
        role_fp: player.fp,
        current_gc: player.gc,
      }),
      '#account_id': getCache('game_user_id') ?? player?.uId,
      ...(login && { '#device_id': login.deviceId }),
      open_id: getSessionValue('accountCreateId'),
      event_type,
      client_event_id: event.type,
      client_event_name: name,
    } as Record<string, unknown>,
  }
}

/** For the publisher's own numbers. */
export function statisticsRecord({ type, name }: StatEvent, device: Device): Record<string, unknown> {
  const player = currentPlayer()
  const serverId = player?.sId ?? getCache('game_server_id')
  const roleId = getCache('game_user_id') ?? player?.uId
  // `device` is spread after the three defaults, so whatever it holds replaces them. An `initTime`
  // of 1,700,000,000 becomes a `createTime` of 1,700,000,000,000. Without a player the level is
  // still sent, as 0.
  return {
    id: type,
    eventName: name,
    deviceSystem: '',
    deviceVersion: '',
    deviceType: '',
    ...device,
    ...(serverId !== undefined && { serverId, serverName: SessionManager.serveName }),
    ...(player && {
      createTime: player.initTime * 1000,
      roleName: player.uNa,
      vip: player.vip,
      remaining: player.gc,
      power: player.fp,
      friendCount: 0,
      gender: player.sex,
    }),
    ...(roleId !== undefined && { roleId }),
    roleLevel: player?.lv ?? 0,
  }
}

function currentPlayer(): UserRecord | undefined {
  // Turns null into undefined, the one form of "no player" that the return type allows.
  return getCache('User.getInfo', 'i') ?? undefined
}
