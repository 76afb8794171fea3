import { tr } from '../../../framework/data/locale'

const unitKeys = ['main@wan', 'main@yi', 'main@zhao', 'main@jing', 'main@gai']

/** Large amounts in units of ten thousands, cut and not rounded, so that nobody seems to have more than they have. */
export function formatBigNumber(
  amount: number | null | undefined,
  decimals = 2,
  ownUnits?: string[],
): string {
  const value = amount || 0
  const size = Math.abs(value)
  if (size < 1_000_000) return String(value)
  const units = ownUnits ?? ['', ...unitKeys.map((key) => tr(key))]
  if (units[1] === '' && size < 100_000_000) return String(value)
  const scaled = (unit: number) => value / 10_000 ** unit
  let unit = 0
  while (unit + 1 < units.length && String(Math.trunc(scaled(unit))).length >= 5) unit++
  if (!decimals) return Math.floor(scaled(unit)) + units[unit]
  const [whole, fraction = ''] = String(scaled(unit)).split('.')
  const shown = fraction.slice(0, decimals)
  return (shown ? `${whole}.${shown}` : whole) + units[unit]
}
