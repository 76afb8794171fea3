/*
 * Draws what the own page and another player's page have in common: weapon, token, treasures, and
 * one set of cells that serves both equipment and arts. The subclass names the side in whose, and
 * most data is fetched through it. Weapon, token and treasures are drawn once in onReady, while
 * the cells are filled again at each choice of their tabs. What a tap on a cell does therefore
 * depends on the tab chosen last.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import type { Image } from '../../../../engine/ui/image'
import { partOf } from '../../../../engine/ui/partOf'
import type { Scroller } from '../../../../engine/ui/scroller'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { getItemIconRes } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { setSessionValue } from '../../../core/session/sessionValues'
import { serverNow } from '../../../core/time/serverClock'
import { setQualityColor } from '../../../core/view/format'
import { setTouchable } from '../../../core/view/layout'
import { ArmSkinModel } from '../../../models/arm/armSkinModel'
import { EquipSlot } from '../../../models/role/equipSlot'
import type { EquipSlotView } from '../../../models/role/equipSlotView'
import { EquipDetailPanel } from '../../../ui/details/equipDetailPanel'
import { ARM_PROP_ID, type ArmView, showArmView } from '../../../ui/items/armView'
import { refreshImageSources } from '../../../ui/items/refreshImageSources'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { type TabName, TabPage, ViewState } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { addPressScale } from '../../../ui/widgets/pressScale'
import { initScrollListVisible } from '../../../ui/widgets/scrollCulling'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { PlayerInfoData } from '../playerInfoData'
import { artsOf, shownPlayer, slotAt, type Whose } from '../shownPlayer'
import { BootyGroupRow } from './bootyRows'

type Cell = DisplayObject & EquipSlotView & { lbl_name: Label }

enum Tab {
  equip = 0,
  wuxue = 1,
  booty = 2,
}

const tabs = [
  { name: Tab.equip, text: 'main@module4' },
  { name: Tab.wuxue, text: 'main@module2' },
  { name: Tab.booty, text: 'main@module17' },
]

/** Somebody from head to foot with what he wears, what he has learnt, and his treasures. */
export abstract class PlayerPage extends TabPage {
  declare role: CommonRoleComp
  declare img_title: Image
  declare tab: TabBar
  declare cop_arm: ArmView
  declare lbl_arm: Label
  declare g_token: DisplayObject
  declare box_token: Image
  declare img_token: Image
  declare lbl_token: Label
  declare pro_naijiu: ProgressBar
  declare lbl_no_token: DisplayObject
  declare scr_booty: Scroller
  declare list_booty: List
  declare lbl_no_booty: DisplayObject

  /**
   * The pieces as last drawn on the equipment tab, by cell index; they stay here while another tab
   * is open.
   */
  private slots: (EquipSlot | undefined)[] = []
  /**
   * Tells taps whether the cells hold equipment now, since slots alone would still answer with the
   * old pieces.
   */
  private inEquip = true

  /**
   * The treasures do not follow this: getBootyList decides by itself whose they are.
   */
  protected abstract readonly whose: Whose

  override onReady(): void {
    // Must precede showTreasures, because the rows count their delays from this moment.
    setSessionValue('otherBooty_st', serverNow(false))
    refreshImageSources(this)
    for (const [at, cell] of this.cells.entries()) {
      addPressScale(cell, this)
      // Only the index is bound, not the piece, as the content of the cell changes with the tab.
      this.tap(cell, () => this.openPiece(at))
    }
    this.showWeapon()
    this.showToken()
    this.showTreasures()
    this.tab.itemRenderer = TextTabItem
    const { tab } = this
    // The method is handed over unbound, so context must go with it. Nothing else fills the cells.
    this.disposeArr.push(new ViewState({ tab, array: tabs, onSelect: this.choose, context: this }))
  }

