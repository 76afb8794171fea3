import { Component } from '../../../framework/ui/component'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'

/** Stands among the heads of a scene without being one: what layouts do to heads means nothing here. */
export class HeadOverlayBase extends Component {
  fightStatus(_on: boolean): void {}
  removeEliteBossMv(_update: object): void {}
  showRedType(_kind: string): void {}
  touchEffect(): void {}

  /** For layouts, which place it as they do heads. */
  asHead(): FightHeadBase {
    return this as unknown as FightHeadBase
  }
}
