import type { DisplayObject } from '../../../engine/display/displayObject'
import { PropertyEvent } from '../../../engine/events/event'
import { hooks } from '../../../framework/runtime/hooks'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { isVisibleOnStage } from '../../core/view/layout'

type ViewClass = abstract new (...args: any[]) => object

/** Answers since the last change of what is open and shown, by the class asked for and the one looked through. */
const answers = new Map<ViewClass, Map<ViewClass | undefined, boolean>>()

/** Is the view that the player sees on top of this class? Views of `exceptClass` are looked through. */
export function isTopViewOf(type: ViewClass, exceptClass?: ViewClass): boolean {
  let known = answers.get(type)
  if (!known) answers.set(type, (known = new Map()))
  let answer = known.get(exceptClass)
  if (answer === undefined) known.set(exceptClass, (answer = findTopView(exceptClass) instanceof type))
  return answer
}

function findTopView(exceptClass?: ViewClass): UIComponent | undefined {
  const seen = (view: UIComponent) => isVisibleOnStage(view) && !(exceptClass && view instanceof exceptClass)
  for (const kind of [ComponentType.Box, ComponentType.Panel, ComponentType.Scene]) {
    const top = UI.getUIComponentAll<UIComponent>(kind).findLast(seen)
    if (top) return top
  }
  return undefined
}

const forget = () => answers.clear()

const follow = (object: DisplayObject) =>
  object.addEventListener(PropertyEvent.PROPERTY_CHANGE, shownOrHidden)
const unfollow = (object: DisplayObject) =>
  object.removeEventListener(PropertyEvent.PROPERTY_CHANGE, shownOrHidden)

function shownOrHidden({ property }: PropertyEvent): void {
  if (property === 'visible') forget()
}

/** From here on every opening, closing, showing and hiding makes the answers new. */
export function installTopView(): void {
  const { _sceneLayer, _panelLayer, _boxLayer, _topBoxLayer } = UI.instance
  for (const layer of [_sceneLayer, _panelLayer, _boxLayer, _topBoxLayer]) follow(layer)
  hooks.ui.register({
    onAdd(view: UIComponent) {
      forget()
      follow(view)
    },
    onRemove(view: UIComponent) {
      forget()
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
