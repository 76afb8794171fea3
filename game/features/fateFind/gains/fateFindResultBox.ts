/*
 * Shows the gains of one or several journeys together in the common gains box: asShown prepares
 * them before the box is made, and each is drawn by a FateFindAwardItem.
 */
import { GainsBox } from '../../../ui/rewards/gainsBox'
import { UIOpen } from '../../../ui/views/uiOpen'
import { FateFindAwardItem } from './fateFindAwardItem'
import { asShown, type TravelGain } from './gains'

/** All that journeys brought. */
export class FateFindResultBox extends GainsBox<TravelGain> {
  protected readonly cell = { renderer: FateFindAwardItem, skin: 'FateFindAwardSkin' }

  static show(gains: readonly TravelGain[]): FateFindResultBox {
    return UIOpen.openBox(new FateFindResultBox(asShown(gains)))
  }
}
