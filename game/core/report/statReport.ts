/*
 * Sends game events over two channels: the publisher's own function and the game's statistics.
 * Steps in the funnel set go to both; guide steps, levels and ads go only to the publisher, and
 * clicks only to the statistics. The statistics end in a GET request whose address comes from
 * setStatConfig, so until that is set only the platform's taStat hook is told. Test logins are
 * left out of the statistics but not of the publisher's channel.
 */
import { HttpRequest } from '../../../engine/net/httpRequest'
import { getCache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { httputil } from '../../../framework/net/httputil'
import { appendQuery } from '../../../framework/net/request'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getGameSetValue, setGameSetValue } from '../player/gameSet'
import { getUserField } from '../player/userField'
import { session } from '../session/currentSession'
import { getLoginResult, isTestLogin } from '../session/loginResult'
import { getSessionValue } from '../session/sessionValues'
import { LoginStatEvent as login, moduleNames, SpotStatEvent as spot } from './statEvents'

export interface StatEvent {
  type: number
  name?: string
}

/** Where the login list wants reports to go. */
export interface StatInfo {
  open: number
  jsUrl: string
  appId: string | number
}

let statInfo: StatInfo | undefined

/**
 * Passing undefined takes the settings back: the address is then empty and sendStat stops before
 * its request.
 */
export function setStatConfig(info: StatInfo | undefined): void {
  statInfo = info
}

function isStatOpen(): boolean {
  return statInfo?.open === 1
}

function getStatUrl(): string {
  return statInfo?.jsUrl ?? ''
}

function getStatAppId(): string | number | undefined {
  return statInfo?.appId
}

const funnel = new Set<number>([
  login.serverList,
  login.serverListSuc,
  login.serverListFail,
  login.serverEnter,
  login.websocketInitSuc,
  login.websocketInitFail,
  login.enterBorn,
  login.initRoleSuc,
  login.initRoleFail,
  login.enterGame,
  1101,
])

/** A step of the start-up, the login or the first minutes. */
export function statEvent(event: StatEvent | null | undefined): void {
  if (!event) return
  // The publisher comes first and is told even on a test login, which stops only sendStat.
  if (funnel.has(event.type)) toPublisher(event)
  sendStat(event)
}

const repeated = new Set<number>([spot.joinBanghui, spot.signDay1, spot.signDay2, spot.chat])

/** A guide step or milestone for the publisher; most count once for each role. */
export function spotStat(event: StatEvent, force = false): void {
  const { type } = event
  // force asks for the once-only check and does not push an event past it: a type already marked
  // in the game set is dropped either way.
  if (force || type > spot.firstWuxue || (type < 100 && !repeated.has(type))) {
    const key = `gastrunStat_${type}`
    if (getGameSetValue(key)) return
    setGameSetValue(key, 1)
  }
  toPublisher(event)
}

/** Level, type and name; the publisher's own numbers. */
const levels: [number, number, string?][] = [
  [30, -1, 'LV_30'],
  [40, 91, 'LV_40'],
  [45, 92],
  [60, 93, 'LV_60'],
  [65, 94],
  [70, 95],
  [75, 96],
  [80, 97],
  [90, 98],
  [95, 99],
]

/**
 * A jump over several levels reports each of them: from 39 to 45 sends types 91 and 92. An
 * unchanged level sends nothing, because before must lie below the mark.
 */
export function levelSpotStat(before: number, after: number): void {
  for (const [level, type, name] of levels)
    if (before < level && level <= after) toPublisher(name ? { type, name } : { type })
}

export function adSpotStat(type: number): void {
  toPublisher({ type })
}

/** A tap that leads to a module, or to the mission of that id. */
export function statClick(id: number): void {
  const module = moduleNames.get(id)
  const mission = module ? undefined : getConfig('mission_json', id)
  // A module's name wins over a mission with the same id. The added 10,000 puts missions into kind
  // 3, so mission 501 goes out as 10501.
  if (module) sendStat({ type: id, name: module })
  else if (mission) sendStat({ type: id + 10_000, name: mission.name })
}

function toPublisher(event: StatEvent): void {
  platformPort.getConstant('colletSpot')?.(event)
}

function sendStat(event: StatEvent): void {
  if (isTestLogin()) return
  platformPort.getConstant('taStat')?.(event)
  const url = getStatUrl()
  const kind = kindOf(event.type)
  // Kind 0 needs the open switch to be exactly 1; kinds 1 and 3 need just an address.
  if (!url || (kind === 0 && !isStatOpen())) return
  const query = Object.entries(fieldsOf(event, kind))
    .map(([name, value]) => `${name}=${escapeValue(value)}`)
    .join('&')
  const http = new HttpRequest()
  // Only a leading http: is exchanged, so an address that already begins with https: stays as it
  // is.
  http.open(appendQuery(httputil.getSecurity() ? url.replace(/^http:/i, 'https:') : url, query), 'GET')
  http.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded')
  http.send()
}

function kindOf(type: number): 0 | 1 | 3 {
  // This has to come first, as these types would also pass the test for 100 or more and become
  // kind 0.
  if (type >= 10_000) return 3
  return type >= 100 || type === login.afterBorn || type === login.enterInitRole ? 0 : 1
}

/** The receivers read the fields in this order. */
function fieldsOf({ type, name }: StatEvent, kind: number): Record<string, unknown> {
  const roles = session.current?.serverInfo
  const device = getLoginResult()
  return {
    appId: getStatAppId(),
    eventType: kind,
    eventId: type,
    eventTime: Date.now(),
    isFirstRole: roles && !roles.ul?.length ? 0 : 1,
    resourceV: getOption('resVer'),
    programV: getOption('clientVer'),
    idfv: '',
    roleId: getCache('game_user_id') ?? getUserField('uId'),
    userId: getSessionValue('accountCreateId'),
    ...(name && { eventName: name }),
    ...(device && {
      deviceV: device.osVersion,
      deviceModel: device.device_model,
      deviceSystem: device.os,
      sourceId: device.channelId,
      idfa: device.idfa,
      deviceId: device.deviceId,
    }),
  }
}

/** Only what would cut a value short or change it is escaped; the receivers read everything else as it stands. */
function escapeValue(value: unknown): string {
  // Each match is a single character: "a&b 5%" becomes "a%26b%205%25". Null and undefined turn
  // into empty text, while 0 stays "0".
  return String(value ?? '').replace(/[&=#%+\s]/g, encodeURIComponent)
}
