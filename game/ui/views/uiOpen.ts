import { isDeveloper } from '../../../framework/runtime/build'
import { isType } from '../../../framework/runtime/hooks'
import { singleton } from '../../../framework/runtime/singleton'
import { newUI } from '../../../framework/ui/setSkin'
import { type Given, UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { registerGlobal } from '../../core/util/registerGlobal'

type ViewClass<T> = new () => T

/** Opens views of which there is only one: a class stands for its one instance, whereas `UI` makes a new one. */
export const UIOpen = {
  openBox<T extends UIComponent>(view: T | ViewClass<T>, ...args: Given<T>): T {
    return UI.openBox<UIComponent>(theOne(view), ...args) as T
  },

  openTopBox<T extends UIComponent>(view: T | ViewClass<T>, ...args: Given<T>): T {
    return UI.openTopBox<UIComponent>(theOne(view), ...args) as T
  },

  showPanel<T extends UIComponent>(view: T | ViewClass<T>, ...args: Given<T>): T {
    return UI.showPanel<UIComponent>(theOne(view), ...args) as T
  },
}

function theOne<T extends UIComponent>(view: T | ViewClass<T>): T {
  return isType(view) ? singleton(view as ViewClass<T>) : view
}

/** On the console, `ui` shows any skin by its name. */
export function installUIOpen(): void {
  if (isDeveloper()) registerGlobal('ui', (skin: string) => UIOpen.openBox(newUI(skin)))
}
