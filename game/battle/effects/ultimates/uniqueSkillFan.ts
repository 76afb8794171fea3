/*
 * Sets four or six blades around the target and lets them strike together. prepare measures the
 * blow, then settles points and delays, and schedules one delayCreate for each blade and a single
 * shoot. delayCreate fills shows and shoots; shoot empties both and schedules prepareDone. The
 * arrays angles, delays and points share the blade's index, so a subclass that changes one must
 * keep their lengths equal.
 */
import { Point } from '../../../../engine/display/geometry'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { display } from '../../../../framework/runtime/display'
import { playSound } from '../../../core/audio/sounds'
import { design } from '../../../core/util/design'
import { getJueXueMovie, getJueXueSound, isJueXueFullEffect } from '../../../models/newWuxue/jueXueRules'
import { toDegrees, UniqueSkillEffect } from './uniqueSkillEffect'

const landing = 500
/** Heads and what stands beside them are drawn so large. */
const headScale = 0.65

/** Blades stand in a fan below the target, then they thrust. */
export class UniqueSkillFan extends UniqueSkillEffect {
  maxNum = 4
  costTime = 0
  /** From attacker to target, in degrees. */
  baseRotation = 0
  /** The length of a blade's picture. */
  baseDis = 1050
  protected dis = 0
  protected angles: readonly number[] = []
  protected delays: readonly number[] = []
  protected points: Point[] = []
  private shows: MoviePlayer[] = []
  protected shoots: MoviePlayer[] = []

  override prepare(): void {
    const { params } = this
    this.setMaxNum()
    // Changes the field itself: a second prepare on a low stage would shrink it again.
    if (display.stageH < design.height) this.baseDis *= display.stageH / design.height
    // Writes into the caller's params, so whoever shares that object sees the change; createPos
    // reads the offset afterwards.
    params.offset.y = 0
    const dx = params.pos2.x + params.offset.x - params.pos1.x
    const dy = params.pos2.y - params.pos1.y
    this.dis = Math.hypot(dx, dy)
    this.baseRotation = toDegrees(Math.atan2(dy, dx)) + 90
    this.initPos()
    this.initDelays()
    this.angles.forEach((_, shot) => {
      // If the attacker has left the display when the delay ends, no blade is made, but shoot
      // still runs and prepareDone still follows.
      this.after(this.delays[shot]!, () => params.atk.parent && this.delayCreate(shot))
    })
    this.showSound()
    this.after(this.costTime, () => this.shoot())
  }

  showSound(): void {
    playSound(getJueXueSound('show'))
  }

  setMaxNum(): void {
    this.angles = isJueXueFullEffect(this.cardSkLv) ? [30, 18, 6, -6, -18, -30] : [24, 8, -8, -24]
    this.maxNum = this.angles.length
  }

  /** The outer ones come last. */
  initDelays(): void {
    this.delays = this.maxNum === 6 ? [80, 40, 0, 0, 40, 80] : [80, 0, 0, 80]
    this.costTime = 300
  }

  initPos(): void {
    this.points = this.createPos(this.dis + 80)
  }

  /** On a circle around what is struck, always below it. */
  protected createPos(radius: number): Point[] {
    const { pos2, offset, atk } = this.params
    return this.angles.map((angle) => {
      // With baseRotation 0, angle 30 and radius 480, turn is 210 and along is 120 degrees, so x
      // is 240 and y about 416. As turn is not below 180, the point lies to the left, and the
      // blade's own rotation of 30 leans it back towards the target.
      const turn = this.baseRotation + angle + 180
      const along = ((turn - 90) * Math.PI) / 180
      const x = radius * Math.abs(Math.cos(along))
      const y = radius * Math.abs(Math.sin(along))
      const point = new Point(pos2.x + offset.x + (turn < 180 ? x : -x), pos2.y + offset.y + y)
      return atk.parent ? atk.parent.toLocal(point.x, point.y, point) : point
    })
  }

  getRotation(shot: number): number {
    return this.baseRotation + this.angles[shot]!
  }

  delayCreate(shot: number): void {
    const { parent } = this.params.atk
    const rotation = this.getRotation(shot)
    const place = this.points[shot]!
    const show = this.addMovie(getJueXueMovie('show', 2, this.cardSkLv), parent, place, {
      rotation,
      scale: 1 / headScale,
    })
    Object.assign(show, { atLast: true, frameRate: 60 })
    show.play('1', 1)
    this.shows.push(show)
    // With dis 525 and baseDis 1050 the picture must shrink to half. Dividing by headScale gives
    // about 0.77, which a parent drawn at 0.65 brings back to 0.5 on the stage.
    const scale = this.dis / this.baseDis / headScale
    this.shoots.push(
      this.addMovie(getJueXueMovie('shoot', 2, this.cardSkLv), parent, place, { rotation, scale }),
    )
  }

  shoot(): void {
    for (const show of this.shows.splice(0)) show.dispose()
    for (const shoot of this.shoots.splice(0)) shoot.play('1', 1)
    playSound(getJueXueSound('shoot'))
    // costTime is 300, so another 200 ms pass and the blow lands 500 ms after prepare.
    this.after(landing - this.costTime, () => this.prepareDone())
  }
}
