/*
 * Decides what follows when the player picks a fighter, on the scene or in the list. selectTarget
 * runs through local checks in a fixed order; each may drop the choice, tell the reason or start
 * something else, and only what passes them all is asked of the server. A granted choice goes
 * through onSelectTargetCall to setMyTarget, which moves the mark and the top bar. Commands of the
 * list enter by selectWithCmd and take the same way. The shared state is _myTarget, _ownerMap and
 * _selectFighterMap on the panel.
 */
import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { getBlock } from '../../core/net/getBlock'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { escapeMarkup } from '../../core/view/richText'
import { ROBBERIES } from '../../shared/escort'
import { type FighterId, FightType, FightHeadType as Kind } from '../../shared/fight'
import { talkToPatrolBrother } from '../../world/talk/sectMenus'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'
import { hasTopBar } from './hpBars'

/** What the list of fighters asks for. */
export interface ListCommand {
  cmd: 'fight' | 'show' | 'fightOwner' | 'hide' | 'showInfo'
  data?: Fighter
}

/** Whom the player has tapped or picked, as far as it is known. */
interface Choice {
  id: FighterId
  sceneId: string
  role?: Partial<Fighter> | null
  head?: FightHeadBase | null
}

const tell = (key: string, params?: Record<string, unknown>) => screens.tooltip(tr(`main@${key}`, params))

/** The server decides, but what it would refuse in any case is told at once. */
export async function selectTarget(panel: FightPanel, choice: Choice): Promise<void> {
  const { id, sceneId, role, head } = choice
  const { _delegate: delegate } = panel
  if (sceneId !== delegate.sceneId()) return
  // Outside a boss fight nothing can be chosen while _overResList still has entries.
  if (!panel.isBossFight() && panel._overResList.length) return
  if (id === panel._myId) {
    panel.onClickMyHead()
    return
  }
  if (!panel.canSelect(id)) return
  // The task and then the buttons may take the choice over; true from either ends it here.
  if (panel._taskDelegate?.selectTarget(id, sceneId, role as Fighter, head)) return
  if (panel._btnView?.selectTarget(id, sceneId)) return
  if (panel.playerFightScene() && isSpared(panel, choice)) return
  // An unknown hp counts as 1, so a choice without a role, such as id 0 to let go of the target,
  // is not held for dead. The two checks after it show their own tips, and the first that applies
  // ends the matter.
  if ((role?.hp ?? 1) <= 0 || isPeaceful(panel, id) || isBeingPicked(head)) return
  try {
    const reply = await delegate.selectTarget(id as number, true)
    // The player may stand elsewhere by now.
    if (reply && panel.isEnter && sceneId === delegate.sceneId()) panel.onSelectTargetCall(reply, id, head)
  } catch (error) {
    errorHandler(error)
    const isGone = fallen.includes((error as { status?: number } | null)?.status ?? 0)
    // A fall is shown only if the panel is still entered and the fighter still listed; players are
    // searched before monsters.
    const gone = isGone && panel.isEnter && (panel.getPlayer(id) ?? panel.getMonster(id))
    if (gone) panel.fighterDie(gone, null, null)
  }
}

/** Statuses of a target that is not there any more. */
const fallen = [20004, 20006]

/** Some are left alone, or want something else than a fight: then that happens. */
function isSpared(panel: FightPanel, { id, role, sceneId }: Choice): boolean {
  const { _meInfo: own } = panel
  const inQuest = (one?: Partial<Fighter> | null) => !!one?.belongId && one.belongId === one.uId
  const range = panel.atkRange()
  // The player's own quest keeps him from other players only, the quest of the other from any
  // attack on him. The first case that fits tells its tip; without one the kind of the fighter
  // decides, and kinds without an entry in byKind are not spared.
  if (inQuest(own) && panel.isUser(id)) tell('fightDeny1')
  else if (inQuest(role)) tell('fightDeny2')
  else if (range === 0 && panel.isMyCamp(id)) panel.campTip()
  else if (range === 2 && panel.isMyServer(role)) panel.serverTip()
  else return !!role && (byKind[role.type as Kind]?.(panel, role, sceneId) ?? false)
  return true
}

