import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { isInPeaceScene, openScene } from '../../core/fight/fightScene'

/** Closes a panel of the bottom menu: back to the fight that goes on behind it, else to the map. */
export function leaveForMap(panel: UIComponent): void {
  UI.remove(panel)
  if (openScene() && !isInPeaceScene()) put('unselect_menu_enter_fight', true)
  else put('goto_module', 'world', true)
}
