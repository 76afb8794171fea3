import type { DisplayObject } from '../../display/displayObject'
import { Event } from '../../events/event'
import { EventDispatcher } from '../../events/eventDispatcher'
import { propertyChanged } from '../propertyChange'
import { SkinComponent } from '../skinComponent'
import { Button, ToggleButton } from './button'

/** One of several that exclude each other. Those of one name within one skinned view form a group by themselves. */
export class RadioButton extends ToggleButton {
  /** What the group gives for it; its label when there is none. */
  value: any = null
  private _group: RadioButtonGroup | null = null
  private _groupName = 'radioGroup'
  /** The group that knows it; it stays one of it while its view is off the stage. */
  private _joined: RadioButtonGroup | null = null

  protected override get defaultSkinKey(): string {
    return 'RadioButton'
  }

  get group(): RadioButtonGroup | null {
    return this._group ?? (this.parent ? groupIn(scopeOf(this), this._groupName) : null)
  }
  set group(value: RadioButtonGroup | null) {
    this._group = value
    this.join()
  }

  get groupName(): string {
    return this._groupName
  }
  set groupName(value: string) {
    this._groupName = value
    if (this._joined) this.join()
  }

  override get selected(): boolean {
    return super.selected
  }
  override set selected(value: boolean) {
    super.selected = value
    this.join()
    if (super.selected) this._joined?.choose(this)
    else this._joined?.drop(this)
  }

  private join(): void {
    const { group, _joined: former } = this
    if (group === former) return
    this._joined = group
    former?.remove(this)
    group?.add(this)
  }

  protected override buttonReleased(): void {
    const { group } = this
    if (this.selected || group?.enabled === false) return
    this.selected = true
    this.dispatch(Event.CHANGE)
    group?.dispatch(Event.CHANGE)
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.join()
  }
}

/** CHANGE after a tap, not after an assignment. */
export class RadioButtonGroup extends EventDispatcher {
  enabled = true
  private readonly members: RadioButton[] = []
  private chosen: RadioButton | null = null

  get selection(): RadioButton | null {
    return this.chosen
  }
  set selection(value: RadioButton | null) {
    if (value) value.selected = true
    else if (this.chosen) this.chosen.selected = false
  }

  get selectedValue(): any {
    return this.chosen ? (this.chosen.value ?? this.chosen.label) : null
  }
  set selectedValue(value: any) {
    this.selection = this.members.find((each) => (each.value ?? each.label) === value) ?? null
  }

  /** @internal What was chosen already stays, since a skin selects its buttons before anybody else can. */
  add(button: RadioButton): void {
    this.members.push(button)
    if (!button.selected) return
    if (this.chosen) button.selected = false
    else this.choose(button)
  }
  /** @internal */
  remove(button: RadioButton): void {
    if (this.members.includes(button)) this.members.splice(this.members.indexOf(button), 1)
    if (this.chosen === button) this.chosen = null
  }
  /** @internal */
  choose(button: RadioButton): void {
    if (button === this.chosen) return
    const old = this.chosen
    this.chosen = button
    if (old) old.selected = false
    this.told()
  }
  /** @internal */
  drop(button: RadioButton): void {
    if (button !== this.chosen) return
    this.chosen = null
    this.told()
  }

  private told(): void {
    propertyChanged(this, 'selectedValue')
    propertyChanged(this, 'selection')
  }
}

const groups = new WeakMap<DisplayObject, Map<string, RadioButtonGroup>>()

/** The view whose skin the button stands in: two open views do not share their groups. */
function scopeOf(button: RadioButton): DisplayObject {
  let scope: DisplayObject = button
  while (scope.parent) {
    scope = scope.parent
    if (scope instanceof SkinComponent && !(scope instanceof Button)) return scope
  }
  return scope
}

function groupIn(scope: DisplayObject, name: string): RadioButtonGroup {
  let named = groups.get(scope)
  if (!named) groups.set(scope, (named = new Map()))
  let group = named.get(name)
  if (!group) named.set(name, (group = new RadioButtonGroup()))
  return group
}
