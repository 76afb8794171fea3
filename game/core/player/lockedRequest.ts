import type { Reply } from '../../../framework/net/request'
import { singleton } from '../../../framework/runtime/singleton'
import { paidRequest } from '../net/payments'
import { isReply } from '../net/requests'
import { UserInfoService } from './userInfoService'

/** A payment whose changes to the player record wait until the caller has shown what led to them. */
export async function lockedRequest<T = any>(
  route: string,
  p: Record<string, unknown> = {},
): Promise<(T & Reply) | undefined> {
  const user = singleton(UserInfoService)
  user.lockChange(true)
  const reply = await paidRequest<T>(route, p)
  if (isReply(reply)) return reply
  user.lockChange(false)
  return undefined
}
