/*
 * Gives the fight log and first recharge ports their functions and passes the server's chat pushes
 * to ChatProxy. All of it happens on import, so this module must be loaded before the ports are
 * used.
 */
import { put } from '../../framework/runtime/events'
import { firstRechargePorts } from '../core/gates/switchTable'
import { ChatProxy } from '../models/chat/chatProxy'
import type { ChatRecord } from '../models/chat/chatRecord'
import { formatSystemMessage, type SystemMessage } from '../models/chat/systemMessage'
import { FirstRechargeHelper, FirstRechargeType, RechargeDayType } from '../models/offers/firstRecharge'
import { RewardState } from '../models/rewardState'
import { fightLogPort } from '../ui/widgets/fightLogPort'
import { GameMessage } from './pushes/gameMessage'

// What lower layers ask of the home, and what the server says to it.
fightLogPort.load = () => ChatProxy.INSTANCE.getProxy('FIGHT_LOG')
// The proxy is looked up at each call, not at import.
fightLogPort.records = () => ChatProxy.INSTANCE.fightLogList
fightLogPort.format = (record) => formatSystemMessage(record as SystemMessage)
firstRechargePorts.getDefaultPage = () => FirstRechargeHelper.getDefaultRechargeType()
// True only when the state of the first day of the first type is exactly RECEIVED.
firstRechargePorts.isFirstDayReceived = () =>
  FirstRechargeHelper.getRechargeStates(FirstRechargeType.FIRST, RechargeDayType.FIRST) ===
  RewardState.RECEIVED

GameMessage.addListener('push.chat', (record: ChatRecord) => ChatProxy.INSTANCE.onReceiveMessage(record))
GameMessage.addListener('push.friend', (record: ChatRecord) => {
  // The proxy takes the record before the event goes out; a record that is not unread raises no
  // event.
  ChatProxy.INSTANCE.onReceiveFriend(record)
  if (record.unread) put('ON_NEW_FRIEND_MESSAGE_IN')
})
