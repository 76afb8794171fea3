/*
 * Decides what becomes of a fighter with no health left: his awards, the target, the record in
 * _data and the head on the stage. fighterDie is the entry; it settles what holds for everybody
 * and then takes one path for persons and another for the rest. Records and heads are removed
 * separately, because a head may have to finish its fall while its record is already gone, or may
 * come back to life meanwhile. Whoever changes the records or the head lists must reset the
 * matching tick cache, and a layout through onTick follows where one is due.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { setTimeout } from '../../../framework/runtime/timers'
import { getUserField } from '../../core/player/userField'
import { setDoingTask } from '../../models/quests/doingTask'
import { type FighterId, FightHeadType } from '../../shared/fight'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import type { Fighter, PlayedLog } from '../fighter'
import { FightHeadBase } from '../heads/fightHeadBase'
import { showKillTip } from '../overlays/killTips'
import { rankOf } from '../play/blowLook'
import type { FightPanel } from './fightPanel'

/** A blow has landed, and nothing is left. Several panels hear of it; each knows its own heads. */
export function fighterDie(
  panel: FightPanel,
  head: FightHeadBase,
  log?: PlayedLog | null,
  attacker: FighterId | null = null,
): void {
  const isMine = head === panel.my
  if (!isMine && !panel.playerList.includes(head) && !panel.monsterList.includes(head)) return
  const { id, userType } = head
  const killer = attacker === null ? undefined : panel.getFighterInfo(attacker)
  // Awards start from the head's place on the stage, so they come before the steps below, which
  // may take the head away at once.
  letAwardsFly(panel, head)
  head.dieClear()
  if (isMine) {
    panel.setMyTarget(0)
    panel._ownerInfo = null
    panel.statusChange()
    panel._isPickCrossThreadTip = false
  } else if (userType === FightHeadType.Player && killer?.type === FightHeadType.Player && head.getUserInfo)
    showKillTip({ ...killer }, { ...head.getUserInfo })
  if (panel._bossIds.includes(id)) panel._ownerInfo = null
  if (panel._selectFighterMap[userType as FightHeadType]?.id === id)
    delete panel._selectFighterMap[userType as FightHeadType]
  if (id === panel._myTarget) dropTarget(panel, head, log?.pushTime ?? 0)
  // In a guide, fighters with an id from 10 up fall like players whatever their type: 12 does, 9
  // does not.
  const isPerson = userType === FightHeadType.Player || (panel._delegate.isGuide() && Number(id) >= 10)
  // Persons never ask for a layout here, since otherFell arranges its own. For the others a
  // missing attacker becomes 0.
  const isDue = isPerson ? personFell(panel, head, killer, log) : monsterFell(panel, head, attacker ?? 0)
  panel.refreshFightInfo()
  panel.statusChange()
  if (isDue) panel.onTick()
}

function letAwardsFly({ _overObj: results }: FightPanel, head: FightHeadBase): void {
  const result = results.get(head.id)
  if (!result || !head.stage) return
  // Taken out before the flight, so a second report of the same death brings nothing. A head that
  // is off the stage leaves its result in the map.
  results.delete(head.id)
  // What was lost does not come flying.
  const won = result.awds?.filter(({ num }) => num > 0)
  CommonRewardPanel.motion(won, [], null, head.toGlobal(head.anchorOffsetX, head.anchorOffsetY))
}

function dropTarget(panel: FightPanel, head: FightHeadBase, pushTime: number): void {
  const hasBar = head.userType === FightHeadType.Boss || head.userType === FightHeadType.Player
  // In a boss fight the bar is emptied for the fallen target before the target is let go.
  if (panel.isBossFight() && hasBar) panel.setHp(head.maxHp, 0, pushTime, head)
  panel.setMyTarget(0)
  void panel.selectTarget(0, panel._delegate.sceneId())
  // Nobody fights for the quest any more, and new players need to be shown the next one.
  if (getUserField('pvpSets.auto') !== 1) setDoingTask(false)
}

// Players

function personFell(
  panel: FightPanel,
  head: FightHeadBase,
  killer: Fighter | undefined,
  log: PlayedLog | null | undefined,
): boolean {
  const fallen = panel.getFighterInfo(head.id)
  if (panel.playerFightScene() && killer && fallen) shoutOver(panel, killer, head.uName, log?.atkType === 1)
  if (head === panel.my) panel.myDie()
  else otherFell(panel, head, killer?.id ?? 0)
  return false
}

