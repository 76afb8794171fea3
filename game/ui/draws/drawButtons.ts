import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { setShownInLayout } from '../../core/view/layout'
import { type DrawPrice, type DrawSize, paymentOf } from '../../shared/draws'
import type { AwardRow } from '../../shared/tables'
import type { BadgeButton } from '../details/badgeButton'

/** The parts of a view that say how one draw, or ten, can be had. */
interface DrawParts {
  btn_one: BadgeButton
  btn_ten: BadgeButton
  img_icon_one: Image
  lbl_num_one: Label
  img_icon_ten: Image
  lbl_num_ten: Label
  /** Shows while one is free, and the time until then while none is. */
  img_icon_1: DisplayObject
  grp_free: Group
  lbl_time: Label
}

/** What the next draw takes, as the server reckons it too. */
export const nextPayment = (price: DrawPrice, times: DrawSize): 'free' | AwardRow =>
  paymentOf(price, times, (item) => PropModel.getNum(item), serverNow())

/** Shows the prices of draws, and counts down until one is free. */
export class DrawButtons implements Disposable {
  private countdown: Countdown | null = null

  constructor(
    private readonly view: DrawParts,
    /** Something is free from now on. */
    private readonly freed: () => void,
  ) {}

  /** The texts are those of the button for one, when it is free and else. */
  show(price: DrawPrice, [free, one]: [free: string, one: string]): boolean {
    const { view } = this
    const withoutFree: DrawPrice = { ...price, freeAt: undefined }
    this.showCost(view.img_icon_one, view.lbl_num_one, nextPayment(withoutFree, 1) as AwardRow)
    this.showCost(view.img_icon_ten, view.lbl_num_ten, nextPayment(withoutFree, 10) as AwardRow)
    const { freeAt } = price
    const isFree = freeAt !== undefined && isOver(freeAt)
    view.img_icon_1.visible = isFree
    view.btn_one.label = isFree ? free : one
    setShownInLayout(view.grp_free, freeAt !== undefined && !isFree)
    this.dispose()
    if (freeAt !== undefined && !isFree)
      this.countdown = new Countdown({
        component: view.lbl_time,
        endTime: freeAt,
        format: 'hh:mm:ss',
        complete: this.freed,
      })
    return isFree
  }

  dispose(): void {
    this.countdown?.dispose()
    this.countdown = null
  }

  private showCost(icon: Image, label: Label, { propId, num }: AwardRow): void {
    icon.source = getItemIcon(propId)
    label.text = `x${num}`
  }
}
