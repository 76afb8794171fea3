import { Event } from '../../engine/events/event'
import { Armature } from '../../engine/movie/armature'
import type { Slot } from '../../engine/movie/slot'
import { pretendPlaying } from './fakeDBMovie'
import { MoviePlayer, POOL_USE_KEY, type SlotDisplay } from './moviePlayer'
import { type SkeletonSource, skeletonSource } from './skeletonSources'
import { skeletons } from './skeletons'

/** The frame rate at which skeletal movies run at their own speed. */
export const normalRate = 24

/** Players report the ends of their passes; the start-up switches it off for all but those that ask for it. */
let loopEvents = true

/** Plays the animations of a skeleton. */
export class DBMovie extends MoviePlayer {
  declare _mc: Armature | null
  private source!: SkeletonSource
  /** The figure and file that the held armature was built from. */
  private builtFrom = ''
  private waitingSlots: SlotDisplay[] = []
  private inUse = false

  get autoLoopEvent(): boolean {
    return loopEvents
  }

  set autoLoopEvent(value: boolean) {
    loopEvents = value
  }

  /** Frees a skeleton and its pictures, unless somebody plays it. */
  static disposeMovie(fileName: string): void {
    skeletons.release(fileName)
  }

  /** Files whose names contain one of these fragments are freed with their last player. */
  static disposeArr(fragments: string[]): void {
    skeletons.releaseList = fragments
  }

  override init(name: string): void {
    super.init(name)
    this.source = skeletonSource(name)
    if (!this.source.isLoaded) this.builtFrom = ''
    this.waitingSlots = []
    this.inUse = true
    skeletons.addUse(this.source.armatureName)
  }

  play(animation: string, times = 0): void {
    void this.whenReady((armature) => armature.animation.play(animation, times))
  }

  gotoAndStop(animation: string, frame: number, lock = false): void {
    void this.whenReady((armature) => {
      armature.animation.stopAt(animation, frame)
      if (lock) armature.updateLock = true
    }, false)
  }

  gotoAndPlay(animation: string, frame: number, times?: number): void {
    void this.whenReady((armature) => armature.animation.playFrom(animation, frame, times))
  }

  /** The figure, built now when it is not there yet. Its resources must be loaded. */
  override getMc(): Armature | null {
    const figure = this.armatureName || this.source.armatureName
    const wanted = `${figure} of ${this._dataPath}`
    if (this.builtFrom !== wanted) this.drop()
    const factory = skeletons.read(this.source)
    if (!this._mc) {
      const armature = factory?.build(figure, this.source.armatureName)
      if (!armature) return null
      armature.addEventListener(Armature.FRAME_EVENT, (event) => this.reportLabel(event.data))
      armature.addEventListener(Event.COMPLETE, this.complete, this)
      armature.addEventListener(Event.LOOP_COMPLETE, this.passEnded, this)
      this.addChild(armature.display)
      this._mc = armature
      this.builtFrom = wanted
    }
    skeletons.clock.add(this._mc)
    return this._mc
  }

  override getSlot(name: string): Slot | null {
    return this._mc?.getSlot(name) ?? null
  }

  /** Live objects take the place of the slots' first pictures. */
  override setSlots(list: SlotDisplay[]): void {
    if (!this._mc) {
      this.waitingSlots.push(...list)
      return
    }
    for (const { name, display } of list) {
      const slot = this._mc.getSlot(name)
      if (slot) slot.displayList = [display, ...slot.displayList.slice(1)]
    }
  }

  override dispose(): void {
    if (this._mc) skeletons.clock.remove(this._mc)
    if (this[POOL_USE_KEY]) this._mc?.reset()
    super.dispose()
    // The owner of a player that left by itself may still dispose of it.
    if (!this.inUse) return
    this.inUse = false
    skeletons.endUse(this.source.armatureName)
  }

  /** Its pictures may have been freed while it was away. */
  protected override onAddToStage(): void {
    super.onAddToStage()
    if (this._mc && this.inUse && !this.source.isLoaded) void this.whenReady(() => {}, false)
  }

  protected override applyRate(rate: number): void {
    this._mc!.animation.timeScale = rate / normalRate
  }

  protected override drop(): void {
    if (!this._mc) return
    skeletons.clock.remove(this._mc)
    this._mc.removeAllListeners()
    this._mc.dispose()
    this._mc = null
  }

  /** A movie that cannot be played is over after a second, so that nobody waits for its end for ever. */
  private async whenReady(step: (armature: Armature) => void, runs = true): Promise<void> {
    const { useNumber, source } = this
    if (!this.mayPlay()) return
    await source.prepare().catch((error) => skeletons.reportOnce(source.armatureName, error))
    if (useNumber !== this.useNumber || !this.mayPlay()) return
    const armature = this.getMc()
    if (!armature) {
      skeletons.reportOnce(source.armatureName, 'a part of it or the figure is missing')
      if (runs)
        pretendPlaying(
          this,
          () => this.passEnded(),
          () => this.complete(),
        )
      return
    }
    step(armature)
    if (this.frameRate) this.applyRate(this.frameRate)
    this.setSlots(this.waitingSlots.splice(0))
  }

  private mayPlay(): boolean {
    const { armatureName: file } = this.source
    if (skeletons.isReleased(file) || skeletons.isReleased(this.armatureName || file)) {
      console.log('资源已释放')
      return false
    }
    return this.inUse
  }

  private passEnded(): void {
    if (loopEvents || this.loopEvt) this.reportLoop()
  }
}
