/*
 * Brings up a box whose bar moves from the state before a step to the state after it, and takes it
 * away about two and a half seconds later. The static entry decides whether there is anything to
 * tell; opening sets the bar to its old value but keeps it hidden for a second behind the movie.
 * Then bar and name fade in, the bar fills while a light travels with it, and the box goes. Movies
 * gather in one list, so that leaving can dispose of them at whatever moment it comes.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { inSession } from '../../core/session/onSessionEnd'
import { setQualityColor } from '../../core/view/format'
import { WuxueMasterModel } from '../../models/newWuxue/wuxueMasterModel'
import { UIOpen } from '../views/uiOpen'
import { addMovieTo } from '../widgets/movies'

type MasterKind = 'wuxue' | 'equip'

interface GradeProgress {
  /** Steps of the tier. */
  need: number
  has: number
  /** Steps before; books always take one. */
  pre?: number
  /** The next tier. */
  c?: { title?: string; name?: string; lv: number }
}

/**
 * The bar counts ten units to a step: with need 6 and has 3 it runs to 30 of 60, while its label
 * still says 3/6.
 */
const unitsPerStep = 10
const trackWidth = 164
const pace = 500

/** Shows one step more towards the next tier of a mastery, and closes by itself. */
export class GradeUpProgressBox extends UIComponent {
  declare rect: Image
  declare ani: Group
  declare progress_up: ProgressBar & { lbl_progress: Label; thumb: Image; pro_ani: Group }
  declare lbl_level: Label
  private movies: MoviePlayer[] = []

  /** Goes on when the box has told of one more book that is ready, or at once when there is none. */
  static check(next: () => unknown, context?: unknown, kind: MasterKind = 'wuxue'): void {
    const master = singleton(WuxueMasterModel)
    // The order matters: for any kind but 'wuxue' the master is not even asked, and the caller
    // goes on at once.
    if (kind !== 'wuxue' || !master.check()) {
      next.call(context)
      return
    }
    UIOpen.openBox(new GradeUpProgressBox(), kind, master.progress()).exit(
      inSession(() => next.call(context)),
    )
  }

  constructor() {
    super()
    this.skinName = 'PanelCommonAchievementUpSkin'
  }

  override onReady(kind: MasterKind, { need, has, pre = 0, c: tier }: GradeProgress): void {
    const { progress_up: bar, lbl_level: name, rect } = this
    bar.visible = name.visible = false
    bar.maximum = unitsPerStep * need
    // Books start one step back, so has 3 begins at 20; equipment may gain several steps at once
    // and brings its own start.
    bar.value = unitsPerStep * (kind === 'wuxue' ? has - 1 : pre)
    bar.lbl_progress.text = `${has}/${need}`
    name.text = (kind === 'wuxue' ? tier?.title : tier?.name) ?? ''
    setQualityColor(name, tier?.lv ?? 1)
    const movie = addMovieTo(
      kind === 'wuxue' ? 'panel_book_up_ske_json' : 'panel_equip_up_ske_json',
      this.ani,
    )
    this.movies.push(movie)
    movie.loopEvt = true
    // Listens once only, or each later loop of the second animation would start it over.
    movie.once(MovieEvent.LOOP_COMPLETE, () => movie.play('2'))
    movie.play('1')
    // Taps count only when the bar is full; until then the box can't be cut short by its player.
    rect.touchEnabled = false
    this.tap(rect, () => UI.remove(this))
    void this.delayFun(() => this.showProgress(unitsPerStep * has), 1000)
  }

  override onExit(): void {
    // Emptying the list while going through it keeps a movie from being disposed of twice.
    for (const movie of this.movies.splice(0)) movie.dispose()
    for (const part of [this.progress_up, this.lbl_level]) removeTweens(part)
  }

  private showProgress(target: number): void {
    const { progress_up: bar, lbl_level: name } = this
    for (const part of [bar, name]) {
      part.visible = true
      part.alpha = 0
    }
    tween(name).to({ alpha: 1 }, pace)
    tween(bar)
      .to({ alpha: 1 }, pace)
      .call(() => this.shine(bar.value, target))
      .to({ value: target }, pace)
      .call(() => {
        this.rect.touchEnabled = true
        void this.delayFun(() => UI.remove(this), pace)
      })
  }

  /** A light runs ahead of the bar. */
  private shine(start: number, target: number): void {
    const { thumb, pro_ani: host, maximum } = this.progress_up
    const at = (value: number) => {
      // Half a bar, 30 of 60, puts the light 82 to the right of the thumb; the way over global
      // coordinates is needed because the light lives in another container.
      const x = thumb.x + (trackWidth * value) / maximum
      const place = this.progress_up.toGlobal(x, thumb.y + 14)
      return host.toLocal(place.x, place.y)
    }
    const [from, to] = [at(start), at(target)]
    const light = addMovieTo('panel_progress_1_ske_json', host)
    this.movies.push(light)
    light.x = from.x
    light.y = from.y
    light.play('1')
    tween(light).to({ x: to.x, y: to.y }, pace)
  }
}