/** True when there is nothing more to ask the server for. */
const byKind: {
  readonly [K in Kind]?: (panel: FightPanel, role: Partial<Fighter>, sceneId: string) => boolean
} = {
  [Kind.PickCrossThread]: claimSeat,
  [Kind.CommonNpc]: isOnlyThere,
  [Kind.Monster_Npc]: isOnlyThere,
  [Kind.Biaoche]: spareCart,
  [Kind.ROLE_PATROL_NPC]: greet,
  // Ends the choice without a word.
  [Kind.No_Attack_Monster]: () => true,
}

/** Whoever sits there has to be fought for it. */
function claimSeat(panel: FightPanel, role: Partial<Fighter>, sceneId: string): boolean {
  // An unknown hp counts as 0 here, unlike in selectTarget, so such a seat is worn out.
  const { hp = 0, owner, holder, timeSpot = 0 } = role
  const find = (uId: number) => panel._data.ps.find((one) => one.uId === uId)
  if (hp <= 0) tell('crossTimeOut')
  else if (owner && timeSpot > serverNow()) {
    // Taken from the head if there is one, else from the snapshot; escaped, since a name may hold
    // characters that the tip would read as markup.
    const name = panel.getPlayerByUID(owner)?.uName ?? find(owner)?.name ?? ''
    tell('pickCrossThreading', { name: escapeMarkup(name) })
  } else if (holder && holder === getUserField('uId')) tell('alreadyCrossThreaded')
  else {
    const sitting = holder && find(holder)
    // If the holder is not in this scene, or there is none, the seat itself is asked for.
    if (!sitting) return false
    // The holder passes through all the checks of a player again, while the true below keeps the
    // seat from being requested too.
    void panel.selectTarget(sitting.id, sceneId, sitting)
  }
  return true
}

function isOnlyThere(panel: FightPanel, { id = 0 }: Partial<Fighter>): boolean {
  // Only a plain false from the buttons counts; without buttons the panel's own rule decides.
  return panel._btnView?.canFightNpc(id) === false || !panel.canFightNpc(id)
}

function spareCart(_panel: FightPanel, { cId }: Partial<Fighter>): boolean {
  // The cId of a cart is compared with a uId, so it holds its owner. The tip about used-up
  // robberies is only a notice: the result is still false and the choice goes on.
  const isOwn = cId === getUserField('uId')
  if (isOwn) tell('fightDeny4')
  else if ((getBlock('Escort.getInfo')?.i?.snatchCount ?? 0) >= ROBBERIES) tell('fightDeny6')
  return isOwn
}

const loud = 1000

/** Brothers of the own sect talk, others send the player away. */
function greet(panel: FightPanel, { cId = 0, group }: Partial<Fighter>): boolean {
  const desc = tr('main@hmyTalk4')
  if (group === getUserField('group')) talkToPatrolBrother(cId)
  else panel._plotDelegate?.plot([{ role: 2, cId, desc, dir: 1, time: 2000 }], loud)
  return true
}

/** Some maps protect all players, some all but those who are somebody's target already. */
function isPeaceful(panel: FightPanel, id: FighterId): boolean {
  const rule = panel._delegate.canFightUser()
  // Monsters and other non-players are not covered by the peace of a map.
  if (rule === 1 || !panel.isUser(id)) return false
  if (rule === 0) {
    tell('peaceMap')
    return true
  }
  // Open are owners of a boss and those in allAtkIds, which holds strings. Under rule 2 on a
  // worldboss map player 11 is refused, but passes once '11' is listed.
  const isOpen = [...panel._ownerMap.values()].includes(id) || panel._data.allAtkIds?.includes(String(id))
  if (panel._fightType !== FightType.worldboss || isOpen) return false
  tell('peaceMap1')
  return true
}

