/*
 * Plays one blow between two fighters in timed steps: a wait, a flight, then the landing, where
 * afterAtk of the base class applies the result. The steps share the inherited `hits`, which picks
 * the entry of a double blow that counts next. Heads are looked up anew at each step, and the
 * scene is checked before the flight and again at the landing.
 */
import type { FighterId } from '../../shared/fight'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { FightLogAction } from './fightLogAction'
import { waitBeforeFlight } from './flight'

const secondHit = 100

/** One fighter strikes another one. */
export class AttackLogAction extends FightLogAction {
  constructor(
    log: PlayedLog,
    private readonly myId: FighterId,
  ) {
    super(log)
  }

  override execute(delay = 0): void {
    const { atk, def } = this
    let wait = delay
    // A delay from the caller replaces the wait for the flight, and the attacker's cooldown is
    // then left untouched.
    if (!delay) {
      if (atk && def) wait = waitBeforeFlight(atk, def)
      this.charge(atk)
    }
    this.later(() => (this.onceMore ? this.realAtk1() : this.realAtk()), wait)
  }

  private charge(atk: FightHeadBase | null): void {
    const { stopAni, cardSkLv = 0, cardEsoId = 0, fId } = this.log
    if (stopAni) atk?.removeCD()
    else if (cardSkLv > 0) atk?.showCD(false)
    else if (!cardEsoId && fId === this.myId) atk?.showCD(true)
  }

  realAtk(): void {
    this.strike(0, 1)
  }

  /** Two hits; without an attacker to be seen they land as one. */
  realAtk1(): void {
    this.hits = 0
    // No second timer here: both hits land in one go, and afterAtk moves `hits` from 0 to 1
    // between them, so both entries are still applied in order.
    if (!this.atk || !this.def) this.strike(0, 2)
    else {
      this.strike(0, 1)
      this.later(() => this.strike(1, 1), secondHit)
    }
  }

  private strike(index: number, hits: number): void {
    if (this.sceneChange()) return
    const { atk, def, log } = this
    // Gains belong to the whole blow, so the second hit does not show them again.
    if (!index) this.showGains(atk, log)
    if (atk && def) {
      atk.shootShake()
      this.send(atk, def, () => this.land(1), log, index)
    } else if (def) {
      // land answers false when the scene has changed meanwhile, and atkNotFind is then skipped.
      this.send(null, def, () => this.land(hits) && this.atkNotFind(), log, index)
    } else {
      console.log('找不到被攻击者', log.tId)
      atk?.shootShake()
      for (let hit = 0; hit < hits; hit++) this.afterAtk()
      this.atkNotFind()
    }
  }

  private land(hits: number): boolean {
    if (this.sceneChange()) return false
    this.def?.hitShake()
    for (let hit = 0; hit < hits; hit++) this.afterAtk()
    return true
  }
}
