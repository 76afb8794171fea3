import { on } from '../../../../framework/runtime/events'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { serverNow } from '../../../core/time/serverClock'
import { FirstRechargeHelper, FirstRechargeType, RechargeDayType } from '../../../models/offers/firstRecharge'
import { RewardState } from '../../../models/rewardState'

const doneAt = 'firstRecharge_done_time'

/** From the day after the first recharge on there is an offer for every day, so the client remembers when that was. */
function note(): void {
  const state = FirstRechargeHelper.getRechargeStates(FirstRechargeType.FIRST, RechargeDayType.FIRST)
  if (state === RewardState.UNCLAIMED && !getGameSetValue(doneAt)) setGameSetValue(doneAt, serverNow())
}

on('game_inited', note)
ActivityManager.onActivityModify('firstRecharge', null, note)
