/*
 * Takes a push of blows and handles it in two steps: the records are booked at once, and actions
 * are started that show the result on the heads later. `oneFight` stamps each log and passes it
 * through `actAttackItem` to the entry in `kinds` for its type, which books first and plays only
 * if the panel is ready. After all blows come the redraw, the wait for a boss's result, and the
 * checks for deaths and the scene.
 */
import { put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { fightClock } from '../../core/fight/fightClock'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { disposeNull } from '../../core/view/delays'
import { type FighterId, FightHeadType, FightLogKind, type FightLogPush } from '../../shared/fight'
import { motionPreCheck } from '../../ui/rewards/rewardFlight'
import type { Fighter, PlayedLog } from '../fighter'
import { openAttackedFlash } from '../overlays/attackedFlash'
import { AttackLogAction } from '../play/attackLogAction'
import { GroupAttackLogAction } from '../play/groupAttackLogAction'
import { HealLogAction } from '../play/healLogAction'
import { StuntLogAction } from '../play/stuntLogAction'
import { bookBlow, bookHealing, killerOf } from './books'
import { holdEffects, releaseEffects } from './effectHold'
import type { FightPanel } from './fightPanel'
import { tellWear } from './wear'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Newcomers are shown what comes after their first monster. */
    guide_monster_killed: true
  }
}

/** Recorded blows of one push follow each other; those of a running fight are dealt at once. */
const spacing = { replay: 100, guide: 500 }
/** Keeps the blows of one push in their order. */
const tiny = 0.001

export function oneFight(panel: FightPanel, push: FightLogPush): void {
  const { _data: scene, _delegate: delegate } = panel
  const missing = (['ps', 'ms'] as const).find((list) => !scene?.[list])
  if (missing) {
    void uploadLog(`3没有${missing}:${panel._fightType}.${delegate.cId}`)
    return
  }
  // A push that names no scene is taken as meant for this one.
  if (push.sceneId && push.sceneId !== delegate.sceneId()) return
  // Before the server tells the player's new experience; nothing flies in a scene that is not there yet.
  if (panel._isReady) push.logs.some(({ awds }) => motionPreCheck(awds))
  // Kept from before the booking, to be compared afterwards. If boss 2 falls by this push the
  // lists are [] and [2] and the wait begins; with the next push both are [2] and nothing happens.
  const fallen = fallenBosses(panel)
  push.pushTime ??= fightClock()
  // Runs before the blows are booked, so the killer's portrait shows the hp he had before this
  // push.
  panel.underAttack(push)
  // Blow n starts after n steps: 0, 100, 200 in a replay, 0, 500, 1000 in a guide's replay, and
  // all at 0 in a running fight.
  const step = delegate.isReplay() ? (delegate.isGuide() ? spacing.guide : spacing.replay) : 0
  const isHidden = !!getOption('testHideAttack')
  push.logs.forEach((each, n) => {
    const log = stamp(each, push, n)
    tellWear(panel, log)
    // Booking happens inside this call as well, so hidden attacks change no records either.
    if (!isHidden) panel.actAttackItem(log, n * step)
  })
  panel.onTick()
  if (panel.isBossFight()) {
    tellGuide(panel)
    if (fallenBosses(panel).some((id) => !fallen.includes(id))) awaitResult(panel)
  }
  // Raised only after the booking, so all fighters struck by one push carry the same `lt`.
  panel._tick++
  panel.checkDie()
  panel.checkScene()
}

function stamp(log: FightLogPush['logs'][number], { pushTime = 0, sceneId = '' }: FightLogPush, n: number) {
  // Writes into the log itself. Blows of a push at 5000 get 5000.001, 5000.002 and so on; with
  // equal times the records would take the first hp for a target and ignore the next.
  return Object.assign(log, { pushTime: pushTime + tiny * (n + 1), sceneId }) as PlayedLog
}

const isDown = ({ hp }: Fighter) => (hp ?? 1) <= 0

const fallenBosses = ({ _data }: FightPanel): FighterId[] =>
  _data.ms.filter((role) => role.type === FightHeadType.Boss && isDown(role)).map(({ id }) => id)

function tellGuide(panel: FightPanel): void {
  const has =
    panel._isGuide && panel._data.ms.some((role) => role.type === FightHeadType.Monster && isDown(role))
  if (has) setTimeout(() => put('guide_monster_killed'), null, 600, panel.disposeArr)
}

/** A boss fell: what the player has won by it is told after the result, which comes in a moment or not at all. */
function awaitResult(panel: FightPanel): void {
  // Its end lets the player hear what was held back for it.
  if (panel._lastBox) UI.remove(panel._lastBox)
  holdEffects(panel)
  // Stops the wait for an earlier boss, so that two falls in a row do not give up twice.
  panel.removeLock()
  const giveUp = () => {
    panel._removeLockTick = null
    releaseEffects(panel)
    panel.noPushOver()
  }
  panel._removeLockTick = setTimeout(giveUp, null, panel.lockTime)
}

/**
 * Only stops the timer; effects that are held back stay held until they are released elsewhere.
 * The timer is not in `disposeArr`, so this handle is the way to cancel it.
 */
