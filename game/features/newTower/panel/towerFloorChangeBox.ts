import type { UIElement } from '../../../../engine/ui/uiElement'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { MovieView } from '../../../ui/widgets/movieView'
import { storeyName } from '../towerModel'

const movie = 'tower_bg_change_ske_json'
/** Milliseconds until the mist is thick, and until it clears. */
const [CLOSED, THERE] = [400, 570]

/** The way up: mist hides the storey that is done, and the next one comes out of it. */
export class TowerFloorChangeBox extends UIComponent {
  declare rect: UIElement
  declare lbl_floor: Label
  declare mv: MovieView
  declare mv_1: MovieView

  constructor(private readonly storey: number) {
    super()
    this.skinName = 'FullFloorChangeSkin'
  }

  override onReady(): void {
    this.tap(this.rect, () => UI.remove(this))
    this.lbl_floor.text = this.storey > 1 ? storeyName(this.storey - 1) : ''
    this.mv.changeMv(movie, '1', 1)
    void this.delayFun(() => {
      this.mv.visible = false
      this.mv_1.changeMv(movie, '2', 1)
    }, CLOSED)
    void this.delayFun(() => {
      this.lbl_floor.text = storeyName(this.storey)
    }, THERE)
  }
}
