/*
 * Lists the members of one guild with their scores, on top of the panel that adds it. `fill`
 * remembers the guild and shows the list, closing merely hides the view, and so one instance
 * serves guild after guild. The message button works on the guild that was filled in last.
 */
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { formatBigNumber } from '../../core/util/bigNumber'
import { type RankItemView, setRankItemView } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { setForeignText } from '../../core/view/richText'
import type { DamageRank } from '../../shared/fight'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { setListData } from '../../ui/widgets/listData'

class GuildScoreDetailItem extends Item<RankItemView> {
  declare lbl_guildName: Label
  declare lbl_score: Label

  override onDataUpdate(row: DamageRank | null): void {
    // A cell without a row keeps its former texts.
    if (!row) return
    setForeignText(this.lbl_guildName, row.name)
    this.lbl_score.text = formatBigNumber(row.score)
    setRankItemView(this.view, row)
  }
}

/** What each member has done for a guild's place in the ranking. */
export class GuildScoreDetailView extends UIComponent {
  declare list_detail: List
  private guild: DamageRank | null = null

  constructor() {
    super()
    this.skinName = 'ViewCommonGuildJifenDetailSkin'
  }

  override onReady(): void {
    this.list_detail.itemRenderer = GuildScoreDetailItem
    this.tap('btn_close', () => setShownInLayout(this, false))
    this.tap('btn_message', () => this.openGuild())
  }

  fill(guild: DamageRank, members: readonly DamageRank[]): void {
    // Remembered at once, while the list has to wait for the skin: before that `list_detail` does
    // not exist.
    this.guild = guild
    this.runOnSkinLoad(() => {
      // Filled before it is shown, so that the members of the former guild do not appear again.
      setListData(this.list_detail, members)
      setShownInLayout(this, true)
    })
  }

  private openGuild(): void {
    const { guild } = this
    // Null until the first `fill`.
    if (!guild) return
    // A guild without `sId` is taken for one of the player's own server. One from elsewhere gets a
    // tooltip, and nothing is opened.
    if (guild.sId && guild.sId !== getUserField('sId')) {
      screens.tooltip(tr('main@crossGuildDetaiTip'))
      return
    }
    lockTouchBriefly()
    void OpenModule.openNewJinLan([guild.id, false, 'rank'])
  }
}
