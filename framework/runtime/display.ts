/*
 * Holds the one stage in module state and answers questions about the display tree. Callers who
 * ask for the stage early are queued, and setting it settles their promises. Name searches go down
 * by recursion, while the parent lookups share one climb that differs only in its test.
 */
import type { DisplayContainer } from '../../engine/display/displayContainer'
import type { DisplayObject } from '../../engine/display/displayObject'
import type { Stage } from '../../engine/display/stage'

type Class = abstract new (...args: any[]) => any

let stage: Stage | null = null
let waiting: ((stage: Stage) => void)[] = []

export const display = {
  /** The component classes put themselves here, as they stand above the runtime. */
  kinds: {} as { Component?: Class; UIComponent?: Class },

  get stage(): Stage {
    // The cast hides that this is null until a stage is set; early callers wait with getStage.
    return stage as Stage
  },

  /** Hands the stage to all who wait for it, in the order they asked. */
  set stage(value: Stage) {
    stage = value
    if (!value) return
    // The queue is emptied first, so setting another stage later does not settle the same callers
    // again.
    const callers = waiting
    waiting = []
    for (const resolve of callers) resolve(value)
  },

  getStage(): Promise<Stage> {
    return stage ? Promise.resolve(stage) : new Promise((resolve) => waiting.push(resolve))
  },

  get stageW(): number {
    return stage?.width ?? 0
  },

  get stageH(): number {
    return stage?.height ?? 0
  },

  removeFromParent(object: DisplayObject | null | undefined): void {
    object?.parent?.removeChild(object)
  },

  /** A child comes before its own children, children in display order. */
  getChildByName(name: string, container: DisplayContainer): DisplayObject | null {
    for (let i = 0; i < container.numChildren; i++) {
      const child = container.getChildAt(i)!
      if (child.name === name) return child
      const found =
        'numChildren' in child ? display.getChildByName(name, child as unknown as DisplayContainer) : null
      if (found) return found
    }
    return null
  },

  getComponentParent(object: DisplayObject): any {
    return ancestor(object, (each) => isKind(each, display.kinds.Component))
  },

  getUIComponentParent(object: DisplayObject): any {
    return ancestor(object, (each) => isKind(each, display.kinds.UIComponent))
  },

  getParentByType(object: DisplayObject, componentType: number): any {
    return ancestor(object, (each) => (each as any).componentType === componentType)
  },
}

function isKind(object: unknown, type: Class | undefined): boolean {
  // While no class has been put into kinds, nothing matches and the climb ends in null.
  return !!type && object instanceof type
}

function ancestor(object: DisplayObject, test: (each: DisplayContainer) => boolean): DisplayContainer | null {
  // Starts at the parent, so an object never counts as its own ancestor.
  for (let each = object?.parent; each; each = each.parent) if (test(each)) return each
  return null
}
