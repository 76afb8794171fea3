/*
 * Shows the steps of one achievement as rows that move when their order changes. The view itself
 * only fetches and sorts the steps; AnimatedRowList places the rows, and the rows do the claiming.
 * Both sides share the ACHIEVEMENTS flag, and the order after a claim lives in AchievementModel
 * until the view closes.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { cache } from '../../../framework/data/cache'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { AchievementModel } from '../../models/tasks/achievementModel'
import { AnimatedRowList } from '../../ui/tasks/animatedRowList'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { ACHIEVEMENTS, AchievementDetailItemRenderer } from './achievementDetailItem'

/** All steps of one achievement. */
export class AchievementDetailView extends UIComponent {
  declare scr: Scroller
  declare grp: Group
  private rows: AnimatedRowList<AchievementModel> | null = null
  private aId = 0

  static show(aId: number): AchievementDetailView {
    return UIOpen.openBox(new AchievementDetailView(), aId)
  }

  constructor() {
    super()
    this.skinName = 'PanelAchiDetailSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(aId: number): void {
    this.aId = aId
    // The x of 313 equals the row's anchorOffsetX, and the height of 171 belongs to the row's skin
    // as well, so a change to the row has to be made here too. The flag must be the one that the
    // row passes to claimFlying().
    this.rows = new AnimatedRowList<AchievementModel>({
      scroller: this.scr,
      group: this.grp,
      row: AchievementDetailItemRenderer,
      height: 171,
      x: 313,
      top: 105,
      from: -313,
      flag: ACHIEVEMENTS,
    })
    // Claimed steps are put last through static state of AchievementModel, which outlives this
    // view. Without the reset the next opening would start with the order left by this one.
    this.disposeArr.push(
      this.rows,
      { dispose: () => AchievementModel.resetEndSort() },
      cache.onChange('Achieve.getList', this.refresh, this),
      cache.onCache('Achieve.getList', this.refresh, this),
    )
    this.on('module_unlock', this.refresh, this)
    // The first rows are drawn at once and do not wait for a change in the cache.
    this.refresh()
  }

  /**
   * Before onReady() has made the row list there is nothing to update, and the call does nothing.
   */
  private refresh(): void {
    this.rows?.update(AchievementModel.getTypeDetailList(this.aId).toSorted((a, b) => a.sort - b.sort))
  }
}
