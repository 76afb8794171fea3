import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import { safeMultiply } from '../../shared/decimalMath'
import type { RechargeRow } from '../../shared/tables'

/** Prices by tier, and under `code` the currency they are in. */
type PriceTable = Record<string, string | number>

const dollarEditions = new Set(['peltra', 'nuvahk', 'taiwan'])

let sdkPrices: PriceTable | undefined

/** Prices of the publisher's own; until its login has told them, those of the recharge table hold. */
export function setSdkPriceTable(table: PriceTable | undefined): void {
  sdkPrices = table
}

export function getDefaultCurrency(): 'USD' | 'CNY' {
  const pf = getOption('pf')
  const isDollar = dollarEditions.has(pf) || (pf === 'zorbit' && getOption('gv') === 'beta')
  return getOption('testUSD') || isDollar ? 'USD' : 'CNY'
}

/** A publisher need not have its own price for every tier; those of the game hold for the rest. */
function sdkPriceOf(row: RechargeRow | undefined): string | number | undefined {
  return row && sdkPrices?.[row.rechargeEng]
}

/** The currency that is paid; for a row the one that its price is in. */
export function getPayCurrency(row?: RechargeRow): string {
  return sdkPrices && (!row || sdkPriceOf(row)) ? String(sdkPrices.code) : getDefaultCurrency()
}

export function priceOfRow(row: RechargeRow): number {
  const ownPrice = getDefaultCurrency() === 'USD' ? row.usd_recharge : row.recharge
  return Number(sdkPriceOf(row) || ownPrice)
}

/** Reckoned as decimals: 100 × 19.99 would come out below 1999. */
export function hundredthsOf(price: number): number {
  return Math.floor(safeMultiply(price, 100))
}

/** What stands on the button that buys the row. */
export function getPriceText(id: number | string): string {
  const row = getConfig('recharge_json', id)
  if (!row) return ''
  const price = sdkPriceOf(row)
  if (price) return `${sdkPrices!.code}${price}`
  return getDefaultCurrency() === 'USD' ? `USD${row.usd_recharge}` : `${row.recharge}元`
}
