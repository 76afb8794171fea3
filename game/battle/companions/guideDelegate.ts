import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { FightPanel } from '../panel/fightPanel'

/** Shows a new player around in the first maps. */
export class GuideDelegate {
  constructor(
    readonly panel: FightPanel,
    readonly delegate: FightDelegate,
  ) {}

  init(): void {}
  onVisible(): void {}
  dispose(): void {}
}
