import { removeTweens, tween } from '../../../engine/time/tween'
import { BaseBehavior } from './behavior'

/** Turns a part for as long as its view is on the stage. */
export class RotationBehavior extends BaseBehavior {
  private part: object | null = null

  constructor(
    private readonly partName: string,
    private readonly duration = 3000,
  ) {
    super()
  }

  override enter(component: any): void {
    this.part = component[this.partName] ?? null
    if (this.part) tween(this.part, { loop: true }).to({ rotation: 360 }, this.duration)
  }

  override exit(): void {
    if (this.part) removeTweens(this.part)
    this.part = null
  }
}
