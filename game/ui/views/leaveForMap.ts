import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { isInPeaceScene, openScene } from '../../core/fight/fightScene'
import { ModuleBehavior } from './moduleBehavior'

/** Panels of the bottom menu, from one of which the player may go to the next. */
const panels = new Set(['equip', 'skill', 'arm'])
const map = 'world'

/** What he looked at before the first of them. */
let origin = map
function noteOrigin(): void {
  const module = ModuleBehavior.getCurModule()
  if (!panels.has(module)) origin = module
}
on('cur_module_change', noteOrigin)
// This comes with the first panel that is opened.
noteOrigin()

/** Closes a panel of the bottom menu: back to the map it was opened from, or to the fight that goes on behind it. */
export function leaveForMap(panel: UIComponent): void {
  const isFromMap = origin === map
  UI.remove(panel)
  if (!isFromMap && openScene() && !isInPeaceScene()) put('unselect_menu_enter_fight', true)
  else put('goto_module', map, true)
}
