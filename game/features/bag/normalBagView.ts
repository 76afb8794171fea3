/*
 * Shows the player's items in a grid under tabs, and opens the fitting detail for a tapped one.
 * Choosing a tab stores it in chosen and calls refresh, which gathers the items, picks the skin
 * state and workshop button, and fills the last row before handing the records to the list.
 * Changes of the bag and equipment data lead back to the same refresh, without the jump to the
 * top. Leaving ends the shared fade, so that the lists fade in anew next time.
 */
import type { ItemTapEvent } from '../../../engine/ui/lists'
import type { Scroller } from '../../../engine/ui/scroller'
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import type { Button } from '../../../framework/ui/widgets/button'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { funOpen } from '../../core/gates/funOpen'
import { isPillItem } from '../../core/items/itemKinds'
import { noteTreasures } from '../../core/items/itemRed'
import { PropModel } from '../../core/items/propModel'
import { OpenModule } from '../../core/openers/openModule'
import { EquipOpenType } from '../../core/openers/viewTypes'
import { isInSession } from '../../core/session/onSessionEnd'
import { setSessionValue } from '../../core/session/sessionValues'
import { addItemTapListener } from '../../core/util/disposables'
import { sortEquip } from '../../models/role/equipLists'
import { EquipPropModel } from '../../models/role/equipPropModel'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { LivePage } from '../../ui/views/livePage'
import { type TabName, ViewState } from '../../ui/views/tabHost'
import type { FastList } from '../../ui/widgets/fastList'
import { setListData } from '../../ui/widgets/listData'
import { askRedsAnew, BagItemCell, type BagRecord } from './bagItemCell'
import { type BagSubTab, BagTabItem } from './bagTabItem'
import { listFade } from './listFade'
import { openBagItem } from './openBagItem'

/**
 * This merges one more event name into the bus types for the type checker; it does nothing at run
 * time.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    bag_red_change: true
  }
}

const { consumables, material, hecheng } = ItemType
/**
 * Gems are told by effect type and not by item type, so their tab has a word for its name where
 * the others use the type number.
 */
const [EQUIP, GEM] = [String(ItemType.equip), 'gem']

interface Tab extends BagSubTab {
  shows(item: PropModel): boolean
}

const isGem = ({ effectType }: PropModel) => effectType === ItemEffectType.gem
const isOf =
  (...types: number[]) =>
  ({ type }: PropModel) =>
    types.includes(type)

/**
 * The first entry is also the starting value of chosen, and its name is the default selection
 * below. The equipment tab lets nothing through because refresh takes its records from
 * EquipPropModel instead.
 */
const tabs: Tab[] = [
  { name: '0', label: 'bag@all', funName: '背包全部', shows: isOf(consumables, material, hecheng) },
  {
    name: String(consumables),
    label: 'bag@Consumables',
    funName: '背包消耗品',
    shows: isOf(consumables),
  },
  {
    name: String(material),
    label: 'bag@Material',
    funName: '背包材料',
    // Gems have a tab of their own and are kept out here, though the first tab still shows those
    // of its types.
    shows: (item) => isOf(material, hecheng)(item) && !isGem(item),
  },
  { name: EQUIP, label: 'bag@Equip', funName: '背包装备', shows: () => false },
  { name: GEM, label: 'bag@Gem', funName: '', shows: isGem },
]

const columns = 5
/** What the player owns, by kinds. */
export class NormalBagView extends LivePage {
  declare scr_container: Scroller
  declare list_item: FastList
  declare btn_hecheng: Button
  declare tab: TabBar
  private chosen = tabs[0]!

  constructor() {
    super()
    this.skinName = 'FullBagSkin'
  }

