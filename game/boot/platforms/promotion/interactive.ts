/*
 * Lets players earn something by watching a video or sharing, either called directly or bound to a
 * button. A behavior binds its tap when the skin has loaded; each tap builds a new action, hands
 * it the check flag and passes a truthy result to the callback. With the check on, a watched video
 * is reported to the server and its reply is the result; shares hand the flag on to CommonUtils.
 */
import { errorHandler } from '../../../../framework/net/errorHandler'
import { request } from '../../../../framework/net/request'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { BaseBehavior } from '../../../../framework/ui/behaviors/behavior'
import { tooltip } from '../../../../framework/ui/tooltip'
import type { UIComponent } from '../../../../framework/ui/uiComponent'
import type { BaseVideoAdvert } from '../adverts'
import { CommonUtils } from '../commonUtils'
import { getPlatform } from '../registry'

/** What a player can do for a reward. */
export interface InteractiveOptions {
  type?: 'advert' | 'share'
  /** The runtime's id of the video. */
  adunit?: string
  shareType?: string
  /** Anything the server wants to know besides. */
  params?: unknown
}

/** Actions end with the server's word, unless the caller checks for itself. */
abstract class Action {
  protected check = true

  needCheck(check: boolean): this {
    this.check = check
    return this
  }

  /** Nothing when the player did not get to the end. */
  abstract do(options: InteractiveOptions): Promise<unknown>
}

export class AdvertInteractive extends Action {
  async do({ adunit, shareType: type, params: outside }: InteractiveOptions): Promise<unknown> {
    if (!(await getPlatform().isSupport('videoAdvert'))) return tooltip('您的微信版本过低，无法看视频')
    if (!adunit) return tooltip('观看视频广告功能未开启')
    const advert: BaseVideoAdvert = await getPlatform().getVideoAdvert({ adUnitId: adunit })
    const watched = await advert.show()
    // Without the check the caller gets the bare result of show, and an unfinished video brings no
    // message.
    if (!this.check) return watched
    if (!watched) return tooltip('看完广告后才能获得奖励')
    // Just undefined drops `outside`, so 0 or an empty string is still sent; an empty type is left
    // out.
    const p = { classify: 'ad', ...(outside !== undefined && { outside }), ...(type && { type }) }
    return request({ route: 'Share.toShare', p })
  }
}

export class ShareInteractive extends Action {
  do({ shareType, params }: InteractiveOptions): Promise<unknown> {
    return CommonUtils.share(shareType, params, this.check)
  }
}

export class Interactive extends Action {
  private limit = false

  /** Players who may not share are offered the advert. */
  setLimit(limit: boolean): this {
    this.limit = limit
    return this
  }

  async do(options: InteractiveOptions): Promise<unknown> {
    // The limit overrides whatever type was asked: a share becomes an advert and then needs an
    // adunit. Without the limit, a missing type does nothing and yields undefined.
    const type = this.limit ? 'advert' : options.type
    if (type === 'advert') return new AdvertInteractive().needCheck(this.check).do(options)
    return type === 'share' ? new ShareInteractive().needCheck(this.check).do(options) : undefined
  }
}

type Options = InteractiveOptions | (() => InteractiveOptions | undefined)

/** Binds an action to a button of a view. */
abstract class ActionBehavior extends BaseBehavior {
  protected check = true
  private listener: Disposable | null = null
  private hasLeft = false
  private isBusy = false

  constructor(
    private readonly button: string,
    private readonly options: Options,
    private readonly callback?: (result: any) => unknown,
  ) {
    super()
  }

  protected abstract action(): Action

  override enter(view: UIComponent): void {
    view.runOnSkinLoad(() => {
      // The skin may load after the view has gone; binding then would leave a listener that exit
      // can no longer dispose. The flag is never reset, so an instance that has left doesn't bind
      // again.
      if (!this.hasLeft) this.listener = view.tap(this.button, this.run, this)
    })
  }

  override exit(): void {
    this.hasLeft = true
    this.listener?.dispose()
  }

  /** One at a time, however often the player taps. */
  private async run(): Promise<void> {
    // A function is asked anew at each tap, even during a running action, and may return undefined
    // to cancel the tap.
    const options = typeof this.options === 'function' ? this.options() : this.options
    if (!options || this.isBusy) return
    // Set before the first await, so a second tap finds it set and is dropped.
    this.isBusy = true
    try {
      const result = await this.action().needCheck(this.check).do(options)
      // An error thrown here directly reaches errorHandler too, but a promise from the callback is
      // not awaited: the button is free again before it settles.
      if (result) this.callback?.(result)
    } catch (error) {
      errorHandler(error)
    } finally {
      this.isBusy = false
    }
  }
}

export class AdvertBehavior extends ActionBehavior {
  needToCheck(check: boolean): this {
    this.check = check
    return this
  }

  protected action(): Action {
    return new AdvertInteractive()
  }
}

export class ShareBehavior extends ActionBehavior {
  needCheck(check: boolean): this {
    this.check = check
    return this
  }

  protected action(): Action {
    return new ShareInteractive()
  }
}

export class InteractiveBehavior extends ActionBehavior {
  private limit = false

  setLimit(limit: boolean): this {
    this.limit = limit
    return this
  }

  needToCheck(check: boolean): this {
    this.check = check
    return this
  }

  protected action(): Action {
    // Read at each tap, so a later setLimit holds from the next one.
    return new Interactive().setLimit(this.limit)
  }
}
