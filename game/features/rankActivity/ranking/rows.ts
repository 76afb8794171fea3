import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import type { RankRow } from '../../../models/rankDataCache'
import { RushTopRankView } from '../../../ui/rankBar/rushTopRankView'
import { lockTouchBriefly } from '../../../ui/views/touchLock'
import { getRankingKind } from '../kinds'

/** What the members of a guild have done for it, or who a player is. */
export function lookAt({ guildId = 0, uId }: RankRow, activity: string): void {
  lockTouchBriefly()
  if (guildId > 0 && getRankingKind() !== 'server') void RushTopRankView.show(activity, guildId)
  else if (uId && uId !== getUserField('uId')) void OpenModule.openMyInfo(uId)
}
