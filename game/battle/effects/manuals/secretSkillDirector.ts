import type { FightPanel } from '../../panel/fightPanel'

/** Stages the player's own secret manual while it is at work. */
export class SecretSkillDirector {
  constructor(readonly panel: FightPanel) {}

  /** Until when, in server seconds. */
  miJiStart(_end: number): void {}

  miJiEnd(): void {
    this.panel._delegate.setMijiChangeEnable(true)
    this.panel._mijiTypeMap = {}
  }

  dispose(): void {
    this.miJiEnd()
  }
}
