/*
 * Turns a list of awards into coloured text lines and shows them together, at once or after a
 * delay. When no award yields a line, nothing is shown and no timer starts.
 */
import { tr } from '../../../../framework/data/locale'
import { setTimeout } from '../../../../framework/runtime/timers'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { inSession } from '../../../core/session/onSessionEnd'
import type { RewardEntry } from '../../../core/types/records'
import { getQualityColor } from '../../../core/view/format'
import { FlyPropItem } from '../../../ui/items/flyPropItem'

type Awards = readonly Partial<RewardEntry>[]

/** The time that the line about the treasure itself takes. */
export const afterNews = 1500

/** Tells what chips and boxes have become that nobody needed. */
export function showBookDecompose({ awds = [] }: { awds?: Awards }, delay = 0): void {
  // What an award turned into goes before the award itself: propId 5 with toId 9 and toNum 20
  // gives one line, for 20 of item 9. An award with neither id gives none.
  const lines = awds.flatMap(({ propId, num, toId, toNum }) => {
    if (toId) return line('arm@fenjie', toId, toNum)
    return propId ? line('main@tjfenjie', propId, num) : []
  })
  if (!lines.length) return
  const show = inSession(() => FlyPropItem.show(lines))
  if (delay) setTimeout(show, null, delay)
  else show()
}

/**
 * A missing count reads 0, and an item without a table row takes the colour of quality 0.
 */
function line(text: string, id: number, num = 0) {
  const color = getQualityColor(getItemRow(id)?.quality ?? 0)
  return { custom: true as const, name: tr(text, { color, name: PropModel.getName(id), num }) }
}
