/*
 * A card of the roulette that is used again instead of being built for every place in the deck.
 * take gets one from the shared pool or makes it, play and shine change it, and recycle has to
 * undo all of that before it lies in the pool again. scale and light are accessors, so a tween can
 * move each as one number although two scales or a filter stand behind it.
 */
import { ColorMatrixFilter } from '../../../../engine/display/filters'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { display } from '../../../../framework/runtime/display'
import { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { addMovieTo } from '../../../ui/widgets/movies'
import { fillPartnerCard, type PartnerCardView } from '../list/partnerCard'
import { type CardMove, start } from './rouletteMoves'

/** As it lies in the pool: in full light, without a movie, and moved by nobody. */
const pool: PartnerRouletteCard[] = []

/** A partner's card in the deck. */
export class PartnerRouletteCard extends Component implements PartnerCardView {
  declare img_quality: Image
  declare img_role: Image
  declare img_mask: Image
  declare img_name: Image
  declare lbl_name: Label
  declare g_met: Group
  declare lbl_lv: Label
  declare lbl_pg: Label
  declare mv: Group

  private movie: MoviePlayer | null = null
  private brightness = 1
  private cId = 0

  static take(cId: number): PartnerRouletteCard {
    const card = pool.pop() ?? new PartnerRouletteCard()
    card.cId = cId
    // A new card may still lack its skin, and its parts with it, so filling waits for that. cId is
    // set before, because show reads it.
    card.runOnSkinLoad(() => card.show())
    return card
  }

  static forget(): void {
    pool.length = 0
  }

  constructor() {
    super()
    this.skinName = 'PartnerEffectSkin'
    // Scaling works around the anchor, so the card turns and grows about this point and not about
    // its corner.
    this.anchorOffsetX = 115
    this.anchorOffsetY = 190
  }

  private show(): void {
    const model = PartnerModel.get(this.cId)
    if (!model) return
    this.currentState = model.isActive ? 'normal' : 'lock'
    fillPartnerCard(this, model)
  }

  get scale(): number {
    // Reads scaleY, which the turn in the roulette leaves alone while it narrows scaleX.
    return this.scaleY
  }
  set scale(value: number) {
    this.scaleX = this.scaleY = value
  }

  /** How much of its colours shows. */
  get light(): number {
    return this.brightness
  }
  set light(value: number) {
    this.brightness = value
    // Full light needs no filter. Below it red, green and blue are multiplied and alpha is kept:
    // at 0.5 a red of 200 becomes 100.
    this.filters =
      value === 1
        ? null
        : [new ColorMatrixFilter([value, 0, 0, 0, 0, 0, value, 0, 0, 0, 0, 0, value, 0, 0, 0, 0, 0, 1, 0])]
  }

  /** From the deck's edge through all these moves. */
  play(moves: readonly CardMove[], done: () => void): void {
    Object.assign(this, start)
    const motion = tween(this)
    for (const { to, ms, ease } of moves) motion.to(to, ms, ease)
    motion.call(done)
  }

  shine(movie: string): void {
    this.movie = addMovieTo(movie, this.mv)
    this.movie.play('1', 1)
  }

  /** Back to the pool. */
  recycle(): void {
    // Must come first: a tween still running would go on changing the card after the reset, or
    // call done for a card already in the pool.
    removeTweens(this)
    this.movie?.dispose()
    this.movie = null
    this.light = this.alpha = this.scale = 1
    display.removeFromParent(this)
    pool.push(this)
  }
}
