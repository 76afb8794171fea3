/*
 * Shows a finished set of gains in a box with the common reward skin. The constructor takes the
 * gains, a subclass says through `cell` how one is drawn, and `onReady` puts both into the list. A
 * tap on `rect1` closes it.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { playSound } from '../../core/audio/sounds'
import type { PropItem } from '../items/propItem'
import { setListData } from '../widgets/listData'
import { playMovie } from '../widgets/playMovie'

const columns = 4
/** Three rows need the whole height. */
const many = 9
const fullHeight = 667

/** What came of several errands at once: all of it lies there from the start, and nothing flies away. */
export abstract class GainsBox<Gain extends object> extends UIComponent {
  declare rect1: Image
  declare contentNode: Group
  declare img_title: Image
  declare grp: Group
  declare list: List

  constructor(private readonly gains: readonly Gain[]) {
    super()
    this.skinName = 'CommonGetSkin'
  }

  /**
   * Read in `onReady`, not in the constructor: a subclass's fields are not set yet while this
   * constructor runs.
   */
  protected abstract readonly cell: { renderer: new () => PropItem; skin: string }

  override onReady(): void {
    const { list, contentNode, cell } = this
    this.tap(this.rect1, () => UI.remove(this))
    // Nine gains in four columns make three rows; eight still fit into two and keep the skin's
    // height.
    if (this.gains.length >= many) this.grp.height = fullHeight
    playSound('normal_price_mp3')
    const [x, y] = [this.width / 2, this.img_title.y + 60]
    playMovie({ movie: 'effect_common_ske_json', parent: contentNode, x, y, pool: false, context: this })
    list.itemRenderer = cell.renderer
    list.itemRendererSkinName = cell.skin
    setListData(list, [...this.gains], { maxNum: columns })
  }
}
