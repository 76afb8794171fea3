import type { DisplayObject } from '../../engine/display/displayObject'
import type { Stage } from '../../engine/display/stage'
import { Event, PropertyEvent } from '../../engine/events/event'
import { guard } from '../../engine/events/failures'
import type { Skin } from '../../engine/ui/skin'
import { SkinComponent } from '../../engine/ui/skinComponent'
import { display } from '../runtime/display'
import { type Behavior, BehaviorPhase } from './behaviors/behavior'
import { ChangeBehavior } from './behaviors/listeners'
import { delayIn } from './component'
import { withComponentMembers } from './componentMembers'
import { forgetName } from './nameTable'

export enum ComponentType {
  None = 0,
  Scene = 1,
  Panel = 2,
  Menu = 3,
  Box = 4,
  Tooltip = 5,
}

/** How a view comes and goes. `done` is called when the effect has ended. */
export interface ShowAnimation {
  show(target: any, done: (...args: any[]) => void): void
  hide(target: any, done: (...args: any[]) => void): void
}

type ViewFunction = (view: any) => unknown

/** The base of every scene, panel, menu, box and tooltip. */
export class UIComponent extends withComponentMembers(SkinComponent) {
  /** Sizes views that fill the stage; the start-up puts its own here. */
  static adpater = (view: UIComponent): void => {
    if (!display.stage) return
    view.width = display.stageW
    view.height = display.stageH
  }

  static setAdpater(adapter: (view: UIComponent) => void): void {
    UIComponent.adpater = adapter
  }

  componentType = ComponentType.None
  private readonly _behaviors: Behavior[] = []
  private _showAnimation: ShowAnimation | null = null
  private _fills = false
  private _filledStage: Stage | null = null

  /** Called by the layer manager after creation, before the view comes to its layer. */
  init(..._args: any[]): void {}

  /** Fills the stage, now and whenever that changes. */
  onResize(): void {
    UIComponent.adpater(this)
  }

  full(): this {
    this._fills = true
    this.onResize()
    if (this.hasEntered) this.followStage()
    return this
  }

  get animation(): ShowAnimation | null {
    return this._showAnimation
  }

  setAnimation(animation: ShowAnimation | null): this {
    this._showAnimation = animation
    return this
  }

  /** Neither the call nor the promise comes when the view leaves the stage first. */
  delayFun(fn: () => unknown, ms: number): Promise<void> {
    return delayIn(this, fn, ms)
  }

  // Behaviours

  addBehavior(behavior: Behavior): this {
    this._behaviors.push(behavior)
    if (this.isEnter) this.enterBehavior(behavior)
    return this
  }

  enter(fn: ViewFunction): this {
    return this.addBehavior({ enter: fn })
  }

  exit(fn: ViewFunction): this {
    return this.addBehavior({ exit: fn })
  }

  /** Calls the function with this view whenever a property of the part changes. */
  propertyChange(part: string | DisplayObject, fn: ViewFunction, receiver?: unknown): this {
    return this.addBehavior(new ChangeBehavior(part, fn, receiver, PropertyEvent.PROPERTY_CHANGE))
  }

  change(part: string | DisplayObject, fn: ViewFunction, receiver?: unknown): this {
    return this.addBehavior(new ChangeBehavior(part, fn, receiver))
  }

  /** Ends what it does; it can still be found. */
  removeBehavior(behavior: Behavior): false {
    this.exitBehavior(behavior)
    return false
  }

  getBehavior<T extends Behavior>(type: new (...args: any[]) => T): T | null {
    return (this._behaviors.find((each) => each.constructor === type) as T | undefined) ?? null
  }

  getBehaviorByName(name: string): Behavior | null {
    return this._behaviors.find((each) => each.name === name) ?? null
  }

  getBehaviorsByType(type: string): Behavior[] {
    return this._behaviors.filter((each) => each.type === type)
  }

  removeBehaviorByName(name: string): boolean {
    const found = this.getBehaviorByName(name)
    return !!found && this.dropBehavior(found)
  }

  removeBehaviorsByType(type: string): boolean {
    const found = this.getBehaviorsByType(type).reverse()
    for (const each of found) this.dropBehavior(each)
    return found.length > 0
  }

  /** Ends all that still act; animations may do so before a view has gone. */
  exitBehaviors(): void {
    for (const behavior of [...this._behaviors]) guard(() => this.exitBehavior(behavior))
  }

  private dropBehavior(behavior: Behavior): true {
    this._behaviors.splice(this._behaviors.indexOf(behavior), 1)
    // Dropped without its exit it would keep its listeners for good.
    this.exitBehavior(behavior)
    return true
  }

  private enterBehavior(behavior: Behavior): void {
    if (behavior.phase) return
    behavior.phase = BehaviorPhase.enter
    behavior.enter?.(this)
  }

  private exitBehavior(behavior: Behavior): void {
    if (behavior.phase !== BehaviorPhase.enter) return
    behavior.phase = BehaviorPhase.exit
    behavior.exit?.(this)
  }

  // Life

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (this._fills) this.followStage()
    this.enterStep()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.exitStep()
  }

  protected override onSkinSet(skin: Skin): void {
    super.onSkinSet(skin)
    this.skinStep()
  }

  protected override enterStep(): void {
    guard(() => this.onEnter(...(this.__args__ ?? [])))
    if (!this.hasEntered) return
    this.isEnter = true
    // Read anew each time: behaviours may bring others.
    for (let i = 0; i < this._behaviors.length; i++) guard(() => this.enterBehavior(this._behaviors[i]))
    this.readyCheck()
  }

  protected override exitStep(): void {
    guard(() => this.onExit())
    this.isEnter = false
    this.exitBehaviors()
    this._filledStage?.removeEventListener(Event.RESIZE, this.onResize, this)
    this._filledStage = null
    this._fills = false
    this.releaseBound()
    forgetName(this)
  }

  private followStage(): void {
    this._filledStage = this.stage
    this._filledStage?.addEventListener(Event.RESIZE, this.onResize, this)
  }
}

display.kinds.UIComponent = UIComponent
