import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { setQualityColor } from '../../core/view/format'
import { FlyPropItem } from '../items/flyPropItem'

interface FilledExp {
  /** What fills the bar once. */
  full: number
  from: number
  /** How often it became full. */
  times: number
  rest: number
  /** What was won by that. */
  gained: { propId: number; num: number }
}

const fillMs = 500
/** Who has saved up for months sees the bar run faster, and not as often: the box can only be closed afterwards. */
const longestMs = 3000
const mostFills = 30

/** Experience that became things: the bar runs full as often as it did, then they rise. */
export abstract class FilledExpBox extends UIComponent {
  declare rect1: Image
  declare pro: ProgressBar & { lbl_type: Label }
  declare lbl_des: Label
  declare lbl_desc: Label
  declare img_icon: Image

  constructor() {
    super()
    this.skinName = 'ViewTianfuExpSkin'
  }

  override onExit(): void {
    removeTweens(this.pro)
  }

  protected fill({ full, from, times, rest, gained }: FilledExp, delay = 0): void {
    const { pro: bar, rect1, lbl_desc: thing } = this
    const row = getItemRow(gained.propId)
    thing.text = `${tr(row?.name ?? '')}x${gained.num}`
    setQualityColor(thing, row?.quality ?? 0)
    this.img_icon.source = getItemIcon(gained.propId)
    bar.maximum = full
    bar.value = from
    rect1.touchEnabled = false
    this.tap(rect1, () => UI.remove(this))
    const motion = tween(bar).wait(delay)
    const fills = Math.min(times, mostFills)
    const pace = Math.min(fillMs, longestMs / fills)
    for (let i = 0; i < fills; i++) motion.to({ value: full }, pace).set({ value: 0 })
    motion.to({ value: rest }, (fillMs * rest) / full).call(() => {
      FlyPropItem.show(gained)
      rect1.touchEnabled = true
    })
  }
}
