import type { DisplayObject } from '../../../engine/display/displayObject'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter, PlayedLog } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightPanel, type Tap } from '../../battle/panel/fightPanel'
import { serverNow } from '../../core/time/serverClock'
import { type FighterId, FightHeadType, type FightSeveralPush } from '../../shared/fight'
import type { PlotLine } from '../../shared/world/rows'

type Words = Partial<PlotLine>

/**
 * A map of the main road with rules of its own. They go by who is there and how he is, never by what was told before: so
 * the same stands there for whoever comes later, or back after a lost connection.
 */
export class ChapterPanel extends FightPanel {
  private nextLook = 0
  private lookAgain: Disposable | null = null

  /** Everybody has been laid out anew. */
  look(): void {}

  override onTick(force = false): boolean {
    const isLaidOut = super.onTick(force)
    if (isLaidOut) this.look()
    return isLaidOut
  }

  /** One of the place has fallen. */
  fell(_cId: number, _type: FightHeadType): void {}

  override fighterDie(head: FightHeadBase, log?: PlayedLog | null, attacker?: FighterId | null): void {
    const { cId, userType } = head
    // It may be in another scene, or somebody else by the end of this.
    const isMine = !!userType && this.monsterList.includes(head)
    super.fighterDie(head, log, attacker)
    if (isMine) this.fell(cId, userType)
  }

  /** A tap on somebody of this place; true when that was all. */
  meet(_head: FightHeadBase): boolean {
    return false
  }

  override async selectTarget(...tap: Tap): Promise<void> {
    const [id = 0, sceneId, , head] = tap
    const met = sceneId === this._delegate.sceneId() && (head ?? this.getFighter(id))
    if (!met || !this.meet(met)) await super.selectTarget(...tap)
  }

  /** Does what can be done at his place, rather than fight him. */
  async actOn(head: FightHeadBase): Promise<void> {
    await super.selectTarget(-1, this._delegate.sceneId(), null, head)
  }

  /** Somebody comes or goes by himself at this server second. */
  layOutAt(end: number): void {
    if (end === this.nextLook) return
    this.lookAgain?.dispose()
    this.nextLook = end
    const layOut = () => {
      this.nextLook = 0
      this.onTick()
    }
    this.lookAgain = end ? setTimeout(layOut, null, Math.max(0, end * 1000 - serverNow(false))) : null
  }

  override onExit(): void {
    this.layOutAt(0)
    super.onExit()
  }

  /** Also what shows on no head may change who has to be there. */
  override onMonsterPropertyChange2(push: FightSeveralPush): boolean {
    return super.onMonsterPropertyChange2(push) || this.onTick()
  }

  get isIn(): boolean {
    return this._delegate.isIn()
  }

  /** Several scenes may stand open; what names none is for any. */
  isMine({ sceneId }: { sceneId?: string }): boolean {
    return !sceneId || sceneId === this._delegate.sceneId()
  }

  // Who is there

  record(cId: number): Fighter | undefined {
    return this._data.ms.find((role) => role.cId === cId)
  }

  get boss(): Fighter | undefined {
    return this._data.ms.find(({ type }) => type === FightHeadType.Boss)
  }

  head(cId: number): FightHeadBase | undefined {
    return this.monsterList.find((head) => head.cId === cId)
  }

  headOf(type: FightHeadType): FightHeadBase | undefined {
    return this.monsterList.find(({ userType }) => userType === type)
  }

  /** Where somebody hides whom the player looks for. */
  findHideout(): DisplayObject | null | undefined {
    return null
  }

  /** Who has to help before the door lets the player in. */
  findHelper(): DisplayObject | null | undefined {
    return null
  }

  // Who says what

  /** A monster speaks; at its right, if nothing else is said. */
  say(cId: number, desc: string, words: Words = {}, priority?: number): void {
    this._plotDelegate?.plot([{ role: 3, cId, desc, dir: 2, ...words }], priority)
  }

  /** One of the people speaks. */
  sayAs(npc: number, desc: string, words: Words = {}, priority?: number, keepsEqual?: boolean): void {
    this._plotDelegate?.plot([{ role: 2, cId: npc, desc, dir: 1, ...words }], priority, keepsEqual)
  }
}

export const isStanding = (role?: Pick<Fighter, 'hp'> | null): boolean => (role?.hp ?? 0) > 0

export const monsterName = (cId: number): string => tr(getConfig('monster_json', cId)?.name ?? '')

/** Somebody of the place whom the server does not know: only the client shows him. */
export function villager(id: FighterId, cId: number, more: Partial<Fighter> = {}): Fighter {
  return { id, type: FightHeadType.CommonNpc, cId, hp: 1, maxHp: 1, sort: 0, ...more }
}

/** Something to be taken up. */
export function thing(id: FighterId, cId: number, more: Partial<Fighter> = {}): Fighter {
  return { id, type: FightHeadType.PickMonster, cId, sort: 0, pickEnable: true, ...more }
}
