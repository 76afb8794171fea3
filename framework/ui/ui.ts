import type { DisplayContainer } from '../../engine/display/displayContainer'
import type { DisplayObject } from '../../engine/display/displayObject'
import { Event } from '../../engine/events/event'
import { EventDispatcher } from '../../engine/events/eventDispatcher'
import { guard, reportFault } from '../../engine/events/failures'
import { beforeDraw } from '../../engine/time/frame'
import { UILayer } from '../../engine/ui/group'
import { display } from '../runtime/display'
import { pull } from '../runtime/events'
import { hooks, invokeHook, isType } from '../runtime/hooks'
import { singleton } from '../runtime/singleton'
import { BoxQueue, type QueuedBox, type ToOpen } from './boxQueue'
import { nameTable } from './nameTable'
import { newUI } from './setSkin'
import { style } from './style'
import { ComponentType, type ShowAnimation, type UIComponent } from './uiComponent'
import { UIEvent } from './uiEvent'

/** A view's name, its type, the view itself or exactly its class. */
export type Match = string | number | UIComponent | (new (...args: any[]) => UIComponent)

const SEQ_BOX_KEY = '__seq_box__'
const SEQ_GROUP_KEY = '__seq_group__'
const STACK_BOX_KEY = '__stack_box__'

type Marked = UIComponent & { __seq_box__?: boolean; __seq_group__?: string; __stack_box__?: boolean }

type Opened<T> = T extends new () => infer V ? V : T extends string ? UIComponent : T

/** What a view is opened with, as its `onReady` takes it. */
export type Given<V> = V extends { onReady(...args: infer Args): unknown } ? Args : never

const noop = (): void => {}

/**
 * Everything that stands on the screen as a whole view, on six layers. Views are open from their opening until they are
 * removed; a removed one may still be animating out while the next is open. What fails in a view, or in those who hear of
 * it, is only reported: the view still comes, so that it can be seen and removed, and it still goes.
 */
export class UI extends EventDispatcher {
  static readonly SEQ_BOX_KEY = SEQ_BOX_KEY
  static readonly SEQ_GROUP_KEY = SEQ_GROUP_KEY
  static readonly STACK_BOX_KEY = STACK_BOX_KEY
  static readonly __allComponents = nameTable

  /** Listeners for UIEvents go here. */
  static get instance(): UI {
    return singleton(UI)
  }

  private readonly root = newLayer()
  readonly _sceneLayer = this.addLayer()
  readonly _panelLayer = this.addLayer()
  readonly _menuLayer = this.addLayer()
  readonly _boxLayer = this.addLayer()
  readonly _tooltipLayer = this.addLayer()
  readonly _topBoxLayer = this.addLayer()
  /** In the order of opening. */
  _components: Marked[] = []
  private readonly queues = new Map<string, BoxQueue>()
  private openingQueued = false
  private readonly leaving = new Map<UIComponent, { touchEnabled: boolean; touchChildren: boolean }>()

  // Opening

  static setRoot(container: DisplayContainer): void {
    display.stage = container.stage!
    container.addChild(UI.instance.root)
  }

