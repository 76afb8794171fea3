import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Component } from '../../../framework/ui/component'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { setListData } from './listData'
import { tapTip } from './powerTip'

/** Says what a power is made of, with "PowerFiguresSkin". */
export type FigureTip = Component & { list: List }

export interface Figure {
  name: string
  value: string
}

export const figure = (name: string, value: number | string): Figure => ({ name, value: String(value) })

/** The tip opens with a tap on the power, and goes with the next one beside it. */
export function explainPower(
  view: Component | UIComponent,
  power: DisplayObject,
  tip: FigureTip,
  figures: () => Figure[],
): void {
  const shown = () => setListData(tip.list, figures())
  view.disposeArr.push(tapTip(view, power, tip, { onStage: true, shown }))
}
