/*
 * Lists what can be made, by kinds under a tab bar, and helps guides find its parts. onReady takes
 * the kinds that are unlocked and fills the bar up with empty places; choosing a kind stores it in
 * current, and refresh draws its rows. Changes of the bag redraw the current kind, those of the
 * token data just the tokens. Guides ask through an event and get an element, or their key back
 * when there is none to give.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache } from '../../../../framework/data/cache'
import { display } from '../../../../framework/runtime/display'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { HechengHelper, type RecipeRows } from '../../../models/bag/hechengHelper'
import { FunKey } from '../../../shared/funKey'
import { ItemEffectType, ItemType } from '../../../shared/itemKinds'
import { stepOnce } from '../../../ui/gotoPointer/gotoPointer'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { LivePage } from '../../../ui/views/livePage'
import { type TabName, ViewState } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { type BagSubTab, BagTabItem, NOTHING } from '../bagTabItem'
import { SynthesisRow } from './synthesisRow'

interface Tab extends BagSubTab {
  /**
   * A kind without a key is open to everybody.
   */
  key?: FunKey
  recipes(): RecipeRows
}

/**
 * The tab and the listener for token data compare by this name, so both take it from here.
 */
const TOKENS = `type_${ItemType.token}`

const kinds: Tab[] = [
  {
    name: `type_${ItemEffectType.gem}`,
    label: 'bag@Gem',
    funName: '背包宝石合成',
    key: FunKey.gem,
    recipes: () => HechengHelper.getPropList(ItemEffectType.gem),
  },
  {
    name: TOKENS,
    label: 'bag@token',
    funName: '背包令牌合成',
    key: FunKey.lingpai,
    recipes: () => HechengHelper.getPropListByType(ItemType.token),
  },
  {
    name: 'type_other',
    label: 'bag@Other',
    funName: '背包其他东西合成',
    recipes: () => HechengHelper.getPropList(-1),
  },
]

/** The bar always has as many places. */
const places = 5
const pictures = ['role_full_28_png', 'bg_bag_hecheng_bg_4_png', 'bg_bag_hecheng_bg_5_png']

/** All that the player can make of other things. */
export class SynthesisView extends LivePage {
  declare tab: TabBar
  declare scr_container: Scroller
  declare list_hecheng: List
  private tabs: BagSubTab[] = []
  /**
   * Stands in until a tab is chosen; it is the last kind, which has no key and so is never locked.
   */
  private current: Tab = kinds.at(-1)!

  constructor() {
    super()
    this.skinName = 'FullHechengSkin'
  }

  override onReady(): void {
    const { disposeArr } = this
    // Worked out once, when the view is ready; the order of the kinds is kept.
    const open = kinds.filter(({ key }) => key === undefined || FunUnlockManager.i.isOpen(key))
    const empty = { name: -1, label: '', funName: NOTHING }
    // With all three kinds open, two places stay empty; with one locked, three do. Their name -1
    // matches no kind.
    this.tabs = [...open, ...Array.from({ length: places - open.length }, () => empty)]
    this.scr_container.bounces = false
    this.tab.itemRenderer = BagTabItem
    this.list_hecheng.itemRenderer = SynthesisRow
    disposeArr.push(
      new ViewState({ tab: this.tab, array: this.tabs, onSelect: this.choose, context: this }),
      funOpen.watch('bag', (isOpen) => !isOpen && display.removeFromParent(this)),
    )
    cache.onChange('Bag.getList', this.refreshLater, this, disposeArr)
    for (const block of ['TokenObtained.getList', 'Token.getList'] as const)
      cache.onChange(block, () => this.current.name === TOKENS && this.refreshLater(), null, disposeArr)
    this.on('get_comp_by_name', this.getComp, this)
  }

  override onExit(): void {
    this.scr_container.stopAnimation()
    releaseFeatureRes('', pictures)
    super.onExit()
  }

  private choose(name: TabName): void {
    const chosen = kinds.find((kind) => kind.name === name)
    // A tap on an empty place ends here and leaves the current kind and its rows as they are.
    if (!chosen) return
    this.current = chosen
    this.refresh(true)
  }

  /** What the player looks at stays in its place while he makes things. */
  protected refresh(fromTop = false): void {
    const rows = this.current.recipes()
    this.currentState = rows.length ? 'common' : 'none'
    // The two options go together: a new kind starts at the top, and a change of data keeps the
    // position.
    setListData(this.list_hecheng, rows, { resetScrollerHV: fromTop, donotReset: !fromTop })
  }

  /** Guides point at the first thing to make, and at kinds; one that is open already has been found. */
  private getComp(key: unknown): unknown {
    if (key === 'guide_bag_dan_1_c') {
      // The list is virtual, so the first row has to be scrolled into place before it can be asked
      // for; a scroll still running could move it away again.
      this.scr_container.stopAnimation()
      this.list_hecheng.scrollV = 0
      const row = this.list_hecheng.getVirtualElementAt(0) as SynthesisRow | null
      return row?.list_item_1?.getVirtualElementAt(0) ?? key
    }
    // The key has two parts: 'guide_bag_sub_tab_c|type_other' asks for the tab named type_other.
    const [kind, name = ''] = String(key).split('|')
    if (kind !== 'guide_bag_sub_tab_c') return key
    if (String(this.current.name).includes(name)) {
      // The kind is open already, so the guide moves on a step and gets no element to point at.
      stepOnce()
      return key
    }
    // Searched among the tabs as shown, not among all kinds: a locked kind would shift the
    // positions, and has no tab itself.
    const at = this.tabs.findIndex((tab) => tab.name === name)
    return (this.tab.getElementAt(at) as DisplayObject | null) ?? key
  }
}
