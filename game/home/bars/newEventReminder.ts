/*
 * Shows the announced events as a strip of icons and opens the matching panel or event on a tap.
 * Bus events, changes of the cached activity list and two function switches lead to refresh, which
 * collects the entries anew, fills the list and then settles visibility. Visibility also depends
 * on the profile bar, which is asked through the bus and which in turn announces its own changes
 * with event_reminder_visible.
 */
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { pull, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { funOpen } from '../../core/gates/funOpen'
import { UserInfoService } from '../../core/player/userInfoService'
import { registerGlobal } from '../../core/util/registerGlobal'
import { getSafeArea } from '../../core/util/safeArea'
import { TimedEventDelegate } from '../../models/timedEvents'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import { setListData } from '../../ui/widgets/listData'
import type { MovieView } from '../../ui/widgets/movieView'
import { announcedEvents, type EventEntry } from './announcedEvents'
import { openEvent } from './eventWays'
import { type ActivityTab, LoopActivityPanel } from './loopActivityPanel'

/** Icons that stand for several events lead to their list. */
const tabs: Record<string, ActivityTab | undefined> = { cross_event_group: 'sv', event_group: 'personal' }

/** The events of the day, as icons under the profile. They are there as long as the game. */
export class NewEventReminder extends FullScreenComponent {
  /** Below the safe area. */
  static readonly yNum = 80

  declare list_event: List

  constructor() {
    super()
    this.touchEnabled = false
    this.name = 'NewEventReminder'
    this.skinName = 'ViewNewEventSkin'
  }

  override onResize(): void {
    super.onResize()
    // yNum is measured before scaling: with a safe area of 40 and a scale of 0.5 the strip begins
    // at 40 + 80 * 0.5 = 80.
    this.top = getSafeArea().top + NewEventReminder.yNum * this.scaleX
    this.right = 0
  }

  override onReady(): void {
    this.list_event.itemRenderer = NewEventItem
    this.on('event_reminder_visible', this.onVisible, this)
    for (const event of ['event_open_change', 'event_info_change', 'Activity_Over'])
      this.on(event, this.refresh, this)
    cache.onCache('Activity.getList', this.refresh, this, this.disposeArr)
    cache.onChange('Activity.getList', this.refresh, this, this.disposeArr)
    for (const name of ['rankActivity', 'crossRankActivity'])
      this.disposeArr.push(funOpen.watch(name, () => this.refresh()))
  }

  /**
   * Safe to call repeatedly, since it derives everything from the current delegates. The list must
   * be filled before onVisible, which reads its length.
   */
  refresh(): void {
    const entries = announcedEvents(
      TimedEventDelegate.types.map((type) => TimedEventDelegate.getDelegate(type)!),
    )
    // Shared with the rest of the game through the user service; it is true as soon as one entry
    // stands for several events.
    singleton(UserInfoService).isOpenCross = entries.some(({ isOfMany }) => isOfMany)
    setListData(this.list_event, entries)
    this.onVisible()
  }

  onVisible(): void {
    const isEmpty = !this.list_event.dataProvider?.length
    // An empty strip stays hidden without asking. Otherwise ProfileView.isUserVisible gives the
    // answer, so the strip hides together with the player's head.
    this.visible = !isEmpty && pull('GET_PROFILE_VIEW_VIS', true)
    put('repos_activity', this.visible)
  }
}

class NewEventItem extends Item {
  declare img_event: Image
  declare mv_1: MovieView
  declare tip: RedPointView
  declare icon_tip_cross: Image

  override onReady(): void {
    this.tap(this.img_event, () => {
      // The entry is read at the time of the tap, because a row can be given other data after it
      // became ready.
      const { type } = this.data as EventEntry
      const tab = tabs[type]
      if (tab) LoopActivityPanel.show(tab)
      else openEvent(type)
    })
  }

  override onDataUpdate(entry: EventEntry | null): void {
    if (!entry) return
    if (entry.redFun) this.tip.funName = entry.redFun
    this.img_event.source = entry.icon
    this.icon_tip_cross.visible = !!entry.isCross
    this.mv_1.visible = entry.isInAct
    if (entry.isInAct) {
      this.mv_1.file = 'group_act_1_ske_json'
      // The animation is paused again for entries that are not in their active time, as hiding it
      // alone is not the same as stopping it.
      this.mv_1.resume()
    } else this.mv_1.pause()
  }
}

registerGlobal('NewEventReminder', NewEventReminder)
