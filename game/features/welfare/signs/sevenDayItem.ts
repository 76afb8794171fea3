import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import type { RewardEntry } from '../../../core/types/records'
import type { PropItemComp } from '../../../ui/items/propItemComp'

export interface SevenDay {
  day: number
  awards: RewardEntry[]
  /** What is said on that day, in three parts. */
  desc?: string
  canGet: boolean
  hasGet: boolean
  isCur: boolean
}

/** "ItemQiandaoQiriSkin". */
export interface SevenDayItem extends DisplayObject {
  comp_propItem: PropItemComp
  img_icon: DisplayObject
  img_bg: DisplayObject
  img_day: Image
}

/** Days with something better. */
const great = [2, 4, 7]

export function showDay(item: SevenDayItem, { day, awards, canGet, hasGet, isCur }: SevenDay): void {
  const { comp_propItem: gift, img_icon: taken, img_bg: frame, img_day: caption } = item
  gift.setProp({ ...awards[0]!, opts: { nameVisible: false } })
  // Today's is taken by a tap, the others say what they are.
  gift.touchEnabled = gift.touchChildren = !canGet
  if (great.includes(day)) gift.showMv()
  taken.visible = hasGet
  frame.visible = isCur
  caption.source = `tip_qiri_day_${day}_png`
}
