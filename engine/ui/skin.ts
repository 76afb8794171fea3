import type { DisplayObject } from '../display/displayObject'
import { EventDispatcher } from '../events/eventDispatcher'
import type { Group } from './group'
import type { Layout } from './layouts/layoutBase'
import { propertyChanged } from './propertyChange'
import type { State } from './skinStates'
import type { UIElement } from './uiElement'

export { AddItems, type Override, SetProperty, SetStateProperty, State } from './skinStates'

export type SkinClass = (new () => Skin) & { skinName?: string }

/** A host that lets its skin's state be chosen by hand. */
interface StatefulHost {
  currentState: string
}

/** A built layout. Elements, named by their ids, are members of the skin; the host decides what to do with them. */
export class Skin extends EventDispatcher {
  [part: string]: any
  elements: DisplayObject[] = []
  partNames: string[] = []
  states: State[] = []
  /** Taken over by the host. */
  layout: Layout | null = null
  width = NaN
  height = NaN
  minWidth = 0
  maxWidth = Infinity
  minHeight = 0
  maxHeight = Infinity
  private host: Group | null = null
  private stateName = ''
  private shownState: State | null = null
  private firstState: State | null = null

  /** Bindings begin with it. */
  get hostComponent(): Group | null {
    return this.host
  }
  set hostComponent(value: Group | null) {
    if (value === this.host) return
    this.host = value
    propertyChanged(this, 'hostComponent')
  }

  /** What skin files assign; the same as `elements`. */
  get elementsContent(): DisplayObject[] {
    return this.elements
  }
  set elementsContent(value: DisplayObject[]) {
    this.elements = value
  }

  /** The state shown, or wanted while there is no host. A skinned host is told, so that it does not choose another. */
  get currentState(): string {
    return this.stateName
  }
  set currentState(value: string) {
    if (value === this.stateName) return
    const host = this.host as (Group & Partial<StatefulHost>) | null
    if (host && 'currentState' in host) host.currentState = value
    else this.stateName = value
  }

  hasState(name: string): boolean {
    return this.states.some((state) => state.name === name)
  }

  /**
   * Undoes what the shown state changed and applies another. No name means the state that the skin begins with: the one
   * it names itself, else its first. With a name that it does not know, it stays as it is.
   */
  showState(name: string): void {
    this.firstState ??= this.findState(this.stateName) ?? this.states[0] ?? null
    const next = this.findState(name) ?? ((name && this.shownState) || this.firstState)
    if (next === this.shownState) return
    // Last change first, so that a property changed twice gets back its very first value.
    for (const override of this.shownState?.overrides.toReversed() ?? []) override.remove(this)
    this.shownState = next
    this.stateName = next?.name ?? ''
    for (const override of next?.overrides ?? []) override.apply(this)
  }

  private findState(name: string): State | undefined {
    return this.states.find((state) => state.name === name)
  }
}

/** Where skins and the classes that they name are looked up: the framework puts its class registry here. */
export const skinRegistry = {
  findSkin: (_name: string): SkinClass | undefined => undefined,
  findClass: (_name: string): (new () => any) | undefined => undefined,
  /** Default skin names by control: Button, CheckBox, HScrollBar, HSlider, Panel, TextInput, ProgressBar, … */
  defaults: {} as Record<string, string>,
}

interface Waiting {
  name: string
  element: WeakRef<UIElement>
  arrived: () => void
}

let waiting: Waiting[] = []

/** Calls back when the skin can be found, unless the element is gone by then. */
export function waitForSkin(name: string, element: UIElement, arrived: () => void): void {
  waiting.push({ name, element: new WeakRef(element), arrived })
}

/** Call after new skins were registered: components that waited for their names get them now. */
export function skinsArrived(): void {
  const ready = waiting.filter(({ name }) => skinRegistry.findSkin(name))
  if (!ready.length) return
  waiting = waiting.filter((each) => !ready.includes(each) && each.element.deref())
  for (const { element, arrived } of ready) if (element.deref()) arrived.call(element.deref())
}
