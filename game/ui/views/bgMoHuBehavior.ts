import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { BlurFilter, type Filter } from '../../../engine/display/filters'
import { Rect } from '../../../engine/display/geometry'
import { RenderTexture } from '../../../engine/display/texture'
import { Event } from '../../../engine/events/event'
import { Bitmap } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { BaseBehavior } from '../../../framework/ui/behaviors/behavior'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { CoreEvents } from '../../core/const/events'
import { addDisposableListener } from '../../core/util/disposables'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** What is to be shown again must be there now: its picture is about to be drawn. */
    mohu_draw: true
  }
}

type View = UIComponent & { noMoHuFilter?: boolean }

let enabled = true

/** Switches the blurring for all views, open ones included. */
export function setMohuEnabled(flag: boolean): void {
  put(CoreEvents.mohu_enable_change, flag)
  enabled = flag
}

const viewsOf = (type: ComponentType) => UI.getUIComponentAll<View>(type)

/** What lies wholly beneath a view, from the lowest up. */
const coveredLayers: { readonly [Type in ComponentType]?: readonly ComponentType[] } = {
  [ComponentType.Box]: [ComponentType.Scene, ComponentType.Panel, ComponentType.Menu],
  [ComponentType.Panel]: [ComponentType.Scene],
}

/** Shows what lies beneath a box or panel as blurred pictures, which cost nothing while the view is open. */
export class BGMoHuBehavior extends BaseBehavior {
  /** Views that carry it and are open. Full-screen views hide what the pictures stand for. */
  static mohuNum = 0

  override readonly name = 'BGMoHuBehavior'
  private component: View | null = null
  private blurs = false
  private pictures: Disposable[] = []
  private listeners: Disposable[] = []
  private readonly looks: Filter[]

  constructor(addFilter = true) {
    super()
    this.looks = addFilter ? [new BlurFilter(8, 8)] : []
  }

  override get type(): string {
    return 'BGMoHuBehavior'
  }

  override enter(component: View): void {
    this.component = component
    this.blurs = enabled
    this.build()
    on(CoreEvents.mohu_enable_change, this.switched, this, this.listeners)
    this.listeners.push(addDisposableListener(display.stage, Event.PICTURES_LOST, this.enterAgain, this))
    BGMoHuBehavior.mohuNum++
    put(CoreEvents.mohu_change)
  }

  override exit(_component: View): void {
    BGMoHuBehavior.mohuNum--
    this.component = null
    this.pictures = dispose(this.pictures)
    this.listeners = dispose(this.listeners)
    put(CoreEvents.mohu_change)
  }

  private switched(flag: boolean): void {
    if (flag === this.blurs) return
    this.blurs = flag
    this.pictures = dispose(this.pictures)
    this.build()
  }

  /** What the pictures stand for is hidden by now and has to come back for new ones. */
  private enterAgain(): void {
    const component = this.component!
    this.exit(component)
    this.enter(component)
  }

  private build(): void {
    const { component } = this
    const layer = component?.parent
    const covered = component && coveredLayers[component.componentType]
    if (!this.blurs || !layer || !covered) return
    const mates = viewsOf(component.componentType)
    const above = mates.slice(mates.indexOf(component) + 1)
    // The higher view has pictures of all of it.
    if (above.some((each) => each.getBehaviorByName(this.name))) return
    put('mohu_draw')
    let index = 0
    for (const type of covered) if (this.showLayer(type, layer, index)) index++
    const onTop = UI.isTopBoxChild(component)
    for (const view of mates) {
      if (view === component || !view.visible) continue
      const isMate = view.parent === layer
      // Boxes of the lower layer all lie beneath those of the upper one.
      if (isMate ? layer.getChildIndex(view) > layer.getChildIndex(component) : !onTop) continue
      if (view.noMoHuFilter) this.blurInPlace(view)
      else if (isMate) this.showView(view, layer, layer.getChildIndex(view))
      else if (this.showView(view, layer, index)) index++
    }
  }

  /** The whole layer on which the views of a type lie. */
  private showLayer(type: ComponentType, target: DisplayContainer, index: number): Bitmap | null {
    const layer = viewsOf(type)[0]?.parent
    if (!layer?.visible) return null
    return this.show(layer, new Rect(0, 0, display.stageW, display.stageH), 1, target, index)
  }

  /** As much of a view as lies on the stage. */
  private showView(view: View, target: DisplayContainer, index: number): Bitmap | null {
    const { scaleX, scaleY } = view
    const { x, y } = view.toLocal(0, 0)
    const area = new Rect(x, y, display.stageW / scaleX, display.stageH / scaleY)
    return this.show(view, area, scaleX, target, index)
  }

  private show(
    what: DisplayContainer,
    area: Rect,
    scale: number,
    target: DisplayContainer,
    index: number,
  ): Bitmap | null {
    const texture = new RenderTexture()
    if (!texture.draw(what, area, scale)) {
      texture.dispose()
      return null
    }
    const picture = new Bitmap(texture)
    picture.name = 'screen print'
    picture.touchEnabled = false
    picture.filters = this.looks
    target.addChildAt(picture, index)
    this.pictures.push({
      dispose() {
        display.removeFromParent(picture)
        texture.dispose()
      },
    })
    return picture
  }

  private blurInPlace(box: View): void {
    box.filters = this.looks
    this.pictures.push({
      dispose() {
        box.filters = []
      },
    })
  }
}
