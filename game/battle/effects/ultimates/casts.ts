import { playSound } from '../../../core/audio/sounds'
import { getJueXueMovie, getJueXueSound } from '../../../models/newWuxue/jueXueRules'
import { UniqueSkillEffect } from './uniqueSkillEffect'

/** All great blows land so long after they began. */
const landing = 500

/** It strikes from below, at once. */
export class UniqueSkillShot extends UniqueSkillEffect {
  override prepare(): void {
    this.strikeTarget(getJueXueMovie('shoot', 1, this.cardSkLv))
    playSound(getJueXueSound('shoot'))
    this.after(landing, () => this.prepareDone())
  }
}

/** The fighter gathers, then it strikes. */
export class UniqueSkillDelayedShot extends UniqueSkillEffect {
  override prepare(): void {
    this.showCaster(getJueXueMovie('show', 6, this.cardSkLv))
    this.after(300, () => this.delayShoot())
    this.after(landing, () => this.prepareDone())
  }

  delayShoot(): void {
    this.strikeTarget(getJueXueMovie('shoot', 6, this.cardSkLv), 100)
    playSound(getJueXueSound('shoot'))
  }
}

/** The fighter gathers; what he throws is a bullet of the scene. */
export abstract class UniqueSkillCast extends UniqueSkillEffect {
  protected abstract readonly sect: number
  costTime = 0

  override prepare(): void {
    this.showCaster(getJueXueMovie('show', this.sect, this.cardSkLv))
    this.costTime = 200
    this.after(landing - this.costTime, () => this.prepareDone())
  }
}

export class UniqueSkillCast4 extends UniqueSkillCast {
  protected readonly sect = 4
}

export class UniqueSkillCast5 extends UniqueSkillCast {
  protected readonly sect = 5
}
