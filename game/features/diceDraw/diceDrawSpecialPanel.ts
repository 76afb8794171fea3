/*
 * Spins a row of prize icons round in a shaking box and lets them stop at the prize that was won.
 * Once the movies are loaded, the panel opens and build makes the icons and a Reel; begin then
 * starts the frame tick when the opening movie ends or its time limit passes. In each frame roll
 * feeds the elapsed time to the Reel, places the icons where it says, and sets the ticking, the
 * shaking and the wheels by its pace. When the Reel is over, the tick is taken off and finish
 * fades the losing icons and enlarges the won one.
 */
import { now } from '../../../engine/time/clock'
import { addTick, removeTick } from '../../../engine/time/frame'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { playSound } from '../../core/audio/sounds'
import { inSession } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import { callLaterTwice } from '../../core/view/delays'
import type { DiceAward } from '../../shared/dice'
import { PropItemComp } from '../../ui/items/propItemComp'
import { withLoading } from '../../ui/loading/withLoading'
import { UIOpen } from '../../ui/views/uiOpen'
import type { MovieView } from '../../ui/widgets/movieView'
import { playMovie } from '../../ui/widgets/playMovie'
import { DiceDrawData } from './diceDrawData'
import { loadDiceMovies } from './diceMovies'
import { Reel } from './reel'

const NAME = 'DiceDrawSpecialPanel'
/** The box goes from one to the next while the reel turns. */
const corners = [
  [-5, 10],
  [5, -10],
  [-5, -10],
  [5, 10],
] as const
/** Wheels turn slower by a picture a second for each millisecond that a step takes longer. */
const [FASTEST, USUAL] = [200, 30]
/** Steps are too many at first to hear each. */
const TICKING = 60
/**
 * Milliseconds: how long the closing tweens take, and how long the stopped reel rests before them.
 */
const [slow, pause] = [250, 500]
/** A box that doesn't open is waited for so long. */
const LIMIT = 3000

/** The great prizes spin past, and stop at the one that was won. */
export class DiceDrawSpecialPanel extends UIComponent {
  declare rect: Image
  declare gp_box: Group
  declare mv_chilun1: MovieView
  declare mv_chilun2: MovieView
  declare mv_chilun3: MovieView
  declare gp_dice: Group
  declare gp_open: Group
  declare btn_skip: Button

  private icons: PropItemComp[] = []
  private reel!: Reel
  /**
   * Time of the previous frame. Zero also means that the reel hasn't begun, and begin relies on
   * that.
   */
  private last = 0
  private heard = 0
  /**
   * When the last tick was played; the shaking of the box itself doesn't read it.
   */
  private shaken = 0

  /** The board may close while the reel is loading: then nobody wants it any more. */
  static async show(prize: DiceAward, done: () => void, isWanted = () => true): Promise<void> {
    UI.remove(NAME)
    await withLoading(loadDiceMovies('dice_box1', 'dice_box3'))
    // Either way done is reached: on closing if the panel opened, at once if it is no longer
    // wanted. So see doesn't wait for a panel that was never shown.
    if (isWanted()) UIOpen.openBox(new DiceDrawSpecialPanel(prize)).exit(done)
    else done()
  }

  /** Until it is closed. */
  static see(prize: DiceAward, isWanted: () => boolean): Promise<void> {
    return new Promise((resolve) => void DiceDrawSpecialPanel.show(prize, inSession(resolve), isWanted))
  }

  constructor(private readonly prize: DiceAward) {
    super()
    this.name = NAME
    this.skinName = 'PanelDiceDrawSkin'
  }

  override onReady(): void {
    const close = () => UI.remove(this)
    this.tap(this.btn_skip, close)
    this.tap(this.rect, close)
    // A tap on the rect closes nothing until finish has shown the prize; btn_skip works from the
    // start.
    this.rect.touchEnabled = false
    this.disposeArr.push(callLaterTwice(() => this.build()))
  }

  override onExit(): void {
    // roll takes itself off only when the reel is over, so a panel closed in mid-spin has to do it
    // here.
    removeTick(this.roll, this)
    for (const icon of this.icons) removeTweens(icon)
    this.gp_dice.removeChildren()
  }

