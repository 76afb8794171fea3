import type { DisplayObject } from '../../../engine/display/displayObject'
import { now } from '../../../engine/time/clock'
import { addTick, removeTick } from '../../../engine/time/frame'
import type { FighterId } from '../../shared/fight'

/** What flies; with `scaleFollow` it becomes smaller on its way. */
export type HomingBullet = DisplayObject & { scaleFollow?: boolean; dispose(): void }

interface Goal {
  x: number
  y: number
  /** Fighters have one; their heads may come to belong to somebody else. */
  id?: FighterId
}

const longest = 500
/** Points this near count as reached. */
const near = 100
/** Pictures of bullets point up. */
const upward = 90

/** Takes a bullet to somebody who may move meanwhile. */
export class HomingMotion {
  totalTime = longest
  private start = 0
  private last = 0
  private id: FighterId | undefined
  private isInFight = false
  private readonly size: number
  private aimedAt: { x: number; y: number } | null = null
  private callback: (() => unknown) | null = null
  private context: unknown

  constructor(
    public bullet: HomingBullet | null,
    readonly target: Goal,
    readonly offset: { x: number; y: number },
    private readonly turn = upward,
  ) {
    this.size = bullet?.scaleFollow ? bullet.scaleX : 0
  }

  /** In a fight the scene moves it along with all others. */
  arrive(callback: () => unknown, context: unknown, ms: number, inFight = true): void {
    this.callback = callback
    this.context = context
    this.isInFight = inFight
    this.start = this.last = now()
    this.totalTime = Math.min(ms, longest)
    if (inFight) {
      this.id = this.target.id
      this.tick(this.start)
    } else addTick(this.tick, this)
  }

  tick(time: number): boolean {
    const isLost = !this.bullet || (this.isInFight && this.target.id !== this.id)
    const rest = isLost ? 0 : this.totalTime - (time - this.start)
    if (!isLost) this.fly(this.bullet!, time - this.last, rest)
    this.last = time
    if (rest <= 0) this.land()
    return false
  }

  stop(): void {
    removeTick(this.tick, this)
  }

  dispose(): void {
    // Its movie flies again for others.
    if (this.bullet) this.bullet.scaleFollow = false
    this.bullet?.dispose()
    this.bullet = null
  }

  private fly(bullet: HomingBullet, elapsed: number, rest: number): void {
    const { target, offset, aimedAt, size } = this
    const x = target.x - bullet.x + offset.x
    const y = target.y - bullet.y + offset.y
    const isThere = this.turn === upward && Math.hypot(x, y) < near
    if (!isThere && rest > 0) {
      // A slow frame must not carry it past its goal.
      const share = Math.min(1, elapsed / rest)
      bullet.x += x * share
      bullet.y += y * share
      if (size) bullet.scaleX = bullet.scaleY = bullet.scaleX - (bullet.scaleX - 0.4 * size) * share
    }
    if (aimedAt && aimedAt.x === target.x && aimedAt.y === target.y) return
    this.aimedAt ??= { x: target.x, y: target.y }
    bullet.rotation = (Math.atan2(y, x) * 180) / Math.PI + this.turn
  }

  private land(): void {
    this.stop()
    const { callback } = this
    this.callback = null
    callback?.call(this.context)
  }
}
