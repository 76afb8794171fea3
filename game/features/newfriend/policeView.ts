/*
 * Shows the killers who can be arrested, beside the player's own kill value and a way to lower it.
 * The list and its number are read from the cache when onUpDateTab runs; nothing here listens for
 * later changes of that list. The player's own value is also refreshed by its event between those
 * calls. The catch button of a row starts a chase on the killer's stage.
 */
import type { Group } from '../../../engine/ui/group'
import { getCache } from '../../../framework/data/cache'
import { Component } from '../../../framework/ui/component'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getUserField } from '../../core/player/userField'
import { ChaseKind } from '../../shared/fight'
import { HuntRow } from '../../ui/feuds/huntRow'
import { fillKillerRow, type KillerRecord, sortKillers } from '../../ui/feuds/killerRow'
import { KillValueReduceBox } from '../../ui/feuds/killValueReduceBox'
import { CommonLookBox } from '../../ui/people/lookBox'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { chaseTarget } from '../../world/router/chaseTarget'
import { lists } from './tabs'

/** Whom the player may arrest, how many he has, and what others could arrest him for. */
export class NewFriendPoliceView extends Component {
  declare list: List
  declare lbl_num: Label
  declare lbl_shachuonum: Label
  declare btn_reduce: Button
  declare grp_no_one: Group

  constructor() {
    super()
    this.skinName = 'NewFriendPoliceSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = NewFriendPoliceRow
    this.tap(this.btn_reduce, this.atone, this)
    this.on('user_kill_change', this.showOwn, this)
    this.onUpDateTab()
  }

  onUpDateTab(): void {
    // Without a skin there are no labels yet; onReady makes up for the skipped call.
    if (!this.isSetSkin) return
    const killers = sortKillers(getCache<KillerRecord[]>(lists.killer.key, 'l', []))
    // This number comes beside the list in the same cached answer and is not its length: one
    // killer can stand under a 2.
    this.lbl_num.text = String(getCache(lists.killer.key, 'i', 0))
    this.showOwn()
    setListData(this.list, killers, { resetScrollerHV: true })
    this.grp_no_one.visible = !killers.length
  }

  private showOwn(): void {
    this.lbl_shachuonum.text = String(getUserField('kill'))
  }

  private atone(): void {
    // With a kill value of 0 there is nothing to lower, so a tip replaces the box.
    if (getUserField('kill')) UIOpen.openBox(new KillValueReduceBox('newfriend'))
    else tooltipTR('newfriend@tip1')
  }
}

class NewFriendPoliceRow extends HuntRow {
  override onReady(): void {
    this.tap('player', () => CommonLookBox.show(this.data, 'killer', this.player))
    this.tap(this.btn_catch, () => this.data && arrest(this.data))
  }

  override onDataUpdate(killer: KillerRecord | null): void {
    if (killer) fillKillerRow(this, killer, 'newfriend')
  }
}

const arrest = ({ stage = '', uId, name }: KillerRecord) =>
  void chaseTarget(stage, uId, ChaseKind.arrest, name)
