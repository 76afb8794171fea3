/*
 * Sets the weapons of both players side by side in a list of two rows. The page reads both players
 * when it becomes ready, reduces them to plain records tagged with their side, and hands these to
 * the list. The row renderer turns a record into pictures, labels and the weapon display, and
 * keeps the handle of that display between updates until it is given up on exit.
 */
import type { BitmapLabel } from '../../../../engine/text/bitmapLabel'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { disposeNull } from '../../../core/view/delays'
import { ARM_PROP_ID, type ArmView, showArmView } from '../../../ui/items/armView'
import { refreshImageSources } from '../../../ui/items/refreshImageSources'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { playerAt, type Side, sides } from './contrastView'

interface Weapon {
  side: Side
  level: number
  skin: number
  power: number
}

/** The divine weapons. */
export class ContrastArmView extends TabPage {
  declare list_arm: List

  constructor() {
    super()
    this.skinName = 'GrpDataContrastArmSkin'
    this.top = this.bottom = 0
  }

  override onReady(): void {
    refreshImageSources(this)
    const weapons = sides.map((side): Weapon => {
      const { role, powers } = playerAt(side)
      const { arm } = powers
      // Missing fields count as level 0 and no skin, and a power that is not an object counts as
      // 0, so both sides yield a row even without a weapon.
      return {
        side,
        level: role.arm ?? 0,
        skin: role.armSkin ?? 0,
        power: typeof arm === 'object' ? arm.fp : 0,
      }
    })
    this.list_arm.itemRenderer = ContrastArmItem
    setListData(this.list_arm, weapons)
  }
}

class ContrastArmItem extends Item {
  declare img_bg: Image
  declare img_title: Image
  declare cop_arm: ArmView
  declare lbl_level: Label
  declare lbl_zhanli: BitmapLabel

  private movie: Disposable | null = null

  override onDataUpdate(weapon: Weapon | null): void {
    if (!weapon) return
    const { side, level, skin, power } = weapon
    const form = getConfig('shenbing_json', ARM_PROP_ID)?.quality[level]
    this.img_bg.source = `box_personaldata_${side === 1 ? 14 : 13}_png`
    // A worn skin has a title picture of its own: skin 3 gives title_3_png. With skin 0 the title
    // follows the icon of the weapon's level, and icon 1 stands in when the table does not know
    // the level.
    this.img_title.source = skin > 0 ? `title_${skin}_png` : `img_arm_main_${form?.icon ?? 1}_png`
    this.lbl_level.text = String(form?.showLv ?? '')
    this.lbl_zhanli.text = formatBigNumber(power)
    // The previous handle goes into the call and the returned one replaces it, so that onExit
    // disposes of the latest.
    this.movie = showArmView(this.cop_arm, level, skin, this.movie)
  }

  override onExit(): void {
    this.movie = disposeNull(this.movie)
  }
}
