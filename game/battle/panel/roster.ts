/*
 * Lays out the heads of a fight again whenever its fighters change. onTick first chooses the
 * people and the crowd, then takes all heads out of the panel's two lists into a map by id, and
 * lets both layouts draw from that map. Heads found there are kept and walk to their new place,
 * missing ones are created, and whatever is left in the map is recycled. The counts and the guild
 * id that the choice stores on the panel are read again by later steps, so the order of calls
 * matters.
 */
import { tween } from '../../../engine/time/tween'
import { dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { getEnemyIds } from '../../core/player/relations'
import { type FighterId, FightType, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter, HeadPlace } from '../fighter'
import { FightHeadBase } from '../heads/fightHeadBase'
import { FightHeadFull } from '../heads/full'
import { peopleSlots } from '../roster/slots'
import type { FightPanel } from './fightPanel'
import { markOwners } from './owners'

/** Changes that come together are laid out together. */
const pauseMs = 50
/**
 * Longer than the pause, so several layouts can fall into one motion; moveTo must not start it
 * anew each time.
 */
const moveMs = 200

export function onTick(panel: FightPanel, force: boolean): boolean {
  const { _data, _taskDelegate: quests } = panel
  // Whoever just leaves is seen leaving first.
  if (!panel._isReady || !panel._hasInitView || !_data?.ps || panel._escapeTickList.length) return false
  if (!force && isTooSoon(panel)) return false
  // Checked after the pause has been taken, and nothing is noted down here: whoever shows the
  // panel again has to call for a layout.
  if (!panel.visible) return false
  panel.resetTickCache()
  // Must be known before the choice, which reserves places for this guild only if the id is above
  // 0.
  panel._curGuildId = panel.myGuildId()
  quests?.onTickStart()
  const { perched, row, first } = choosePeople(panel)
  // playerShowList reads the counts choosePeople has just stored, so it can't run earlier. The
  // perched go first and take the first places of the crowd.
  const crowd = [...perched, ...panel.playerShowList()]
  const former = takeHeads(panel)
  const next = layOutPeople(panel, row, first, former)
  layOutCrowd(panel, crowd, next, former)
  panel.resetTickCache2()
  // Both layouts delete from the map what they use; only heads without a fighter remain.
  panel.onTick_recycleMPHeads([...former.values()])
  markOwners(panel)
  panel.afterTick()
  panel.fightInfoChange(null)
  quests?.onTickEnd()
  panel.updateBossHp()
  panel.updateCrossThreadTimeSpot()
  return true
}

/** Whoever comes too soon is heard once the pause is over, all of them by one layout. */
function isTooSoon(panel: FightPanel): boolean {
  // Calls at 0, 10 and 30 ms give two layouts: the first at once, the other two together at 50 ms.
  if (panel._lock) {
    panel._lockNum++
    return true
  }
  const goOn = () => {
    // Released before onTick is called, or that very call would count as too soon. It then opens a
    // pause of its own.
    panel._lock = null
    if (!panel._lockNum) return
    panel._lockNum = 0
    panel.onTick()
  }
  panel._lock = setTimeout(goOn, null, pauseMs)
  return false
}

export function afterTick(panel: FightPanel): void {
  panel.refreshFightInfo()
  panel.statusChange()
  panel.guildMvChange()
  panel._btnView?.refreshView()
  panel.userListChange()
}

export function onEscapeTick(panel: FightPanel): void {
  // Has to be emptied first, since onTick gives up while anything is in this list.
  panel._escapeTickList = dispose(panel._escapeTickList)
  panel.onTick()
}

export function userListChange(panel: FightPanel): void {
  if (panel._isSelectShow)
    panel._fighterSelect?.refreshView(panel, panel._data, panel._myId, panel._fightType)
}

// People

const persons: readonly Kind[] = [Kind.CommonNpc, Kind.Npc, Kind.Monster_Npc, Kind.ROLE_PATROL_NPC]
export const isNPC = (type: Kind): boolean => persons.includes(type)

export function getNPCShowList({ _data, _taskDelegate: quests }: FightPanel, withTask: boolean): Fighter[] {
  const people = _data.ms.filter(({ type }) => isNPC(type))
  return withTask && quests ? [...quests.getNPCShowList(), ...people] : people
}

export function sortNpc(roles: Fighter[]): Fighter[] {
  // A sort of 0 counts as none. Sort 3 comes before an Npc without one (999), and that one before
  // the other kinds (1000). The array passed in is itself reordered.
  const rank = ({ sort, type }: Fighter) => sort || (type === Kind.Npc ? 999 : 1000)
  return roles.sort((one, other) => rank(one) - rank(other))
}

interface People {
  /** Those who stand among the crowd, before all others. */
  perched: Fighter[]
  row: Fighter[]
  /** The first place of their row; one before it is for the way between the levels. */
  first: number
}

const fortress = 2601

function choosePeople(panel: FightPanel): People {
  const { _fightType: type, _delegate: delegate, _taskDelegate: quests } = panel
  const isIn = delegate.isIn()
  const hasWay = isIn && (type === FightType.group || type === FightType.worldboss)
  // 1 keeps the first place of the row free, 0 lets the people begin there.
  const first = Number(hasWay || type === FightType.guildBattle || delegate.cId === fortress)
  let perched: Fighter[] = []
  let row: Fighter[]
  if (type === FightType.city || (type === FightType.group && isIn)) {
    const people = panel.getNPCShowList(false)
    // Slot 0 is only a probe: what counts is whether the answer is an ordinary place or one of the
    // role's own.
    const isCommon = (role: Fighter) => !!panel.getNPCPos(0, role).normal
    perched = panel.sortNpc([...(quests?.getNPCShowList() ?? []), ...people.filter(isCommon)])
    row = panel.sortNpc(people.filter((role) => !isCommon(role)))
  } else row = panel.getNPCShowList()
  // What the people leave of half the slots, never below 0. Were there 8 slots, a reserved place
  // and two people would leave 4 - 1 - 2 = 1 for guild mates.
  const free = Math.max(0, peopleSlots / 2 - first - row.length)
  panel._npcFreeCount = panel._curGuildId > 0 && delegate.isGuildSplit() ? free : 0
  panel._npcPerchCount = perched.length
  return { perched, row, first }
}

// Places

type Heads = Map<FighterId, FightHeadBase>

function takeHeads(panel: FightPanel): Heads {
  const heads = [...panel.monsterList, ...panel.playerList]
  panel.monsterList = []
  panel.playerList = []
  return new Map(heads.map((head) => [head.id, head]))
}

/**
 * Removing the head is what saves it from being recycled at the end of onTick.
 */
function take(heads: Heads, id: FighterId): FightHeadBase | undefined {
  const head = heads.get(id)
  heads.delete(id)
  return head
}

/** Answers the first place that is left. */
function layOutPeople(panel: FightPanel, row: readonly Fighter[], first: number, former: Heads): number {
  let slot = first
  for (const role of row) {
    const place = panel.getNPCPos(slot, role)
    // A role with a place of its own uses up no slot, so the next one in the row closes up.
    if (place.normal) slot++
    let head = take(former, role.id)
    if (head) {
      head.setUserInfo(role)
      moveTo(head, place)
      panel.monsterList.push(head)
    } else {
      head = panel.addPlayer(role, false)
      // The slot has been counted already, so a role without a head leaves a gap.
      if (!head) continue
      putAt(head, place)
    }
    const rule = panel.getNpcFunName(role)
    if (rule && head.funName !== rule) head.addRedRule(rule)
    panel._taskDelegate?.onNpcListTick(head, role)
  }
  return slot
}

function layOutCrowd(panel: FightPanel, crowd: readonly Fighter[], free: number, former: Heads): void {
  const { _npcFreeCount, _curGuildId, _taskDelegate: quests } = panel
  let slot = 0
  // Call it once for each role, as it moves one of two counters on: mates continue the people's
  // row from its first free slot, the others count from 0. A top boss touches neither.
  const placeOf = (role: Fighter): HeadPlace => {
    if (panel.isTopBoss(role)) return panel.getBossPos(role)
    const isMate = _npcFreeCount > 0 && role.type === Kind.Player && role.guild === _curGuildId
    return isMate && free < peopleSlots ? panel.getNPCPos(free++, role) : panel.getPos(slot++, role)
  }
  for (const role of crowd) {
    const place = placeOf(role)
    const old = take(former, role.id)
    let head: FightHeadBase | null | undefined
    // The old head has left the map by now, so onTick won't recycle it if onSpecialMapFun answers
    // with another.
    if (panel.getIsSpecialMap(role)) head = panel.onSpecialMapFun(old ?? null, role, place)
    else head = old ? keep(panel, old, role, place) : add(panel, role, place)
    if (!head) continue
    quests?.onPlayListTick(head, role)
    // Without the test of uId, a player lacking both ids would match, undefined being equal to
    // undefined.
    head.fightStatus(role.type === Kind.Player && !!role.uId && role.belongId === role.uId)
  }
}

function keep(panel: FightPanel, head: FightHeadBase, role: Fighter, place: HeadPlace): FightHeadBase {
  if (panel.isAlwaysUpdateUserInfo(head)) head.setUserInfo(role)
  head.target = role.target ?? 0
  panel.talkDirChange(head, place)
  moveTo(head, place)
  // In a guide fight everybody but a top boss is listed as a player, whatever his type.
  const isPlayer = panel._delegate.isGuide() ? !panel.isTopBoss(role) : role.type === Kind.Player
  ;(isPlayer ? panel.playerList : panel.monsterList).push(head)
  return head
}

function add(panel: FightPanel, role: Fighter, place: HeadPlace): FightHeadBase | undefined {
  const isPlayer = role.type === Kind.Player
  const head = panel.isTopBoss(role) ? panel.addBoss(role) : panel.addPlayer(role, isPlayer)
  if (!head) return undefined
  putAt(head, place)
  if (isPlayer && panel._delegate.isShowEnemyLogo)
    head.onUpDateEnemyState(getEnemyIds().includes(role.uId ?? 0))
  return head
}

/** At once, for whoever is new. */
export function putAt(head: FightHeadBase, { x, y, scale }: HeadPlace): void {
  Object.assign(head, { x, y })
  if (!scale) return
  if (head instanceof FightHeadFull) scaleFigure(head, scale)
  else {
    head.scaleX = head.scaleY = scale
    // It shrinks under the finger from here on.
    head.touchEffect()
  }
}

function scaleFigure(head: FightHeadFull, scale: number): void {
  // Only the figure inside is scaled, and not before the skin is there; the head itself keeps its
  // scale.
  head.runOnSkinLoad(() => {
    head.cmp_playerhead.scaleX = head.cmp_playerhead.scaleY = scale
  })
}

/** Somebody on his way to this place goes on; other motions of the head have nothing to do with it. */
export function moveTo(head: FightHeadBase, { x, y, scale }: HeadPlace): void {
  const isFigure = head instanceof FightHeadFull
  if (isFigure && scale) scaleFigure(head, scale)
  const isScaled = !!scale && !isFigure
  const isThere = head.x === x && head.y === y && (!isScaled || head.scaleX === scale)
  const goal: Record<string, number> = { x, y, ...(isScaled && { scaleX: scale, scaleY: scale }) }
  // The goal serves as the key, such as "5,252", or "5,60,2,2" with a scale of 2. A layout in the
  // middle of a motion yields the same key and leaves it running; a new goal replaces it, and a
  // head already in place asks for none.
  head.life.held.follow('move', !isThere && Object.values(goal).join(), () => {
    const motion = tween(head).to(goal, moveMs)
    if (isScaled) motion.call(() => head.touchEffect())
    return { dispose: () => motion.stop() }
  })
}

export function onTick_recycleMPHeads(heads: FightHeadBase[]): void {
  for (const head of heads) {
    FightHeadBase.recycle(head)
    head.parent?.removeChild(head)
  }
}
