/*
 * Shows the gains of outings in a GainsBox, with PropItem as the renderer of its cells. It adds
 * one line of text that is shown only for outings made all at once, and tells the event bus when
 * the box is closed.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { setShownInLayout } from '../../../core/view/layout'
import type { Outing } from '../../../shared/outings'
import { PropItem } from '../../../ui/items/propItem'
import { GainsBox } from '../../../ui/rewards/gainsBox'
import { UIOpen } from '../../../ui/views/uiOpen'

/** What partners brought home from outings. */
export class PartnerInviteResultBox extends GainsBox<Outing> {
  declare lbl_partner: Label
  protected readonly cell = { renderer: PropItem, skin: 'CommonItemIconSkin' }

  /** `allAtOnce` says why none of them cooks. */
  static show(outings: readonly Outing[], allAtOnce = false): PartnerInviteResultBox {
    return UIOpen.openBox(new PartnerInviteResultBox(outings, allAtOnce))
  }

  private constructor(
    outings: readonly Outing[],
    private readonly allAtOnce: boolean,
  ) {
    super(outings)
    this.name = 'PartnerInviteResultBox'
  }

  override onReady(): void {
    super.onReady()
    // Written in either case; allAtOnce decides on the next line whether it is seen. super.onReady
    // has to stay first, as in any extended step.
    this.lbl_partner.text = tr('main@oneKeyNoCook')
    setShownInLayout(this.lbl_partner, this.allAtOnce)
  }

  override onExit(): void {
    put('common_reward_closed')
  }
}
