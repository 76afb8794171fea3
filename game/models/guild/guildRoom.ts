import { tr } from '../../../framework/data/locale'
import { isReply, socketRequest } from '../../core/net/requests'
import { whileInSession } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'

/** Who is in the room where players swear brotherhood; the guild's own screens keep it. */
export class JinLanRoom {
  roomId = 0
  playerList: { uId: number }[] = []
}

/** Nobody walks out of the ceremony by a careless tap. */
export async function confirmLeaveRoom(
  room: JinLanRoom,
  onLeft: () => unknown,
  onStay: () => unknown,
): Promise<void> {
  const answer = await whileInSession(screens.confirm({ text: tr('main@createJinlan') }))
  const reply = answer === 'yes' && (await socketRequest('lg.nb', { cId: room.roomId, isJoin: 0 }))
  if (!isReply(reply)) {
    onStay()
    return
  }
  room.roomId = 0
  onLeft()
}
