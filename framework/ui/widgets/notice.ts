import type { DisplayObject } from '../../../engine/display/displayObject'
import { display } from '../../runtime/display'

/** The widget's own data, else that of the nearest view around it that has some. */
export function dataOf(widget: DisplayObject): any {
  for (let each: DisplayObject | null = widget; each; each = each.parent) {
    const { data } = each as { data?: unknown }
    if (data) return data
  }
  return null
}

export function ownerOf(widget: DisplayObject): any {
  return display.getUIComponentParent(widget)
}
