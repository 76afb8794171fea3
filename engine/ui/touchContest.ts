import type { Stage } from '../display/stage'
import { cancelTouch, TouchEvent } from '../display/touch'
import { now } from '../time/clock'

/** Who may take the finger over once it has moved. */
export interface TouchFollower {
  canFollow(horizontal: boolean): boolean
  /** The finger is this one's, from where it was at that time; `follow` tells where it is. */
  takeOver(x: number, y: number, time: number): void
  follow(x: number, y: number): void
  letGo(): void
}

/** A finger that moved less is still tapping. */
const threshold = 5

/**
 * Decides which of the scrollers under a finger gets it: the innermost that can scroll the way the finger mainly goes,
 * else the innermost that can scroll the other way.
 */
class TouchContest {
  private stage: Stage | null = null
  /** Outermost first. */
  private candidates: TouchFollower[] = []
  private winner: TouchFollower | null = null
  private x = 0
  private y = 0
  private began = 0
  private touchId = 0

  enter(follower: TouchFollower, event: TouchEvent, stage: Stage): void {
    // Somebody above may have kept the end of the last touch to himself.
    if (this.stage && event.touchId !== this.touchId) this.end()
    this.touchId = event.touchId
    if (!this.stage) {
      this.stage = stage
      this.x = event.stageX
      this.y = event.stageY
      this.began = now()
      stage.addEventListener(TouchEvent.MOVE, this.moved, this, true)
      stage.addEventListener(TouchEvent.END, this.end, this, true)
    }
    this.candidates.push(follower)
  }

  /** The finger is this one's from now on: it gets no tap any more. */
  give(follower: TouchFollower): void {
    this.winner = follower
    cancelTouch()
    follower.takeOver(this.x, this.y, this.began)
  }

  /** Follows the finger at once, whose tap stays possible. */
  claim(follower: TouchFollower): void {
    this.winner = follower
  }

  leave(follower: TouchFollower): void {
    this.candidates = this.candidates.filter((each) => each !== follower)
    if (this.winner === follower) this.winner = null
  }

  private moved({ stageX, stageY }: TouchEvent): void {
    if (this.winner) {
      this.winner.follow(stageX, stageY)
      return
    }
    const wayX = Math.abs(stageX - this.x)
    const wayY = Math.abs(stageY - this.y)
    const sideways = wayX > wayY
    const found = this.find(sideways, Math.max(wayX, wayY)) ?? this.find(!sideways, Math.min(wayX, wayY))
    if (!found) return
    // What it moved beyond the threshold counts already: a quick finger goes far before it is noticed.
    this.x += Math.sign(stageX - this.x) * Math.min(wayX, threshold)
    this.y += Math.sign(stageY - this.y) * Math.min(wayY, threshold)
    this.give(found)
    found.follow(stageX, stageY)
  }

  private find(horizontal: boolean, way: number): TouchFollower | undefined {
    return way < threshold ? undefined : this.candidates.findLast((each) => each.canFollow(horizontal))
  }

  private end(): void {
    const { stage, winner } = this
    stage?.removeEventListener(TouchEvent.MOVE, this.moved, this, true)
    stage?.removeEventListener(TouchEvent.END, this.end, this, true)
    this.stage = this.winner = null
    this.candidates = []
    winner?.letGo()
  }
}

export const touchContest = new TouchContest()