  static runScene<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    if (!ui.root.parent) console.error('Call UI.setRoot from the main class before the first scene')
    const old = ui._components.find((view) => view.componentType === ComponentType.Scene)
    if (old) ui.remove(old)
    return ui.open(what, ComponentType.Scene, ui._sceneLayer, args, style.animation.scene)
  }

  static showPanel<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    return ui.open(what, ComponentType.Panel, ui._panelLayer, args, style.animation.panel)
  }

  static setMenu<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    return ui.open(what, ComponentType.Menu, ui._menuLayer, args)
  }

  static openBox<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    return ui.open(what, ComponentType.Box, ui._boxLayer, args, style.animation.box)
  }

  /** Above everything else, as dialogs are. */
  static openTopBox<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    return ui.open(what, ComponentType.Box, ui._topBoxLayer, args, style.animation.box)
  }

  /** Hides the stacked boxes below it until it is removed. */
  static openStackBox<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    // One that cannot be made must not have hidden the others.
    const box: Marked = create(what)
    for (const each of ui.stackedBoxes()) each.visible = false
    UI.openBox(box, ...args)
    box[STACK_BOX_KEY] = true
    return box as Opened<T>
  }

  static addTooltip<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Opened<T> {
    const ui = UI.instance
    return ui.open(what, ComponentType.Tooltip, ui._tooltipLayer, args)
  }

  private open<T extends ToOpen>(
    what: T,
    type: ComponentType,
    layer: UILayer,
    args: unknown[],
    animation?: ShowAnimation,
  ): Opened<T> {
    const view = create(what)
    // On its way out it has to leave first, or it would show again without having entered.
    if (this.stopLeaving(view)) guard(() => display.removeFromParent(view))
    view.componentType = type
    guard(() => view.full())
    // One that is open already only comes to the top.
    this._components = this._components.filter((each) => each !== view)
    this._components.push(view)
    view.__args__ = args
    guard(() => view.init(...args))
    // It may have removed itself; on the layer nobody could take it away any more.
    if (!this.isOpen(view)) return view as Opened<T>
    guard(() => layer.addChild(view))
    guard(() => UIEvent.dispatchUIEvent(this, UIEvent.ADD, view))
    if (animation) view.setAnimation(animation)
    if (this.isOpen(view)) this.show(view)
    return view as Opened<T>
  }

  private show(view: UIComponent): void {
    guard(() => invokeHook(hooks.ui, 'onAdd', view))
    const { animation } = view
    if (!animation) return
    view.visible = true
    const start = () => {
      if (this.isOpen(view)) animation.show(view, noop)
    }
    if (view.stage) beforeDraw(start)
    else view.once(Event.ADDED_TO_STAGE, () => beforeDraw(start))
  }

  // Removing

  static remove(match: Match): boolean {
    return UI.instance.remove(match)
  }

  private remove(match: Match): boolean {
    let any = false
    // A copy: listeners open and close others meanwhile.
    for (const view of this._components.toReversed()) {
      if (!matches(view, match) || !this.isOpen(view)) continue
      any = true
      this._components.splice(this._components.indexOf(view), 1)
      guard(() => invokeHook(hooks.ui, 'onRemove', view))
      guard(() => this.hide(view))
      guard(() => UIEvent.dispatchUIEvent(view, UIEvent.REMOVE, view))
      guard(() => UIEvent.dispatchUIEvent(this, UIEvent.REMOVE, view))
      this.followUp(view)
    }
    return any
  }

  private hide(view: UIComponent): void {
    const { animation, touchEnabled, touchChildren } = view
    if (!animation) {
      display.removeFromParent(view)
      return
    }
    // What is on its way out answers no more taps.
    this.leaving.set(view, { touchEnabled, touchChildren })
    view.touchEnabled = view.touchChildren = false
    const gone = () => {
      if (!this.stopLeaving(view)) return
      view.visible = false
      display.removeFromParent(view)
    }
    try {
      animation.hide(view, gone)
    } catch (error) {
      reportFault(error)
      gone()
    }
  }

  /** False when it was not leaving, or is open again already. */
  private stopLeaving(view: UIComponent): boolean {
    const touches = this.leaving.get(view)
    if (touches) Object.assign(view, touches)
    return this.leaving.delete(view)
  }

  /** Whatever is still animating out is gone now. */
  static finishLeaving(): void {
    const ui = UI.instance
    for (const view of [...ui.leaving.keys()])
      if (ui.stopLeaving(view)) guard(() => display.removeFromParent(view))
  }

  /** Whatever waited for this view to go. */
  private followUp(view: Marked): void {
    const { [SEQ_BOX_KEY]: queued, [SEQ_GROUP_KEY]: group, [STACK_BOX_KEY]: stacked } = view
    // The same view may be opened again in another way.
    if (queued) view[SEQ_BOX_KEY] = false
    if (stacked) view[STACK_BOX_KEY] = false
    if (queued) this.checkSeqBox(group!)
    const next = stacked && this.stackedBoxes().findLast((each) => each !== view)
    if (next) next.visible = true
  }

  private stackedBoxes(): Marked[] {
    return this._boxLayer.children.filter((each) => (each as Marked)[STACK_BOX_KEY]) as Marked[]
  }

  /** Boxes on both layers, less those for which the filter says false. */
  static clearBox(filter?: ((view: any) => unknown) | null): void {
    for (const view of UI.instance._components.toReversed())
      if (view.componentType === ComponentType.Box && filter?.(view) !== false) UI.remove(view)
  }

  // Finding

  static getUIComponent<T extends UIComponent = any>(match: Match): T | undefined {
    return UI.getUIComponentAll<T>(match)[0]
  }

  /** In the order of opening; of the boxes, those on the top layer come last. */
  static getUIComponentAll<T extends UIComponent = any>(match: Match): T[] {
    const found = UI.instance._components.filter((view) => matches(view, match)) as UIComponent[] as T[]
    if (match !== ComponentType.Box) return found
    return [...found.filter((view) => !UI.isTopBoxChild(view)), ...found.filter(UI.isTopBoxChild)]
  }

  static hasUIComponent(match: Match): boolean {
    return UI.instance._components.some((view) => matches(view, match))
  }

  /** A named view on the stage, else what an open view answers for one of its parts. */
  static getComponent<T = any>(name: string): T | null {
    const named = nameTable.get(name)
    if (named) return named as T
    const answer = pull('get_comp_by_name', name) as unknown
    return answer && answer !== name ? (answer as T) : null
  }

  static isTopBoxChild(object: DisplayObject | null): boolean {
    return !!object && UI.instance._topBoxLayer.contains(object)
  }

  private isOpen(view: UIComponent): boolean {
    return this._components.includes(view)
  }

  // Boxes one after the other

  static openSeqBox<T extends ToOpen>(what: T, ...args: Given<Opened<T>>): Promise<Opened<T>> {
    return UI.openSeqBoxWithGroup('normal', what, 0, ...args)
  }

  /** The group "normal" opens its boxes by itself; others wait until they are shown. */
  static openSeqBoxWithGroup<T extends ToOpen>(
    group: string,
    what: T,
    priority = 0,
    ...args: unknown[]
  ): Promise<Opened<T>> {
    const ui = UI.instance
    return new Promise((resolve, reject) => {
      const opened = resolve as QueuedBox['opened']
      ui.queue(group).add({ what, args, priority, opened, failed: reject })
      if (group === 'normal') ui.checkSeqBox(group)
    })
  }

  /** Resolves when the group's last box has gone. */
  static showSeqBoxWithGroup(group: string): Promise<void> {
    const ui = UI.instance
    const queue = ui.queue(group)
    return new Promise((resolve) => {
      if (!queue.boxes.length) return resolve()
      queue.whenDone(resolve)
      ui.checkSeqBox(group)
    })
  }

  /** Boxes that still wait for their turn never open, and nobody who waits for them hears of it. */
  static forgetQueues(): void {
    UI.instance.queues.clear()
  }

  private queue(group: string): BoxQueue {
    let queue = this.queues.get(group)
    if (!queue) this.queues.set(group, (queue = new BoxQueue()))
    return queue
  }

  /** Opens the group's next box, unless a queued box of any group is open. */
  private checkSeqBox(group: string): void {
    const queue = this.queue(group)
    const busy = this.openingQueued || this._components.some((view) => view[SEQ_BOX_KEY])
    const next = busy ? undefined : queue.boxes.shift()
    if (!next) {
      queue.done()
      return
    }
    const box = this.openQueued(next)
    if (box && this.isOpen(box)) {
      box[SEQ_BOX_KEY] = true
      box[SEQ_GROUP_KEY] = group
    } else this.checkSeqBox(group)
  }

  private openQueued(next: QueuedBox): Marked | null {
    this.openingQueued = true
    try {
      const box: Marked = UI.openBox(next.what, ...next.args)
      next.opened(box)
      return box
    } catch (error) {
      next.failed(error)
      return null
    } finally {
      this.openingQueued = false
    }
  }

  private addLayer(): UILayer {
    return this.root.addChild(newLayer())
  }
}

function newLayer(): UILayer {
  const layer = new UILayer()
  layer.touchEnabled = false
  return layer
}

function create(what: ToOpen): UIComponent {
  if (typeof what === 'string') return newUI(what)
  return isType(what) ? new (what as new () => UIComponent)() : (what as UIComponent)
}

function matches(view: UIComponent, match: Match): boolean {
  if (typeof match === 'string') return !!match && view.name === match
  if (typeof match === 'number') return view.componentType === match
  return view === match || view.constructor === match
}
