/*
 * Gives a shop's tab its three pictures, named after the shop type, and sets its greyness by
 * whether that shop has opened yet. `onDataUpdate` does this whenever the tab gets a type, and
 * asks `isComing` anew each time, so the state is as old as the last update.
 */
import type { Image } from '../../../engine/ui/image'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { TabItem } from '../../../framework/ui/widgets/item'
import { isOver } from '../../core/time/gameDay'
import type { ShopType } from '../../shared/shops'
import { setGrey } from '../widgets/greyed'

/** Since when sworn brothers have a shop, in server seconds. */
export const CONTRACTS_SINCE = 1_622_908_860

export const isComing = (type: ShopType): boolean => type === 'brotherContract' && !isOver(CONTRACTS_SINCE)

/** What the pictures of a shop's tab are called: its words, and its sign. */
const pictures: Record<string, [words: string, sign: string] | undefined> = {
  normal: ['yuanbao', 'yuanbao'],
  boss: ['heishi', 'heishi'],
  pvp: ['lunjian', 'lunjian'],
  brotherContract: ['banghui', 'jinlan'],
  rewardBar: ['jibu', 'jibu'],
  npc: ['yuanfen', 'yuanfen'],
  booty: ['treasure', 'treasure'],
  equip: ['equip', 'equip'],
  furnace: ['ronglian', 'ronglian'],
}

export class ShopTabItem extends TabItem {
  isTab = true
  declare img_up: Image
  declare img_down: Image
  declare img_type: Image
  declare red: RedPointView

  override onDataUpdate(type: ShopType | null, key: string): void {
    super.onDataUpdate(type, key)
    // Without a type the pictures stay as they were.
    if (!type) return
    this.red.funName = ''
    // A type without an entry gets the pictures of `normal`. Words and sign can differ:
    // `brotherContract` gives `tip_shop_banghui_up_png` but `img_shop_jinlan_png`.
    const [words, sign] = pictures[type] ?? pictures.normal!
    this.img_up.source = `tip_shop_${words}_up_png`
    this.img_down.source = `tip_shop_${words}_down_png`
    this.img_type.source = `img_shop_${sign}_png`
    setGrey(this, !isComing(type))
  }
}
