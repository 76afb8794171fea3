/*
 * Plays frame animations from a sheet, building the engine's clip once data and image are both
 * loaded. The play and goto calls pass through whenReady, which loads what is missing, checks that
 * the player has not been taken anew, and then acts on the clip from getMC. The clip's events come
 * back out through the base class's reporting methods.
 */
import { Event } from '../../engine/events/event'
import { FrameClip, FrameClipFactory } from '../../engine/movie/frameClip'
import { resources } from '../../engine/resource/resourceManager'
import { MoviePlayer } from './moviePlayer'
import { loadMissing } from './skeletonSources'
import { skeletons } from './skeletons'

/** Plays one clip of a sheet of frames. It never leaves by itself. */
export class MovieClip extends MoviePlayer {
  declare _mc: FrameClip | null

  override init(name: string): void {
    // Compares before super.init overwrites _dataPath; taking the same name again keeps the clip
    // already built.
    if (name !== this._dataPath) this.drop()
    super.init(name)
  }

  play(animation: string, times = 0): void {
    void this.whenReady(animation, (clip) => clip.play(times))
  }

  gotoAndStop(animation: string, frame: number): void {
    void this.whenReady(animation, (clip) => clip.stopAt(frame))
  }

  gotoAndPlay(animation: string, frame: number, times = 0): void {
    void this.whenReady(animation, (clip) => clip.playFrom(frame, times))
  }

  /** The first clip asked for stays, until another file is taken. */
  getMC(clipName: string): FrameClip | null {
    const data = resources.get(this._dataPath)
    const image = resources.get(this.imageName)
    if (this._mc || !data || !image) return this._mc
    const clip = new FrameClipFactory(data, image).build(clipName)
    if (!clip) return null
    clip.addEventListener(Event.LOOP_COMPLETE, this.reportLoop, this)
    clip.addEventListener(Event.COMPLETE, this.complete, this)
    clip.addEventListener(FrameClip.FRAME_EVENT, (event) => this.reportLabel(event.data))
    this._mc = this.addChild(clip)
    // A rate set before the clip existed was only remembered, so it takes effect here.
    if (this.frameRate) this.applyRate(this.frameRate)
    return clip
  }

  protected override applyRate(rate: number): void {
    this._mc!.frameRate = rate
  }

  protected override drop(): void {
    if (this._mc) this.removeChild(this._mc)
    this._mc = null
  }

  /**
   * The inherited complete ends in this call; left empty, the player stays on its parent.
   */
  protected override leave(): void {}

  private get imageName(): string {
    return this._dataPath.replace('_json', '_png')
  }

  private async whenReady(clipName: string, step: (clip: FrameClip) => void): Promise<void> {
    const { useNumber, _dataPath: data } = this
    const file = data.replace('_json', '')
    await loadMissing(file, [data, this.imageName]).catch((error) => skeletons.reportOnce(file, error))
    // Every init raises useNumber, so a request from an earlier taking ends here, even for the
    // same name.
    if (useNumber !== this.useNumber) return
    const clip = this.getMC(clipName)
    if (clip) step(clip)
  }
}
