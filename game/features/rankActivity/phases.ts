import { tr } from '../../../framework/data/locale'
import { serverNow } from '../../core/time/serverClock'
import type { RushRecord } from '../../models/rushTop/records'

/** 02天05时30分, and seconds where somebody waits for the end. */
export function timeMask(withSeconds = true): string {
  const minutes = `dd${tr('main@day')}hh${tr('main@hour')}mm${tr('main@min')}`
  return withSeconds ? `${minutes}ss${tr('main@sec')}` : minutes
}

interface Phase {
  caption: string
  endTime: number
  colour?: number
}

const green = 0x58b431

/** A competition runs, is settled, and then gives its rewards. */
export function phaseOf({ end, awardStart, awardEnd }: RushRecord): Phase {
  const now = serverNow()
  if (now < end) return { caption: tr('main@eventing2', { time: '' }), endTime: end + 1 }
  const isSettled = now >= awardStart
  return {
    caption: tr(isSettled ? 'activity@state3' : 'activity@state6'),
    endTime: (isSettled ? awardEnd : awardStart) + 1,
    colour: green,
  }
}
