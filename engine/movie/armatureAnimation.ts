import type { Armature } from './armature'
import { Playhead } from './playhead'
import type { Action } from './rig'

/** Plays a figure's animations, one at a time. Frames count from 0. */
export class ArmatureAnimation {
  timeScale = 1
  /** The one that shows, running or not. */
  action: Action | null = null
  private readonly head: Playhead

  constructor(private readonly armature: Armature) {
    this.head = new Playhead(armature)
  }

  get names(): string[] {
    return [...this.armature.rig.actions.keys()]
  }

  get playing(): string | null {
    return this.head.running ? this.action!.name : null
  }

  get frame(): number {
    return this.head.frame
  }

  /** `times` 0 without end; none given: the data's own count. An unknown name plays the first animation. */
  play(name?: string, times?: number): void {
    this.playFrom(name, 0, times)
  }

  playFrom(name: string | undefined, frame: number, times?: number): void {
    if (this.take(name)) this.head.start(this.action!, frame, times)
  }

  stopAt(name: string | undefined, frame: number): void {
    if (this.take(name)) this.head.stop(this.action!, frame)
  }

  stop(): void {
    this.head.stop()
  }

  advance(seconds: number): void {
    const went = this.head.advance(seconds * this.timeScale * this.armature.rig.frameRate)
    if (went && !this.action!.still) this.armature.moved()
  }

  private take(name: string | undefined): boolean {
    this.action = this.armature.rig.action(name) ?? null
    this.armature.moved()
    return !!this.action
  }
}
