/*
 * Plays one blow whose log carries a list of parts, one for each target struck. After the delay
 * each part shows its gains, then flies to its target or, with no attacker to be seen, lands at
 * once; both ways end in hurt. A part whose target has no head can only report a death.
 */
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { applyGains, applyHp, tellDeath, tellUnseenDeath } from './applyLog'
import { FightLogAction } from './fightLogAction'

/** One fighter strikes several at once. */
export class GroupAttackLogAction extends FightLogAction {
  override execute(delay = 0): void {
    this.later(() => this.realAtk(), delay)
  }

  realAtk(): void {
    this.atk?.shootShake()
    for (const log of this.log.logs ?? []) this.strike(log)
  }

  private strike(log: PlayedLog): void {
    const { atk } = this
    const def = this.find(log.tId)
    this.showGains(atk, log)
    if (atk && def) {
      this.send(atk, def, () => this.sceneChange() || this.land(log), log)
    } else if (def) {
      this.land(log)
      this.afterAtk()
      this.atkNotFind()
    } else {
      console.log('找不到被攻击者', log.tId)
      if ((log.hp ?? 1) <= 0) tellUnseenDeath(log.tId, this.log.sceneId)
    }
  }

  private land(log: PlayedLog): void {
    const def = this.find(log.tId)
    def?.hitShake()
    this.hurt(def, log)
  }

  /** The part of one target; its stamp is that of the whole blow. */
  protected hurt(def: FightHeadBase | null, log: PlayedLog): void {
    const stamp = log.pushTime ?? this.log.pushTime ?? 0
    // A part that names no health counts as 1 and so kills nobody.
    const isFatal = (log.hp ?? 1) <= 0
    if (def) {
      if (log.maxHp !== undefined) def.maxHp = log.maxHp
      // applyHp goes first: a part it refuses as outdated must not announce a death.
      if (applyHp(def, log, stamp) && isFatal) tellDeath(def, log, this.log.fId)
    } else if (isFatal) tellUnseenDeath(log.tId, this.log.sceneId)
    // Parts of one stamp all get through, since only an older stamp is refused, so the last one
    // landed sets the attacker's health.
    applyGains(this.atk, log, stamp)
  }
}
