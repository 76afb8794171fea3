import { singleton } from '../../../../framework/runtime/singleton'
import { isEntranceOpen } from '../../../core/gates/entrances'
import { isConnected } from '../../../core/net/requests'
import { getGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { getSessionValue } from '../../../core/session/sessionValues'
import { canBuyDoubleBuff, doubleBuffPrice } from '../../../models/rushTop/doubleBuffs'
import { RushTopManager } from '../../../models/rushTop/rushTopManager'
import { type RushTopModel, RushTopState } from '../../../models/rushTop/rushTopModel'
import { isCrossId } from '../../../shared/entrances'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import type { RedRow } from '../redRow'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Put by the list of competitions when one was looked at, and when it has shown a new place. */
    RankActivity_Read: true
    rushTopAnime: true
  }
}

/** Where players die and come back, every blow changes what competitions count. */
function isInLongFight(): boolean {
  const fight = getSessionValue<FightDelegate | null | undefined>('in_fight')
  return !!fight && fight.maxRebornTime() > 0 && screens.isVisible('FightPanel')
}

/** Something to vote for, buy, take or claim. */
async function hasMore(model: RushTopModel): Promise<boolean> {
  if ([RushTopState.noStart, RushTopState.noActivity].includes(model.state)) return false
  const isRunning = model.state === RushTopState.noReceive
  const canVote = model.id.includes('guild') && getUserField('guildId') > 0 && model.vote <= 0
  if ((isRunning && canVote) || canBuyDoubleBuff(model)) return true
  return (isRunning && (await model.getGiftRed().catch(() => false))) || model.getAchieveRed()
}

/** A competition, until the player has looked at this round of it, and whenever it has something for him. */
export const RankActivityRed = (id: string): RedRow => ({
  feature: 'rankActivity',
  open: isCrossId(id) ? 'crossRankActivity' : 'rankActivity',
  act: id,
  hears: [
    ...(['RedDot.getInfo', 'AwardBuff.getInfo', 'RankActivity_Read', 'rushTopAnime'] as const),
    ...(['rushtop_vote_update', `rushtop_gift_ad_red_update${id}`, 'ON_ENTER_GROUP_CHANNEL'] as const),
    ...(['user_lv_change', 'user_guild_change', 'user_scene_change', 'socket_connected'] as const),
    `${id}RankGift.getList`,
  ],
  counts: () => doubleBuffPrice(id).slice(0, 1),
  later: true,
  test: (red) => {
    if (isInLongFight()) return red.visible
    const model = singleton(RushTopManager).getModel(id)
    if (!model.p || !isEntranceOpen(id)) return false
    const isNew = model.state === RushTopState.noReceive && getGameSetValue(id) !== model.p.start
    if (isNew || model.canAwd || model.svAwd) return true
    return isConnected() ? hasMore(model) : red.visible
  },
})
