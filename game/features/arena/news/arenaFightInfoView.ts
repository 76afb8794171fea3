/*
 * Shows one line of arena news while folded and, once opened, the full list with the best run
 * above it. Changes of the cached news or of the arena info lead to update, which serves whichever
 * of the two states is on. The full list is fetched on demand, so its result is used only if the
 * view is still there and still open. The line with the best run scrolls through a chain of timer,
 * tween and timer, which stopMoving can break at any point.
 */
import { type Tween, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { registerGlobal } from '../../../core/util/registerGlobal'
import { disposeNull } from '../../../core/view/delays'
import { setHtmlText } from '../../../core/view/richText'
import type { ArenaNews } from '../../../shared/arena'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { setListData } from '../../../ui/widgets/listData'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import { getArenaAreaCache, getArenaInfo, onArenaInfoChange } from '../state'
import { ArenaFightRecordItem } from './arenaFightRecordItem'
import { bestRun, getArenaAreaLogs, newestFirst, newsKey, newsText, runText } from './arenaLogs'

const WAIT = { before: 2000, after: 1000 }
/**
 * Time grows with the distance, so the speed is the same for each text: 150 pixels take 1500 ms.
 */
const MS_PER_PIXEL = 10
const BOB = { offsetY: 10, duration: 500 }

/** The latest news of the arena in one line; opened, all of them under the best run of victories. */
export class ArenaFightInfoView extends Component {
  declare btn_mask: Group
  declare img_arrow: Image
  declare lbl_info: Label
  declare grp_special: Group
  declare grp_label: Group
  declare lbl_info2: Label
  declare list: List
  private isOpen = false
  private best = ''
  private bob: Disposable | null = null
  /**
   * Holds the wait before the motion or the one after it; the two never run together, so one field
   * is enough to cancel either.
   */
  private timer: Disposable | null = null
  private motion: Tween | null = null

  override onReady(): void {
    this.tap(this.btn_mask, this.toggle, this)
    this.list.itemRenderer = ArenaFightRecordItem
    this.currentState = 'state_up'
    // newsKey is read once here, so the listener stays with the mode that is set at this moment.
    this.disposeArr.push(
      cache.onChange(newsKey(), this.update, this),
      onArenaInfoChange(() => this.update()),
    )
    this.bob = floatBob(this.img_arrow, BOB)
    this.update()
  }

  override onExit(): void {
    super.onExit()
    for (const feature of ['arena', 'arenaBottom']) releaseFeatureRes(feature)
    this.bob = disposeNull(this.bob)
    this.stopMoving()
  }

  private toggle(): void {
    this.stopMoving()
    this.isOpen = !this.isOpen
    this.currentState = this.isOpen ? 'state_down' : 'state_up'
    this.img_arrow.source = `arrow_book_${this.isOpen ? 'down' : 'up'}_png`
    // Folding has stopped the motion, so opening has to start it again even if the text is the
    // same.
    if (this.isOpen) void this.showAll(true)
    else this.update()
  }

  private update(): void {
    if (this.isOpen) {
      void this.showAll()
      return
    }
    const [first] = getArenaInfo()?.firstLog ?? []
    const known = getArenaAreaCache()
    // The cached list runs from oldest to newest, so its last entry is the latest. Until it is
    // loaded, the first entry of the arena info stands in. A loaded but empty list shows the text
    // for none.
    const latest = known ? known.l.at(-1) : first
    setHtmlText(this.lbl_info, latest ? newsText(latest) : tr('main@none'))
  }

  private async showAll(isNew = false): Promise<void> {
    const news = await getArenaAreaLogs()
    // The view may have been left or folded during the wait.
    if (!news || !this.isEnter || !this.isOpen) return
    setListData(this.list, newestFirst(news))
    this.showBest(bestRun(news), isNew)
  }

  /** Goes on where it is, unless somebody has done better. */
  private showBest(run: ArenaNews | undefined, isNew: boolean): void {
    const text = run ? runText(run) : tr('main@none')
    // An update with the same text returns here, so that the scrolling does not jump back to its
    // start.
    if (text === this.best && !isNew) return
    this.best = text
    setHtmlText(this.lbl_info2, text)
    this.move()
  }

  /** What is too long for its place passes by, again and again. */
  private move(): void {
    this.stopMoving()
    // A stopped tween leaves the label wherever it was, so each round starts from 0.
    this.lbl_info2.x = 0
    this.timer = setTimeout(
      () => {
        // A text 300 wide in a place of 200 is 100 beyond: it moves to x = -100 in 1000 ms. A text
        // that fits stays still, and no further timer is set.
        const beyond = this.lbl_info2.width - this.grp_label.width
        if (beyond <= 0) return
        this.motion = tween(this.lbl_info2)
          .to({ x: -beyond }, beyond * MS_PER_PIXEL)
          .call(() => {
            // After the pause move begins anew, which puts the label back at 0 and waits again.
            this.timer = setTimeout(this.move, this, WAIT.after)
          })
      },
      null,
      WAIT.before,
    )
  }

  private stopMoving(): void {
    this.timer = disposeNull(this.timer)
    this.motion?.stop()
    this.motion = null
  }
}
registerGlobal('ArenaFightInfoView', ArenaFightInfoView)
