/*
 * Writes the guild's level and experience into whatever label and bar it is handed, reading the
 * shared JinLanModel at the moment of the call, so it must be called again after a change.
 */
import type { ProgressBar } from '../../../engine/ui/controls'
import { tr } from '../../../framework/data/locale'
import { singleton } from '../../../framework/runtime/singleton'
import type { Label } from '../../../framework/ui/widgets/labels'
import { JinLanModel } from '../../models/guild/jinLanModel'

/** The guild's level, and how far the next one is. */
export function showGuildExp({
  lbl_level,
  progress_exp: bar,
}: {
  lbl_level: Label
  progress_exp: ProgressBar
}): void {
  const { p, c, isMaxLv } = singleton(JinLanModel)
  lbl_level.text = String(p.lv ?? 0)
  bar.labelFunction = isMaxLv ? () => tr('main@xslMaxLv') : (value, most) => `${Math.floor(value)}/${most}`
  // At the highest level 1 of 1 fills the bar, whatever exp is.
  bar.maximum = isMaxLv ? 1 : (c?.exp ?? 1)
  bar.value = isMaxLv ? 1 : (p.exp ?? 0)
}
