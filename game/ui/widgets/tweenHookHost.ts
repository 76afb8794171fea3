import type { DisplayObject } from '../../../engine/display/displayObject'
import { MoveTweenHook, TweenHook } from './tweenHooks'

type Constructor<T = object> = abstract new (...args: any[]) => T
type Hook = TweenHook | MoveTweenHook

/** An element that plays its hooks whenever it comes onto the stage, and lies at their ends when it has left. */
export function TweenHookHost<T extends Constructor<DisplayObject>>(Base: T) {
  abstract class Host extends Base {
    _compAniHooks: Hook[] = []

    /** Overridable: makes what this appearance plays. */
    protected __addAni(): void {}

    __addAniHook(hook: Hook): void {
      this._compAniHooks.push(hook)
    }

    __aniEnter(): void {
      for (const hook of this._compAniHooks) if (hook.pt === 'add') hook.play()
    }

    __aniPlay(): void {
      for (const hook of this._compAniHooks) hook.play()
    }

    __aniExit(): void {
      for (const hook of this._compAniHooks.splice(0)) hook.dispose()
    }

    /** All from the beginning, also those that wait to be asked. */
    play(): void {
      this.__aniPlay()
    }

    protected override onAddToStage(): void {
      this.__addAni()
      super.onAddToStage()
      this.__aniEnter()
    }

    protected override onRemoveFromStage(): void {
      super.onRemoveFromStage()
      this.__aniExit()
    }
  }
  return Host
}

type Host = InstanceType<ReturnType<typeof TweenHookHost<Constructor<DisplayObject>>>>

/** Grows in. */
export function ScaleHookProps<T extends Constructor<Host>>(Base: T) {
  abstract class Growing extends Base {
    delay = 0
    from = 0
    to = 1
    time = 300
    pt = 'add'

    protected override __addAni(): void {
      this.__addAniHook(new TweenHook(this, this))
    }
  }
  return Growing
}

/** Slides in. */
export function MoveHookProps<T extends Constructor<Host>>(Base: T) {
  abstract class Sliding extends Base {
    delay = 0
    fromX = 0
    fromY = 0
    time = 300
    pt = 'add'

    protected override __addAni(): void {
      this.__addAniHook(new MoveTweenHook(this, this))
    }
  }
  return Sliding
}
