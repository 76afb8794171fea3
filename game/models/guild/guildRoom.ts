import { tr } from '../../../framework/data/locale'
import { singleton } from '../../../framework/runtime/singleton'
import { isReply, socketRequest } from '../../core/net/requests'
import { onSessionEnd, whileInSession } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'

/** Who is in the room where players swear brotherhood; the guild's own screens keep it. */
export class JinLanRoom {
  roomId = 0
  playerList: { uId: number }[] = []
  /** 0 for a meeting, 1 while they swear. */
  storyType: 0 | 1 = 0
}

/** Sent away, sworn in, or nobody is there any longer. */
export function forgetRoom(): void {
  Object.assign(singleton(JinLanRoom), new JinLanRoom())
}

/** An invitation leads there, or a link in the chat. */
export async function joinRoom(cId: number): Promise<boolean> {
  const reply = await socketRequest('lg.nb', { cId, isJoin: 1 })
  if (!isReply(reply)) return false
  Object.assign(singleton(JinLanRoom), { roomId: cId, playerList: reply.l })
  return true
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
  forgetRoom()
  onLeft()
}

onSessionEnd(forgetRoom)
