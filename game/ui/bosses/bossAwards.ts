import { tr } from '../../../framework/data/locale'
import { sortByQuality } from '../../core/items/rewards'
import { show } from '../../core/util/display'
import type { SpecialAward } from '../../shared/tables'
import { mark } from '../items/marks'
import { PaperPropItem } from '../items/propItem'
import type { ItemParts } from '../items/propItemData'

type Special = NonNullable<SpecialAward['special']>

/** Of each kind of award: whether only the owner of a boss gets it, and how likely it is where it is not sure. */
type AwardMarks = Readonly<Partial<Record<Special, { isOwners?: true; chance?: 'main@pro' | 'main@hPro' }>>>

/** An award on paper that says for whom it is; what is only likely says so in place of a number. */
export const awardItem = (marks: AwardMarks) =>
  class BossAwardItem extends PaperPropItem {
    declare g_num?: ItemParts['g_num']
    declare lbl_num?: ItemParts['lbl_num']

    override onDataUpdate(record: SpecialAward | null): void {
      super.onDataUpdate(record)
      if (!record) return
      const { isOwners, chance } = marks[record.special!] ?? {}
      mark(this, 'tip_guishu', isOwners)
      mark(this, 'img_guishu', isOwners)
      mark(this, 'tips4', chance)
      const label = mark(this, 'lbl_pro', chance)
      if (label && chance) label.text = tr(chance)
      if (chance) for (const part of [this.g_num, this.lbl_num]) show(part, false)
    }
  }

/** In which awards come; those that are not named follow, and none is more than another where there is no order. */
type Order = readonly (Special | undefined)[]

const luckiestFirst: Order = [2, 1, 3, 4, undefined]
/** The marked ones, then the others. */
export const markedFirst: Order = []

export function sortAwards<T extends SpecialAward>(awards: readonly T[], order = luckiestFirst): T[] {
  const rank = ({ special }: T) => (order.length ? order.indexOf(special || undefined) : special ? 0 : 1)
  return sortByQuality(awards.map((award) => Object.assign({}, award))).sort((a, b) => rank(a) - rank(b))
}

/** Of the trials that are there every day. */
export const DailyBossPropItem = awardItem({
  1: { isOwners: true },
  2: { isOwners: true, chance: 'main@pro' },
  3: { chance: 'main@pro' },
  4: { chance: 'main@pro' },
})
