import type { DisplayObject } from '../display/displayObject'
import type { Rect } from '../display/geometry'
import { EventDispatcher } from '../events/eventDispatcher'
import type { SkinComponent } from './skinComponent'

export type SkinClass = (new () => Skin) & { skinName?: string }

/** A built layout. Elements, named by their ids, are members of the skin; the host decides what to do with them. */
export declare class Skin extends EventDispatcher {
  [part: string]: any
  hostComponent: SkinComponent | null
  elements: DisplayObject[]
  partNames: string[]
  states: State[]
  currentState: string
  width: number
  height: number
  minWidth: number
  maxWidth: number
  minHeight: number
  maxHeight: number
  hasState(name: string): boolean
}

export interface Override {
  apply(skin: Skin): void
  remove(skin: Skin): void
}

export declare class State {
  name: string
  overrides: Override[]
  constructor(name: string, overrides?: Override[])
}

/** Placement: 0 first, 1 last, 2 before `relativeTo` (not found: last), 3 after it (not found: first). */
export declare class AddItems implements Override {
  target: string
  property: string
  position: number
  relativeTo: string
  constructor(target: string, property: string, position: number, relativeTo: string)
  apply(skin: Skin): void
  remove(skin: Skin): void
}

export declare class SetProperty implements Override {
  target: string
  name: string
  value: unknown
  constructor(target: string, name: string, value: unknown)
  apply(skin: Skin): void
  remove(skin: Skin): void
}

/** A binding that lives as long as the state. */
export declare class SetStateProperty implements Override {
  constructor(skin: Skin, templates: string[], chainIndex: number[], target: unknown, property: string)
  apply(skin: Skin): void
  remove(skin: Skin): void
}

/** "x,y,w,h" */
export declare function parseScale9Grid(text: string): Rect

/**
 * Where skins and the classes that they name are looked up: the framework puts its class registry here. `waitForSkin`
 * is told once the name can be found.
 */
export declare const skinRegistry: {
  findSkin(name: string): SkinClass | undefined
  findClass(name: string): (new () => any) | undefined
  /** Default skin names by control: Button, CheckBox, HScrollBar, HSlider, Panel, TextInput, ProgressBar, … */
  defaults: Record<string, string>
}
/** Call after new skins were registered: components that waited for their names get them now. */
export declare function skinsArrived(): void
