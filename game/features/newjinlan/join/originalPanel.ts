/*
 * Shows the scene for players without a guild, from which two buttons lead to joining or founding
 * one. The buttons put bus events instead of opening views themselves, so this panel knows neither
 * view. While it is open the session value in_taoyuan is true; onReady sets it and onExit takes it
 * back and releases the guild resources.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { setSessionValue } from '../../../core/session/sessionValues'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../../ui/views/topView'
import { UIOpen } from '../../../ui/views/uiOpen'
import { addPressScale } from '../../../ui/widgets/pressScale'

/**
 * Adds the two event names to the typed bus, so that put accepts them.
 */
declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    'guild.join': true
    'guild.create': true
  }
}

/** Where players without a guild find one, or found their own. */
export class JinlanOriginalPanel extends UIComponent {
  declare btn_apply: Group
  declare btn_build: Group
  declare rect_guide: UIElement

  static show(): void {
    // A second call while the panel exists does nothing, so there is one panel at a time.
    if (!UI.hasUIComponent(JinlanOriginalPanel)) UIOpen.showPanel(new JinlanOriginalPanel())
  }

  constructor() {
    super()
    this.name = 'JinlanOriginalPanel'
    this.skinName = 'FullJinlanGuildChangjingSkin'
    attachModule(this, 'guild')
    this.addBehavior(new FullViewBehavior('panel'))
  }

  override onReady(): void {
    // Passes itself along as the panel that is opening while the others close.
    closeAllPanels(this)
    setSessionValue('in_taoyuan', true)
    for (const button of [this.btn_apply, this.btn_build]) addPressScale(button, this)
    this.tap(this.btn_apply, () => {
      put('guild.join')
      spotStat({ type: SpotStatEvent.joinBanghuiClick })
    })
    this.tap(this.btn_build, () => {
      put('guild.create')
      spotStat({ type: SpotStatEvent.createBanghuiClick })
    })
    // Answers for its own guide name with the element and hands other names back unchanged.
    this.on('get_comp_by_name', (name: string | DisplayObject) =>
      name === 'guide_bhbtn_rect' ? this.rect_guide : name,
    )
  }

  override onExit(): void {
    setSessionValue('in_taoyuan', false)
    releaseFeatureRes('guild')
    super.onExit()
  }
}
