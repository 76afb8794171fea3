import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { setSessionValue } from '../../core/session/sessionValues'
import type { RewardEntry } from '../../core/types/records'
import { FlyPropItem } from '../items/flyPropItem'

export type ClaimRoute = 'tk.a' | 'tk.j' | 'tk.b' | 'ac.j' | 'ac.v' | 'ac.sda' | 'ac.sdb'

const underWay = new Set<string>()
onSessionEnd(() => underWay.clear())

/** A second tap on what is being claimed is dropped: it would show the reward twice. */
export async function claim(
  route: ClaimRoute,
  id: number,
  name: 'tId' | 'cId' = 'tId',
): Promise<RewardEntry[]> {
  const key = `${route} ${id}`
  if (underWay.has(key)) return []
  underWay.add(key)
  try {
    const reply = await paidRequest(route, { [name]: id })
    return isReply(reply) ? reply.awds : []
  } finally {
    underWay.delete(key)
  }
}

/** For a row of a list: while the flag is up its page moves rows to their new places. `mark` may send the row to the end. */
export async function claimFlying(
  route: ClaimRoute,
  tId: number,
  flag: string,
  mark?: () => void,
): Promise<void> {
  if (underWay.has(`${route} ${tId}`)) return
  setSessionValue(flag, true)
  mark?.()
  try {
    const awards = await claim(route, tId)
    if (awards.length) FlyPropItem.show(awards)
  } finally {
    // Another row may still be on its way.
    setSessionValue(
      flag,
      [...underWay].some((key) => key.startsWith(route)),
    )
  }
}
