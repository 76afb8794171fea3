/*
 * Draws one way of getting an item and follows it when tapped. The entry pairs the way with the
 * item wanted; the way's row gives name and icon, and the state of the player decides which button
 * is seen. Both the go and the lock button run `go`, which opens DropListBox for drop ways and
 * hands the others to GetWayJump, then announces `close_getway`.
 */
import type { Image } from '../../../../engine/ui/image'
import { RedPointManager } from '../../../../framework/data/redPoint/redPointManager'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { GroupTaskModel } from '../../../models/quests/groupTaskModel'
import { SERIES_DONE } from '../../../shared/growth/sectSeries'
import { lockTouchBriefly } from '../../../ui/views/touchLock'
import type { MovieView } from '../../../ui/widgets/movieView'
import { CHANCE, GetWayJump, isWayOpen } from '../../../world/getWayJump'
import { DropListBox, isDropWay } from './dropListBox'

export interface WayEntry {
  way: number
  itemId: number
}

const lots = 12
const sectTask = 32

/** A way to more of an item. A locked one may be tried: it says itself what is missing. */
export class GetWayItem extends Item {
  declare lbl_name: Label
  declare img_icon: Image
  declare btn_goto: Button & { mv_1: MovieView }
  declare btn_lock: Button
  declare btn_finish: Button
  declare img_tip_1: Image

  override onReady(): void {
    this.tap('btn_goto', this.go, this)
    this.tap('btn_lock', this.go, this)
    this.tap('btn_finish', () => tooltipTR('main@groupTaskDone'))
  }

  override onDataUpdate(entry: WayEntry | null): void {
    if (!entry) return
    const { way } = entry
    const row = getConfig('getway_json', way)
    this.lbl_name.text = row?.name ?? ''
    this.img_icon.source = `icon_getway_${row?.icon}_png`
    const isOpen = isWayOpen(way)
    // Only the sect task can be done, and that once the current group task stands at SERIES_DONE.
    const isDone = way === sectTask && GroupTaskModel.getCurrent()?.index === SERIES_DONE
    // For a way other than CHANCE exactly one button shows: lock while closed, finish when open
    // and done, goto otherwise. CHANCE has neither lock nor goto, as there is nowhere to send the
    // player.
    this.btn_lock.visible = !isOpen && way !== CHANCE
    this.btn_goto.visible = isOpen && !isDone && way !== CHANCE
    this.btn_finish.visible = isOpen && isDone
    this.showLots(way === lots && isOpen && !!RedPointManager.getRule('武学商店')?.visible)
  }

  /** The lots have something for the player now. */
  private showLots(isReady: boolean): void {
    // Both states are written on each update, so a cell given another way loses the mark of the
    // former one.
    this.img_tip_1.visible = isReady
    const { mv_1 } = this.btn_goto
    mv_1.visible = isReady
    mv_1.file = isReady ? 'button_2_ske_json' : ''
  }

  private go(): void {
    const { way, itemId }: WayEntry = this.data
    lockTouchBriefly()
    if (isDropWay(way)) DropListBox.show(way, itemId)
    else GetWayJump(way, itemId)
    put('close_getway')
  }
}
