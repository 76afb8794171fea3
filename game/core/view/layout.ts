import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Texture } from '../../../engine/display/texture'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { addDisposableListener } from '../util/disposables'

type Fields = Record<string, any>

/** Hides a part and closes the gap that it would leave. */
export function setShownInLayout(component: UIElement, shown: boolean): void {
  component.visible = component.includeInLayout = shown
}

/** Takes an object's touches away and later gives back those that it had. */
export function setTouchable(object: DisplayObject, touchable: boolean): void {
  const target = object as Fields
  for (const flag of ['touchEnabled', 'touchChildren']) {
    const memory = flag === 'touchEnabled' ? '__oTouchEnabled__' : '__oTouchChildren__'
    if (touchable) {
      if (target[memory] !== undefined) target[flag] = target[memory]
    } else {
      target[memory] ??= target[flag]
      target[flag] = false
    }
  }
}

/** The top of the object's ancestors (the stage when it stands there), or false when one of them is hidden. */
export function isVisibleOnStage(object: DisplayObject | null | undefined): DisplayObject | false {
  if (!object) return false
  let top = object
  for (let each: DisplayObject | null = object; each; each = each.parent) {
    if (each !== each.stage && !each.visible) return false
    top = each
  }
  return top
}

export function isDescendantOf(object: DisplayObject, container: DisplayObject): boolean {
  return object.isInside(container)
}

/** Fits parts of a view into the screen, now and whenever the window gets another shape. */
export function keepFitted(view: { disposeArr: Disposable[] }, place: () => void): void {
  place()
  view.disposeArr.push(addDisposableListener(display.stage, Event.RESIZE, place))
}

/** How wide the stage is in the pixels of the component's parent. */
export function getStageWidthIn(component: DisplayObject): number {
  let width = display.stageW
  for (let each = component.parent; each && each !== display.stage; each = each.parent) width /= each.scaleX
  return width
}

/** On low screens views are shown smaller: a picture that is only as wide as they are grows out to the edges. */
export function reachEdges(picture: DisplayObject, width = 750): void {
  picture.scaleX = picture.scaleY = Math.max(1, getStageWidthIn(picture) / width)
}

/** Lets an object turn and grow around its middle, without moving it. */
export function setCenterAnchor(object: DisplayObject, width = object.width, height = object.height): void {
  object.anchorOffsetX = width / 2
  object.anchorOffsetY = height / 2
  object.x += width / 2
  object.y += height / 2
}

/** With `centre` the picture stands in the middle of its container once its size is known. */
export function setImageSource(image: Image, source: string | Texture | null, centre = false): void {
  image.removeEventListener(Event.COMPLETE, centreWhenLoaded)
  // What is there already tells of no load.
  const loads = typeof source === 'string' && !(source === image.source && image.texture?.bitmap)
  if (centre && loads) image.addEventListener(Event.COMPLETE, centreWhenLoaded)
  image.source = source
  if (centre && !loads && source) centreImage(image)
}

/** For pictures that not every build has: the part keeps what it shows without them. */
export function setKnownSource(image: Image, source: string): void {
  if (resources.knows(source)) image.source = source
}

function centreWhenLoaded({ target }: Event): void {
  const image = target as Image
  image.removeEventListener(Event.COMPLETE, centreWhenLoaded)
  centreImage(image)
}

/** Stands for an object that is drawn in another layer than its parent's. */
interface Mover {
  scaleX: number
  scaleY: number
  parent?: { displayObj: DisplayObject } | null
}

function centreImage(image: Image): void {
  const { moveItem } = image as Image & { moveItem?: Mover }
  const moved = moveItem?.parent ? moveItem : undefined
  const container = moved ? moved.parent!.displayObj : image.parent
  if (!container) return
  const { scaleX, scaleY } = moved ?? image
  image.x = (container.width - image.width * scaleX) / 2
  image.y = (container.height - image.height * scaleY) / 2
}

/** Fight effects scale their flight times by this distance. */
export function getFlightRefDistance(): number {
  return display.stageH - 408
}

/** Remembers a property's value beside it, so that a view can find its way back. */
export function saveOriginProp(object: object, key: string): void {
  const value = (object as Fields)[key]
  if (value != null) (object as Fields)[`__${key}__`] = value
}

export function getOriginProp(object: object, key: string): any {
  return (object as Fields)[`__${key}__`]
}
