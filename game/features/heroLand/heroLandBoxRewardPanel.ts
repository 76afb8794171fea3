import { getHeroLandChallengeLeft, getUnclaimedHeroLandAwards } from '../../models/bosses/guildKills'
import { getHeroLandBossTitle } from '../../models/bosses/heroLandBossList'
import { BossChestBox } from '../../ui/bosses/bossChestBox'

/** What the guild has won on the island, for each of its members. */
export class HeroLandBoxRewardPanel extends BossChestBox {
  constructor() {
    super({
      skin: 'PanelHeroLandBoxRewardSkin',
      kills: 'HeroLand.gInfo',
      claims: 'HeroLand.uInfo',
      route: 'ac.au',
      unclaimed: getUnclaimedHeroLandAwards,
      left: getHeroLandChallengeLeft,
      titleOf: getHeroLandBossTitle,
    })
    this.name = 'HeroLandBoxRewardPanel'
  }
}
