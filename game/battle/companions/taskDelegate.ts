import type { DisplayObject } from '../../../engine/display/displayObject'
import type { FighterId } from '../../shared/fight'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from '../panel/fightPanel'

/** Puts what the running quests ask for into the scene: somebody to talk to, something to pick up. */
export class TaskDelegate {
  constructor(
    readonly panel: FightPanel,
    readonly delegate: FightDelegate,
  ) {}

  enter(): void {}
  exit(): void {}
  refreshTask(): void {}

  getNPCShowList(): Fighter[] {
    return []
  }

  playerShowList(): Fighter[] {
    return []
  }

  onTickStart(): void {}
  onTickEnd(): void {}
  onNpcListTick(_head: FightHeadBase, _role: Fighter): void {}
  onPlayListTick(_head: FightHeadBase, _role: Fighter): void {}

  getRedType(_head: FightHeadBase, _role: Fighter): string {
    return ''
  }

  /** True when the tap was meant for a quest. */
  selectTarget(
    _id: FighterId,
    _sceneId: string,
    _role?: Fighter | null,
    _head?: FightHeadBase | null,
  ): boolean {
    return false
  }

  getTaskMonster(_kind: string): FightHeadBase | null {
    return null
  }

  getComp(name: string | DisplayObject): string | DisplayObject {
    return name
  }
}
