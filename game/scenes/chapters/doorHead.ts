/*
 * Shows a cabinet that a tap asks the server to open, and plays what is found in it. The tap sends
 * select_fighter; the panel's role later bears isBuff 1, and onUpDateInfo opens the cabinet. If
 * connect is empty it fades; otherwise a movie lets somebody out, the cabinets on the bus twinkle
 * away, and 300 ms later the end is announced. The field touched bars further taps all the while.
 */
import { now } from '../../../engine/time/clock'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { Fighter } from '../../battle/fighter'
import { FightEvents } from '../../core/fight/fightEvents'
import type { FighterId } from '../../shared/fight'
import { lockTouchFor } from '../../ui/views/touchLock'
import { playMovie } from '../../ui/widgets/playMovie'
import { popInThenHide } from '../../ui/widgets/tweenEffects'
import { HeadOverlayBase } from './headOverlay'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** An empty cabinet has gone. */
    FightBox_open_empty: true
    /** The boss is out: all other cabinets go. */
    FightBox_Twink: true
    /** He has left his cabinet; with whether this player opened it. */
    FightBox_mv_COMPLETE: true
  }
}

type Bubble = Group & { lbl_talk: Label }

export const thief = 157
const angryThief = 156
const middle = { x: 138, y: 155 }

/** A cabinet in which somebody may hide. The server opens it, one after the other. */
export class DoorHeadOverlay extends HeadOverlayBase {
  declare img_box: Image
  declare cop_left: Bubble
  declare cop_right: Bubble
  /** As it was last shown. */
  isBuff: number | undefined
  /** Engine time; whatever is above 0 takes no more taps. */
  private touched = 0
  /**
   * Set by this player's tap and kept, so that of all who watch only he sends the question after
   * an empty cabinet.
   */
  private isMine = false

  constructor(
    readonly role: Fighter,
    readonly sceneId: string,
  ) {
    super()
    this.isBuff = role.isBuff
    this.anchorOffsetX = middle.x
    this.anchorOffsetY = middle.y
    this.skinName = 'DoorHeadSkin'
  }

  get id(): FighterId {
    return this.role.id
  }

  override onReady(): void {
    super.onReady()
    this.on('FightBox_open_empty', this.onEmptyOpen, this)
    this.on('FightBox_Twink', this.onTwinkleHandler, this)
    this.tap(this, this.onTapHandler, this)
    // The role may have changed before the skin was there; earlier calls of onUpDateInfo return
    // without effect.
    this.onUpDateInfo()
  }

  openBox(): void {
    this.onUpDateInfo()
  }

  onUpDateInfo(): void {
    if (!this.isSetSkin) return
    const { connect, isBuff } = this.role
    this.isBuff = isBuff
    // Closed, undefined included. A connect of 156 gives picture 2, anything else picture 1.
    if (isBuff !== 1) {
      this.img_box.source = `img_mission_${Number(connect) === angryThief ? 2 : 1}_png`
      return
    }
    this.img_box.source = 'img_mission_3_png'
    this.touched = now()
    if (connect) this.letOut()
    else
      tween(this)
        .to({ alpha: 0 }, 800)
        .call(() => this.isMine && put(FightEvents.select_fighter, -1, this.sceneId, this.role))
  }

  private letOut(): void {
    const leave = playMovie({
      movie: 'leave_ske_json',
      parent: this,
      ...middle,
      scale: 1.6,
      frameRate: 30,
      pool: false,
      context: this,
      completeFunc: () => {
        leave.dispose()
        // Reaches this cabinet as well, as its connect is set. The twinkling takes 400 ms, so the
        // event below comes while it still fades.
        put('FightBox_Twink')
        setTimeout(() => put('FightBox_mv_COMPLETE', this.isMine), null, 300, this.disposeArr)
      },
    })
  }

  onTapHandler(): void {
    if (this.touched) return
    this.hideWords()
    // Any value above 0 will do; it bars a second tap before the server has answered.
    this.touched = 1
    this.isMine = true
    lockTouchFor(500)
    put(FightEvents.select_fighter, this.id, this.sceneId, this.role)
  }

  /** Somebody laughs in his cabinet when another one was empty. */
  onEmptyOpen(): void {
    if (Number(this.role.connect) !== thief) return
    const laugh = () => {
      // Within the 500 ms it may have been tapped or removed.
      if (this.touched || !this.parent) return
      this.parent.setChildIndex(this, this.parent.numChildren - 1)
      // In the left half the words stand at the right, and the other way round.
      const bubble = this.x <= 0 ? this.cop_right : this.cop_left
      bubble.lbl_talk.text = tr('main@tzfTalk1')
      popInThenHide(bubble, 1, 3000)
    }
    setTimeout(laugh, null, 500, this.disposeArr)
  }

  onTwinkleHandler(): void {
    // An empty one that was touched is left alone: removeTweens would cut off its fade and the
    // question sent at its end.
    if (!this.role.connect && this.touched) return
    this.hideWords()
    this.touched = 1
    removeTweens(this)
    tween(this).to({ alpha: 0 }, 100).to({ alpha: 1 }, 100).to({ alpha: 0 }, 200)
  }

  private hideWords(): void {
    for (const bubble of [this.cop_left, this.cop_right]) {
      removeTweens(bubble)
      bubble.visible = false
    }
  }

  override onExit(): void {
    super.onExit()
    // A fade still running would otherwise go on, and might send its question after the cabinet
    // has left.
    removeTweens(this)
  }
}
