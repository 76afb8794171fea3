import { FightHeadType, type FightSeveralPush } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'
import { readOwnDeath } from './ownDeath'
import { tellWornOut } from './throne'

type Change = Partial<Fighter> & { sceneId?: string }

/** Several scenes may stand open; what names none is for any. */
function isElsewhere({ _delegate: delegate }: FightPanel, sceneId?: string): boolean {
  if (!sceneId || sceneId === delegate.sceneId()) return false
  console.log('不是本场景的战斗数据？？？', sceneId, delegate.sceneId())
  return true
}

/** Heads lose health when a blow lands, records when it is dealt: only what was told of it now shows at once. */
function show(head: FightHeadBase | null | undefined, role: Fighter, { hp }: Partial<Fighter>): void {
  head?.setUserInfo(hp === undefined ? { ...role, hp: head.hp, extHp: head.extHp } : role)
}

export function onPlayerPropertyChange(panel: FightPanel, change: Change, key: 'id' | 'uId'): void {
  const { sceneId, ...fields } = change
  if (!panel._data?.ps || isElsewhere(panel, sceneId)) return
  const role = panel._data.ps.find((one) => one[key] === fields[key])
  if (role) {
    Object.assign(role, fields)
    show(panel.getPlayer(role.id), role, fields)
  } else if (panel._meInfo && fields[key] === panel._meInfo[key]) {
    changeOwn(panel, fields)
    panel.meLockInfo()
  }
}

function changeOwn(panel: FightPanel, fields: Partial<Fighter>): void {
  const { _meInfo, my } = panel
  if (!_meInfo) return
  my?.setUserInfo(Object.assign(_meInfo, fields))
  if (fields.hp !== undefined) readOwnDeath(panel, false)
}

export function onMonsterPropertyChange(panel: FightPanel, { sceneId, ...change }: Change): boolean {
  if (isElsewhere(panel, sceneId)) return false
  const role = panel._data.ms.find(({ id }) => id === change.id)
  let isShown = false
  if (role) {
    forgetLooks(role, change)
    Object.assign(role, change)
    // Who lies there until his return is drawn by his fall.
    if (change.nextTime && change.type !== FightHeadType.PickCrossThread) role.target = 0
    else isShown = redraw(panel, role, change)
  }
  if (isShown || isOfSeat(change)) panel.onTick()
  panel._btnView?.refreshView()
  panel.userListChange()
  return isShown
}

/** Who holds the seat stands in its place: when he gets up, it has no head yet. */
const isOfSeat = ({ holder }: Partial<Fighter>) => holder !== undefined

/** Somebody who turns into another one loses his face with it. */
function forgetLooks(role: Fighter, change: Partial<Fighter>): void {
  if (!role.cId || !change.cId || role.cId === change.cId) return
  if (!change.icon) delete role.icon
  if (!change.cShow) delete role.cShow
}

function redraw(panel: FightPanel, role: Fighter, change: Partial<Fighter>): boolean {
  const head = panel.getMonster(role.id)
  if (head) {
    tellWornOut(head, change, true)
    show(head, role, change)
    panel._taskDelegate?.onPlayListTick(head, role)
  }
  panel.statusChange()
  return !!head
}

export function onMonsterPropertyChange2(panel: FightPanel, { sceneId, change }: FightSeveralPush): boolean {
  if (isElsewhere(panel, sceneId)) return false
  const shown = (change?.role ?? []).filter((fields) => {
    if (fields.id === panel._myId) changeOwn(panel, fields)
    const role = panel._data.ms.find(({ id }) => id === fields.id)
    if (role) Object.assign(role, fields)
    const head = role && panel.getFighter(role.id)
    if (role) show(head, role, fields)
    return !!head
  })
  if (shown.length || change?.role?.some(isOfSeat)) panel.onTick()
  return shown.length > 0
}