  private build(): void {
    const prizes = DiceDrawData.Inst.showSpecialAwds
    const isPrize = ({ propId, num }: DiceAward) => propId === this.prize.propId && num === this.prize.num
    // Among equal prizes the last one counts. If none matches, the index is -1, and such a Reel
    // never ends by itself: finish isn't reached and btn_skip is the way out.
    this.reel = new Reel(prizes.length, prizes.findLastIndex(isPrize))
    this.icons = prizes.map((prize) => this.gp_dice.addChild(iconOf(prize)))
    this.place()
    playSound('dice_box_1_mp3')
    const completeFunc = () => this.begin()
    const options = { x: -10, y: 10, pool: false, onceAutoDispose: true, context: this, completeFunc }
    playMovie({ movie: 'dice_box1_ske_json', parent: this.gp_open, ...options })
    void this.delayFun(completeFunc, LIMIT)
  }

  /** Once the box is open, or should be. */
  private begin(): void {
    // The end of the movie and the time limit both call this. The first sets last, so the second
    // can't restart the clock in the middle of the spin.
    if (this.last) return
    this.last = now()
    addTick(this.roll, this)
  }

  private roll(time: number): boolean {
    const { reel } = this
    const ms = time - this.last
    this.last = time
    reel.advance(ms)
    this.place()
    // Early steps are shorter than a frame. At most one tick sounds in 60 ms, and heard jumps to
    // the present count, so steps passed over in silence aren't made up for later.
    if (reel.steps > this.heard && time - this.shaken >= TICKING) {
      this.heard = reel.steps
      this.shaken = time
      playSound('dice_box_2_mp3')
    }
    this.shake(time)
    if (reel.isOver) {
      // The tick goes before the pause begins; otherwise each further frame would order another
      // finish.
      removeTick(this.roll, this)
      void this.delayFun(() => this.finish(), pause)
    }
    return false
  }

  private place(): void {
    const { width, height } = this.gp_dice
    for (const [at, icon] of this.icons.entries()) {
      const { x, y } = this.reel.placeOf(at)
      icon.x = width / 2 + x
      icon.y = height / 2 + y
    }
  }

  private shake(time: number): void {
    const { stepTime, isCreeping } = this.reel
    // The corner follows from the clock: at time 1000 with steps of 100 ms it is 10 % 4 = 2, so
    // [-5, -10]. A corner lasts at least 30 ms, and the box rests in the middle while the reel
    // creeps.
    const [x, y] = isCreeping
      ? [0, 0]
      : corners[Math.floor(time / Math.max(stepTime, USUAL)) % corners.length]!
    this.gp_box.horizontalCenter = x
    this.gp_box.verticalCenter = y
    // A step of 50 ms gives 200 - 50 = 150 pictures a second; the rate doesn't sink below 30.
    this.setWheels(isCreeping ? USUAL : Math.max(USUAL, FASTEST - stepTime))
  }

  private setWheels(rate: number): void {
    for (const wheel of [this.mv_chilun1, this.mv_chilun2, this.mv_chilun3]) wheel.frameRate = rate
  }

  private finish(): void {
    const { width, height } = this.gp_dice
    const [x, y] = [width / 2, height / 2]
    // Icons were made in the order of the prizes, so the index given to the Reel fits here too.
    const won = this.icons[this.reel.prize]!
    for (const icon of this.icons) if (icon !== won) tween(icon).to({ alpha: 0 }, slow)
    // Adding it again makes it the last child, in front of the icons that fade.
    this.gp_dice.addChild(won)
    tween(won)
      .to({ x, y, scaleX: 1.4, scaleY: 1.4 }, slow)
      .call(() => {
        playSound('dice_box_3_mp3')
        const options = { x, y, pool: false, onceAutoDispose: true, context: this }
        playMovie({ movie: 'dice_box2_ske_json', parent: this.gp_dice, ...options })
        this.rect.touchEnabled = true
        this.btn_skip.label = tr('common@close')
      })
  }
}

function iconOf({ propId, num }: DiceAward): PropItemComp {
  const icon = new PropItemComp()
  icon.skinName = 'CommonItemIconSkin'
  // Positions then refer to a point 56 in from the corner, and the won icon grows around that
  // point.
  icon.anchorOffsetX = icon.anchorOffsetY = 56
  icon.clickDetail = false
  icon.setProp({ propId, num })
  return icon
}

registerGlobal(NAME, DiceDrawSpecialPanel)
