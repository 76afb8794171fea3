/*
 * Turns the shared goods into recharge rows keyed by id, with prices in both currencies.
 */
import { goods, tierOf, vipExpOf } from '../../shared/purchases'
import type { RechargeRow } from '../../shared/tables'

const rows: Record<string, RechargeRow> = Object.fromEntries(
  goods.map((good) => {
    // The English fields repeat the same name, text and amounts; only `rechargeEng` differs,
    // holding the tier.
    const { id, type, name, desc, num, yuan, dollars } = good
    const vipExp = vipExpOf(good)
    const english = { nameEng: name, descEng: desc, numEng: num, vipExpEng: vipExp }
    const prices = { recharge: yuan, usd_recharge: dollars, rechargeEng: tierOf(good) }
    return [id, { id, type, name, desc, num, vipExp, ...english, ...prices, giftId: 0 }]
  }),
)
export default rows
