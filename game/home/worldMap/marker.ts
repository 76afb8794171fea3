import type { DisplayObject } from '../../../engine/display/displayObject'
import { Shape } from '../../../engine/display/shape'
import type { Component } from '../../../framework/ui/component'

/** The player's head on a map, where he stands. */
export type Marker = Component & Record<'f2_1' | 'f2' | 'body', DisplayObject>

/** Hair and clothes are larger than the marker. */
export function clipMarker(marker: Marker): void {
  for (const name of ['f2_1', 'f2', 'body'] as const)
    marker[name].mask = marker.addChild(new Shape().circle(53, 49, 32).fill(0))
}
