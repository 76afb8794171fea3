import { createHmac, timingSafeEqual } from 'node:crypto'
import { surveyDone } from '../features/benefits'
import { communityCodes } from '../features/codes'
import type { GameHost } from '../gameHost'
import type { ServiceCall, Services } from '../http/service'
import type { Params } from '../params'
import { badParam, Refusal, Status } from '../refusal'

const kinds = new Set(['xiaoyouxi', 'ttxyx', 'baiduxyx', 'qqxyx'])

/** What publishers and runtimes do on servers of their own: they take the money and tell the game. */
export const hostServices: Services = {
  /** The publisher's till, where the player agrees to pay. It has the money then, and reports to the game. */
  'publisher/till': (call) => {
    const bill = billOf(call.params)
    complete(call, bill, signed(call.host, bill))
    return undefined
  },

  /** The till's report, by which the game delivers. Whoever ordered knows the bill, but not how to sign it. */
  'publisher/paid': (call) => {
    complete(call, billOf(call.params), call.params.text('sign'))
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
  'runtime/buy': ({ host, params, afterwards }) => {
    const [kind, quantity] = [params.text('kind'), params.int('quantity')]
    if (!kinds.has(kind) || quantity <= 0) throw badParam('kind')
    const account = host.world.accounts.foreign(kind, params.text('code'))
    account.balance = (account.balance ?? 0) + quantity
    afterwards(host.keep)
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

/** Whoever hears a yes has paid and never asks again: what he paid for is safe by then. */
function complete({ host, afterwards }: ServiceCall, bill: Bill, sign: string): void {
  const [expected, given] = [Buffer.from(signed(host, bill)), Buffer.from(sign)]
  if (given.length !== expected.length || !timingSafeEqual(given, expected))
    throw new Refusal(Status.badParams, '签名错误')
  const { extension, money, currency } = bill
  const { orders } = host.world
  orders.complete(host.world, extension, money, currency)
  afterwards(async () => {
    if (!orders.unsaved.has(extension)) return
    await host.keep()
    orders.unsaved.delete(extension)
  })
}
