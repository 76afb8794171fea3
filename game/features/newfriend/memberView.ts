/*
 * Draws the friend, enemy and blocked lists in one view, taking the tab from FriendTabState and
 * the people from the cache. Everything leads to redraw: a tab change through onUpDateTab, which
 * also asks for the scroller to be reset, and changes of the cached lists or of the tokens held,
 * which do not. Since a list other than the chosen one can wake it, redraw reads the tab anew each
 * time.
 */
import type { Group } from '../../../engine/ui/group'
import { cache, getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { PropModel } from '../../core/items/propModel'
import { setShownInLayout } from '../../core/view/layout'
import { MOST_FRIENDS } from '../../shared/friends'
import { PropId } from '../../shared/propIds'
import { KillRecordBox } from '../../ui/feuds/killRecordBox'
import { AddFriendBox } from '../../ui/people/addFriendBox'
import { type FriendRecord, sortFriendList } from '../../ui/people/friendRows'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { FriendApplyPanel } from './applyPanel'
import { NewFriendMemberRow } from './memberRow'
import { FriendTabState, lists } from './tabs'

/** Friends, enemies or blocked players: the list of the chosen tab, with the buttons that belong to it. */
export class NewFriendMemberView extends Component {
  declare list: List
  declare lbl_num: Label
  declare btn_add_friend: Button
  declare btn_apply: Button & { tip: RedPointView }
  declare btn_kill: Button
  declare gro_enemy_tip: Group
  declare lbl_free: Label
  declare grp_no_one: Group
  declare lbl_empty: Label

  constructor() {
    super()
    this.skinName = 'NewFriendMemberSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = NewFriendMemberRow
    this.tap(this.btn_add_friend, () => UIOpen.openBox(new AddFriendBox()))
    this.tap(this.btn_apply, () => UIOpen.openBox(new FriendApplyPanel()))
    this.tap(this.btn_kill, () => KillRecordBox.show())
    cache.onCache(lists.enemy.key, this.redraw, this, this.disposeArr)
    for (const name of ['friend', 'enemy', 'blacklist'] as const)
      cache.onChange(lists[name].key, this.redraw, this, this.disposeArr)
    // Nobody is followed without a token.
    this.disposeArr.push(PropModel.watchNum(PropId.zhuibuLing, this.redraw, this))
    this.btn_apply.tip.funName = '好友'
    this.onUpDateTab()
  }

  onUpDateTab(): void {
    // Without a skin there are no labels to fill; onReady calls this again later.
    if (this.isSetSkin) this.redraw(true)
  }

  /**
   * The cache and item listeners may hand over arguments of their own, so only a literal true
   * counts as a new tab.
   */
  private redraw(isNew?: unknown): void {
    const { curSelTab: tab } = FriendTabState
    // Another view stands there.
    if (tab === 'killer') return
    // A list that is not cached yet counts as empty.
    const people = sortFriendList(getCache<FriendRecord[]>(lists[tab].key, 'l', []))
    setListData(this.list, people, isNew === true ? { resetScrollerHV: true } : { donotReset: true })
    // With one friend and a limit of 100 this ends in 1/100. Enemies get the text too, but the
    // next line hides it.
    this.lbl_num.text = `${tr(`newfriend@num${tab}`)}${people.length}/${MOST_FRIENDS}`
    this.lbl_num.visible = tab !== 'enemy'
    // Set for both outcomes on every pass, as the view is kept when the tab changes; a button left
    // alone would carry over from the former tab.
    setShownInLayout(this.btn_apply, tab === 'friend')
    setShownInLayout(this.btn_kill, tab === 'enemy')
    this.gro_enemy_tip.visible = tab === 'enemy'
    this.lbl_free.visible = tab === 'blacklist' && people.length > 0
    this.grp_no_one.visible = !people.length
    this.lbl_empty.text = tr(`newfriend@no${tab}`)
  }
}
