import { Event } from '../../engine/events/event'
import { SkeletonFactory } from '../../engine/movie/skeletonFactory'
import { WorldClock } from '../../engine/movie/worldClock'
import { resources } from '../../engine/resource/resourceManager'
import { now } from '../../engine/time/clock'
import { display } from '../runtime/display'
import type { SkeletonSource } from './skeletonSources'

/** The skeletons that all players share: read once, and freed when nobody plays them any more. */
class Skeletons {
  /** What runs now; texture collection asks it what it must spare. */
  readonly clock = new WorldClock()
  /** Files whose name contains one of these go as soon as their last player is gone. */
  releaseList: string[] = []
  private factory: SkeletonFactory | null = null
  private readonly unreadable = new Set<string>()
  private readonly reported = new Set<string>()
  private readonly uses = new Map<string, number>()
  private readonly released = new Set<string>()

  /** The factory, which then knows the file; null when that is not loaded or cannot be read. */
  read(source: SkeletonSource): SkeletonFactory | null {
    const file = source.armatureName
    const { ske, texture, json } = source.getResObject() ?? {}
    if (!ske || !texture || !json || this.unreadable.has(file)) return null
    this.factory ??= this.start()
    if (!this.factory.hasSkeleton(file) && !this.factory.parseSkeleton(ske, file)) {
      this.unreadable.add(file)
      this.reported.add(file)
      return null
    }
    // A picture that was released meanwhile has come back as another one.
    if (this.factory.textureOf(file) !== texture) this.factory.parseAtlas(json, texture, file)
    return this.factory
  }

  reportOnce(file: string, reason: unknown): void {
    if (this.reported.has(file)) return
    this.reported.add(file)
    console.error(`movie "${file}" cannot be played: ${reason instanceof Error ? reason.message : reason}`)
  }

  isReleased(file: string): boolean {
    return this.released.has(file)
  }

  addUse(file: string): void {
    this.released.delete(file)
    this.uses.set(file, (this.uses.get(file) ?? 0) + 1)
  }

  endUse(file: string): void {
    const left = Math.max(0, (this.uses.get(file) ?? 0) - 1)
    this.uses.set(file, left)
    if (!left && this.releaseList.some((fragment) => file.includes(fragment))) this.release(file)
  }

  release(file: string): void {
    if (this.uses.get(file)) {
      console.log(`资源加载完了，但是还没有创建${file}`)
      return
    }
    this.released.add(file)
    if (!this.factory) return
    this.unreadable.delete(file)
    this.reported.delete(file)
    this.factory.removeSkeleton(file)
    this.factory.removeAtlas(file)
    for (const part of ['_tex_png', '_ske_json', '_tex_json']) resources.destroy(file + part)
  }

  private start(): SkeletonFactory {
    let before = now()
    const tick = () => {
      const time = now()
      this.clock.advanceTime((time - before) / 1000)
      before = time
    }
    void display.getStage().then((stage) => stage.addEventListener(Event.ENTER_FRAME, tick))
    return new SkeletonFactory()
  }
}

export const skeletons = new Skeletons()
