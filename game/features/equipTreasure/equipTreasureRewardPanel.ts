/*
 * Lists what the cases may hold at the player's level, one block for each group of the service's
 * row. The panel numbers the groups by their order, and each block turns that number into its
 * pictures and its items into a sorted inner list.
 */
import type { Image } from '../../../engine/ui/image'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import type { PavilionRow } from '../../shared/hunts'
import { PaperPropItem } from '../../ui/items/propItem'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { EquipTreasureService } from './equipTreasureService'

/**
 * place counts from 1 and is part of the names of the pictures, so the order of the groups in the
 * table decides which title and background they get.
 */
type Group = PavilionRow['show'][number] & { place: number }

/** Pieces of one quality, and how likely they are. */
class EquipTreasureRewardItem extends Item {
  declare img_title: Image
  declare img_bg: Image
  declare lbl_num: Label
  declare list_reward: List

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
  }

  override onDataUpdate(group: Group | null): void {
    if (!group) return
    const { place, showPro, showItem } = group
    this.img_title.source = `icon_equiptreasure_1_${place}_png`
    this.img_bg.source = `box_treasure_${place}_2_png`
    // The chance is kept in hundredths of a percent: 1250 is shown as 12.5%.
    this.lbl_num.text = `${showPro / 100}%`
    const rows = showItem.map(({ item }) => getItemRow(item)!)
    // Best quality first, and the higher level first within a quality; an item without a level
    // counts as 0.
    rows.sort((a, b) => b.quality - a.quality || (b.lv ?? 0) - (a.lv ?? 0))
    setListData(
      this.list_reward,
      rows.map(({ id }) => ({ propId: id, opts: { numVisible: false } })),
    )
  }
}

/** What the pavilion's cases may hold. */
export class EquipTreasureRewardPanel extends UIComponent {
  static show(): EquipTreasureRewardPanel {
    return UIOpen.openBox(new EquipTreasureRewardPanel())
  }

  declare list_reward: List

  constructor() {
    super()
    this.skinName = 'PanelEquipTreasureRewardSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.list_reward.itemRenderer = EquipTreasureRewardItem
    const { show } = EquipTreasureService.getInst().getEquipDrawItem()
    setListData(
      this.list_reward,
      show.map((group, at) => Object.assign({ place: at + 1 }, group)),
    )
  }
}
