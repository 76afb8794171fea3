import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Label } from '../../../framework/ui/widgets/labels'
import { CREAM, RED } from '../../core/view/colours'

export type WearBar = ProgressBar & { txt_value: Label; thumb: Image }

/** With less it is time to mend it. */
export const goodWear = 40

/** What is left of something that fights wear down. `fills` begins the names of the two pictures that fill the bar. */
export function showWear(bar: WearBar, left: number, whole: number, fills: string, onPaper = false): void {
  const { txt_value: text } = bar
  const isLow = left < goodWear
  bar.maximum = whole
  bar.value = left
  text.text = `${tr('main@naijiu')}:${left}`
  text.textColor = isLow ? RED : onPaper ? 0x5b4632 : CREAM
  text.stroke = isLow || onPaper ? 0 : 1.5
  bar.thumb.source = `${fills}_${isLow ? 'red' : 'thumb'}_png`
}
