import { dispose } from '../../../framework/runtime/disposable'
import { kindOf } from '../../core/fight/fightKinds'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { type FightSnapshot, FightType, SkillKind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'
import { readOwnDeath } from './ownDeath'

/** Takes a new snapshot over; on another level than before with all that an arrival brings. */
export function showScene(panel: FightPanel, snapshot: FightSnapshot, first = true): void {
  const { cId } = panel._delegate
  const hasArrived = panel._level !== cId
  panel._level = cId
  if (hasArrived) {
    panel._mapDisposeArr = dispose(panel._mapDisposeArr)
    panel.updateBossHp(true)
  }
  panel._data = snapshot
  panel.initView(first)
  if (!hasArrived) return
  panel.mapEnterEffect()
  panel._btnView?.switchDone()
}

/** Builds the whole scene anew from what the server says is there. */
export function initView(panel: FightPanel, first: boolean): void {
  const { _data: scene } = panel
  panel._hasInitView = true
  panel.refreshRoomNum()
  mendLists(panel)
  if (first) forgetAutoFight()
  if (panel._fightType === FightType.group) showSects(panel)
  panel._setTime = 0
  panel._bossIds = []
  panel._bossId = []
  panel._myTarget = 0
  // Whoever was just leaving is gone from this snapshot; waiting for him would keep the scene empty.
  panel._escapeTickList = dispose(panel._escapeTickList)
  // What flies out of the fallen was won from those of the former scene.
  panel._overObj.clear()
  panel.recycleAll()
  if (panel._delegate.inspireType()) panel.setInspire(scene.inspire ?? 0)
  if (panel.g_name) panel.g_name.visible = false
  if (scene.atkFloor) {
    const atkFloor = Number.parseInt(String(scene.atkFloor), 10) + 1
    for (const role of scene.ms) if (panel.isTopBoss(role)) role.atkFloor = atkFloor
  }
  panel._myHunt = findHunted(panel)
  panel.refreshBg()
  panel.refreshGrpPos()
  panel._btnView?.initView()
  panel._newPs = panel._meInfo
  panel.onTick(true)
  panel._myHunt = 0
  readOwnDeath(panel, true)
}

function mendLists(panel: FightPanel): void {
  const { _delegate, _fightType, _data: scene } = panel
  for (const list of ['ps', 'ms'] as const) {
    if (scene[list]) continue
    scene[list] = []
    if (list === 'ps' || panel.isNeedMs) void uploadLog(`1没有${list}:${_fightType}.${_delegate.cId}`)
  }
}

/** The server switches it off at every arrival, without a word. */
function forgetAutoFight(): void {
  const sets = getUserField('pvpSets')
  if (sets) sets.auto = 0
}

function showSects({ _delegate, cop_top: top }: FightPanel): void {
  const isOut = _delegate.isOut()
  for (const group of [top?.gp_mymenpai, top?.gp_othermenpai]) if (group) group.visible = isOut
  if (isOut && top?.img_menpai) top.img_menpai.source = `icon_menpai_${_delegate.groupId}_png`
}

function findHunted({ _delegate, _data }: FightPanel): Fighter['id'] {
  const hunted = _delegate.targetId()
  return (hunted && _data.ps.find(({ uId }) => uId === hunted)?.id) || 0
}

/** Clears the heads, and takes the player's own record out of the others'. */
export function recycleAll(panel: FightPanel): void {
  const { _data: scene } = panel
  for (const head of [...panel.playerList, ...panel.monsterList]) FightHeadBase.recycle(head)
  panel.playerList = []
  panel.monsterList = []
  panel.resetTickCache()
  panel.resetTickCache2()
  panel.grp_1.removeChildren()
  panel.autoChange()
  for (const role of scene.ps) completeSkills(role)
  const own = scene.ps.find(({ uId }) => uId === getUserField('uId'))
  if (own) {
    scene.ps = scene.ps.filter((role) => role !== own)
    panel._meInfo = own
    panel._myId = own.id
    showOwnHead(panel, own)
  } else {
    panel._meInfo = {} as Fighter
    panel.userInfoChange()
  }
  panel.filterList()
}

/** Later changes find an entry for each kind. */
export function completeSkills(role: Fighter): void {
  role.skill ??= {}
  for (const kind of [SkillKind.JueXue, SkillKind.MiJi, SkillKind.JueXueDef]) role.skill[kind] ??= {}
}

function showOwnHead(panel: FightPanel, own: Fighter): void {
  const { my, _delegate } = panel
  if (!my) return
  my.isMe = true
  Object.assign(own, skillRights(panel))
  my.sceneId = _delegate.sceneId()
  my.setUserInfo(own)
}

/** What the heads of players may offer here. */
export function skillRights(panel: FightPanel): Pick<Fighter, '_canReborn' | '_canJuexue' | '_canMiJi'> {
  const { _fightType: type, _delegate: delegate } = panel
  const canReborn = panel.canReborn()
  const canRelease = canReborn || (type === FightType.group && !delegate.isIn()) || !!kindOf(type).hasSkills
  return { _canReborn: canReborn, _canJuexue: canRelease, _canMiJi: canRelease }
}
