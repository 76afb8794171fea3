/*
 * Shows one promoted game at a time as a small icon in a fixed area, and opens that game when the
 * area is tapped. A timer calls `tick` every second, which moves on to the next entry once the
 * current one has had its time. `showEntry` does all the switching: it clears the old icon,
 * settles the index and builds a picture or a movie. `open` shares the index and the list with it,
 * so both must stay in step.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { TouchEvent } from '../../../../engine/display/touch'
import { removeTweens, tween } from '../../../../engine/time/tween'
import { Group } from '../../../../engine/ui/group'
import { Image } from '../../../../engine/ui/image'
import { Movie } from '../../../../framework/movie/movie'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { CommonUtils } from '../commonUtils'
import type { PromoGameEntry } from './promoGames'

interface MatrixOptions {
  width: number
  height: number
  left?: number
  right?: number
  top?: number
  bottom?: number
  scale?: number
}

const largestIcon = 102

/** A small icon that leads into other games, one after the other. */
export class MatrixGameView extends UIComponent {
  private readonly area = new Group()
  private entries: PromoGameEntry[] = []
  private at = 0
  private shownUntil = 0
  private icon: DisplayObject | null = null
  private movie: MoviePlayer | null = null

  static show(entries: PromoGameEntry[], options: MatrixOptions): MatrixGameView {
    return UI.showPanel(MatrixGameView, entries, options)
  }

  override onEnter(entries: PromoGameEntry[], options: MatrixOptions): void {
    // The view covers the stage, but only the icon is to be tapped.
    this.touchEnabled = false
    // A copy, because `open` removes entries from it and the caller's list must keep them.
    this.entries = [...entries]
    this.place(options)
    this.addChild(this.area)
    this.area.addEventListener(TouchEvent.TAP, this.open, this)
    this.disposeArr.push({ dispose: () => this.area.removeEventListener(TouchEvent.TAP, this.open, this) })
    this.showEntry(0)
    setInterval(this.tick, this, 1000, this.disposeArr)
  }

  override onExit(): void {
    this.clear()
  }

  private place({ width, height, scale, ...edges }: MatrixOptions): void {
    const { area } = this
    Object.assign(area, { width, height, touchThrough: false })
    for (const edge of ['left', 'right', 'top', 'bottom'] as const)
      if (typeof edges[edge] === 'number') area[edge] = edges[edge]
    if (typeof scale === 'number') area.scaleX = area.scaleY = scale
  }

  private tick(): void {
    // A lone entry also comes through here: index 1 wraps to 0 and the same icon is built again.
    if (this.entries.length && Date.now() >= this.shownUntil) this.showEntry(this.at + 1)
  }

  private showEntry(at: number): void {
    this.clear()
    // An index past the end starts over, so callers may pass `at + 1` unchecked. With an empty
    // list the index is 0 and there is no entry, which leaves the area empty.
    this.at = at < this.entries.length ? at : 0
    const entry = this.entries[this.at]
    if (!entry) return
    // Without a `showTime` the entry is due at once and gives way at the next tick.
    this.shownUntil = Date.now() + (entry.showTime ?? 0) * 1000
    this.icon = entry.icon.includes('json') ? this.newMovie(entry.icon) : newPicture(entry)
    if (entry.layout) {
      // For example "12.7,-3.2,1,0.5" places the icon at 12 and -3, with scales 1 and 0.5; only
      // the position is cut to whole numbers.
      const [x, y, scaleX, scaleY] = entry.layout.split(',').map(Number)
      Object.assign(this.icon, { x: Math.trunc(x), y: Math.trunc(y), scaleX, scaleY })
    }
    this.area.addChild(this.icon)
    if (!this.movie) bob(this.icon)
  }

  private newMovie(name: string): DisplayObject {
    this.movie = Movie.create(name)
    this.movie.play('1')
    return this.movie as DisplayObject
  }

  private clear(): void {
    // The bobbing loops without end, so it has to be stopped before the icon is dropped.
    if (this.icon) removeTweens(this.icon)
    this.movie?.dispose()
    this.area.removeChildren()
    this.icon = this.movie = null
  }

  private open(): void {
    const entry = this.entries[this.at]
    if (!entry) return
    if (entry.once) {
      this.entries.splice(this.at, 1)
      // The next entry has moved into the freed index, so the index stays. With the second of
      // three removed, index 1 now shows the former third; with the last one removed, it wraps to
      // 0.
      this.showEntry(this.at)
    }
    CommonUtils.navigateToMiniProgram(entry, 'matrix')
  }
}

function newPicture({ icon, layout }: PromoGameEntry): Image {
  const picture = new Image(icon)
  if (!layout) picture.maxWidth = picture.maxHeight = largestIcon
  return picture
}

function bob(icon: DisplayObject): void {
  // Read after the layout has been applied, so the icon swings 10 either way around its placed
  // height. One round takes 850 ms, the pause included.
  const { y } = icon
  tween(icon, { loop: true })
    .to({ y: y - 10 }, 150)
    .to({ y: y + 10 }, 250)
    .to({ y }, 150)
    .wait(300)
}
