import { callLater } from '../../../engine/time/frame'
import type { Disposable } from '../../../framework/runtime/disposable'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import type { SwitchName } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'
import { isModuleOff } from '../../core/gates/moduleSwitches'

/** Several views may close with one switch, and say so once. */
const told = new Set<SwitchName>()

/** Closes the view when the server switches its feature off. One that is closed for another reason may stay. */
export const closeOnSwitchOff = (name: SwitchName, view: UIComponent): Disposable =>
  leaveOnSwitchOff(name, () => UI.remove(view))

/** The same for what is only a part of a view. */
export function leaveOnSwitchOff(name: SwitchName, leave: () => unknown): Disposable {
  // An activity hears of its rounds; its module has a switch beside it.
  const own = `${name}Onoff` as SwitchName
  return funOpen.watch(funOpen.has(own) ? own : name, (isOpen) => {
    if (isOpen || !isModuleOff(name)) return
    if (!told.has(name)) tooltipTR('main@kickUserTip')
    told.add(name)
    callLater(() => told.delete(name))
    leave()
  })
}
