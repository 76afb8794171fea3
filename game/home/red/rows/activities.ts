/*
 * Makes the badge rows that several events share, one factory for each kind of reward, with the
 * event's id as argument. The factories spread the same gates and differ in what they hear and
 * test. Gifts and chests count only while the event runs, whereas rewards for places wait for the
 * awards and end with them.
 */
import { getConfig } from '../../../../framework/data/tables'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActBuyTable, getActFunKey } from '../../../core/activity/eventCatalogue'
import type { RoundOf } from '../../../core/net/replies'
import { getGameSetValue } from '../../../core/player/gameSet'
import { dayStart, isOver } from '../../../core/time/gameDay'
import { capitalize } from '../../../core/view/wording'
import { hasRankReward } from '../../../models/rushTop/rushTopModel'
import { DECIDED } from '../../../shared/events/guildBattle'
import { mayHaveGifts } from '../keepers/giftsLeft'
import { type RedRow, returns } from '../redRow'

/** What the events between guilds and servers have in common: gifts, chests for stamina spent, rewards for places. */

const gates = (act: string) => ({ feature: 'commActPart', fun: getActFunKey(act), act, later: true }) as const

function running<Id extends string>(act: Id): RoundOf<Id> | undefined {
  const event = ActivityManager.getActivity(act)
  return event && isOver(event.start) && !isOver(event.end) ? event : undefined
}

export const CommActGiftPacksRed = (act: string): RedRow => ({
  ...gates(act),
  hears: ['commActGiftPacks_upDate_canGet', 'next_day_change'],
  // Once the setting equals the start of today the row stays dark until the next day, whatever
  // mayHaveGifts says.
  test: () => running(act) && getGameSetValue(`${act}_GiftPacksAwded`) !== dayStart() && mayHaveGifts(act),
})

/** Those with chests for stamina. */
type ChestEvent = 'crossArena' | 'practice' | 'yumenPass' | 'palace' | 'crossPalace'

export const CommActTicketRed = (act: string): RedRow => ({
  ...gates(act),
  test: () => {
    const event = running(act as ChestEvent)
    if (!event) return false
    const chests = getConfig<Record<string, { cost: number }> | null>(getActBuyTable(act)!) ?? {}
    const opened = event.awardNode ?? []
    // awardNode holds positions in the table, counted from 0, not its keys. With costs 100 and
    // 300, stamina 300 and awardNode [0], the second chest still lights the row.
    return Object.values(chests).some(({ cost }, at) => Number(event.phy) >= cost && !opened.includes(at))
  },
})

export const CommActRankRed = (act: string): RedRow => ({
  ...gates(act),
  hears: ['RedDot.getInfo'],
  test: (red) => {
    const event = ActivityManager.getActivity(act)
    if (!event || isOver(event.awardEnd!)) return false
    const isDecided = /guildBattle$/i.test(act) && event.status === DECIDED
    const isTime = isDecided || returns(Number(event.awardStart), red)
    // A reward may be filed under any of three names, for palace also svPalace and psPalace.
    return isTime && [act, `sv${capitalize(act)}`, `ps${capitalize(act)}`].some(hasRankReward)
  },
})
