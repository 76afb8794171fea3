import { TouchEvent } from '../../../engine/display/touch'
import type { Group } from '../../../engine/ui/group'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer, SlotDisplay } from '../../../framework/movie/moviePlayer'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { UIEvents } from '../../core/const/events'
import { onSessionEnd, whileInSession } from '../../core/session/onSessionEnd'
import { addDisposableListener } from '../../core/util/disposables'

const usualRate = 24
const hurriedRate = 48

/** Fighters in a movie of light across the scene, one news after the other. A tap anywhere hurries it on. */
export abstract class FighterBanner<News> extends UIComponent {
  declare mv: Group
  protected player: MoviePlayer | null = null
  private isPlaying = false

  constructor(
    skin: string,
    private readonly movie: string,
    private readonly queue: News[],
  ) {
    super()
    this.touchEnabled = this.touchChildren = false
    this.skinName = skin
  }

  /** The parts of the skin that the movie shows in its slots. */
  protected abstract readonly guests: SlotDisplay[]
  protected abstract mayShow(): boolean
  protected abstract fill(news: News): void

  override onReady(): void {
    const player = Movie.create(this.movie)
    this.player = player
    player.atLast = true
    for (const { display: guest } of this.guests) guest?.parent?.removeChild(guest)
    player.setSlots(this.guests)
    player.event(MovieEvent.COMPLETE, () => this.hasPlayed(), null, this.disposeArr)
    this.mv.addChild(player)
    const hurry = () => {
      player.frameRate = hurriedRate
    }
    this.disposeArr.push(addDisposableListener(display.stage, TouchEvent.TAP, hurry))
    this.on(UIEvents.show_hide_top_bottom, this.showNext, this)
    this.showNext()
  }

  private hasPlayed(): void {
    this.isPlaying = false
    this.showNext()
  }

  /** What cannot be seen now is no news later, and what plays goes at once. */
  showNext(): void {
    const mayShow = this.mayShow()
    if (!mayShow) this.queue.length = 0
    else if (this.isPlaying) return
    const news = this.queue.shift()
    if (!news) {
      UI.remove(this)
      return
    }
    this.isPlaying = true
    this.player!.frameRate = usualRate
    this.fill(news)
    this.player!.play('1', 1)
  }

  override onExit(): void {
    this.player?.setSlots(this.guests.map(({ name }) => ({ name, display: null })))
    this.player?.dispose()
    this.player = null
  }
}

/** What waits to be shown, also while the first banner is still loading. */
export class BannerQueue<News> {
  private readonly waiting: News[] = []
  private banner: FighterBanner<News> | null = null
  private isOpening = false

  constructor(
    private readonly create: (queue: News[]) => FighterBanner<News>,
    private readonly load: (news: News) => Promise<unknown>,
  ) {
    onSessionEnd(() => {
      this.waiting.length = 0
      this.isOpening = false
    })
  }

  append(news: News): void {
    this.waiting.push(news)
    if (this.banner) this.banner.showNext()
    else if (!this.isOpening) void this.open(news)
  }

  private async open(news: News): Promise<void> {
    this.isOpening = true
    // Without its pictures it still says who it was.
    await whileInSession(this.load(news).catch(() => {}))
    this.isOpening = false
    if (!this.waiting.length) return
    const banner = this.create(this.waiting)
    this.banner = banner
    banner.exit(() => {
      this.banner = null
    })
    UI.openBox(banner)
  }
}
