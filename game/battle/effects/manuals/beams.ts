import { toDegrees } from '../ultimates/uniqueSkillEffect'
import { SecretSkillHitEffect } from './secretSkillHitEffect'

/** A light from the fighter to the target, which fades after the blow. */
export class SecretSkillBeam extends SecretSkillHitEffect {
  override prepare(): void {
    this.show(100, 60)
    this.after(300, () => this.delayShoot())
    this.after(400, () => this.shootEnd())
  }

  delayShoot(): void {
    const beam = this.addShot(this.from, this.direction)
    beam.frameRate = 30
    beam.play('1', 1)
    this.playShoot()
  }

  /** Its picture points to the right. */
  protected get direction(): number {
    const { from } = this
    const { pos } = this.params
    return toDegrees(Math.atan2(pos.y - from.y, pos.x - from.x))
  }
}

export class SecretSkillQuickBeam extends SecretSkillBeam {
  override prepare(): void {
    this.show(0, 30, this.direction + 90)
    this.after(100, () => this.delayShoot())
    this.after(200, () => this.shootEnd())
  }
}
