import { ProgressBar as EngineProgressBar } from '../../../engine/ui/controls'
import { Image } from '../../../engine/ui/image'
import { registerGlobal } from '../../core/util/registerGlobal'

/** A bar whose round ends stay round however little it shows. */
export class ProgressBar extends EngineProgressBar {
  private window: Image | null = null

  protected override updateSkinDisplayList(): void {
    super.updateSkinDisplayList()
    const { thumb, fullThumb: full } = this
    if (this.direction !== 'ltr' || !(thumb instanceof Image)) return
    const shown = this.isAnimating ? this.animationValue : this.value
    const width = Math.round((shown / this.maximum) * full.width)
    // Wholly beside its window it would show as if there were none. Nor may a window stand there that nothing is seen
    // through: the renderer fails over it as soon as the bar moves.
    thumb.visible = width > 0
    const least = thumb.scale9Grid ? 2 * thumb.scale9Grid.x + 3 : 0
    if (!thumb.visible || !(width < least)) {
      this.closeWindow(thumb)
      return
    }
    // The whole thumb stands so far to the left that only its end shows on the track.
    thumb.setLayoutSize(least, full.height)
    thumb.setLayoutBoundsPosition(full.x - least + Math.max(0, width), full.y)
    thumb.mask = this.openWindow(thumb)
  }

  private openWindow({ source, scale9Grid }: Image): Image {
    const { fullThumb: full } = this
    this.window ??= this.addChild(Object.assign(new Image(), { includeInLayout: false, touchEnabled: false }))
    Object.assign(this.window, { source, scale9Grid, ...full })
    return this.window
  }

  private closeWindow(thumb: Image): void {
    if (!this.window) return
    thumb.mask = null
    this.removeChild(this.window)
    this.window = null
  }
}
registerGlobal('ProgressBar', ProgressBar)
