/*
 * Searches players by name and lists them, with a row for each from which a friend request can be
 * sent. The box sends the typed name, and the answer replaces the data of the list; from there
 * each row works on its own entry. A request that went through is noted in that same entry, so the
 * button stays off when the entry is drawn again.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { TextInput } from '../../../framework/ui/widgets/textInput'
import type { AnswerTo } from '../../core/net/replies'
import { isReply, singly, socketRequest } from '../../core/net/requests'
import { isInFriendList, isSelf } from '../../core/player/players'
import { isBlacklisted } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import type { HeadView } from '../../core/view/heads'
import { setEnabled } from '../widgets/greyed'
import { encodeText } from '../widgets/inputCheck'
import { setListData } from '../widgets/listData'
import { tellSuccess } from '../widgets/tellSuccess'
import { type FriendRow, fillFriendRow } from './friendRows'
import { CommonLookBox } from './lookBox'

/** `req` 1: the player has asked him already. */
type Found = AnswerTo<'f.k'>['l'][number]

/** Finds players by their names, and asks them to be friends. */
export class AddFriendBox extends UIComponent {
  declare input: TextInput
  declare btn_find: Button
  declare list: List
  declare grp_no: Group

  constructor() {
    super()
    this.skinName = 'PanelFriendSkin'
    this.currentState = 'add'
  }

  override onReady(): void {
    this.list.itemRenderer = AddFriendRow
    // With nothing found yet, the empty list brings up `grp_no` until a search has results.
    this.show([])
    this.tap(
      this.btn_find,
      singly(() => this.find()),
    )
  }

  /**
   * The player's own name is turned down before anything is sent, with the same words as a name
   * that nobody bears. Blanks alone are trimmed to nothing and end here too.
   */
  private async find(): Promise<void> {
    const name = this.input.text.trim()
    if (name === getUserField('uNa')) tooltipTR('main@notExist')
    else if (!name) tooltipTR('main@chatTip1')
    else {
      const encoded = encodeText(name)
      if (!encoded) {
        tooltipTR('main@chatInvalid')
        return
      }
      const reply = await socketRequest('f.k', { name: encoded, encode: 1 })
      // The box may have been left while the answer was under way; then neither the tip nor the
      // list may follow.
      if (!isReply(reply) || !this.isEnter) return
      if (!reply.l.length) tooltipTR('main@notExist')
      this.show(reply.l)
    }
  }

  private show(found: Found[]): void {
    setListData(this.list, found, { resetScrollerHV: true })
    this.grp_no.visible = !found.length
  }
}

export class AddFriendRow extends Item implements FriendRow {
  declare img_on_off_line: FriendRow['img_on_off_line']
  declare lbl_time: Label
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare lbl_level: Label
  declare player: HeadView
  declare btn_add: Button

  override onReady(): void {
    this.currentState = 'add'
    this.tap('player', () => CommonLookBox.show(this.data, 'req', this.player))
    this.tap('btn_add', () => this.data && this.add(this.data))
  }

  /**
   * Sets the button both ways each time, since a row that showed an asked player can be given one
   * who was not asked.
   */
  override onDataUpdate(player: Found | null): void {
    if (!player) return
    fillFriendRow(this, player)
    const isAsked = player.req === 1
    setEnabled(this.btn_add, !isAsked)
    this.btn_add.label = tr(isAsked ? 'main@added' : 'main@add')
  }

  /**
   * Friends, blacklisted players and oneself are refused on the spot, without a request. The entry
   * changes only after a proper reply.
   */
  private async add(player: Found): Promise<void> {
    const { uId } = player
    if (isInFriendList(uId)) tooltipTR('main@isFriend')
    else if (isBlacklisted(uId)) tooltipTR('main@inBlack')
    else if (isSelf(uId)) tooltipTR('main@CanNotSelf')
    else if (isReply(await socketRequest('f.e', { fId: uId }))) {
      tellSuccess('main@friendReq')
      player.req = 1
      // The row can have got another player during the wait; drawing the old one now would show
      // the wrong person in it.
      if (this.data === player) this.onDataUpdate(player)
    }
  }
}
