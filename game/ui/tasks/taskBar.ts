/*
 * Fills a bar and its label from one count: 12 of 10 gives a full bar that reads 12/10.
 */
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Label } from '../../../framework/ui/widgets/labels'

export function showCount(bar: ProgressBar & { lbl: Label }, count: number, target: number): void {
  bar.maximum = target
  bar.value = Math.min(count, target)
  bar.lbl.text = `${count}/${target}`
}
