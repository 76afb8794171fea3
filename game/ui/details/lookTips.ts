import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setShownInLayout } from '../../core/view/layout'

interface LimitParts {
  lbl_activity: Label
  img_activity_limit: Image
}

/** Says where or how long something can be worn; without a text it can be worn always and everywhere. */
export function showLimit(
  { lbl_activity: label, img_activity_limit: sign }: LimitParts,
  text?: string,
  source = 'icon_activity_limit_png',
): void {
  setShownInLayout(label, !!text)
  sign.visible = !!text
  if (!text) return
  label.text = text
  sign.source = source
}

/** In the brackets of Chinese text, or in narrow ones. */
export function durabilityText(count: number | string, isNarrow = false): string {
  const word = tr('main@naijiu')
  return isNarrow ? `(${word}:${count})` : `（${word}: ${count}）`
}
