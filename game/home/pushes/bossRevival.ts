/*
 * Turns a push about a boss into a box that calls the player to it. tellRevival first puts an
 * event on the bus, then drops the call if the player is busy or, for trials, has no chance to
 * fight. The checks in chances may have to wait for the server, so his situation is tested again
 * after them.
 */
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import { openScene } from '../../core/fight/fightScene'
import { isGuildBossOpen } from '../../core/gates/funRules'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { canPopUp } from '../../core/player/guides'
import { getUserField } from '../../core/player/userField'
import { DailyBossList, isDailyBossLvOut } from '../../models/bosses/dailyBossList'
import { getGuildBossLeft, hasHeroLandToken } from '../../models/bosses/guildKills'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import type { TrialRow } from '../../shared/tables'
import { CallBox } from '../reminders/callBox'
import { type BossRevival, ReviveRemindBox } from '../reminders/reviveRemindBox'
import { isTrial, type TrialKind, trialRow } from '../reminders/trials'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    scene_boss_revive: true
  }
}

/** Whether the player could fight there now. */
const chances: Record<TrialKind, (row: TrialRow) => boolean | Promise<boolean>> = {
  dailyFb: hasDailyFight,
  guildFb: () => isGuildBossOpen() && getGuildBossLeft() > 0,
  practice: () => isRunning('practice') && PropModel.hasEnough(PropId.bBticket, 1),
  yumenPass: () => isRunning('yumenPass') && PropModel.hasEnough(PropId.cBticket, 1),
  heroLand: () => isRunning('heroLand') && hasHeroLandToken(),
}

const isRunning = (activity: string) => !!ActivityManager.isInActivity(activity)

async function hasDailyFight(row: TrialRow): Promise<boolean> {
  if (!FunUnlockManager.i.isOpen(FunKey.dailyBoss)) return false
  // The counts below come from the daily bosses' data, so these are requested if the cache lacks
  // them; without them nobody is called.
  if (!cache.has('DailyBoss.getInfo') && !(await DailyBossList.i.req())) return false
  if (isDailyBossLvOut(row)) {
    void DailyBossList.i.changeRevive(row.id, 0)
    return false
  }
  const left = DailyBossList.i.getTimeModel(row.type)
  // One try of any sort is enough: 0 + 1 + 0 passes.
  return !!left && left.limitFreeNum + left.limitAdNum + left.limitPayNum > 0
}

/** Nobody is called to where he fights already, or away from a guide. */
const isWelcome = ({ cId }: BossRevival) => canPopUp() && Number(openScene()?.cId) !== cId

export async function tellRevival(push: BossRevival): Promise<void> {
  if (!push.cId) return
  put('scene_boss_revive', push.bId)
  // With no scene open, Number(undefined) is NaN, which equals no cId, so the player counts as
  // being elsewhere.
  if (!isWelcome(push)) return
  const { type, cId } = push
  if (isTrial(type)) {
    const row = trialRow(type, cId)
    // Daily trials skip the level test here because hasDailyFight makes its own; the others need
    // at least row.lv.
    const isReady = !!row && (type === 'dailyFb' || getUserField('lv') >= row.lv)
    // Asked a second time because the player may have entered that very fight, or a guide, during
    // the await.
    if (!isReady || !(await chances[type](row)) || !isWelcome(push)) return
  }
  CallBox.openOverGuides(new ReviveRemindBox(), push)
}
