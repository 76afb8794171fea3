import { now } from '../../../engine/time/clock'
import { type Tween, tween } from '../../../engine/time/tween'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Component } from '../../../framework/ui/component'
import type { FightHeadBase } from './fightHeadBase'
import { copyPortrait } from './portraitCopy'

const COUNT = 4
/** Milliseconds from one corner of the way to the next, and by how much each ghost is behind the one before. */
const LEG = 350
const LAG = 200
/** The corners, around the fighter's own place. */
const corners = [
  { x: 0, y: -50 },
  { x: -50, y: 0 },
  { x: 0, y: 50 },
  { x: 50, y: 0 },
]

/** Portraits that circle a fighter whom no blow can find. All go one way, each a little later. */
export class Ghosts implements Disposable {
  private readonly path: { x: number; y: number; at: number }[] = []
  private readonly moves = new Map<Component, Tween>()
  private isEnding = false

  constructor(
    head: FightHeadBase,
    private readonly gone: () => void,
  ) {
    const { x, y, scaleX, scaleY } = head.cmp_playerhead
    for (let n = 0; n < COUNT; n++) {
      const ghost = copyPortrait(head)
      Object.assign(ghost, { x, y, scaleX, scaleY, alpha: (0.5 * (COUNT + 1 - n)) / (COUNT + 1) })
      head.addChildAt(ghost, head.numChildren - n)
      this.move(ghost, n * LAG, 0, { x, y })
    }
  }

  /** They come back to the fighter first. */
  end(): void {
    if (this.isEnding) return
    this.isEnding = true
    this.path.push({ x: 0, y: 0, at: (this.path.at(-1)?.at ?? now()) + LEG })
  }

  dispose(): void {
    for (const ghost of [...this.moves.keys()]) this.remove(ghost)
  }

  private move(ghost: Component, lag: number, index: number, home: { x: number; y: number }): void {
    if (!this.path[index]) {
      if (this.isEnding) {
        this.remove(ghost)
        if (!this.moves.size) this.gone()
        return
      }
      this.path.push({ ...corners[index % corners.length]!, at: now() + LEG })
    }
    const { x, y, at } = this.path[index]!
    const step = tween(ghost)
      .to({ x: home.x + x, y: home.y + y }, Math.max(0, at + lag - now()))
      .call(() => this.move(ghost, lag, index + 1, home))
    this.moves.set(ghost, step)
  }

  private remove(ghost: Component): void {
    this.moves.get(ghost)?.stop()
    this.moves.delete(ghost)
    ghost.parent?.removeChild(ghost)
  }
}

export function dodge(head: FightHeadBase, on: boolean): void {
  const { held } = head.life
  const ghosts = held.get('ghosts') as Ghosts | undefined
  if (!on) ghosts?.end()
  else if (!ghosts) held.set('ghosts', new Ghosts(head, () => held.end('ghosts')))
}
