import type { Point } from '../../../../engine/display/geometry'
import type { PlayedLog } from '../../fighter'
import type { FightHeadBase } from '../../heads/fightHeadBase'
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

  /** Opens a blow of the manual; `done` lets it strike. */
  onHit(
    _atk: FightHeadBase,
    _def: FightHeadBase,
    _onHit: () => void,
    _log: PlayedLog,
    _index: number,
    _pos: Point,
    _pos1: Point,
    _pos2: Point,
    done: () => void,
  ): void {
    done()
  }

  dispose(): void {
    this.miJiEnd()
  }
}
