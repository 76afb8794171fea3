import { tooltipTR } from '../../../framework/ui/tooltip'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'

/** How long a sect's gate stays shut for whoever was caught sneaking past it; ends by sect, in server seconds. */
const ends = new Map<number, number>()

onSessionEnd(() => ends.clear())

export const getLanJieMaxCd = (): number => 5

export function setLanJieCd(sect: number): void {
  ends.set(sect, serverNow() + getLanJieMaxCd())
}

export const getGroupLanJieCd = (sect: number): number => (ends.get(sect) ?? 0) - serverNow()

export function isInLanJieCd(sect: number, tip = true): boolean {
  const left = getGroupLanJieCd(sect)
  if (left <= 0) return false
  if (tip) tooltipTR('main@enterGroupCd', { 0: String(left) })
  return true
}
