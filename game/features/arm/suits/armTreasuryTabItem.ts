/*
 * Draws one tab of the suit strip. A complete suit shows its name as a picture, any other a bar
 * with its active members out of all.
 */
import type { Image } from '../../../../engine/ui/image'
import { TabItem } from '../../../../framework/ui/widgets/item'
import { setShownInLayout } from '../../../core/view/layout'
import type { ProgressBar } from '../../../ui/widgets/progressBar'
import type { SuitTab } from './suitTabs'

/**
 * From a suit's id to the item whose picture stands for it; other ids have no entry here.
 */
const icons: Record<number, number> = { 1: 140412, 2: 140604, 3: 140702, 4: 140704 }

/** A suit in the strip below the picture. */
export class ArmTreasuryTabItem extends TabItem {
  declare img_weapon: Image
  declare img_suit_name: Image
  declare prog_tab: ProgressBar

  override onDataUpdate(tab: SuitTab | null): void {
    if (!tab) return
    const { id, active, activeNum, allNum } = tab
    setShownInLayout(this.img_suit_name, active)
    setShownInLayout(this.prog_tab, !active)
    this.img_suit_name.source = `img_arm_preciousness_tab_${id}_png`
    this.img_weapon.source = `item_${icons[id]}_png`
    // Set before the value, so that a reused tab does not measure it against the former suit's
    // maximum.
    this.prog_tab.maximum = allNum
    this.prog_tab.value = activeNum
  }
}
