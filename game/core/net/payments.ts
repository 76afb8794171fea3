import { errorHandler } from '../../../framework/net/errorHandler'
import { netStatus } from '../../../framework/net/errorTexts'
import { NetError } from '../../../framework/net/netError'
import { ANSWERS_KEPT } from '../../shared/payments'
import { onSessionEnd } from '../session/onSessionEnd'
import { getSessionValue } from '../session/sessionValues'
import type { AnswerTo, Asked } from './replies'
import { asOne, beginAnew, patientRequest, type Unpaid } from './requests'

type Params = Record<string, unknown>

/** The answer to a request that costs something, or why there is none. Test it with `isReply`. */
export type Payment<A = object> = AnswerTo<A> | Unpaid

const attempts = 3

interface Numbered {
  params: Params
  /** How many payments had been made before it. */
  before: number
}

let made = 0
/** What was never answered, by what it was for. */
const unknown = new Map<string, Numbered>()

onSessionEnd(() => unknown.clear())

/** One that was never answered goes on, unless the player has done so much since that he means another one. */
function numberFor(purpose: string, p: Params): Numbered {
  const open = unknown.get(purpose)
  unknown.delete(purpose)
  const before = made++
  // The server forgets old answers, and would do the same payment again.
  return open && before - open.before < ANSWERS_KEPT / 2 ? open : { params: asOne(p), before }
}

/**
 * Whatever costs something, or is won once, is asked for by this: it is done once, and its answer fetched again when a
 * connection breaks under it. Where even that fails, the next request for the same is still the same payment. `ask` sends
 * it elsewhere than to the player's own server.
 */
export async function paidRequest<A>(
  route: Asked<A>,
  p: Params = {},
  ask: (route: Asked<A>, p: Params) => Promise<AnswerTo<A>> = patientRequest<A>,
): Promise<Payment<A>> {
  // It holds for the tap that a guide waits for, and is over before the answer comes.
  const isGuided = getSessionValue('need_guide_req') === 1
  const purpose = route + JSON.stringify(p)
  const payment = numberFor(purpose, p)
  for (let attempt = 1; attempt <= attempts; attempt++) {
    try {
      return await ask(route, payment.params)
    } catch (error) {
      if ((error as { status?: number }).status === netStatus.requestTimeout) continue
      errorHandler(error)
      return 'refused'
    }
  }
  unknown.set(purpose, payment)
  if (isGuided) beginAnew()
  // Single silences are not told, and somebody who hears nothing takes it for done.
  else errorHandler(new NetError(netStatus.timeout))
  return 'unknown'
}
