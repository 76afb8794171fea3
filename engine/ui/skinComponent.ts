import type { DisplayObject } from '../display/displayObject'
import { Group } from './group'
import type { Skin, SkinClass } from './skin'

/**
 * A component whose looks come from a skin. A skin whose class exists is built at once on assignment; the name of one
 * that has not been loaded yet is kept, warned about and applied when it arrives. Without a name the theme's default
 * skin of the control is used when its children are first created (first time on the stage, before onAddToStage's
 * followers). Named parts of the skin become members; on a change the old ones go first.
 */
export declare class SkinComponent extends Group {
  skinName: string | SkinClass | Skin | null
  readonly skin: Skin | null
  /** Name under which the theme keeps this control's default skin. */
  protected readonly defaultSkinKey: string
  /** Runs each time a skin is set, after its parts are in place. */
  protected onSkinSet(skin: Skin): void
  protected onPart(name: string, instance: DisplayObject): void
  protected onPartGone(name: string, instance: DisplayObject): void
  enabled: boolean
  /** Set by hand it stays; '' gives the choice back to `getCurrentState`. */
  currentState: string
  protected getCurrentState(): string
  invalidateState(): void
}
