/*
 * Turns an icon number or item id into a picture name, with one fallback picture for an unknown
 * resource or a missing item row.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { getItemRow } from './itemTables'

const unknownIcon = 'icon_suipian_png'

export function getItemIconRes(icon: number | string): string {
  const name = `item_${icon}_png`
  return resources.knows(name) ? name : unknownIcon
}

export function getItemIcon(itemId: number): string {
  const row = getItemRow(itemId)
  if (row) return getItemIconRes(row.icon)
  console.error(`配置缺失:${itemId}`)
  return unknownIcon
}
