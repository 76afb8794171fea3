/*
 * Shows pending friend requests and answers them, singly from a row or all together from the
 * panel. The panel draws from the cache and not from a reply directly: load stores the reply under
 * the key the panel listens to, and that redraws the list. A growing badge count triggers another
 * load. Room for friends is checked against the cached friend list before an acceptance is sent.
 */
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getBlock } from '../../core/net/getBlock'
import type { Block } from '../../core/net/replies'
import { isReply, keepBlock, singly, socketRequest } from '../../core/net/requests'
import { serverBadge } from '../../core/net/serverBadge'
import type { HeadView } from '../../core/view/heads'
import { Answer, MOST_FRIENDS } from '../../shared/friends'
import { type FriendRow, fillFriendRow } from '../../ui/people/friendRows'
import { CommonLookBox } from '../../ui/people/lookBox'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { setListData } from '../../ui/widgets/listData'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { lists } from './tabs'

type Applicant = Block<'Friend.getApply'>['l'][number]

const key = 'Friend.getApply'
const badges = 'RedDot.getInfo'
const applicants = () => getBlock(key)?.l ?? []
const friendCount = () => (getBlock(lists.friend.key)?.l ?? []).length
const waiting = () => serverBadge('friend.state')

/** Both lists change by themselves, with the answer or before it. */
const answer = (ac: number, faId = 0) => socketRequest('f.f', { ac, faId })

/** Who wants to be the player's friend. */
export class FriendApplyPanel extends UIComponent {
  declare list: List
  declare grp_no: Group
  declare btn_yes: Button
  declare btn_no: Button

  /**
   * Badge count at the last look. It starts with the value at construction, so that opening the
   * panel does not count as news on top of the first load.
   */
  private seen = waiting()

  constructor() {
    super()
    this.skinName = 'PanelFriendSkin'
    this.currentState = 'apply'
  }

  override onReady(): void {
    this.list.itemRenderer = FriendApplyRow
    this.tap(
      this.btn_yes,
      singly(async () => this.hasAny() && this.hasRoom() && (await answer(Answer.acceptAll))),
    )
    this.tap(
      this.btn_no,
      singly(async () => this.hasAny() && (await answer(Answer.refuseAll))),
    )
    cache.onCache(key, this.redraw, this, this.disposeArr)
    cache.onChange(key, this.redraw, this, this.disposeArr)
    cache.onChange(badges, this.follow, this, this.disposeArr)
    this.disposeArr.push(closeOnSwitchOff('friend', this))
    // Draws what the cache already holds, perhaps an older list, while the request is on its way.
    this.redraw()
    void load()
  }

  private follow(): void {
    const now = waiting()
    // A falling count needs no new list: from 2 to 1 nothing is asked, from 1 back to 2 it is. The
    // remembered count must follow downwards too, or that later rise would go unnoticed.
    if (now > this.seen) void load()
    this.seen = now
  }

  private redraw(): void {
    const people = applicants()
    setListData(this.list, people)
    this.grp_no.visible = !people.length
  }

  private hasAny(): boolean {
    const any = applicants().length > 0
    if (!any) tooltipTR('newfriend@noReq')
    return any
  }

  private hasRoom(): boolean {
    // All applicants must fit at once: with 99 friends and 2 applicants, 101 exceeds a limit of
    // 100 and nobody is accepted, though a row could still accept one.
    const fits = applicants().length + friendCount() <= MOST_FRIENDS
    if (!fits) tooltipTR('newfriend@numLimit')
    return fits
  }
}

async function load(): Promise<void> {
  const reply = await socketRequest('f.d')
  if (isReply(reply)) keepBlock(key, reply, 'f.d')
}

export class FriendApplyRow extends Item implements FriendRow {
  declare img_on_off_line: FriendRow['img_on_off_line']
  declare lbl_time: Label
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare lbl_level: Label
  declare player: HeadView
  declare btn_apply: Button
  declare btn_refuse: Button

  override onReady(): void {
    this.currentState = 'apply'
    this.tap('player', () => CommonLookBox.show(this.data, 'req', this.player))
    this.tap(this.btn_apply, () => this.data && accept(this.data))
    this.tap(this.btn_refuse, () => this.data && answer(Answer.refuse, this.data.faId))
  }

  override onDataUpdate(applicant: Applicant | null): void {
    if (applicant) fillFriendRow(this, applicant)
  }
}

async function accept({ faId }: Applicant): Promise<void> {
  // The limit applies to one more friend here, so 99 of 100 still passes.
  if (friendCount() >= MOST_FRIENDS) tooltipTR('newfriend@numLimit')
  else if (isReply(await answer(Answer.accept, faId))) tellSuccess('newfriend@addSuc')
}
