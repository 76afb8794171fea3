import { cache } from '../../../../framework/data/cache'
import { on, put } from '../../../../framework/runtime/events'
import { isPillItem } from '../../../core/items/itemKinds'
import { PropModel } from '../../../core/items/propModel'
import { getUserField } from '../../../core/player/userField'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { delayCall } from '../../../core/view/delays'
import { HechengHelper } from '../../../models/bag/hechengHelper'
import { TakePillModel } from '../../../models/bag/takePillModel'
import { tableRows } from '../../../models/tableRows'
import { TokenItemModel } from '../../../models/token/tokenItemModel'
import { FunKey } from '../../../shared/funKey'
import { ItemEffectType, ItemType } from '../../../shared/itemKinds'
import type { RedRow } from '../redRow'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Badges of its pages can tell anew. */
    bag_looked_through: true
  }
}

/** Things in the bag that want attention. It is looked through once for all badges. */

const ALL = 'all'
const pageOf = (type: number, effect: number, grade = 0) => `${type}_${effect}_${grade}`

/** The pages on which something waits, and how often all were looked through. */
let pages = new Set<string>()
let times = 0

function lookThrough(): void {
  pages = new Set()
  if (!getUserField()) return
  for (const item of PropModel.getList()) {
    const isPill = !!item.c && isPillItem(item.c)
    // All pills give the same answer, and have a page of their own.
    if ((isPill && pages.has(ALL)) || !item.isRed) continue
    pages.add(ALL)
    if (isPill) continue
    const { type, effectType, cId } = item
    pages.add(pageOf(type, 0)).add(pageOf(type, effectType))
    if (type !== ItemType.hecheng) pages.add(pageOf(0, 0))
    else if (effectType === ItemEffectType.gem)
      pages.add(pageOf(type, effectType, tableRows.row('gem', cId)?.type))
  }
  times++
  put('bag_looked_through')
}

const lookSoon = () => delayCall(lookThrough, null)

cache.onCache('Bag.getList', lookSoon)
cache.onChange('Bag.getList', lookSoon)
for (const event of ['bag_red_change', 'module_unlock', 'user_lv_change'] as const) on(event, lookSoon)
onSessionEnd(() => pages.clear())

/** A new badge waits until the bag has been looked through for it too. */
function rowOf(page: string): RedRow {
  let before: number | undefined
  return {
    feature: 'bag',
    hears: ['bag_looked_through'],
    test: () => {
      if (before === undefined) {
        before = times
        lookSoon()
      }
      return times > before && pages.has(page)
    },
  }
}

export const BagRed = rowOf(ALL)

/** Of one type and use, 0 for any; of gems those of a grade. Type 0 is all that no page of its own shows. */
export const BagTypeRed = (type: number, effect = 0, gemGrade = 0): RedRow =>
  rowOf(pageOf(type, effect, gemGrade))

export const BagPillRed: RedRow = {
  feature: 'bag',
  hears: ['Bag.getList', 'TakePill.getList', 'bag_red_change', 'module_unlock', 'user_lv_change'],
  later: true,
  test: () => TakePillModel.getRed(),
}

/** A token can be made of lesser ones. */
export const TokenBagRed: RedRow = {
  feature: 'bag',
  fun: FunKey.lingpai,
  hears: ['Token.getList', 'TokenObtained.getList'],
  test: () => TokenItemModel.getList().some(({ cId }) => HechengHelper.checkToken(cId)),
}
