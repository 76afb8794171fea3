import { getPlatConstant } from './registry'

/** Outside the game. Addresses may come from elsewhere: nothing but web pages opens, and those may not reach back. */
export function openPage(address: string): void {
  if (!URL.canParse(address) || !/^https?:$/.test(new URL(address).protocol)) return
  const open = getPlatConstant('openURL')
  if (open) open(address)
  else window.open(address, '_blank', 'noopener,noreferrer')
}
