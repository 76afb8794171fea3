import { createHmac, timingSafeEqual } from 'node:crypto'
import { surveyDone } from '../features/benefits'
import { communityCodes } from '../features/codes'
import type { GameHost } from '../gameHost'
import type { Services } from '../http/service'
import type { Params } from '../params'
import { badParam, Refusal, Status } from '../refusal'

const kinds = new Set(['xiaoyouxi', 'ttxyx', 'baiduxyx', 'qqxyx'])

/** What publishers and runtimes do on servers of their own: they take the money and tell the game. */
export const hostServices: Services = {
  /** The publisher's till, where the player agrees to pay. It has the money then, and reports to the game. */
  'publisher/till': ({ host, params }) => {
    const bill = billOf(params)
    complete(host, bill, signed(host, bill))
    return undefined
  },

  /** The till's report, by which the game delivers. Whoever ordered knows the bill, but not how to sign it. */
  'publisher/paid': ({ host, params }) => {
    complete(host, billOf(params), params.text('sign'))
    return undefined
  },

  /** Somebody has filled in a questionnaire. */
  'publisher/survey': ({ host, params }) => {
    const player = host.world.players.get(params.int('role'))
    if (!player) throw new Refusal(Status.failed, '角色不存在')
    surveyDone(player, params.int('survey'))
    return undefined
  },

  'community/code': ({ params }) => ({
    code: params.says('place', 'group') ? communityCodes.group : communityCodes.social,
  }),

  /** The player buys the runtime's currency. */
  'runtime/buy': ({ host, params }) => {
    const [kind, quantity] = [params.text('kind'), params.int('quantity')]
    if (!kinds.has(kind) || quantity <= 0) throw badParam('kind')
    const account = host.world.accounts.foreign(kind, params.text('code'))
    account.balance = (account.balance ?? 0) + quantity
    return undefined
  },
}

interface Bill {
  extension: string
  money: number
  currency: string
}

function billOf(params: Params): Bill {
  return {
    extension: params.text('extension'),
    money: params.int('money'),
    currency: params.text('currency', { max: 3 }),
  }
}

function signed({ settings }: GameHost, { extension, money, currency }: Bill): string {
  return createHmac('sha256', settings.tillKey).update(`${extension} ${money} ${currency}`).digest('hex')
}

function complete(host: GameHost, bill: Bill, sign: string): void {
  const expected = signed(host, bill)
  if (sign.length !== expected.length || !timingSafeEqual(Buffer.from(sign), Buffer.from(expected)))
    throw new Refusal(Status.badParams, '签名错误')
  host.world.orders.complete(host.world, bill.extension, bill.money, bill.currency)
}
