/*
 * Decides who stands where in the home of a sect and what head each one gets, between the general
 * fight panel and the panel with the two levels. Roles arrive through addPlayer and addBoss, which
 * may change them before the base makes a head, and the place methods then turn a role or a slot
 * into coordinates. Most answers depend on the level the delegate stands on at that moment. A
 * player with the title of first disciple has no row in the tables, so places and functions are
 * looked up by the row of the disciple he replaces.
 */
import { getConfig } from '../../../framework/data/tables'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightHeadFull } from '../../battle/heads/full'
import { FightPanel } from '../../battle/panel/fightPanel'
import { inRow, roomyPeoplePlace, roomyPlace } from '../../battle/roster/slots'
import { getGroupNpc, NpcPosition } from '../../core/scenes/sects'
import { type FighterId, FightHeadType as Kind } from '../../shared/fight'
import { groupSceneDelegate as delegate } from '../../world/delegates/groupSceneDelegate'
import { getGroupWarChallengeTime } from '../../world/events/eventSchedule'
import type { GroupEventDelegate } from './groupEventDelegate'
import { isHeldByPlayer, positionOf } from './people'

/**
 * Asked anew each time, because the same panel shows both levels and a constant would keep the row
 * of the first one.
 */
const firstRow = () => (delegate.isIn() ? 770 : 500)

/** Those at the gate share one place: one stands before it, the others at its sides, with room for an attacker. */
const guards: readonly [x: number, y: number][] = [
  [-262, 40],
  [262, 40],
  [0, 290],
]

/**
 * Later in this list means later in the crowd. The type admits undefined so that people without a
 * position can be looked up as well.
 */
const ranks: readonly (number | undefined)[] = [NpcPosition.DaShiXiong, NpcPosition.ZhangMen]

/** Who stands where in the home of a sect. */
export class SectCrowd extends FightPanel {
  protected event: GroupEventDelegate | null = null
  /**
   * The id of the head that stands for the first disciple, kept by addPlayer and read by
   * getHeadByPosition.
   */
  private brother: FighterId = 0

  /** The row of the first disciple, also while a player holds the title. */
  protected get brotherId(): number {
    // Without a row the id is 0, which getNPCPos takes for having no place of its own.
    return getGroupNpc(delegate.groupId, NpcPosition.DaShiXiong)?.id ?? 0
  }

  override get maxCount(): number {
    return 2 * inRow
  }

  // Places

  override getPos(slot: number): HeadPlace {
    return roomyPlace(slot, firstRow())
  }

  override getBossPos(role: Fighter): HeadPlace {
    if (role.type !== Kind.GroupDefMonster_Npc) return super.getBossPos(role)
    const all = this._data.ms.filter(({ type }) => type === role.type)
    // The place goes by the order among defenders in the data: the second one stands at 262, 40.
    // Somebody not found there, or a fourth, gets the first place.
    const [x, y] = guards[all.findIndex(({ id }) => id === role.id)] ?? guards[0]!
    return { x, y }
  }

  override getNPCPos(slot: number, role?: Fighter): HeadPlace {
    const livesHere = delegate.isIn() && !!role && [Kind.CommonNpc, Kind.Npc].includes(role.type)
    // For a player cId is no use, since addPlayer has put his uId there; the row of the first
    // disciple leads to the place instead.
    const id = livesHere ? (isHeldByPlayer(role) ? this.brotherId : (role.cId ?? 0)) : 0
    const place = delegate.mission?.bossPosition[id]
    if (id && place) return { x: place[0], y: place[1], scale: place[2], normal: false }
    // Whoever has no fixed place, and everybody outside the gate, lines up by slot.
    return roomyPeoplePlace(slot, firstRow())
  }

  // People

  override getNPCShowList(withTask = true): Fighter[] {
    // filter makes a new array, so the sorting in place leaves the order of the panel's data
    // alone.
    const people = this.sortNpc(this._data.ms.filter(({ type }) => this.isNPC(type)))
    const herald = this.event?.getGroupWarNpc()
    const guests = (withTask && this._taskDelegate?.getNPCShowList()) || []
    return [...guests, ...people, ...(herald ? [herald] : [])]
  }

  /** First disciple and master come last. */
  override sortNpc(roles: Fighter[]): Fighter[] {
    // Others rank 0, the first disciple 1 and the master 2. The sort is stable, so those of equal
    // rank keep their order.
    const rank = (role: Fighter) => ranks.indexOf(positionOf(role)) + 1
    return roles.sort((one, other) => rank(one) - rank(other))
  }

  override createFightHead(role: Fighter): FightHeadBase {
    const isFigure = role.type === Kind.CommonNpc && delegate.isIn()
    return isFigure ? FightHeadBase.create(FightHeadFull) : super.createFightHead(role)
  }

  override addPlayer(role: Fighter, asPlayer = true): FightHeadBase | undefined {
    // Any player among the common people counts as the first disciple, even if his role carries no
    // position.
    const isBrother = positionOf(role) === NpcPosition.DaShiXiong || isHeldByPlayer(role)
    if (delegate.isIn() && role.type === Kind.CommonNpc && isBrother) this.brother = role.id
    // Figures tell players from people of the tables by it.
    if (role.type === Kind.CommonNpc && isHeldByPlayer(role)) role.cId = role.uId
    // Comes last, so that the head is made from the role with its new cId.
    return super.addPlayer(role, asPlayer)
  }

  /** Whoever attacks a sect comes in the guise of its first disciple. */
  override addBoss(role: Fighter): FightHeadBase | undefined {
    if (!this._isReady) return undefined
    const row = role.type === Kind.Boss && getGroupNpc(delegate.groupId, NpcPosition.DaShiXiong)
    // The role itself is changed, not a copy, so the guise and the fade time stay with it after
    // the head is made.
    if (row) Object.assign(role, { icon: row.icon, name: row.name, fadeTime: getGroupWarChallengeTime() })
    return super.addBoss(role)
  }

  /** He belongs to members of the sect only. */
  override setOwner(head: FightHeadBase, owner: Partial<Fighter> | null): void {
    // No owner is not a stranger: null still passes and can clear the owner. In sect 2 an owner of
    // group 3 is ignored for a boss.
    const isStranger = !!owner && owner.group !== delegate.groupId
    if (head.userType !== Kind.Boss || !isStranger) super.setOwner(head, owner)
  }

  override getNpcFunName(role: Fighter): string | null {
    // Works on a copy, because the role has to keep the uId that addPlayer stored as its cId.
    return super.getNpcFunName(isHeldByPlayer(role) ? Object.assign({}, role, { cId: this.brotherId }) : role)
  }

  override getFighterByCId(
    cId: number,
    kind: 'npc' | 'monster' | 'player',
  ): FightHeadBase | null | undefined {
    // A player's head cannot be found by the cId of a table row, so a search for the first
    // disciple goes by position instead.
    const isBrother =
      kind === 'npc' && delegate.isIn() && getConfig('npc_json', cId)?.position === NpcPosition.DaShiXiong
    return isBrother ? this.getHeadByPosition(NpcPosition.DaShiXiong) : super.getFighterByCId(cId, kind)
  }

  getHeadByPosition(position: number): FightHeadBase | undefined {
    // Found by the remembered id, because a player's role need not tell its position; the others
    // are searched by it.
    if (position === NpcPosition.DaShiXiong) return this.getMonster(this.brother)
    return this.monsterList.find(({ getUserInfo: role }) => role && positionOf(role) === position)
  }
}