  private get cells(): Cell[] {
    // Index 0 is the part cop_item_1. The skin must have a part for each position up to MaxPos, as
    // the result is not checked.
    return Array.from({ length: EquipSlot.MaxPos }, (_, at) => partOf<Cell>(this, `cop_item_${at + 1}`)!)
  }

  private choose(tab: TabName): void {
    // Equipment and arts share one state of the skin; only the treasures, already filled in
    // onReady, have their own.
    this.currentState = tab === Tab.booty ? 'state_2' : 'state_1'
    this.inEquip = tab === Tab.equip
    if (tab === Tab.equip) this.showEquipment()
    else if (tab === Tab.wuxue) this.showArts()
  }

  private showEquipment(): void {
    const { role } = shownPlayer(this.whose)
    this.slots = this.cells.map((cell, at) => {
      setTouchable(cell, true)
      // Hidden before refreshView, which may show it again; showArts hides it afterwards, so there
      // it stays hidden.
      cell.g_level.visible = false
      cell.lbl_name.text = ''
      // Positions count from 1 and cells from 0, so cell 0 shows position 1.
      const slot = slotAt(role, at + 1)
      if (!slot) return undefined
      slot.refreshView(cell)
      cell.lbl_name.text = slot.isEmpty() ? '' : (slot.itemC?.name ?? '')
      setQualityColor(cell.lbl_name, slot.propModel?.quality ?? 1)
      return slot
    })
  }

  private showArts(): void {
    const arts = artsOf(this.whose)
    for (const [at, cell] of this.cells.entries()) {
      // Arts have no detail to open here; showEquipment makes the cells touchable again.
      setTouchable(cell, false)
      // Needs an entry in arts for each cell, even where nothing has been learnt.
      arts[at]!.refreshView(cell)
      cell.g_level.visible = false
      // Stopped as well as hidden, so that a movie nobody sees does not go on playing.
      cell.mv_quality?.pause()
      if (cell.mv_quality) cell.mv_quality.visible = false
    }
  }

  private openPiece(at: number): void {
    const slot = this.slots[at]
    // A cell with no slot or an empty one has no piece to show, and the tap is ignored.
    if (this.inEquip && slot && !slot.isEmpty()) EquipDetailPanel.show(slot.propModel!, false, false)
  }

  private showWeapon(): void {
    const { arm = 0, armSkin = 0 } = shownPlayer(this.whose).role
    const movie = showArmView(this.cop_arm, arm, armSkin)
    if (movie) this.disposeArr.push(movie)
    // A skin's name goes before the weapon's own. Without a skin, arm 3 is looked up under
    // '.quality.3.name' of the weapon's entry, and that value is a key still to be translated.
    this.lbl_arm.text =
      armSkin > 0
        ? ArmSkinModel.getName(armSkin)
        : tr(getConfig('shenbing_json', `${ARM_PROP_ID}.quality.${arm}.name`, ''))
  }

  private showToken(): void {
    const { token } = shownPlayer(this.whose)
    this.g_token.visible = !!token
    this.lbl_no_token.visible = !token
    // The parts below keep what they had, which is not seen because their group is hidden.
    if (!token) return
    const item = getItemRow(token.cId)
    // A token unknown to the tables gets the box of quality 1, and below an empty name.
    this.box_token.source = `box_icon_token_${item?.quality ?? 1}_png`
    this.img_token.source = getItemIconRes(item?.icon ?? '')
    this.lbl_token.text = item?.name ?? ''
    this.pro_naijiu.labelFunction = (value) => `${tr('main@naijiu')}:${value}`
    this.pro_naijiu.value = token.du
  }

  private showTreasures(): void {
    const groups = singleton(PlayerInfoData).getBootyList()
    // Treasures that are not active are already left out, so someone who owns only those sees this
    // note too.
    this.lbl_no_booty.visible = !groups.length
    this.list_booty.itemRenderer = BootyGroupRow
    setListData(this.list_booty, groups)
    initScrollListVisible(this.scr_booty, this.list_booty, this.disposeArr)
  }
}
