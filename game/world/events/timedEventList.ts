/*
 * Shows the scheduled events that are running as a list of icons in a box. `show` loads the
 * background and opens the box, which then fills itself from the kept schedule and does so again
 * on each `event_open_change`. `eventsOnPanel` turns schedule entries into delegates, and these
 * are the data of the list's items. An empty result closes the box.
 */
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { OpenModule } from '../../core/openers/openModule'
import { whileInSession } from '../../core/session/onSessionEnd'
import { preloadRes } from '../../core/view/loading'
import { TimedEventDelegate } from '../../models/timedEvents'
import type { ActivityRecord } from '../../shared/userRecord'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { type EventSchedule, getEventInfo, ScheduledEventType } from './eventSchedule'

const background = 'box_token_1_jpg'

/** The events of the schedule that go on now and want to be listed. */
export function eventsOnPanel(schedule: EventSchedule): TimedEventDelegate[] {
  // Entries without a delegate are passed over. The others get their record first and are then
  // asked whether they are open, so the answer can rest on the current round.
  return Object.entries(schedule).flatMap(([type, record]) => {
    const delegate = TimedEventDelegate.getDelegate(type)
    if (!delegate) return []
    delegate.activityInfo = record as ActivityRecord
    return delegate.isOpen() && delegate.isShowOnPanel() ? [delegate] : []
  })
}

/** What goes on in the world, as a sect's youngest tells it. It closes when there is nothing to tell. */
export class TimedEventList extends UIComponent {
  declare list_activity: List

  static async show(): Promise<void> {
    await whileInSession(preloadRes(background))
    UIOpen.openBox(new TimedEventList())
  }

  constructor() {
    super()
    this.name = 'TimedEventList'
    this.skinName = 'FullCommonActivitySkin'
  }

  override onReady(): void {
    this.list_activity.itemRenderer = TimedEventItem
    this.on('event_open_change', this.refresh, this)
    this.tap('rect', () => UI.remove(this))
    void this.refresh()
  }

  override onExit(): void {
    releaseFeatureRes('', [background])
    super.onExit()
  }

  private async refresh(): Promise<void> {
    // A refused or failed request counts as an empty schedule, and so closes the box instead of
    // leaving it blank.
    const events = eventsOnPanel(await getEventInfo().catch(() => ({})))
    // The box may have been closed during the wait; its list must not be touched then.
    if (!this.isEnter) return
    if (events.length) setListData(this.list_activity, events)
    else UI.remove(this)
  }
}

class TimedEventItem extends Item {
  declare img_icon: Image

  override onReady(): void {
    this.tap(this, () => {
      // Read at the tap, not when the item is made, since the item's data can change. Types other
      // than `visitCapital` do nothing here.
      const { type } = this.data as TimedEventDelegate
      if (type === ScheduledEventType.visitCapital) void OpenModule.openVisitCapital('begin')
    })
  }

  override onDataUpdate(event: TimedEventDelegate | null): void {
    if (event) this.img_icon.source = event.iconUrl
  }
}
