/*
 * Draws the treasure list in two levels: a row for each grade, and in it a nested list of pieces.
 * A row shows its heading at once but fills its pieces only when its turn comes, counted from the
 * session value 'otherBooty_st', which PlayerPage sets before it fills the list. Tapping a piece
 * opens its detail, with the list of the same owner to go through.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { singleton } from '../../../../framework/runtime/singleton'
import { setTimeout } from '../../../../framework/runtime/timers'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { getBlock } from '../../../core/net/getBlock'
import { OpenModule } from '../../../core/openers/openModule'
import { getSessionValue } from '../../../core/session/sessionValues'
import { serverNow } from '../../../core/time/serverClock'
import { disposeNull } from '../../../core/view/delays'
import { ItemQuality, setPaperColor } from '../../../core/view/format'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import type { BookRecord } from '../../../shared/growth/holdings'
import { setListData } from '../../../ui/widgets/listData'
import { addMovieTo } from '../../../ui/widgets/movies'
import { type BootyGroup, PlayerInfoData } from '../playerInfoData'

/** Rows get their treasures one after the other, so many milliseconds apart. */
const pace = 200

/** The treasures of one grade. */
export class BootyGroupRow extends Item {
  declare lbl_group: Label
  declare lbl_num: Label
  declare list_book: List

  private waiting: Disposable | null = null

  override onDataUpdate(group: BootyGroup | null): void {
    // A row can be given another group while it still waits; the old timer would then put the
    // former group's pieces under the new heading.
    this.waiting = disposeNull(this.waiting)
    if (!group) return
    this.lbl_group.text = tr(`main@armGroup${group.key}`)
    this.lbl_num.text = `(${group.num})`
    this.list_book.itemRenderer = BootyPieceItem
    const show = () => setListData(this.list_book, group.data)
    // With a start of 10000, row 3 is due at 10600: at 10250 it waits 350 ms more, at 10700 the
    // result is -100 and it fills at once. Row 0 never waits, nor does a row that first appears
    // long after the page was opened.
    const left = getSessionValue<number>('otherBooty_st') + pace * this.itemIndex - serverNow(false)
    if (left <= 0) show()
    else this.waiting = setTimeout(show, null, left, this.disposeArr)
  }
}

class BootyPieceItem extends Item {
  declare quality: Image
  declare img: Image
  declare g_ani: Group
  declare lbl_name: Label

  private gleam: Disposable | null = null

  override onReady(): void {
    this.tap(this, this.open, this)
  }

  override onDataUpdate(piece: BookRecord | null): void {
    // The gleam of the piece shown before must go first, or a plainer piece in the same cell would
    // keep it.
    this.gleam = disposeNull(this.gleam)
    if (!piece) return
    // A piece without a table row is drawn with quality 0 and no name.
    const { quality = 0, name = '' } = getItemRow(piece.id) ?? {}
    this.quality.source = `box_bg_${quality}_png`
    this.img.source = getItemIcon(piece.id)
    this.lbl_name.text = name
    setPaperColor(this.lbl_name, quality)
    if (quality < ItemQuality.ORANGE) return
    const movie = addMovieTo('icon_2_ske_json', this.g_ani)
    movie.play('1', 0)
    // Kept here so that the next data can end it, and in disposeArr for the case that no further
    // data comes.
    this.gleam = movie
    this.disposeArr.push(movie)
  }

  /** What the mastery of the owner's weapon adds is shown with the treasure. */
  private open(): void {
    const { otherBooty, otherRoleData } = singleton(PlayerInfoData)
    // An empty list can stand for the own page, since another player without treasures has no
    // piece to tap.
    const isOther = otherBooty.length > 0
    // This is state on the class, shared by all models, so it is set anew at each tap and before
    // the model is created.
    ArmBookModel.omaster = isOther
      ? ArmDataManager.Instance.getArmMasterByLv(otherRoleData.arm ?? 0)
      : ArmBookModel.mmaster
    // The whole list goes along, including treasures of level 0 that the rows leave out.
    const sourceList = isOther ? otherBooty : (getBlock('Booty.getList')?.l ?? [])
    void OpenModule.openArm('detail', { model: ArmBookModel.create(this.data), sourceList })
  }
}
