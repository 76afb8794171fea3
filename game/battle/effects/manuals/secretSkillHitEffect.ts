import type { Point } from '../../../../engine/display/geometry'
import { tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { playSound } from '../../../core/audio/sounds'
import { type HitPlace, toDegrees, UniqueSkillEffect } from '../ultimates/uniqueSkillEffect'
import { secretSkillMovieName, secretSkillSoundName } from './manualNames'

export interface ManualPlace extends HitPlace {
  /** The manual of the blow; without one it is what the attacker wears. */
  cardEsoId?: number
  /** Lies behind the fighters. */
  storyNode?: Group
}

interface Place {
  x: number
  y: number
}

/** How a blow of a secret manual opens. */
export abstract class SecretSkillHitEffect extends UniqueSkillEffect {
  constructor(
    override readonly params: ManualPlace,
    readonly id: number,
  ) {
    super(params)
  }

  /** The attacker's hit point among what flies. */
  protected get from(): Point {
    const { container, pos1 } = this.params
    return container.toLocal(pos1.x, pos1.y)
  }

  /** Where what flies is to arrive. */
  protected get aim(): Place {
    const { pos, offset } = this.params
    return { x: pos.x + offset.x, y: pos.y + offset.y }
  }

  /** Along the blow, for pictures that point up. */
  protected turn(offset: Place = { x: 0, y: 0 }): number {
    const { pos1, pos2 } = this.params
    return toDegrees(Math.atan2(pos2.y - pos1.y + offset.y, pos2.x - pos1.x + offset.x)) + 90
  }

  /** The attacker gathers. */
  protected show(lower: number, frameRate?: number, rotation = 0): void {
    const { x, y, parent } = this.params.atk
    const look = { pooled: false, rotation }
    const show = this.addMovie(secretSkillMovieName('show', this.id), parent, { x, y: y + lower }, look)
    if (frameRate) show.frameRate = frameRate
    show.play('1', 1)
  }

  /** Not playing yet. */
  protected addShot({ x, y }: Place, rotation: number): MoviePlayer {
    const { container } = this.params
    const look = { pooled: false, rotation, scale: 1 / container.scaleX }
    return this.addMovie(secretSkillMovieName('shoot', this.id), container, { x, y: y + 200 }, look)
  }

  protected fly(from: Place, to: Place, rotation: number, ms: number): MoviePlayer {
    const shot = this.addShot(from, rotation)
    shot.frameRate = 24
    shot.play('1', 0)
    tween(shot).to({ x: to.x, y: to.y }, ms)
    return shot
  }

  protected playShoot(): void {
    playSound(secretSkillSoundName('shoot'))
  }

  /** What flew ends where the blow strikes. */
  protected shootEnd(...shots: (MoviePlayer | undefined)[]): void {
    this.prepareDone()
    for (const shot of shots) shot?.dispose()
  }
}
