/*
 * Shows the pages of the weapon feature under a row of tabs, one page at a time. Choosing a tab
 * runs choose(), which redraws the row and hands over to openPage(); that waits for pictures where
 * the page names some, gets the page from pageOf() and hides the others. A page is built at its
 * first use and kept until the panel closes. An ArmTabType serves as index into the tabs as well
 * as key of the page table, so the order of the buttons and the enum's numbers have to agree.
 */
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { RadioButton } from '../../../framework/ui/widgets/toggles'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { ArmTabType } from '../../core/openers/viewTypes'
import { ModuleClickEvent } from '../../core/report/statEvents'
import { statClick } from '../../core/report/statReport'
import { addDisposableListener } from '../../core/util/disposables'
import { setShownInLayout } from '../../core/view/layout'
import { ArmDataManager } from '../../models/arm/armDataManager'
import { FunKey } from '../../shared/funKey'
import { withLoadingHold } from '../../ui/loading/withLoading'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { attachModule } from '../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../ui/views/topView'
import { UIOpen } from '../../ui/views/uiOpen'
import { useArmPictures } from './armPictures'
import { ArmBookView } from './book/armBookView'
import { clearBookNewFlags } from './bookNews'
import { ArmSkinView } from './skins/armSkinView'
import { ArmIntensifyView } from './weapon/armIntensifyView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The row of tabs, which pages keep clear of. */
    getArmMainBtnGroup: true
  }
}

/**
 * The parts of a tab's skin that the panel paints and shifts itself.
 */
type Tab = RadioButton & { img_bg: Image; labelDisplay: Label; tip: RedPointView }

interface Page {
  fun: FunKey
  badge: string
  View: new () => Component
  /** Without these the page would show holes. */
  pictures?: string[]
  /** How long the player waits the first time, while it builds its lists. */
  hold?: number
}

const feature = 'arm'

/** In the order of the buttons. */
const pages: Record<ArmTabType, Page> = {
  [ArmTabType.ARM]: { fun: FunKey.arm, badge: '神兵强化', View: ArmIntensifyView },
  [ArmTabType.BOOTY]: {
    fun: FunKey.tujian,
    badge: '神兵图鉴',
    View: ArmBookView,
    pictures: ['item_140703_png'],
    hold: 1000,
  },
  [ArmTabType.SKIN]: {
    fun: FunKey.armSkin,
    badge: '神兵皮肤',
    View: ArmSkinView,
    hold: 200,
    pictures: ['bg_arm_god_bg_jpg', 'box_arm_god_10_png', 'icon_arm_god_10_png', 'box_arm_god_gray_png'],
  },
}

/** The divine weapon: how it grows, the book of treasures, and what it can look like. */
export class ArmMainPanel extends UIComponent {
  declare grp_main: Group
  declare g_rBtn: Group
  declare rbtn_1: Tab
  declare rbtn_2: Tab
  declare rbtn_3: Tab

  /**
   * Pages built so far. They stay children of grp_main and are switched by visibility, so
   * returning to a tab doesn't build its page again.
   */
  private readonly pages = new Map<ArmTabType, Component>()
  /**
   * Set when the book is chosen and not reset while the panel lives: a later change to another tab
   * then clears the marks of what was new.
   */
  private hasOpenedBook = false

  static show(tab: ArmTabType = ArmTabType.ARM): ArmMainPanel {
    return UIOpen.showPanel(new ArmMainPanel(), tab)
  }

  constructor() {
    super()
    this.name = 'armpanel'
    this.skinName = 'ArmMainSkin'
    attachModule(this, feature)
    this.addBehavior(new FullViewBehavior('panel'))
  }

  override onReady(tab: ArmTabType): void {
    const { tabs } = this
    this.disposeArr.push(useArmPictures())
    closeAllPanels(this)
    // One of the same name stays open.
    for (const panel of UI.getUIComponentAll(ComponentType.Panel))
      if (panel instanceof ArmMainPanel && panel !== this) UI.remove(panel)
    this.on('get_comp_by_name', this.getComp, this)
    this.on('getArmMainBtnGroup', () => this.g_rBtn)
    for (const [kind, button] of tabs.entries()) {
      button.tip.funName = pages[kind as ArmTabType].badge
      // A tab lights up as soon as it is touched, before it is selected. If the finger is lifted
      // elsewhere, it goes back to what its selection says.
      this.hear(button, TouchEvent.BEGIN, () => this.paint(button, true))
      this.hear(button, TouchEvent.RELEASE_OUTSIDE, () => this.paint(button, button.selected))
    }
    this.hear(tabs[0]!.group!, Event.CHANGE, () => this.choose())
    // A number that fits no button falls back to the first tab.
    const first = tabs[tab] ?? tabs[0]!
    first.selected = true
    ArmDataManager.Instance.onUpDateMaster()
    // Opens the first page. The button has to be selected before this, because choose() reads the
    // kind from the selection.
    this.choose()
  }

