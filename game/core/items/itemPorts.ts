import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Disposable } from '../../../framework/runtime/disposable'
import { screens } from '../session/screens'

type Gem = Record<string, any>

/** What items ask of the models and views, which stand above them and put their functions here. */
export const itemPorts = {
  /** Explains a part when it is tapped. Nothing comes back for a part that is explained already. */
  addTapTip: (_target: DisplayObject, _content: string): Disposable | undefined => undefined,
  /** A text that flies up like things just won. */
  showFlyingText: (text: string): void => screens.tooltip(text),
  /** The player could take or make a pill now. */
  isPillDue: (): boolean => false,
  /** A whole treasure of the divine weapon's collection, and not a piece of one. */
  isTreasure: (_itemId: number): boolean => false,
  /** What the item is needed for can be made now. */
  canMakeFrom: (_itemId: number): boolean => false,
  /** A gem's attributes with what the player's masteries add. */
  withMasteries: (gem: Gem): Gem => gem,
}
