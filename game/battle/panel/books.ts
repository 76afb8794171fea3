import { put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { getUserField } from '../../core/player/userField'
import { serverNow } from '../../core/time/serverClock'
import { type FighterId, FightHeadType, type FightLog, SkillKind } from '../../shared/fight'
import { setLeaveLock } from '../../world/router/leaveLocks'
import type { Fighter, PlayedLog } from '../fighter'
import type { FightPanel } from './fightPanel'

/** Records know what a blow has done as soon as it is told; heads show it when it lands. */

const skillKinds = [SkillKind.JueXue, SkillKind.MiJi, SkillKind.JueXueDef]
/** The fallen are seen lying there. */
const lies = 2000
/** Seconds in which the player may get up again. */
const rebirth = 10

/** True when it fells its target. */
export function bookBlow(panel: FightPanel, log: PlayedLog): boolean {
  const { fId, tId = 0, pushTime } = log
  // Who falls may be gone before his last blow is told.
  if (fId === panel._myId) panel.setMyTarget(panel.getFighterInfo(tId) ? tId : 0)
  const felled = (log.hp ?? 1) <= 0
  if (felled && tId === panel._myId && panel.isBossFight()) fallMyself(panel, log)
  const atk = panel.getFighterInfo(fId)
  if (atk) {
    atk.target = log.ow || tId
    atk.lt = panel._tick
    for (const gain of [log.rhp, log.ahp]) if (gain) setHp(atk, gain.hp, pushTime, true)
    if ((atk.hp ?? 1) <= 0) endSkills(panel, atk)
  }
  const def = panel.getFighterInfo(tId)
  if (!def) return felled && tId === panel._myId
  def.maxHp = log.maxHp ?? def.maxHp
  def.lt = panel._tick
  setHp(def, log.hp, pushTime)
  def.extHp = log.extHp ?? 0
  if (felled && def.type !== FightHeadType.Monster) def.dieDelay = log.dieDelay = pushTime + lies
  if ((def.hp ?? 1) <= 0) endSkills(panel, def)
  return felled
}

/** The healed one is nobody's target by it. */
export function bookHealing(panel: FightPanel, { tId = 0, hp, extHp, addHp, pushTime }: PlayedLog): void {
  const role = addHp ? panel.getFighterInfo(tId) : undefined
  if (!role) return
  setHp(role, hp, pushTime)
  role.extHp = extHp ?? 0
}

/** The newer blow counts. A life-steal and another gain of one blow are told together. */
function setHp(role: Fighter, hp: number | undefined, time: number, again = false): void {
  const last = role.pushTime ?? 0
  if (hp === undefined || time < last || (time === last && !again)) return
  role.hp = hp
  role.pushTime = time
}

function endSkills(panel: FightPanel, role: Fighter | null): void {
  for (const kind of skillKinds) panel.setSkillProperty(role, kind, 'ts', 0)
  if (role) role.bountyTs = 0
}

function fallMyself(panel: FightPanel, log: PlayedLog): void {
  panel._meDie = log
  panel._data.rebornTime = serverNow() + rebirth
  for (const role of [panel._meInfo, panel.my?.getUserInfo])
    for (const kind of skillKinds) panel.setSkillProperty(role, kind, 'ts', 0)
  const bounty = getUserField('bounty')
  if (bounty) Object.assign(bounty, { expire: 0, map: '' })
  setLeaveLock(0)
  panel.meLockInfo()
  put(FightEvents.fight_juexue_end, 'atk&def')
  put(FightEvents.fight_miji_end)
}

/** Whoever felled the player, as the box shows him; nothing when the player still stands. */
export function killerOf(panel: FightPanel, logs: readonly FightLog[]): Fighter | null {
  const isFatal = ({ tId, hp }: FightLog) => tId === panel._myId && hp === 0
  const last = logs.findLast((log) => (log.t === 1 ? isFatal(log) : log.logs?.some(isFatal)))
  return last ? portrait(panel, last.fId) : null
}

export function portrait(panel: FightPanel, id: FighterId): Fighter | null {
  const role = panel.getFighterInfo(id)
  if (!role) return null
  const { _canReborn, _canJuexue, _canMiJi, buffs, cNpcs, ...killer } = role
  const skill = Object.fromEntries(Object.keys(role.skill ?? {}).map((kind) => [kind, { cd: 0, ts: 0 }]))
  return { ...killer, skill, _canAnger: true }
}
