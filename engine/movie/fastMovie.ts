/*
 * Plays clips whose frames already hold the placement of every picture, so showing one is mere
 * copying into quads. Starting, stopping or advancing moves the playhead and marks the sprites as
 * moved; `pose`, handed to them as a callback, then fills the quads from the current frame. All
 * clips share one set of quads.
 */
import { DisplayContainer } from '../display/displayContainer'
import type { Texture } from '../display/texture'
import { Quad } from '../render/quadsNode'
import type { FastClip, FastMovieFile } from './format'
import { MovieSprites } from './movieSprites'
import { FRAME_EVENT, Playhead, type Timeline } from './playhead'
import { Sheet } from './sheet'

interface Clip extends Timeline {
  frames: FastClip['frames']
}

/** A figure whose every frame is worked out beforehand. Raises what an armature raises, itself. */
export class FastMovie extends DisplayContainer {
  static readonly FRAME_EVENT = FRAME_EVENT
  clipTimeScale = 1
  /** Ticks pass it by. */
  updateLock = false
  readonly fileName: string
  private readonly frameRate: number
  private readonly pictures: string[]
  private readonly sheet: Sheet
  private readonly clips: Map<string, Clip>
  private readonly quads: Quad[]
  private readonly sprites = new MovieSprites(() => this.pose())
  private readonly head = new Playhead(this)
  private clip: Clip | undefined
  /**
   * Index of the frame the quads hold; −1 when they must be filled anew.
   */
  private posed = -1

  constructor(data: FastMovieFile, texture: Texture) {
    super()
    this.fileName = data.name
    this.frameRate = data.frameRate || 24
    this.pictures = data.pictures.map(({ name }) => name)
    this.sheet = new Sheet(data.pictures, texture)
    // A duration of at least 1 keeps a clip without frames from having no length.
    const clips = data.clips.map(({ name, times, frames, events = [] }): [string, Clip] => [
      name,
      { frames, times, events, duration: Math.max(1, frames.length) },
    ])
    this.clips = new Map(clips)
    // Enough quads for the fullest frame of any clip: frames of 3, 5 and 2 pictures give 5. The
    // leading 0 covers a file without clips.
    const most = Math.max(0, ...data.clips.flatMap(({ frames }) => frames.map((frame) => frame.length)))
    this.quads = Array.from({ length: most }, () => new Quad())
    this.sprites.quads = this.quads
    this.addChild(this.sprites)
  }

  /** `passes` −1 without end, 0 the data's own count. */
  play(name: string, passes = 0): void {
    this.playFrom(name, 0, passes)
  }

  playFrom(name: string, seconds: number, passes = 0): void {
    const clip = this.take(name)
    // The playhead counts in frames: 0.5 seconds at a rate of 24 starts at 12. For passes, −1
    // becomes 0, 3 stays 3, and 0 takes the clip's `times`.
    if (clip) this.head.start(clip, seconds * this.frameRate, passes === 0 ? clip.times : Math.max(0, passes))
  }

  /** `position` in frames. */
  stopAt(name: string, position: number): void {
    const clip = this.take(name)
    if (clip) this.head.stop(clip, position)
  }

  advance(seconds: number): void {
    if (!this.updateLock && this.head.advance(seconds * this.clipTimeScale * this.frameRate))
      this.sprites.moved()
  }

  private take(name: string): Clip | undefined {
    // An unknown name falls back to the file's first clip; undefined is left only when there are
    // no clips.
    this.clip = this.clips.get(name) ?? this.clips.values().next().value
    // The same index in another clip is another frame, so `pose` must not skip it.
    this.posed = -1
    this.sprites.moved()
    return this.clip
  }

  private pose(): void {
    const { clip } = this
    if (!clip) return
    // Positions between frames show the earlier one, and the end shows the last: of 10 frames, 9.7
    // and 10 both give 9.
    const at = Math.min(Math.floor(this.head.frame), clip.frames.length - 1)
    if (at === this.posed) return
    this.posed = at
    const frame = clip.frames[at] ?? []
    this.quads.forEach((quad, i) => {
      // Hidden first, so that quads beyond a shorter frame's pictures don't keep showing the
      // previous one.
      quad.alpha = 0
      if (!frame[i]) return
      const [picture, a, b, c, d, tx, ty, alpha] = frame[i]
      // A quad that the sheet cannot dress stays at alpha 0.
      if (this.sheet.dress(quad, this.pictures[picture], 0, 0)) quad.alpha = alpha
      quad.place.set(a, b, c, d, tx, ty)
    })
  }
}
