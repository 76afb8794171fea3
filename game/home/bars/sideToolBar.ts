import { Rect } from '../../../engine/display/geometry'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Button } from '../../../framework/ui/widgets/button'
import { getSafeArea } from '../../core/util/safeArea'
import { callLaterTwice } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import type { MovieView } from '../../ui/widgets/movieView'
import { areToolsWanted } from './barRules'

/** Its `extra` names the badge that it shows. */
export type ToolButton = Button & { red?: RedPointView; mv?: MovieView }

const GAP = 6
const UNFOLD_MS = 300
const SLIDE_MS = 200
const [away, inPlace] = [-100, 5]
/** Badges stand out above the first button. */
const ABOVE = 10

/**
 * A column of buttons at the edge of the screen, of which only the upper ones show until it is unfolded: `ButtonView` at the
 * left, `ActivityView` at the right. A new one stands in its bar's skin, where `extra` names its badge; that joins the bar's
 * group in `red/tree.ts` too, which shows while the column is folded. What its tap opens and the switch that it waits for,
 * which the server's `opens` turns on, stand in the bar's class, and its picture in `resource/art/shell.json`, which is there
 * from the first screen on.
 */
export abstract class SideToolBar extends FullScreenComponent {
  declare btn_switch: ToolButton
  declare grp_tools: Group

  protected abstract readonly side: 'left' | 'right'
  private isWanted = false
  /** Nothing can be folded before the buttons have their sizes. */
  private isMeasured = false

  get hideHeight(): number {
    return 202
  }

  get isExpanded(): boolean {
    return this.btn_switch.rotation === 180
  }

  /** How much of the column shows. */
  get windowHeight(): number {
    return this.grp_tools.height
  }
  set windowHeight(height: number) {
    const { grp_tools: tools } = this
    tools.height = height
    tools.mask = new Rect(-ABOVE, -ABOVE, tools.width + 2 * ABOVE, height + ABOVE)
    this.hideBelow(height)
  }

  /** Cutting costs draw calls in every frame, so it is left to times when a button lies across the edge. */
  private hideBelow(edge: number): void {
    let bottom = 0
    let isCut = false
    for (const button of this.buttons) {
      if (!button.visible) continue
      button.leftOut = bottom >= edge
      bottom += button.height
      if (!button.leftOut && bottom > edge) isCut = true
      bottom += GAP
    }
    this.grp_tools.cutsOff = isCut
  }

  get buttons(): ToolButton[] {
    return this.grp_tools.children as ToolButton[]
  }

  protected get scale(): number {
    return this.scaleX
  }

  /** Its place below the profile, which may have an event strip under it. */
  protected abstract get offset(): number

  override onResize(): void {
    super.onResize()
    this.dynamicSize()
  }

  dynamicSize(): void {
    this.top = getSafeArea().top + this.offset * this.scale
  }

  override onReady(): void {
    for (const button of this.buttons)
      if (button.red && button.extra) button.red.funName = String(button.extra)
    this.tap(this.btn_switch, () => this.onSwitch())
    this.disposeArr.push(callLaterTwice(this.getMask, this))
    this.on('show_hide_top_bottom', this.refreshVisible, this)
    this.refreshVisible()
  }

  override onExit(): void {
    removeTweens(this)
    removeTweens(this.grp_tools)
    super.onExit()
  }

  // When it shows

  refreshVisible(): void {
    this.isWanted = areToolsWanted()
    this.onVisible()
  }

  onVisible(): void {
    this.visible = this.isWanted && FullViewBehavior.boxViews === 0
    if (!this.visible) return
    removeTweens(this)
    this[this.side] = away
    tween(this).to({ [this.side]: inPlace }, SLIDE_MS)
  }

  // Folding

  private getMask(): void {
    this.isMeasured = true
    this.windowHeight = this.hideHeight
    this.actChange()
  }

  onSwitch(to?: 'hide'): void {
    if (!this.isMeasured) return
    const folds = to === 'hide' || this.isExpanded
    const height = folds ? this.hideHeight : this.getVaildHeight()
    const { grp_tools: tools } = this
    const onChange = () => {
      this.windowHeight = tools.height
    }
    removeTweens(tools)
    // The bar itself may slide in again meanwhile.
    tween(tools, { onChange })
      .to({ height }, UNFOLD_MS)
      .call(() => {
        this.btn_switch.rotation = folds ? 0 : 180
        if (folds) this.onHide()
        else this.onShow()
      })
  }

  getVaildHeight(): number {
    return this.buttons.filter(({ visible }) => visible).reduce((sum, { height }) => sum + height + GAP, 0)
  }

  protected showButton(button: ToolButton, shown: boolean): void {
    setShownInLayout(button, shown)
    this.actChange()
  }

  /** A button came or went. */
  actChange(): void {
    if (!this.isMeasured) return
    const height = this.getVaildHeight()
    // There is nothing to unfold.
    setShownInLayout(this.btn_switch, height > this.hideHeight)
    if (this.isExpanded) this.windowHeight = height
    else {
      this.hideBelow(this.windowHeight)
      this.onHide()
    }
  }

  onHide(): void {}

  onShow(): void {}

  protected isLit(button: ToolButton): boolean {
    const rule = button.red?.funName
    return !!rule && !!RedPointManager.getRule(rule)?.visible
  }
}
