import type { DisplayObject } from '../../engine/display/displayObject'
import { TouchEvent } from '../../engine/display/touch'
import { guard } from '../../engine/events/failures'
import { dispatchPropertyChange } from '../../engine/ui/binding'
import type { Group } from '../../engine/ui/group'
import { display } from '../runtime/display'
import type { Disposable } from '../runtime/disposable'
import { type Callback, type Known, on } from '../runtime/events'
import { throttle } from '../runtime/functions'
import { forgetName, nameTable } from './nameTable'
import { getButtonThrottle } from './press'

type Constructor<T> = new (...args: any[]) => T

/**
 * What every view of the framework has, put onto the engine's class of its kind. The class decides which of the three
 * steps (enter, skin, exit) it runs; views override the empty operations.
 */
export function withComponentMembers<T extends Constructor<Group>>(Base: T) {
  return class ComponentMembers extends Base {
    /** On the stage, and its enter step has run. */
    isEnter = false
    isSetSkin = false
    /** What it was opened with. */
    __args__: unknown[] | null = null
    /** The last value of each key that was set while there was no skin. */
    needDataMap: Map<string, unknown> | null = null
    /** Keys whose last value was present; they are cleared at exit. */
    _dataKeys: string[] = []
    skinLoadFn: (() => unknown)[] = []
    private _disposables: Disposable[] | null = null
    private _keepsData = false
    private _boundData: any

    // Overridable, in the order in which they are called

    onEnter(..._args: any[]): void {}
    /** On the stage and skinned; again on every later entry and skin. */
    onReady(..._args: any[]): void {}
    onDataUpdate(_value: any, _key: string): void {}
    onExit(): void {}
    /** For owners that dispose a view themselves; the framework never calls it. */
    dispose(): void {}

    /** Released when the view leaves the stage. */
    get disposeArr(): Disposable[] {
      this._disposables ??= []
      return this._disposables
    }

    /** A view named while it is on the stage can be found by its name at once. */
    override get name(): string {
      return super.name
    }
    override set name(value: string) {
      if (this.stage) forgetName(this)
      super.name = value
      if (this.stage && value) nameTable.set(value, this)
    }

    get data(): any {
      return this._boundData
    }
    set data(value: any) {
      this._boundData = value
      this.dataSet(value, 'data')
    }

    /** Sets the member of that name and tells the view and its skin's bindings. */
    setData(value: any, key = 'data'): this {
      ;(this as any)[key] = value
      if (key !== 'data') this.dataSet(value, key)
      return this
    }

    /** Kept data outlives the view's time on the stage. */
    keepBindData(keep: boolean): this {
      this._keepsData = keep
      return this
    }

    setState(state: string): this {
      ;(this as any).currentState = state
      return this
    }

    setName(name: string): this {
      this.name = name
      return this
    }

    runOnSkinLoad(fn: () => unknown): void {
      if (this.isSetSkin) fn()
      else this.skinLoadFn.push(fn)
    }

    /** Calls the function, without arguments, on every tap of the part; too quick ones on buttons are dropped. */
    tap(part: string | DisplayObject, fn: () => unknown, receiver?: unknown): Disposable {
      const target: any = typeof part === 'string' ? (this as any)[part] : part
      if (!target) {
        console.error(`${this.constructor.name} has no part "${part}" to be tapped`)
        return { dispose() {} }
      }
      let listener = () => {
        fn.call(receiver)
      }
      if ('throttle' in target) {
        const interval = typeof target.throttle === 'number' ? target.throttle : getButtonThrottle()
        if (interval > 0) listener = throttle(listener, interval)
      }
      target.addEventListener(TouchEvent.TAP, listener)
      const handle = { dispose: () => target.removeEventListener(TouchEvent.TAP, listener) }
      this.disposeArr.push(handle)
      return handle
    }

    /** A bus listener for as long as the view is on the stage. */
    on<T extends string>(event: Known<T>, fn: Callback, receiver?: unknown): Disposable {
      return on(event, fn, receiver ?? null, this.disposeArr)
    }

    getView(name: string): any {
      return (this as any)[name] || display.getChildByName(name, this)
    }

    // The three steps. A view that fails in one of its own is reported; the views around it must still live.

    protected enterStep(): void {
      guard(() => this.onEnter())
      // It may have taken itself off the stage again.
      if (!this.hasEntered) return
      if (this.name) nameTable.set(this.name, this)
      this.isEnter = true
      this.readyCheck()
    }

    protected skinStep(): void {
      this.isSetSkin = true
      this.readyCheck()
      const held = this.needDataMap
      for (const [key, value] of held ?? []) {
        held!.delete(key)
        guard(() => this.onDataUpdate(value, key))
      }
      this.needDataMap = null
      while (this.skinLoadFn.length) guard(this.skinLoadFn.shift()!)
    }

    protected exitStep(): void {
      guard(() => this.onExit())
      this.releaseBound()
      this.isEnter = false
      forgetName(this)
    }

    protected readyCheck(): void {
      if (this.isSetSkin && this.isEnter) guard(() => this.onReady(...(this.__args__ ?? [])))
    }

    /** Bound data, unless it is kept, and everything on the disposal list. */
    protected releaseBound(): void {
      // A copy: a view may answer the cleared value by setting another one. One that cannot take it must still go.
      if (!this._keepsData) for (const key of [...this._dataKeys]) guard(() => this.setData(null, key))
      const held = this._disposables
      this._disposables = null
      for (const each of held ?? []) guard(() => each.dispose())
    }

    private dataSet(value: any, key: string): void {
      dispatchPropertyChange(this, key)
      if (this.isSetSkin) {
        // What was held under this key is out of date now.
        this.needDataMap?.delete(key)
        guard(() => this.onDataUpdate(value, key))
      } else {
        this.needDataMap ??= new Map()
        this.needDataMap.set(key, value)
      }
      const at = this._dataKeys.indexOf(key)
      if (value && at < 0) this._dataKeys.push(key)
      else if (!value && at >= 0) this._dataKeys.splice(at, 1)
    }
  }
}

/** The same, with the steps of entering and leaving the stage. */
export function withLifecycle<T extends Constructor<Group>>(Base: T) {
  return class Lifecycle extends withComponentMembers(Base) {
    protected override onAddToStage(): void {
      super.onAddToStage()
      this.enterStep()
    }

    protected override onRemoveFromStage(): void {
      super.onRemoveFromStage()
      this.exitStep()
    }
  }
}

export type ComponentMembers = InstanceType<ReturnType<typeof withComponentMembers<Constructor<Group>>>>
