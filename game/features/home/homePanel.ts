import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import type { UIElement } from '../../../engine/ui/uiElement'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { playBgm } from '../../core/audio/music'
import { addDisposableListener } from '../../core/util/disposables'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { attachModule } from '../../ui/views/moduleBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import type { GameScroller } from '../../ui/widgets/gameScroller'
import { beyondEdges } from './beyondEdges'
import { HomeMapView } from './homeMapView'

/** In the picture: the bridge, where the player stands. */
const middle = 1045

/** At home: one wide picture to be moved from side to side. The menu below leads on. */
export class HomePanel extends UIComponent {
  declare commonBg: GameScroller
  declare grp: Group
  declare tip_left: Button & { tip: UIElement }
  declare tip_right: Button & { tip: UIElement }

  private readonly map = new HomeMapView()

  static show(): HomePanel {
    return UIOpen.showPanel(new HomePanel())
  }

  constructor() {
    super()
    this.name = 'HomePanel'
    this.skinName = 'FullMyHomeSkin'
    this.addBehavior(new FullViewBehavior('panel'))
    attachModule(this, 'myHome')
  }

  override onReady(): void {
    this.commonBg.bounceX = 50
    this.map.verticalCenter = 0
    this.grp.addChild(this.map)
    playBgm('bgm_home_mp3')
    // Arrows only show where something waits.
    for (const { tip } of [this.tip_left, this.tip_right]) tip.visible = true
    this.tap(this.tip_left, () => this.goTo('left'))
    this.tap(this.tip_right, () => this.goTo('right'))
    this.on('homeMap_inited', this.onMapReady, this)
    this.on('myHomeScrollTo', this.scrollToPlace, this)
    this.disposeArr.push(addDisposableListener(this.commonBg, Event.CHANGE, this.showArrows, this))
  }

  override onExit(): void {
    releaseFeatureRes('home')
  }

  private onMapReady(): void {
    // On low screens the picture is wider than the panel.
    const margin = (this.commonBg.width - this.width) / 2
    this.tip_left.left = Number(this.tip_left.left) - margin
    this.tip_right.right = Number(this.tip_right.right) - margin
    for (const { tip } of this.map.buildings)
      this.disposeArr.push(addDisposableListener(tip, Event.CHANGE, this.showArrows, this))
    this.scrollToPlace(middle)
  }

  /** Brings a place of the picture into the middle of the screen, as far as the picture reaches. */
  scrollToPlace(x: number): void {
    const { width } = this.commonBg
    this.commonBg.stopAnimation()
    this.grp.scrollH = Math.max(0, Math.min(x - width / 2, this.map.width - width))
    this.showArrows()
  }

  private beyond() {
    const lit = this.map.buildings.filter(({ visible, tip }) => visible && tip.visible)
    return beyondEdges(lit, this.grp.scrollH, this.commonBg.width)
  }

  /** Arrows at the edges tell that something waits outside the screen. */
  private showArrows(): void {
    const { left, right } = this.beyond()
    this.tip_left.visible = !!left
    this.tip_right.visible = !!right
  }

  private goTo(side: 'left' | 'right'): void {
    const building = this.beyond()[side]
    if (building) this.scrollToPlace(building.x)
  }
}
