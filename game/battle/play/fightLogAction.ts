import { setTimeout } from '../../../engine/time/timers'
import { pull, put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { openScene, type SceneOfFight } from '../../core/fight/fightScene'
import { inSession } from '../../core/session/onSessionEnd'
import { getSessionValue } from '../../core/session/sessionValues'
import { isVisibleOnStage } from '../../core/view/layout'
import { type FighterId, FightHeadType } from '../../shared/fight'
import { motion, releaseExp } from '../../ui/rewards/rewardFlight'
import { DamageNumber } from '../effects/damageNumber'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { applyGains, applyHp, tellDeath, tellUnseenDeath } from './applyLog'

/**
 * Lets one blow be seen: when it lands, what it takes, who falls. It lives until its last moment, whatever becomes of the
 * scene meanwhile; so heads are looked for anew at each step, since they may belong to somebody else by then.
 */
export class FightLogAction {
  /** Of this blow, that have landed. */
  protected hits = 0
  private hasFlown = false
  private hasTold = false

  constructor(readonly log: PlayedLog) {}

  execute(_delay = 0): void {}

  /** True when the scene has gone, or was built anew after this blow. */
  sceneChange(): boolean {
    const { sceneId } = this.log
    const isElsewhere =
      !!sceneId &&
      getSessionValue<SceneOfFight | null>('in_fight1')?.sceneId() !== sceneId &&
      openScene()?.sceneId() !== sceneId
    const isGone = isElsewhere || this.isBeforeReentry()
    if (!isGone) return false
    console.log(isElsewhere ? '场景已切换，丢弃战斗日志' : '重连之前的战斗日志，丢弃', sceneId)
    releaseExp()
    return true
  }

  private isBeforeReentry(): boolean {
    const { pushTime } = this.log
    return !!pushTime && pushTime < (getSessionValue<number | undefined>('FightPanel_initTime') ?? 0)
  }

  get atk(): FightHeadBase | null {
    return this.find(this.log.fId)
  }

  get def(): FightHeadBase | null {
    return this.find(this.log.tId)
  }

  get onceMore(): boolean {
    return !!this.log.muiltHt?.length
  }

  /** The scene hands the id back when it is not its own. */
  protected find(id: FighterId | undefined): FightHeadBase | null {
    if (id === undefined) return null
    const head = pull<FightHeadBase | FighterId | null>(FightEvents.get_fight_user, id, this.log.sceneId)
    return typeof head === 'object' ? head : null
  }

  /** After each hit that has landed. */
  afterAtk(): void {
    const { log, atk, def } = this
    const stamp = log.pushTime ?? 0
    this.flyAwards(def)
    if (atk && def?.userType === FightHeadType.Player) atk.targetPlayer()
    if (def && log.maxHp !== undefined) def.maxHp = log.maxHp
    const hit = this.onceMore ? log.muiltHt![this.hits] : log
    if (hit) this.strikeHead(def, { ...hit, dieDelay: log.dieDelay }, stamp)
    applyGains(atk, log, stamp)
    this.hits++
  }

  private strikeHead(
    head: FightHeadBase | null,
    rest: Pick<PlayedLog, 'hp' | 'extHp' | 'dieDelay'>,
    stamp: number,
  ) {
    const { log } = this
    const isFatal = (rest.hp ?? 1) <= 0
    if (head && !applyHp(head, rest, stamp, this.hits > 0)) return
    if (!isFatal || this.hasTold) return
    this.hasTold = true
    if (head) tellDeath(head, log, log.fId)
    else tellUnseenDeath(log.tId, log.sceneId)
  }

  /** What was lost does not fly, and what nobody sees falling is there at once. */
  private flyAwards(from: FightHeadBase | null): void {
    const awards = this.log.awds?.filter(({ num }) => num > 0)
    if (this.hasFlown || !awards?.length) return
    if (from && isVisibleOnStage(from)) {
      this.hasFlown = true
      motion(awards, [], null, from.toGlobal(from.anchorOffsetX, from.anchorOffsetY))
    } else releaseExp()
  }

  /** Nobody was there to strike. */
  atkNotFind(): void {}

  /** What the attacker took from his target, and what he gained beside it. */
  protected showGains(atk: FightHeadBase | null, log: PlayedLog): void {
    if (!atk) return
    const { x, y, parent } = atk
    if (log.rhp) DamageNumber.show({ x, y, data: { ...log, isAtk: 1 } }, parent)
    if (log.ahp) DamageNumber.show({ x, y, data: { ...log, isAtk: 2 }, wait: 300 }, parent)
  }

  /** The scene lets it fly, and tells when it has landed. */
  protected send(
    atk: FightHeadBase | null,
    def: FightHeadBase,
    landed: () => void,
    log = this.log,
    index = 0,
  ): void {
    put(FightEvents.fight_onefight, this.log.sceneId, atk, def, landed, log, index)
  }

  protected later(act: () => void, ms: number): void {
    setTimeout(inSession(act), null, ms)
  }
}
