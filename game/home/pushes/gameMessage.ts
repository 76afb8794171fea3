/*
 * Receives the socket's pushes and turns them into events on the bus. GameMessage.execute ignores
 * everything until the player has a uId, then looks for the type in the pushes table, and only
 * without an entry there turns to the listeners that other modules added. That list is static, so
 * it is shared whichever instance handles a push. Importing the module registers the handler with
 * the current socket.
 */
import { everyone } from '../../../engine/events/failures'
import { getSocket, type MessageHandler, type Socket } from '../../../framework/net/socket'
import type { Disposable } from '../../../framework/runtime/disposable'
import { type EventName, put } from '../../../framework/runtime/events'
import { sessionPorts } from '../../boot/session/sessionPorts'
import { fightClock } from '../../core/fight/fightClock'
import { getUserField } from '../../core/player/userField'
import { type BountyPush, FightPushType } from '../../shared/fight'
import { setLeaveLock, showLeaveLockTip } from '../../world/router/leaveLocks'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    city_push_user: true
    fight_hunt_change: true
    go_banquet_result: true
  }
}

type Payload = any

/** Blows and changes count by the moment at which they arrived: of two the newer one holds. */
const stamped =
  (...events: EventName[]) =>
  (push: Payload): void => {
    // Written into the push itself before the first put, so that each event carries the same
    // object with the stamp already on it.
    push.pushTime = fightClock()
    for (const event of events) put(event, push)
  }

const passed =
  (event: EventName) =>
  (push: Payload): void =>
    put(event, push)

/** What the server tells of the scene that the player stands in, by the numbers of its pushes. */
const pushes: Record<string, (push: Payload) => unknown> = {
  [FightPushType.role]: stamped('fight_info_change', 'fight_push_user'),
  [FightPushType.logs]: stamped('fight_info_change', 'fight_push_fight'),
  [FightPushType.over]: passed('fight_push_over'),
  [FightPushType.player]: passed('player_property_change'),
  // stamped only builds a function, hence the second call. dailyboss_cache_change follows when
  // both stamped events are out.
  [FightPushType.monster](push) {
    stamped('fight_info_change', 'monster_property_change')(push)
    put('dailyboss_cache_change')
  },
  [FightPushType.appear]: stamped('worldboss_monster_appear'),
  [FightPushType.dropped]: passed('fight_target_none'),
  [FightPushType.several]: stamped('monster_property_change_2'),
  [FightPushType.timer]: stamped('fight_data_property_change'),
  [FightPushType.anger]: stamped('fight_anger_set'),
  2009: passed('fight_hunt_change'),
  [FightPushType.bounty]: hunt,
  [FightPushType.lock]: (push) => push.cd && setLeaveLock(push.cd),

  'push.groupPro': () => put('group_bro_change'),
  mp: (push) => push?.gwBoss && put('get_event_info'),
  'scene.c': passed('city_push_user'),
  'food.push.i': passed('go_banquet_result'),
}

/** Somebody is after a player of the scene, perhaps after this one. */
function hunt({ fUid, expire, map, name, btype }: BountyPush): void {
  if (fUid === getUserField('uId')) {
    // Stored before the event below goes out, so whoever hears that event can already read the
    // bounty.
    getUserField().bounty = { expire, map, name, btype }
    showLeaveLockTip()
  }
  put('player_property_change', { uId: fUid, bountyTs: expire }, 'uId')
}

interface Listener {
  type: number | string
  fun: (push: Payload) => void
  funT?: object
}

/** Hears every push of a socket, and hands it to whoever it concerns. */
export class GameMessage implements MessageHandler {
  static __listeners__: Listener[] = []
  readonly msgType = '*'

  /** For pushes that have no place of their own here. */
  static addListener(type: number | string, fun: Listener['fun'], funT?: object): Disposable {
    GameMessage.__listeners__.push({ type, fun, funT })
    return {
      dispose() {
        const list = GameMessage.__listeners__
        // Searched anew at each disposal, because positions shift when other listeners leave. An
        // entry that is already gone gives -1, and nothing is removed.
        const at = list.findIndex((each) => each.type === type && each.fun === fun && each.funT === funT)
        if (at >= 0) list.splice(at, 1)
      },
    }
  }

  execute(push: Payload, type: string): void {
    if (!getUserField('uId')) {
      console.log('还没进游戏呢，无视这条通知')
      return
    }
    // Object.hasOwn keeps a type such as 'toString' from finding what every object inherits.
    const handler = Object.hasOwn(pushes, type) && pushes[type]
    if (handler) handler(push)
    else {
      // Compared as text, because a listener may be added for 2010 while the type arrives as
      // '2010'. The filter also makes a new array, so a listener that disposes itself while being
      // called does not shift the ones after it.
      const meant = GameMessage.__listeners__.filter((each) => String(each.type) === String(type))
      everyone(meant, ({ fun, funT }) => fun.call(funT, push))
    }
  }
}

function regMessage(socket: Socket): void {
  // Without this test a socket that comes here twice could get a second handler, and each event
  // would go out twice.
  if (!socket.hasMessage('*')) socket.regMessage(GameMessage)
}

regMessage(getSocket())
sessionPorts.registerPushes = regMessage
