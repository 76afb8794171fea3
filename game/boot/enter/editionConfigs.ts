import { getConfig } from '../../../framework/data/tables'
import { getOption } from '../../../framework/runtime/options'
import { isReviewMode } from '../../core/session/accountFlags'
import { getDefaultCurrency } from '../platforms/prices'
import { getPlatform } from '../platforms/registry'

type Row = Record<string, any>
type Table = Record<string, Row>

const table = (name: string) => getConfig<Table | null>(name) ?? {}

/** Makes the tables the edition's own, in place. Run again, it changes nothing more. */
export function applyEditionConfigs(): void {
  if (isReviewMode()) showReviewPrices()
  if (getDefaultCurrency() === 'USD') showDollarPrices()
  if (hasOtherGuide()) replaceGuide()
  dropOtherPlatforms()
}

/** A store's reviewers see prices of their own, and no others. */
function showReviewPrices(): void {
  const [prices, review] = [table('recharge_json'), table('recharge_shen_json')]
  for (const key of Object.keys(prices)) if (!Object.hasOwn(review, key)) delete prices[key]
  Object.assign(prices, review)
}

function showDollarPrices(): void {
  for (const row of Object.values(table('recharge_json')))
    for (const field of ['name', 'desc', 'num', 'vipExp']) row[field] = row[`${field}Eng`]
}

const [guides, otherGuide] = [[29, 234], 416]

function hasOtherGuide(): boolean {
  const { name } = getPlatform()
  return (
    name === 'nuvahk' || (name === 'zorbit' && getOption('gv') === 'beta') || getOption('testKelm') === '1'
  )
}

/** Some editions show another face in the places of one character. */
function replaceGuide(): void {
  copyFields(table('npc_json'), ['name', 'icon'])
  copyFields(table('icon_adjust_json'), ['adjust13', 'adjust_FH_Face'])
  const positions = table('mission_json')[200003]?.bossPosition
  if (positions) positions[234] = positions[otherGuide]
}

function copyFields(rows: Table, fields: string[]): void {
  const from = rows[otherGuide]
  if (from) for (const id of guides) for (const field of fields) if (rows[id]) rows[id][field] = from[field]
}

function dropOtherPlatforms(): void {
  const own = getPlatform().enumNum()
  const days: Row[] = Object.values(table('activity_json').sevenDayLogin?.list ?? {})
  for (const day of days)
    if (Array.isArray(day.detail))
      day.detail = day.detail.filter(
        ({ platform }: Row) => platform == null || platform === '' || Number(platform) === own,
      )
}
