import type { DisplayObject } from '../../../engine/display/displayObject'
import { tr } from '../../../framework/data/locale'
import type { Fighter, HeadPlace, PlayedLog } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { screens } from '../../core/session/screens'
import type { FighterId } from '../../shared/fight'
import { isSweep, playHighStunt } from './bossStunt'
import { ChapterPanel } from './chapterPanel'
import { GuardedHealer } from './guardedHealer'
import { timedBoss } from './timedBoss'

export const tellOfGuard = () => screens.tooltip(tr('main@bts_tip1'))

/** Somebody heals himself behind a guard. */
export abstract class GuardedBossPanel extends ChapterPanel {
  abstract readonly patient: GuardedHealer

  override look(): void {
    this.patient.look()
  }

  override canSelect(id: FighterId): boolean {
    return this.patient.canSelect(id) && super.canSelect(id)
  }

  /** Behind his guard, who has to fall first. */
  override findHideout(): DisplayObject | undefined {
    return this.patient.guardHead?.clickComp
  }

  override getBossPos(role: Fighter): HeadPlace {
    return this.patient.placeOf(role, super.getBossPos(role))
  }
}

/** A machine of wood stands before the king of herbs. */
export class ChapterPanel37 extends GuardedBossPanel {
  readonly patient = new GuardedHealer(this, 367, 372)

  override actAttackItem(log: PlayedLog, delay: number): void {
    if (isSweep(this, log)) playHighStunt(this, log, delay, 'ShenLongJiaAOE')
    else super.actAttackItem(log, delay)
  }
}

/** A snake keeps the elixir, and who drinks of it. */
export class ChapterPanel43 extends GuardedBossPanel {
  readonly patient = new GuardedHealer(this, 428, 433, tellOfGuard)

  override addBoss(role: Fighter): FightHeadBase | undefined {
    return timedBoss(this, role)
  }
}
