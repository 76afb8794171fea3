import { Event } from '../../engine/events/event'
import type { Armature } from '../../engine/movie/armature'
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
  private readonly parsed = new Set<string>()
  private readonly broken = new Set<string>()
  private readonly uses = new Map<string, number>()
  private readonly released = new Set<string>()

  /** Null when the file holds no such figure or cannot be used, which is told once. */
  build(figure: string, source: SkeletonSource): Armature | null {
    const file = source.armatureName
    this.factory ??= this.start()
    const armature = this.parse(source, this.factory) ? this.factory.build(figure, file) : null
    if (!armature) this.reportOnce(file, `there is no figure "${figure}"`)
    return armature
  }

  reportOnce(file: string, reason: unknown): void {
    if (this.broken.has(file)) return
    this.broken.add(file)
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
    this.parsed.delete(file)
    this.broken.delete(file)
    this.factory.removeSkeleton(file)
    this.factory.removeAtlas(file)
    for (const part of ['_tex_png', '_ske_json', '_tex_json']) resources.destroy(file + part)
  }

  private parse(source: SkeletonSource, factory: SkeletonFactory): boolean {
    const file = source.armatureName
    const { ske, texture, json } = source.getResObject() ?? {}
    if (!ske || !texture || !json) {
      this.reportOnce(file, 'a part of it is missing')
      return false
    }
    if (!this.parsed.has(file)) {
      if (this.broken.has(file)) return false
      if (!factory.parseSkeleton(ske, file)) {
        this.broken.add(file)
        return false
      }
      this.parsed.add(file)
    }
    // A picture that was released meanwhile has come back as another one.
    if (factory.textureOf(file) !== texture) factory.parseAtlas(json, texture, file)
    return true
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
