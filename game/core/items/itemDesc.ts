/*
 * Writes an item's description into a label: the translated table text, followed for pills and
 * gems by the attributes they give the current player. The row's kind decides which table the
 * attributes come from, and each becomes one piece, joined with commas. What the player's position
 * or masteries add follows the base value.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Label } from '../../../framework/ui/widgets/labels'
import { ItemEffectType } from '../../shared/itemKinds'
import { isPropertyKey, percentOf } from '../../shared/power'
import type { ItemRow } from '../../shared/tables'
import { formatPropertyValue } from '../attributes/propertyRows'
import { getPositionRow } from '../player/sectPosition'
import { setHtmlText } from '../view/richText'
import { isPillItem } from './itemKinds'
import { itemPorts } from './itemPorts'

/** Says what an item is, and for pills and gems what it does for this player. */
export function setItemDesc(label: Pick<Label, 'text' | 'textFlow'>, row: ItemRow): void {
  const text = tr(row.desc) + effectsOf(row).join(',')
  // A label shows either plain text or a text flow, so the unused one is cleared, or a reused
  // label would keep the previous item's text.
  if (text.includes('<')) {
    label.text = ''
    setHtmlText(label, text)
  } else {
    label.textFlow = null
    label.text = text
  }
}

function effectsOf(row: ItemRow): string[] {
  if (isPillItem(row)) return pillEffects(row.id)
  return row.effectType === ItemEffectType.gem ? gemEffects(row.id) : []
}

const attribute = (key: string, value: number) =>
  `${tr(`main@${key}`)}+${formatPropertyValue(value, false, key)}`
const bonus = (v: string | number) => tr('main@addValue', { v })

function pillEffects(id: number): string[] {
  const position = getPositionRow()
  return (getConfig('pill_json', id)?.attr ?? []).map(({ type, value }) => {
    // With atk 95 and a position share of 6 percent, 5.7 is rounded down and shown as 5.
    const share = percentOf(type, position) / 100
    return attribute(type, value) + (share > 0 ? bonus(Math.floor(value * share)) : '')
  })
}

function gemEffects(id: number): string[] {
  const gem = getConfig<Record<string, number> | null>('gem_json', id)
  if (!gem) return []
  const raised = itemPorts.withMasteries(gem)
  return Object.keys(gem)
    .filter(isPropertyKey)
    .map((key) => {
      // Only the difference is shown: 120 raised to 132 gives a bonus of 12, and no difference
      // gives none.
      const more = raised[key] - gem[key]
      return attribute(key, gem[key]) + (more ? bonus(formatPropertyValue(more, false, key, true)) : '')
    })
}
