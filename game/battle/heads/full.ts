import { FightHeadSplitBase } from './split'

/** Somebody who stands there from head to foot. */
export class FightHeadFull extends FightHeadSplitBase {
  constructor(skin = 'FightHeadFullSkin') {
    super('', skin)
  }
}
