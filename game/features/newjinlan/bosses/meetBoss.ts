/*
 * Decides what a tap on a boss does: explain why nothing can happen, open him from the guild's
 * funds, or fight him. The checks run in a fixed order and the first that fails gives the only
 * message. A fight clears the screen before it asks the server, so both a refusal and a finished
 * fight must go through goBack(). This module, the list view and the row import each other in a
 * circle, so they may use one another only inside functions, not while loading.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { fightAway } from '../../../battle/replay/fightAway'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import { getUserField } from '../../../core/player/userField'
import { inSession } from '../../../core/session/onSessionEnd'
import { screens } from '../../../core/session/screens'
import { setSessionValue } from '../../../core/session/sessionValues'
import { callLaterTwice } from '../../../core/view/delays'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { FightType } from '../../../shared/fight'
import { isManaging } from '../../../shared/guild/roles'
import { jumpTo } from '../../../world/router/jumpTo'
import { GuildBossFight } from './bossFight'
import { GuildBossListView } from './bossListView'
import { JinLanBossList, type JinLanBossModel } from './bossModel'

/** A boss was tapped: he is fought, or opened for the guild. */
export async function meetBoss(boss: JinLanBossModel): Promise<void> {
  if (!JinLanBossList.i.canFight()) tooltipTR('jinlan@myBossTip3')
  else if (boss.isUnlock) await open(boss)
  else if (!isDayOver()) {
    if (!JinLanBossList.i.numInfo.has) tooltipTR('jinlan@timesTip')
    else if (boss.isDead) tooltipTR('jinlan@bossOpen3')
    else if (!boss.isCur) tooltipTR('jinlan@myBossTip2')
    else await fight(boss)
  }
}

function isDayOver(): boolean {
  const isOver = checkDayChange()
  // After a change of day the cached states and fight counts are outdated, so the tap ends here
  // and only fetches new ones.
  if (isOver) void JinLanBossList.i.refresh()
  return isOver
}

async function open({ row, isCur, isGuildLv }: JinLanBossModel): Promise<void> {
  const guild = singleton(JinLanModel)
  if (!isManaging(guild.getUser(getUserField('uId')).role ?? 0)) tooltipTR('jinlan@noPower')
  else if (!isGuildLv) tooltipTR('jinlan@bossOpenLv', { lv: row.lv })
  else if ((guild.p.wealth ?? 0) < row.cost) tooltipTR('jinlan@noMoney')
  else if (!isCur) tooltipTR('jinlan@myBossTip2')
  else if (
    (await screens.confirm({ text: tr('jinlan@confirmTip', { num: row.cost }) })) === 'yes' &&
    isReply(await paidRequest('lg.ff', { cId: row.id }))
  ) {
    // Changes the cache before the event, so that whoever redraws on it already sees the boss as
    // opened.
    JinLanBossList.i.openCurrent()
    put('gBoss_success')
  }
}

async function fight(boss: JinLanBossModel): Promise<void> {
  const ask = async () => {
    UI.clearBox()
    const reply = await paidRequest('lg.fa', { cId: boss.row.id })
    if (!isReply(reply)) {
      // The boxes are already cleared, so without this the player would not return to the list.
      goBack()
      return false
    }
    // Must be set before the reply is returned: the fight's overlay reads the model and the
    // settlement reads the name.
    setSessionValue('gBossName', boss.name)
    setSessionValue('gBossModel', boss)
    put('gBoss_success')
    return reply
  }
  const end = (_reply: unknown, close: () => void) => {
    close()
    goBack()
  }
  await fightAway(ask, FightType.jinlanBoss, end, GuildBossFight)
}

/** To the list of bosses, in the guild's hall; whoever was sent away meanwhile has neither. */
function goBack(): void {
  void jumpTo('none')
  callLaterTwice(
    inSession(() => {
      // Asked only now, because the player may have lost his guild during the fight.
      if (!(getUserField('guildId') > 0)) return
      if (UI.hasUIComponent('JinlanPanel')) void GuildBossListView.show()
      else {
        // Set before the event, so the note is there when the hall is asked to open.
        setSessionValue('gOpenBossList', 1)
        put('goto_module', 'guild', true)
      }
    }),
  )
}
