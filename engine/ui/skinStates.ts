import { DisplayContainer } from '../display/displayContainer'
import { DisplayObject } from '../display/displayObject'
import { Binding, type Watcher } from './binding'
import type { Skin } from './skin'

/** One change that a state makes and takes back. */
export interface Override {
  apply(skin: Skin): void
  remove(skin: Skin): void
}

export class State {
  constructor(
    public name: string,
    public overrides: Override[] = [],
  ) {}
}

/** Placement: 0 first, 1 last, 2 before `relativeTo` (not found: last), 3 after it (not found: first). */
export class AddItems implements Override {
  constructor(
    public target: string,
    public property: string,
    public position: number,
    public relativeTo: string,
  ) {}

  apply(skin: Skin): void {
    const element = this.elementIn(skin)
    const container = this.container(skin)
    if (!element || !container) return
    const others = container.children.filter((child) => child !== element)
    container.addChildAt(element, this.indexIn(others, skin))
    // The host's own elements belong to the skin and go with it.
    if (!this.property && !skin.elements.includes(element)) skin.elements.push(element)
  }

  remove(skin: Skin): void {
    const element = this.elementIn(skin)
    if (!element) return
    const container = this.container(skin)
    if (container && element.parent === container) container.removeChild(element)
    if (!this.property && skin.elements.includes(element))
      skin.elements.splice(skin.elements.indexOf(element), 1)
  }

  /** What it adds. */
  elementIn(skin: Skin): DisplayObject | null {
    const element = elementOf(skin, this.target)
    return element instanceof DisplayObject ? element : null
  }

  private container(skin: Skin): DisplayContainer | null {
    if (!this.property) return skin.hostComponent
    const container = elementOf(skin, this.property)
    return container instanceof DisplayContainer ? container : null
  }

  /** Where among the others it comes to stand. */
  indexIn(others: DisplayObject[], skin: Skin): number {
    if (this.position === 0) return 0
    if (this.position === 1) return others.length
    const sibling = others.indexOf(elementOf(skin, this.relativeTo) as DisplayObject)
    if (this.position === 2) return sibling < 0 ? others.length : sibling
    return sibling + 1
  }
}

export class SetProperty implements Override {
  private old: unknown

  constructor(
    public target: string,
    public name: string,
    public value: unknown,
  ) {}

  apply(skin: Skin): void {
    const target = this.target ? elementOf(skin, this.target) : skin
    if (!target) return
    this.old = ownValue(target, this.name)
    target[this.name] = likewise(this.value, target[this.name])
  }

  remove(skin: Skin): void {
    const target = this.target ? elementOf(skin, this.target) : skin
    if (target) target[this.name] = this.old
    this.old = undefined
  }
}

/** A binding that lives as long as the state. */
export class SetStateProperty implements Override {
  private watcher: Watcher | null = null
  private old: unknown

  constructor(
    private readonly skin: Skin,
    private readonly templates: string[],
    private readonly chainIndex: number[],
    private readonly target: any,
    private readonly property: string,
  ) {}

  apply(): void {
    if (!this.target) return
    this.old = ownValue(this.target, this.property)
    this.watcher = Binding.bindTemplates(
      this.skin,
      this.templates,
      this.chainIndex,
      this.target,
      this.property,
    )
  }

  remove(): void {
    if (!this.watcher) return
    this.watcher.unwatch()
    this.watcher = null
    this.target[this.property] = this.old
  }
}

/** Files name the elements: nothing but the skin's own may be meant. */
function elementOf(skin: Skin, id: string): any {
  return Object.hasOwn(skin, id) ? skin[id] : undefined
}

/** A measured size read back would become a fixed one. */
function ownValue(target: any, property: string): unknown {
  if (property === 'width' && 'explicitWidth' in target) return target.explicitWidth
  if (property === 'height' && 'explicitHeight' in target) return target.explicitHeight
  return target[property]
}

/** Skin files may write numbers and flags as texts. */
function likewise(value: unknown, old: unknown): unknown {
  if (typeof value !== 'string') return value
  if (typeof old === 'boolean') return value === 'true'
  return typeof old === 'number' && value.trim() && !Number.isNaN(+value) ? +value : value
}
