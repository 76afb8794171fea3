/*
 * Lists one entry per achievement in a full-size view and opens the steps of the one that is
 * tapped. The rows come from AchievementModel and are rebuilt when the cached achievements change
 * or the feature's switch is reported. The same refresh closes the view when the switch is off, so
 * there is one place that decides between showing and leaving.
 */
import { ItemTapEvent } from '../../../engine/ui/lists'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { funOpen } from '../../core/gates/funOpen'
import { addDisposableListener } from '../../core/util/disposables'
import { AchievementModel } from '../../models/tasks/achievementModel'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { AchievementDetailView } from './achievementDetailView'
import { AchievementGroupItem } from './achievementGroupItem'

/** All achievements, each at the step where the player is. */
export class Achievement2View extends UIComponent {
  declare list: List

  static show(): Achievement2View {
    return UIOpen.openBox(new Achievement2View())
  }

  constructor() {
    super()
    this.skinName = 'FullAchiMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // Set before the subscriptions, since the list is first filled through one of them: onReady()
    // itself never calls refresh().
    this.list.itemRenderer = AchievementGroupItem
    // The tapped item is the model itself, and only its aId goes on; the detail view fetches the
    // steps on its own.
    const open = ({ item }: ItemTapEvent) => AchievementDetailView.show((item as AchievementModel).aId)
    this.disposeArr.push(
      addDisposableListener(this.list, ItemTapEvent.ITEM_TAP, open),
      cache.onChange('Achieve.getList', this.refresh, this),
      cache.onCache('Achieve.getList', this.refresh, this),
      funOpen.watch('achievement', () => this.refresh()),
    )
  }

  override onExit(): void {
    releaseFeatureRes('achievement', ['bg_achi_1_jpg'])
  }

  /**
   * toSorted() gives a new array, so the order within the model's own list is not touched. A
   * closed feature removes the view instead of leaving an old list on screen.
   */
  private refresh(): void {
    if (funOpen.isOpen('achievement'))
      setListData(
        this.list,
        AchievementModel.getTypeList().toSorted((a, b) => a.sort - b.sort),
        { donotReset: true },
      )
    else UI.remove(this)
  }
}
