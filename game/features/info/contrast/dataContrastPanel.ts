/*
 * Holds the comparison of two players: a header for both, and below it one view at a time,
 * beginning with the totals. A table ties the views to their events, so that a button inside a
 * view can change the view by sending an event, without knowing the panel. The current name, set
 * at each change, decides what the close button and the button for improving do. Views are built
 * at their first visit and kept for the life of the panel.
 */
import type { Group } from '../../../../engine/ui/group'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import type { Component } from '../../../../framework/ui/component'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { playSound } from '../../../core/audio/sounds'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import type { ModuleWay } from '../../../core/openers/modules'
import { OpenModule } from '../../../core/openers/openModule'
import { ArmTabType } from '../../../core/openers/viewTypes'
import { FunKey } from '../../../shared/funKey'
import { refreshImageSources } from '../../../ui/items/refreshImageSources'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { InfoViewEvents as events } from '../infoEvents'
import { PlayerInfoData } from '../playerInfoData'
import { ContrastArmView } from './contrastArmView'
import { ContrastBootyView } from './contrastBootyView'
import { ContrastGotoBox } from './contrastGotoBox'
import { fillContrastHeader } from './contrastHeader'
import { ContrastPillView } from './contrastPillView'
import { ContrastRelationView } from './contrastRelationView'
import { ContrastRoleView } from './contrastRoleView'
import { ContrastTotalView } from './contrastTotalView'
import { ContrastWuxueView } from './contrastWuxueView'
import { ContrastEquipTabsView } from './equip/contrastEquipTabsView'

enum ContrastViewName {
  total = 0,
  equip = 1,
  wuxue = 2,
  role = 3,
  relation = 4,
  arm = 5,
  pill = 6,
  booty = 7,
  /** A tab among the equipment, never a view of the panel. */
  fashion = 8,
}

interface View {
  event: (typeof events)[keyof typeof events]
  type: new () => Component
  /** Where the player gets better at it, and which function that takes; without the latter it lies over the panel. */
  improve?: { shows?: FunKey; needs?: FunKey; go: () => unknown }
}

/**
 * Calling this only builds the handler; the event goes out when the handler runs. The table below
 * can therefore name its destinations while the module loads.
 */
const goto =
  (...way: ModuleWay) =>
  () =>
    put('goto_module', ...way)

/**
 * Two keys can differ for one view: shows decides whether the button is visible, needs whether a
 * tap goes through. The treasures show it with FunKey.tujian but ask for FunKey.arm. There is no
 * entry for fashion, so show must not be called with it.
 */
const views: Partial<Record<ContrastViewName, View>> = {
  [ContrastViewName.total]: { event: events.show_other_total_view, type: ContrastTotalView },
  [ContrastViewName.equip]: {
    event: events.show_contras_equip_view,
    type: ContrastEquipTabsView,
    improve: { shows: FunKey.equip, needs: FunKey.equipStrength, go: goto('equip', true) },
  },
  [ContrastViewName.wuxue]: {
    event: events.show_contrast_wuxue_view,
    type: ContrastWuxueView,
    improve: { shows: FunKey.wuxue, needs: FunKey.wuxue, go: goto('skill', true) },
  },
  [ContrastViewName.role]: {
    event: events.show_contras_role_view,
    type: ContrastRoleView,
    improve: { go: () => ContrastGotoBox.show() },
  },
  [ContrastViewName.relation]: {
    event: events.show_contras_relation_view,
    type: ContrastRelationView,
    improve: { shows: FunKey.fate, needs: FunKey.fate, go: () => OpenModule.openPartner() },
  },
  [ContrastViewName.arm]: {
    event: events.show_contras_arm_view,
    type: ContrastArmView,
    improve: { shows: FunKey.arm, needs: FunKey.arm, go: goto('arm', true) },
  },
  [ContrastViewName.pill]: { event: events.show_contras_pill_view, type: ContrastPillView },
  [ContrastViewName.booty]: {
    event: events.show_contras_booty_view,
    type: ContrastBootyView,
    improve: { shows: FunKey.tujian, needs: FunKey.arm, go: goto('arm', true, ArmTabType.BOOTY) },
  },
}

/** The viewer beside whom he looks at: all powers at once, and each by itself. */
export class DataContrastPanel extends UIComponent {
  declare grp_container: Group
  declare btn_close: Button
  declare btn_goto: Button

  private current = ContrastViewName.total
  /**
   * A view that was visited before is added again as the same instance, not constructed anew.
   */
  private readonly pages = new Map<ContrastViewName, Component>()

  static show(): DataContrastPanel {
    return UIOpen.openBox(new DataContrastPanel())
  }

  constructor() {
    super()
    this.skinName = 'DataContrastMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    refreshImageSources(this)
    const { myRoleData, myDress, otherRoleData, otherDress } = singleton(PlayerInfoData)
    // The spread makes a new record with the clothes joined in as fashion, so the shared player
    // data is not written to.
    fillContrastHeader(this, { ...myRoleData, fashion: myDress }, 1)
    fillContrastHeader(this, { ...otherRoleData, fashion: otherDress }, 2)
    this.show(ContrastViewName.total)
    // Object.entries gives the keys as strings, so they are turned back into numbers. Otherwise
    // '0' would differ from the total in goBack, and the panel could not be closed after a return
    // to the totals.
    for (const [name, { event }] of Object.entries(views)) this.on(event, () => this.show(Number(name)))
    this.tap(this.btn_close, this.goBack, this)
    this.tap(this.btn_goto, this.improve, this)
  }

  override onExit(): void {
    this.grp_container.removeChildren()
  }

  private show(name: ContrastViewName): void {
    const { type, improve } = views[name]!
    // The old view leaves before the new one comes, so the container holds one view at most.
    this.grp_container.removeChildren()
    const view = this.pages.get(name) ?? new type()
    this.pages.set(name, view)
    this.current = name
    // Without a way to improve, as with the totals and the pills, the button is hidden. A way
    // without shows, as with the role, leaves it visible, and otherwise the unlocking of that
    // function decides.
    this.btn_goto.visible = !!improve && (!improve.shows || FunUnlockManager.i.isOpen(improve.shows))
    this.grp_container.addChild(view)
  }

  private goBack(): void {
    if (this.current !== ContrastViewName.total) {
      // The event comes back to the handler from onReady, which shows the totals. Closing from a
      // detail view thus takes two taps: one back to the totals, one to remove the panel.
      put(events.show_other_total_view)
      return
    }
    playSound('normal_back_mp3')
    UI.remove(this)
  }

  private improve(): void {
    const way = views[this.current]?.improve
    if (!way) return
    if (way.needs) {
      // The button can be visible and the tap still end here: the equipment shows it with
      // FunKey.equip, but needs FunKey.equipStrength. Returning before the boxes are cleared
      // leaves the comparison open.
      if (!FunUnlockManager.i.isOpen(way.needs, true)) return
      UI.clearBox()
    }
    // For ways with needs the boxes were cleared first, so that whatever opens now is not swept
    // away with them.
    way.go()
  }
}
