/*
 * Registers, when it is imported, the handlers of pushes that end in a box, a panel or a notice.
 * Those added to GameMessage are called only for types that its own table lacks; the arena and
 * guild handlers go to the socket directly. The functions here first drop a push that has nothing
 * to show or comes at a bad moment.
 */
import { errorHandler } from '../../../framework/net/errorHandler'
import { getSocket } from '../../../framework/net/socket'
import { funOpen } from '../../core/gates/funOpen'
import { openerPorts } from '../../core/openers/openerPorts'
import { OpenModule } from '../../core/openers/openModule'
import { canShowInvite } from '../../core/player/guides'
import { getUserField } from '../../core/player/userField'
import { isFightSceneKey } from '../../core/scenes/sceneKeys'
import { isOver } from '../../core/time/gameDay'
import type { RewardEntry } from '../../core/types/records'
import { FightPushType } from '../../shared/fight'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../ui/views/uiOpen'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { CallBox } from '../reminders/callBox'
import { type FightInvitation, InviteBox } from '../reminders/inviteBox'
import { ArenaMessage, CrossArenaMessage } from './arenaMessages'
import { tellRevival } from './bossRevival'
import { GameMessage } from './gameMessage'
import { GuildBossMessage, GuildMessage } from './guildMessages'
import { showSceneNotice } from './sceneNotices'

/** Pushes that tell the player something, or ask him. */

function showTreasure({ awds }: { awds?: RewardEntry[] }): void {
  if (!awds?.length) return
  CommonRewardPanel.show(awds)
  tellSuccess('main@cwbTip8')
}

function invite(push: FightInvitation): void {
  if (!push.scene || !canShowInvite()) return
  // The order matters: a key with 'lwb_' in it takes this way even if it is also a fight scene's.
  // A key that fits neither test opens nothing.
  if (push.scene.includes('lwb_')) UIOpen.openBox(new InviteBox(), push)
  else if (isFightSceneKey(push.scene)) CallBox.openOverGuides(new InviteBox(), push)
}

/** The month's and the year's card, by the numbers under which they are sold. */
const privileges: Record<number, 'tq1' | 'tq2'> = { 2001: 'tq1', 2002: 'tq2' }

function offerPrivilege(push: { rechargeId: number }): void {
  const card = privileges[push.rechargeId]
  // Nobody has tapped anything, so nobody is told of a screen that this build lacks.
  if (!card || !funOpen.isOpen('privilegeCard') || !openerPorts.findBundle('tequanPush')) return
  // A player without the card is treated as if his had ended at time 0. Nobody waits for the
  // opening, so its failure has to be caught here.
  if (isOver(getUserField(card)?.time ?? 0)) void OpenModule.openTequanPush(card).catch(errorHandler)
}

GameMessage.addListener(2010, showTreasure)
GameMessage.addListener(FightPushType.notice, showSceneNotice)
GameMessage.addListener(FightPushType.bossSoon, tellRevival)
GameMessage.addListener('push.is', invite)
GameMessage.addListener('push.ad', offerPrivilege)
for (const handler of [ArenaMessage, CrossArenaMessage]) getSocket().regMessage(handler)
// These two are handed over as classes, while the arena's are finished instances, since those
// share one class and differ only in their arguments.
for (const Handler of [GuildMessage, GuildBossMessage]) getSocket().regMessage(Handler)
