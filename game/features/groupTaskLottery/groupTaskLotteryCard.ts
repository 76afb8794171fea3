/*
 * Draws one card of the lottery, face down while its data has no propId and turning by itself as
 * soon as one arrives. The player's own card turns at once with its marks, the others a second
 * later. A turn shrinks the back to nothing, swaps the sides and widens the front.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { UIElement } from '../../../engine/ui/uiElement'
import { setTimeout } from '../../../framework/runtime/timers'
import { Item } from '../../../framework/ui/widgets/item'
import type { PropItemComp } from '../../ui/items/propItemComp'

/** Nothing yet, or what it shows once it is turned. */
export interface DealtCard {
  propId?: number
  num?: number
  /** The one that the player has chosen. */
  isMy?: boolean
}

const halfTurnMs = 500
/** The others turn when the player has seen his own. */
const othersWaitMs = 1000

/** A card that turns once. */
export class GroupTaskLotteryCard extends Item {
  declare grp_off: UIElement
  declare grp_on: UIElement
  declare item_1: PropItemComp
  declare mv: UIElement
  declare img_yes1: UIElement
  declare img_hasGet: UIElement
  declare ani: UIElement
  private isTurned = false

  override onDataUpdate(card: DealtCard | null): void {
    // Later updates are ignored once the turn has begun, so the animation cannot start twice.
    if (!card || this.isTurned) return
    this.grp_off.visible = true
    this.grp_on.visible = false
    const { propId, isMy = false } = card
    for (const mark of [this.mv, this.img_yes1, this.img_hasGet, this.ani]) mark.visible = !!propId && isMy
    if (!propId) return
    this.isTurned = true
    this.item_1.isLightBg = true
    this.item_1.setProp({ propId, num: card.num })
    const turn = () => this.turnOver()
    if (isMy) {
      // The shine narrows and widens in step with the card: 500 ms down and 500 ms up.
      narrow(this.mv).to({ scaleX: 1 }, halfTurnMs)
      turn()
    } else setTimeout(turn, null, othersWaitMs, this.disposeArr)
  }

  private turnOver(): void {
    narrow(this.grp_off).call(() => {
      this.grp_off.visible = false
      this.grp_on.visible = true
      // The front has to start at zero width, or it would appear at full size before it grows.
      this.grp_on.scaleX = 0
      tween(this.grp_on).to({ scaleX: 1 }, halfTurnMs)
    })
  }

  override onExit(): void {
    for (const part of [this.mv, this.grp_off, this.grp_on]) removeTweens(part)
  }
}

/**
 * It returns the tween, so the caller can chain what follows the 500 ms of shrinking.
 */
const narrow = (part: DisplayObject) => tween(part).to({ scaleX: 0 }, halfTurnMs)
