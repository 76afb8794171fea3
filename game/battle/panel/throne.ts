import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { setTimeout } from '../../../framework/runtime/timers'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { getServerDate } from '../../core/time/zone'
import { paramNumber, paramText } from '../../core/util/param'
import { disposeNull } from '../../core/view/delays'
import { type FighterId, FightHeadType } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { untilReset } from '../heads/rules/untilReset'
import type { Ownership } from '../roster/ownership'
import type { FightPanel } from './fightPanel'

/**
 * A seat that players of several servers fight for: one takes it over a few seconds and then holds it, for more of what
 * the map gives.
 */

/** What the maps give, by their kind. */
const gifts = ['wuxueMoeney', 'shaQi', 'strengStone', 'medicine', 'breakMat']

/** The hours of the day in which the seat counts, the earlier one first. */
function hoursOfBonus(): [number, number] {
  const [a = 24, b = 24] = paramText('crossThreadPositionRefresh')
    .split('|')
    .map((hour) => Number(hour) || 24)
  return [Math.min(a, b), Math.max(a, b)]
}

const isThrone = (role: Fighter | null) => role?.type === FightHeadType.PickCrossThread

/** The player's seat has nothing more to give: for today, or until its hours come again. */
export function tellWornOut(
  { getUserInfo: seat }: FightHeadBase,
  change: Partial<Fighter>,
  isSoon = false,
): void {
  const isMine = isThrone(seat) && seat?.holder === getUserField('uId')
  if (!isMine || change.hp !== 0 || seat?.hp === 0) return
  const [begin, end] = hoursOfBonus()
  const hour = getServerDate().getHours()
  if ((hour >= begin && hour < end) !== isSoon) return
  const time = untilReset(change.nextTime)
  screens.tooltip(tr(isSoon ? 'main@crossRevice' : 'main@noSeatNaijiu', { time }))
}

export function updateCrossThreadTimeSpot(panel: FightPanel): void {
  const throne = panel._data.ms.find(isThrone)
  if (!throne) return
  if (panel.lbl_seattip) {
    const [time1, time2] = hoursOfBonus()
    const { hp: naijiu = 0, maxHp: totalnaijiu = 0 } = throne
    panel.lbl_seattip.text = tr('main@crossThread', { time1, time2, naijiu, totalnaijiu })
  }
  const head = panel.monsterList.find(({ getUserInfo }) => isThrone(getUserInfo))
  if (!head) return
  const isHeld = !!throne.holder && !!panel.getPlayerByUID(throne.holder)
  if (!isHeld && !throne.owner) panel.setOwner(head, null)
  setPicking(head, !isHeld && !!throne.owner)
  if (isHeld && throne.holder === getUserField('uId')) tellSuccess(panel)
  planTaking(panel, throne)
}

function tellSuccess(panel: FightPanel): void {
  if (panel._isPickCrossThreadTip) return
  panel._isPickCrossThreadTip = true
  const { _delegate: delegate } = panel
  const { drop = 1 } = getConfig('mission_json', delegate.cId) ?? {}
  const num = Math.trunc(100 * paramNumber('crossThreadPosition'))
  screens.tellSuccess(tr('main@pickCrossThreadSuccess', { name: tr(`main@${gifts[drop - 1]}`), num }))
  void panel.selectTarget(0, delegate.sceneId())
  panel.refreshFightInfo()
}

/** The first try at the end of the time may come too early for the server: it is asked again, but not at every layout. */
const againMs = 1000

/** The seat is the player's once he chooses it again at the end of the time. */
function planTaking(panel: FightPanel, { id, timeSpot }: Fighter): void {
  if (!timeSpot) {
    panel.disposeHandlePickCrossThread()
    return
  }
  if (panel._handlePickCrossThread) return
  const left = (timeSpot - serverNow()) * 1000
  if (left > 0) panel._handlePickCrossThread = setTimeout(() => take(panel, id), null, left)
  else take(panel, id)
}

function take(panel: FightPanel, id: FighterId): void {
  panel._handlePickCrossThread = setTimeout(panel.disposeHandlePickCrossThread, panel, againMs)
  const throne = panel._data.ms.find((role) => role.id === id)
  if (throne?.owner === getUserField('uId')) panel._delegate.selectTarget(id as number).catch(() => {})
}

export function disposeHandlePickCrossThread(panel: FightPanel): void {
  panel._handlePickCrossThread = disposeNull(panel._handlePickCrossThread)
}

/** A new seat looks as if somebody took it until it hears otherwise. */
function setPicking(head: FightHeadBase, picking: boolean): void {
  if (head.getUserInfo?.picking !== picking) head.setUserInfo({ picking })
}

type Flag = 'isCrossThreadOwner' | 'isCrossThreadHolder'

/** Each change draws the head anew. */
function setFlag(head: FightHeadBase, flag: Flag, value: boolean): void {
  if (!!head.getUserInfo?.[flag] !== value) head.setUserInfo({ [flag]: value })
}

export function onUpdateIsCorssThreadOwner(head: FightHeadBase | null, owner: FighterId): void {
  if (head?.getUserInfo) setFlag(head, 'isCrossThreadOwner', head.id === owner)
}

export function onUpDateIsCrossThreadHolder(head: FightHeadBase | null, holder: FighterId): void {
  if (head?.getUserInfo) setFlag(head, 'isCrossThreadHolder', head.id === holder)
}

/** Who is not here holds nothing in the eyes of those who are. */
export function markSeat(panel: FightPanel, head: FightHeadBase, role: Fighter, owners: Ownership): void {
  const { records, seatHolder, seatTaker } = owners
  const holder = seatHolder && role.holder ? role.holder : 0
  if ((head.getUserInfo?.holder ?? 0) !== holder) head.setUserInfo({ holder })
  if (holder) head.setHolder(records.get(seatHolder), panel._delegate.cId)
  else panel.setOwner(head, (role.owner && records.get(seatTaker)) || null)
  setPicking(head, !holder && !!role.owner)
}
