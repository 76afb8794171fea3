/*
 * Draws the town map, keeps its traffic and clouds moving, and opens the box of a house when it is
 * tapped. The endless tweens start in onReady and are noted in one list, from which onExit stops
 * them. The panel that holds the map asks it for a house's place and has the house highlighted.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import { partOf } from '../../../../engine/ui/partOf'
import { Component } from '../../../../framework/ui/component'
import type { Button } from '../../../../framework/ui/widgets/button'
import { setCenterAnchor } from '../../../core/view/layout'
import type { MovieView } from '../../../ui/widgets/movieView'
import { FateFindBuildingBox } from './fateFindBuildingBox'

/**
 * Each number is also the end of a button name in the skin, such as btn_build_3.
 */
const buildings = [1, 2, 3, 4, 5, 6, 7, 8]

type Place = [x: number, y: number]
/** From where to where, and in what time; between two crossings the way lies empty for a while. */
const crossings: [part: 'mv_4' | 'mv_b1' | 'mv_b2', from: Place, to: Place, ms: number][] = [
  ['mv_4', [-100, 1050], [1200, 1050], 25_000],
  ['mv_b1', [1200, 550], [-100, 200], 5000],
  ['mv_b2', [1260, 580], [-50, 220], 5000],
]
/**
 * Added to each crossing: mv_4 sets out every 30 seconds, the two others every 10.
 */
const pause = 5000

/**
 * 2400 pixels in 80 seconds, about 30 a second on average.
 */
const clouds = { from: -50, to: 2350, ms: 80_000 }

/** The town with its eight houses where one meets people. */
export class FateFindMapView extends Component {
  declare mv_4: MovieView
  declare mv_b1: MovieView
  declare mv_b2: MovieView
  declare g_cloud: Group

  private readonly moving: DisplayObject[] = []

  constructor() {
    super()
    this.skinName = 'RelationshipMapSkin'
    this.drawnApart = true
  }

  override onReady(): void {
    for (const id of buildings) {
      const building = this.building(id)
      // With the anchor in the middle, highlight makes the house swell on the spot.
      setCenterAnchor(building)
      this.tap(building, () => FateFindBuildingBox.show(id))
    }
    for (const [part, [x, y], to, ms] of crossings) {
      this.moving.push(this[part])
      tween(this[part], { loop: true })
        .set({ x, y, visible: true })
        .to({ x: to[0], y: to[1] }, ms)
        .set({ visible: false })
        .wait(pause)
    }
    this.moving.push(this.g_cloud)
    tween(this.g_cloud, { loop: true }).set({ left: clouds.from }).to({ left: clouds.to }, clouds.ms)
  }

  override onExit(): void {
    // splice empties the list as it hands the parts out, so a later entry starts with a fresh one.
    for (const part of this.moving.splice(0)) removeTweens(part)
  }

  building(id: number): Button {
    return partOf<Button>(this, `btn_build_${id}`)!
  }

  /** Shows where the journey has led. */
  highlight(id: number): void {
    const building = this.building(id)
    // Ends a swelling still under way, so that two tweens don't pull at the same scale.
    removeTweens(building)
    tween(building).to({ scaleX: 1.2, scaleY: 1.2 }, 300).to({ scaleX: 1, scaleY: 1 }, 200)
  }
}
