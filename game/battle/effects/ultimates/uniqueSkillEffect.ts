import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { Point } from '../../../../engine/display/geometry'
import { Movie } from '../../../../framework/movie/movie'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import type { FightHeadBase } from '../../heads/fightHeadBase'

/** Where a great blow is dealt. Points are those that are struck, not where heads stand. */
export interface HitPlace {
  container: DisplayContainer
  /** The target's, in the container. */
  pos: Point
  /** The attacker's and the target's, on the stage. */
  pos1: Point
  pos2: Point
  padY: number
  /** From what is struck to where the blow aims. */
  offset: { x: number; y: number }
  atk: FightHeadBase
}

/** Heads are struck near their upper edge, and great blows go a little lower. */
export const aimLower = () => ({ x: 0, y: 33 })

interface MovieLook {
  pooled?: boolean
  scale?: number
  rotation?: number
  index?: number
}

export const toDegrees = (radians: number): number => (radians * 180) / Math.PI

/** How a great blow opens. What follows it, the strike itself, is for the scene to show when it calls back. */
export class UniqueSkillEffect implements Disposable {
  private disposables: Disposable[] = []
  private resolve: ((effect: UniqueSkillEffect) => void) | null = null

  constructor(
    readonly params: HitPlace,
    readonly cardSkLv = 1,
  ) {}

  execute(): this {
    this.prepare()
    return this
  }

  setResolve(resolve: (effect: UniqueSkillEffect) => void): void {
    this.resolve = resolve
  }

  prepare(): void {
    this.prepareDone()
  }

  prepareDone(): void {
    this.resolve?.(this)
  }

  dispose(): void {
    this.disposables = dispose(this.disposables)
  }

  protected after(ms: number, act: () => void): void {
    setTimeout(act, null, ms, this.disposables)
  }

  /** Not playing yet. It leaves by itself after its last picture, and in any case with the effect. */
  protected addMovie(
    name: string,
    parent: DisplayContainer | null,
    { x, y }: { x: number; y: number },
    { pooled = true, scale = 1, rotation = 0, index }: MovieLook = {},
  ): MoviePlayer {
    const movie = Movie.create(name, pooled)
    const { useNumber } = movie
    movie.touchEnabled = movie.touchChildren = false
    Object.assign(movie, { x, y, rotation, scaleX: scale, scaleY: scale })
    parent?.addChildAt(movie, index ?? parent.numChildren)
    // By then a pooled one may play for somebody else.
    this.disposables.push({ dispose: () => movie.useNumber === useNumber && movie.dispose() })
    return movie
  }

  /** At the attacker's feet. */
  protected showCaster(name: string, index?: number): void {
    const { x, y, parent } = this.params.atk
    this.addMovie(name, parent, { x, y: y + 150 }, { pooled: false, index }).play('1', 1)
  }

  /** As large as on the screen, pointing along the blow. */
  protected strikeTarget(name: string, lower = 0): void {
    const { container, pos, pos1, pos2, padY, offset } = this.params
    const angle = Math.atan2(pos2.y - pos1.y + offset.y, pos2.x - pos1.x + offset.x)
    const look = { scale: 1 / container.scaleX, rotation: toDegrees(angle) + 90 }
    this.addMovie(name, container, { x: pos.x, y: pos.y + padY + lower }, look).play('1', 1)
  }
}
