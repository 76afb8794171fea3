import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { ColorMatrixFilter } from '../../../engine/display/filters'
import { Rect } from '../../../engine/display/geometry'
import { RenderTexture } from '../../../engine/display/texture'
import { RectShape } from '../../../engine/ui/image'
import { functions } from '../../../framework/runtime/functions'

const grey = [0.3, 0.6, 0, 0, 0]
/** The one that all greyed pictures share. */
const getGrayFilter = functions.once(() => new ColorMatrixFilter([...grey, ...grey, ...grey, 0, 0, 0, 1, 0]))

/** Otherwise the first greyed picture holds up its frame until the graphics card has learnt how. */
export function prepareGrey(): void {
  const sample = new DisplayContainer()
  sample.addChild(new RectShape()).setLayoutSize(1, 1)
  sample.filters = [getGrayFilter()]
  const print = new RenderTexture()
  print.draw(sample, new Rect(0, 0, 1, 1))
  print.dispose()
}

type Switched = DisplayObject & { enabled?: boolean; noAnimation?: boolean }

/** Greys a component and takes its touches, or gives both back. `noAnimation`: it does not light up either. */
export function setEnabled(
  component: Switched,
  enabled: boolean,
  setFlag = true,
  options?: { noAnimation?: unknown },
): void {
  setGrey(component, enabled)
  if (setFlag) component.enabled = enabled
  if (options?.noAnimation) component.noAnimation = !enabled
}

/** Back to normal it loses whatever filter it had; greyed it keeps another one. */
export function setGrey(component: DisplayObject, normal: boolean): void {
  const filtered = !!component.filters?.length
  if (normal && filtered) component.filters = null
  else if (!normal && !filtered) component.filters = [getGrayFilter()]
  // What is greyed mostly stands still, and filtering it anew in every frame costs more than all pictures around it.
  component.cached = !!component.filters
}
