/*
 * Lists the two cards and redraws them when their part of the player's record changes or a new day
 * begins. The state last drawn is kept as text and compared on each change of the record.
 */
import { cache } from '../../../../framework/data/cache'
import type { List } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { getUserField } from '../../../core/player/userField'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { type PrivilegeCard, PrivilegeCardItem } from './privilegeCardItem'

const cards: PrivilegeCard[] = [
  { id: 1, key: 'tq1', rechargeId: 2001, redName: '月卡领奖' },
  { id: 3, key: 'tq2', rechargeId: 2002, redName: '年卡领奖' },
]

/** The card of a month and that of a year. */
export class PrivilegeCardView extends LivePage {
  declare list_card: List
  private drawn = ''

  constructor() {
    super()
    this.skinName = 'RechangeTequanSkin'
  }

  override async onReady(): Promise<void> {
    this.list_card.itemRenderer = PrivilegeCardItem
    // The record changes several times a second in fights, the cards hardly ever.
    const follow = () => {
      if (this.state() !== this.drawn) this.refreshLater()
    }
    cache.onChange('User.getInfo', follow, this, this.disposeArr)
    this.on('next_day_change', this.refreshLater, this)
    // The items look up their daily award in this table, so the first drawing waits for it; the
    // page may have been left meanwhile.
    await checkRes('privilege_card_json')
    if (this.isEnter) this.refreshLater()
  }

  protected refresh(): void {
    this.drawn = this.state()
    setListData(this.list_card, cards)
  }

  /**
   * Text compares by content, so a record replaced by an equal one causes no redraw.
   */
  private state(): string {
    return JSON.stringify(cards.map(({ key }) => getUserField(key)))
  }
}