export function removeLock(panel: FightPanel): void {
  panel._removeLockTick = disposeNull(panel._removeLockTick)
}

// One blow

export function actAttackItem(panel: FightPanel, log: PlayedLog, delay: number): void {
  // A log of a type without an entry is passed over silently.
  kinds[log.t]?.(panel, log, delay)
}

const kinds: { readonly [Kind in FightLogKind]: (panel: FightPanel, log: PlayedLog, delay: number) => void } =
  {
    [FightLogKind.attack](panel, log, delay) {
      // Booked even when the panel is not ready, so the records are right once the heads appear.
      const kills = panel.beforeFight(log)
      if (!panel._isReady) return
      if (kills && getUserField('pvpSets.auto') !== 1) log.stopAni = true
      if (log.isTask && log.tId !== panel._myId) markQuestFight(panel, log)
      new AttackLogAction(log, panel._myId).execute(delay)
    },
    [FightLogKind.group](panel, log, delay) {
      bookGroup(panel, log)
      if (!panel._isReady) return
      new GroupAttackLogAction(log).execute(delay)
      if (!panel._bossIds.includes(log.fId)) threaten(panel, log.fId)
    },
    [FightLogKind.stunt](panel, log, delay) {
      bookGroup(panel, log)
      if (panel._isReady) new StuntLogAction(log, 'JuQing', false).execute(delay)
    },
    [FightLogKind.heal](panel, log) {
      bookHealing(panel, log)
      if (panel._isReady) new HealLogAction(log).execute()
    },
  }

/** A blow on several is one on each of them. */
export function bookGroup(panel: FightPanel, log: PlayedLog): void {
  const { fId, pushTime, sceneId } = log
  // The parts get striker, time and scene from the whole, because `bookBlow` reads striker and
  // time from each log it is given.
  for (const each of log.logs ?? []) panel.beforeFight(Object.assign(each, { fId, pushTime, sceneId }))
}

function markQuestFight(panel: FightPanel, { tId = 0 }: PlayedLog): void {
  const head = panel.getFighter(tId)
  // A player whose `belongId` is his own `uId` is not marked.
  const isBusy = head?.userType === FightHeadType.Player && head.belongId === head.uId
  if (!isBusy) head?.setFight()
}

/** The guards of a sect have a word for those who come to kill. */
function threaten(panel: FightPanel, id: FighterId): void {
  const head = panel.getFighter(id)
  if (head?.userType !== FightHeadType.ROLE_PATROL_NPC) return
  panel._plotDelegate?.plot([{ role: 2, cId: head.cId, desc: 'main@hmyTalk5', dir: 1, time: 2000 }])
}

export function beforeFight(panel: FightPanel, log: PlayedLog): boolean | undefined {
  // Without both lists nothing is booked, and the undefined counts as not killing.
  return panel._data?.ps && panel._data.ms ? bookBlow(panel, log) : undefined
}

// The player is attacked

export function underAttack(panel: FightPanel, push: FightLogPush): void {
  const { _data: scene } = panel
  if (push.allAtkIds) scene.allAtkIds = push.allAtkIds.split(',')
  // A push in which the player does not fall keeps the killer known so far. This stands before the
  // returns below, so it also happens when no attackers are told.
  panel._killer = killerOf(panel, push.logs) ?? panel._killer
  if (push.ua === 1) return
  if (!push.atkIds) {
    panel.clearAtk()
    return
  }
  const attackers = push.atkIds.split(',')
  scene.atkIds = attackers
  // Splitting gives strings, so the head's id is made one as well; the number 9 would not be found
  // among ['9'].
  for (const head of [...panel.playerList, ...panel.monsterList])
    head.setAtk(attackers.includes(String(head.id)))
  openAttackedFlash(panel)
}

// Those without a head

export function dieNoNotice(panel: FightPanel, id: FighterId, sceneId?: string): void {
  const { _data: scene, _delegate: delegate } = panel
  if (!scene?.ps || !scene.ms || (sceneId !== undefined && sceneId !== delegate.sceneId())) return
  // Where nobody can be reborn a player goes by his id alone; one from `ms` goes only if
  // `needRemove` says he stays down.
  if (!panel.canReborn()) scene.ps = scene.ps.filter((role) => role.id !== id)
  scene.ms = scene.ms.filter((role) => role.id !== id || !panel.needRemove(role))
  panel.resetTickCache()
  panel.onTick()
}

export function fightTargetNone(panel: FightPanel, ids: FighterId[]): void {
  for (const id of ids) panel.getFighter(id)?.removeCD()
}

export function isFighting({ _data, _myTarget: target }: FightPanel, type: FightHeadType): boolean {
  // Numbers from 0 down mean no target; an id that is a string goes on to the search.
  if (typeof target === 'number' && target <= 0) return false
  const roles = type === FightHeadType.Player ? _data.ps : _data.ms
  // The type is compared too, because `ms` holds bosses and others beside the monsters.
  return roles.some((role) => role.id === target && role.type === type)
}
