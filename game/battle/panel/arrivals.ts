/*
 * Keeps the fighter lists `ps` and `ms` in step with what the server tells of entries, departures,
 * changes and bosses, and has the panel redraw from them. `userChange` refuses a push without
 * lists or for another scene, then hands it on by its action. When a push adds or removes
 * somebody, the tick cache is reset before the next tick. Departures also clear targets and let
 * the head play its end, while `needRemove` and `filterList` decide which of the fallen stay on
 * the lists.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { uploadLog } from '../../core/report/uploadLog'
import { screens } from '../../core/session/screens'
import {
  type FightAppearPush,
  FightHeadType,
  FightRoleAction,
  type FightRolePush,
  type FightTimerPush,
  FightType,
  isRoleChange,
} from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { offerEntryTip } from '../overlays/entryTips'
import type { FightPanel } from './fightPanel'
import { completeSkills } from './snapshot'
import { tellWornOut } from './throne'

const isElsewhere = ({ _delegate }: FightPanel, { sceneId }: { sceneId?: string }) =>
  sceneId !== _delegate.sceneId()

export function userChange(panel: FightPanel, push: FightRolePush): void {
  const { _data, _fightType, _delegate } = panel
  for (const list of ['ps', 'ms'] as const) {
    if (_data[list]) continue
    void uploadLog(`2没有${list}:${_fightType}.${_delegate.cId}`)
    return
  }
  if (isElsewhere(panel, push)) return
  const role = push.role as Fighter
  if (push.action === FightRoleAction.enter) enter(panel, role, !!push.isGuide)
  else if (push.action === FightRoleAction.leave) leave(panel, push)
  else if (push.action === FightRoleAction.change) change(panel, role)
  // Told even when the entry or departure turned out to be a repeated one, but not for a push from
  // another scene.
  put('invite_user_change')
}

const isHere = ({ _data: { ps, ms } }: FightPanel, id: Fighter['id']) =>
  ps.some((role) => role.id === id) || ms.some((role) => role.id === id)

function enter(panel: FightPanel, role: Fighter, isGuide: boolean): void {
  // A second entry is dropped whole, so an id stands in the lists once and the lookups by id stay
  // unambiguous.
  if (isHere(panel, role.id)) {
    console.log(`进来两次?${role.id}`)
    return
  }
  const { _data, _fightType } = panel
  takeOffFormer(panel, role.id)
  panel.resetTickCache()
  // With `isGuide` a fighter of another type goes among the players too, and is sorted and
  // completed like them.
  if (role.type === FightHeadType.Player || isGuide) {
    completeSkills(role)
    _data.ps = inOrder([..._data.ps, role])
    panel._newPs = role
    // Nobody would see the newcomer in a crowd.
    const { allPlayerCount: places } = panel
    // The length already counts the newcomer. With 6 places, 7 players and 6 of them shown, the
    // redraw may wait; with only 5 shown there is room, and it happens at once.
    if (_data.ps.length > places && panel._curShowPsNum >= places) panel.afterTick()
    else panel.onTick()
  } else {
    _data.ms.push(role)
    panel.onTick()
  }
  if (role.groupTop === 1 && _fightType !== FightType.visitCapital) offerEntryTip(panel._enterTipTime, role)
}

/** Whoever comes back before others have moved up would go on as the one who has left, unseen. */
function takeOffFormer(panel: FightPanel, id: Fighter['id']): void {
  const isOther = (head: FightHeadBase) => head.id !== id
  const former = [...panel.playerList, ...panel.monsterList].filter((head) => !isOther(head))
  if (!former.length) return
  panel.playerList = panel.playerList.filter(isOther)
  panel.monsterList = panel.monsterList.filter(isOther)
  panel.onTick_recycleMPHeads(former)
}

/**
 * Compares ids as numbers, so 9 comes before 10, which text order would turn round. It sorts in
 * place, so callers hand it a fresh array.
 */
const inOrder = (players: Fighter[]) => players.sort((one, other) => Number(one.id) - Number(other.id))

function leave(panel: FightPanel, push: FightRolePush): void {
  const { _data } = panel
  const { id } = push.role
  if (id === undefined || !isHere(panel, id)) {
    console.log(`走了两次?${id}`)
    return
  }
  const isOther = (role: Fighter) => role.id !== id
  panel.resetTickCache()
  _data.ps = inOrder(_data.ps.filter(isOther))
  _data.ms = _data.ms.filter(isOther)
  panel.roleLeave(push)
}

