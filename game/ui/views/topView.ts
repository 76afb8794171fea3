import type { DisplayObject } from '../../../engine/display/displayObject'
import { PropertyEvent } from '../../../engine/events/event'
import { hooks } from '../../../framework/runtime/hooks'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { isVisibleOnStage } from '../../core/view/layout'

type ViewClass = abstract new (...args: any[]) => object

/** Since the last change of what is open and shown, by the class looked through. */
const answers = new Map<ViewClass | undefined, UIComponent | undefined>()

/** The view that the player sees on top. Those of `exceptClass` are looked through. */
export function getTopView(exceptClass?: ViewClass): UIComponent | undefined {
  if (!answers.has(exceptClass)) answers.set(exceptClass, findTopView(exceptClass))
  return answers.get(exceptClass)
}

export function isTopViewOf(type: ViewClass, exceptClass?: ViewClass): boolean {
  return getTopView(exceptClass) instanceof type
}

function findTopView(exceptClass?: ViewClass): UIComponent | undefined {
  const seen = (view: UIComponent) => isVisibleOnStage(view) && !(exceptClass && view instanceof exceptClass)
  for (const kind of [ComponentType.Box, ComponentType.Panel, ComponentType.Scene]) {
    const top = UI.getUIComponentAll<UIComponent>(kind).findLast(seen)
    if (top) return top
  }
  return undefined
}

/** For those who act while a view enters, before its opening is told. */
export const forgetTopView = (): void => answers.clear()

const follow = (object: DisplayObject) =>
  object.addEventListener(PropertyEvent.PROPERTY_CHANGE, shownOrHidden)
const unfollow = (object: DisplayObject) =>
  object.removeEventListener(PropertyEvent.PROPERTY_CHANGE, shownOrHidden)

function shownOrHidden({ property }: PropertyEvent): void {
  if (property === 'visible') forgetTopView()
}

/** From here on every opening, closing, showing and hiding makes the answers new. */
export function installTopView(): void {
  const { _sceneLayer, _panelLayer, _boxLayer, _topBoxLayer } = UI.instance
  for (const layer of [_sceneLayer, _panelLayer, _boxLayer, _topBoxLayer]) follow(layer)
  hooks.ui.register({
    onAdd(view: UIComponent) {
      forgetTopView()
      follow(view)
    },
    onRemove(view: UIComponent) {
      forgetTopView()
      unfollow(view)
    },
  })
}

/** Closes the open panels but the one to keep. A fight goes on behind the others. */
export function closeAllPanels(keep?: { name: string } | null, reason?: string): void {
  for (const panel of UI.getUIComponentAll<UIComponent>(ComponentType.Panel)) {
    if (panel.name === 'FightPanel') panel.visible = false
    else if (keep ? panel.name !== keep.name : !(panel.name === 'JinlanPanel' && reason === 'guildboss'))
      UI.remove(panel)
  }
}
