/*
 * Shows four tabbed pages over one container and builds each page when its tab is first chosen. A
 * tab change in the radio group leads to choose, which turns down the gem tab while that feature
 * is locked and otherwise passes the tab's index to showPage. Built pages stay in a map, hidden,
 * until onExit disposes of them. Tabs, badge names and view numbers must keep the same order,
 * because they are matched by index alone.
 */
import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import { partOf } from '../../../engine/ui/partOf'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { RadioButton } from '../../../framework/ui/widgets/toggles'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { EquipOpenType } from '../../core/openers/viewTypes'
import { isGuideStepPending, showFunGuideOnce } from '../../core/player/guides'
import { setSessionValue } from '../../core/session/sessionValues'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { FunKey } from '../../shared/funKey'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { leaveForMap } from '../../ui/views/leaveForMap'
import { attachModule } from '../../ui/views/moduleBehavior'
import type { TabPage } from '../../ui/views/tabHost'
import { closeAllPanels } from '../../ui/views/topView'
import { UIOpen } from '../../ui/views/uiOpen'
import { EquipChangeView } from './compare/equipChangeView'
import { EquipMainView } from './equipMainView'
import { EquipStrengthView } from './equipStrengthView'
import { FashionView } from './fashion/fashionView'
import { EquipGemView } from './gems/equipGemView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    selectMenuequip: true
  }
}

enum EquipView {
  MAIN = 0,
  STRENGTH = 1,
  GEM = 2,
  FASHION = 3,
}

type Tab = RadioButton & { tip: RedPointView }

/**
 * The keys are the zero-based positions of the tabs, so a new page needs an entry here, a tab at
 * the same position and a badge name.
 */
const pages: Record<EquipView, new () => TabPage> = {
  [EquipView.MAIN]: EquipMainView,
  [EquipView.STRENGTH]: EquipStrengthView,
  [EquipView.GEM]: EquipGemView,
  [EquipView.FASHION]: FashionView,
}
const badges = ['装备分页1', '强化', '装备镶嵌', '时装']
const melting = 'guide_btn_ronglian'

/** What the player wears, and what makes it better. */
export class EquipPanel extends UIComponent {
  declare container: Group
  declare btn_help: Button
  declare btn_close: Button
  declare rbtn_1: Tab
  declare rbtn_2: Tab
  declare rbtn_3: Tab
  declare rbtn_4: Tab

  selectTab = 1
  /**
   * Pages built so far; at most one is visible, and the panel owns them until onExit.
   */
  private readonly pages = new Map<EquipView, TabPage>()
  /** Where a refused choice goes back to. */
  private former: Tab | undefined

  /**
   * Tabs count from 1 here and from 0 in EquipView: show(4) picks tabs[3], which is rbtn_4, and
   * opens view 3, FASHION.
   */
  static show(tab = 1): EquipPanel {
    const panel = new EquipPanel()
    panel.selectTab = tab
    return UIOpen.showPanel(panel)
  }

  constructor() {
    super()
    this.name = 'equippanel'
    this.skinName = 'EquipContainerMainSkin'
    attachModule(this, 'equip')
    this.addBehavior(new FullViewBehavior('panel'))
  }

  override onReady(): void {
    const { tabs } = this
    closeAllPanels(this)
    setSessionValue('in_equip', true)
    for (const [at, tab] of tabs.entries()) tab.tip.funName = badges[at]!
    this.tap(this.btn_close, () => leaveForMap(this))
    this.on('selectMenuequip', this.autoOpen, this)
    // Answers with the button itself when the guide's name is asked for and the visible page has
    // it; otherwise the name goes back unchanged.
    this.on('get_comp_by_name', (name: unknown) => (name === melting && this.findMelting()) || name)
    const { group } = this.rbtn_1
    this.disposeArr.push(addDisposableListener(group!, Event.CHANGE, this.choose, this))
    // A number outside 1 to 4 finds no tab and falls back to the first one.
    const first = tabs[this.selectTab - 1] ?? this.rbtn_1
    first.selected = true
    this.disposeArr.push(callLaterTwice(this.choose, this))
    if (isGuideStepPending(FunKey.equipStrength)) showFunGuideOnce(FunKey.equipStrength)
  }

  override onExit(): void {
    setSessionValue('in_equip', false)
    for (const page of this.pages.values()) {
      page.parent?.removeChild(page)
      page.dispose()
    }
    this.pages.clear()
    // The panel layer is shared, so it is shown again here in case a box hid it and the panel
    // closes before that was undone.
    this.onVisible1(true)
    releaseFeatureRes(
      'equip',
      ['box_equipcontrast_1_png'],
      ['blacksmith_1_ske_json', 'gem_bg_ske_json', 'gem_1_ske_json', 'gem_2_ske_json'],
    )
  }

  /** Boxes that hide the panel hide all panels with it. */
  onVisible1(shown: boolean): void {
    UI.instance._panelLayer.visible = shown
  }

  private get tabs(): Tab[] {
    return [this.rbtn_1, this.rbtn_2, this.rbtn_3, this.rbtn_4]
  }

  private choose(): void {
    const { tabs, former } = this
    let tab = tabs.find(({ selected }) => selected) ?? this.rbtn_1
    // A locked gem tab gives the selection back to the former tab, whose page still stands, so
    // nothing more is needed. On opening there is no former tab: show(3) then selects rbtn_1 and
    // goes on, or the container would stay empty.
    if (tab === this.rbtn_3 && !FunUnlockManager.i.isOpen(FunKey.gem, true)) {
      tab.selected = false
      tab = former ?? this.rbtn_1
      tab.selected = true
      if (former) return
    }
    this.former = tab
    this.showPage(tabs.indexOf(tab))
  }

  private showPage(view: EquipView): void {
    // Hiding all pages first means that the former one need not be known. A page kept from an
    // earlier visit is only made visible, but onActive runs on each showing, new or not.
    for (const page of this.pages.values()) page.visible = false
    let page = this.pages.get(view)
    if (!page) {
      page = new pages[view]()
      Object.assign(page, { left: 0, right: 0, top: 0, bottom: 0 })
      this.pages.set(view, page)
      this.container.addChild(page)
    }
    page.visible = true
    page.onActive()
    this.btn_help.visible = view !== EquipView.FASHION
  }

  /** Two pages have the button. */
  private findMelting(): Button | undefined {
    const page = [...this.pages.values()].find(({ visible }) => visible)
    return page && partOf(page, 'btn_ronglian')
  }

  /** The menu leads here while the panel stands already. */
  private autoOpen([kind, position]: unknown[] = []): void {
    // Other kinds do nothing, and neither does an event without a payload, since the empty default
    // leaves kind undefined.
    if (kind === EquipOpenType.change) EquipChangeView.show(Number(position))
  }
}
