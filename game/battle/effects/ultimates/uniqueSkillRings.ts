/*
 * Reuses the fan's preparation, but gives each blade three points on circles around the target,
 * between which it moves before the scene takes over. The blades gather in _mvs, which shoot
 * leaves filled, while the trails in shoots are played and dropped from their list there.
 */
import type { Point } from '../../../../engine/display/geometry'
import { tween } from '../../../../engine/time/tween'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { playSound } from '../../../core/audio/sounds'
import { getJueXueMovie, getJueXueSound, isJueXueFullEffect } from '../../../models/newWuxue/jueXueRules'
import { UniqueSkillFan } from './uniqueSkillFan'

const headScale = 0.65

/** Blades draw back together; the scene lets them fly. */
export class UniqueSkillRings extends UniqueSkillFan {
  /** Those that are to fly. */
  _mvs: MoviePlayer[] = []
  private inner: Point[] = []
  private outer: Point[] = []

  override prepare(): void {
    super.prepare()
    this.showCaster(getJueXueMovie('show', 3, this.cardSkLv), 0)
    playSound(getJueXueSound('show'))
  }

  /**
   * Silences the call inside super.prepare, since prepare here plays the same sound itself.
   */
  override showSound(): void {}

  override setMaxNum(): void {
    this.angles = isJueXueFullEffect(this.cardSkLv) ? [20, 12, 4, -4, -12, -20] : [24, 8, -8, -24]
    this.maxNum = this.angles.length
  }

  override initPos(): void {
    const rings = [0, 80, 160].map((further) => this.createPos(this.dis + further))
    ;[this.inner, this.points, this.outer] = rings as [Point[], Point[], Point[]]
  }

  override delayCreate(shot: number): void {
    const { parent } = this.params.atk
    const look = { rotation: this.getRotation(shot), scale: 1 / headScale }
    const place = this.points[shot]!
    const blade = this.addMovie(getJueXueMovie('shoot', 3, this.cardSkLv), parent, place, look)
    blade.play('1', 0)
    const [near, far] = [this.inner[shot]!, this.outer[shot]!]
    // From the middle circle 80 inwards, then 160 outwards, 150 ms in all. The latest blade starts
    // at 80 ms and is done at 230, before shoot comes at 300.
    tween(blade).to({ x: near.x, y: near.y }, 50).to({ x: far.x, y: far.y }, 100)
    this._mvs.push(blade)
    this.shoots.push(this.addMovie('unique_skill_shoot_3_1_ske_json', parent, place, look))
  }

  override shoot(): void {
    for (const trail of this.shoots.splice(0)) trail.play('1', 1)
    playSound(getJueXueSound('shoot'))
    // Reports at once, 300 ms after prepare and not 500 as in the fan, because the flight is still
    // to come.
    this.prepareDone()
  }
}
