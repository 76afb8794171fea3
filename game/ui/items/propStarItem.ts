import { Item } from '../../../framework/ui/widgets/item'

/** One of the stars that tell a token's level. */
export class PropStarItem extends Item {
  override onDataUpdate(star: { isLit: boolean } | null): void {
    if (star) this.setState(star.isLit ? 'have' : 'no')
  }
}
