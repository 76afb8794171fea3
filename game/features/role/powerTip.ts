import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Component } from '../../../framework/ui/component'
import type { List } from '../../../framework/ui/widgets/lists'
import { getEquipMasterPer } from '../../models/equipMaster'
import { setListData } from '../../ui/widgets/listData'

/** What a power is made of. It fills the view, so that a tap anywhere closes it. */
export type PowerTip = Component & { list: List }

interface Figure {
  name: string
  value: string
}

export const figure = (name: string, value: number | string): Figure => ({ name, value: String(value) })

/** What the mastery adds to all that is worn. */
export const masteryFigures = (): Figure[] =>
  (['atk', 'def', 'hp'] as const).map((key) => figure(`main@${key}`, `+${getEquipMasterPer(key)}%`))

export function bindPowerTip(
  owner: Pick<Component, 'tap'>,
  power: DisplayObject,
  tip: PowerTip,
  figures: () => Figure[],
): void {
  owner.tap(power, () => {
    setListData(tip.list, figures())
    tip.visible = true
  })
  owner.tap(tip, () => {
    tip.visible = false
  })
}
