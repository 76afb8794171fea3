/*
 * Lists the wanted killers and lets the player go after them, next to the count of his own crimes
 * and a way to lower it. The killers are drawn once from the answer handed in, while his own count
 * is followed through `user_kill_change`. A row fills itself from its record and starts the
 * arrest.
 */
import type { Group } from '../../../engine/ui/group'
import { Component } from '../../../framework/ui/component'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { AnswerTo } from '../../core/net/replies'
import { getUserField } from '../../core/player/userField'
import { ChaseKind } from '../../shared/fight'
import { HuntRow } from '../../ui/feuds/huntRow'
import { fillKillerRow, type KillerRecord, sortKillers } from '../../ui/feuds/killerRow'
import { KillValueReduceBox } from '../../ui/feuds/killValueReduceBox'
import { ShopMainPanel } from '../../ui/shop/shopMainPanel'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { chaseTarget } from '../../world/router/chaseTarget'

/** Whom the constable looks for, with the player's own crimes. `i`: how many he has arrested. */
export class KillerListView extends Component {
  declare list: List
  declare lbl_num: Label
  declare lbl_shachuonum: Label
  declare btn_reduce: Button
  declare btn_shop: Button
  declare grp_no_one: Group

  /**
   * The view stays with this one answer; a newer list needs a new view, which the panel makes
   * whenever the tab is chosen.
   */
  constructor(private readonly wanted: Pick<AnswerTo<'by.c'>, 'l' | 'i'>) {
    super()
    this.skinName = 'FullRewardBarSkin'
  }

  override onReady(): void {
    const killers = sortKillers(this.wanted.l)
    this.list.itemRenderer = KillerListItem
    setListData(this.list, killers)
    this.lbl_num.text = String(this.wanted.i)
    this.grp_no_one.visible = !killers.length
    this.tap(this.btn_reduce, this.atone, this)
    this.tap(this.btn_shop, () => ShopMainPanel.show('rewardBar'))
    this.on('user_kill_change', this.showOwn, this)
    // The event tells of later changes, so the count at the opening is written here.
    this.showOwn()
  }

  private showOwn(): void {
    this.lbl_shachuonum.text = String(getUserField('kill'))
  }

  private atone(): void {
    // With a count of 0 there is nothing to atone for, and a tip takes the place of the box.
    if (getUserField('kill')) UIOpen.openBox(new KillValueReduceBox('police'))
    else tooltipTR('police@tip1')
  }
}

class KillerListItem extends HuntRow {
  override onReady(): void {
    this.tap(this.btn_catch, this.arrest, this)
  }

  override onDataUpdate(killer: KillerRecord | null): void {
    if (killer) fillKillerRow(this, killer, 'police')
  }

  private arrest(): void {
    // The record is read at the tap and not in `onReady`, because the row may have been given
    // another one since. Unlike the enemies' rows, this one makes no check of its own before the
    // chase.
    const { stage = '', uId, name } = this.data as KillerRecord
    void chaseTarget(stage, uId, ChaseKind.arrest, name)
  }
}
