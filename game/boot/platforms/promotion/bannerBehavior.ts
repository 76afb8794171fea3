import { baidu, wx } from '../../../../framework/runtime/miniGame'
import { BaseBehavior } from '../../../../framework/ui/behaviors/behavior'
import type { BannerAdvert } from '../adverts'
import { CommonUtils } from '../commonUtils'
import { getPlatform } from '../registry'

/** In pixels of the runtime's window. */
interface BannerStyle {
  left?: number
  right?: number
  bottom?: number
  top?: number
}

/** Banners tell their height only when they are drawn. */
const usualHeight = 80

/** Those of all views on the screen; only the last one is seen. */
const banners: BannerAdvert[] = []

/** Shows a strip with an advert for as long as its view is on the screen. */
export class BannerBehavior extends BaseBehavior {
  realSize = { width: 0, height: 0 }
  private banner: BannerAdvert | null = null
  private hasLeft = false
  private readonly window = { width: 0, height: 0 }

  constructor(
    readonly adunit: string,
    private style: BannerStyle = {},
  ) {
    super()
    if (!CommonUtils.isMiniGame()) return
    const runtime = CommonUtils.getScope() === 'swan' ? baidu : wx
    this.window = { width: runtime.getSystem('windowWidth'), height: runtime.getSystem('windowHeight') }
    this.style = this.withTop({ left: 0, right: 0, bottom: 0, ...style })
  }

  getStyle() {
    const { top, left = 0, right = 0 } = this.style
    return { top, left, width: this.window.width - left - right }
  }

  show(): void {
    void this.banner?.show()
  }

  hide(): void {
    void this.banner?.hide()
  }

  changeStyle(style: BannerStyle): void {
    if (!this.banner) return
    const live = this.banner.style
    console.log('change之前:', { ...live })
    this.style = this.withTop(style)
    Object.assign(live, this.style)
    this.place(this.banner)
    console.log('change之后:', { ...live })
  }

  override async enter(): Promise<void> {
    if (!CommonUtils.isMiniGame() || !this.adunit || !(await getPlatform().isSupport('bannerAdvert'))) return
    const options = { adUnitId: this.adunit, style: this.getStyle() }
    const banner: BannerAdvert = await getPlatform().getBannerAdvert(options)
    // The view may have gone while the runtime made it.
    if (this.hasLeft) {
      banner.dispose()
      return
    }
    this.banner = banner
    banner.on('resize', ({ width, height }) => {
      this.realSize = { width, height }
      this.place(banner)
    })
    void banners.at(-1)?.hide()
    void banner.show()
    banners.push(banner)
  }

  override exit(): void {
    this.hasLeft = true
    const { banner } = this
    if (!banner) return
    this.banner = null
    const isTop = banners.at(-1) === banner
    banners.splice(banners.indexOf(banner), 1)
    if (isTop) void banners.at(-1)?.show()
    banner.dispose()
  }

  private withTop(style: BannerStyle): BannerStyle {
    const { bottom } = style
    return bottom === undefined ? style : { ...style, top: this.window.height - usualHeight - bottom }
  }

  /** Keeps its distance from the window's lower edge, however high it is. */
  private place(banner: BannerAdvert): void {
    banner.style.top = this.window.height - this.realSize.height - (this.style.bottom ?? 0)
  }
}
