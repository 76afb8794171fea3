import { playerRows } from '../../features/cards'
import { enterRoom, leaveRoom, sendAway } from '../../features/rooms'
import { Refusal, Status } from '../../refusal'
import type { Routes } from '../route'
import { checkFree } from './joining'

/** Where players swear brotherhood; who stays to the end is in the guild of whoever has called him. */
export const guildRoomRoutes = {
  'lg.nb': (call) => {
    const { world, player, params } = call
    if (!params.flag('isJoin')) {
      leaveRoom(call, player)
      return { l: [] }
    }
    checkFree(call)
    const room = enterRoom(call, params.int('cId'), player)
    if (!room) throw new Refusal(Status.failed, '结义已经结束')
    return { l: playerRows(world, room) }
  },

  /** Only the host sends his guests away. */
  'lg.ne': (call) => {
    const { player, params } = call
    const isHost = params.int('cId') === player.i.uId
    if (!isHost || !sendAway(call, player, params.int('kickId'))) throw new Refusal(Status.failed, '权限不足')
    return {}
  },
} satisfies Routes
