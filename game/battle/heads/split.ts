import type { DisplayObject } from '../../../engine/display/displayObject'
import { FightHeadBase } from './fightHeadBase'

/** The layers of a scene that heads spread their parts over, by the members that look them up. */
export type HeadLayer =
  | 'layer_afterHeads'
  | 'layer_contanerAfterHead'
  | 'layer_head'
  | 'layer_preHeads'
  | 'layer_containerAfterLabel'
  | 'layer_label'
  | 'layer_hp'
  | 'layer_myHp'

/** A head whose parts lie among the same parts of all other heads, so that they are drawn together. */
export class FightHeadSplitBase extends FightHeadBase {
  /** Lends another object of the head to a layer of the scene. */
  addComponent(_object: DisplayObject, _layer: HeadLayer, _sort: readonly number[] = [999]): void {}
}

export class FightHeadSplit extends FightHeadSplitBase {}
