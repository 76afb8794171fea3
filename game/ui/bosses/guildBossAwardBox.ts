import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { escapeMarkup, setHtmlText } from '../../core/view/richText'
import type { GuildKill } from '../../models/bosses/guildKills'
import type { SpecialAward } from '../../shared/tables'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { setListData } from '../widgets/listData'
import { DailyBossPropItem } from './bossAwards'

/** What only the owner of the boss finds comes first, and says so. */
export const awardsOf = ({ po = [], pa = [] }: GuildKill): SpecialAward[] => [
  ...po.map(({ propId, num }) => ({ propId, num, special: 1 as const })),
  ...pa,
]

/** What the player has found in the chest of his guild for one of its bosses. */
export class GuildBossAwardBox extends UIComponent {
  declare lbl_desc: Label
  declare list_2: List

  constructor(
    private readonly kill: GuildKill,
    private readonly title: string,
  ) {
    super()
    this.name = 'GuildBossAwardBox'
    this.skinName = 'PanelGuildDailybossBoxawardSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    const { kill, title } = this
    setHtmlText(this.lbl_desc, tr('main@guildRewardDesc2', { player: escapeMarkup(kill.first), boss: title }))
    this.list_2.itemRenderer = DailyBossPropItem
    setListData(this.list_2, awardsOf(kill))
  }
}
