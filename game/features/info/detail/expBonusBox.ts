/*
 * Works out the player's experience rate for kills and shows a box with the ways to raise it. The
 * rate adds the card and the suits to a base of 100. The box lists the same two sources as rows,
 * each with its bonus, whether it is active, and a function that leads to where it can be had.
 */
import type { Image } from '../../../../engine/ui/image'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { OpenModule } from '../../../core/openers/openModule'
import { RechargeTabType } from '../../../core/openers/viewTypes'
import { getUserField } from '../../../core/player/userField'
import { serverNow } from '../../../core/time/serverClock'
import { experienceSuits } from '../../../models/arm/armBookGroups'
import { FunKey } from '../../../shared/funKey'
import { cardBonus } from '../../../shared/killWorth'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

interface ExpBonus {
  text: string
  exp: number
  isActive: boolean
  goTo: () => unknown
}

/** Beyond the last one of any suit. */
const highest = 99

/**
 * The card counts as held while its time lies ahead of the server clock, so a time of 0 means no
 * card.
 */
const hasCard = () => getUserField('tq1.time') > serverNow()

/** How much of the experience of a kill the player gets by his own merits. */
export function getExpRatePercent(): number {
  // The bonuses are added, not multiplied: a card worth 20 and suits worth 15 would make 135.
  return 100 + (hasCard() ? cardBonus : 0) + experienceSuits().percent
}

/**
 * A source appears only while its feature is open, so the list can be empty.
 */
function bonuses(): ExpBonus[] {
  const rows: ExpBonus[] = []
  // A function, not a stored result, because the question is asked twice: when the row is built
  // and again in goTo, as the feature may have closed while the box was open.
  const sellsCard = () => funOpen.isOpen('privilegeCard')
  if (sellsCard())
    rows.push({
      text: 'main@missionTip4',
      exp: cardBonus,
      isActive: hasCard(),
      goTo: () => sellsCard() && OpenModule.openRecharge(RechargeTabType.tequan),
    })
  const hasBook = () => FunUnlockManager.i.isOpen(FunKey.tujian)
  // This row shows what the suits give at the highest level, not what the player has now. The call
  // without an argument further down tells whether any of it is active.
  const most = experienceSuits(highest).percent
  if (hasBook() && most > 0)
    rows.push({
      text: 'main@missionTip5',
      exp: most,
      isActive: experienceSuits().isActive,
      goTo: () => hasBook() && OpenModule.openTreasure(),
    })
  return rows
}

/** What makes kills teach more, and where to get it. */
export class ExpBonusBox extends UIComponent {
  declare list_way: List

  static show(): ExpBonusBox {
    return UIOpen.openBox(new ExpBonusBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelExpSkin'
  }

  override onReady(): void {
    this.list_way.itemRenderer = ExpBonusRow
    setListData(this.list_way, bonuses())
  }
}

class ExpBonusRow extends Item {
  declare lbl_name: Label
  declare lbl_exp: Label
  declare img_state: Image
  declare btn_goto: Button

  override onReady(): void {
    // The bonus is looked up at the tap, since data may not yet be set or may change after
    // onReady.
    this.tap(this.btn_goto, () => (this.data as ExpBonus).goTo())
  }

  override onDataUpdate(bonus: ExpBonus | null): void {
    if (!bonus) return
    this.lbl_name.text = bonus.text
    this.lbl_exp.text = `+${bonus.exp}%`
    // Picture 1 stands for an active bonus, picture 2 for one still to be had.
    this.img_state.source = `icon_common_activation_${bonus.isActive ? 1 : 2}_png`
  }
}
