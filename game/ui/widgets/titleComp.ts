/*
 * Shows the picture of a title and, for one id, a movie that is replayed every three seconds.
 * Setting the id and becoming ready both lead to show(), which picks the picture and starts or
 * ends the movie. Leaving ends the movie together with its timer.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import { getTitleImage } from '../../core/player/players'
import { registerGlobal } from '../../core/util/registerGlobal'
import { addMovieTo } from './movies'

/** The only title that shines. */
const championTitle = 100031
const shineEvery = 3000

/** The picture of a title. */
export class TitleComp extends Component {
  declare img_chenghao: Image
  declare mv: Group
  /** The sect whose words it has; the player's own unless it is given. */
  group?: number
  /** Whose it is, if not the player's own. */
  sex?: number
  private title: number | null = null
  private shine: MoviePlayer | null = null
  private timers: Disposable[] = []

  set titleId(title: number) {
    // The strict comparison with the champion's id needs a number, so a string is converted first.
    this.title = Number(title)
    this.runOnSkinLoad(() => this.show())
  }

  override onReady(): void {
    this.show()
  }

  override onExit(): void {
    this.endShine()
  }

  private show(): void {
    if (this.title === null) return
    this.img_chenghao.source = getTitleImage(this.title, this.group, this.sex)
    // While the movie runs, the same title changes nothing here, so no second timer starts. Before
    // entering, a title gets its picture but no movie.
    if (this.title !== championTitle) this.endShine()
    else if (!this.shine && this.isEnter) {
      const shine = addMovieTo('title_1_ske_json', this.mv)
      shine.atLast = true
      shine.play('1', 1)
      this.shine = shine
      setInterval(() => shine.play('1', 1), null, shineEvery, this.timers)
    }
  }

  private endShine(): void {
    // The replay timer was handed this list, so it stops with the player it calls.
    this.timers = dispose(this.timers)
    this.shine?.dispose()
    this.shine = null
  }
}
registerGlobal('TitleComp', TitleComp)
