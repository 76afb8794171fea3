import type { DisplayObject } from '../../../engine/display/displayObject'
import type { FightPanel } from './fightPanel'

/** What the pointer of a guide asks for by name; a name that means nothing here comes back. */
export function getComp(_panel: FightPanel, name: string | DisplayObject): string | DisplayObject {
  return name
}
