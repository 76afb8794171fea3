import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { serverNow } from '../../core/time/serverClock'
import { statusHtml } from '../../core/view/format'
import { setShownInLayout } from '../../core/view/layout'
import { setHtmlText } from '../../core/view/richText'
import { PropId } from '../../shared/propIds'
import { isResGroupFree, markResGroupUse, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { setEnabled } from '../../ui/widgets/greyed'
import { playMovie } from '../../ui/widgets/playMovie'
import type { RebornOffer } from '../fighter'

/** By which the scene knows that a result shows. */
const resources = 'jiesuan'
const pictures = ['tip_win_png', 'bg_win_huashan_png', 'tip_lose_2_png', 'bg_lose_huashan_png']
/** How long boxes stay that close by themselves, in seconds. */
const patience = 10

/** Texts with the seconds left: of the button that leads out, and of the line below. */
export interface PartingWords {
  back: string
  tip: string
}

/** How a fight ended. All of its kinds have one name, so that a scene that is left can take away whichever is open. */
export abstract class ResultBox extends UIComponent {
  declare rect1: Image
  declare rect2?: Image
  declare btn_back?: Button
  declare btn_relife?: Button
  declare g_cost?: Group
  declare img_icon?: Image
  declare lbl_cost?: Label
  declare lbl_losetip?: Label

  /** The player has paid to stand up again. */
  isReborn = false
  /** Another part of the game opens now: the way home from the scene is not to be taken. */
  jumpRemove = false
  /** Until the server has answered. */
  isPaying = false

  constructor(skin: string) {
    super()
    this.name = 'FightResult'
    this.skinName = skin
  }

  override onReady(..._args: unknown[]): void {
    markResGroupUse(resources)
    this.disposeArr.push({ dispose: release })
    this.on('remove_fightresult', (jump?: boolean) => this.removeMe(!!jump))
    for (const area of [this.rect1, this.rect2]) if (area) this.tap(area, this.onAreaTap, this)
  }

  protected onAreaTap(): void {
    this.close()
  }

  removeMe(jump: boolean): void {
    this.jumpRemove = jump
    UI.remove(this)
  }

  /** While he pays the player stays. */
  protected close(): void {
    if (!this.isPaying) this.removeMe(false)
  }

  protected playOutcome(movie: string, parent: DisplayContainer, x: number, y: number): void {
    const options = { movie, parent, x, y, scale: 0.8, pool: false, onceAutoDispose: true, context: this }
    void this.delayFun(() => playMovie(options), 150)
  }

  // The way back to life

  protected offerReturn(offer: RebornOffer | null, autoQuit: boolean, words: PartingWords): void {
    const { btn_back: back, btn_relife: rise, g_cost, lbl_losetip: tip } = this
    const isTimed = !!offer || autoQuit
    if (g_cost) setShownInLayout(g_cost, !!offer)
    if (tip) setShownInLayout(tip, isTimed)
    if (back) {
      setShownInLayout(back, isTimed)
      this.tap(back, this.close, this)
    }
    if (offer && rise) {
      this.showPrice(offer)
      setEnabled(rise, offer.lft > 0)
      rise.whyNot = 'main@rebornSpent'
      this.tap(rise, () => this.onReborn(offer))
    }
    if (isTimed) this.countDown(offer?.endTime ?? serverNow() + patience, words)
  }

  private showPrice({ cost, lft }: RebornOffer): void {
    const hasPill = PropModel.hasEnough(PropId.rebornItem, 1)
    if (this.img_icon) this.img_icon.source = getItemIcon(hasPill ? PropId.rebornItem : PropId.gc)
    if (this.lbl_cost)
      setHtmlText(this.lbl_cost, tr('main@rebornTip1', { cost: hasPill ? 1 : cost, time: Math.max(0, lft) }))
  }

  private countDown(end: number, words: PartingWords): void {
    const show = () => {
      const time = Math.max(0, end - serverNow())
      if (this.btn_back) this.btn_back.label = tr(words.back, { time })
      if (this.lbl_losetip) setHtmlText(this.lbl_losetip, tr(words.tip, { time: statusHtml(time) }))
      if (!time) this.close()
    }
    setInterval(show, null, 1000, this.disposeArr)
    show()
  }

  /**
   * Paid once, however often it is tapped. A refusal closes the box as well: the server has let the player go. Without an
   * answer he may ask again, for the same payment.
   */
  async onReborn({ cost, buy }: RebornOffer): Promise<void> {
    if (this.isPaying) return
    if (!PropModel.hasEnough(PropId.rebornItem, 1) && !PropModel.hasEnoughGc(cost, true)) return
    this.isPaying = true
    const payment = await buy()
    this.isPaying = false
    if (payment === 'unknown') return
    this.isReborn = payment !== 'refused'
    UI.remove(this)
  }
}

function release(): void {
  markResGroupUse(resources, false)
  if (isResGroupFree(resources)) releaseFeatureRes(resources, pictures)
}
