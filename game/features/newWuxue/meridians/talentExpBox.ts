import { tr } from '../../../../framework/data/locale'
import { paramText } from '../../../core/util/param'
import { parsePrizes } from '../../../shared/prizes'
import { FilledExpBox } from '../../../ui/growth/filledExpBox'

/** Experience that becomes things: a point for the meridians, or a book about ultimates. */
export type Conversion = 'talentExpConvert' | 'uniqueSkillExp'

/** How much of it the player has, and how many things it has become. */
export interface ExpState {
  value: number
  lv: number
}

const texts: Record<Conversion, { type: string; full: string }> = {
  talentExpConvert: { type: 'wuxue@talentExp', full: 'wuxue@talentExpFull' },
  uniqueSkillExp: { type: 'wuxue@uniqueExp', full: 'wuxue@uniqueExpFull' },
}

export function conversionOf(kind: Conversion) {
  const [price, gain] = parsePrizes(paramText(kind))
  return { full: price!.num, gain: gain!, type: tr(texts[kind].type) }
}

export class TalentExpBox extends FilledExpBox {
  override onReady(kind: Conversion, before: ExpState, after: ExpState): void {
    const { full, gain, type } = conversionOf(kind)
    const times = after.lv - before.lv
    const gained = { propId: gain.propId, num: gain.num * times }
    this.pro.lbl_type.text = type
    this.lbl_des.text = tr(texts[kind].full)
    this.fill({ full, from: before.value, times, rest: after.value, gained })
  }
}
