import { singleton } from '../../../framework/runtime/singleton'
import { paidRequest } from '../net/payments'
import type { AnswerTo, Asked } from '../net/replies'
import { isReply } from '../net/requests'
import { UserInfoService } from './userInfoService'

/** A payment whose changes to the player record wait until the caller has shown what led to them. */
export async function lockedRequest<A>(
  route: Asked<A>,
  p: Record<string, unknown> = {},
): Promise<AnswerTo<A> | undefined> {
  const user = singleton(UserInfoService)
  user.lockChange(true)
  const reply = await paidRequest<A>(route, p)
  if (isReply(reply)) return reply
  user.lockChange(false)
  return undefined
}
