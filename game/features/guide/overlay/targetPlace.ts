import type { DisplayObject } from '../../../../engine/display/displayObject'
import { display } from '../../../../framework/runtime/display'

export interface Place {
  x: number
  y: number
  width: number
  height: number
}

/** Of some controls only a part is meant, or what is drawn beside them. */
const parts: Record<string, ((place: Place) => Place) | undefined> = {
  guide_myPlayerHead_c: ({ x, y, width, height }) => ({ x, y, width: width * 0.8, height: height * 0.8 }),
  guide_btn_kezhan: ({ x, y, width, height }) => ({ x: x - 80, y: y - 150, width, height }),
}

/** Where a control lies within the view, whatever scales the views that it lies in. */
export function placeIn(view: DisplayObject, target: DisplayObject, name: string): Place {
  const start = target.toGlobal(0, 0)
  const end = target.toGlobal(target.width, target.height)
  view.toLocal(start.x, start.y, start)
  view.toLocal(end.x, end.y, end)
  const place = {
    x: Math.min(start.x, end.x),
    y: Math.min(start.y, end.y),
    width: Math.abs(end.x - start.x),
    height: Math.abs(end.y - start.y),
  }
  return parts[name]?.(place) ?? place
}

/** Whoever scrolls it away has to find it again. */
export function isOnScreen(target: DisplayObject): boolean {
  const { x, y } = target.toGlobal(target.width / 2, target.height / 2)
  return x >= 0 && y >= 0 && x <= display.stageW && y <= display.stageH
}
