/*
 * Runs the draw as a chain: timers deal the cards one by one, each plays its moves, and the one at
 * chosenAt then turns, shines and sets off the flash that ends the view. The set holds the cards
 * in use, so that each goes back to the pool once, by itself or through clear. done is called at
 * the height of the flash, and the view removes itself only after the light has faded.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { shuffle } from '../../../core/util/lists'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { PartnerRouletteCard } from './partnerRouletteCard'
import { chosenAt, deckFor, movesOf, pitch, stays } from './rouletteMoves'

/**
 * Milliseconds for one of 60 frames a second: 5 * frame is about 83 ms, 70 * frame about 1167 ms.
 */
const frame = 1000 / 60
const drawn = 'partner_draw_ske_json'

/** All partners pass by until one stays: she comes along. */
export class PartnerInviteRoulette extends UIComponent {
  declare img_bg: Image
  declare g_1: Group
  declare img_mask: Image

  private readonly cards = new Set<PartnerRouletteCard>()

  /** `done` comes when she stands there; nobody waits where there is no choice. */
  static show(npc: number, done: () => void): void {
    const people = PartnerModel.getList().map(({ cId }) => cId)
    const deck = deckFor(npc, people, shuffle)
    if (deck.length) UIOpen.openTopBox(new PartnerInviteRoulette(deck, done))
    else done()
  }

  static resetPool(): void {
    PartnerRouletteCard.forget()
  }

  constructor(
    private readonly deck: readonly number[],
    private readonly done: () => void,
  ) {
    super()
    this.name = 'PartnerInviteRoulette'
    this.skinName = 'PartnerInviteEffectSkin'
  }

  override onReady(): void {
    this.img_mask.visible = false
    for (const [at, cId] of this.deck.entries())
      setTimeout(() => this.deal(at, cId), null, at * pitch, this.disposeArr)
  }

  override onExit(): void {
    removeTweens(this.img_mask)
    this.clear()
  }

  private deal(at: number, cId: number): void {
    const card = PartnerRouletteCard.take(cId)
    this.cards.add(card)
    this.g_1.addChild(card)
    card.play(movesOf(at), () => {
      // The chosen card goes on to its turn, those that stay lie there until clear, and the rest
      // return to the pool at once for later places in the deck.
      if (at === chosenAt) this.choose(card)
      else if (!stays(at)) this.putBack(card)
    })
  }

  private putBack(card: PartnerRouletteCard): void {
    this.cards.delete(card)
    card.recycle()
  }

  private clear(): void {
    // putBack deletes from the set during the walk, which a JavaScript Set allows; each card is
    // still visited once.
    for (const card of this.cards) this.putBack(card)
  }

  /** Her card turns round once, and light comes out of it. */
  private choose(card: PartnerRouletteCard): void {
    // Adding the card again lifts it above the others. It is done when the card is at its
    // narrowest, a tenth of its width, so the change of order hardly shows.
    tween(card)
      .to({ scaleX: 0.1 }, 5 * frame)
      .call(() => this.g_1.addChild(card))
      .to({ scaleX: 1.3 }, 5 * frame)
      .call(() => card.shine(drawn))
      .to({ scale: 1.4 }, 70 * frame)
      .call(() => this.flash())
  }

  private flash(): void {
    const { img_mask: mask } = this
    mask.visible = true
    mask.alpha = 0
    tween(mask)
      .to({ alpha: 1, scaleX: 5, scaleY: 5 }, 500)
      .call(() => {
        // The cards vanish under full light. The clear in onExit then finds the set empty and puts
        // none back twice.
        this.clear()
        this.img_bg.visible = this.g_1.visible = false
        this.done()
      })
      .to({ alpha: 0 }, 14 * frame)
      .call(() => UI.remove(this))
  }
}
