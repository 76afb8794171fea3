/*
 * Lists the level gifts by joining a fixed table with the cached block of the server. The hub's
 * tab requests that block under the shared key, and a change of it asks for a refresh, which
 * builds all rows anew.
 */
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getBlock } from '../../../core/net/getBlock'
import { getUserField } from '../../../core/player/userField'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { type LevelGift, LevelGiftItem } from './levelGiftItem'

export const levelGiftsKey = 'greatKnight.getInfo'

/** Gifts for whoever gets that far, some of them only for the first ones. */
export class LevelGiftView extends LivePage {
  declare list_target_mub: List
  declare lbl_num: Label

  constructor() {
    super()
    this.skinName = 'FullLevelAwardSkin'
  }

  override onReady(): void {
    this.list_target_mub.itemRenderer = LevelGiftItem
    this.lbl_num.text = String(getUserField('lv'))
    cache.onChange(levelGiftsKey, this.refreshLater, this, this.disposeArr)
    this.refresh()
  }

  protected refresh(): void {
    // `i` holds the levels already taken, `l` the number gone for each level.
    const { i: taken, l: gone } = getBlock(levelGiftsKey) ?? {
      i: [],
      l: {},
    }
    const rows = Object.values(getConfig<Record<string, LevelGift>>('great_knight_json') ?? {})
    // The spread comes first so that these figures win over table fields of the same name. With
    // `i` as [20] and `l` as {30: 5}, gift 20 is taken and gift 30 has 5 gone.
    const gifts = rows.map((row) => ({ ...row, num: gone[row.lv] ?? 0, isGot: taken.includes(row.lv) }))
    // Taken gifts move to the end; within both halves the order of the table stays.
    const sorted = [...gifts.filter(({ isGot }) => !isGot), ...gifts.filter(({ isGot }) => isGot)]
    setListData(this.list_target_mub, sorted, { donotReset: true })
  }
}
