/*
 * Lists what a hunt can bring, grouped by prize class with its chance. The opener makes sure that
 * the table is loaded and hands its name to the panel, which gives the groups of the first row to
 * a list; each group then fills its own list of items, sorted by what players look for first.
 */
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { getItemRow } from '../../../core/items/itemTables'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import type { HuntGroup, HuntRow } from '../../../shared/hunts'
import { PaperPropItem } from '../../../ui/items/propItem'
import { PropItemSource } from '../../../ui/items/propItemData'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

type Table = 'booty_draw_json' | 'booty_senior_draw_json'

/** Larger numbers are those of events. */
const ORDINARY = 1_000_000

/** What somebody looks for first: treasures with a gift of their own, then the better ones. */
function worth(item: number): number[] {
  // The keys are compared from left to right and a larger one wins: a gift of its own, quality,
  // being ordinary, and last the id. An item without an entry in the book counts as having no
  // gift.
  const entry = ArmBookModel.toId(item)
  const { skillType, skill } = (entry && ArmBookModel.getConf(entry)) || {}
  return [Number(!!(skillType || skill)), getItemRow(item)?.quality ?? 0, Number(item < ORDINARY), item]
}

/**
 * Returns a new array and leaves the given one as it is. The keys are worked out once per item,
 * not at each comparison.
 */
export function sortFinds(items: readonly number[]): number[] {
  const keys = new Map(items.map((item) => [item, worth(item)]))
  return items.toSorted((a, b) => {
    const [one, other] = [keys.get(a)!, keys.get(b)!]
    // The first key that differs decides. For [1, 4, 1, 10] against [0, 6, 1, 20] that is position
    // 0, and 0 - 1 = -1 puts the first item ahead despite its lower quality. Equal ids differ
    // nowhere and give 0.
    const at = one.findIndex((key, n) => key !== other[n])
    return at < 0 ? 0 : other[at]! - one[at]!
  })
}

/** A group of prizes, and how likely it is. */
class TreasureRewardItem extends Item {
  declare img_bg: Image
  declare img_title_bg: Image
  declare lbl_num: Label
  declare list_reward: List

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
  }

  override onDataUpdate(group: HuntGroup | null): void {
    if (!group) return
    const { type, showPro, showItem } = group
    this.img_bg.source = `box_treasure_${type}_2_png`
    this.img_title_bg.source = `box_treasure_${type}_1_png`
    // The chance is given in hundredths of a percent and rounded down: 1250 shows as 12%, and
    // anything below 100 as 0%.
    this.lbl_num.text = `${Math.floor(showPro / 100)}%`
    const source = PropItemSource.ARM_TREASURE_REWARD_VIEW
    // Sorting works on ids alone, so the amounts are looked up again afterwards. An id listed
    // twice appears once, with its last amount.
    const nums = new Map(showItem.map(({ item, num }) => [item, num]))
    setListData(
      this.list_reward,
      sortFinds([...nums.keys()]).map((propId) => ({ propId, num: nums.get(propId), source })),
    )
  }
}

/** What may be found in a hunt. */
export class TreasureRewardPanel extends UIComponent {
  static async show(table: Table): Promise<void> {
    // onReady reads the table synchronously, so it has to be there before the panel opens.
    await checkRes(table)
    UIOpen.openBox(new TreasureRewardPanel(), table)
  }

  declare list_reward: List

  constructor() {
    super()
    this.skinName = 'PanelTreasureRewardSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(table: Table): void {
    this.list_reward.itemRenderer = TreasureRewardItem
    setListData(this.list_reward, getConfig<HuntRow>(table, 1).show)
  }

  override onExit(): void {
    releaseFeatureRes('')
  }
}
