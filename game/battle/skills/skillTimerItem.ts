/*
 * Shows the time a skill has left as a bar that a tween empties to 0. Each update renews the
 * pictures, but the tween starts again only when the end time has changed. Shortly after the bar
 * is empty, an event asks for the head to be refreshed.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Image } from '../../../engine/ui/image'
import { put } from '../../../framework/runtime/events'
import { Item } from '../../../framework/ui/widgets/item'
import { fightClock } from '../../core/fight/fightClock'
import type { SkillEntry } from '../heads/parts'
import { durationOf, endOf, faceOf } from './skillFace'

/** A running skill as a bar of seconds. */
export class SkillTimerItem extends Item {
  declare pro_time: ProgressBar & { img_icon: Image; img_tip: Image }
  private end = -1

  override onReady(): void {
    this.pro_time.labelFunction = (value) => `${Math.ceil(value)}S`
  }

  override onDataUpdate(entry: SkillEntry | null): void {
    if (!entry) return
    const { pro_time: bar } = this
    const end = endOf(entry.d, entry.type)
    const face = faceOf(entry)
    if (face) {
      bar.img_icon.source = face.button
      bar.img_tip.source = face.caption
    }
    if (end === this.end) return
    this.end = end
    removeTweens(bar)
    const left = end - fightClock() / 1000
    if (left <= 0) return
    // The whole duration, so a skill of 10 seconds first seen with 6 left starts at 6 of 10.
    bar.maximum = durationOf(entry)
    bar.value = left
    tween(bar)
      .to({ value: 0 }, left * 1000)
      .wait(200)
      .call(() => put('refresh_my_fighthead'))
  }

  override onExit(): void {
    removeTweens(this.pro_time)
    // Lets the same end start the bar again after a return.
    this.end = -1
    super.onExit()
  }
}
