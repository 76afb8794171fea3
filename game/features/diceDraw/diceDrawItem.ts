/*
 * Shows one cell of the board and three ways of lighting it: a single run of the light, a blink
 * that lasts until it is hidden, and a standing glow behind treasures. The first refreshView has
 * to come before any light, since it builds the light from the cell's place; until then lightAnim
 * and bilingbiling do nothing. The visibility of g_target and the flag isLightIng together tell
 * whether a light is on and whether it may be cut short.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { Component } from '../../../framework/ui/component'
import { playSound } from '../../core/audio/sounds'
import { registerGlobal } from '../../core/util/registerGlobal'
import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { type DiceAward, SPECIAL_CELL } from '../../shared/dice'
import { mark } from '../../ui/items/marks'
import type { PropItemComp } from '../../ui/items/propItemComp'
import { addMovieTo } from '../../ui/widgets/movies'
import { playMovie } from '../../ui/widgets/playMovie'
import { registerDiceAnim } from './diceMovies'

interface Place {
  /** How large the prize looks from the player's side. */
  depth: number
  /**
   * Picks the light's movie: 2 stands for dice_pick_2_ske_json.
   */
  movie: number
  isMirrored?: boolean
  /** How far its light has to be moved to lie on it. */
  x?: number
  y?: number
}

/**
 * Keyed by cell. Cells may share a movie: 5 and 6 both use number 3, and 6 turns it over.
 */
const places: Record<number, Place> = {
  2: { depth: 1, movie: 2, x: 10, y: -8 },
  3: { depth: 1, movie: 1, isMirrored: true, y: -8 },
  4: { depth: 1, movie: 2, isMirrored: true, x: -10, y: -8 },
  5: { depth: 0.8, movie: 3 },
  6: { depth: 0.8, movie: 3, isMirrored: true },
  7: { depth: 0.75, movie: 4 },
  8: { depth: 0.75, movie: 4, isMirrored: true },
  9: { depth: 0.7, movie: 5 },
  10: { depth: 0.7, movie: 6, isMirrored: true },
  11: { depth: 0.7, movie: 5, isMirrored: true },
  12: { depth: 0.7, movie: 7, isMirrored: true, y: 45 },
}

const RATE = 30
const BLINK = 100

/** A place on the board: its prize, and the light that runs over it. */
export class DiceDrawItem extends Component {
  declare container: Group
  declare g_target: Group
  declare img_item: PropItemComp
  diceData: DiceAward | null = null
  /**
   * True only during a run started by lightAnim, not while the light blinks.
   */
  isLightIng = false
  private cell = 0
  private light: MoviePlayer | null = null
  private glow: MoviePlayer | null = null

  override onExit(): void {
    // The blink loops without end, so it has to be taken off here. With the light set to null, the
    // next refreshView builds a new one.
    removeTweens(this.g_target)
    this.light?.dispose()
    this.glow?.dispose()
    this.light = this.glow = null
    this.isLightIng = false
  }

  refreshView(prize: DiceAward, cell: number): void {
    this.cell = cell
    this.diceData = prize
    this.img_item.scaleX = this.img_item.scaleY = places[cell]!.depth
    // The strip of all great prizes runs there.
    this.img_item.visible = cell !== SPECIAL_CELL
    this.img_item.setProp({ propId: prize.propId, num: prize.num, opts: { nameVisible: false } })
    for (const name of ['tip_guishu', 'img_guishu'] as const) mark(this.img_item, name, false)
    if (cell !== SPECIAL_CELL) this.showGlow(ArmBookModel.getPropType(prize.propId) === ArmBookPropType.FULL)
    // Built once and placed by the cell of that first call, so an item has to keep its cell: later
    // calls change the prize, but do not move the light.
    if (!this.light) this.makeLight()
  }

  lightAnim(): void {
    const { g_target: target, light } = this
    if (!light) return
    removeTweens(target)
    // A blink may have been stopped in its dark half, which would leave the light invisible at
    // alpha 0.
    target.alpha = 1
    // A light that is already on is not started again, so neither the sound nor the listener is
    // doubled.
    if (target.visible) return
    this.isLightIng = true
    playSound('dice_pick_mp3')
    light.frameRate = RATE
    target.visible = true
    light.once(MovieEvent.COMPLETE, this.lightDone, this)
    light.play('1', 1)
  }

  /** One that still lights up goes on, unless it must not. */
  hideMv(isForced = false): void {
    // The running lights call this before each new cell; the one before may finish, and lightDone
    // hides it.
    if (this.isLightIng && !isForced) return
    this.isLightIng = false
    removeTweens(this.g_target)
    this.g_target.visible = false
  }

  /** The dice have stopped here. */
  bilingbiling(): void {
    const { g_target: target, light, container } = this
    if (!light) return
    playSound('dice_box_3_mp3')
    const [x, y] = [container.width / 2, container.height / 2]
    playMovie({
      movie: 'dice_box2_ske_json',
      parent: container,
      x,
      y,
      pool: false,
      onceAutoDispose: true,
      context: this,
    })
    removeTweens(target)
    target.visible = true
    // With the flag down, a COMPLETE still awaited from lightAnim does nothing, and the blink
    // stays visible.
    this.isLightIng = false
    light.play('1', 1)
    // Light and dark last 100 each, so one blink takes 200, and it goes on until hideMv or
    // lightAnim removes the tween.
    tween(target, { loop: true }).set({ alpha: 1 }).wait(BLINK).set({ alpha: 0 }).wait(BLINK)
  }

  private lightDone(): void {
    if (!this.isLightIng) return
    this.isLightIng = false
    this.g_target.visible = false
  }

  private makeLight(): void {
    const { movie, isMirrored, x = 0, y = 0 } = places[this.cell]!
    registerDiceAnim(`dice_pick_${movie}`)
    const light = addMovieTo(`dice_pick_${movie}_ske_json`, this.g_target)
    if (isMirrored) light.skewY = -180
    light.atLast = true
    this.g_target.horizontalCenter = x
    this.g_target.verticalCenter = y
    // It has to start hidden, as lightAnim takes a visible target for one that is already lit.
    this.g_target.visible = false
    this.light = light
    light.play('1', 1)
  }

  private showGlow(isTreasure: boolean): void {
    // Acts only on a change: a treasure that glows already and a plain prize without a glow both
    // end here.
    if (isTreasure === !!this.glow) return
    this.glow?.dispose()
    this.glow = null
    if (!isTreasure) return
    const glow = addMovieTo('icon_treasure_1_ske_json', this.container)
    glow.x = this.container.width / 2
    glow.y = this.container.height / 2
    glow.scaleX = glow.scaleY = 1.2
    glow.play('1', 0)
    this.glow = glow
  }
}

registerGlobal('DiceDrawItem', DiceDrawItem)
