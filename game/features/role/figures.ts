import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Component } from '../../../framework/ui/component'
import type { List } from '../../../framework/ui/widgets/lists'
import { getEquipMasterPer } from '../../models/equipMaster'
import { EquipSlot } from '../../models/equipSlot'
import { setListData } from '../../ui/widgets/listData'
import { tapTip } from '../../ui/widgets/powerTip'

/** Says what a power is made of, with "PowerFiguresSkin". */
export type FigureTip = Component & { list: List }

interface Figure {
  name: string
  value: string
}

export const figure = (name: string, value: number | string): Figure => ({ name, value: String(value) })

/** What the equipment mastery adds to everything. */
export const masteryFigures = (): Figure[] =>
  (['atk', 'def', 'hp'] as const).map((key) => figure(`main@${key}`, `+${getEquipMasterPer(key)}%`))

export const equipFigures = (): Figure[] => [
  figure('main@equipFpBase', EquipSlot.getDisplayBaseFp()),
  figure('main@equipFpMaster', EquipSlot.getDisplayMasterFp()),
  figure('main@equipFpStrength', EquipSlot.getDisplayStrengthFp()),
  figure('main@equipFpEntry', EquipSlot.getDisplayEntryFp()),
  ...masteryFigures(),
]

/** The tip opens with a tap on the power, and goes with the next one beside it. */
export function explainPower(
  view: Component,
  power: DisplayObject,
  tip: FigureTip,
  figures: () => Figure[],
): void {
  const shown = () => setListData(tip.list, figures())
  view.disposeArr.push(tapTip(view, power, tip, { onStage: true, shown }))
}
