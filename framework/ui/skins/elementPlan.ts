import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { DisplayObject } from '../../../engine/display/displayObject'
import { parseGrid } from '../../../engine/resource/spriteSheet'
import { Layout } from '../../../engine/ui/layout'
import { isAttribute } from './attributes'
import type { ElementDescription } from './layoutFile'

/** What an element's value may need while a skin is built. */
export interface ValueSource {
  element(id: string): any
  findClass(name: string): unknown
  findSkin(name: string): unknown
}

/** A value that differs from skin to skin. Files hold none themselves, so that functions can stand for them. */
type LateValue = (source: ValueSource) => unknown

type Setter = (value: unknown) => void

/** An element's description read once, for all skins that will be built from it. */
export class ElementPlan {
  readonly type: string
  readonly children: readonly string[] | null
  readonly stateElements: readonly string[]
  readonly hasData: boolean
  private readonly names: string[] = []
  private readonly values: unknown[] = []
  private kind: unknown = null
  /** Those of the class, since looking for them by name takes longer than most of what they do. */
  private setters: (Setter | undefined)[] = []

  constructor(description: ElementDescription, fullName: (name: string) => string) {
    this.type = text(description.$t)
    this.children = '$eleC' in description ? texts(description.$eleC) : null
    this.stateElements = texts(description.$sId)
    this.hasData = 'data' in description
    for (const [name, value] of Object.entries(description)) {
      if (name === '$t' || name === '$eleC' || name === '$sId') continue
      this.names.push(name)
      this.values.push(planValue(name, value, fullName))
    }
  }

  /** Gives the element its properties in the order of the description. */
  apply(target: any, source: ValueSource): void {
    if (target.constructor !== this.kind) this.learn(target)
    const { names, values, setters } = this
    for (let i = 0; i < names.length; i++) {
      const value = finalValue(values[i], source)
      const set = setters[i]
      if (set) set.call(target, value)
      else target[names[i]] = value
    }
  }

  /** All elements that are made from this are of one class: what the first one refuses, none takes. */
  private learn(target: object): void {
    const { names, values } = this
    this.kind = target.constructor
    for (let i = names.length - 1; i >= 0; i--) {
      if (isAttribute(target, names[i])) continue
      console.error(`A skin cannot set "${names[i]}" of a ${target.constructor.name}`)
      names.splice(i, 1)
      values.splice(i, 1)
    }
    this.setters = names.map((name) => setterOf(target, name))
  }
}

/** None for plain members. */
function setterOf(target: object, name: string): Setter | undefined {
  for (let each = target; each; each = Object.getPrototypeOf(each)) {
    const member = Object.getOwnPropertyDescriptor(each, name)
    if (member) return member.set
  }
  return undefined
}

export function finalValue(value: unknown, source: ValueSource): unknown {
  return typeof value === 'function' ? (value as LateValue)(source) : value
}

export function planValue(
  property: string,
  value: unknown,
  fullName: (name: string) => string,
): unknown | LateValue {
  const name = typeof value === 'string' ? fullName(value) : ''
  switch (property) {
    case 'layout':
      return (source: ValueSource) => refuse(source.element(text(value)), DisplayObject, property, value)
    case 'viewport':
      return (source: ValueSource) => refuse(source.element(text(value)), Layout, property, value)
    case 'scale9Grid':
      return parseGrid(name)
    case 'skinName':
    case 'notice':
      return name
    case 'itemRendererSkinName':
      // Rows wait by its name for a skin whose theme is still on the way.
      return (source: ValueSource) => source.findSkin(name) ?? name
    case 'itemRenderer':
      return (source: ValueSource) => source.findClass(name) ?? null
    case 'dataProvider':
      return () => new ArrayCollection(Array.isArray(value) ? [...value] : [])
    case 'source':
      return typeof value === 'string' && value.endsWith('_') ? `${value}png` : value
    default:
      return value
  }
}

/** Layouts are listed among the elements; taking one for the other would end in endless measuring. */
function refuse(
  element: unknown,
  wrong: typeof DisplayObject | typeof Layout,
  property: string,
  id: unknown,
): unknown {
  if (element instanceof wrong) throw new Error(`${property}: "${id}" is of another kind`)
  return element
}

const text = (value: unknown): string => (typeof value === 'string' ? value : '')

export function texts(value: unknown): string[] {
  return Array.isArray(value) ? value.filter((each) => typeof each === 'string') : []
}