/** The head leaves before everybody's eyes; the others stay where they are meanwhile. */
export function roleLeave(panel: FightPanel, { role }: FightRolePush): void {
  const { _data, _delegate: delegate, playerList, monsterList } = panel
  const { id, uId } = role
  const heads = [...playerList, ...monsterList]
  // Asked before the targets are cleared below; afterwards `_myTarget` would no longer name the
  // one who leaves, and a chased fighter could go with 'leave' instead of 'escape'.
  const isTarget = panel._myTarget === id || heads.some(({ target }) => target === id)
  for (const other of [..._data.ps, ..._data.ms]) if (other.target === id) other.target = 0
  if (panel._myTarget === id) panel.setMyTarget(0)
  if (uId && delegate.targetId() === uId) delegate.targetLose()
  const head = heads.find((one) => one.id === id)
  // Without a head there is nothing to play, and outside a player fight scene the lists are
  // redrawn at once. Otherwise the tick waits for `_dieTime`, so that the head can finish its
  // effect, and the timer is kept in `_escapeTickList`.
  if (!head) panel.afterTick()
  else if (!panel.playerFightScene()) panel.onTick()
  else {
    panel._escapeTickList.push(setTimeout(panel.onEscapeTick, panel, panel._dieTime))
    head.dieEffect(null, 0, isTarget ? 'escape' : 'leave')
  }
}

function change(panel: FightPanel, { id, drop, ...fields }: Fighter): void {
  // Only fields that `isRoleChange` accepts get through; `id` and `drop` are split off beforehand
  // and never overwrite the record.
  const entries = Object.entries(fields).filter(([field]) => isRoleChange(field))
  const changes = Object.fromEntries(entries) as Partial<Fighter>
  const role = panel.getFighterInfo(id)
  if (role) Object.assign(role, changes)
  // The player's own change goes on even when no record was found, since it also concerns his head
  // and the panel.
  if (id === panel._myId) changeOwn(panel, changes, !!drop)
  else if (role) {
    const head = panel.getFighter(id)
    if (head) {
      tellWornOut(head, changes)
      head.userInfoChange(changes)
    }
    panel.onTick()
  } else console.log('场景没这个人')
}

function changeOwn(panel: FightPanel, changes: Partial<Fighter>, drop: boolean): void {
  const { my } = panel
  const worn = my?.getUserInfo?.fashion?.[2]
  // The hint needs all three: the push says something dropped, the head still has a fashion at
  // index 2, and the change brings 0 there. A change that has no fashion in it stays silent.
  if (drop && worn && changes.fashion?.[2] === 0) {
    const row = getConfig('fashion_json', worn)
    if (row) screens.tooltip(tr('main@fduAlert2', { 0: tr(`main@grade${row.grade}`), 1: tr(row.name) }))
  }
  my?.userInfoChange(changes)
  if (changes.name) panel.userInfoChange()
  if (drop && changes.armSkin?.id === 0) screens.tooltip(tr('main@autoUnWArmSkin'))
}

export function bossAppear(panel: FightPanel, push: FightAppearPush): void {
  if (isElsewhere(panel, push) || !panel.isBossFight()) return
  if (panel._delegate.inspireType()) panel.setInspire(0)
  if (!panel._data.ms) return
  panel.resetTickCache()
  panel._data.ms.push(...push.ms)
  panel.onTick()
}

export function onFightDataChange(panel: FightPanel, push: FightTimerPush): void {
  if (isElsewhere(panel, push)) return
  panel._data.timer = push.timer
  panel.onTick()
}

/** True for a fallen one who does not come back. The crowd of a map always does. */
export function needRemove({ _fightType }: FightPanel, role: Fighter): boolean {
  // A missing hp counts as 1, so somebody without the field is taken to stand. In a worldboss
  // fight a Monster with hp 0, no `connect` and no `belongId` stays; with a `belongId` and no
  // `nextTime` it goes.
  const { hp = 1, nextTime, type, connect, belongId } = role
  const isCrowd = type === FightHeadType.Monster && !connect && !belongId
  return hp <= 0 && !nextTime && !(_fightType === FightType.worldboss && isCrowd)
}

/** Whoever has fallen for good before the player came is not shown at all. */
export function filterList(panel: FightPanel): void {
  const { _data } = panel
  // A CommonNpc stays even at hp 0. Players are sifted only where nobody can be reborn, and then
  // by hp alone.
  _data.ms = _data.ms.filter((role) => role.type === FightHeadType.CommonNpc || !panel.needRemove(role))
  if (!panel.canReborn()) _data.ps = _data.ps.filter(({ hp = 1 }) => hp > 0)
}
