/*
 * Tells by the server's clock which phase a competition is in, with the caption and end time for a
 * countdown.
 */
import { tr } from '../../../framework/data/locale'
import { serverNow } from '../../core/time/serverClock'
import { GREEN } from '../../core/view/colours'
import type { RushRecord } from '../../models/rushTop/records'

interface Phase {
  caption: string
  endTime: number
  colour?: number
}

/** A competition runs, is settled, and then gives its rewards. */
export function phaseOf({ end, awardStart, awardEnd }: RushRecord): Phase {
  const now = serverNow()
  // No colour is given while it runs; when now equals end, the settling phase has already begun.
  if (now < end) return { caption: tr('main@eventing2', { time: '' }), endTime: end + 1 }
  const isSettled = now >= awardStart
  return {
    caption: tr(isSettled ? 'activity@state3' : 'activity@state6'),
    endTime: (isSettled ? awardEnd : awardStart) + 1,
    colour: GREEN,
  }
}