const shoutMs = 2000
/** How many lines there are for hunters, and as many again for all others. */
const lines = 5

function shoutOver(panel: FightPanel, { uId }: Fighter, name: string, wasHunted: boolean): void {
  // Rows 1 to 5 are for the hunted and 6 to 10 for others. A random 0.7 gives 1 + 3 = 4, or 9 when
  // nobody was hunted.
  const row = 1 + Math.floor(lines * Math.random()) + (wasHunted ? 0 : lines)
  const text = getConfig<string>('kill_info_json', `${row}.desc`, '')
  if (!uId || !text) return
  // The name is given through a function because a plain replacement string would treat signs such
  // as $& in it as patterns.
  panel.showTalk({ talk: { foreign: tr(text).replace('{name}', () => name) }, uId }, true, shoutMs)
}

function otherFell(panel: FightPanel, head: FightHeadBase, attacker: FighterId): void {
  const { _data, _delegate: delegate, playerList, visible } = panel
  const { id, uId } = head
  if (uId && delegate.targetId() === uId) delegate.targetLose()
  // Without a record there is nothing left to do, so a death told twice does not start a second
  // fall once the record is gone.
  if (!_data.ps.some((role) => role.id === id)) return
  // Whoever may return keeps record and head and just lies there. For the others the record goes
  // now and the head after its fall.
  const returns = panel.canReborn()
  if (!returns) {
    _data.ps = _data.ps.filter((role) => role.id !== id)
    panel.resetTickCache()
  }
  // Loops over a filtered copy, since leave puts a new playerList into the panel.
  for (const one of playerList.filter((each) => each.id === id)) {
    const leave = () => {
      forgetHead(panel, one, false)
      takeAway(one)
    }
    if (visible) fall(panel, one, attacker, returns ? null : leave, !returns)
    else if (!returns) leave()
  }
  // One layout for all who fall in this time.
  if (visible) panel._escapeTickList.push(setTimeout(panel.onEscapeTick, panel, panel._dieTime))
  else panel.onTick()
}

/** Players who cannot return and whose end nobody has told leave the scene in the end. */
export function checkDie(panel: FightPanel): void {
  if (panel.canReborn() || !panel.playerFightScene()) return
  const { _data, _tick } = panel
  // A record without health counts as alive, and one without lt as just heard of. At tick 100 a
  // dead player with lt 94 is dropped, one with 95 is not yet.
  const isForgotten = ({ hp = 1, lt = _tick }: Fighter) => hp <= 0 && lt < _tick - 5
  if (!_data.ps.some(isForgotten)) return
  console.log('人死好久了')
  _data.ps = _data.ps.filter((role) => !isForgotten(role))
  panel.resetTickCache()
}

// All others

/** Whether the scene has to be laid out now. */
function monsterFell(panel: FightPanel, head: FightHeadBase, attacker: FighterId): boolean {
  const { id, userType } = head
  const role = panel._data.ms.find((one) => one.id === id)
  if (role) delete role.buffs
  let isDue = false
  if (panel.isRemoveMsOnDie(id)) {
    // This answer counts only if no head is found below. With a head, the layout is left to
    // delayRemove once the fall is over.
    isDue = !!role && panel.tickNow(role)
    const heads = panel.monsterList.filter((one) => one.id === id)
    for (const one of heads) {
      isDue = false
      if (panel.dieNow(one)) removeFallen(panel, one, attacker, (gone) => panel.delayRemove(id, gone))
    }
    if (!heads.length) panel.delayRemove(id, null)
  } else {
    // The record stays, and its head is brought up to date with it. Ordinary monsters play no fall
    // here; other types do, and are not taken away afterwards.
    panel.waitRecover(id)
    if (userType !== FightHeadType.Monster) fall(panel, head, attacker, null, false)
  }
  if (userType === FightHeadType.Boss) bossFell(panel, head, attacker)
  return isDue
}

