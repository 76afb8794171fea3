import { Event } from '../../../engine/events/event'
import { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { BaseBehavior } from '../../../framework/ui/behaviors/behavior'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { CoreEvents } from '../../core/const/events'
import { design } from '../../core/util/design'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { keepFitted, reachEdges } from '../../core/view/layout'
import { BGMoHuBehavior } from './bgMoHuBehavior'
import { ModuleBehavior } from './moduleBehavior'

/** Views may hide themselves in their own way, and hear of every such decision. */
type View = UIComponent & {
  onVisible1?(shown: boolean): void
  onVisible?(shown: boolean): void
}

const viewsOf = (type: ComponentType) => UI.getUIComponentAll<View>(type)

/** Marks a box or panel that covers the screen: while it is open nothing beneath it is drawn. */
export class FullViewBehavior extends BaseBehavior {
  /** Open ones of both kinds, and of boxes alone. */
  static views = 0
  static boxViews = 0
  static readonly fullBoxes: UIComponent[] = []
  static readonly fullPanels: UIComponent[] = []
  private static planned: Disposable | null = null

  constructor(readonly _type: 'box' | 'panel' = 'box') {
    super()
  }

  override get type(): string {
    return 'full'
  }

  override enter(component: UIComponent): void {
    this.count(component, 1)
    component.runOnSkinLoad(() => spreadGround(component))
  }

  override exit(component: UIComponent): void {
    this.count(component, -1)
  }

  private count(component: UIComponent, step: 1 | -1): void {
    const isBox = this._type === 'box'
    const list = isBox ? FullViewBehavior.fullBoxes : FullViewBehavior.fullPanels
    FullViewBehavior.views += step
    if (isBox) FullViewBehavior.boxViews += step
    if (step === 1) list.push(component)
    else if (list.includes(component)) list.splice(list.indexOf(component), 1)
    FullViewBehavior.refresh(isBox)
    ModuleBehavior.getCurModule(true)
  }

  private static refresh(withBoxes: boolean): void {
    if (withBoxes) FullViewBehavior.refreshBoxesVisible()
    FullViewBehavior.refreshPanelsVisible()
    FullViewBehavior.refreshMenusVisible()
    FullViewBehavior.sceneVisible()
  }

  static onMoHuChange(): void {
    FullViewBehavior.refresh(true)
  }

  /** Those from this place on show. */
  static refreshVisible(list: View[], from: number): void {
    for (const [i, view] of list.entries()) {
      const shown = i >= from
      if (view.onVisible1) view.onVisible1(shown)
      else view.visible = shown
      view.onVisible?.(shown)
    }
  }

  static refreshBoxesVisible(): void {
    const boxes = viewsOf(ComponentType.Box)
    const full = boxes.indexOf(FullViewBehavior.fullBoxes.at(-1)!)
    const blurring = isBlurred()
      ? boxes.findLastIndex((box) => !!box.getBehaviorByName('BGMoHuBehavior'))
      : -1
    FullViewBehavior.refreshVisible(boxes, Math.max(full, blurring))
  }

  static refreshPanelsVisible(): void {
    const panels = viewsOf(ComponentType.Panel)
    const top = panels.indexOf(FullViewBehavior.fullPanels.at(-1)!)
    const isCovered = FullViewBehavior.isCoveredByBox()
    FullViewBehavior.refreshVisible(panels, isCovered ? panels.length : top)
    // A panel may have hidden all of them, and be gone by now.
    if (!isCovered) UI.instance._panelLayer.visible = true
  }

  static refreshMenusVisible(): void {
    UI.instance._menuLayer.visible = !FullViewBehavior.isCoveredByBox()
  }

  /** Neither menus nor panels show. */
  static isCoveredByBox(): boolean {
    return FullViewBehavior.boxViews > 0 || isBlurred()
  }

  /** Applied when the dust has settled: views often follow each other within a frame. */
  static sceneVisible(): void {
    const shown = FullViewBehavior.isSceneFree()
    FullViewBehavior.planned?.dispose()
    FullViewBehavior.planned = callLaterTwice(() => FullViewBehavior.showScene(shown))
  }

  private static isSceneFree(): boolean {
    const isFightHidden = UI.getUIComponent('FightPanel')?.visible === false
    const { views } = FullViewBehavior
    return !isBlurred() && (views <= 0 || (views === 1 && isFightHidden))
  }

  private static showScene(shown: boolean): void {
    FullViewBehavior.planned = null
    const [scene] = viewsOf(ComponentType.Scene)
    if (!scene) return
    scene.visible = shown
    scene.onVisible?.(shown)
  }

  /** A box may follow the full one that has just closed: its picture shows what that one covered. */
  static uncoverScene(): void {
    if (!FullViewBehavior.planned || !FullViewBehavior.isSceneFree()) return
    FullViewBehavior.planned.dispose()
    FullViewBehavior.showScene(true)
    // The bars around the scene come back with it.
    ModuleBehavior.refreshModule()
  }
}

/** What lies lowest in the middle of the view, if it is a picture, reaches the edges of low screens as well. */
function spreadGround(view: UIComponent): void {
  const ground = view.getChildAt(0)
  // Its skin may have come after it was closed.
  if (!view.stage || !(ground instanceof Image) || ground.horizontalCenter !== 0) return
  const spread = () => reachEdges(ground, Math.max(design.width, ground.texture?.width ?? 0))
  // Some show another one later.
  view.disposeArr.push(addDisposableListener(ground, Event.COMPLETE, spread))
  keepFitted(view, spread)
}

const isBlurred = () => BGMoHuBehavior.mohuNum > 0

on(CoreEvents.mohu_change, FullViewBehavior.onMoHuChange)
on('mohu_draw', FullViewBehavior.uncoverScene)
