import { getGuildBossTitle } from '../../../models/bosses/guildBossList'
import { getGuildBossPersonalLeft, getUnclaimedGuildBossAwards } from '../../../models/bosses/guildKills'
import { BossChestBox } from '../../../ui/bosses/bossChestBox'

/** The chest of the guild: what its bosses have left for each member. */
export class GuildBossAwardListBox extends BossChestBox {
  constructor() {
    super({
      skin: 'PanelGuildDailybossBoxSkin',
      kills: 'GuildBoss.gInfo',
      claims: 'GuildBoss.uInfo',
      route: 'lge.b',
      unclaimed: getUnclaimedGuildBossAwards,
      left: getGuildBossPersonalLeft,
      titleOf: getGuildBossTitle,
    })
    this.name = 'GuildBossAwardListBox'
  }
}
