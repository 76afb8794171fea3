/*
 * Lists the events of one tab, either those across servers or those of the own server, and keeps
 * the list in step with the activity records. The panel filters the catalogue by tab once, then by
 * time on every rebuild, which changed records and ended award periods set off. Its rows look the
 * record up again by the event's name, show its servers, kind and remaining time, and redraw
 * themselves when their countdown completes. A tap on a row either toggles the server tip or opens
 * the event.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../core/activity/activityManager'
import { type EventRow, events } from '../../core/activity/eventCatalogue'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import type { RoundOf } from '../../core/net/replies'
import { OpenModule } from '../../core/openers/openModule'
import { isGmMode } from '../../core/session/accountFlags'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { disposeNull } from '../../core/view/delays'
import { isDescendantOf, setShownInLayout } from '../../core/view/layout'
import { PropId } from '../../shared/propIds'
import type { TombForm } from '../../shared/tomb'
import type { ActivityRecord } from '../../shared/userRecord'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { getServerListText } from '../../world/events/serverListText'

/** Events of several servers, or of the own one. */
export type ActivityTab = 'sv' | 'personal'

/** What is won more of than elsewhere. */
const kinds: readonly number[] = [PropId.bc, PropId.ArmIntensify, PropId.qianghuashi]

/**
 * An event stays listed after its end while awards can still be fetched. With start 100, end 200
 * and awardEnd 250 it is listed up to 249, and with fromStart only from 100 on; without awardEnd
 * it goes at 200.
 */
function isListed({ activity, fromStart }: EventRow): boolean {
  const record = ActivityManager.getActivity(activity)
  const now = serverNow()
  return !!record && now < (record.awardEnd ?? record.end) && !(fromStart && now < record.start)
}

const serversOf = (name: string) => ActivityManager.getActivity(name)?.servers ?? []

/** The large events that are open or about to be, each with its time and the way to it. */
export class LoopActivityPanel extends UIComponent {
  static show(tab: ActivityTab): LoopActivityPanel {
    return UIOpen.openBox(new LoopActivityPanel(), tab)
  }

  declare list_activity: List
  declare img_activity: Image

  constructor() {
    super()
    this.name = 'LoopActivityPanel'
    this.skinName = 'FullCommonActivity2Skin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(tab: ActivityTab = 'personal'): void {
    this.img_activity.source = `title_rushtop_${tab === 'personal' ? 7 : 8}_png`
    this.list_activity.itemRenderer = LoopActivityItem
    // The tab is fixed for the life of the panel, so this part of the filter runs once; isListed
    // depends on the clock and runs again in each rebuild.
    const shown = events.filter(({ isCross }) => isCross === (tab === 'sv'))
    const rebuild = () => setListData(this.list_activity, shown.filter(isListed))
    const names = events.map(({ activity }) => activity)
    // Both subscriptions are tied to disposeArr. They cover the whole catalogue, not just this
    // tab, so a rebuild may also come from an event that is not shown here.
    ActivityManager.onActivityModify(names, ['open'], rebuild, this, this.disposeArr)
    ActivityManager.onActivityTimer(names, ['awardEnd'], rebuild, this, this.disposeArr)
    rebuild()
    this.tap('btn_close', () => UI.remove(this))
  }
}

class LoopActivityItem extends Item {
  declare img_bg: Image
  declare tip: RedPointView
  declare icon_kuafu: Image
  declare img_type: Image
  declare g_server: Group
  declare lbl_server: Label
  declare btn_server: DisplayObject
  declare grp_tips_server: Group
  declare lbl_server_des: Label
  declare g_other: Group
  declare lbl_time: Label
  declare g_over: Group
  /**
   * Held apart from disposeArr because it is replaced with every data update; at most one runs per
   * row.
   */
  private countdown: Disposable | null = null

  override onReady(): void {
    this.disposeArr.push(addDisposableListener(this, TouchEvent.TAP, this.onTapHandler, this))
  }

  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
  }

  override onDataUpdate(event: EventRow | null): void {
    // The old countdown goes before the early return below, since otherwise it would keep writing
    // the time of an earlier event into a row that is now empty.
    this.countdown = disposeNull(this.countdown)
    const record = event && ActivityManager.getActivity(event.activity)
    // Everything optional is hidden first, and the steps below show only what applies, so nothing
    // remains from the data the row held before.
    for (const part of [this.icon_kuafu, this.img_type, this.g_other, this.g_over]) part.visible = false
    this.g_server.visible = this.grp_tips_server.visible = false
    if (!event || !record) return
    const { activity, icon, picture = icon.toLowerCase(), isCross, red } = event
    this.img_bg.source = `img_loopactivity_${picture}_png`
    this.tip.funName = red
    if (isCross && record.servers) this.showServers(serversOf(activity))
    const { mapType = 0 } = record as Partial<RoundOf<TombForm>>
    // The position in kinds picks the picture: the first kind gives number 1, the third number 3.
    // A value that is not in the list gives -1 and leaves the sign hidden.
    const kind = kinds.indexOf(mapType)
    this.img_type.visible = kind >= 0
    if (kind >= 0) this.img_type.source = `tip_loopactivity_kuafu_${kind + 1}_png`
    this.showTime(record)
  }

  private showServers(servers: number[]): void {
    const { str, isAll } = getServerListText(servers, 1)
    this.lbl_server.text = str
    // When the text already stands for all servers, the button for the longer list is taken out of
    // the layout.
    setShownInLayout(this.btn_server as Group, !isAll)
    this.g_server.visible = this.icon_kuafu.visible = true
  }

  private showTime({ start, end }: ActivityRecord): void {
    const now = serverNow()
    this.g_over.visible = now >= end
    this.g_other.visible = now < end
    if (now >= end) return
    const isAwaited = now < start
    // With start 100 and end 200, a row drawn at 50 counts down to 100 and one drawn at 150 counts
    // down to 200. From 200 on the method has returned above, with the closing sign shown and no
    // countdown.
    this.countdown = new Countdown({
      component: this.lbl_time,
      endTime: isAwaited ? start : end,
      trKey: isAwaited ? 'main@eventing3' : 'main@eventing2',
      isAct: true,
      // Drawing the whole row again moves it to its next state, from awaited to running or from
      // running to over.
      complete: () => this.onDataUpdate(this.data),
    })
  }

  private onTapHandler({ target }: TouchEvent): void {
    const { grp_tips_server: tip } = this
    const event = this.data as EventRow
    const { activity, key, freeIn } = event
    // One listener serves the whole row, so the target decides: a tap on the server button or
    // anything inside it must not open the event as well.
    if (isDescendantOf(target as DisplayObject, this.btn_server as Group)) {
      tip.visible = !tip.visible
      if (tip.visible) this.lbl_server_des.text = getServerListText(serversOf(activity), 2).str
      return
    }
    tip.visible = false
    // The unlock check is skipped for events without a key, for those free in the list and for
    // game masters.
    const isFree = !key || freeIn?.includes('list') || isGmMode()
    if (isFree || FunUnlockManager.i.isOpen(key, true)) event.open(OpenModule)
  }
}