function isBeingPicked(head?: FightHeadBase | null): boolean {
  const { timeSpot } = head?.getUserInfo ?? {}
  // A timeSpot equal to the present second still blocks.
  if (head?.userType !== Kind.PickMonster || !timeSpot || timeSpot < serverNow()) return false
  tell('pickMonsterForbid')
  return true
}

/** Picking something up and talking leave the fight as it is. */
export function onSelectTargetCall(panel: FightPanel, id: FighterId, head?: FightHeadBase | null): void {
  const { PickMonster, CommonNpc } = Kind
  if (head?.userType !== PickMonster && head?.userType !== CommonNpc) panel.setMyTarget(id)
}

export function setMyTarget(panel: FightPanel, id: FighterId): void {
  const { _myTarget: former, _delegate: delegate, my, pro_hp: bar, g_name: group } = panel
  const head = panel.getFighter(id)
  // For the same id the marks stay as they are, and only the bar below is brought up to date.
  if (former !== id) {
    const before = panel.getFighter(former)
    if (before) before.choose = false
    panel._myTarget = id
    if (head) head.choose = true
    if (my) my.target = id
  }
  // The group is hidden when the chosen one has no top bar, but not while the bar is still moving,
  // so that it can run empty in sight.
  const showsBar = delegate.showTopHpBar()
  if (showsBar) panel._bossId = id
  if (showsBar && head && hasTopBar(head)) panel.setHp(head.maxHp, head.hp, 0, head)
  else if (group && !bar?.isChanging) group.visible = false
}

/** Whom the player spares: 0 the own guild, 1 nobody, 2 the own server. */
export function atkRange({ _delegate }: FightPanel): number {
  return getUserField(_delegate.isCross() ? 'pvpSets.crossAtkRange' : 'pvpSets.atkRange')
}

export function clearAtk({ playerList, monsterList }: FightPanel): void {
  for (const head of [...playerList, ...monsterList]) head.setAtk(null)
}

// The list of fighters

export function selectWithCmd(panel: FightPanel, { cmd, data }: ListCommand, sceneId: string): void {
  if (sceneId !== panel._delegate.sceneId()) return
  if (data) commands[cmd]?.(panel, data, sceneId)
  panel.showHideFighters()
}

type Command = (panel: FightPanel, data: Fighter, sceneId: string) => void

/**
 * A command without an entry, such as 'hide', leaves only the call of showHideFighters.
 */
const commands: Partial<Record<ListCommand['cmd'], Command>> = {
  fight(panel, data, sceneId) {
    // One fight with a cart at a time.
    if (data.type === Kind.Biaoche && panel.isFighting(Kind.Biaoche)) {
      tell('fightDeny5')
      return
    }
    pick(panel, data)
    void panel.selectTarget(data.id, sceneId, data)
  },
  show(panel, data, sceneId) {
    // The pick comes first: its tick can give the fighter a head, which is then looked up to
    // bling.
    pick(panel, data)
    panel.getFighter(data.id, sceneId)?.bling()
  },
  fightOwner(panel, data, sceneId) {
    // The map leads from the boss's id to that of his owner. Without an owner the boss himself is
    // chosen; an owner who is not among the players is still asked for, just without his role.
    const id = panel._ownerMap.get(data.id)
    const owner = panel._data.ps.find((role) => role.id === id)
    if (owner) pick(panel, owner)
    if (id) void panel.selectTarget(id, sceneId, owner)
    else void panel.selectTarget(data.id, sceneId, data)
  },
  showInfo: (_panel, { uId }) => void OpenModule.openMyInfo(uId),
}

/** Whoever was picked there has a place among those who show. */
function pick(panel: FightPanel, role: Fighter): void {
  // One pick is kept for each type, so a second monster of the same type replaces the first.
  panel._selectFighterMap[role.type] = role
  panel.onTick()
}
