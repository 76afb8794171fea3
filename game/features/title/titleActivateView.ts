/*
 * Fills a box with a title's awards, its collected count and an icon for each needed piece. The
 * arguments of show reach onReady, which draws everything in one pass; if the light is wanted, it
 * hands the icon of the newest piece to lightUp. From there the rect stays untouchable until the
 * movie or a timer ends, whichever comes first.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import { statusHtml } from '../../core/view/format'
import { parseLabelHtml } from '../../core/view/richText'
import { TitleModel } from '../../models/title/titleModel'
import { PaperPropItem } from '../../ui/items/propItem'
import type { PropItemComp } from '../../ui/items/propItemComp'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setGrey } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { playMovie } from '../../ui/widgets/playMovie'

const light = 'chenghao_collect_light_ske_json'
/** The box can be closed by then, even when the light never came. */
const longestLight = 3000

/** How far a title's collection is, and what it brings; opens by itself when another piece was found. */
export class TitleActivateView extends UIComponent {
  declare rect: Image
  declare list_reward: List
  declare lbl_des: Label
  declare img_bg: Image

  static show(titleId: number, playLight = false): TitleActivateView {
    return UIOpen.openBox(new TitleActivateView(), titleId, playLight)
  }

  constructor() {
    super()
    this.skinName = 'ViewChenghaoCollectSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(titleId: number, playLight: boolean): void {
    const title = TitleModel.getById(titleId)
    // Set before the early return, so the rect is off for an unknown title too; only the end of a
    // light switches it on.
    this.rect.touchEnabled = false
    if (!title) return
    this.list_reward.itemRenderer = PaperPropItem
    setListData(this.list_reward, title.awards)
    const { name, need, needGot, has } = title
    const num = statusHtml(`(${needGot.length}/${need.length})`, !!has)
    this.lbl_des.text = tr('main@titleSuitDesc', { name, num })
    parseLabelHtml(this.lbl_des)
    this.img_bg.source = `img_chenghao_panel_${getItemRow(titleId)?.quality ?? 1}_png`
    // The last entry of needGot counts as the newest, so the order of that list matters. With
    // nothing collected this is undefined and no icon lights up.
    const newest = playLight ? needGot.at(-1) : undefined
    const iconAt = (at: number) => this[`cop_item_${at + 1}` as keyof this] as PropItemComp | undefined
    // Runs until the skin has no further cop_item field. If a title needs three pieces, a fourth
    // icon gets Number(undefined), which is NaN, so it is hidden and takes no room in the layout.
    for (let at = 0, icon = iconAt(at); icon; icon = iconAt(++at)) {
      const id = Number(need[at])
      icon.visible = icon.includeInLayout = !!id
      if (!id) continue
      icon.propId = id
      // The newest piece is passed as false, like one still to be found, until its light is over
      // and end passes true.
      setGrey(icon, needGot.includes(id) && id !== newest)
      if (id === newest) this.lightUp(icon)
    }
  }

  override onExit(): void {
    releaseFeatureRes('titleUnlock', [], [light])
  }

  private lightUp(icon: PropItemComp): void {
    this.tap(this.rect, () => UI.remove(this))
    // Can run twice, once from the movie and once from the timer. Both calls set the same values,
    // so the second changes nothing.
    const end = () => {
      setGrey(icon, true)
      this.rect.touchEnabled = true
    }
    const options = { movie: light, parent: icon, x: 66, y: 68, pool: false, onceAutoDispose: true }
    playMovie({ ...options, completeFunc: end, context: this })
    void this.delayFun(end, longestLight)
  }
}
