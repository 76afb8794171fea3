import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { isReply, socketRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { getGroupMissionId } from '../../core/scenes/sects'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import type { ActivityRecord } from '../../shared/userRecord'
import { warTimes } from '../../shared/world/sectWar'
import { standingIn } from '../delegates/standingIn'

/** The large events of the own server and of several together, by their names in the schedule. */
export const ScheduledEventType = {
  GroupWar: 'groupWar',
  visitCapital: 'visitCapital',
  crossVisitCapital: 'crossVisitCapital',
  crossGuildBattle: 'crossGuildBattle',
  crossArena: 'crossArena',
  bloodyBattle: 'bloodyBattle',
  crossToken: 'crossToken',
  heroLand: 'heroLand',
  tomb: 'tomb',
  crossTomb: 'crossTomb',
} as const
type EventName = (typeof ScheduledEventType)[keyof typeof ScheduledEventType]

/** The war of the sects, for which times are told ahead. */
interface GroupWar {
  st: number
  et: number
  /** When the schedule is asked for next. */
  ext?: number
  /** By sect. */
  msInfo?: Record<string, { status?: number; owner?: unknown; ms?: unknown }>
}

export type EventSchedule = Partial<Record<Exclude<EventName, 'groupWar'>, ActivityRecord>> & {
  groupWar?: GroupWar
}

const retryMs = 60_000

let schedule: EventSchedule | undefined
/** Nothing before the first answer: who comes in the middle of a war has not seen it begin. */
let wasAtWar: boolean | undefined
let nextFetch: Disposable | undefined
let isOverdue = false

onSessionEnd(() => {
  schedule = wasAtWar = undefined
  isOverdue = false
  nextFetch?.dispose()
})

on('next_day_change', refresh)
on('get_event_info', refresh)
on('socket_connected', () => isOverdue && refresh())

/** Fails when the server refuses. */
export async function getEventInfo(force = false): Promise<EventSchedule> {
  if (schedule && !force) return schedule
  const reply = await socketRequest('gw.b')
  if (!isReply(reply)) throw reply
  isOverdue = false
  schedule = reply.i
  followWar(schedule.groupWar)
  put('event_info_change')
  return schedule
}

/** One lost answer must not end the chain: without the next one the war would never begin for this player. */
async function refresh(): Promise<void> {
  try {
    await getEventInfo(true)
  } catch {
    isOverdue = true
    nextFetch?.dispose()
    nextFetch = setTimeout(refresh, null, retryMs)
  }
}

function followWar(war: GroupWar | undefined): void {
  nextFetch?.dispose()
  if (!war) return
  const now = serverNow()
  const isAtWar = war.st <= now && now < war.et
  const before = wasAtWar
  wasAtWar = isAtWar
  if (before && !isAtWar) put('group_war_close')
  if (before === false && isAtWar) {
    put('group_war_start')
    laterAfterReward('groupWar', () => wasAtWar && wantsDetail() && OpenModule.openGroupWar('detail'))
  }
  const ahead = [war.st + warTimes.detail, war.st].find((edge) => now < edge)
  war.ext = isAtWar ? war.et : (ahead ?? war.st + warTimes.challenge)
  const wait = war.ext * 1000 - serverNow(false)
  // A second late, so that the server has turned the page too.
  if (wait > 0) nextFetch = setTimeout(refresh, null, wait + 1000)
}

/** Who has no sect is not asked for, and who stands before his own gate sees for himself. */
function wantsDetail(): boolean {
  const scene = standingIn()
  const sect = getUserField('group')
  const isAtHome = scene?.fightType() === FightType.group && scene.groupId === sect && scene.isOut()
  const isOpen = FunUnlockManager.i.isOpen(FunKey.groupEvent)
  return !!sect && isOpen && isGroupEventRemind() && !isAtHome && !screens.isOpen('GuideClickView')
}

/** How the war stands for some sects, or for all. */
export function reqGroupMissions(sects: number | string | readonly number[] = [1, 2, 3, 4, 5, 6]) {
  const ids = typeof sects === 'object' ? sects : [Number(sects)]
  return socketRequest('m.e', { mId: ids.map((sect) => getGroupMissionId(sect, false)) })
}

export function getGroupWarInfo(): GroupWar | null {
  return schedule?.groupWar ?? null
}

const placeOfWar = (id: number | string) => schedule?.groupWar?.msInfo?.[id]

export const getGroupWarMissionStatus = (id: number | string): number => placeOfWar(id)?.status ?? 0
export const getGroupWarMissionOwner = (id: number | string): unknown => placeOfWar(id)?.owner ?? null
export const getGroupWarMissionMs = (id: number | string): unknown => placeOfWar(id)?.ms ?? 0

const warTime = (from: number) => (schedule?.groupWar ? schedule.groupWar.st + from : 0)

/** From when on the coming war is announced, can be looked at, and its boss can be attacked. */
export const getGroupWarNoticeTime = (): number => warTime(warTimes.notice)
export const getGroupWarDetailTime = (): number => warTime(warTimes.detail)
export const getGroupWarChallengeTime = (): number => warTime(warTimes.challenge)

export function isGroupWarNotice(): boolean {
  const war = getGroupWarInfo()
  const now = serverNow()
  return !!war && getGroupWarNoticeTime() <= now && now <= war.st
}

const remindKey = 'group_event_remind'

export function setGroupEventRemind(isOn: boolean): void {
  setGameSetValue(remindKey, isOn ? 1 : 2)
}

export function isGroupEventRemind(): boolean {
  return getGameSetValue(remindKey, 1) === 1
}
