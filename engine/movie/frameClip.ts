/*
 * Plays a list of atlas pictures one after the other as a single display object. The factory cuts
 * the sheet once, shares it among the clips it builds and repeats held frames in a flat list. A
 * clip's stage ticks move its playhead, and the pose is worked out only when the sprites are drawn
 * next.
 */
import { DisplayContainer } from '../display/displayContainer'
import type { Texture } from '../display/texture'
import { Quad } from '../render/quadsNode'
import { now } from '../time/clock'
import { addTick, removeTick } from '../time/frame'
import type { FrameClipFile } from './format'
import { MovieSprites } from './movieSprites'
import { FRAME_EVENT, Playhead, type Timeline } from './playhead'
import { Sheet } from './sheet'

interface ClipFrame {
  picture: string
  x?: number
  y?: number
}

/** Frame clips of one file. */
export class FrameClipFactory {
  private readonly sheet: Sheet

  constructor(
    private readonly data: FrameClipFile,
    texture: Texture,
  ) {
    this.sheet = new Sheet(data.pictures, texture)
  }

  build(clipName: string): FrameClip | null {
    const clip = this.data.clips.find(({ name }) => name === clipName)
    if (!clip) return null
    // Repeats a frame for as long as it is held, so a frame number is a plain index: red with
    // `hold` 2, then blue, gives red, red, blue and a duration of 3. Labels count these repeated
    // frames.
    const frames = clip.frames.flatMap((frame) => Array<ClipFrame>(Math.max(1, frame.hold ?? 1)).fill(frame))
    const timeline = { duration: Math.max(1, frames.length), times: 0, events: clip.labels ?? [] }
    return new FrameClip(this.sheet, frames, timeline, clip.frameRate)
  }
}

/** One picture after the other. It runs while it is on the stage; frame labels come as FRAME_EVENT. */
export class FrameClip extends DisplayContainer {
  static readonly FRAME_EVENT = FRAME_EVENT
  /** Ticks pass it by. */
  updateLock = false
  private readonly quad = new Quad()
  private readonly sprites = new MovieSprites(() => this.pose())
  private readonly head = new Playhead(this)
  private tickedAt = 0

  constructor(
    private readonly sheet: Sheet,
    private readonly frames: ClipFrame[],
    private readonly timeline: Timeline,
    public frameRate: number,
  ) {
    super()
    this.sprites.quads = [this.quad]
    this.addChild(this.sprites)
  }

  /** `times` 0 without end. */
  play(times = 0): void {
    this.playFrom(0, times)
  }

  playFrom(frame: number, times = 0): void {
    this.head.start(this.timeline, frame, Math.max(0, times))
    this.sprites.moved()
  }

  stopAt(frame: number): void {
    this.head.stop(this.timeline, frame)
    this.sprites.moved()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    // Starts the count afresh, so that time spent off the stage is not played.
    this.tickedAt = now()
    addTick(this.tick, this)
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    removeTick(this.tick, this)
  }

  private tick(time: number): void {
    const seconds = (time - this.tickedAt) / 1000
    // Moves on even under `updateLock`; otherwise the locked time would be made up in one jump.
    this.tickedAt = time
    if (!this.updateLock && this.head.advance(seconds * this.frameRate)) this.sprites.moved()
  }

  private pose(): void {
    // The playhead can stand at the duration itself, one past the last index, so the last picture
    // stays after the end. An empty list gives no frame and hides the quad.
    const frame = this.frames[Math.min(Math.floor(this.head.frame), this.frames.length - 1)]
    this.quad.alpha = frame && this.sheet.dress(this.quad, frame.picture, 0, 0) ? 1 : 0
    this.quad.place.set(1, 0, 0, 1, frame?.x ?? 0, frame?.y ?? 0)
  }
}
