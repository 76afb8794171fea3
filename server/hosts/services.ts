import type { Services } from '../http/service'
import { Refusal, Status } from '../refusal'

const kinds = new Set(['xiaoyouxi', 'ttxyx', 'baiduxyx', 'qqxyx'])

/** What publishers and runtimes do on servers of their own: they take the money and tell the game. */
export const hostServices: Services = {
  'publisher/paid': ({ host, params }) => {
    host.world.orders.complete(params.text('extension'), params.int('money'), params.text('currency'))
    host.tellOthers()
    return undefined
  },

  /** The player buys the runtime's currency. */
  'runtime/buy': ({ host, params }) => {
    const [kind, quantity] = [params.text('kind'), params.int('quantity')]
    if (!kinds.has(kind) || quantity <= 0)
      throw new Refusal(Status.badParams, '参数错误：{name}', { name: 'kind' })
    const account = host.world.accounts.foreign(kind, params.text('code'))
    account.balance = (account.balance ?? 0) + quantity
    return undefined
  },
}