  /**
   * Forgets the pages and shows the panel layer again. Without the last step a panel closed while
   * a box had hidden it would leave the layer invisible for the panels that follow.
   */
  override onExit(): void {
    this.pages.clear()
    this.grp_main.removeChildren()
    this.onVisible1(true)
  }

  /** Boxes that hide the panel hide all panels with it. */
  onVisible1(shown: boolean): void {
    UI.instance._panelLayer.visible = shown
  }

  private hear(target: Parameters<typeof addDisposableListener>[0], type: string, act: () => void): void {
    this.disposeArr.push(addDisposableListener(target, type, act))
  }

  private get tabs(): Tab[] {
    return [this.rbtn_1, this.rbtn_2, this.rbtn_3]
  }

  private get chosen(): ArmTabType {
    // findIndex gives -1 when no button is selected; the first tab stands in then.
    return Math.max(
      0,
      this.tabs.findIndex(({ selected }) => selected),
    )
  }

  // Pages

  private choose(): void {
    const kind = this.chosen
    // Redraws the whole row, so the tab that has just lost its selection turns dark as well.
    this.showTabs()
    if (kind === ArmTabType.BOOTY) this.hasOpenedBook = true
    else if (this.hasOpenedBook) clearBookNewFlags()
    void this.openPage(kind)
  }

  /**
   * Shows the page of this kind once its pictures have been tried. Pages without pictures skip the
   * wait and appear within the same call.
   */
  private async openPage(kind: ArmTabType): Promise<void> {
    const { pictures, hold } = pages[kind]
    if (pictures) {
      // A page without a picture is better than none.
      const loading = pictures.map((name) => resources.load(name).catch(console.warn))
      // The page is built, still hidden, as part of the wait. The hold applies only at the first
      // opening: the book asks for 1000 the first time and 0 once it is in the map.
      await withLoadingHold(loading, () => this.pageOf(kind), this.pages.has(kind) ? 0 : hold)
      // Another tab may have been chosen during the wait. If the player taps the book and then the
      // weapon, the weapon page is already visible, and the late book must not cover it.
      if (this.chosen !== kind) return
    }
    // Finds the page built during the wait, or builds one for a kind without pictures. It is
    // undefined if the panel has closed meanwhile.
    const page = this.pageOf(kind)
    if (!page) return
    for (const each of this.pages.values()) each.visible = each === page
    if (kind === ArmTabType.BOOTY) statClick(ModuleClickEvent.qizhen)
  }

  /** It stands there hidden until it is wanted. Nothing once the panel has closed. */
  private pageOf(kind: ArmTabType): Component | undefined {
    const known = this.pages.get(kind)
    if (known || !this.isEnter) return known
    const page = new pages[kind].View()
    // Pinned to all four sides so that the page fills grp_main, and hidden until openPage() makes
    // its choice.
    Object.assign(page, { left: 0, right: 0, top: 0, bottom: 0, visible: false })
    this.pages.set(kind, page)
    return this.grp_main.addChild(page)
  }

  // The row of tabs

  private get unlocked(): Tab[] {
    // The index in the unfiltered row is the ArmTabType, so the filter has to run on all tabs and
    // not on a shortened list.
    return this.tabs.filter((_, kind) => FunUnlockManager.i.isOpen(pages[kind as ArmTabType].fun))
  }

  /** Those at the ends lean towards the middle. */
  private showTabs(): void {
    // The getter asks for the unlocked functions anew at each access; one copy keeps the whole
    // layout on the same answer.
    const { unlocked, g_rBtn } = this
    for (const button of this.tabs) setShownInLayout(button, unlocked.includes(button))
    g_rBtn.visible = unlocked.length > 1
    Object.assign(g_rBtn.layout!, { gap: unlocked.length > 2 ? -5 : 0 })
    for (const button of unlocked) {
      const lean = leanOf(button, unlocked)
      // The right end uses the picture of the left end, mirrored.
      button.img_bg.scaleX = lean < 0 ? -1 : 1
      // With three tabs the offsets are 15, 0 and -15, with two 15 and -15.
      button.labelDisplay.horizontalCenter = 15 * lean
      this.paint(button, button.selected)
    }
  }

  private paint(button: Tab, isLit: boolean): void {
    // Shape 1 is for the ends of the row and shape 3 for a tab between two others.
    const shape = leanOf(button, this.unlocked) ? 1 : 3
    button.img_bg.source = `box_common_tab_${shape}_${isLit ? 'light' : 'dark'}_png`
  }

  private getComp(name: unknown): unknown {
    // The name has the form "guide_tab_bingqi|55", the number being a FunKey. Without a number the
    // comparison is with NaN, which equals nothing, so the name is returned as it came.
    const [what, fun] = String(name).split('|')
    if (what !== 'guide_tab_bingqi') return name
    return this.tabs.find((_, kind) => pages[kind as ArmTabType].fun === Number(fun)) ?? name
  }
}

/** 1 to the right, which the left end does, and -1 to the left. */
function leanOf(button: Tab, row: Tab[]): number {
  // The test for the first place comes before that for the last, so a lone tab gives 1.
  const at = row.indexOf(button)
  if (at === 0) return 1
  return at === row.length - 1 ? -1 : 0
}
