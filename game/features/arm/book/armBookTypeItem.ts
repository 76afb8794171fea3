/*
 * Draws one grade of the book: a title with its count and a list of treasures. onDataUpdate()
 * hides the row and waits until its due time, then fill() sets the list and shows the row after a
 * deferred layout step. A tap on a treasure opens its details and, if it was new, reports it as
 * seen and has the book refreshed.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { sendIfConnected } from '../../../core/net/requests'
import { serverNow } from '../../../core/time/serverClock'
import { addItemTapListener, setDisposableTimeout } from '../../../core/util/disposables'
import { callLaterTwice, disposeNull } from '../../../core/view/delays'
import type { ArmBookModel } from '../../../models/arm/armBookModel'
import { PropItemSource } from '../../../ui/items/propItemData'
import { setListData } from '../../../ui/widgets/listData'
import { refreshCulling } from '../../../ui/widgets/scrollCulling'
import { ArmBookDetailPanel } from '../detail/armBookDetailPanel'
import { ArmBookListItem } from './armBookListItem'

export interface BookRow {
  type: number
  /** How many there are; the models are those that are listed. */
  all: number
  models: ArmBookModel[]
  /** When it is its turn to be built, by the server's clock. */
  due: number
}

const titleMargin = 95

/** The treasures of a grade. */
export class ArmBookTypeItem extends Item {
  declare root: Group
  declare img_bg: Image
  declare lbl_des: Label
  declare list_book: List
  /**
   * The step still to come, either the timer until due or the deferred part of fill(). There is
   * one at a time, so disposing of it stops whatever is pending.
   */
  private waiting: Disposable | null = null

  override onReady(): void {
    this.list_book.itemRenderer = ArmBookListItem
    this.disposeArr.push(addItemTapListener(this.list_book, ({ item }) => void openEntry(item)))
  }

  override onExit(): void {
    this.waiting = disposeNull(this.waiting)
  }

  override onDataUpdate(row: BookRow | null): void {
    // Cancels the step of the former row first; otherwise its timer could fill this item with the
    // old treasures.
    this.waiting = disposeNull(this.waiting)
    this.root.visible = false
    if (!row) {
      setListData(this.list_book, [])
      return
    }
    const active = row.models.filter((entry) => entry.isActive()).length
    // Active ones are counted among those listed, but set against the whole grade: 3 active of 5
    // listed in a grade of 12 reads (3/12).
    this.lbl_des.text = `${tr(`main@armGroup${row.type}`)}(${active}/${row.all})`
    // Rows fall due 50 apart, so the fourth waits about 150 after a refresh. A row drawn again
    // after its due time is filled at once.
    const wait = row.due - serverNow(false)
    if (wait > 0) this.waiting = setDisposableTimeout(() => this.fill(row), wait)
    else this.fill(row)
  }

  private fill({ models }: BookRow): void {
    setListData(this.list_book, models)
    // The background takes its width from the title, so it is measured in the deferred step, and
    // the row stays hidden until it fits.
    this.waiting = callLaterTwice(() => {
      this.img_bg.width = this.lbl_des.width + titleMargin
      this.root.visible = true
      if (this.parent) refreshCulling(this.parent)
    })
  }
}

async function openEntry(entry: ArmBookModel): Promise<void> {
  const { id, p } = entry
  // Read before the details open, so that a change of the entry during the wait doesn't decide
  // whether it is reported.
  const isNew = entry.isActive() && p?.isNew
  await ArmBookDetailPanel.show(entry.toBoxId() ?? id, PropItemSource.ARM_BOOK)
  if (!isNew) return
  await sendIfConnected('bt.b', { id })
  // Comes after the request has been awaited, so that the list is drawn again once the report has
  // been dealt with.
  put('refreshArmBookView')
}
