/*
 * Shows the visible previews in a vertical scroller, scales the rows by their place and makes
 * throws end on stops that depend on the locks. A refresh loads the previews, stores the last
 * one's id for the rows, pads the layout and fills the list; it runs at the start, when the
 * previews change and when the scroller is resized. Scrolling itself only rescales the rows.
 */
import { Event } from '../../../engine/events/event'
import type { VerticalLayout } from '../../../engine/ui/layout'
import type { Scroller } from '../../../engine/ui/scroller'
import { throttle } from '../../../framework/runtime/functions'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../core/session/sessionValues'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import type { SystemPreviewModel } from '../../models/systemPreview'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { initScrollListVisible } from '../../ui/widgets/scrollCulling'
import { systemPreviewImgs, visiblePreviews } from './previews'
import { type Extent, extentOf, gap, positionOf, scaleOf, stopOf } from './scrolling'
import { CURRENT, SystemPreviewItem } from './systemPreviewItem'

/** What the main road has opened, and what it opens next. */
export class SystemPreviewListView extends UIComponent {
  declare scr: Scroller
  declare list: List

  private previews: SystemPreviewModel[] = []

  static show(): SystemPreviewListView {
    return UIOpen.openBox(new SystemPreviewListView())
  }

  constructor() {
    super()
    this.skinName = 'FullSystemPreviewSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { scr, list } = this
    list.itemRenderer = SystemPreviewItem
    this.refresh()
    this.snap()
    // However often the scroller reports a change, rescaling is held to about one run in 33 ms.
    const scale = throttle(() => this.scaleItems(), 1000 / 30, { immediate: true })
    this.on('system_preview_change', this.refresh, this)
    this.disposeArr.push(
      addDisposableListener(scr, Event.CHANGE, scale),
      addDisposableListener(scr, Event.RESIZE, () => this.refresh()),
      callLaterTwice(() => {
        // The view opens at the first locked entry. With none locked findIndex gives -1, and the
        // length stands in for it, one past the last index.
        const locked = this.previews.findIndex(({ isLock }) => isLock)
        list.scrollV = positionOf(locked < 0 ? this.previews.length : locked, this.extent)
        this.scaleItems()
      }),
    )
    initScrollListVisible(scr, list, this.disposeArr)
  }

  override onExit(): void {
    if (!isReleaseEnabled()) return
    // The names are handed over before the array is emptied in place, so that its other users keep
    // the same array.
    releaseFeatureRes('systemPreview', systemPreviewImgs)
    systemPreviewImgs.length = 0
  }

  private get extent(): Extent {
    return extentOf(this.scr.height, this.previews.length)
  }

  private refresh(): void {
    this.previews = visiblePreviews()
    // Stored before the list is filled, because the rows compare their id with it while they draw.
    // Without previews it becomes undefined.
    setSessionValue(CURRENT, this.previews.at(-1)?.c.id)
    const { margin } = this.extent
    Object.assign(this.list.layout as VerticalLayout, { gap, paddingTop: margin, paddingBottom: margin })
    setListData(this.list, this.previews)
    this.disposeArr.push(callLaterTwice(this.scaleItems, this))
  }

  /** Every throw passes here. */
  private snap(): void {
    // Replaces throwTo on this scroller's own motion and keeps the former one bound for the call
    // inside. It must run once for a scroller: a second run would wrap the wrapper and cut the
    // time to a ninth.
    const { v: motion } = this.scr.touchScroll
    const throwTo = motion.throwTo.bind(motion)
    // Fast at first, then slower: at half the time three quarters of the way are done.
    motion.ease = (t) => t * (2 - t)
    motion.throwTo = (target, ms) => {
      const isOpen = this.previews.map(({ isLock }) => !isLock)
      throwTo(stopOf(target, this.list.scrollV, isOpen, this.extent), ms / 3)
    }
  }

  private scaleItems(): void {
    for (const item of this.list.children as readonly SystemPreviewItem[]) {
      if (!item.grp) continue
      item.grp.scaleX = item.grp.scaleY = scaleOf(item.itemIndex, this.list.scrollV, this.scr.height)
    }
  }
}
