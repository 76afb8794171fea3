import { DisplayContainer } from '../display/displayContainer'
import type { DisplayObject } from '../display/displayObject'
import type { Texture } from '../display/texture'
import { EventDispatcher } from '../events/eventDispatcher'
import type { AtlasFile, FastMovieFile, FrameClipFile, SkeletonFile } from './format'

/** Parsed skeletons and atlases by file name, and the figures built from them. */
export declare class SkeletonFactory {
  parseSkeleton(data: SkeletonFile, name: string): boolean
  parseAtlas(data: AtlasFile, texture: Texture, name: string): void
  hasSkeleton(name: string): boolean
  removeSkeleton(name: string, dispose?: boolean): void
  removeAtlas(name: string, dispose?: boolean): void
  build(armatureName: string): Armature | null
}

/** FRAME_EVENT with the event's name as `data`, COMPLETE after the last pass, LOOP_COMPLETE after every pass. */
export declare class Armature extends EventDispatcher {
  static readonly FRAME_EVENT = 'frameEvent'
  readonly name: string
  readonly display: DisplayContainer
  /** Ticks pass it by. */
  updateLock: boolean
  readonly animation: ArmatureAnimation
  getSlot(name: string): Slot | null
  /** Draws the same skeleton with another picture sheet. */
  replaceTexture(texture: Texture | null): void
  dispose(): void
}

export declare class ArmatureAnimation {
  readonly names: string[]
  readonly playing: string | null
  timeScale: number
  /** `times` 0 without end; none given: the data's own count. An unknown name plays the first animation. */
  play(name?: string, times?: number): void
  playFrom(name: string, frame: number, times?: number): void
  stopAt(name: string, frame: number): void
  stop(): void
}

export declare class Slot {
  readonly name: string
  /** What it shows now. */
  readonly display: DisplayObject | null
  /** Live objects may take a place; the first entry is the one that callers replace. */
  displayList: (DisplayObject | null)[]
}

export declare class WorldClock {
  add(armature: Armature | FastMovie): void
  remove(armature: Armature | FastMovie): void
  contains(armature: Armature | FastMovie): boolean
  advanceTime(seconds: number): void
  /** File names and counts of what runs now. */
  runningNames(): Record<string, number>
  readonly size: number
}

export declare class FastMovie extends DisplayContainer {
  constructor(data: FastMovieFile, texture: Texture)
  clipTimeScale: number
  /** `passes` −1 without end, 0 the data's own count. */
  play(name: string, passes?: number): void
  playFrom(name: string, seconds: number, passes?: number): void
  stopAt(name: string, position: number): void
}

export declare class FrameClipFactory {
  constructor(data: FrameClipFile, texture: Texture)
  build(clipName: string): FrameClip | null
}

export declare class FrameClip extends DisplayContainer {
  frameRate: number
  play(times?: number): void
  playFrom(frame: number, times?: number): void
  stopAt(frame: number): void
}
