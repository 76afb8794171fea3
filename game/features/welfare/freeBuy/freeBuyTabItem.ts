/*
 * Draws one tab of the pack list as a movie whose text slot carries the skin's own name group. The
 * movie is made in onReady and given up in onExit, while data updates set the name and the badge.
 * A change of selection plays one of its two animations.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import { Movie } from '../../../../framework/movie/movie'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { callLaterTwice } from '../../../core/view/delays'
import { FreeBuyRedHelper } from '../../../models/offers/freeBuyRed'
import type { FreeBuyRow } from '../../../shared/offers/freeBuy'
import { findPack } from './packs'

/** A board with a pack's name; it swings when it is chosen. */
export class FreeBuyTabItem extends Item {
  declare g_ani: Group
  declare g_yaobai: Group
  declare lbl_name: Label
  declare red: DisplayObject
  private board: MoviePlayer | null = null

  override onReady(): void {
    this.g_yaobai.touchEnabled = this.g_yaobai.touchChildren = false
    const board = Movie.create('lingyuangou_1_ske_json')
    this.board = board
    board.atLast = true
    // The group with the name now moves along with the board.
    board.setSlots([{ name: 'text', display: this.g_yaobai }])
    this.g_ani.addChild(board)
    board.play('1', 1)
  }

  override onExit(): void {
    // Frees the skin's group from the slot before the movie that holds it is disposed.
    this.board?.setSlots([{ name: 'text', display: null }])
    this.board?.dispose()
    this.board = null
  }

  override onDataUpdate(row: FreeBuyRow | null): void {
    if (!row) return
    this.lbl_name.text = findPack(row.id)?.name ?? ''
    this.red.visible = FreeBuyRedHelper.tabRed(row)
  }

  /**
   * Overriding a setter alone would leave the property without a getter, so both are declared.
   */
  override get selected(): boolean {
    return super.selected
  }
  override set selected(value: boolean) {
    // Compared before the base class takes the new value; afterwards the two would always be
    // equal.
    const isNew = value !== super.selected
    super.selected = value
    // The call is delayed, and the board may be null by then.
    if (isNew) callLaterTwice(() => this.board?.play(value ? '2' : '1', 1))
  }
}
