import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { removeTweens } from '../../../engine/time/tween'
import { Image } from '../../../engine/ui/image'
import { ListBase } from '../../../engine/ui/lists/listBase'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import type { UIElement } from '../../../engine/ui/uiElement'

const looks = [
  'visible',
  'alpha',
  'scaleX',
  'scaleY',
  'rotation',
  'anchorOffsetX',
  'anchorOffsetY',
  'touchEnabled',
  'touchChildren',
  'enabled',
  'explicitWidth',
  'explicitHeight',
  'value',
  'currentState',
]
const places = ['x', 'y']

interface Part {
  object: any
  names: string[]
  values: unknown[]
  children: readonly DisplayObject[] | null
}

/**
 * A head as its skin makes it. Whatever a fighter leaves on its head would be seen on the next one, so all parts get back
 * what they had, and stand in their order again.
 */
export class BlankHead {
  private readonly parts: Part[] = []

  /** With parts that lie in the head only when they are needed. */
  constructor(head: SkinComponent, ...loose: DisplayObject[]) {
    for (const root of [head, ...loose]) this.add(root)
  }

  /** For parts that get a skin only when they are needed. */
  dress(part: SkinComponent, skin: string): void {
    if (part.skin) return
    part.skinName = skin
    for (const child of part.children) this.add(child)
  }

  restore(): void {
    for (const part of this.parts) restorePart(part)
  }

  private add(object: any): void {
    const names = looks.filter((name) => name in object)
    // The layout of its container places it.
    if (!(object as UIElement).hasLayoutRules) names.push(...places)
    if (object instanceof Image) names.push('source')
    if ('text' in object) names.push('text')
    const isOpen = object instanceof DisplayContainer && !(object instanceof ListBase)
    const children = isOpen && !isBare(object) ? [...object.children] : null
    this.parts.push({ object, names, values: names.map((name) => object[name]), children })
    for (const child of children ?? []) this.add(child)
  }
}

const isBare = (object: DisplayObject) => object instanceof SkinComponent && !object.skin

function restorePart({ object, names, values, children }: Part): void {
  removeTweens(object)
  for (let i = 0; i < names.length; i++)
    if (!Object.is(object[names[i]!], values[i])) object[names[i]!] = values[i]
  if (object.filters) object.filters = null
  if (object.textFlow) object.textFlow = null
  if (object instanceof ListBase) object.dataProvider = null
  if (children) restoreChildren(object, children)
}

function restoreChildren(container: DisplayContainer, children: readonly DisplayObject[]): void {
  for (const child of [...container.children]) if (!children.includes(child)) container.removeChild(child)
  for (const [index, child] of children.entries())
    if (container.getChildAt(index) !== child) container.addChildAt(child, index)
}
