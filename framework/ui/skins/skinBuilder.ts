import { DisplayObject } from '../../../engine/display/displayObject'
import { Binding } from '../../../engine/ui/binding'
import { Group } from '../../../engine/ui/group'
import { AddItems, type Override, SetProperty, SetStateProperty, Skin, State } from '../../../engine/ui/skin'
import { isAttribute, isBindable } from './attributes'
import { elementClass } from './elementKinds'
import { type ElementPlan, finalValue, planValue, type ValueSource } from './elementPlan'
import type { StateDescription } from './layoutFile'
import { type BindingPlan, ownProperties, type SkinPlan } from './skinPlan'

/** Makes the elements, states and bindings of one new skin. */
export class SkinBuilder implements ValueSource {
  private readonly made = new Map<string, any>()

  constructor(
    private readonly skin: Skin,
    private readonly plan: SkinPlan,
    readonly findSkin: (name: string) => unknown,
  ) {}

  build(): void {
    const { skin, plan } = this
    this.fill(skin, plan.own, plan.name)
    for (const id of plan.parts) this.element(id)
    skin.states = plan.states.map(([name, state]) => new State(name, this.overrides(state)))
    for (const binding of plan.bindings) this.attempt(binding.target, () => this.bind(binding))
    skin.partNames = plan.parts
  }

  private bind({ target, property, chains, chain, texts }: BindingPlan): void {
    const object = this.settable(target, property, isBindable)
    if (!object) return
    if (chains) Binding.bindTemplates(this.skin, texts, chains, object, property)
    else Binding.bindProperty(this.skin, chain, object, property)
  }

  /** The element of an id, made at the first need. */
  element(id: string): any {
    const known = this.made.get(id)
    if (known) return known
    const plan = this.plan.element(id)
    const Kind = plan && elementClass(plan.type)
    if (!Kind) this.complain(id, plan ? `there is no class "${plan.type}"` : 'it is not described')
    const element = Kind ? new Kind() : new Group()
    this.made.set(id, element)
    if (id in this.skin) this.complain(id, 'skins have a member of that name themselves')
    else this.skin[id] = element
    if (Kind) this.fill(element, plan, id)
    return element
  }

  findClass(name: string): unknown {
    return elementClass(name)
  }

  private fill(target: any, plan: ElementPlan, id: string): void {
    this.attempt(id, () => {
      plan.apply(target, this)
      // It was given once, and the element may leave the stage and come back.
      if (plan.hasData) target.keepBindData?.(true)
      if (plan.children) target.elementsContent = this.children(target, plan.children)
      for (const each of plan.stateElements) this.element(each)
    })
  }

  /** One element that cannot take what is written about it does not keep the others from showing. */
  private attempt(id: string, step: () => void): void {
    try {
      step()
    } catch (error) {
      this.complain(id, error)
    }
  }

  /** Top elements need not be display objects: lists draw theirs in their own way. */
  private children(target: unknown, ids: readonly string[]): unknown[] {
    const elements = ids.map((id) => this.element(id))
    return target instanceof Skin ? elements : elements.filter((each) => each instanceof DisplayObject)
  }

  private overrides({ $saI, $ssP }: StateDescription): Override[] {
    const overrides: Override[] = []
    for (const { target, property, position, relativeTo } of $saI ?? []) {
      if (!property || this.skin[property] instanceof Group)
        overrides.push(new AddItems(target, property, position, relativeTo))
      else this.complain(property, 'it takes no elements')
    }
    for (const entry of $ssP ?? [])
      this.attempt(entry.target, () => {
        const property = 'name' in entry ? entry.name : entry.property
        const object = this.settable(entry.target, property, 'name' in entry ? isAttribute : isBindable)
        if (!object) return
        if ('name' in entry) {
          const value = finalValue(planValue(property, entry.value, this.plan.fullName), this)
          overrides.push(new SetProperty(entry.target, property, value))
        } else
          overrides.push(new SetStateProperty(this.skin, entry.templates, entry.chainIndex, object, property))
      })
    return overrides
  }

  /** The element of an id, or the skin for none, if such a property of it may be set. */
  private settable(id: string, property: string, test: typeof isAttribute): any {
    const element = id ? this.made.get(id) : this.skin
    // One whose id is taken by the skin was complained about when it was made.
    if (!element || (id && this.skin[id] !== element)) return null
    if (id ? test(element, property) : ownProperties.has(property)) return element
    this.complain(id, `"${property}" cannot be set`)
    return null
  }

  private complain(id: string, what: unknown): void {
    console.error(`${this.plan.name}, element "${id}":`, what)
  }
}