  override onReady(): void {
    const { disposeArr, list_item } = this
    list_item.itemRenderer = BagItemCell
    this.tab.itemRenderer = BagTabItem
    this.tap('btn_hecheng', this.openWorkshop, this)
    cache.onChange('Bag.getList', this.refreshLater, this, disposeArr)
    // The equipment data matters to one tab, so a change is passed on just while that one is
    // chosen.
    cache.onChange('Equip.getList', () => this.chosen.name === EQUIP && this.refreshLater(), null, disposeArr)
    disposeArr.push(
      addItemTapListener(list_item, this.onListItemTap, this),
      new ViewState({
        tab: this.tab,
        array: tabs,
        defaultSelectName: '0',
        onSelect: this.choose,
        context: this,
      }),
      funOpen.watch('bag', (isOpen) => !isOpen && display.removeFromParent(this)),
    )
  }

  override onExit(): void {
    // Whoever has left has no bag any more.
    if (isInSession())
      noteTreasures(PropModel.getListByEffectType(ItemEffectType.qizhen).map(({ cId }) => cId))
    this.scr_container.stopAnimation()
    // The animator is shared and holds on to cells and finished lists. Resetting sets its cells to
    // full alpha and forgets both.
    listFade.reset()
    super.onExit()
  }

  private choose(name: TabName): void {
    // The name must come from the tabs above, as nothing catches an unknown one. It is set before
    // refresh, which reads it.
    this.chosen = tabs.find((tab) => tab.name === name)!
    setSessionValue('bagListType', name)
    this.refresh(true)
  }

  /** A list that changes under the player's finger stays where it is. */
  protected refresh(fromTop = false): void {
    const { name } = this.chosen
    const items = name === EQUIP ? sortEquip(EquipPropModel.getBagList()) : this.items()
    // Without items there is nothing to melt or exchange, so an empty equipment or gem tab gets
    // neither the button nor the 'zb' state.
    const hasWorkshop = items.length > 0 && (name === EQUIP || name === GEM)
    this.currentState = items.length ? (hasWorkshop ? 'zb' : 'common') : 'none'
    this.btn_hecheng.visible = hasWorkshop
    if (hasWorkshop) {
      this.btn_hecheng.icon = name === EQUIP ? 'icon_melting_png' : 'icon_exchange_png'
      this.btn_hecheng.label = name === EQUIP ? 'bag@melt' : 'bag@exchange'
    }
    askRedsAnew()
    // This has to be measured before the new data replaces the old. The old length counts the
    // fillers: 12 items made 15 cells, so the list counts as shorter from 9 items down. With no
    // data yet the limit is -5, and it is not shorter.
    const isShorter = items.length < (this.list_item.dataProvider?.length ?? 0) - columns
    setListData(this.list_item, filled(items), { resetScrollerHV: fromTop, donotReset: !isShorter })
  }

  private items(): PropModel[] {
    const { shows } = this.chosen
    // Items without a table row and pills are left out of every tab. The filter makes a new array,
    // so the sorting below leaves the model's own list in its order.
    const items = PropModel.getList().filter((item) => item.c && !isPillItem(item.c) && shows(item))
    return items.sort((a, b) => a.sort - b.sort)
  }

  private openWorkshop(): void {
    // The button is visible for equipment and gems alone, so whatever is not equipment means gems
    // here.
    const place = this.chosen.name === EQUIP ? EquipOpenType.break : EquipOpenType.gemExchange
    void OpenModule.openEquip(place)
  }

  private onListItemTap({ item }: ItemTapEvent): void {
    openBagItem(item as BagRecord)
  }
}

/** The last row looks as complete as the others. */
function filled(items: readonly (PropModel | EquipPropModel)[]): BagRecord[] {
  // For 12 items, 12 % 5 is 2 and three are missing; for 10 the outer remainder turns 5 into 0, so
  // no empty row is added. The fillers get the ids -1, -2, -3, and by their tId openBagItem knows
  // them.
  const missing = (columns - (items.length % columns)) % columns
  return [...items, ...Array.from({ length: missing }, (_, i) => ({ tId: -1 - i }))]
}
