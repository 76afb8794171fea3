import { resources } from '../../../engine/resource/resourceManager'
import { clearTimeout, setTimeout } from '../../../engine/time/timers'
import { Image } from '../../../engine/ui/image'

/** Shows a stand-in until its real picture has arrived. It loads nothing before it is enabled. */
export class LazyImage extends Image {
  private real = ''
  private waitMs = 0
  private placeholder: Image['source'] = null
  private disable = true
  private pending = 0
  /** What is shown as soon as it arrives. */
  private awaited = ''

  get realSource(): string {
    return this.real
  }
  set realSource(name: string) {
    this.real = name
    this.checkSource()
  }

  /** Milliseconds before the load begins, so that rows that only rush by cost nothing. */
  get delayLoad(): number {
    return this.waitMs
  }
  set delayLoad(ms: number) {
    this.waitMs = Number(ms) || 0
  }

  update(real: string, placeholder: string): void {
    this.placeholder = placeholder
    if (resources.get(real)) this.source = real
    else this.source = placeholder
    this.realSource = real
  }

  checkSource(): void {
    this.stopWaiting()
    const { real } = this
    if (this.disable || !real || !this.stage) return
    this.placeholder ??= this.source
    if (resources.get(real)) this.source = real
    else if (this.waitMs > 0) this.pending = setTimeout(this.loadReal, this, this.waitMs)
    else void this.loadReal()
  }

  setDisable(disable: boolean): void {
    const wasDisabled = this.disable
    this.disable = disable
    if (wasDisabled) this.checkSource()
  }

  /** Back to the stand-in; the real picture's memory is freed. */
  dispose(): void {
    this.stopWaiting()
    if (this.disable) return
    this.source = this.placeholder
    resources.destroy(this.real)
  }

  reload(): void {
    this.checkSource()
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.checkSource()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    this.stopWaiting()
  }

  private stopWaiting(): void {
    clearTimeout(this.pending)
    this.awaited = ''
  }

  private async loadReal(): Promise<void> {
    const { real } = this
    this.awaited = real
    const loaded = await resources.load(real).catch(() => null)
    // The row may stand for something else by now, or for nothing.
    if (loaded && real === this.awaited && !this.disable) this.source = real
  }
}