function bossFell(panel: FightPanel, boss: FightHeadBase, attacker: FighterId): void {
  if (panel.isBossFight()) {
    panel.setDie()
    panel.setInspire(0)
  }
  const { connect } = boss
  // A missing or zero connect binds nobody; otherwise every fighter without a connect would count
  // as an escort.
  if (!connect) return
  const { _data } = panel
  // With connect 8 on the boss, all others with 8 go too, except further bosses.
  const isEscort = (role: Fighter) => role.connect === connect && role.type !== FightHeadType.Boss
  const escorts = _data.ms.filter((role) => role.id !== boss.id && isEscort(role)).map(({ id }) => id)
  _data.ms = _data.ms.filter(({ id }) => !escorts.includes(id))
  panel.resetTickCache()
  for (const head of panel.monsterList.filter(({ id }) => escorts.includes(id))) {
    // The escort leaves the list at once but stays in view until its fall ends, so no later step
    // takes it for a living head.
    forgetHead(panel, head)
    removeFallen(panel, head, attacker)
  }
}

export function isRemoveMsOnDie({ _data }: FightPanel, id: FighterId): boolean {
  const role = _data.ms.find((one) => one.id === id)
  // No record means nothing to keep. A time to return or health above 0 keeps it, while missing
  // health counts as 0.
  return !role || (!role.nextTime && (role.hp ?? 0) <= 0)
}

/** It lies there until its time to return. */
export function waitRecover(panel: FightPanel, id: FighterId): void {
  const role = panel._data.ms.find((one) => one.id === id)
  if (role) panel.getMonster(id)?.setUserInfo(role)
}

export function delayRemove(
  panel: FightPanel,
  id: FighterId,
  head: FightHeadBase | null,
  isMonster: boolean,
): void {
  const { _data } = panel
  // This can run after a fall, when the scene may already have been left.
  if (!panel.isEnter || !_data?.ms) return
  // The record is judged again, since health may have come back during the fall. It then stays,
  // and the layout below can give it a new head.
  const gone = _data.ms.find((role) => role.id === id && panel.needRemove(role))
  if (gone) _data.ms = _data.ms.filter((role) => role !== gone)
  panel.resetTickCache()
  // Without a head the caller has already cleared it away or there was none, and the layout is the
  // caller's affair.
  if (!head) return
  forgetHead(panel, head, isMonster)
  panel.onTick()
}

export function isBossDead({ _data }: FightPanel, type = FightHeadType.Boss, except?: number): boolean {
  // Here missing health counts as dead, unlike in checkDie. The exception is compared with cId,
  // not with id, and without any scene data the answer is true.
  const isLeft = (role: Fighter) => role.type === type && role.cId !== except && (role.hp ?? 0) > 0
  return !_data?.ms?.some(isLeft)
}

export function getBossHeadList({ monsterList }: FightPanel): FightHeadBase[] {
  return monsterList.filter(({ userType }) => userType === FightHeadType.Boss)
}

// Heads fall and go

type Delays = readonly (readonly { delay: number }[])[]

/** Great strokes take longer, and whoever is struck stands until they end. */
export function getDieEffectDelay(panel: FightPanel, attacker: FighterId): number {
  const { group = 0, pos } = panel.getFighterInfo(attacker) ?? {}
  // The table is read by group, then by rank counted from 1, so rank 2 takes entry 1. An unknown
  // attacker falls back to group 0, and a gap in the table means no delay.
  return getConfig<Delays>('group_position_delay_json')?.[group]?.[rankOf(pos) - 1]?.delay ?? 0
}

function fall(
  panel: FightPanel,
  head: FightHeadBase,
  attacker: FighterId,
  done: (() => void) | null,
  hide: boolean,
): void {
  head.dieEffect(done, panel.getDieEffectDelay(attacker), 'death', hide)
}

/** Behind a menu nobody would see the fall. */
function removeFallen(
  panel: FightPanel,
  head: FightHeadBase,
  attacker: FighterId,
  gone?: (head: FightHeadBase | null) => void,
): void {
  if (panel.visible) {
    const done = () => {
      takeAway(head)
      gone?.(head)
    }
    // Here the head is still in its list when the fall ends, and it is passed on so that
    // delayRemove can forget it. Behind a menu it is forgotten first, and null is passed instead.
    fall(panel, head, attacker, done, true)
  } else {
    forgetHead(panel, head)
    takeAway(head)
    gone?.(null)
  }
}

function takeAway(head: FightHeadBase): void {
  FightHeadBase.recycle(head)
  head.parent?.removeChild(head)
}

function forgetHead(panel: FightPanel, head: FightHeadBase, isMonster = true): void {
  const list = isMonster ? 'monsterList' : 'playerList'
  // A new array replaces the old one, so loops that still run over the old list are not disturbed.
  panel[list] = panel[list].filter((one) => one !== head)
  panel.resetTickCache2()
}
