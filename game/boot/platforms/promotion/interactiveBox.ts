/*
 * Shows a popup whose `doBtn` runs one action, a share or an advert, and reports the outcome
 * through a promise. `onEnter` chooses the behaviour from the options and the limit, and hands it
 * a callback. That callback and the close button both end in `close`, which settles `status` and
 * then removes the box, so a caller only has to await `status`.
 */
import type { SkinClass } from '../../../../engine/ui/skin'
import { RotationBehavior } from '../../../../framework/ui/behaviors/rotationBehavior'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { AdvertBehavior, type InteractiveOptions, ShareBehavior } from './interactive'

interface InteractiveResult {
  type: 'close' | 'success'
  /** What the action brought. */
  res?: unknown
}

/** Offers one action for a reward, and tells how it ended. */
export class InteractiveBox extends UIComponent {
  /**
   * Settled by `close` alone: a box taken off the screen in another way leaves it pending.
   */
  readonly status: Promise<InteractiveResult>
  private finish!: (result: InteractiveResult) => void
  private limit = false
  private shareBehavior: ShareBehavior | null = null

  constructor(
    skinName: string | SkinClass,
    private readonly options: InteractiveOptions,
  ) {
    super()
    this.status = new Promise((resolve) => {
      this.finish = resolve
    })
    this.skinName = skinName
  }

  /** Set before it opens: the advert whatever the options say. */
  setLimit(limit: boolean): this {
    this.limit = limit
    return this
  }

  /** Whether the server has to confirm the share. */
  needToShare(check: boolean): this {
    // There is a share behaviour only after `onEnter` has chosen one; before that, or with an
    // advert, this call changes nothing.
    this.shareBehavior?.needCheck(check)
    return this
  }

  override onEnter(): void {
    const done = (res: unknown) => this.close({ type: 'success', res })
    const isShare = !this.limit && this.options.type === 'share'
    this.shareBehavior = isShare ? new ShareBehavior('doBtn', this.options, done) : null
    this.addBehavior(this.shareBehavior ?? new AdvertBehavior('doBtn', this.options, done))
    this.runOnSkinLoad(() => this.addBehavior(new RotationBehavior('light', 3000)))
  }

  override onReady(): void {
    this.tap('closeBtn', () => this.close({ type: 'close' }))
  }

  private close(result: InteractiveResult): void {
    this.finish(result)
    UI.remove(this)
  }
}
