/*
 * Renders one row of the monthly reward list, with one award lifted out and shown large. On new
 * data the item first picks that featured award and sets up its picture and movies, then hands the
 * remaining awards to the base class, which fills the small list, sets the state and calls
 * updateView later. That later step relies on the featured award already being stored. The two
 * movies are kept from one row to the next and stop when a row has no featured award or the item
 * leaves.
 */
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIconRes } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { statusHtml } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { parseLabelHtml } from '../../../core/view/richText'
import type { ShownAward, TierRow } from '../../../shared/offers/rows/activity'
import { propItemClick } from '../../../ui/items/propItemClick'
import { playMovie } from '../../../ui/widgets/playMovie'
import { RechargeRewardItem } from '../tiers/rechargeRewardItem'
import { artQuality } from './stages'

const FEATURED = 2
/** Room for the other rewards, beside a featured one and alone. */
const [narrow, wide] = [260, 378]

export class RechargeMonthItem extends RechargeRewardItem {
  declare grp_special: Group
  declare img_icon: Image
  declare img_box: Image
  declare lbl_name: Label
  declare grp_ani_1_1: Group
  declare grp_ani_1: Group
  declare scr_1: Scroller
  declare img_bg: Image
  declare pro_data: ProgressBar
  declare lbl_count: Label
  protected readonly actName = 'rechargeMonth'
  protected override readonly route = 'ac.as'
  private featured: ShownAward | undefined
  /**
   * Empty means that no movie runs: showFeatured starts new ones only then, so every dispose has
   * to store its result here.
   */
  private movies: Disposable[] = []

  override onReady(): void {
    super.onReady()
    this.tap(this.grp_special, () => this.featured && propItemClick({ propId: this.featured.propId }))
  }

  override onExit(): void {
    this.movies = dispose(this.movies)
  }

  override onDataUpdate(row: TierRow | null): void {
    if (!row) return
    this.featured = row.awards.find(({ isSpecial }) => isSpecial === FEATURED)
    this.showFeatured()
    // A copy goes up, so the table row keeps all its awards. The filter compares by identity: if
    // two awards were marked 2, only the first is featured and the second stays in the list.
    super.onDataUpdate({ ...row, awards: row.awards.filter((award) => award !== this.featured) })
  }

  protected override updateView(progress: number): void {
    const goal = Number(this.row.value1)
    // Without a featured award the picture ends in 1. With one, a quality outside the drawn set,
    // or a missing item row, ends in 8.
    const quality = this.featured ? artQuality(getItemRow(this.featured.propId)?.quality) : 1
    setShownInLayout(this.grp_special, !!this.featured)
    this.img_bg.source = `box_rechangeactivity_leiyue_${quality}_png`
    if (this.currentState !== 'state1') return
    this.pro_data.maximum = goal
    this.pro_data.value = progress
    // Counts what is still to be paid: a goal of 30 with 12 paid gives 18.
    this.lbl_count.text = tr(this.row.desc, { num: statusHtml(goal - progress) })
    parseLabelHtml(this.lbl_count)
  }

  private showFeatured(): void {
    const row = this.featured && getItemRow(this.featured.propId)
    this.scr_1.width = row ? narrow : wide
    if (!row) {
      this.movies = dispose(this.movies)
      return
    }
    this.img_icon.source = getItemIconRes(row.icon)
    this.img_box.source = `box_rechangeactivity_leiyue_${artQuality(row.quality)}_1_png`
    this.lbl_name.text = row.name
    // A renderer gets new rows again and again; movies that already run are kept, or each update
    // would stack another pair in the groups.
    if (this.movies.length) return
    const endless = { playTimes: 0, pool: false }
    this.movies = [
      playMovie({ ...endless, movie: 'leiyue_box_1_ske_json', parent: this.grp_ani_1_1 }),
      playMovie({ ...endless, movie: 'leiyue_box_1_1_ske_json', parent: this.grp_ani_1 }),
    ]
  }
}
