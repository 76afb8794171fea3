/*
 * Hosts the pages behind four tabs and shows the one that was chosen. A choice runs through
 * choose, which asks the unlock gate first and then either puts the old tab back or shows the page
 * and remembers the tab in _selectBtn. Tabs 1 and 2 share the chart, which turns to one side or
 * the other, while tabs 3 and 4 have pages that are made once and later only hidden. A drag goes
 * the other way: the chart reports its turn and onTurned brings tab and memory into line.
 */
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import type { Group } from '../../../engine/ui/group'
import { display } from '../../../framework/runtime/display'
import type { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { RadioButton } from '../../../framework/ui/widgets/toggles'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { design } from '../../core/util/design'
import { addDisposableListener } from '../../core/util/disposables'
import { getSafeArea } from '../../core/util/safeArea'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { CoinItem } from '../../ui/shop/coinItem'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { leaveForMap } from '../../ui/views/leaveForMap'
import { attachModule } from '../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../ui/views/topView'
import { UIOpen } from '../../ui/views/uiOpen'
import { WuxueSwipeView } from './chart/wuxueSwipeView'
import { MijiView } from './manuals/mijiView'
import { isNewcomer } from './newcomer'
import { JuexueView } from './ultimates/juexueView'
import { WuxueEvents } from './wuxueEvents'

type Tab = RadioButton & { tip: RedPointView }

/**
 * Matched to the tabs by position, so the order must stay that of rbtn_1 to rbtn_4.
 */
const badges = ['武学天赋', '武学升级', '绝学', '秘籍激活']

/** Books and meridians on two sides of one chart, ultimates, and secret manuals. */
export class NewWuxuePanel extends UIComponent {
  declare container: Group
  declare comp: Component & { bcItem: CoinItem }
  declare rbtn_1: Tab
  declare rbtn_2: Tab
  declare rbtn_3: Tab
  declare rbtn_4: Tab
  declare btn_close: Button

  private readonly swipe = new WuxueSwipeView()
  // Made when they are first looked at.
  private ultimates: JuexueView | null = null
  private manuals: MijiView | null = null
  /** Where a refused choice goes back to. */
  private _selectBtn: Tab | null = null

  /**
   * The book movie starts loading only once the panel has been opened, and nothing waits for it; a
   * failed load is logged and the panel goes on.
   */
  static show(): NewWuxuePanel {
    const panel = UIOpen.showPanel(new NewWuxuePanel())
    const movie = ['wuxue_book_ske_json', 'wuxue_book_tex_png', 'wuxue_book_tex_json']
    resources.defineGroup('wuxue_book', movie)
    resources.loadGroup('wuxue_book').catch(console.warn)
    return panel
  }

  constructor() {
    super()
    this.skinName = 'WuxueContainerMainSkin'
    attachModule(this, 'skill')
    this.addBehavior(new FullViewBehavior('panel'))
  }

  override onReady(): void {
    this.name = 'NewWuxuePanel'
    closeAllPanels(this)
    this.on('get_comp_by_name', this.getComp, this)
    // Has to come before choose, which turns this page to the books.
    this.addPage(this.swipe)
    const tabs = [this.rbtn_1, this.rbtn_2, this.rbtn_3, this.rbtn_4]
    for (const [at, tab] of tabs.entries()) tab.tip.funName = badges[at]!
    // Selected before the listener is attached, so the first choice is made by the call to choose
    // below.
    this.rbtn_2.selected = true
    this.disposeArr.push(addDisposableListener(this.rbtn_2.group!, Event.CHANGE, this.choose, this))
    this.on(WuxueEvents.wuxue_tab_select, this.onTurned, this)
    this.tap(this.btn_close, () => leaveForMap(this))
    // The books need no unlocking, so this first choice cannot be refused and _selectBtn is set
    // from here on.
    this.choose()
    this.comp.bcItem.propId = PropId.bc
  }

  override onExit(): void {
    const sect = getUserField('group')
    // The layer is shared by all panels; left hidden by a box, it would hide the next panel too.
    this.onVisible1(true)
    releaseFeatureRes(
      'newWuxue',
      ['box_juexue_1_png', 'bg_arm_god_bg_jpg', 'bg_juexue_jpg'],
      [
        `icon_unique_skill_${sect}_ske_json`,
        `icon_unique_skill_def_${sect}_ske_json`,
        `unique_skill_light_${sect}_ske_json`,
      ],
    )
  }

  /** Boxes that hide the panel hide all panels with it. */
  onVisible1(shown: boolean): void {
    UI.instance._panelLayer.visible = shown
  }

  private addPage<Page extends Component>(page: Page): Page {
    const { top, bottom } = getSafeArea()
    // A stage of 1600 with insets of 60 and 40 gives a page of 1500, unless design.height is
    // larger, which is then taken.
    const height = Math.max(design.height, display.stageH - top - bottom)
    return this.container.addChild(Object.assign(page, { height, left: 0, right: 0 }))
  }

  private choose(): void {
    const { rbtn_1, rbtn_2, rbtn_3, rbtn_4 } = this
    // The books are what remains when none of the other three is selected.
    const tab = [rbtn_1, rbtn_3, rbtn_4].find(({ selected }) => selected) ?? rbtn_2
    // rbtn_2 is absent on purpose of the lookup: it yields undefined and passes the gate below.
    const needed = new Map([
      [rbtn_1, FunKey.jingmai],
      [rbtn_3, FunKey.juexue],
      [rbtn_4, FunKey.zhaoshi],
    ]).get(tab)
    // Returns before any page is touched, so the old page stays in view and only the selection has
    // to go back.
    if (needed && !FunUnlockManager.i.isOpen(needed, true)) {
      if (this._selectBtn) this._selectBtn.selected = true
      return
    }
    // Counted after the gate, so refused visits do not appear in the statistics.
    if (tab === rbtn_1) spotStat({ type: isNewcomer() ? SpotStatEvent.talent : SpotStatEvent.talent1 })
    this.swipe.visible = tab === rbtn_1 || tab === rbtn_2
    if (tab === rbtn_1) this.swipe.goLeft()
    else if (tab === rbtn_2) this.swipe.goRight()
    else if (tab === rbtn_3) {
      // Made on the first visit, refreshed on each one. The second call also starts the movies,
      // which therefore wait until this tab is opened.
      this.ultimates ??= this.addPage(new JuexueView())
      this.ultimates.refreshView()
      this.ultimates.refreshTalentExp()
    } else {
      this.manuals ??= this.addPage(new MijiView())
      this.manuals.onActive()
    }
    // Runs for every accepted choice, since a page made earlier would otherwise stay on top of the
    // chart.
    if (this.ultimates) this.ultimates.visible = tab === rbtn_3
    if (this.manuals) this.manuals.visible = tab === rbtn_4
    this._selectBtn = tab
  }

  /** A finger has turned the chart to its other side. */
  private onTurned(toMeridians: boolean): void {
    const tab = toMeridians ? this.rbtn_1 : this.rbtn_2
    tab.selected = true
    // Without this a refused choice after a drag would go back to the side the finger has left.
    this._selectBtn = tab
  }

  /**
   * Finds a tab for names of the form guide_tab_wuxue|key, with a FunKey number as key. Any other
   * name, or a key that is no number or has no tab here, comes back unchanged.
   */
  private getComp(name: unknown): unknown {
    const [kind, key] = String(name).split('|')
    if (kind !== 'guide_tab_wuxue') return name
    const tabs = new Map([
      [FunKey.jingmai, this.rbtn_1],
      [FunKey.wuxue, this.rbtn_2],
      [FunKey.juexue, this.rbtn_3],
    ])
    return tabs.get(Number(key)) ?? name
  }
}
