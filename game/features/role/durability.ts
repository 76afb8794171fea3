import type { ProgressBar } from '../../../engine/ui/controls'
import { tr } from '../../../framework/data/locale'

/** How long something that wears out will still last. */
export function showDurability(bar: ProgressBar, left: number, most = 100): void {
  bar.labelFunction = (value) => `${tr('main@naijiu')}:${value}`
  bar.maximum = most
  bar.value = left
}
