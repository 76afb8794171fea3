import type { Label } from '../../../engine/text/label'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { time } from '../../../framework/runtime/time'
import { isActivityOpen } from '../../core/activity/activityList'
import { getBlock } from '../../core/net/getBlock'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { setHtmlText } from '../../core/view/richText'
import { growsBackTo } from '../../models/regrowth'
import { type CountRow, countStep } from '../../shared/counts'
import { PropId } from '../../shared/propIds'

/** Something that the player has so much of, and that grows back by itself. */
export interface Stock {
  has: number
  most: number
  nextTime: number
}

export function staminaStock(): Stock {
  const { phy, nextTime } = getUserField('phyInfo')
  return { has: phy, most: growsBackTo(PropId.tili)!, nextTime }
}

/** Searches of the tomb, for those who have been there. */
export function tombSearches(): Stock & { bought: number } {
  const { findNum = 0, max = 0, buyNum = 0, ts = 0 } = getBlock('Tomb.getInfo')?.uInfo ?? {}
  return { has: findNum, most: max, nextTime: ts, bought: buyNum }
}

/** Where the search for the tomb goes on now. */
export const searchParams = (bought: number) => ({
  num: bought + 1,
  isCross: isActivityOpen('crossTomb') ? 1 : 0,
})

export const countRows = (itemId: number): CountRow[] => getConfig('count_json', itemId) ?? []

/** The next purchase of the day. */
export function nextStep(itemId: number, bought: number): Required<CountRow> {
  return { cost: 0, value: 0, ...countStep(countRows(itemId), bought) }
}

/** Writes how much there is, and while that is too little when there will be more; then `again` is called. */
export function showStock(label: Label, stock: Stock, again: () => unknown): Disposable | null {
  const { has, most: max, nextTime } = stock
  const write = (t: string) => tr('main@tiliRecover', { has, max, t })
  if (has >= max) label.text = `${has}/${max}`
  else if (isOver(nextTime)) setHtmlText(label, write('00:00'))
  else
    return new Countdown({
      component: label,
      endTime: nextTime + 1,
      timeColor: 0,
      complete: again,
      trKey: (left: number) => write(time.leftCountdown(left, 'mm:ss')),
    })
  return null
}
